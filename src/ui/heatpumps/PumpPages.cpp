#include "PumpRules.h"
#include "PumpTabs.h"

#include "core/base/Numbers.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QGridLayout>
#include <QPushButton>

using modResource::GetResString;

// This file builds the pages of PumpTabs. The rest of the class is in PumpTabs.cpp.

// The control names of the boxes begin with these words, as in "CoolingFlowRateText(0)".
static constexpr const char *sideName[]{"Cooling", "Heating"};

// Places boxes and headings in a table at the left edge of a section.
class PumpTabs::Grid
{
public:
    Grid(FieldSet &fields, Section *section) : m_fields(fields), m_grid(new QGridLayout(new QWidget))
    {
        m_grid->setContentsMargins(0, 0, 0, 0);
        m_grid->setHorizontalSpacing(8);
        m_grid->setVerticalSpacing(6);
        constexpr int unusedColumn = 20; // takes the spare width, so that the table stays at the left edge
        m_grid->setColumnStretch(unusedColumn, 1);
        section->wide(m_grid->parentWidget());
    }

    void put(int row, int column, QWidget *box)
    {
        m_grid->addWidget(box, row, column, Qt::AlignRight | Qt::AlignVCenter);
    }
    void text(int row, int column, QLabel *label, const Wording &words)
    {
        m_grid->addWidget(m_fields.output(label, words), row, column);
    }
    void title(int row, int column, const Wording &words, QLabel *made = label({})) // across three columns
    {
        m_grid->addWidget(m_fields.output(made, words), row, column, 1, 3, Qt::AlignLeft | Qt::AlignVCenter);
    }
    void head(int row, int column, const Wording &words)
    {
        QLabel *made = mutedLabel({});
        made->setAlignment(Qt::AlignRight | Qt::AlignBottom);
        put(row, column, m_fields.output(made, words));
    }
    void gap(int column) { m_grid->setColumnMinimumWidth(column, 12); }

private:
    FieldSet &m_fields;
    QGridLayout *m_grid;
};

static QString twoLines(Text first, Text second)
{
    return GetResString(first) + '\n' + GetResString(second);
}

static QString termName(int term)
{
    return QChar('a' + term);
}

static QString spacedUnit(const Quantity &quantity, Units units)
{
    return "( " + quantity.unit(units) + " )";
}

static Wording spacedUnit(const Quantity &quantity)
{
    return [&quantity](Units units) { return spacedUnit(quantity, units); };
}

// Makes a number box that is wide enough for a coefficient. The ratings above the coefficients get the same width.
static QLineEdit *valueBox(const QString &name, int side = noSide)
{
    return numberBox(name, side, "-0000.00000");
}

static Page *newPage()
{
    auto *page = new Page({}, 1);
    page->left()->setMaximumWidth(QWIDGETSIZE_MAX); // no limit, because the tables are wide
    return page;
}

Row PumpTabs::input(QLineEdit *box, const std::function<double &(pump &)> &value, const BoxRule &rule)
{
    return m_fields.bind(box, [=, this] { return m_selected() ? &value(*m_selected()) : nullptr; }, rule);
}

Row PumpTabs::coefficient(const QString &box, const char *pattern, const std::function<double()> &value)
{
    return m_fields.output(valueBox(box),
                           [=, this] { return m_selected() ? formatNumber(value(), pattern) : QString(); });
}

QPushButton *PumpTabs::fitButton(const QString &name, PumpFit fit)
{
    m_fitButtons[fit] = button(name, GetResString(Text::CalculateCoefficients));
    connect(m_fitButtons[fit], &QPushButton::clicked, this, [=, this] { fitCoefficients(fit); });
    return m_fitButtons[fit];
}

QWidget *PumpTabs::generalPage()
{
    auto *page = new Page({}, 1);
    Rows details(m_fields, page->left(), "PumpTabsFrame(0)", Text::PumpDetails);
    details.text("PumpModelText", GetResString(Text::PumpModel), at(m_selected, &EditedPump::name))
        .acceptedIf(m_hasUniqueName).onLeave([this] { emit nameEntered(); });
    const Row type = m_fields
                         .options({"PumpTypeOption(0)", "PumpTypeOption(1)"}, {Text::WaterToAir, Text::WaterToWater},
                                  at(m_selected, &EditedPump::pumpType))
                         .onEachChange([this] { swapLoadTemperaturesForType(); });
    details.row(GetResString(Text::PumpType), type[waterToAir]);
    details.row({}, type[waterToWater]);

    Grid grid(
        m_fields,
        page->left()->section("frmManufacturersRecommendations", GetResString(Text::ManufacturerRecommendations)));
    grid.head(0, 1, Text::FlowRate);
    grid.head(0, 2, Text::PressureDrop);
    grid.head(1, 1, spacedUnit(quantity::flow));
    grid.head(1, 2, spacedUnit(quantity::deliveryHead));
    for (const int line : {0, 1}) {
        grid.text(2 + line, 0, label({}), Wording(line == 0 ? Text::Recommended : Text::Minimum).asCaption());
        grid.put(2 + line, 1,
                 m_fields.bind(numberBox(elementName("txtRecommendedFlow", line)),
                               at(m_selected, &EditedPump::recommendedFlow, line), fromZero(quantity::flow))
                     .on(onLeaveMarkEdited()));
        grid.put(2 + line, 2,
                 m_fields.bind(numberBox(elementName("txtRecommendedPressureDrop", line)),
                               at(m_selected, &EditedPump::recommendedPressureDrop, line),
                               fromZero(quantity::deliveryHead))
                     .on(onLeaveMarkEdited()));
    }
    return page;
}

// Makes the box for one of the two flow rates at which a heat pump is rated. Cooling and heating have the same flow
// rates, so the boxes of the heating page show the same values as those of the cooling page, which is built first.
Row PumpTabs::makeRatingFlowBox(int side, int flow)
{
    QLineEdit *box = valueBox(elementName(sideName[side] + QString("FlowRateText"), flow), side);
    if (side == heating)
        return m_ratingFlows[flow].again(box);
    const auto value = [flow](pump &pump) -> double & { return pump.ratingFlow(flow); };
    const auto updateFitsAndTest = [this](EditedPump &pump) {
        // Without a second flow rate, the coefficients don't depend on the flow.
        if (pump.ratingFlow(secondFlow) != 0)
            pump.stale[CoolingSource] = pump.stale[HeatingSource] = true;
        m_test.sourceFlow = defaultTestConditions(pump).sourceFlow;
    };
    m_ratingFlows.append(input(box, value, pumpRule::ratingFlow).on(onLeaveMarkEdited(updateFitsAndTest)));
    return m_ratingFlows.last();
}

// Returns the fit that calculates the coefficients from this side's ratings.
static PumpFit fitOfRatings(int side)
{
    return side == cooling ? CoolingSource : HeatingSource;
}

// The places in the table on a page with ratings. Each of the two flow rates has a column for the capacity and, to the
// right of it, one for the power. The coefficients are in the same columns below the ratings.
enum RatingsRow { FlowTitleRow, FlowRow, HeadRow, UnitRow, FirstRatingRow, CoefficientTitleRow = FirstRatingRow + 3,
                  FirstCoefficientRow };
static constexpr int temperatureColumn = 0, columnOfFlow[]{1, 4}, gapBetweenFlows = 3;

void PumpTabs::addRatingHeads(Grid &grid, int side)
{
    grid.head(HeadRow, temperatureColumn, Text::EWT);
    grid.head(UnitRow, temperatureColumn, unitOf(pumpQuantity::temperature));
    for (const int flow : {firstFlow, secondFlow}) {
        const int column = columnOfFlow[flow];
        grid.title(FlowTitleRow, column, flow == firstFlow ? Text::FirstFlowRate : Text::SecondFlowRate);
        grid.put(FlowRow, column, makeRatingFlowBox(side, flow));
        grid.text(FlowRow, column + 1, mutedLabel({}), unitOf(quantity::flow));
        grid.head(HeadRow, column, Text::Capacity);
        grid.head(HeadRow, column + 1, Text::Power);
        grid.head(UnitRow, column, unitOf(pumpQuantity::capacity));
        grid.head(UnitRow, column + 1, unitOf(pumpQuantity::power));
    }
}

// Adds the boxes for one of the three water temperatures at which a heat pump is rated, and for its capacity and power
// at this temperature. Leaving a box marks the coefficients as out of date that are calculated from these ratings.
void PumpTabs::addRatingRow(Grid &grid, int side, int level)
{
    const int row = FirstRatingRow + level;
    const auto temperature = [=](pump &pump) -> double & { return pump.rating(side, level).temperature; };
    QLineEdit *temperatureBox = numberBox(elementName(sideName[side] + QString("EWTText"), level), side);
    const auto alsoProposeForTest = [=, this](EditedPump &pump) {
        if (level == middleRating) // the Test tab, where the user tries out the heat pump, begins with this temperature
            m_test.sourceEWT[side] = temperature(pump);
    };
    grid.put(row, temperatureColumn,
             input(temperatureBox, temperature, pumpRule::sourceTemperature[side])
                 .on(onLeaveMarkCoefficientsStale(fitOfRatings(side), alsoProposeForTest)));
    for (const int flow : {firstFlow, secondFlow}) {
        const int capacityColumn = columnOfFlow[flow], powerColumn = capacityColumn + 1;
        grid.put(row, capacityColumn, ratedValueBox(side, level, flow, &HeatMode::capacity));
        grid.put(row, powerColumn, ratedValueBox(side, level, flow, &HeatMode::watts));
    }
}

// Makes the box for the capacity or the power (`value`) that a heat pump has at this water temperature and flow rate.
Row PumpTabs::ratedValueBox(int side, int level, int flow, double HeatMode::*value)
{
    const bool isCapacity = value == &HeatMode::capacity;
    const QString array = sideName[side] + QString("FR%1").arg(flow + 1)
                          + (isCapacity ? "CapacityText" : "PowerText"); // such as "CoolingFR1PowerText"
    const auto rated = [=](pump &pump) -> double & {
        // Each temperature belongs to one side, but has places for both. Only the place of its own side is used.
        return pump.rating(side, level).flowRate[flow].mode[side].*value;
    };
    return input(valueBox(elementName(array, level), side), rated,
                 isCapacity ? pumpRule::ratedCapacity : pumpRule::ratedPower)
        .on(onLeaveMarkCoefficientsStale(fitOfRatings(side)));
}

// Adds the coefficients of the curves for capacity and power, and the factors for the second flow rate.
void PumpTabs::addSourceCoefficients(Grid &grid, int side)
{
    const QString name = sideName[side];
    const int capacityColumn = columnOfFlow[firstFlow], powerColumn = capacityColumn + 1;
    grid.title(CoefficientTitleRow, capacityColumn, Text::Coefficients);
    grid.title(CoefficientTitleRow, columnOfFlow[secondFlow], Text::FlowFactor);
    for (const int term : {0, 1, 2}) {
        const int row = FirstCoefficientRow + term;
        grid.head(row, temperatureColumn, termName(term));
        grid.put(row, capacityColumn, coefficient(elementName(name + "CoefficientsCapacityText", term), "###0.00000",
                                                  [=, this] { return m_coefficients.capacity[term][side]; }));
        grid.put(row, powerColumn, coefficient(elementName(name + "CoefficientsPowerText", term), "###0.00000",
                                               [=, this] { return m_coefficients.watts[term][side]; }));
    }
    for (const int factor : {ratedCapacity, ratedPower})
        grid.put(FirstCoefficientRow, columnOfFlow[secondFlow] + factor,
                 coefficient(elementName(name + "FlowFactorText", factor), "###0.00",
                             [=, this] { return m_selected()->flowCf[factor][side]; }));
}

QWidget *PumpTabs::sourceRatingsPage(int side)
{
    Page *page = newPage();
    Section *ratings = page->left()->section(
        elementName("PumpTabsFrame", 1 + side),
        GetResString(side == cooling ? Text::SourceSpecificationsCooling : Text::SourceSpecificationsHeating));
    Grid grid(m_fields, ratings);
    addRatingHeads(grid, side);
    // Tab and Enter visit the boxes in the order in which they are made: row by row, as in data sheets.
    for (const int level : ratingLevels)
        addRatingRow(grid, side, level);
    addSourceCoefficients(grid, side);
    grid.gap(gapBetweenFlows);
    ratings->line({fitButton(elementName("CalculateCoefficientsCommand", side), fitOfRatings(side))});
    return page;
}

// Returns the control name of a box on one of the two pages with corrections, such as "cmdZeroZap(5)". The boxes of
// both pages have the same `baseName`. Those of the page for load temperatures have the first numbers, and those of the
// page for load flows the next ones.
static QString nameNumberedOverBothPages(const QString &baseName, PumpFit page, int box, int boxesPerPage)
{
    return elementName(baseName, page == LoadFlows ? boxesPerPage + box : box);
}

static constexpr int correctionsPerSide = 5;

// The places in the table on a page with corrections. Each side has four columns, and there is a gap between the sides.
enum CorrectionsRow { SideRow, CorrectionHeadRow, FirstPointRow, CurveTitleRow = FirstPointRow + correctionsPerSide,
                      FirstTermRow };
static constexpr int firstColumnOf[]{0, 5}, gapBetweenSides = 4;

void PumpTabs::addCorrectionHeads(Grid &grid, PumpFit page, int side)
{
    const int column = firstColumnOf[side];
    const auto temperature = [=, this](Units units) {
        const Text air = side == cooling ? Text::EATWetBulb : Text::EATDryBulb;
        return GetResString(m_type == waterToAir ? air : Text::EWT) + '\n' + pumpQuantity::temperature.unit(units);
    };
    grid.title(SideRow, column, side == cooling ? Text::CoolingCorrectionsHead : Text::HeatingCorrectionsHead,
               sideHeading({}, side));
    grid.head(CorrectionHeadRow, column,
              page == LoadFlows ? Wording(twoLines(Text::PercentOf, Text::Nominal)) : temperature);
    grid.head(CorrectionHeadRow, column + 1, twoLines(Text::Capacity, Text::Factor));
    grid.head(CorrectionHeadRow, column + 2, twoLines(Text::Power, Text::Factor));
}

// Makes a box for one value of a correction: its temperature or flow, or one of its factors. Leaving the box marks the
// coefficients as out of date that are calculated from the corrections.
Row PumpTabs::correctionBox(QLineEdit *box, PumpFit page, int side, int row, Sides<double> CorrectionRow::*value,
                            const FieldRule &rule)
{
    const auto stored = [=](pump &pump) -> double & {
        CorrectionRows &corrections = page == LoadFlows ? pump.elf : pump.eat;
        return (corrections[row].*value)[side];
    };
    return input(box, stored, rule).on(onLeaveMarkCoefficientsStale(page));
}

// Adds the boxes for a temperature or flow on the building's side, and for the factors by which capacity and power
// change there. `page` is the page for temperatures or the one for flows.
void PumpTabs::addCorrectionPoint(Grid &grid, PumpFit page, int side, int row)
{
    const QString name = sideName[side]; // all control names begin with it, such as CoolingELTText(0)
    const QString capacityName
        = nameNumberedOverBothPages(name + "CorrectionsCapacityFactorText", page, row, correctionsPerSide);
    const QString powerName =
        nameNumberedOverBothPages(name + "CorrectionsPowerFactorText", page, row, correctionsPerSide);
    // Only the boxes for the points have a name of their own on each page. So their numbers begin at 0 on both pages.
    const QString pointName = elementName(name + (page == LoadFlows ? "PercentNominalText" : "ELTText"), row);
    const FieldRule &pointRule = page == LoadFlows ? pumpRule::percent : pumpRule::loadTemperature;

    Row point = correctionBox(numberBox(pointName, side), page, side, row, &CorrectionRow::point, pointRule);
    // Usually, changing the heat pump's type back restores its former temperatures. A temperature that the user has
    // typed since then must stay.
    if (page == LoadTemperatures)
        point.onFinished([this] { m_formerLoadTemps.reset(); });
    const int gridRow = FirstPointRow + row, column = firstColumnOf[side];
    grid.put(gridRow, column, point);
    grid.put(gridRow, column + 1, correctionBox(valueBox(capacityName, side), page, side, row,
                                                &CorrectionRow::capacityCorrection, pumpRule::correction));
    grid.put(gridRow, column + 2, correctionBox(valueBox(powerName, side), page, side, row,
                                                &CorrectionRow::wattsCorrection, pumpRule::correction));
}

// Adds buttons that clear the last two correction points of a side. The first three have none, because a curve needs at
// least three points.
void PumpTabs::addClearButtons(Grid &grid, PumpFit page, int side)
{
    for (const int number : {0, 1}) {
        const int row = 3 + number;
        QPushButton *zero = button(nameNumberedOverBothPages("cmdZeroZap", page, 2 * side + number, 4), "0");
        zero->setProperty("zero", true); // with a darker background, it doesn't look like a number box
        zero->setToolTip(GetResString(Text::Clear));
        connect(zero, &QPushButton::clicked, this, [=, this] { clearCorrectionPoint(page, row, side); });
        grid.put(FirstPointRow + row, firstColumnOf[side] + 3, zero);
    }
}

// Adds the coefficients of the two curves that correct capacity and power: on one page for the temperature on the
// building's side, and on the other page for the flow there.
void PumpTabs::addCorrectionCoefficients(Grid &grid, PumpFit page, int side)
{
    constexpr int termCount = 4; // each curve is a polynomial of the third degree
    static constexpr const char *patterns[termCount]{"###0.00000", "###0.00000", "###0.000000", "###0.0000000"};
    const int column = firstColumnOf[side];
    const auto capacity =
        page == LoadFlows ? &coefficients::capacityFlowCorrection : &coefficients::capacityCorrection;
    const auto power = page == LoadFlows ? &coefficients::wattsFlowCorrection : &coefficients::wattsCorrection;
    grid.title(CurveTitleRow, column + 1, Text::Coefficients);
    for (int term = 0; term < termCount; ++term) {
        const auto addBox = [&](int boxColumn, const char *baseName, auto curve) {
            const QString name = nameNumberedOverBothPages(QString(sideName[side]) + baseName, page, term, termCount);
            const auto shownValue = [=, this] { return (m_coefficients.*curve)[term][side]; };
            grid.put(FirstTermRow + term, boxColumn, coefficient(name, patterns[term], shownValue));
        };
        grid.head(FirstTermRow + term, column, termName(term));
        addBox(column + 1, "CorrectionsCapacityCoefficientsText", capacity);
        addBox(column + 2, "CorrectionsPowerCoefficientsText", power);
    }
}

// Makes one of two pages: with corrections for the temperature on the building's side (LoadTemperatures), or for the
// flow there (LoadFlows). A button on the page fits curves to these corrections.
QWidget *PumpTabs::loadCorrectionsPage(PumpFit fit)
{
    const bool byFlow = fit == LoadFlows;
    const int number = byFlow ? 1 : 0; // in the control names
    Page *page = newPage();
    Rows rows(m_fields, page->left(), elementName("CorrectionsFrame", number),
              byFlow ? Text::FlowCorrectionsLOAD : Text::TemperatureCorrectionsLOAD);
    if (byFlow) {
        // The Test tab, where the user tries out the heat pump, proposes the nominal flow for cooling and heating.
        const auto updateTest = [this](EditedPump &pump) { m_test.loadFlow.fill(pump.nominalFlow); };
        rows.number("NominalFlowText", Text::NominalFlowRate, at(m_selected, &EditedPump::nominalFlow),
                    [this] { return pumpRule::loadFlow[m_type]; })
            .on(onLeaveMarkCoefficientsStale(LoadFlows, updateTest));
    }
    Grid grid(m_fields, rows.section()); // cooling is at the left, heating at the right
    grid.gap(gapBetweenSides);
    for (const int side : {cooling, heating}) {
        addCorrectionHeads(grid, fit, side);
        for (int row = 0; row < correctionsPerSide; ++row)
            addCorrectionPoint(grid, fit, side, row);
        addClearButtons(grid, fit, side);
        addCorrectionCoefficients(grid, fit, side);
    }
    rows.section()->line({fitButton(elementName("CoefficientsCalculateCommand", number), fit)});
    return page;
}

// Adds the boxes for the conditions of the performance test, and the button that runs the test.
void PumpTabs::addTestConditions(PageColumn *column)
{
    const auto test = [this] { return m_selected() ? &m_test : nullptr; }; // without a heat pump, the boxes are empty
    const auto condition = [test](Sides<double> TestConditions::*value) {
        return ForBoth<FieldValue>(at(test, value, cooling), at(test, value, heating));
    };
    const auto loadTemperature = [this] {
        return m_type == waterToAir ? GetResString(Text::EATWetBulb) + " / " + GetResString(Text::EATDryBulb)
                                    : GetResString(Text::EWT);
    };
    // The Test button is coloured as soon as the user has been in one of these boxes. It stays so after the test was
    // run, until the page shows another heat pump, other units or new coefficients.
    const auto colourTestButton = [this] {
        m_isTestButtonColoured = true;
        refresh();
    };
    // The conditions aren't stored with the heat pump, so changing them doesn't emit inputChanged.
    const FieldEvents whenBoxIsLeft{.left = colourTestButton, .emitsInputChanged = false};

    Rows source(m_fields, column, "SourceLoadLabel(0)", Text::SourceHead);
    source.addEventsToRows(whenBoxIsLeft);
    source.tabGoesAcross().sideHeads(Text::Cooling, Text::Heating);
    source.boxPair("TestSourceEWTText", GetResString(Text::EWT), condition(&TestConditions::sourceEWT),
                   pumpRule::testTemperature);
    source.boxPair("TestSourceFlowText", GetResString(Text::Flow), condition(&TestConditions::sourceFlow),
                   pumpRule::testFlow)
        .unit(spacedUnit(quantity::flow));

    Rows load(m_fields, column, "SourceLoadLabel(1)", Text::LoadHead);
    load.tabGoesAcross().addEventsToRows(whenBoxIsLeft);
    load.boxPair("TestLoadELTText", loadTemperature, condition(&TestConditions::loadELT),
                 pumpRule::testLoadTemperature);
    load.boxPair("TestLoadFlowText", GetResString(Text::Flow), condition(&TestConditions::loadFlow),
                 [this] { return pumpRule::loadFlow[m_type]; })
        .unit([this](Units units) { return spacedUnit(*pumpRule::loadFlow[m_type].quantity, units); });
    TestCommand = load.button("TestCommand", Text::Test, [this] {
                          m_results = CalculateTestPerformance(*m_selected(), m_test);
                      }).as<QPushButton>();
}

// Makes the page where the user tests the heat pump: it calculates capacity, power and efficiency for typed conditions.
QWidget *PumpTabs::performanceTestPage()
{
    auto *page = new Page({}, 1);
    addTestConditions(page->left());

    Rows results(m_fields, page->left(), "SourceLoadLabel(2)", Text::ResultsHead);
    const auto addResult = [&](const char *labels, const Wording &caption, double SideRating::*value,
                               const ForBoth<Quantity> &quantity) {
        const auto result = [&](int side) {
            QLabel *shown = sideHeading(elementName(labels, side), side); // bold and in the colour of the side
            shown->setFixedWidth(numberWidth(this));
            return m_fields.output(shown, {&(m_results[side].*value), quantity[side]});
        };
        results.row(caption, result(cooling), result(heating));
    };
    const auto efficiencyCaption = [](Units units) {
        return units == Units::Metric ? GetResString(Text::COP)
                                      : GetResString(Text::EER) + '/' + GetResString(Text::COP);
    };
    addResult("TestCapacityLabel", GetResString(Text::Capacity), &SideRating::capacity, pumpQuantity::capacity);
    addResult("TestPowerLabel", GetResString(Text::Power), &SideRating::watts, pumpQuantity::power);
    addResult("TestCOPLabel", efficiencyCaption, &SideRating::efficiency,
              {quantity::COP[cooling], quantity::COP[heating]});
    return page;
}
