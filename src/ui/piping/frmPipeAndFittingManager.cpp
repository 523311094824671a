#include "frmPipeAndFittingManager.h"

#include "EveryPick.h"
#include "FittingForm.h"
#include "FormDialog.h"

#include "core/piping/ElementEdits.h"
#include "core/piping/PipingQuantities.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"
#include "ui/base/Style.h"
#include "ui/sections/PipeChoice.h"

#include <QStackedWidget>
#include <QTabWidget>

using modResource::GetResString;

namespace {

class frmPipeAndFittingManager : public FormDialog
{
public:
    explicit frmPipeAndFittingManager(PipingUnit &element)
        : FormDialog("frmPipeAndFittingManager", Text::PipeAndFittingManager), m_element(element)
    {
        fields.onRefusedEntryRestore(m_element);
    }

    QWidget *content()
    {
        auto *column = new PageColumn;
        Rows head(fields, column, "lblPipingSectionName", {});
        head.section()->setProperty("untitled", true);
        bold(head.note("lblPipeUnitNameSelected", Text::PipeSection, shortName()));
        head.optionLine("lblMode", QStringList{"Pipes", "Fittings"}, &m_mode);

        auto *tabs = new QTabWidget;
        tabs->setObjectName("PFMTabs");
        tabs->setUsesScrollButtons(false);
        for (int category = 0; category < m_element.fittingCategoryCount; ++category)
            tabs->addTab(sidePage(category), sideName(category));
        if (tabs->count() > endFittings)
            fields.onShow([this, tabs] { tabs->setTabVisible(endFittings, m_mode == Mode::Fittings); });
        column->add(tabs, 1);
        return column;
    }

private:
    enum class Mode { Pipes, Fittings };

    QString shortName() const
    {
        return fontMetrics().elidedText(m_element.name, Qt::ElideRight, fontMetrics().averageCharWidth() * 60);
    }

    QWidget *sidePage(int category)
    {
        auto *page = new QStackedWidget;
        page->setContentsMargins(16, 16, 16, 16);
        QWidget *fittings = fittingForm(fields, m_element, category);
        QWidget *pipe = category == endFittings ? new QWidget : pipeForm(PipeSide(category));
        page->addWidget(pipe);
        page->addWidget(fittings);
        fields.onShow([=, this] { page->setCurrentWidget(m_mode == Mode::Pipes ? pipe : fittings); });
        return page;
    }

    QWidget *pipeForm(PipeSide side)
    {
        Pipe &pipe = m_element.pipeSection[side];
        const bool isSupply = side == supplyPipe;
        const QString title = GetResString(Text::PipeProperties) + " - " + sideName(side);

        auto *column = new PageColumn;
        Rows rows(fields, column, elementName("frmPiping", side), title);
        rows.text(elementName("txtPipeName", side), Text::Name, &pipe.name)
            .acceptedIf([&pipe] { return !pipe.name.trimmed().isEmpty(); });
        addTypeAndSize(rows, side);
        addLength(rows, side, "txtPipeLength", Text::Length, &Pipe::length, fromZero(quantity::length).needed());
        addLength(rows, side, "txtExtraPipeLength", Text::ExtraLength, &Pipe::extraEqvLength,
                  fromZero(quantity::length));
        rows.output(elementName("lblVolumeResult", side), withUnit(Text::Volume, quantity::fluidVolume),
                    {[&pipe] { return pipe.CalculateVolume(); }, quantity::fluidVolume})
            .withoutUnit();
        rows.check(isSupply ? "chkCopyToReturn" : "chkCopyToSupply",
                   isSupply ? Text::CopyToReturnPipe : Text::CopyToSupplyPipe, &m_copying);
        return column;
    }

    void addTypeAndSize(Rows &rows, PipeSide side)
    {
        Pipe &pipe = m_element.pipeSection[side], &other = otherPipe(side);
        const PipeChoice choice{[&pipe] { return PipeChoice::Chosen{pipe.pipeType, pipe.pipeSize}; },
                                [this, side](PipeChoice::Chosen chosen) { choosePipe(side, chosen); }};
        const Row type = rows.list(elementName("cbxPIPipeType", side), Text::Type, choice.types(), choice.type());
        const Row size = rows.list(elementName("cbxPIPipeSize", side), Text::Size, choice.sizes(), choice.size());

        // If the user picks the present type or size again, choosePipe() isn't called. The other pipe must get it all
        // the same.
        onEveryPick(fields, type, [this, &pipe, &other] {
            if (m_copying)
                choosePipeIfMade(other, {other.pipeSize, pipe.pipeType});
        });
        onEveryPick(fields, size, [this, &pipe, &other] {
            if (m_copying)
                choosePipeIfMade(other, {pipe.pipeSize, other.pipeType});
        });
    }

    // Gives a pipe a new type or size, which must exist in the catalogue. If m_copying is set, the other pipe gets the
    // same type or size, but keeps the value that the user hasn't changed. If the catalogue has no such pipe, neither
    // pipe changes.
    void choosePipe(PipeSide side, PipeChoice::Chosen chosen)
    {
        Pipe &pipe = m_element.pipeSection[side], &other = otherPipe(side);
        CataloguePipe copied{other.pipeSize, other.pipeType};
        if (chosen.size != pipe.pipeSize)
            copied.pipeSize = chosen.size;
        if (chosen.type != pipe.pipeType)
            copied.pipeType = chosen.type;
        if (m_copying && !choosePipeIfMade(other, copied))
            return;
        pipe.choose({chosen.size, chosen.type});
    }

    // Adds the box for a length of the pipe. If m_copying is set, the other pipe gets the same length.
    void addLength(Rows &rows, PipeSide side, const char *name, Text caption, double Pipe::*length,
                   const FieldRule &rule)
    {
        Pipe &pipe = m_element.pipeSection[side], &other = otherPipe(side);
        rows.number(elementName(name, side), withUnit(caption, quantity::length), &(pipe.*length), rule)
            .withoutUnit()
            .onEachChange([this, &pipe, &other, length] {
                if (m_copying)
                    other.*length = pipe.*length;
            });
    }

    Pipe &otherPipe(PipeSide side) { return m_element.pipeSection[side == supplyPipe ? returnPipe : supplyPipe]; }

    PipingUnit &m_element;
    Mode m_mode = Mode::Pipes;
    bool m_copying = true; // whether entries for one pipe are copied to the other pipe
};

}

std::optional<PipingUnit> editPipesAndFittingsInDialog(PipingUnit unit, Units units)
{
    frmPipeAndFittingManager dialog(unit);
    if (!dialog.showAndAwaitOK(dialog.content(), units))
        return {};
    // An element from a file can have other pipe diameters than the catalogue. They are replaced by the catalogue's.
    for (Pipe &pipe : unit.pipeSection)
        choosePipeIfMade(pipe, {pipe.pipeSize, pipe.pipeType});
    // Elements that can't have end fittings still have a list for them, which is never used.
    const bool canHaveEndFittings = unit.fittingCategoryCount > endFittings;
    if (!canHaveEndFittings)
        unit.fittingList[endFittings].clear();
    unit.clearFittingResults();
    return unit;
}
