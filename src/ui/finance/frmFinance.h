#pragma once

#include "core/finance/FinanceDocument.h"
#include "ui/base/SingleDocumentWindow.h"

#include <QPointer>

struct DesignDocument;

// The window for a cost analysis. It compares the life-cycle costs of a geothermal system with those of
// up to five conventional systems.
class frmFinance : public SingleDocumentWindow
{
    Q_OBJECT

public:
    explicit frmFinance(Shell &shell);

    FinanceDocument document;
    // The document at the time of the last calculation, with results rounded to whole cents. The Results tab, the
    // graphs and the reports show this copy, so that inputs and results always belong together.
    const FinanceDocument &calculated() const { return m_calculated; }

    // Imports the design that `window` shows. The window must be a DesignSource. Shows a message if the import fails.
    void importFrom(ChildWindow &window);

    // The following members are public because the tabs of this window use them.
    bool hasResults() const { return !m_calculated.results.geo.years.empty(); }
    // Whether the user can price the ground loop by its area. After the import of a design without an excavated area
    // this isn't possible, until the user has left the box for the loop's size.
    bool allowsPriceByArea = true;
    void unlockPriceByArea(); // call this when the user has left that box
    void changeCurrentSystem(int direction);
    // Calculates again if the results are out of date. Shows a message if this fails.
    void bringResultsUpToDate();
    void finGraphCommand_Click();

    QSize sizeHint() const override;

protected:
    bool readFile(const QString &path) override;
    void writeFile(const QString &path) override;
    void readDefaults(const QString &path) override;
    void writeDefaults(const QString &path) override;
    void calculate() override;
    void opened() override { recalculate(); }
    void saved() override { m_saveEnabled = false; }
    bool hasAnythingToSave() override { return m_saveEnabled; }
    QString untitledName() const override;

private:
    void recalculate(); // unlike calculate(), doesn't write the yearly tables to files
    void enableSave() { m_saveEnabled = true; }
    void markStaleIfInputTabWasLeft(int newTab);
    void btnFinanceImport_Click();
    void importCancelled();
    void warnAboutImport(const DesignDocument &design, bool hasPriceOfOtherLoop);
    void FIPrintCommand_Click();
    // Shows the name of the imported design in the window's title. Pass an empty name if no design was imported.
    void showImportedName(const QString &name);
    bool wasImportedFrom(const ChildWindow &window, const QString &designFile) const;
    bool hasImportedName(const QString &designFile) const;
    // Returns the window of the design that was imported last, or null if this design isn't open.
    const ChildWindow *windowOfImportedDesign() const;
    void moveFocusToTabs();
    void storeFileOfImportedDesign();

    FinanceDocument m_calculated;
    QString m_importedName;
    QPointer<ChildWindow> m_importedWindow;
    std::optional<int> m_printOption;
    bool m_saveEnabled = true;
    int m_tab = 0;
};
