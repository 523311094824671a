#pragma once

#include "Manual.h"
#include "frmBrowser.h"

class QLineEdit;
class QListWidget;
class QTabWidget;
class QTreeWidget;

// A window that shows a help file. Beside the page it has the contents, an index and a search. HTMLHelp opens it.
class HelpViewer : public frmBrowser
{
    Q_OBJECT

public:
    enum Pane { Contents, Index, Search };
    static constexpr auto name = "frmHelpViewer";

    explicit HelpViewer(Shell &shell);

    void load(const QString &helpFile); // shows the top of the file, unless the file is loaded already
    const Manual &manual() const { return m_manual; }
    void showPane(Pane pane);
    void showTopic(const QString &anchor);
    // The viewer stays above its owner and closes with it. Without an owner (null) it is independent.
    void setOwner(ChildWindow *owner);

    QSize sizeHint() const override { return {1080, 720}; }

private:
    QWidget *paneWithList(QLineEdit *box, QListWidget *list);
    void listContents();
    void listKeywords();
    void listSearchResults();
    void showSearchResult(const QString &anchor);
    QStringList searchWords() const;

    ChildWindow *m_owner = nullptr;
    QString m_file;
    Manual m_manual;
    QTabWidget *m_panes;
    QTreeWidget *m_contents;
    QLineEdit *m_keywordBox, *m_searchBox;
    QListWidget *m_index, *m_searchResults;
};
