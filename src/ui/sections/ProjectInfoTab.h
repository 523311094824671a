#pragma once

#include "core/base/ProjectInfo.h"
#include "ui/base/Rows.h"

// A text or a date of the Information tab's first section.
struct ProjectRow {
    QString box;
    Wording caption;
    std::variant<QString *, QDate *> value;
};

// Fills a page with project, client and comments. What is entered changes no results.
void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info, const QList<ProjectRow> &project);
// The same with the rows of a design: name, designer and dates.
void addProjectInfo(Page *page, FieldSet &fields, ProjectInfo &info);
