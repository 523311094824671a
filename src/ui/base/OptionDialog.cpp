#include "OptionDialog.h"

#include "Caption.h"
#include "Form.h"

#include "core/base/Texts.h"

#include <QApplication>
#include <QListWidget>
#include <QPushButton>
#include <QRadioButton>
#include <QVBoxLayout>

OptionDialog::OptionDialog(const QString &name, const QString &title, const QString &section, const QString &question)
    : QDialog(QApplication::activeWindow()), acceptButton(button("cmdSelect", modResource::GetResString(Text::Select))),
      cancelButton(button("cmdCancel", modResource::GetResString(Text::Cancel))),
      m_section(new Section("fraOptions", section))
{
    setObjectName(name);
    setWindowTitle(title);
    acceptButton->setDefault(true);
    connect(acceptButton, &QPushButton::clicked, this, &QDialog::accept);
    connect(cancelButton, &QPushButton::clicked, this, &QDialog::reject);
    if (!question.isEmpty())
        m_section->wide(label("lblQuestion", question));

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
    m_section->setMinimumWidth(fontMetrics().horizontalAdvance(title) * 6 / 5 + 80); // the title bar shows it whole
    column->addWidget(m_section);
    column->addLayout(buttons);
    column->setSizeConstraint(QLayout::SetFixedSize);
}

void OptionDialog::addOptions(const QString &name, const QStringList &texts, int preselected)
{
    for (const QString &text : texts) {
        const int place = int(m_options.size());
        QRadioButton *made = optionButton(element(name, place), text);
        made->setChecked(place == preselected);
        m_section->wide(made);
        m_options.append(made);
        if (made->isChecked())
            made->setFocus(); // the arrow keys choose at once, Enter accepts
    }
}

void OptionDialog::addList(const QString &name, const QStringList &texts, int preselected)
{
    m_list = new QListWidget;
    m_list->setObjectName(name);
    m_list->addItems(texts);
    m_list->setCurrentRow(preselected);
    m_list->setMinimumWidth(fontMetrics().averageCharWidth() * 50);
    m_section->wide(m_list);
    m_list->setFocus();
    connect(m_list, &QListWidget::itemDoubleClicked, this, &QDialog::accept);
}

int OptionDialog::ask()
{
    if (exec() != QDialog::Accepted)
        return -1;
    if (m_list)
        return m_list->currentRow();
    for (qsizetype place = 0; place < m_options.size(); ++place) {
        if (m_options[place]->isChecked())
            return int(place);
    }
    return -1;
}

void OptionDialog::closeEvent(QCloseEvent *event)
{
    m_closedByItsBox = true;
    QDialog::closeEvent(event);
}

std::optional<int> askOption(const OptionQuestion &question, bool *closedByItsBox)
{
    using modResource::GetResString;
    OptionDialog dialog(question.dialog, GetResString(question.title), GetResString(question.section));
    const bool offered = !(question.disabled + question.hidden).contains(question.preselected);
    dialog.addOptions(question.option, question.texts, offered ? question.preselected : 0);
    for (const int place : question.disabled)
        dialog.option(place)->setEnabled(false);
    for (const int place : question.hidden)
        dialog.option(place)->hide();
    dialog.acceptButton->setObjectName("cmdOK");
    dialog.acceptButton->setText(GetResString(Text::OK));
    const int answer = dialog.ask();
    if (closedByItsBox)
        *closedByItsBox = dialog.closedByItsBox();
    return answer < 0 ? std::nullopt : std::optional(answer);
}
