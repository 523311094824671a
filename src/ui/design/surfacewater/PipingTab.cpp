#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/design/surfacewater/PipingRules.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"

#include <QComboBox>
#include <QRadioButton>

using modResource::GetResString;

static constexpr FieldRule oneOrMore{.quantity = &quantity::count, .low = 1, .high = 32767, .outside = 1,
                                     .leadingNumber = true, .whenLeft = true, .nearestLimit = true};

static QStringList pipeSizes(int smallest, int largest)
{
    QStringList names;
    for (int size = smallest; size <= largest; ++size)
        names.append(GetResString(textList::pipeSizes[size]));
    return names;
}

static void sideHeads(Section *section, const char *name, int first)
{
    section->heads(sideHead(element(name, first), 0, GetResString(Text::CoolingHead)),
                   sideHead(element(name, first + 1), 1, GetResString(Text::HeatingHead)));
}

static void addCircuits(frmSWDesign &window, Section *section)
{
    section->row(label("PILoopPipeSizeLabel", GetResString(Text::CircuitPipeSizeCaption)),
                 listBox("PILoopPipeSizeCombo", pipeSizes(smallestLoopPipe, largestLoopPipe)));
    section->choices(label("PILoopParametersLabel(1)", GetResString(Text::CircuitStyle) + ':'),
                     {optionButton("PICoilOption(0)", GetResString(Text::Coil)),
                      optionButton("PISlinkyOption(0)", GetResString(Text::Slinky))});
    section->row(label("PIExtraEqvLengthLabel", folded(GetResString(Text::ExtraEquivalentLengthPerCircuit))),
                 numberBox("PIExtraEqvLengthText"), unitLabel("PIExtraEqvLengthUnitsLabel"));
    sideHeads(section, "PILoopHeadLossLabel", 0);
    section->twin(label("PILoopParametersLabel(0)", GetResString(Text::NumberOfCircuits)),
                  numberBox("PIParallelLoopsText(0)", 0), numberBox("PIParallelLoopsText(1)", 1));
    section->twin(label("PIHeadLossFrame"), numberBox("PILoopHeadLossText(0)", 0),
                  numberBox("PILoopHeadLossText(1)", 1), unitLabel("PILoopHeadLossUnitsLabel(0)"));

    static constexpr Quantity headLoss{
        0, 1, "###0.0", "###0.0", Text::FeetOfHead, Text::MetresOfHead}; // feet per 100 feet are metres per 100 m
    SurfaceWaterDocument &document = window.document();
    FieldSet &fields = window.fields;
    fields.bindComputed({"PILoopPipeSizeCombo"}, [&document] { return document.loopPipeSize - smallestLoopPipe; },
                        [&document](int row) { chooseLoopPipe(document, row + smallestLoopPipe); });
    for (const int copy : {0, 1})
        fields.bind({element("PICoilOption", copy), element("PISlinkyOption", copy)},
                    [&document] { return &document.loopStyle; });
    for (const int side : {cooling, heating}) {
        fields.bind({element("PIParallelLoopsText", side), element("PIParallelLoopsText", side + 2)},
                    [&document, side] { return &document.parallelLoops[side]; }, oneOrMore);
        fields.bind(
            {element("PILoopHeadLossText", side)}, [&document, side] { return &document.loopHeadLoss[side]; },
            fromZero(headLoss));
    }
    fields.bind({"PIExtraEqvLengthText"}, [&document] { return &document.extraEqvLength; }, fromZero(quantity::length));
    fields.unit({"PIExtraEqvLengthUnitsLabel"}, quantity::length);
    fields.unit({"PILoopHeadLossUnitsLabel(0)"}, headLoss);
    fields.output({"PIHeadLossFrame"}, [&window] {
        return folded(
            unitText(window.units(), Text::CircuitHeadLossPerLengthMetric, Text::CircuitHeadLossPerLengthEnglish) +
            ':');
    });
}

// Level 0 is the primary header, 1 its branches. Boxes of both are numbered through.
static void addHeader(frmSWDesign &window, Section *section, int level)
{
    const int first = 2 * level;
    section->row(label(element("PIHeaderPipeLabel", level), GetResString(Text::PipeSizeCaption)),
                 listBox(element("PIHeaderPipeSizeCombo", level), pipeSizes(smallestHeaderPipe, largestHeaderPipe)));
    section->row(label(element("PINumberOfHeadersLabel", level), GetResString(Text::NumberOfLines)),
                 numberBox(element("PIHeaderNumberText", level)));
    section->heads(boldHead(element("PIHeaderLengthLabel", first), GetResString(Text::InWater).remove(':')),
                   boldHead(element("PIHeaderLengthLabel", first + 1), GetResString(Text::InSoil).remove(':')));
    section->twin(
        label(element("PIHeaderLengthFrame", level),
              (level == 0 ? GetResString(Text::HeaderLength) : folded(GetResString(Text::AverageBranchLength))) + ':'),
        numberBox(element("PIHeaderLengthText", first)), numberBox(element("PIHeaderLengthText", first + 1)),
        unitLabel(element("PIHeaderLengthUnitsLabel", first)));
    sideHeads(section, "PIHeaderHeadLossLabel", first);
    section->twin(label(element("PIHeaderHeadLossFrame", level)), numberBox(element("PIHeaderHeadLossText", first), 0),
                  numberBox(element("PIHeaderHeadLossText", first + 1), 1),
                  unitLabel(element("PIHeaderHeadLossUnitsLabel", first)));

    static constexpr Quantity headLoss{0,         0.3048,           "###0.0",
                                       "###0.00", Text::FeetOfHead, Text::MetresOfHead}; // per 100 feet in both
    SurfaceWaterDocument &document = window.document();
    HeaderInputs &header = document.headers[size_t(level)];
    FieldSet &fields = window.fields;
    const FieldEvents limited{.committed = [&document] { limitHeaders(document); }};
    FieldRule lines = oneOrMore;
    lines.low = level == 0 ? 1 : 0;
    fields.bindComputed(
        {element("PIHeaderPipeSizeCombo", level)}, [&header] { return header.headerPipeSize - smallestHeaderPipe; },
        [&header](int row) { chooseHeaderPipe(header, row + smallestHeaderPipe); });
    fields.bind({element("PIHeaderNumberText", level)}, [&header] { return &header.headerLines; }, lines, limited);
    for (const size_t i : {0, 1}) {
        const int box = first + int(i);
        fields.bind(
            {element("PIHeaderLengthText", box)}, [&header, i] { return &header.headerLength[i]; },
            fromZero(quantity::length), limited);
        fields.bind(
            {element("PIHeaderHeadLossText", box)}, [&header, i] { return &header.headerHeadLoss[i]; },
            fromZero(headLoss));
    }
    fields.unit({element("PIHeaderLengthUnitsLabel", first)}, quantity::length);
    fields.unit({element("PIHeaderHeadLossUnitsLabel", first)}, headLoss);
    fields.output({element("PIHeaderHeadLossFrame", level)}, [&window] {
        return folded(unitText(window.units(), Text::HeadLossPerLengthMetric, Text::HeadLossPerLengthEnglish) + ':');
    });
}

void addPipingTab(frmSWDesign &window)
{
    Page *page = window.addTab(Text::Piping);
    addCircuits(window, page->left()->section("PILoopParametersFrame", GetResString(Text::CircuitParameters)));
    for (const int level : {0, 1})
        addHeader(window,
                  page->right()->section(element("PIHeaderFrame", level),
                                         GetResString(Text::HeaderParameters) + ": " +
                                             GetResString(textList::headerLevels[level])),
                  level);

    // A primary header in the water and branches in the soil exclude each other.
    const auto &[primary, branch] = window.document().headers;
    FieldSet &fields = window.fields;
    fields.visible({"PIHeaderFrame(1)"}, [&window] { return !window.residential(); });
    fields.enabled(
        {"PIHeaderPipeSizeCombo(1)", "PIHeaderHeadLossText(2)", "PIHeaderHeadLossText(3)", "PIHeaderLengthText(2)"},
        [&branch] { return branch.headerLines > 0; });
    fields.enabled({"PIHeaderLengthText(3)"},
                   [&primary, &branch] { return branch.headerLines > 0 && primary.headerLength[0] == 0; });
    fields.enabled({"PIHeaderLengthText(0)"},
                   [&primary, &branch] { return branch.headerLength[1] == 0 || primary.headerLength[0] > 0; });
}
