#pragma once

#include "Manual.h"
#include "frmBrowser.h"

#include <functional>

class QAbstractItemView;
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

    void load(const QString &helpFile); // shows the beginning of the file, unless it is already loaded
    const Manual &manual() const { return m_manual; }
    void showPaneAndFocus(Pane pane);
    void showTopic(const QString &anchor);
    // Keeps the viewer above the owner's window, and closes it together with that window. If the owner is null, the
    // viewer is independent.
    void setOwner(ChildWindow *owner);

    QSize sizeHint() const override { return {1080, 720}; }

private:
    QWidget *paneWithList(QLineEdit *box, QListWidget *list);
    void onSelection(QAbstractItemView *list, const std::function<void(const QString &anchor)> &show);
    void listContents();
    void listKeywords();
    void listSearchResults();
    void showTopicAndMarkSearchWords(const QString &anchor);
    QStringList searchWords() const;

    ChildWindow *m_owner = nullptr;
    QString m_file;
    Manual m_manual;
    QTabWidget *m_panes;
    QTreeWidget *m_contents;
    QLineEdit *m_keywordBox, *m_searchBox;
    QListWidget *m_index, *m_searchResults;
};
