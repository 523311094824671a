#pragma once

#include "core/design/CoolingTower.h"
#include "core/design/HybridFigures.h"

#include <QObject>

class DesignWindow;
class QCheckBox;
class QLabel;
class QSlider;
class Section;

// The section for an optional cooling tower and boiler. Sliders set the share of the load that each takes off the
// ground loop, and the command panel repeats them. Small arrows change the size of the tower.
class HybridFrame : public QObject
{
    Q_OBJECT

public:
    // inputs: a part of the window's document. panel: the object name of the section in the command panel.
    // panelPercent: the index of the label for each percentage in this section, as in "CAPercentHybridLabel(2)".
    HybridFrame(DesignWindow &window, TowerAndBoiler &inputs, const QString &panel, const Sides<int> &panelPercent);
    Section *section() const { return m_frame; } // the section on the Results tab

private:
    // A value of the cooling tower that the user changes with two small arrows.
    struct Figure {
        HybridFigure kind;
        int most; // the largest value that can be set, in the units shown
        double (*value)(const CoolingTower &);
        double (*least)(DesignWindow &);
        void (CoolingTower::*change)(double, const CoolingTower::Duty &);
        // Stores the first value that the user sets, when the present value is still below `least` as in a new design.
        // Unless a figure needs something else for this, it is the same as `change`.
        void (CoolingTower::*begin)(double, const CoolingTower::Duty &) = change;
        QLabel *caption = nullptr, *shown = nullptr;
    };

    void addShare(Section *panel, int side, int panelPercent);
    void addTowerStepper(const char *control, const char *labels, const Figure &figure);
    void stepValue(const Figure &figure, int direction);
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
