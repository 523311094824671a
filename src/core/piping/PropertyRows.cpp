/*
 * Turns one element of the piping into rows of a property window: names, pipes, fittings, the
 * results for the selected flow case, volumes and the pump. ElementRows decides which rows there
 * are and in which order, and PartRows formats each value and adds a setter where the user may
 * edit it. A row's text is fixed when the row is built. Its setter runs later, finds the element
 * again by its key and writes to the document, but doesn't update any row. So the document must
 * outlive the rows, and they must be built anew to show the effects of an edit.
 */
#include "PropertyRows.h"

#include "ElementEdits.h"
#include "FittingCatalogue.h"
#include "PipingQuantities.h"
#include "PumpLinks.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Words.h"

using modResource::GetResString;
using modResource::GetResStrings;

// Differs from quantity::fluidVolume only in the metric format, which has one decimal instead of
// two. It serves for single pipes and fittings, the other one for the totals.
static constexpr Quantity partVolume{.factor = litresPerGallon, .english = "###0.00", .metric = "###0.0",
                                     .englishUnit = Text::VolumeGallons, .metricUnit = Text::VolumeLitres};

static RuntimeError inputError()
{
    return RuntimeError::withMessage(RuntimeError::TypeMismatch, "Input Error!");
}

// Zero is accepted. Text that gives no number and negative amounts are refused, and so is NaN,
// because its comparison with 0 is false.
static double requireAmount(const QString &text, const QString &unit)
{
    const std::optional<double> amount = numberWithOptionalUnit(text, unit);
    return amount && *amount >= 0 ? *amount : throw inputError();
}

// Sides count from 0 but labels from 1, so the supply pipe is "Pipe 1" and the return pipe "Pipe
// 2".
static QString pipeLabel(int side)
{
    return GetResString(Text::Pipe) + ' ' + QString::number(side + 1);
}

static QString bracketed(const QString &words)
{
    return " - [" + words + ']';
}

// Returns the category of a pipe's rows: "Pipe 1" for a circuit, "Pipe 1 - [Supply] " for other elements. The latter
// ends in a space.
static QString pipeCategory(const PipingUnit &element, PipeSide side)
{
    return pipeLabel(side) + (element.isCircuit() ? QString() : bracketed(sideName(side)) + ' ');
}

static QString fittingCategory(const PipingUnit &element, int category)
{
    // End fittings belong to neither pipe. Without this exception, their category 2 would be
    // labelled as a third pipe.
    const bool byPipe = element.isCircuit() && category != endFittings;
    return GetResString(Text::Fittings) + bracketed(byPipe ? pipeLabel(category) : sideName(category));
}

// Returns the beginning of the names of a fitting's rows, such as "Supply Fitting #1" or "Pipe 1 Fitting #1". For a
// reverse-return pair, these names say the pipe, though the category above them says the side.
static QString numberedFittingLabel(const PipingUnit &element, int category, int place)
{
    const bool byPipe = element.unitType != UnitType::PipePair && category != endFittings;
    return (byPipe ? pipeLabel(category) + ' ' + GetResString(Text::Fitting) : fittingLabel(category)) + " #"
           + QString::number(place + 1);
}

// Returns the sizes in which the pipe's type is made. The pipe's present size is always included.
static std::vector<int> offeredSizes(const Pipe &pipe)
{
    std::vector<int> sizes;
    for (int size = 0; size < int(textList::pipeSizes.size()); ++size) {
        // A present size that isn't made in this type must stay in the list. Otherwise addPipe()
        // would find no position for it, and the row would show an empty text.
        if (size == pipe.pipeSize || CataloguePipe{size, pipe.pipeType}.exists())
            sizes.push_back(size);
    }
    return sizes;
}

namespace {

struct Help {
    QString title, description;
};

// Adds the property window's rows for one part of an element, such as a pipe or a fitting. These rows share a category,
// and their names have the same beginning. The quantities must be constants, because the rows refer to them.
template <class Part> class PartRows
{
public:
    using Locate = std::function<Part &()>;

    // `part` is called at once to read the present values, and again whenever a setter runs. So it
    // must look the part up each time and not hold a reference to it.
    PartRows(std::vector<PropertyRow> &rows, Units units, const QString &category, const QString &prefix, Locate part)
        : m_rows(rows), m_units(units), m_category(category), m_prefix(prefix), m_part(std::move(part))
    {
    }

    // Use the returned reference before the next row is added, because the vector may then move
    // its rows to other memory.
    PropertyRow &text(Text name, const Help &help, QString Part::*member)
    {
        PropertyRow &row = add(GetResString(name), m_part().*member, help);
        // The setter holds its own copy of the locating function and not `this`, because the
        // PartRows object is gone when the user edits the row.
        row.set = [part = m_part, member](const QString &text, int) { part().*member = text; };
        return row;
    }

    void name(const Help &help, QString Part::*member) { text(Text::Name, help, member).isName = true; }

    // Adds a row without a setter, whose name ends with the unit. amount() uses it, too, and then
    // makes the row editable.
    PropertyRow &figure(const QString &name, const Help &help, double value, const Quantity &quantity)
    {
        const QString unit = quantity.unit(m_units);
        return add(withDetail(name, unit), quantity.text(value, m_units), help);
    }

    // The row counts as a number even if it isn't editable. Only the setter is left out then.
    void amount(const QString &name, const Help &help, double Part::*member, const Quantity &quantity,
                bool isEditable = true)
    {
        PropertyRow &row = figure(name, help, m_part().*member, quantity);
        row.isNumber = true;
        if (isEditable) {
            row.set = [part = m_part, member, &quantity, units = m_units](const QString &text, int) {
                // The right side is evaluated first, so refused input throws before the part is
                // even looked up, and the old value stays. The units are those from the time when
                // the row was built, so a number is read in the unit that the row's name shows.
                part().*member = finiteValue(quantity.stored(requireAmount(text, quantity.unit(units)), units));
            };
        }
    }

    // `chosen` is a position in `choices`. If it is out of range, for example -1, the row shows an
    // empty text. The setter ignores the text and passes on the position of the new choice, which
    // `choose` must translate into a size or type.
    void list(Text name, const Help &help, const QStringList &choices, int chosen,
              std::function<void(Part &, int)> choose)
    {
        PropertyRow &row = add(GetResString(name), choices.value(chosen), help);
        row.choices = choices;
        row.set = [part = m_part, choose](const QString &, int choice) { choose(part(), choice); };
    }

private:
    PropertyRow &add(const QString &name, const QString &value, const Help &help)
    {
        return m_rows.emplace_back(PropertyRow{m_category, m_prefix + name, value, help.title, help.description});
    }

    std::vector<PropertyRow> &m_rows;
    Units m_units;
    QString m_category, m_prefix;
    Locate m_part;
};

// Collects the rows of one element. Create an object for a single call of all(), and don't add or
// remove elements of the network meanwhile, because m_element refers to one of them.
class ElementRows
{
public:
    // The key must exist, because the result of find() is dereferenced without a check.
    // propertyRows() makes sure of this.
    ElementRows(PipingDocument &document, const QString &key, Units units)
        : m_document(document), m_element(*document.network.find(key)), m_units(units),
          m_findElement([&document, key]() -> PipingUnit & {
              // The key is captured by value but the document by reference. If the element was
              // removed after the rows were built, the setter that calls this throws and changes
              // nothing.
              PipingUnit *element = document.network.find(key);
              return element ? *element : throw RuntimeError(RuntimeError::Subscript, key);
          })
    {
    }

    // The order of these calls is the order of the rows. Results come after the inputs, grouped by
    // kind and not by pipe.
    std::vector<PropertyRow> all()
    {
        addNames();
        for (const PipeSide side : pipeSides)
            addPipe(side);
        forEachFitting([this](int category, int place) { addFitting(category, place); });
        addPipeResults(Text::Velocity, &FlowInfo::velocity, quantity::velocity,
                       "*Velocity of the fluid flowing in the pipe.");
        addPipeResults(Text::FlowRate, &FlowInfo::flowRate, quantity::pipingFlow,
                       "*Rate of fluid flow through the pipe.");
        addPipeResults(Text::ReynoldsNumber, &FlowInfo::reynoldsNumber, quantity::count,
                       "*Reynolds number of the flow in the pipe.");
        addPressureDrops();
        addVolumes();
        addPump();
        // Moving avoids a copy of all rows, since a member isn't moved implicitly. It leaves
        // m_rows without its contents, so call all() only once.
        return std::move(m_rows);
    }

private:
    template <class Visit> void forEachFitting(Visit visit) const
    {
        // The limit must be fittingCategoryCount and not the size of the array. newPipingUnit()
        // fills the list of end fittings in any case, so rows would otherwise appear for fittings
        // that the element doesn't use.
        for (int category = 0; category < m_element.fittingCategoryCount; ++category) {
            for (int place = 0; place < m_element.fittingList[category].size(); ++place)
                visit(category, place);
        }
    }

    static Help nameHelp() { return {GetResString(Text::Name), "*Name for piping element."}; }
    static Help sizeHelp() { return {GetResString(Text::PipeSize), "*Radial dimension of pipe."}; }

    void addNames()
    {
        PartRows<PipingUnit> rows(m_rows, m_units, GetResString(Text::General), {}, m_findElement);
        rows.name(nameHelp(), &PipingUnit::name);
        rows.text(Text::GroupName, {GetResString(Text::GroupName), "*Group Name for piping element."},
                  &PipingUnit::groupName);
    }

    void addPipe(PipeSide side)
    {
        // Both arrays of help texts are indexed by PipeSide, so the supply pipe's entry must come
        // first.
        const Help lengthHelp[]{{"*Pipe Length", "*Length of Pipe 1"}, {"*Return Pipe Length", "*Length of Pipe 2"}};
        const Help extraHelp[]{
            {"*Extra Equivalent Length - Supply", "*Supply Extra equivalent pipe length for supply."},
            {"*Extra Equivalent Length - Return", "*Extra equivalent pipe length for Return."}};
        const auto diameter = [](Text which) {
            return GetResString(Text::Diameter) + " [" + GetResString(which) + ']';
        };
        // A reference is enough here, unlike in addFitting(). The pipes are stored in the element
        // itself, so they don't move when `rows` accesses them for writing.
        const Pipe &pipe = m_element.pipeSection[side];
        const std::vector<int> sizes = offeredSizes(pipe);
        QStringList sizeNames;
        for (const int size : sizes)
            sizeNames.append(m_sizes[size]);

        PartRows<Pipe> rows(m_rows, m_units, pipeCategory(m_element, side), pipeLabel(side) + ' ',
                            [element = m_findElement, side]() -> Pipe & { return element().pipeSection[side]; });
        rows.name(nameHelp(), &Pipe::name);
        rows.amount(GetResString(Text::Length), lengthHelp[side], &Pipe::length, quantity::exactLength);
        rows.amount(GetResString(Text::Length) + ", " + GetResString(Text::Extra), extraHelp[side],
                    &Pipe::extraEqvLength, quantity::exactLength);
        rows.figure(diameter(Text::Outer), {"*Pipe Outer Diameter", "*Outer diameter of pipe."},
                    pipe.pipeDiameter[pipeOutside], quantity::diameter);
        rows.figure(diameter(Text::Inner), {"*Pipe Inner Diameter", "*Inner diameter of pipe."},
                    pipe.pipeDiameter[pipeInside], quantity::diameter);
        rows.figure(GetResString(Text::Volume), {"*Pipe Fluid Volume", "*Total volumetric capacity of the pipe."},
                    pipe.CalculateVolume(), partVolume);
        // The list has only the offered sizes, so a choice is a position in `sizes` and not a
        // size. If sizes 1 and 3 are offered, choice 1 means size 3. The setter therefore keeps
        // its own copy of `sizes`.
        rows.list(Text::Size, sizeHelp(), sizeNames, int(sizeNames.indexOf(m_sizes[pipe.pipeSize])),
                  [sizes](Pipe &edited, int choice) { edited.choose({sizes.at(size_t(choice)), edited.pipeType}); });
        rows.list(Text::Type, {GetResString(Text::PipeType), "Type specification of pipe."},
                  GetResStrings(textList::pipeTypes), pipe.pipeType,
                  [element = m_findElement, side](Pipe &edited, int type) {
                      // All types are offered, even those that aren't made in the present size.
                      // For these, choose() throws before anything is changed, so the fittings
                      // keep their type together with the pipe.
                      edited.choose({edited.pipeSize, type});
                      applyPipeTypeToFittings(element(), side); // they keep their sizes
                  });
    }

    void addFitting(int category, int place)
    {
        // This must be a copy. `rows` below accesses the list of fittings for writing. If the list shares its memory
        // with another one, it then moves to a new place, and a reference would become invalid.
        const PipeFitting fitting = m_element.fittingList[category][place];
        // Only fittings of the type `other` have a length and a volume that the user types. For
        // all others, including `none`, these rows get no setter.
        const bool typedByHand = fitting.fittingTypeID == PipeFitting::other;

        PartRows<PipeFitting> rows(
            m_rows, m_units, fittingCategory(m_element, category),
            numberedFittingLabel(m_element, category, place) + ' ',
            [element = m_findElement, category, place]() -> PipeFitting & {
                Fittings &fittings = element().fittingList[category];
                // Fittings have no key and are found by their place. The check only notices a
                // place beyond the end of the list, so build the rows anew after fittings were
                // added or removed.
                return place < fittings.size() ? fittings[place] : throw RuntimeError(RuntimeError::Subscript);
            });
        rows.name({"*Fitting Name", "*Name for fitting element."}, &PipeFitting::name);
        rows.amount(GetResString(Text::EqvLength),
                    {"*Fitting Equivalent Length", "*Equivalent pipe length of fitting."}, &PipeFitting::eqvLength,
                    quantity::exactLength, typedByHand);
        rows.amount(GetResString(Text::Volume), {"*Fitting Fluid Volume", "*Total volumetric capacity of the fitting."},
                    &PipeFitting::volume, partVolume, typedByHand);
        // Type numbers can't serve as positions in the list, because they begin with -2 for
        // `none`. So they are translated in both directions.
        rows.list(Text::Type, {GetResString(Text::Fitting), GetResString(Text::PipeFitting) + '.'}, m_fittingNames,
                  indexOfFittingType(fitting.fittingTypeID),
                  [](PipeFitting &edited, int choice) { chooseFittingType(edited, fittingTypeAt(choice)); });
        // This list has all sizes, in contrast to that of a pipe. So the position of a choice is
        // the size itself.
        rows.list(Text::PipeSize, sizeHelp(), m_sizes, fitting.pipeSize,
                  [](PipeFitting &edited, int size) { chooseFittingPipe(edited, {size, edited.pipeType}); });
    }

    // The kind of result is the category, so the values of pipes, fittings and totals stand
    // together under it. Each row needs its own PartRows, because the prefix, such as "Pipe 1",
    // changes from row to row.
    void addResult(const QString &ofWhat, Text result, double value, const Quantity &quantity, const char *description)
    {
        const QString word = GetResString(result);
        PartRows<PipingUnit> rows(m_rows, m_units, word, ofWhat + ' ', m_findElement);
        rows.figure(word, {word, description}, value, quantity);
    }

    void addPipeResults(Text result, double FlowInfo::*member, const Quantity &quantity, const char *description)
    {
        for (const PipeSide side : pipeSides) {
            // Only the selected flow case is shown. When the user selects another one, the rows
            // must be built again.
            const FlowInfo &flow = m_element.pipeSection[side].pipeFlowInfo[m_document.flowCase];
            addResult(pipeLabel(side), result, flow.*member, quantity, description);
        }
    }

    void addPressureDrops()
    {
        const FlowCase flowCase = m_document.flowCase;
        const FlowResults &results = m_element.flowResults[flowCase];
        const auto add = [this](const QString &ofWhat, double drop, const char *description) {
            addResult(ofWhat, Text::PressureDrop, drop, quantity::head, description);
        };
        addPipeResults(Text::PressureDrop, &FlowInfo::pressureDrop, quantity::head, "*Pressure drop of the pipe.");
        forEachFitting([&](int category, int place) {
            add(numberedFittingLabel(m_element, category, place),
                m_element.fittingList[category][place].fittingFlowInfo[flowCase].pressureDrop,
                "*Pressure drop of the fitting.");
        });
        add(GetResString(Text::TotalLocal), results.localPressureDrop,
            "*Total pressure drop of the local pipe section.");
        // This is the highest drop of the branches and not childPressureDrop, because the branch
        // total below is the sum of it and the local drop: 4 ft local and 6 ft below give 10 ft.
        // In a reverse-return pair, both this value and the branch total are 0.
        add(GetResString(Text::TotalChild), results.childPressureDropMax,
            "*Maximum pressure drop of the current pipe section's child branches.");
        add(GetResString(Text::TotalBranch), results.branchTotalPressureDrop,
            "*Total combined pressure drop of the local pipe section and its children.");
    }

    // Volumes don't depend on the flow case. The third row is the sum of the other two: 3 gal in
    // the element and 12 gal below it give 15 gal.
    void addVolumes()
    {
        const auto add = [this](Text ofWhat, double volume, const char *description) {
            addResult(GetResString(ofWhat), Text::Volume, volume, quantity::fluidVolume, description);
        };
        add(Text::TotalLocal, m_element.localFluidVolume, "*Total fluid volume of the local pipe section.");
        add(Text::TotalChild, m_element.childFluidVolume, "*Total fluid volume of the section's child branches.");
        add(Text::TotalBranch, m_element.branchTotalFluidVolume,
            "*Total combined fluid volume of the local pipe section and its children.");
    }

    void addPump()
    {
        const CirculationPumpInfo *pump = pumpOf(m_document, m_element.key);
        // An element without a pump simply gets no row for it.
        if (!pump)
            return;
        const QString category = GetResString(Text::CirculationPump), name = GetResString(Text::PumpName);
        m_rows.push_back({category, name, pump->name, category, name});
        m_rows.back().isName = true;
        // The pump is looked up again through the element's key, because the pointer from above
        // may be invalid when the user edits the name. This row doesn't use PartRows::name(),
        // which would write any text directly, whereas renamePump() can refuse a name.
        m_rows.back().set = [&document = m_document, key = m_element.key](const QString &text, int) {
            CirculationPumpInfo *edited = pumpOf(document, key);
            if (!edited)
                return; // the pump was removed meanwhile
            if (!renamePump(document, *edited, text))
                throw RuntimeError::withMessage(RuntimeError::InvalidCall, GetResString(Text::NameAlreadyInUse));
        };
    }

    PipingDocument &m_document;
    // Valid only while the rows are being built, so setters must not use it.
    const PipingUnit &m_element;
    const Units m_units;
    // Finds the element by its key. The rows need this, because they are used later, when m_element may be invalid.
    const std::function<PipingUnit &()> m_findElement;
    const QStringList m_sizes = GetResStrings(textList::pipeSizes), m_fittingNames = listOfFittingNames();
    std::vector<PropertyRow> m_rows;
};

}

// Returns no rows if no element has this key. The setters keep a reference to `document`, so it
// must exist as long as the rows are used.
std::vector<PropertyRow> propertyRows(PipingDocument &document, const QString &key, Units units)
{
    return document.network.find(key) ? ElementRows(document, key, units).all() : std::vector<PropertyRow>();
}
