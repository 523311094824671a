/*
 * Asks a question in a modal dialog and returns the number of the answer. askOption builds the
 * dialog on the stack, runs it and reads the choice while the object still exists. The constructor
 * makes the section and the buttons first, then fills the section with either radio buttons or a
 * list. chosen() reads whichever of the two was made.
 */
#include "OptionDialog.h"

#include "Caption.h"
#include "Form.h"

#include "platform/Dialogs.h"

#include <QDialog>
#include <QListWidget>
#include <QPushButton>
#include <QRadioButton>
#include <QVBoxLayout>

using modResource::GetResString;

namespace {

class OptionDialog : public QDialog
{
public:
    explicit OptionDialog(const OptionQuestion &);

    int chosen() const; // -1 if none is chosen
    bool closedByTitleBar = false;

protected:
    // The Cancel button calls reject() directly and doesn't come through here, so the flag tells
    // the two ways of cancelling apart. The base class then rejects the dialog, which ends exec().
    void closeEvent(QCloseEvent *event) override
    {
        closedByTitleBar = true;
        QDialog::closeEvent(event);
    }

private:
    void arrangeWithButtons(QPushButton *acceptButton);
    void addOptions(const OptionQuestion &);
    void addList(const OptionQuestion &);

    Section *m_section;
    // An option's index here is the number of its answer.
    QList<QRadioButton *> m_options;
    // Stays null while the answers are radio buttons; chosen() relies on this.
    QListWidget *m_list = nullptr;
};

OptionDialog::OptionDialog(const OptionQuestion &asked)
    : QDialog(dialogParent()), m_section(new Section("fraOptions", GetResString(asked.section)))
{
    setObjectName(asked.dialog);
    setWindowTitle(GetResString(asked.title));
    if (!asked.question.isEmpty())
        m_section->wide(label("lblQuestion", asked.question));
    arrangeWithButtons(asked.usesSelectButton ? button("cmdSelect", GetResString(Text::Select))
                                              : button("cmdOK", GetResString(Text::OK)));
    if (asked.asList)
        addList(asked);
    else
        addOptions(asked);
}

// Makes the layout of the dialog: the section with the question and the answers, and the buttons below.
void OptionDialog::arrangeWithButtons(QPushButton *acceptButton)
{
    QPushButton *cancelButton = button("cmdCancel", GetResString(Text::Cancel));
    acceptButton->setDefault(true);
    connect(acceptButton, &QPushButton::clicked, this, &QDialog::accept);
    connect(cancelButton, &QPushButton::clicked, this, &QDialog::reject);

    auto *buttons = new QHBoxLayout;
    buttons->setSpacing(8);
    buttons->addStretch();
    for (QPushButton *made : {acceptButton, cancelButton}) {
        made->setMinimumWidth(fontMetrics().averageCharWidth() * 12);
        buttons->addWidget(made);
    }
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(16, 16, 16, 16);
    column->setSpacing(14);
    // The window title must be set before this point. A title 200 pixels wide gives 200 * 6 / 5 +
    // 80 = 320 pixels.
    m_section->setMinimumWidth(fontMetrics().horizontalAdvance(windowTitle()) * 6 / 5 + 80); // so that the title fits
    column->addWidget(m_section);
    column->addLayout(buttons);
    // The dialog keeps the size that its contents need, and the user can't resize it.
    column->setSizeConstraint(QLayout::SetFixedSize);
}

void OptionDialog::addOptions(const OptionQuestion &asked)
{
    // If answer 2 is preselected but also listed as hidden, answer 0 is checked instead.
    const int preselected = (asked.disabled + asked.hidden).contains(asked.preselected) ? 0 : asked.preselected;
    for (int place = 0; place < asked.texts.size(); ++place) {
        QRadioButton *made = optionButton(elementName(asked.option, place), asked.texts[place]);
        made->setChecked(place == preselected);
        made->setEnabled(!asked.disabled.contains(place));
        m_section->wide(made);
        m_options.append(made);
        // A hidden answer still gets its button and its place in m_options, so the numbers of the
        // answers after it don't shift.
        if (asked.hidden.contains(place))
            made->hide();
        if (made->isChecked())
            made->setFocus(); // lets the arrow keys change the choice at once
    }
}

void OptionDialog::addList(const OptionQuestion &asked)
{
    m_list = new QListWidget;
    m_list->setObjectName(asked.option);
    m_list->addItems(asked.texts);
    m_list->setCurrentRow(asked.preselected);
    m_list->setMinimumWidth(fontMetrics().averageCharWidth() * 50);
    m_section->wide(m_list);
    m_list->setFocus();
    // The first click of the double click has already made the item current, so chosen() returns
    // it.
    connect(m_list, &QListWidget::itemDoubleClicked, this, &QDialog::accept);
}

int OptionDialog::chosen() const
{
    // Without a current item, currentRow() is -1, the same value as for radio buttons of which
    // none is checked.
    if (m_list)
        return m_list->currentRow();
    for (int place = 0; place < m_options.size(); ++place) {
        if (m_options[place]->isChecked())
            return place;
    }
    return -1;
}

}

std::optional<int> askOption(const OptionQuestion &question, bool *closedByTitleBar)
{
    OptionDialog dialog(question);
    // Accepting without a choice counts as cancelling, so the caller never gets -1.
    const bool answered = dialog.exec() == QDialog::Accepted && dialog.chosen() >= 0;
    if (closedByTitleBar)
        *closedByTitleBar = dialog.closedByTitleBar;
    return answered ? std::optional(dialog.chosen()) : std::nullopt;
}
