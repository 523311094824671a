#pragma once

// Compiled once for all of core and platform: what many files there read, and little that changes.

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
