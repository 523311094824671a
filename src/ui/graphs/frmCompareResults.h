#pragma once

#include "core/base/ProjectInfo.h"
#include "core/design/borehole/ModeComparison.h"
#include "ui/base/ChildWindow.h"

#include <functional>

class QLabel;

// The results of a borehole design in its three modes side by side.
class frmCompareResults : public ChildWindow
{
    Q_OBJECT

public:
    explicit frmCompareResults(Shell &shell);

    // The program has one such window; the design that compares takes it over. Opens it or brings it forward.
    static frmCompareResults *compare(Shell &shell, const QString &designCaption, const ProjectInfo &project,
                                      const std::array<SavedResults, 3> &saved, Units units,
                                      std::function<bool()> current);

    void Form_Activate() override;
    bool followsUnitsMenu() const override { return false; }

private:
    void SetSwitchVariables(const std::array<SavedResults, 3> &saved, Units units);
    void print();

    ProjectInfo m_project;
    std::vector<ComparedResult> m_results;
    std::function<bool()> m_current; // they belong to the design as it is now
    QLabel *m_outOfDate;
};
