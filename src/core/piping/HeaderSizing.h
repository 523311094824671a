#pragma once

#include "PipingDocument.h"

// Steps each pipe that is no circuit's through the available sizes, until its purging flow as last calculated runs
// between the two velocity limits. The minimum counts for more than the maximum. Fittings keep their size.
// False: a pipe is too fast in its largest size.
bool AutoSizePipes(PipingDocument &);
