#pragma once

#include "CalculationStatus.h"
#include "ChildWindow.h"
#include "FieldSet.h"

#include "core/base/KnownFile.h"

class CommandRow;
class Page;
class QPushButton;
class QTabWidget;

// The names and texts in which the kinds of SingleDocumentWindow differ.
struct DocumentKind {
    struct Command {
        QString name;
        Text tip;
    };

    QString window;       // "frmPiping"
    Text caption;
    QString icon;         // names the window's icon and the colour of its Calculate button: "piping"
    QString folder;       // the folder for the documents, within the program folder: "Piping"
    QString suffix;       // ".gfd"
    QString files;        // the name of the file type in file dialogs: "Piping Files"
    QString defaultsFile; // "kvnfd.ini"
    Command open, save;
    QString fileBox;      // the object name of the box that shows the file's name
    QString tabs;         // the object name of the tabs
    Text fileCaption = noText; // the caption of fileBox, if the window shows several files
};

// The common frame of the piping, finance and conductivity windows. Icons and the file name are above the tabs, and a
// status strip is below. The frame opens and saves files. It asks before changes are lost, and it knows whether the
// results are current. The commands Open, Save and Print of the File menu don't apply to these windows.
//
// A derived class adds its document, its files and its calculation. Its constructor adds icons and tabs and then calls
// begin().
class SingleDocumentWindow : public ChildWindow
{
    Q_OBJECT

public:
    SingleDocumentWindow(Shell &shell, const DocumentKind &kind);

    // These three functions show a message if they fail. They return false if nothing was opened or saved.
    bool open();                    // asks whether to save changes, then which file to open
    bool open(const QString &path); // opens this file without any question
    // Always asks for the file name. After the document, it saves the start values for new documents.
    bool save();

    QString filePath() const { return m_file.path(); } // empty while the document has no file
    QString fileName() const; // returns the file's name without its folder
    bool isModified() const { return m_modified; } // changed since the last Open or Save
    bool resultsCurrent() const { return m_resultsCurrent; }

    void MetricCheck_Click() override { refresh(); }
    void Form_Activate() override { refresh(); }
    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    void settle() override { fields.acceptOrUndoEntryInFocusedBox(); }
    void refresh() override { fields.show(units()); }

    // The code of the tabs uses the members from here on, so they are public.
    FieldSet fields;
    Shell &shell() const { return m_shell; }
    QTabWidget &tabs() const { return *m_tabs; }
    Page *addTab(Text caption, int columns = 2);
    void addTab(Text caption, QWidget *page);
    QPushButton *calculateCommand(const QString &name); // returns a new button that calls calculate()
    // Call this after a command has changed the document. Marks the document as modified and the results as out of
    // date, and shows all values anew. When the user changes a bound field, this happens by itself.
    void edited();
    void markModified() { m_modified = true; }
    virtual void markStale(); // marks results as out of date and cancels a running calculation
    void markCurrent(); // call this when new results are stored
    // Runs long work in another thread, as LongRun does. Afterwards the window shows all values anew.
    void start(const LongWork &work) { m_status->run.startUnlessRunning(work); }
    bool isRunning() const { return m_status->run.isRunning(); }
    void disableDuringRuns(QWidget *command) { m_status->disableDuringRuns(command); }

protected:
    // Reads the file into a new document, which then replaces the old one. Throws if the file can't be read, and keeps
    // the old document. If only a part of a damaged file could be read, tells the user why and returns false. Save then
    // doesn't propose to replace this file.
    virtual bool readFile(const QString &path) = 0;
    // Asks the user further questions before the document is saved to this path. Returns false if the user cancels.
    virtual bool confirmWrite(const QString &) { return true; }
    virtual void writeFile(const QString &path) = 0;
    virtual void readDefaults(const QString &path) = 0; // called only if the file exists
    virtual void writeDefaults(const QString &path) = 0;
    virtual void calculate() = 0;
    // Called after a file was opened. The results are marked as out of date at this time. If they are current, call
    // markCurrent here. Changes that this function makes to the document don't mark it as modified.
    virtual void opened() {}
    virtual void saved() {}
    // Returns false if the document has nothing worth saving. The window then closes without a question.
    virtual bool hasAnythingToSave() { return true; }
    virtual QString untitledName() const; // the name that Save proposes for a new document: "Untitled.gfd"

    const QString &folder() const { return m_folder; } // where the file dialogs start
    CommandRow &commands() const { return *m_commands; } // the row of icons that begins with Open and Save
    void begin();         // reads the start values and shows everything
    void applyDefaults(); // reads the start values; shows a message if this fails
    void forgetFile() { m_file = {}; } // Save then proposes a new name, in the same folder as before

private:
    void arrangeParts();
    FieldSet::Restore rememberMarks();
    bool askToSaveChanges();
    QString proposedName() const;
    QString filter() const;
    void setFile(const KnownFile &file);

    const DocumentKind m_kind;
    CommandRow *m_commands;
    QTabWidget *m_tabs;
    CalculationStatus *m_status;
    KnownFile m_file;
    QString m_folder;
    bool m_modified = false, m_resultsCurrent = false;
};
