#include "HelpViewer.h"

#include "PageView.h"

#include "core/base/Texts.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QListWidget>
#include <QTabWidget>
#include <QTreeWidget>
#include <QVBoxLayout>

using modResource::GetResString;

static constexpr int anchorRole = Qt::UserRole;

HelpViewer::HelpViewer(Shell &shell)
    : frmBrowser(shell, {}), m_panes(new QTabWidget), m_contents(new QTreeWidget), m_keywordBox(textBox("txtKeyword")),
      m_searchBox(textBox("txtSearch")), m_index(new QListWidget), m_searchResults(new QListWidget)
{
    setObjectName(name);
    m_panes->setObjectName("tabHelp");
    m_contents->setObjectName("trvContents");
    m_index->setObjectName("lstIndex");
    m_searchResults->setObjectName("lstSearch");
    m_contents->setHeaderHidden(true);
    m_contents->setIndentation(14);
    m_panes->addTab(m_contents, GetResString(Text::HelpContents));
    m_panes->addTab(paneWithList(m_keywordBox, m_index), GetResString(Text::HelpIndex));
    m_panes->addTab(paneWithList(m_searchBox, m_searchResults), GetResString(Text::HelpSearch));
    m_panes->setMinimumWidth(fontMetrics().averageCharWidth() * 36);
    addPane(m_panes);

    onSelection(m_contents, [this](const QString &anchor) { showTopic(anchor); });
    onSelection(m_index, [this](const QString &anchor) { showTopic(anchor); });
    onSelection(m_searchResults, [this](const QString &anchor) { showTopicAndMarkSearchWords(anchor); });
    connect(m_keywordBox, &QLineEdit::textChanged, this, &HelpViewer::listKeywords);
    connect(m_searchBox, &QLineEdit::textChanged, this, &HelpViewer::listSearchResults);
}

// Calls `show` with the anchor of the entry that the reader selects. A click on the selected entry calls it again, for
// example after the reader has scrolled the page. An entry that only gets the focus isn't selected, so that a click on
// a tab keeps the page.
void HelpViewer::onSelection(QAbstractItemView *list, const std::function<void(const QString &anchor)> &show)
{
    const auto showSelected = [list, show] {
        if (const QModelIndex entry = list->selectionModel()->selectedIndexes().value(0); entry.isValid())
            show(entry.data(anchorRole).toString());
    };
    connect(list->selectionModel(), &QItemSelectionModel::selectionChanged, this, showSelected);
    connect(list, &QAbstractItemView::clicked, this, showSelected);
}

// Returns a pane with a text box above a list. Enter in the box selects the first entry of the list.
QWidget *HelpViewer::paneWithList(QLineEdit *box, QListWidget *list)
{
    auto *pane = new QWidget;
    auto *column = new QVBoxLayout(pane);
    column->setContentsMargins(8, 8, 8, 8);
    column->addWidget(box);
    column->addWidget(list);
    list->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    pane->setFocusProxy(box);
    connect(box, &QLineEdit::returnPressed, list, [list] { list->setCurrentRow(0); });
    return pane;
}

void HelpViewer::load(const QString &helpFile)
{
    if (helpFile == m_file)
        return;
    m_file = helpFile;
    showTopic({}); // loads the file's page into the browser
    m_manual = Manual(brwWebBrowser->html());
    listContents();
    listKeywords();
    listSearchResults();
}

void HelpViewer::showPaneAndFocus(Pane pane)
{
    m_panes->setCurrentIndex(pane);
    // In the index and the search, the reader first types a word. Beside the contents, the keys scroll the page.
    QWidget *next = pane == Contents ? brwWebBrowser : m_panes->currentWidget();
    next->setFocus();
}

void HelpViewer::showTopic(const QString &anchor)
{
    QUrl address = QUrl::fromLocalFile(m_file);
    if (!anchor.isEmpty())
        address.setFragment(anchor);
    brwWebBrowser->setExtraSelections({});
    brwWebBrowser->navigate(address);
}

void HelpViewer::setOwner(ChildWindow *owner)
{
    if (owner == m_owner)
        return;
    if (m_owner)
        disconnect(m_owner, &ChildWindow::closed, this, nullptr);
    m_owner = owner;
    if (owner)
        connect(owner, &ChildWindow::closed, this, &QWidget::close);
    // The frame lies in the workspace and isn't a window of the desktop. So it stays visible when its flags change.
    if (QWidget *frame = parentWidget())
        frame->setWindowFlag(Qt::WindowStaysOnTopHint, owner != nullptr);
}

void HelpViewer::listContents()
{
    m_contents->clear();
    QTreeWidgetItem *chapter = m_contents->invisibleRootItem();
    for (const Manual::Topic &topic : m_manual.topics) {
        auto *item = new QTreeWidgetItem(topic.chapter ? m_contents->invisibleRootItem() : chapter, {topic.title});
        item->setData(0, anchorRole, topic.anchor);
        if (topic.chapter)
            chapter = item;
    }
    m_contents->expandAll();
}

static void addEntry(QListWidget &list, const QString &text, const QString &anchor)
{
    (new QListWidgetItem(text, &list))->setData(anchorRole, anchor);
}

void HelpViewer::listKeywords()
{
    m_index->clear();
    for (const QString &keyword : m_manual.keywords.filter(m_keywordBox->text().trimmed(), Qt::CaseInsensitive))
        addEntry(*m_index, keyword, keyword);
}

QStringList HelpViewer::searchWords() const
{
    return m_searchBox->text().split(' ', Qt::SkipEmptyParts);
}

void HelpViewer::listSearchResults()
{
    m_searchResults->clear();
    for (const Manual::Topic &topic : m_manual.search(searchWords()))
        addEntry(*m_searchResults, topic.title, topic.anchor);
}

void HelpViewer::showTopicAndMarkSearchWords(const QString &anchor)
{
    showTopic(anchor);
    QTextCharFormat marked;
    marked.setBackground(colours::selected);
    QList<QTextEdit::ExtraSelection> finds;
    const QTextDocument &page = *brwWebBrowser->document();
    for (const QString &word : searchWords()) {
        for (QTextCursor find = page.find(word); !find.isNull(); find = page.find(word, find))
            finds.append({find, marked});
    }
    brwWebBrowser->setExtraSelections(finds);
}
