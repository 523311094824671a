#include "frmBrowser.h"

#include "PageView.h"

#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QDir>
#include <QSplitter>
#include <QToolButton>

using modResource::GetResString;

frmBrowser::frmBrowser(Shell &shell, const QString &StartingAddress)
    : ChildWindow(shell, "frmBrowser"), brwWebBrowser(new PageView), cboAddress(listBox("cboAddress")),
      m_splitter(new QSplitter)
{
    setWindowIcon(QIcon(":/icons/help.svg"));
    QToolButton *back = iconCommand("Back", "back", Text::Back, [this] { brwWebBrowser->backward(); });
    QToolButton *forward = iconCommand("Forward", "forward", Text::Forward, [this] { brwWebBrowser->forward(); });
    back->setEnabled(false);
    forward->setEnabled(false);
    connect(brwWebBrowser, &PageView::backwardAvailable, back, &QWidget::setEnabled);
    connect(brwWebBrowser, &PageView::forwardAvailable, forward, &QWidget::setEnabled);
    connect(brwWebBrowser, &PageView::sourceChanged, this, &frmBrowser::UpdateAddressHistory);

    cboAddress->setEditable(true);
    cboAddress->setCompleter(nullptr);
    cboAddress->setInsertPolicy(QComboBox::NoInsert);
    // If duplicates weren't allowed, Enter would also choose the entry that equals the typed text. The page would then
    // be opened twice.
    cboAddress->setDuplicatesEnabled(true);
    const auto go = [this] {
        if (const QString text = cboAddress->currentText().trimmed(); !text.isEmpty())
            brwWebBrowser->navigate(urlOfAddressOrHelpFile(text));
    };
    connect(cboAddress, &QComboBox::activated, this, go);
    connect(cboAddress->lineEdit(), &QLineEdit::returnPressed, this, go);
    auto *address = new QLabel("&Address:");
    address->setObjectName("lblAddress");
    address->setBuddy(cboAddress);

    auto *row = new QHBoxLayout;
    row->setSpacing(4);
    row->addWidget(back);
    row->addWidget(forward);
    row->addSpacing(12);
    row->addWidget(address);
    row->addWidget(cboAddress, 1);
    m_splitter->setChildrenCollapsible(false);
    m_splitter->addWidget(brwWebBrowser);
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(12, 8, 12, 12);
    column->addLayout(row);
    column->addWidget(m_splitter, 1);

    if (StartingAddress.isEmpty())
        return;
    brwWebBrowser->navigate(urlOfAddressOrHelpFile(StartingAddress));
    // The page gets the focus, so that the keys scroll it. This happens later, because the main window first
    // gives the focus to the first box.
    QMetaObject::invokeMethod(brwWebBrowser, qOverload<>(&QWidget::setFocus), Qt::QueuedConnection);
}

void frmBrowser::open(Shell &shell, const QString &address)
{
    if (!openIfWebAddress(urlOfAddressOrHelpFile(address)))
        shell.show(new frmBrowser(shell, address));
}

QUrl frmBrowser::urlOfAddressOrHelpFile(const QString &text)
{
    if (const QUrl address(text); !address.scheme().isEmpty())
        return address;
    // A "#" usually separates the file from an anchor. But a full path can also contain a "#" itself.
    if (QDir::isAbsolutePath(text) && QFileInfo::exists(text))
        return QUrl::fromLocalFile(text);
    const QString file = text.section('#', 0, 0);
    const QString folder = programPath(GetResString(Text::HelpFilesFolder).mid(1)); // the text begins with "\"
    QUrl address = QUrl::fromLocalFile(QDir(folder).absoluteFilePath(file));
    if (file != text)
        address.setFragment(text.section('#', 1));
    return address;
}

// Opens the window at the right, where it covers little of the window that it explains.
QPoint frmBrowser::initialPosition(int others, QSize free) const
{
    const int step = 20 * (others % 4);
    return {std::max(free.width() - step, 0), step};
}

void frmBrowser::addPane(QWidget *pane)
{
    m_splitter->insertWidget(0, pane);
    m_splitter->setStretchFactor(1, 1);
}

void frmBrowser::UpdateAddressHistory(const QUrl &page)
{
    setWindowTitle(brwWebBrowser->documentTitle());
    const QString address = page.toString();
    cboAddress->removeItem(cboAddress->findText(address));
    cboAddress->insertItem(0, address);
    cboAddress->setCurrentIndex(0);
    cboAddress->setEditText(address); // replaces what the user has typed
}
