#include "SpokenNames.h"

#include "core/base/Units.h"
#include "core/base/Words.h"

#include <QComboBox>
#include <QGridLayout>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QRadioButton>
#include <optional>

QString spokenName(const QWidget &control, const QString &caption)
{
    const QVariant side = control.property("side");
    return withDetail(caption, side.isNull() ? Words() : side == cooling ? Text::Cooling : Text::Heating);
}

static QString labelText(QLayoutItem *item)
{
    const auto *caption = item ? qobject_cast<QLabel *>(item->widget()) : nullptr;
    return caption ? caption->text() : QString();
}

static QString textBeforePlace(const QLayout &layout, int place)
{
    QString found;
    if (const auto *grid = qobject_cast<const QGridLayout *>(&layout)) {
        int row, column, rows, columns;
        grid->getItemPosition(place, &row, &column, &rows, &columns);
        if (QLayoutItem *first = column > 0 ? grid->itemAtPosition(row, 0) : nullptr) {
            const auto *option = qobject_cast<QRadioButton *>(first->widget());
            return option ? option->text() : labelText(first);
        }
        // A table without captions has a heading above each column.
        for (int above = 0; above < row && found.isEmpty(); ++above)
            found = labelText(grid->itemAtPosition(above, column));
    } else if (qobject_cast<const QHBoxLayout *>(&layout)) {
        while (--place >= 0 && found.isEmpty())
            found = labelText(layout.itemAt(place));
    }
    return found;
}

// Returns the text before the widget, which may be empty. Returns nothing if the widget isn't in this layout.
static std::optional<QString> textBeforeWidget(const QLayout &layout, const QWidget *widget)
{
    for (int place = 0; place < layout.count(); ++place) {
        QLayoutItem *item = layout.itemAt(place);
        std::optional<QString> found;
        if (item->widget() == widget)
            found = QString();
        else if (item->layout())
            found = textBeforeWidget(*item->layout(), widget);
        if (found)
            return found->isEmpty() ? textBeforePlace(layout, place) : found;
    }
    return {};
}

void addMissingSpokenNames(const QWidget &window)
{
    for (QWidget *control : window.findChildren<QWidget *>()) {
        const bool takesInput = qobject_cast<QLineEdit *>(control) || qobject_cast<QComboBox *>(control)
                                || control->property("stepper").toBool();
        if (!takesInput || !control->accessibleName().isEmpty())
            continue;
        QString found;
        for (const QWidget *part = control;
             found.isEmpty() && part != &window && !qobject_cast<const QGroupBox *>(part);
             part = part->parentWidget()) {
            if (const QLayout *layout = part->parentWidget()->layout())
                found = textBeforeWidget(*layout, part).value_or(QString());
        }
        if (!found.isEmpty())
            control->setAccessibleName(spokenName(*control, found));
    }
}
