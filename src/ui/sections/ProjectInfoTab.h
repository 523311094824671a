#pragma once

#include "core/base/ProjectInfo.h"
#include "ui/base/Rows.h"

// A row for a text or a date in the first section of the Information tab.
struct ProjectRow {
    QString box;
    Wording caption;
    std::variant<QString *, QDate *> value;
};

// Fills the Information tab with sections for project, client and comments. No result depends on these entries.
void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info, const QList<ProjectRow> &project);
// Does the same with the project rows of a design: its name, the designer and the dates.
void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info);
