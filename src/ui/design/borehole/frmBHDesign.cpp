#include "frmBHDesign.h"

#include "BoreholeTabs.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/design/borehole/BoreField.h"
#include "core/design/borehole/BoreholeFile.h"
#include "core/design/borehole/BoreholeResistance.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/design/FluidTab.h"
#include "ui/design/PowerTab.h"
#include "ui/design/ProjectInfoTab.h"

using modResource::GetResString;

const DesignKind boreholeKind{.window = "frmBHDesign",
                              .fileKind = "Borehole Design",
                              .defaultsFile = "kvnbh.ini",
                              .stale = "borehole",
                              .icon = "borehole",
                              .caption = 2001,
                              .idOffset = 0,
                              .usesPumpModel = true};

frmBHDesign::frmBHDesign(Shell &shell, int slot, const QString &path) : DesignWindow(shell, boreholeKind, slot)
{
    newDocument();
    addBoreholePanels(*this);
    addFluidTab(*this);
    addSoilTab(*this);
    addUTubeTab(*this);
    addPatternTab(*this);
    addPowerTab(*this, {.shortInResidential = false});
    addProjectInfo(addTab(2010), fields, [this] { return &m_document; });
    open(path);
}

void frmBHDesign::newDocument()
{
    m_document = {};
    updateBoreholeResistance(m_document, true);
}

void frmBHDesign::readFile(const QString &path)
{
    ::openKVNFile(m_document, path);
    if (!m_document.useExternalGridFile)
        return;
    const std::vector<Notice> notices = useGridFile(m_document, m_document.gridFileName);
    for (const Notice &notice : notices)
        message(GetResString(notice.uiString));
    if (!notices.empty())
        clearGridFile(m_document);
}

void frmBHDesign::writeFile(const QString &path)
{
    ::saveKVNFile(m_document, path);
}

void frmBHDesign::readDefaults(const QString &path)
{
    ::readINIFile(m_document, path);
}

void frmBHDesign::writeDefaults(const QString &path)
{
    ::saveINIFile(m_document, path);
}

int frmBHDesign::caption() const
{
    return m_document.energyPileMode ? 14400 : kind().caption;
}

int frmBHDesign::governingSide()
{
    const Sides<double> &length = m_document.results.totalLength;
    return m_document.fixedLengthMode || length[0] == length[1] ? -1 : m_document.results.heatCoolIndex;
}

std::vector<ResultRow> frmBHDesign::resultRows(Units units)
{
    const auto both = [](const auto &text) { return Sides<QString>{text(0), text(1)}; };
    const int unit = units == Units::Metric ? 0 : 1;
    const auto &length = m_document.results.totalLength;
    return {
        {.control = "CATotalLengthLabel", .caption = GetResString(2104 + unit), .value = both([&](int side) { return quantity::length.text(length[side], units); }),
         .strip = ResultRow::Lengths, .stripCaption = 3, .weight = ResultRow::Bold},
        {.control = "CAUnitInletLabel", .caption = GetResString(2109 + unit),
         .value = both([&](int side) { return quantity::temperature.text(m_document.inletTemp[side], units); }), .strip = ResultRow::Temperatures, .stripCaption = 5, .startsGroup = true},
        {.control = "CAUnitOutletLabel", .caption = GetResString(2111 + unit),
         .value = both([&](int side) { return quantity::temperature.text(m_document.outletTemp[side], units); }), .strip = ResultRow::Temperatures, .stripCaption = 5},
    };
}

void frmBHDesign::run(const HybridShare &) {}

void frmBHDesign::Print_Click(int) {}
