#include "PipeCheck.h"

bool checkPipe(const PipeInputs &pipe, std::vector<Notice> &notices)
{
    const auto [outer, inner] = pipe.pipeDiameter;
    const QString fault = modPipeDiameterList::sizeFault(pipe.pipeSizeIndex, pipe.pipeTypeIndex);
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
