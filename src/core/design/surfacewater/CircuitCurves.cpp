#include "CircuitCurves.h"

namespace {

// The length of pipe as a function of the approach temperature. Each polynomial begins with its constant term.
struct Curve {
    double cubic[4];
    double line[2]; // used in place of `cubic` if the temperatures of fluid and water differ much
};

// The curves for each style of circuit, for cooling and heating, and for each size of pipe.
constexpr Curve curves[2][2][largestLoopPipe - smallestLoopPipe + 1]{
    {{{{1442.824, -270.23656, 22.95499, -0.70557}, {312, -4}},
      {{1224.5566, -215.01288, 17.54685, -0.5215}, {300, -3.84617}},
      {{992.0057, -157.0728, 12.3361, -0.3643}, {288, -3.6923}},
      {{750.2788, -95.4344, 6.155266, -0.14576}, {276, -3.5385}}},
     {{{970.35714, 205.05952, 21.25, 0.8333333}, {273.75, 3.75}},
      {{966.6667, 222.9365, 25.5952, 1.11111}, {256.64, 3.516}},
      {{939.642857, 222.04365, 25.65476, 1.11111}, {239.54, 3.2824}},
      {{894.40476, 213.82937, 25.17857, 1.11111}, {228.124, 3.1249}}}},
    {{{{846.433035, -96.73363, 4.352679, -0.052083}, {252, -3.23085}},
      {{829.8392857, -116.57738, 7.946429, -0.20833}, {240, -3.07702}},
      {{715.441964, -95.55804, 6.27232, -0.15625}, {227.9987, -2.9229}},
      {{589.00893, -71.324404, 4.41964, -0.1041667}, {216, -2.76936}}},
     {{{787.02381, 166.56746, 17.380952, 0.69444}, {216.735, 2.9706}},
      {{773.095238, 176.30952, 19.7619, 0.833333}, {205.3235, 2.8137}},
      {{744.16666, 172.5595, 19.58333, 0.833333}, {193.91177, 2.65686}},
      {{774.16666, 200.6151, 24.7024, 1.11111}, {182.323, 2.4804}}}}};

}

double circuitLengthPerTon(LoopStyle loopStyle, int side, int loopPipeSize, double approachTemp)
{
    const auto &[cubic, line] = curves[loopStyle][side][loopPipeSize - smallestLoopPipe];
    const double x = approachTemp;
    if (side == cooling ? x <= 13 : x >= -9)
        return cubic[0] + x * (cubic[1] + x * (cubic[2] + x * cubic[3]));
    return line[0] + x * line[1];
}
