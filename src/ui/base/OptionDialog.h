#pragma once

#include "core/base/Texts.h"

#include <QDialog>
#include <optional>

class QListWidget;
class QPushButton;
class QRadioButton;

// A question with a few exclusive answers.
//
//     OptionDialog dialog("frmLinkOptions", "Type Of Link", "Link Module Selection", "Which type ...?");
//     dialog.addOptions("optLink", {"Average Block Loads", "Zone Manager"}, last);
//     if (const int chosen = dialog.ask(); chosen >= 0) ...
class OptionDialog : public QDialog
{
    Q_OBJECT

public:
    OptionDialog(const QString &name, const QString &title, const QString &section, const QString &question = {});
    // Named like option(0), option(1); a preselected place that does not exist leaves all clear.
    void addOptions(const QString &name, const QStringList &texts, int preselected);
    // The same as a list, for many answers; a double click answers too.
    void addList(const QString &name, const QStringList &texts, int preselected);
    QRadioButton *option(int place) const { return m_options.at(place); }
    QPushButton *acceptButton, *cancelButton; // "cmdSelect" and "cmdCancel", captioned Select and Cancel

    int ask(); // the place of the answer; -1 when the user cancelled
    bool closedByItsBox() const { return m_closedByItsBox; }

protected:
    void closeEvent(QCloseEvent *event) override;

private:
    QList<QRadioButton *> m_options;
    QListWidget *m_list = nullptr;
    class Section *m_section;
    bool m_closedByItsBox = false;
};

// Such a dialog with OK and Cancel, whose options are named like option(0).
struct OptionQuestion {
    QString dialog, option;
    Text title, section;
    QStringList texts;
    int preselected = 0;         // the first one, if that is not offered
    QList<int> disabled, hidden; // places
};
std::optional<int> askOption(const OptionQuestion &question, bool *closedByItsBox = nullptr); // nothing: cancelled
