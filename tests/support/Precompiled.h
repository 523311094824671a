#pragma once

// These headers are compiled once for all tests.

#include "core/Precompiled.h"
#include "support/Print.h"

#include <QWidget>
#include <gtest/gtest.h>
