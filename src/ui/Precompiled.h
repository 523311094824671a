#pragma once

// Compiled once for platform and ui: what nearly every file there reads. All of QtWidgets would take longer than it saves.

#include "core/Precompiled.h"

#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QToolButton>
#include <QWidget>
