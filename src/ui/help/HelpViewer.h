#pragma once

#include "Manual.h"
#include "frmBrowser.h"

class QLineEdit;
class QListWidget;
class QTabWidget;
class QTreeWidget;

// A browser for a help file, with its contents, index and search beside the page. HTMLHelp opens it.
class HelpViewer : public frmBrowser
{
    Q_OBJECT

public:
    enum Pane { Contents, Index, Search };
    static constexpr auto name = "frmHelpViewer";

    explicit HelpViewer(Shell &shell);

    void load(const QString &helpFile); // from its top, unless it is loaded already
    const Manual &manual() const { return m_manual; }
    void showPane(Pane pane);
    void showTopic(const QString &anchor);
    void setOwner(ChildWindow *owner); // stays above it and closes with it; null: stands alone

    QSize sizeHint() const override { return {1080, 720}; }

private:
    QWidget *listBelow(QLineEdit *box, QListWidget *list);
    void listContents();
    void listKeywords();
    void listFinds();
    void showFind(const QString &anchor);
    QStringList searchWords() const;

    ChildWindow *m_owner = nullptr;
    QString m_file;
    Manual m_manual;
    QTabWidget *m_panes;
    QTreeWidget *m_contents;
    QLineEdit *m_keyword, *m_words;
    QListWidget *m_index, *m_finds;
};
