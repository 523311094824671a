#pragma once

#include "core/layout/BoreLayout.h"
#include "ui/base/Form.h"

class FieldSet;

// The options of the fields that the grid builder builds in one step.
class BuildPane : public Section
{
    Q_OBJECT

public:
    BuildPane();
    void bind(FieldSet &fields); // once the pane lies in its window

    LayoutOptions options;

signals:
    void build(); // Build/Add was pressed

private:
    void arrange();

    QGridLayout *m_table;
};
