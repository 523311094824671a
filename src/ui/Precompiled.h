#pragma once

// Compiled once for all of ui. All of QtWidgets would take longer to load than it saves.

#include "core/Precompiled.h"
#include "ui/base/FieldValue.h"
#include "ui/base/Form.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QToolButton>
