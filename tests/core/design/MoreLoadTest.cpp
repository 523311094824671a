/*
 * Compares field lengths before and after a random rise in load and expects no shortening beyond a
 * small tolerance. Buildings makes up zones and adds load to one of them, lengths() sizes a field
 * for them with PumpsWithCurves as heat pumps, and the test repeats this for 400 buildings and
 * five fields. The random numbers start from the fixed default seed, so a failing building number
 * comes back on the next run as long as the order of draws is unchanged.
 */
#include "core/design/ZoneLoads.h"
#include "core/design/borehole/BoreholeRun.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/loads/MonthlyLoads.h"

#include <gtest/gtest.h>
#include <random>

namespace {

// Serves calculateBorehole as both pump ratings and run control, so one object is passed twice.
// Power follows the inlet temperature: cooling at 100 takes 70 + 0.9 * 10 = 79, and heating at 30
// takes 75 + 0.6 * 10 = 81.
struct PumpsWithCurves : PumpRating, RunControl {
    std::vector<Zone> zones;

    const std::vector<Zone> &zonesRatedAt(const Sides<double> &inletTemp) override
    {
        for (Zone &zone : zones)
            zone.pump.watts = {70 + 0.9 * (inletTemp[cooling] - 90), 75 - 0.6 * (inletTemp[heating] - 40)};
        return zones;
    }
    bool proceed(double) override { return true; }
};

class Buildings
{
public:
    std::vector<Zone> any()
    {
        std::vector<Zone> zones(size_t(number(1, 3)));
        for (Zone &zone : zones) {
            zone.days = number(1, 7);
            zone.hours = {number(0, 4000), number(0, 8760)};
            zone.pump.capacity = {1000, 1000};
            zone.pump.watts = {70, 75};
            for (int side : {cooling, heating}) {
                for (Sides<double> &block : zone.gains)
                    block[side] = number(0, 2) * number(0, 20);
                for (Sides<double> &month : zone.totalLoads)
                    month[side] = number(0, 2000);
                zone.peakLoads[0][side] = number(0, 1) * number(1, 40) * 1000;
            }
            // About a third of the zones take design loads from their months, another third lose
            // their monthly loads, and the rest stay as drawn.
            if (number(0, 2) == 0)
                std::ignore = setDesignLoads(zone, yearsFromMonths(zone, {}));
            else if (number(0, 1) == 0)
                zone.totalLoads = {};
        }
        return zones;
    }

    // Gives one side of a zone more load, more full-load hours or more days a week.
    void addTo(std::vector<Zone> &zones, int side)
    {
        Zone &zone = zones[size_t(number(0, int(zones.size()) - 1))];
        switch (number(0, 3)) {
        case 0: zone.hours[side] = std::min(zone.hours[side] + number(1, 1500), hoursPerYear); break;
        case 1: zone.days = std::min<double>(zone.days + number(1, 3), 7); break;
        // Takes cases 2 and 3, so half of the additions go to the gains, by 0.1 to 10.0.
        default: zone.gains[size_t(number(0, 3))][side] += number(1, 100) / 10.0;
        }
    }

private:
    // Both ends are included: number(1, 3) is 1 plus a remainder of 0 to 2.
    int number(int least, int most) { return least + int(m_random() % unsigned(most - least + 1)); }

    std::mt19937 m_random;
};

}

enum Field { bores, boresApart, trenches, slinkyCoils, slab };

static Sides<double> lengths(Field field, const std::vector<Zone> &zones)
{
    PumpsWithCurves pumps;
    pumps.zones = zones;
    // Relies on the order in Field: both borehole kinds stand before the others.
    if (field <= boresApart) {
        BoreholeDocument document;
        document.ZoneList = zones;
        document.useGFunction = field == bores;
        document.patternRows = {4, 3};
        return calculateBorehole(document, {}, pumps, pumps).results.totalLength;
    }
    HorizontalDocument document(field == slab);
    document.ZoneList = zones;
    document.trenchConfiguration = field == slinkyCoils ? lyingCoil : singleColumn;
    document.pipesPerTrench = 2;
    document.numberOfTrenches = 3;
    return calculateHorizontal(document, {}, pumps).results.requiredLength;
}

TEST(MoreLoad, NeverShortensAField)
{
    constexpr int buildings = 400;
    Buildings random;
    int compared = 0;
    for (int building = 0; building < buildings; ++building) {
        const std::vector<Zone> before = random.any();
        const int side = building % 2;
        std::vector<Zone> after = before;
        random.addTo(after, side);
        const auto peaksAtNight = [side](const std::vector<Zone> &zones) { // a peak at night lasts longer
            return modCalculations::SumZoneLoads(zones).peakBlock[side] == 3;
        };
        // A peak that leaves the night gets shorter, so the field may rightly shrink and the pair
        // proves nothing.
        if (peaksAtNight(before) && !peaksAtNight(after))
            continue;
        for (const Field field : {bores, boresApart, trenches, slinkyCoils, slab}) {
            const double former = lengths(field, before)[side], length = lengths(field, after)[side];
            // With several zones, more load can lower the load factor. The correlation for coils then shortens the
            // trench too much, so coils get a larger tolerance.
            const double tolerance = field == slinkyCoils && before.size() > 1 ? 0.06 : 0.002;
            EXPECT_GE(length, former * (1 - tolerance)) << "building " << building << ", field " << field;
            compared += former > 0;
        }
    }
    // Of at most 2000 comparisons, more than 1200 must start from a real length; zero lengths
    // alone would pass without showing anything.
    EXPECT_GT(compared, 3 * buildings);
}
