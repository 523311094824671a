#include "HybridFrame.h"

#include "DesignWindow.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Steppers.h"
#include "ui/base/Style.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QMouseEvent>
#include <QSignalBlocker>
#include <QSlider>

using modResource::GetResString;

static QLabel *colouredTitle(const char *name, int side, const QString &text)
{
    QLabel *made = sideHeading(name, side, text);
    made->setAlignment(Qt::AlignLeft);
    return made;
}

// Makes a label for a number. The label is as high as a stepper, and its number is aligned with those of the steppers
// above it.
static QLabel *valueLabel(const char *name)
{
    Stepper stepper({});
    stepper.ensurePolished(); // adds the padding
    QLabel *made = label(name);
    made->setMinimumHeight(stepper.sizeHint().height());
    made->setContentsMargins(0, 0, 22, 0);
    return made;
}

// Returns a widget with these widgets side by side. The widget at index `stretchedIndex` fills the remaining width.
static QWidget *inOneLine(const QList<QWidget *> &widgets, int stretchedIndex)
{
    auto *place = new QWidget;
    auto *row = new QHBoxLayout(place);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    for (QWidget *widget : widgets)
        row->addWidget(widget, widget == widgets[stretchedIndex]);
    return place;
}

// A slider that calls `picked` with its new value, but not before the mouse button is released. `picked` starts a
// calculation, which may open a message. Meanwhile a slider whose button is still held would keep moving.
class ShareSlider : public QSlider
{
public:
    explicit ShareSlider(std::function<void(int)> picked) : QSlider(Qt::Horizontal), m_picked(std::move(picked))
    {
        connect(this, &QSlider::valueChanged, this, [this](int value) {
            if (!m_isButtonHeld) // the arrow keys or the wheel have moved the slider
                m_picked(value);
        });
    }

protected:
    void mousePressEvent(QMouseEvent *event) override
    {
        m_isButtonHeld = true;
        m_valueBeforePress = value();
        QSlider::mousePressEvent(event);
    }
    void mouseReleaseEvent(QMouseEvent *event) override
    {
        QSlider::mouseReleaseEvent(event);
        m_isButtonHeld = false;
        if (value() != m_valueBeforePress)
            m_picked(value());
    }

private:
    std::function<void(int)> m_picked;
    bool m_isButtonHeld = false;
    int m_valueBeforePress = 0;
};

HybridFrame::HybridFrame(DesignWindow &window, TowerAndBoiler &inputs, const HybridPanel &panel)
    : QObject(&window), m_window(window), m_inputs(inputs),
      m_frame(window.resultsPage->right()->section("CAHybridFrame", GetResString(Text::OptionalCoolingTowerBoiler)))
{
    Section *shares = window.addPanel(panel.section, Text::CoolingTowerBoiler);
    shares->wide(mutedLabel("CAPercentHybridLabel(5)", GetResString(Text::LoadBalance)));

    // The labels of the tower and those of the boiler share the name "CACondenserCapacityLabel". The tower has the even
    // numbers, the boiler the odd ones.
    m_frame->wide(colouredTitle("CACondenserCapacityLabel(4)", cooling, GetResString(Text::CoolingTower)));
    addShare(cooling);
    addShareSliderToPanel(shares, cooling, panel.percentLabels[cooling]);
    addTowerStepper("CACondenserCapacity", "CACondenserCapacityLabel",
                    {.kind = hybridFigure::condenserCapacity,
                     .most = 100000,
                     .value = [](const CoolingTower &tower) { return tower.condenserCapacity; },
                     .least = [](DesignWindow &design) { return design.results().leastCondenserCapacity; },
                     .change = &CoolingTower::setCapacityAndFitFlowAndHours});
    addTowerStepper("CACoolingTowerFlowRate", "CACoolingTowerFlowRateLabel",
                    {.kind = hybridFigure::towerFlowRate,
                     .most = 100000,
                     .value = [](const CoolingTower &tower) { return tower.coolingTowerFlowRate; },
                     .least = [](DesignWindow &) { return 0.0; },
                     .change = &CoolingTower::setFlowRate});
    addTowerStepper("CACoolingRange", "CACoolingTowerRangeLabel",
                    {.kind = hybridFigure::coolingRange,
                     .most = 50,
                     .value = [](const CoolingTower &tower) { return tower.coolingRange; },
                     .least = [](DesignWindow &design) { return design.document().leastCoolingRange(); },
                     .change = &CoolingTower::setRangeAndFitTower,
                     // The first cooling range of a new design keeps the condenser's capacity. Later ones adapt it.
                     .setFirstValue = &CoolingTower::setFirstCoolingRange});
    m_hours = valueLabel("CACoolingTowerHoursLabel(0)");
    m_frame->wide(inOneLine(
        {label("CACoolingTowerHoursLabel(2)", hybridFigure::towerHours.caption(window.units())), m_hours}, 0));

    m_frame->gap();
    m_frame->wide(colouredTitle("CACondenserCapacityLabel(5)", heating, GetResString(Text::Boiler)));
    addShare(heating);
    addShareSliderToPanel(shares, heating, panel.percentLabels[heating]);
    m_boilerCaption = label("CACondenserCapacityLabel(1)");
    m_boiler = valueLabel("CACondenserCapacityLabel(3)");
    m_frame->wide(inOneLine({m_boilerCaption, m_boiler}, 0));
    window.fields.onShow([this] { show(); });
}

// Adds the slider for the share of the load that the tower (cooling) or the boiler (heating) takes.
void HybridFrame::addShare(int side)
{
    QWidget *slider = makeSlider(side, elementName("CAHybridSlider", side));
    QWidget *percent = makePercentLabel(side, elementName("CAPercentHybridLabel", side));
    m_frame->wide(
        inOneLine({label({}, GetResString(Text::LoadBalance)), slider, percent, makePeakOnlyCheckBox(side)}, 1));
}

// Adds a second slider for the same share to the command panel.
void HybridFrame::addShareSliderToPanel(Section *panel, int side, const QString &percentLabel)
{
    QLabel *name = label({}, GetResString(std::array{Text::Tower, Text::Boiler}[side]));
    colour(name, colours::side[side]);
    QWidget *slider = makeSlider(side, elementName("CAHybridSlider", side + 2));
    panel->wide(inOneLine({name, slider, makePercentLabel(side, percentLabel)}, 1));
}

// While the user moves the handle of the slider, only the percentage beside it changes. The calculation starts when the
// handle is released. It also stores the new share in the design.
QWidget *HybridFrame::makeSlider(int side, const QString &name)
{
    auto *slider = new ShareSlider([this, side](int percent) {
        HybridShare share = presentShare();
        share.hybridPercent[side] = percent;
        m_window.calculateUnlessBusy(share);
    });
    slider->setObjectName(name);
    slider->setAccessibleName(GetResString(std::array{Text::Tower, Text::Boiler}[side]));
    slider->setRange(0, 100);
    slider->setMinimumWidth(60);
    connect(slider, &QSlider::sliderMoved, this, [this, side](int percent) { showShare(side, percent); });
    m_sliders[side].append(slider);
    return slider;
}

QWidget *HybridFrame::makePercentLabel(int side, const QString &name)
{
    QLabel *percent = label(name);
    percent->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    percent->setMinimumWidth(percent->fontMetrics().horizontalAdvance("100 %"));
    m_percent[side].append(percent);
    return percent;
}

// Makes the box that lets tower or boiler take only peak loads. A click calculates the design with this choice, which
// also stores it.
QWidget *HybridFrame::makePeakOnlyCheckBox(int side)
{
    m_peakOnly[side] = checkBox(elementName("CAPeakOnlyCheck", side), GetResString(Text::Peak));
    connect(m_peakOnly[side], &QCheckBox::clicked, this, [this, side](bool on) {
        HybridShare share = presentShare();
        share.peakOnly[side] = on;
        m_window.calculateUnlessBusy(share);
    });
    return m_peakOnly[side];
}

void HybridFrame::addTowerStepper(const char *control, const char *labels, const Figure &figure)
{
    auto *stepper = new Stepper(control + QString("UpDown"));
    stepper->value()->setObjectName(elementName(labels, 0));
    QLabel *caption = label(elementName(labels, 2));
    m_frame->wide(inOneLine({caption, stepper}, 0));
    connect(stepper, &Stepper::stepped, this, [this, figure](int direction) { stepValue(figure, direction); });
    m_figures.push_back({figure, caption, stepper->value()});
}

// Rounds the value to a whole number in the units shown, and raises or lowers it by 1. direction: 1 or -1.
void HybridFrame::stepValue(const Figure &figure, int direction)
{
    const Units units = m_window.units();
    CoolingTower &tower = m_inputs.tower;
    const auto whole = [&](double value) { return toInt32(figure.kind.quantity.shown(value, units)); };
    const int least = std::min(whole(figure.least(m_window)), figure.most);
    const int present = whole(figure.value(tower)), next = std::clamp(present + direction, least, figure.most);
    const double value = figure.kind.quantity.stored(next, units);
    const CoolingTower::Duty duty{m_window.results(), m_inputs.hybridPercent[cooling], m_window.document().fluid};
    const bool isFirstValue = present < least; // as in a new design
    if (isFirstValue)
        figure.setFirstValue(tower, value, duty);
    else
        figure.change(tower, value, duty);
    show(); // no other section shows the values of the tower
}

void HybridFrame::showShare(int side, double percent)
{
    for (QLabel *shown : m_percent[side])
        setCaption(shown, QString::number(percent) + " %");
}

void HybridFrame::show()
{
    const Units units = m_window.units();
    const CoolingTower &tower = m_inputs.tower;
    const HybridShare share = m_window.shareOfRunningCalculation().value_or(presentShare());
    for (const int side : {cooling, heating}) {
        showShare(side, share.hybridPercent[side]);
        for (QSlider *slider : m_sliders[side]) {
            const QSignalBlocker byProgram(slider);
            slider->setValue(int(share.hybridPercent[side]));
        }
        m_peakOnly[side]->setChecked(share.peakOnly[side]);
    }
    for (const auto &[figure, caption, value] : m_figures) {
        setCaption(caption, figure.kind.caption(units));
        setCaption(value, figure.kind.quantity.text(figure.value(tower), units));
    }
    setCaption(m_hours, towerHoursText(m_inputs, units));
    setCaption(m_boilerCaption, hybridFigure::boilerCapacity.caption(units));
    setCaption(m_boiler, hybridFigure::boilerCapacity.quantity.text(m_window.results().boilerCapacity, units));
}
