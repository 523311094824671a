#include "core/design/DesignFile.h"
#include "core/design/borehole/BoreholeDocument.h"
#include "core/loads/ZoneCommands.h"
#include "core/loads/ZoneFile.h"
#include "support/ProgramFolder.h"

#include <QDir>
#include <gtest/gtest.h>

namespace {

// A zone file in the program's folder.
struct ZonesAt {
    const char *path;
    double load;
    const char *owner = ""; // the design that owns the file
};

struct Case {
    const char *name, *design; // design: its path when it is opened
    QString folder;            // where its zone file was when the design was saved
    std::vector<ZonesAt> files;
    const char *found;
    bool theirs = true;
    double calculatedWith = 20;
};
void PrintTo(const Case &row, std::ostream *out)
{
    *out << row.name;
}

}

class ZonesOfADesign : public testing::TestWithParam<Case>
{
protected:
    static LoadsDocument zonesWith(double load)
    {
        LoadsDocument loads;
        NewZone(loads, nullptr);
        loads.ZoneList[0].gains[1] = {load, load};
        return loads;
    }
    ProgramFolder program;
};

TEST_P(ZonesOfADesign, AreFoundByWhatItWasCalculatedWith)
{
    const Case &row = GetParam();
    for (const char *folder : {"job", "mail"})
        QDir(program.path("")).mkdir(folder);
    for (const ZonesAt &file : row.files) {
        LoadsDocument loads = zonesWith(file.load);
        if (*file.owner != 0) {
            loads.designName = "Job";
            loads.designFile = program.path(file.owner);
            writeFile(loads.designFile, {});
        }
        SaveZoneFile(loads, program.path(file.path));
    }
    BoreholeDocument design;
    design.designFile = program.path(row.design);
    design.workingZoneFile = "Job.zon";
    design.workingZoneDirectory = row.folder.startsWith('/') ? row.folder : program.path(row.folder);
    if (row.calculatedWith != 0)
        design.calculatedWith.loads = checksumOfLoads(zonesWith(row.calculatedWith), false, design.seasonalFactor);

    const QString before = design.workingZoneDirectory;
    const NamedFile found = findZoneFileAndStorePlace(design);
    EXPECT_EQ(found.path, *row.found ? program.path(row.found) : QString());
    EXPECT_EQ(design.workingZoneDirectory, found ? QFileInfo(found.path).path() : before);
    EXPECT_EQ(!found || isZoneFileOfDesign(design, found.path), row.theirs);
}

INSTANTIATE_TEST_SUITE_P(
    Places, ZonesOfADesign,
    testing::Values(
        Case{"WhereTheyWereSaved", "job/Job.kvn", "job", {{"job/Job.zon", 20}}, "job/Job.zon"},
        Case{"OtherLoadsThere", "mail/Job.kvn", "job", {{"job/Job.zon", 30}}, "job/Job.zon", false},
        Case{"OtherLoadsBesideIt",
             "mail/Job.kvn",
             "job",
             {{"job/Job.zon", 20}, {"mail/Job.zon", 30}},
             "mail/Job.zon",
             false},
        Case{"ItsOwnThatChangedSince", "job/Job.kvn", "job", {{"job/Job.zon", 30, "job/Job.kvn"}}, "job/Job.zon"},
        Case{"FromAnotherComputer",
             "work files/Job.kvn",
             "/home/ann/Korvane/zones",
             {{"zones/Job.zon", 30, "job/Job.kvn"}},
             "zones/Job.zon",
             false},
        Case{"WithoutItsShare", "job/Job.kvn", "/share/Job", {{"zones/Job.zon", 30}}, ""},
        Case{"BackFromAShare", "job/Job.kvn", "/share/Job", {{"zones/Job.zon", 20}}, "zones/Job.zon"},
        Case{"NeverCalculated", "job/Job.kvn", "/share/Job", {{"zones/Job.zon", 30}}, "zones/Job.zon", true, 0},
        Case{"SentASecondTime",
             "mail/Job (1).kvn",
             "/home/ann",
             {{"mail/Job.zon", 30, "mail/Job.kvn"}, {"mail/Job (1).zon", 20}},
             "mail/Job (1).zon"},
        Case{"SentAThirdTime",
             "mail/Job (2).kvn",
             "/home/ann",
             {{"mail/Job.zon", 30}, {"mail/Job (2).zon", 40}},
             "mail/Job.zon",
             false}),
    [](const auto &row) { return std::string(row.param.name); });
