/*
 * Checks a pipe's stored diameters, which the calculation uses even if the list of sizes has no
 * such pipe.
 */
#include "PipeCheck.h"

#include <cmath>

bool checkDiametersAndNotify(const PipeInputs &pipe, std::vector<Notice> &notices)
{
    const auto [outer, inner] = pipe.pipeDiameter;
    const QString fault = modPipeDiameterList::missingSizeMessage(pipe.pipeSizeIndex, pipe.pipeTypeIndex);
    // Must come before the comparison below, which an inner diameter of 0 would pass.
    if (outer <= 0 || inner <= 0) {
        notices.push_back({Text::PipeWithoutDiameter, {}, Notice::Warning, fault});
        return false;
    }
    if (inner > outer) {
        notices.push_back({Text::PipeWiderInside, {}, Notice::Warning});
        return false;
    }
    if (!fault.isEmpty())
        notices.push_back({Text::StoredDiametersUsed, {}, Notice::Information, fault});
    return true;
}

bool hasTypedDiameter(const PipeInputs &pipe, PipeFace face)
{
    constexpr double tolerance = 0.01; // inches; boxes show diameters with two decimals
    const double listed = modPipeDiameterList::GetPipeDimension(face, pipe.pipeSizeIndex, pipe.pipeTypeIndex);
    // If the list has 1.077, a stored 1.08 counts as listed, but 1.10 as typed.
    return std::abs(pipe.pipeDiameter[face] - listed) > tolerance;
}
