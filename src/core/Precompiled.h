#pragma once

// Compiled once for all of core: what nearly every file there reads.

#include "core/base/Texts.h"

#include <QString>
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <optional>
#include <vector>
