#include "PipeCheck.h"

bool checkPipe(const PipeInputs &pipe, std::vector<Notice> &notices)
{
    const bool hasDiameters = pipe.pipeDiameter[pipeOutside] > 0 && pipe.pipeDiameter[pipeInside] > 0;
    const QString fault = modPipeDiameterList::sizeFault(pipe.pipeSizeIndex, pipe.pipeTypeIndex);
    if (!hasDiameters)
        notices.push_back({Text::PipeWithoutDiameter, {}, Notice::Warning, fault});
    else if (!fault.isEmpty())
        notices.push_back({Text::StoredDiametersUsed, {}, Notice::Information, fault});
    return hasDiameters;
}
