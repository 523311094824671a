/*
 * Checks that a piping project, kept as a file of lines and a tree in an XML file beside it, is
 * read, refused, repaired and written as it should be. The fixture puts a copy of a sample project
 * into a temporary folder, and its helpers find or change a line by the meaning noted after the
 * number. A test can therefore damage one line, open the project and compare the error or the
 * resulting shape. Faults in the lines throw and leave the document alone, whereas faults in the
 * tree are returned as a TreeFault and cost no element. The defaults and a supplied example are
 * checked too.
 */
#include "core/piping/PipingFile.h"

#include "Networks.h"

#include "core/base/LineFile.h"
#include "core/piping/PumpLinks.h"
#include "core/piping/TreeEdits.h"

#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>

// The files in fixtures/ weren't written by the program. The numbers in them are followed by their meaning.
class PipingFile : public testing::Test
{
protected:
    PipingFile()
    {
        writeFile(path, encodeLines(yard));
        writeFile(treePath, encodeLines(readLines(FIXTURES "/Yard.xml")));
    }

    // Finds the first line that is the given text or has it as its note. Text lines such as keys
    // have no note and are found by themselves. A meaning that doesn't occur throws, so a misspelt
    // one can't lead to a place past the end.
    static qsizetype lineOf(const QStringList &lines, const QString &meaning)
    {
        const auto found = std::ranges::find_if(lines, [&](const QString &line) {
            return line == meaning || line.endsWith(" ; " + meaning);
        });
        return found != lines.end() ? found - lines.begin() : throw std::logic_error(meaning.toStdString());
    }
    // Replaces the whole line with its note, so the same meaning can't be looked up again in the
    // result.
    static QStringList with(QStringList lines, const QString &meaning, const QString &text)
    {
        lines[lineOf(lines, meaning)] = text;
        return lines;
    }
    double number(const QString &meaning) const { return yard[lineOf(yard, meaning)].section(' ', 0, 0).toDouble(); }

    static void expectLines(const QString &writtenPath, const QStringList &expected)
    {
        const QStringList written = readLines(writtenPath);
        // Stops before the lines are compared, as the loop below would otherwise read past the
        // shorter list.
        ASSERT_EQ(written.size(), expected.size());
        // The last word of the first line is the version of the program that wrote it, so the
        // current one takes its place.
        EXPECT_EQ(written[0], expected[0].section(' ', 0, -2) + " " KORVANE_VERSION);
        for (qsizetype line = 2; line < expected.size(); ++line) // the line before has the time of saving
            EXPECT_EQ(written[line], expected[line].section(" ; ", 0, 0)) << qPrintable(expected[line]);
    }

    // Returns the message of a RuntimeError, or "none" if the work succeeds. The folder has a new
    // name in each run and is taken out, so that messages can be compared with fixed text.
    QString failureOf(const std::function<void()> &work) const
    {
        try {
            work();
        } catch (const RuntimeError &error) {
            return error.message().remove(folder.path() + '/');
        }
        return "none";
    }

    // Returns the document's trees by the names of their elements, such as "Runout(Bore)".
    QString shape() const
    {
        // Calls itself for each element's children, which needs a std::function, as a lambda held
        // by auto can't name itself.
        const std::function<QString(int)> below = [&](int parent) {
            QStringList names;
            for (const int place : document.network.childrenOf(parent)) {
                const QString children = below(place);
                names.append(document.network.units[place].name.section(',', 0, 0)
                             + (children.isEmpty() ? "" : '(' + children + ')'));
            }
            return names.join(' ');
        };
        return below(PipingNetwork::none);
    }

    const QStringList yard = readLines(FIXTURES "/Yard.gfd"), defaults = readLines(FIXTURES "/kvnfd.ini");
    QTemporaryDir folder;
    // The name has a dot of its own: just the last ending may be exchanged to get from the project
    // to its tree. The folder must be declared before these paths, because members are initialised
    // in the order of their declaration.
    const QString path = folder.filePath("Yard 1.2.gfd"), treePath = folder.filePath("Yard 1.2.xml");
    PipingDocument document;
};

TEST_F(PipingFile, EveryLineHasItsMeaning)
{
    ASSERT_EQ(openPipingFile(document, path), TreeFault::None);
    EXPECT_EQ(shape(), "Runout(Bore)");
    // One above the highest number in a key, 40000, so that a new element can't get a key that is
    // taken.
    EXPECT_EQ(document.network.keyCounter, 40001);

    // The bore lies below the runout in the tree but comes first in the list, because elements
    // keep the order of the file.
    const PipingUnit &bore = document.network.units[0];
    const Pipe &pipe = bore.pipeSection[returnPipe];
    const FlowInfo &flow = pipe.pipeFlowInfo[equipmentFlow];
    const FlowResults &purging = bore.flowResults[purgeFlow];
    const PipeFitting &bend = bore.fittingList[endFittings].at(0);
    const ModuleSettings &module = document.presets[ghxModule], &ultra = document.presets[ultraManifold];
    const CirculationPumpInfo &pump = document.circPump.at(0);
    const std::pair<const char *, double> values[]{
        {"bore localFluidVolume", bore.localFluidVolume},
        {"bore childFluidVolume", bore.childFluidVolume},
        {"bore branchTotalFluidVolume", bore.branchTotalFluidVolume},
        {"bore purge localEquivalentResistanceCoefficient", purging.localEquivalentResistanceCoefficient},
        {"bore purge childEquivalentResistanceCoefficient", purging.childEquivalentResistanceCoefficient},
        {"bore purge totalEquivalentResistanceCoefficient", purging.totalEquivalentResistanceCoefficient},
        {"bore purge childPressureDrop", purging.childPressureDrop},
        {"bore purge localEquivalentFlowRate", purging.localEquivalentFlowRate},
        {"bore purge childEquivalentFlowRate", purging.childEquivalentFlowRate},
        {"bore purge localPressureDrop", purging.localPressureDrop},
        {"bore purge childPressureDropMax", purging.childPressureDropMax},
        {"bore peak load branchTotalPressureDrop", bore.flowResults[peakLoadFlow].branchTotalPressureDrop},
        {"bore pipe 1 length", pipe.length},
        {"bore pipe 1 pipeSize", pipe.pipeSize},
        {"bore pipe 1 pipeType", pipe.pipeType},
        {"bore pipe 1 extraEqvLength", pipe.extraEqvLength},
        {"bore pipe 1 inner diameter", pipe.pipeDiameter[pipeInside]},
        {"bore pipe 1 equipment flowRate", flow.flowRate},
        {"bore pipe 1 equipment velocity", flow.velocity},
        {"bore pipe 1 equipment reynoldsNumber", flow.reynoldsNumber},
        {"bore pipe 1 equipment pressureDrop", flow.pressureDrop},
        {"bore fitting 2 fittingTypeID", bend.fittingTypeID},
        {"bore fitting 2 pipeSize", bend.pipeSize},
        {"bore fitting 2 eqvLength", bend.eqvLength},
        {"bore fitting 2 volume", bend.volume},
        {"requiredCircuitLength", document.requiredCircuitLength},
        {"workingElementIndex", document.workingElementIndex},
        {"flowCase", document.flowCase},
        {"equipment flowRate", document.flowRate[equipmentFlow]},
        {"maximum purging velocity", document.purgingVelocityLimits[maximumVelocity]},
        {"automatic entry", document.fluid.automaticEntry},
        {"freezePoint", document.fluid.freezePoint},
        {"percentAntifreeze", document.fluid.percentAntifreeze},
        {"fluidDensity", document.fluid.fluidDensity},
        {"specificHeat", document.fluid.specificHeat},
        {"fluidViscosity", document.fluid.fluidViscosity},
        {"ultra sectionOutletNumber", ultra.sectionOutletNumber},
        {"ultra sectionOutletSeparation", ultra.sectionOutletSeparation},
        {"ultra sectionOutletPipeSize", ultra.sectionOutletPipeSize},
        {"ultra leadPipeExtraDistance", ultra.leadPipeExtraDistance},
        {"ultra leadPipeType", ultra.leadPipeType},
        {"circuitPipeSize", module.circuitPipeSize},
        {"oneWayCircuitLength", module.oneWayCircuitLength},
        {"circuitsPerParallelLoop", module.circuitsPerParallelLoop},
        {"pumpPower", pump.pumpPower},
        {"pumpMotorEfficiency", pump.pumpMotorEfficiency},
        {"pump flowRate", pump.flowRate},
        {"pump pressureDrop", pump.pressureDrop},
    };
    // The expected number is read from the fixture by its meaning, so a value that ends up in the
    // wrong field is reported by name.
    for (const auto &[meaning, value] : values)
        EXPECT_EQ(value, number(meaning)) << meaning;
    EXPECT_EQ(bore.groupName, "Yard");
    // Compares addresses: the key of the element must lead to this very pump, not to an equal one.
    EXPECT_EQ(pumpOf(document, "PKey - 7"), &pump);

    // A name without an ending gets its tree in "again.xml".
    savePipingFile(document, folder.filePath("again"));
    expectLines(folder.filePath("again"), yard);
    EXPECT_TRUE(readLines(folder.filePath("again.xml")).join("").endsWith(readLines(FIXTURES "/Yard.xml").first()));
}

TEST_F(PipingFile, ADamagedFileNamesItsLineAndChangesNothing)
{
    // Gives the document something to lose. Had a failed opening already replaced or emptied part
    // of it, the comparison at the end would show it.
    addElement(document, UnitType::Circuit, {});
    const PipingDocument before = document;
    // Words instead of a number count as the end of the file. An empty key and a key that two
    // elements share are both refused, since the tree refers to elements by key.
    const std::tuple<const char *, const char *, RuntimeError::Number> faults[]{
        {"unitCount", "Dear Sir", RuntimeError::EndOfFile},
        {"unitCount", "2000000000", RuntimeError::Overflow},
        {"bore unitType", "3", RuntimeError::DamagedFile},
        {"CKey - 40000", "", RuntimeError::DamagedFile},
        {"PKey - 7", "CKey - 40000", RuntimeError::DamagedFile},
        {"flowCount", "4", RuntimeError::DamagedFile},
        {"pipeCount", "1", RuntimeError::DamagedFile},
        {"bore pipe 1 pipeSize", "24", RuntimeError::DamagedFile},
        {"bore fitting 2 fittingTypeID", "14", RuntimeError::DamagedFile},
        {"fluidType", "8", RuntimeError::DamagedFile},
        {"bore fittingCategoryCount", "4", RuntimeError::DamagedFile},
        {"manifold returnType", "2", RuntimeError::DamagedFile},
        {"Fluids Tab", "0", RuntimeError::TypeMismatch},
        {"circuitPipeType", "-1", RuntimeError::DamagedFile},
    };
    for (const auto &[meaning, text, error] : faults) {
        writeFile(path, encodeLines(with(yard, meaning, text)));
        const QString failure = failureOf([&] { return openPipingFile(document, path); });
        // Lines are counted from 1 in the message and from 0 in the list, hence the 1 that is
        // added.
        EXPECT_TRUE(failure.endsWith(QString(": Yard 1.2.gfd, line %1 - %2").arg(lineOf(yard, meaning) + 1).arg(error)))
            << meaning << ": " << qPrintable(failure);
    }
    // Without its last line the project ends too early, which gives error 62.
    writeFile(path, encodeLines(yard.first(yard.size() - 1)));
    EXPECT_TRUE(failureOf([&] { return openPipingFile(document, path); }).endsWith(" - 62"));
    EXPECT_EQ(document, before);
}

TEST_F(PipingFile, HarmlessOdditiesAreAccepted)
{
    // With two elements the places are 0 and 1, so a working element of 2 is past the end and
    // becomes 0. The unknown flow case 7 becomes the peak load.
    QStringList lines = with(with(yard, "flowCase", "7"), "workingElementIndex", "2");
    lines = with(with(lines, "availablePipeSizeCount", "23"), "percentByWeight", "-1");
    // Here -1 counts as yes, while for percentByWeight above it counts as no.
    lines = with(lines, "size 0 available", "-1");
    lines[0] = "Anything";
    // The key occurs first at the element and last at the pump, so the pump is the one changed. It
    // now names an element that doesn't exist, and the link from the element's side must win.
    lines[lines.lastIndexOf("PKey - 7")] = "PKey - 8";
    writeFile(path, encodeLines(lines));
    // Both values are set before opening to see which remain: the name of the fluid stays, and the
    // purge automation goes back to None.
    document.fluid.fluidName = "Brine";
    document.purgeAutomation = PurgeAutomation::Flow;

    ASSERT_EQ(openPipingFile(document, path), TreeFault::None);
    EXPECT_EQ(document.flowCase, peakLoadFlow);
    EXPECT_EQ(document.purgeAutomation, PurgeAutomation::None);
    EXPECT_EQ(document.workingElementIndex, 0);
    EXPECT_FALSE(document.fluid.percentByWeight);
    EXPECT_TRUE(document.availablePipeSizes[0]);
    EXPECT_EQ(document.circPump.at(0).associationKey, "PKey - 7"); // the element names this pump
    EXPECT_EQ(document.fluid.fluidName, "Brine");
}

TEST_F(PipingFile, NoFaultOfTheTreeLosesAnElement)
{
    const auto node = [](const char *key, const char *parent) {
        return QString("<NODE Key=\"%1\" ParentKey=\"%2\"/>").arg(key, parent);
    };
    const char *runout = "PKey - 7", *bore = "CKey - 40000";
    // The elements are in the file as bore, runout. Those that the tree doesn't place become roots
    // after the ones it does. A node whose parent is unknown, itself or not yet placed becomes a
    // root, which breaks up circles, and a second node for the same element is ignored. If the XML
    // can't be read to its end, even its good nodes are dropped.
    const std::tuple<QString, TreeFault, const char *> trees[]{
        {node(runout, "") + node(bore, runout), TreeFault::None, "Runout(Bore)"},
        {node(runout, "") + node(bore, runout) + "<NODE", TreeFault::Unreadable, "Bore Runout"},
        {"", TreeFault::Mismatch, "Bore Runout"},
        {node(runout, ""), TreeFault::Mismatch, "Runout Bore"},
        {node(runout, bore) + node(bore, runout), TreeFault::Mismatch, "Runout(Bore)"},
        {node(runout, "") + node(bore, bore), TreeFault::Mismatch, "Runout Bore"},
        {node(runout, "") + node(bore, runout) + node(runout, bore), TreeFault::Mismatch, "Runout(Bore)"},
        {node(runout, "") + node("PKey - 9", runout) + node(bore, "PKey - 9"), TreeFault::Mismatch, "Runout Bore"},
    };
    for (const auto &[nodes, fault, expected] : trees) {
        writeFile(treePath, ("<NODES>" + nodes + "</NODES>").toUtf8());
        EXPECT_EQ(openPipingFile(document, path), fault) << qPrintable(nodes);
        EXPECT_EQ(shape(), expected) << qPrintable(nodes);
    }
    // A tree file that isn't there is treated like one that can't be read: all elements become
    // roots in the order of the file.
    QFile::remove(treePath);
    EXPECT_EQ(openPipingFile(document, path), TreeFault::Unreadable);
    EXPECT_EQ(shape(), "Bore Runout");
}

TEST_F(PipingFile, ADeepRearrangedTreeWithOddNamesComesBack)
{
    const QString first = addElement(document, UnitType::Circuit, {});
    addElement(document, UnitType::Circuit, {});
    // The module is added after the circuit that is moved into it, so a parent comes later in the
    // list than its child. The group name has characters with a meaning in XML.
    const QString module = addModule(document, ghxModule, {.returnType = directReturn, .sectionOutletNumber = 1500},
                                     "Süd & <Nord>", {});
    ASSERT_EQ(moveElement(document, first, module).refusal, "");
    // XML 1.0 doesn't allow the character 1 even when escaped, yet the name must come back whole.
    document.network.find(first)->name = "\"Ω\" \x01<1>";
    savePipingFile(document, path);

    PipingDocument read;
    ASSERT_EQ(openPipingFile(read, path), TreeFault::None);
    EXPECT_EQ(read.network.roots, document.network.roots);
    const auto outline = [](const PipingUnit &unit) { return std::tie(unit.name, unit.groupName, unit.children); };
    // Children are lists of places, so equal lists mean the same tree in the same order. The roots
    // aren't part of any element and are compared above.
    EXPECT_TRUE(std::ranges::equal(read.network.units, document.network.units, {}, outline, outline));
}

TEST_F(PipingFile, SavingReplacesBothFilesOrNeither)
{
    addElement(document, UnitType::Circuit, {});
    // The tree at this path belongs to the project being replaced. "Yard 1.2.txt" would use the
    // same tree file without being that project, so there the user would lose a tree. An empty
    // document has no tree to write and replaces nothing.
    EXPECT_FALSE(wouldReplaceForeignTree(document, path));
    EXPECT_TRUE(wouldReplaceForeignTree(document, folder.filePath("Yard 1.2.txt")));
    EXPECT_FALSE(wouldReplaceForeignTree(PipingDocument(), folder.filePath("Yard 1.2.txt")));
    // A project named like its own tree would have both parts written to one file.
    EXPECT_TRUE(failureOf([&] { savePipingFile(document, treePath); }).startsWith("A piping project can't be saved"));

    // A folder with the name of the project makes writing fail. The tree, which has the same name
    // as before, must then still be the old one.
    QDir(folder.path()).mkdir("Yard 1.2.dir");
    EXPECT_NE(failureOf([&] { savePipingFile(document, folder.filePath("Yard 1.2.dir")); }), "none");
    EXPECT_EQ(readLines(treePath), readLines(FIXTURES "/Yard.xml"));

    writeFile(treePath, "<gbXML/>");
    EXPECT_TRUE(wouldReplaceForeignTree(document, path));
    // An empty project leaves the other XML file alone, and opening it reports no fault although
    // that file holds no nodes.
    savePipingFile(PipingDocument(), path);
    EXPECT_EQ(readLines(treePath), QStringList{"<gbXML/>"});
    EXPECT_EQ(openPipingFile(document, path), TreeFault::None);
    EXPECT_EQ(shape(), "");
}

TEST_F(PipingFile, TheDefaultsHoldTheLayoutTheFluidAndThePresets)
{
    LayoutSettings layout;
    readPipingDefaults(document, layout, FIXTURES "/kvnfd.ini");
    EXPECT_TRUE(layout.circuitMonitorShown && layout.display.pipes[supplyPipe] && layout.display.circuits);
    EXPECT_FALSE(layout.panesSideBySide || layout.display.pipes[returnPipe] || layout.display.pipePairs);
    PipingDocument project;
    ASSERT_EQ(openPipingFile(project, path), TreeFault::None);
    EXPECT_EQ(document.presets, project.presets);
    EXPECT_EQ(document.fluid, project.fluid);
    // The defaults don't hold the flow rates, so they are still those of a new document.
    EXPECT_EQ(document.flowRate, PipingDocument().flowRate);
    savePipingDefaults(document, layout, folder.filePath("kvnfd.ini"));
    expectLines(folder.filePath("kvnfd.ini"), defaults);

    document = {};
    // The first change is met before the second, which names a size out of range and stops the
    // reading.
    writeFile(path, encodeLines(with(with(defaults, "circuits shown", "2"), "manifold leadPipeSize", "24")));
    EXPECT_EQ(failureOf([&] { readPipingDefaults(document, layout, path); }),
              "Subscript out of range: Yard 1.2.gfd, line 44 - 9");
    // Unlike a project, defaults are taken over line by line: what came before the fault has been
    // applied, and the refused size keeps its standard value.
    EXPECT_FALSE(layout.display.circuits);
    EXPECT_EQ(document.presets[manifold].leadPipeDistance, 62.5);
    EXPECT_EQ(document.presets[manifold].leadPipeSize, standardModulePresets[manifold].leadPipeSize);
}

TEST_F(PipingFile, TheExampleHoldsWhatACalculationFinds)
{
    ASSERT_EQ(openPipingFile(document, DATA "/Piping/Harbour Office.gfd"), TreeFault::None);
    const PipingRun run = calculated(document);
    // A run that didn't finish must stop the test here, because the results are read from its
    // document below.
    ASSERT_TRUE(run.complete);
    for (size_t place = 0; place < document.network.units.size(); ++place) {
        // The saved results are compared with freshly calculated ones in each flow case, so a
        // change to the formulas shows up here as well.
        for (const FlowCase flowCase : flowCases)
            EXPECT_NEAR(run.document->network.units[place].flowResults[flowCase].localPressureDrop,
                        document.network.units[place].flowResults[flowCase].localPressureDrop, 1e-9);
    }
    EXPECT_NEAR(run.document->circPump.at(0).pressureDrop, document.circPump.at(0).pressureDrop, 1e-9);
}
