#include "WheelNeedsFocus.h"

#include <QEvent>
#include <QWidget>

namespace {

class WheelFilter : public QObject
{
public:
    using QObject::QObject;

    bool eventFilter(QObject *control, QEvent *event) override
    {
        const bool passes = event->type() == QEvent::Wheel && !static_cast<QWidget *>(control)->hasFocus();
        if (passes)
            event->ignore(); // it goes on to the page
        return passes;
    }
};

}

void wheelNeedsFocus(QWidget *control)
{
    control->setFocusPolicy(Qt::StrongFocus); // a list's own lets the wheel itself give it the focus
    control->installEventFilter(new WheelFilter(control));
}
