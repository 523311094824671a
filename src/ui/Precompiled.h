#pragma once

// Headers that are compiled once for all of src/ui. Loading the whole of QtWidgets would take longer than it saves, so
// only the headers that many files need are listed here.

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
