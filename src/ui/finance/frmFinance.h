#pragma once

#include "core/finance/FinanceDocument.h"
#include "ui/base/SingleDocumentWindow.h"

#include <QPointer>

// What a geothermal system costs over its life, against up to five conventional ones.
class frmFinance : public SingleDocumentWindow
{
    Q_OBJECT

public:
    explicit frmFinance(Shell &shell);

    FinanceDocument document;
    // The document as it was when its results were made, these in whole cents. The Results tab, the graphs and the
    // reports tell of this one.
    const FinanceDocument &calculated() const { return m_calculated; }

    void importFrom(ChildWindow &window); // a DesignSource; shows its own failure

    // What its tabs ask.
    bool hasResults() const { return !m_calculated.results.geo.years.empty(); }
    bool offersAreaBasis = true; // not after the import of a loop without trenches
    void stepSystem(int direction);
    void bringResultsUpToDate(); // shows its own failure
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
    bool asksOnClosing() override { return m_saveEnabled; }
    QString untitledName() const override;

private:
    void recalculate(); // without the yearly tables
    void enableSave() { m_saveEnabled = true; }
    void btnFinanceImport_Click();
    void FIPrintCommand_Click();
    void showImportedName(const QString &name); // empty: none
    bool wasImportedFrom(const ChildWindow &window, const QString &designFile) const;
    const ChildWindow *importedWindow() const; // with the design of the last import; null if that isn't open
    void leaveBoxes();

    FinanceDocument m_calculated;
    QString m_importedName;
    QPointer<ChildWindow> m_importedWindow;
    std::optional<int> m_printOption;
    bool m_saveEnabled = true;
    int m_tab = 0;
};
