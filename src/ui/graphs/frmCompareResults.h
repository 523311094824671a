#pragma once

#include "core/base/ProjectInfo.h"
#include "core/design/borehole/ModeComparison.h"
#include "ui/base/ChildWindow.h"

#include <functional>

class QFrame;
class QLabel;

// A window that compares the results of a borehole design in its three modes: design day, monthly and hourly.
class frmCompareResults : public ChildWindow
{
    Q_OBJECT

public:
    explicit frmCompareResults(Shell &shell);

    // Shows the comparison for a design. If the window is already open with another design, the new comparison replaces
    // the old one. `current` returns false once the results are out of date.
    static frmCompareResults *showComparison(Shell &shell, const QString &designCaption, const ProjectInfo &project,
                                             const std::array<SavedResults, 3> &saved, Units units,
                                             std::function<bool()> current);

    void Form_Activate() override;
    bool followsUnitsMenu() const override { return false; }

private:
    QFrame *makeTable();

    // Compares the saved results and shows them in the table.
    void SetSwitchVariables(const std::array<SavedResults, 3> &saved, Units units);
    void showResults();
    void showOrHideOutOfDateNote();
    void print();

    ProjectInfo m_project;
    std::vector<ComparedResult> m_results;
    std::function<bool()> m_isCurrent; // returns false once the results are out of date
    QLabel *m_outOfDate;
};
