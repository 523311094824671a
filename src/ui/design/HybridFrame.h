#pragma once

#include "core/design/CoolingTower.h"
#include "core/design/HybridFigures.h"

#include <QObject>

class DesignWindow;
class QCheckBox;
class QLabel;
class QSlider;
class Section;

// The optional cooling tower and boiler of a design: the share of the load that each takes over, repeated in the
// command panel, and the figures of the tower, which the designer may step.
class HybridFrame : public QObject
{
    Q_OBJECT

public:
    // The inputs belong to the window's document.
    HybridFrame(DesignWindow &window, TowerAndBoiler &inputs, const QString &panel, const Sides<int> &panelPercent);
    Section *section() const { return m_frame; } // on the Results tab

private:
    struct Figure {
        HybridFigure kind;
        int most; // as shown
        double (*value)(const CoolingTower &);
        double (*least)(DesignWindow &);
        void (CoolingTower::*change)(double, const CoolingTower::Duty &);
        void (CoolingTower::*begin)(double, const CoolingTower::Duty &) = change; // from below the least value
        QLabel *caption = nullptr, *shown = nullptr;
    };

    void addShare(Section *panel, int side, int panelPercent);
    void addFigure(const char *control, const char *labels, const Figure &figure);
    void step(const Figure &figure, int direction);
    void showShare(int side, double percent);
    void show();

    DesignWindow &m_window;
    TowerAndBoiler &m_inputs;
    Section *m_frame;
    Sides<QList<QSlider *>> m_sliders;
    Sides<QList<QLabel *>> m_percent;
    Sides<QCheckBox *> m_peakOnly;
    std::vector<Figure> m_figures;
    QLabel *m_hours, *m_boilerCaption, *m_boiler;
};
