/*
 * Answers a view's requests for cells and headings straight from the document, without a copy of
 * the zones. Each text is formatted when the view asks for it, in the units that are chosen then.
 * A change of the zones, the mode or the units therefore has to be announced with refresh().
 */
#include "ZoneTable.h"

#include "LoadsModel.h"
#include "LoadsRules.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "ui/base/FieldSet.h"

#include <algorithm>

using modResource::GetResString;

ZoneTable::ZoneTable(LoadsModel &model, const FieldSet &fields, int side, QObject *parent)
    : QAbstractTableModel(parent), m_model(model), m_fields(fields), m_side(side)
{
}

// There is no data to update here. The reset makes the view ask for the rows again, and the signal
// announces the headings, whose texts depend on the units and the mode.
void ZoneTable::refresh()
{
    beginResetModel();
    endResetModel();
    emit headerDataChanged(Qt::Horizontal, 0, Columns - 1);
}

bool ZoneTable::needsOnlyPeaks() const
{
    // Without zones, all_of() returns true, so Residential mode then needs only one column as
    // well.
    return m_model.residential && std::ranges::all_of(m_model.document().ZoneList, [this](const Zone &zone) {
               return zone.hasNoLoadBesidesPeak(m_side);
           });
}

int ZoneTable::rowCount(const QModelIndex &parent) const
{
    return parent.isValid() ? 0 : m_model.document().zoneNumber();
}

QVariant ZoneTable::data(const QModelIndex &index, int role) const
{
    const int column = index.column();
    // The zone's number and the heat pump's name are on the left. headerData() has the same rule,
    // which keeps headings and cells aligned.
    if (role == Qt::TextAlignmentRole)
        return int((column <= Pump ? Qt::AlignLeft : Qt::AlignRight) | Qt::AlignVCenter);
    if (role != Qt::DisplayRole || !index.isValid())
        return {};
    const Zone &zone = m_model.document().ZoneList[index.row()];
    const MiniPump &pump = zone.pump;
    // The type needs the leading colons, because Units alone means the column in this class.
    const ::Units units = m_fields.units();
    switch (column) {
    case Number: return zone.number();
    case Pump: return pump.name;
    case Units: return pump.number;
    case Capacity: return quantity::pumpCapacity.text(pump.capacity[m_side], units);
    case Power: return formatNumber(pump.power(m_side), "##0.0");
    case Efficiency:
        return (m_side == 0 ? quantity::coolingEfficiency : quantity::heatingEfficiency)
            .text(pump.efficiency[m_side], units);
    case Factor: return formatNumber(pump.plf[m_side], "#.00");
    // The remaining columns are the blocks of the design day. For example, column 5 is FirstBlock
    // + 2 and shows gains[2].
    default: return quantity::blockLoad.text(zone.gains[column - FirstBlock][m_side], units);
    }
}

QVariant ZoneTable::headerData(int column, Qt::Orientation orientation, int role) const
{
    if (orientation != Qt::Horizontal)
        return {};
    if (role == Qt::TextAlignmentRole)
        return int((column <= Pump ? Qt::AlignLeft : Qt::AlignRight) | Qt::AlignVCenter);
    if (role != Qt::DisplayRole)
        return {};
    switch (column) {
    case Number: return GetResString(Text::Zone);
    case Pump: return GetResString(Text::Pump);
    case Units: return GetResString(Text::NumberSign);
    case Capacity: return GetResString(Text::Capacity) + '\n' + quantity::blockLoad.unit(m_fields.units());
    case Power: return GetResString(Text::Power) + '\n' + GetResString(Text::InKilowatts);
    case Efficiency: return GetResString(Text::COP) + "/\n" + GetResString(Text::EER);
    case Factor: return GetResString(Text::PLF);
    // A single column of loads needs no heading, because the summary shows a caption above it.
    default: return needsOnlyPeaks() ? QString() : QStringList{"8-12", "12-4", "4-8", "8-8"}[column - FirstBlock];
    }
}
