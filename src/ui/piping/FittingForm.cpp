/*
 * Shows and edits one category of an element's fittings in place. The current row of the list is
 * the only record of which fitting is selected: selected() turns it into a pointer, and the boxes
 * on the right read and write through that pointer. Adding or removing changes the element first,
 * then refillList() rebuilds the rows to match. A change of row refreshes all fields, which brings
 * the values of the other fitting into the boxes.
 */
#include "FittingForm.h"

#include "core/base/TextLists.h"
#include "core/piping/ElementEdits.h"
#include "core/piping/FittingCatalogue.h"
#include "core/piping/PipingQuantities.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QGridLayout>
#include <QListWidget>
#include <QToolButton>

using modResource::GetResString;

namespace {

class FittingForm : public QWidget
{
public:
    FittingForm(FieldSet &fields, PipingUnit &element, int category)
        : m_fields(fields), m_element(element), m_category(category), m_list(new QListWidget)
    {
        static constexpr std::array titles{Text::SupplyFittings, Text::ReturnFittings, Text::EndFittings};
        auto *section = new Section(elementName("frmFitting", category), GetResString(titles[category]));
        auto *both = new QWidget;
        auto *grid = new QGridLayout(both);
        grid->setContentsMargins(0, 0, 0, 0);
        grid->setHorizontalSpacing(14);
        grid->addWidget(commands(), 0, 0, Qt::AlignLeft);
        grid->addWidget(list(), 1, 0);
        grid->addWidget(values(), 0, 1, 2, 1);
        grid->setRowStretch(1, 1);
        grid->setColumnStretch(1, 1);
        section->wide(both, 1);
        auto *whole = new QVBoxLayout(this);
        whole->setContentsMargins(0, 0, 0, 0);
        whole->addWidget(section);
    }

private:
    // The category indexes `fittingList` here and `titles` in the constructor, which has three
    // entries, so it must be 0, 1 or 2.
    Fittings &fittings() const { return m_element.fittingList[m_category]; }
    // Row n of the list stands for fitting n, so both must have the same length whenever this is
    // called. The pointer leads into the element's own list and is fetched anew for each use,
    // because adding or removing a fitting can invalidate it.
    PipeFitting *selected() const { return m_list->currentRow() < 0 ? nullptr : &fittings()[m_list->currentRow()]; }

    // Returns the selected fitting. If there are no fittings, returns usual values, which the disabled lists then show.
    PipeFitting shown() const
    {
        constexpr int fiveEighthsInchPipe = 2;
        return selected() ? *selected() : PipeFitting{.pipeSize = fiveEighthsInchPipe, .pipeType = pipeSDR11};
    }

    QWidget *commands()
    {
        QToolButton *add = iconButton(elementName("btnAddFitting", m_category), "add", GetResString(Text::AddFitting));
        QToolButton *remove =
            iconButton(elementName("btnDeleteFitting", m_category), "remove", GetResString(Text::RemoveFitting));
        // Selects the last row, where the new fitting is expected: if there are now 4 fittings,
        // this is row 3, labelled #4.
        m_fields.onClick(add, [this] {
            addFitting(m_element, m_category);
            refillList(int(fittings().size()) - 1);
        });
        // The button is enabled only while a fitting is selected, so the row is never -1 here.
        // Afterwards the first fitting is selected, or none if the list is now empty.
        m_fields.onClick(remove, [this] {
            fittings().removeAt(m_list->currentRow());
            refillList(0);
        }).enabledWhile([this] { return selected(); });
        return beside(add, remove);
    }

    QWidget *list()
    {
        m_list->setObjectName(elementName("lstFitting", m_category));
        constexpr int scrollBarAndMargins = 40;
        // All categories use the label of the supply fittings, so that their lists have the same width.
        const QString sample = fittingLabel(supplyFittings) + " #00";
        m_list->setFixedWidth(fontMetrics().horizontalAdvance(sample) + scrollBarAndMargins);
        // The height hint of the list is ignored, so many fittings don't make the form taller. The
        // list takes the height that the grid gives it.
        m_list->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Ignored);
        refillList(0);
        connect(m_list, &QListWidget::currentRowChanged, &m_fields, [this] { m_fields.show(); });
        return m_list;
    }

    void refillList(int select)
    {
        // Without the blocker, clearing the list and setting the row would each refresh all
        // fields, partly while the rows don't match the fittings. Callers pass the row to select;
        // on an empty list, row 0 selects nothing and the current row stays -1.
        const QSignalBlocker blocked(m_list);
        m_list->clear();
        for (int number = 1; number <= fittings().size(); ++number)
            m_list->addItem(fittingLabel(m_category) + " #" + QString::number(number));
        m_list->setCurrentRow(select);
    }

    QWidget *values()
    {
        const auto fitting = [this] { return selected(); };
        const auto typedByHand = [this] { return shown().fittingTypeID == PipeFitting::other; };
        const auto named = [this](const char *array) { return elementName(array, m_category); };
        // Reading goes through shown(), which also works without a selection. Writing dereferences
        // selected(), so this list and the two for the pipe must stay disabled while there is no
        // fitting.
        const FieldValue type{[this] { return indexOfFittingType(shown().fittingTypeID); },
                              [this](int index) { chooseFittingType(*selected(), fittingTypeAt(index)); }};
        // Size and type are always passed together, in this order. The list that the user changes
        // supplies one of them, and the other keeps its present value.
        const FieldValue pipeType{[this] { return shown().pipeType; },
                                  [this](int chosen) { chooseFittingPipe(*selected(), {shown().pipeSize, chosen}); }};
        const FieldValue pipeSize{[this] { return shown().pipeSize; },
                                  [this](int chosen) { chooseFittingPipe(*selected(), {chosen, shown().pipeType}); }};

        auto *column = new PageColumn;
        Rows rows(m_fields, column, {}, {});
        rows.section()->setProperty("untitled", true);
        rows.text(named("txtFittingName"), Text::FittingName, at(fitting, &PipeFitting::name))
            .enabledWhile(fitting)
            .acceptedIf([this] { return !shown().name.trimmed().isEmpty(); });
        rows.list(named("cbxFittingType"), Text::FittingType, listOfFittingNames(), type).enabledWhile(fitting);
        rows.list(named("cbxFIPipeType"), Text::PipeType, [this] { return pipeTypes(); }, pipeType)
            .enabledWhile(fitting);
        rows.list(named("cbxFIPipeSize"), Text::PipeSize, textList::pipeSizes, pipeSize).enabledWhile(fitting);
        // The captions of these two boxes contain the unit, so it isn't repeated after the box.
        rows.number(named("txtEqvLength"), withUnit(Text::EqvLength, quantity::length),
                    at(fitting, &PipeFitting::eqvLength), fromZero(quantity::length))
            .withoutUnit()
            .enabledWhile(typedByHand);
        rows.number(named("txtVolume"), withUnit(Text::Volume, quantity::fluidVolume),
                    at(fitting, &PipeFitting::volume), fromZero(quantity::fluidVolume))
            .withoutUnit()
            .enabledWhile(typedByHand);
        return column;
    }

    // Returns the pipe types in which fittings are made. A new fitting gets the type of its pipe, which can be a type
    // without fittings. If the selected fitting has such a type, the list contains this type, too.
    QList<ListEntry> pipeTypes() const
    {
        // Types 0 to 6 are always listed. If the shown fitting has type 8, the list holds 0 to 6
        // and then 8. Each entry carries its type number, because its position (here 7) would be
        // the wrong value to store.
        constexpr int typesWithFittings = 7;
        QList<ListEntry> types;
        for (int type = 0; type < int(textList::pipeTypes.size()); ++type) {
            if (type < typesWithFittings || type == shown().pipeType)
                types.append({type, GetResString(textList::pipeTypes[type])});
        }
        return types;
    }

    FieldSet &m_fields;
    // The form edits this element directly and keeps no copy, so the element must outlive the
    // form.
    PipingUnit &m_element;
    const int m_category;
    QListWidget *m_list;
};

}

QWidget *fittingForm(FieldSet &fields, PipingUnit &element, int category)
{
    return new FittingForm(fields, element, category);
}
