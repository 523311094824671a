#pragma once

#include "CalculationStatus.h"
#include "ChildWindow.h"
#include "FieldSet.h"

#include "core/base/KnownFile.h"

class CommandRow;
class Page;
class QPushButton;
class QTabWidget;

// What tells the windows of a single document apart in their common frame.
struct DocumentKind {
    struct Command {
        QString name;
        Text tip;
    };

    QString window;       // "frmPiping"
    Text caption;
    QString icon;         // "piping"; also names the tint of Calculate
    QString folder;       // of its files, below the program folder: "Piping"
    QString suffix;       // ".gfd"
    QString files;        // in the dialogs' list of types: "Piping Files"
    QString defaultsFile; // "kvnfd.ini"
    Command open, save;
    QString fileBox;      // name of the box that shows the file's name
    QString tabs;         // name of the tab control
    Text fileCaption = noText; // before that box, where another file stands beside it
};

// The frame of the piping, finance and conductivity window: icons and the file's name above tabs, a status strip below.
// It opens and saves, asks before work is lost, and knows whether there are changes and whether results are current.
// File > Open, Save and Print don't serve these windows.
//
// A kind adds its document, its files and its calculation. Its constructor adds icons and tabs, then calls begin().
class SingleDocumentWindow : public ChildWindow
{
    Q_OBJECT

public:
    SingleDocumentWindow(Shell &shell, const DocumentKind &kind);

    // These three show their own failure; false: it did not happen.
    bool open();                    // asks to save changes, then for a file
    bool open(const QString &path); // asks nothing
    bool save();                    // always asks for the name

    QString filePath() const { return m_file.path(); } // empty while the document has no file
    QString fileName() const;                   // without its folder
    bool isModified() const { return m_modified; } // since the last Open or Save
    bool resultsCurrent() const { return m_resultsCurrent; }

    void MetricCheck_Click() override { refresh(); }
    void Form_Activate() override { refresh(); }
    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    void settle() override { fields.settle(); }
    void refresh() override { fields.show(units()); }

    // What its tabs ask.
    FieldSet fields;
    Shell &shell() const { return m_shell; }
    QTabWidget &tabs() const { return *m_tabs; }
    Page *addTab(Text caption, int columns = 2);
    void addTab(Text caption, QWidget *page);
    QPushButton *calculateCommand(const QString &name); // performs calculate()
    void edited();       // a command changed the document: modified, stale and shown anew. Fields need no such call
    void markModified() { m_modified = true; }
    virtual void markStale(); // ends a calculation that runs
    void markCurrent();  // when a calculation is taken over
    // Long work gets copies and returns what takes its results over; afterwards the window is shown anew.
    void start(const std::function<LongRun::Outcome(RunControl &)> &work) { m_status->run.start(work); }
    bool isRunning() const { return m_status->run.isRunning(); }
    void disableDuringRuns(QWidget *command) { m_status->disableDuringRuns(command); }

protected:
    // Reads into a new document and takes that over. A failure leaves all as it was. False, after telling the user why:
    // the file was taken in part, and Save mustn't propose to replace it.
    virtual bool readFile(const QString &path) = 0;
    virtual bool mayWrite(const QString &) { return true; } // asks what the file dialog couldn't
    virtual void writeFile(const QString &path) = 0;
    virtual void readDefaults(const QString &path) = 0; // only when there is such a file
    virtual void writeDefaults(const QString &path) = 0;
    virtual void calculate() = 0;
    virtual void opened() {} // the file has its name and the results count as stale; what is done here is no change
    virtual void saved() {}
    virtual bool asksOnClosing() { return true; }
    virtual QString untitledName() const; // what Save proposes without a file: "Untitled.gfd"

    const QString &folder() const { return m_folder; } // where the dialogs start
    CommandRow &commands() const { return *m_commands; } // holds Open and Save
    void begin();         // reads the defaults and shows everything
    void applyDefaults(); // shows its own failure
    void forgetFile() { m_file = {}; } // the dialogs still start in its folder

private:
    bool mayDrop();
    QString proposedName() const;
    QString filter() const;
    void takeFile(const KnownFile &file);

    const DocumentKind m_kind;
    CommandRow *m_commands;
    QTabWidget *m_tabs;
    CalculationStatus *m_status;
    KnownFile m_file;
    QString m_folder;
    bool m_modified = false, m_resultsCurrent = false;
};
