#pragma once

// These headers are compiled only once for all files of core and platform. Add only headers that many files include and
// that seldom change: each change recompiles everything.

#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"
#include "core/base/Units.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <vector>
