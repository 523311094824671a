/*
 * Paints a small round lamp beside a label; the paint code inverts the steady state on odd steps
 * of a countdown that a timer runs.
 */
#include "LinkLamp.h"

#include "Form.h"
#include "Style.h"

#include "core/base/Texts.h"

#include <QHBoxLayout>
#include <QPainter>

LinkLamp::LinkLamp() : m_text(mutedLabel("LinkLabel"))
{
    auto *row = new QHBoxLayout(this);
    // The left margin keeps the label clear of the lamp, which is painted from x = 1 to 9.
    row->setContentsMargins(16, 0, 0, 0);
    row->addWidget(m_text);
    setObjectName("imgLinkLight");
    showLinkedWindow({});
    m_flicker.setInterval(30);
    connect(&m_flicker, &QTimer::timeout, this, [this] {
        if (--m_steps == 0)
            m_flicker.stop();
        update();
    });
}

void LinkLamp::showLinkedWindow(const QString &caption)
{
    m_linked = !caption.isEmpty();
    using modResource::GetResString;
    m_text->setText(m_linked ? GetResString(Text::LinkedTo) + ' ' + caption : GetResString(Text::NotLinked));
    update();
}

void LinkLamp::flash()
{
    // The first tick leaves 7, which is odd and inverts the lamp. The count ends at 0, so the
    // steady state stays. Another call during the flicker restarts the count.
    m_steps = 8;
    m_flicker.start();
}

void LinkLamp::paintEvent(QPaintEvent *)
{
    const bool isInverted = m_steps % 2 != 0; // while the lamp flashes, every other step shows the opposite
    const bool lit = isInverted ? !m_linked : m_linked;
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(lit ? colours::accent : colours::border);
    painter.setBrush(lit ? colours::accent : colours::window);
    painter.drawEllipse(QRectF(1, height() / 2.0 - 3.5, 8, 8));
}
