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
// Fills the Information tab of a design. Its first section has rows for the project's name, the designer and the dates.
void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info);
