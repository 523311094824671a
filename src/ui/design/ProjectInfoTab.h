#pragma once

#include "core/base/ProjectInfo.h"

#include <functional>

class FieldSet;
class Page;

// Fills a page with project, designer, client, dates and comments. What is entered there changes no results.
void addProjectInfo(Page *page, FieldSet &fields, const std::function<ProjectInfo *()> &info);
