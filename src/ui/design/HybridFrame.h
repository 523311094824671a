#pragma once

#include "core/design/CoolingTower.h"
#include "core/design/HybridFigures.h"

#include <QObject>
#include <functional>

class DesignWindow;
class QCheckBox;
class QLabel;
class QSlider;
class Section;

// The section of the command panel that repeats the shares of tower and boiler.
struct HybridPanel {
    QString section;              // its object name
    Sides<QString> percentLabels; // the object names of the labels for the percentages
};

// The section for an optional cooling tower and boiler. Sliders set the share of the load that each takes off the
// ground loop, and the command panel repeats them. Small arrows change the size of the tower.
class HybridFrame : public QObject
{
    Q_OBJECT

public:
    // Adds the section to the Results tab, and its copy of the sliders to the command panel at the left of the window.
    // inputs: those of the design.
    HybridFrame(DesignWindow &window, TowerAndBoiler &inputs, const HybridPanel &panel);
    Section *section() const { return m_frame; } // the section on the Results tab

private:
    // A value of the cooling tower that the user changes with two small arrows.
    struct Figure {
        HybridFigure kind;
        int most; // the largest value that can be set, in the units shown
        double (*value)(const CoolingTower &);
        double (*least)(DesignWindow &);
        using Setter = std::function<void(CoolingTower &, double value, const CoolingTower::Duty &)>;
        Setter change;
        // Stores the first value that the user sets, when the present value is still below `least` as in a new design.
        // Unless a figure needs something else for this, it is the same as `change`.
        Setter setFirstValue = change;
    };
    struct FigureRow {
        Figure figure;
        QLabel *caption, *value;
    };

    const HybridShare &presentShare() const { return m_inputs; }
    void addShare(int side);
    void addShareSliderToPanel(Section *panel, int side, const QString &percentLabel);
    QWidget *makeSlider(int side, const QString &name);
    QWidget *makePercentLabel(int side, const QString &name);
    QWidget *makePeakOnlyCheckBox(int side);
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
    std::vector<FigureRow> m_figures;
    QLabel *m_hours, *m_boilerCaption, *m_boiler;
};
