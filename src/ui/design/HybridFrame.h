#pragma once

#include "core/design/CoolingTower.h"

#include <QObject>
#include <functional>

class QCheckBox;
class QLabel;
class QSlider;
class Section;

// The optional cooling tower and boiler of a design: the share of the load that each takes over, repeated in the command
// panel, and the figures of the tower, which the designer may step.
class HybridFrame : public QObject
{
    Q_OBJECT

public:
    // What the design holds, and the fluid's rise through the heat pumps in cooling: the least that the tower cools by.
    struct State {
        HybridShare share;
        CoolingTower tower;
        double temperatureRise; // °F
    };

    HybridFrame(Section *frame, Section *panel, const Sides<int> &panelPercent, std::function<State()> state);
    void show(Units units);

signals:
    void shareChanged(const HybridShare &share); // calculate anew with it

private:
    struct Figure {
        Quantity quantity;
        Sides<int> captions; // texts in English and metric units
        int most;            // as shown
        double (*value)(const State &), (*least)(const State &);
        void (CoolingTower::*change)(double);
        QLabel *caption = nullptr, *shown = nullptr;
    };

    void addShare(Section *frame, Section *panel, int side, int panelPercent);
    void addFigure(Section *frame, const char *control, const char *labels, const Figure &figure);
    void step(const Figure &figure, int direction);
    void showShare(int side, double percent);

    std::function<State()> m_state;
    Sides<QList<QSlider *>> m_sliders;
    Sides<QList<QLabel *>> m_percent;
    Sides<QCheckBox *> m_peakOnly;
    std::vector<Figure> m_figures;
    QLabel *m_hours, *m_boilerCaption, *m_boiler;
    Units m_units = Units::English;
};
