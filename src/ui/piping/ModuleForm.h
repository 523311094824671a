#pragma once

#include "core/piping/ModuleBuilders.h"
#include "ui/base/Rows.h"

// Makes the sections in which the user enters the settings of a module. They appear on the Automation tab for the
// presets, and in the module builder's dialog for a new module. The settings must exist as long as the fields.
class ModuleForm
{
public:
    enum class Purpose { Preset, NewModule };

    ModuleForm(FieldSet &fields, ModuleKind kind, ModuleSettings &settings, Purpose purpose);

    QWidget *addOutletBoxes(PageColumn *column) const; // returns the box for the number of outlets
    void addRunoutBoxes(PageColumn *column) const;
    void addReturnStyleList(PageColumn *column) const;

private:
    struct Length {
        QString name;
        double *feet;
    };

    // Returns the object name of a control. On the Automation tab each kind of module has its own controls, so the
    // number of the kind is appended: "txtCircuitNumber(1)".
    QString nameFor(const QString &control) const;
    QWidget *addCircuitBoxes(PageColumn *column) const;
    QWidget *addManifoldBoxes(PageColumn *column) const;
    FieldRule circuitLengthRule() const;
    void addOutletSeparation(Rows &rows, Text caption) const;
    void addHeaderPipe(Rows &rows, Text caption) const;
    void addLengths(Rows &rows, Text caption, const Length &main, const FieldRule &rule, const Length &extra) const;
    Row addPipeLists(Rows &rows, Text caption, const QString &typeListName, int &type, const QString &sizeListName,
                     int &size) const;

    FieldSet &m_fields;
    ModuleKind m_kind;
    ModuleSettings &m_settings;
    bool m_forNewModule; // whether the form is in the dialog for a new module, not on the page of a preset
};
