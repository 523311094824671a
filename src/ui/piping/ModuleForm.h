#pragma once

#include "core/piping/ModuleBuilders.h"
#include "ui/base/Rows.h"

// The sections in which a module's settings are entered: a preset on the Automation tab, or in the builder's dialog
// the settings of the one module about to be built. The settings must outlive the fields.
class ModuleForm
{
public:
    enum class Purpose { Preset, Builder };

    ModuleForm(FieldSet &fields, ModuleKind kind, ModuleSettings &settings, Purpose purpose);

    QWidget *addOutlets(PageColumn *column) const; // returns the box of their number
    void addRunout(PageColumn *column) const;
    void addReturnStyle(PageColumn *column) const;

private:
    struct Length {
        QString name;
        double *feet;
    };

    QString named(const QString &control) const; // the presets' controls are arrays by kind
    void addLengths(Rows &rows, Text caption, const Length &main, const FieldRule &rule, const Length &extra) const;
    Row addPipe(Rows &rows, Text caption, const QString &typeList, int &type, const QString &sizeList, int &size) const;

    FieldSet &m_fields;
    ModuleKind m_kind;
    ModuleSettings &m_settings;
    bool m_inBuilder;
};
