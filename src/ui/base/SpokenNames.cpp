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

void setSpokenName(QWidget &control, const QString &caption)
{
    const QVariant side = control.property("side");
    const QString name = withDetail(caption, side.isNull() ? Words() : side == cooling ? Text::Cooling : Text::Heating);
    control.setAccessibleName(name);
    if (qobject_cast<QComboBox *>(&control)) // Qt reports the chosen entry as the name of a list
        control.setAccessibleDescription(name);
}

static QString labelText(QLayoutItem *item)
{
    const auto *caption = item ? qobject_cast<QLabel *>(item->widget()) : nullptr;
    return caption ? caption->text() : QString();
}

// Returns the text that names what is at this place of a layout: in a grid the caption at the left of the row, or the
// heading above the column if nothing is at the left.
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
        for (int above = 0; above < row && found.isEmpty(); ++above)
            found = labelText(grid->itemAtPosition(above, column));
    } else if (qobject_cast<const QHBoxLayout *>(&layout)) {
        while (--place >= 0 && found.isEmpty())
            found = labelText(layout.itemAt(place));
    }
    return found;
}

// Returns the text before the widget, which may be empty. Returns nothing if the widget isn't in this layout.
static std::optional<QString> textBeforeWidgetIfInLayout(const QLayout &layout, const QWidget *widget)
{
    for (int place = 0; place < layout.count(); ++place) {
        QLayoutItem *item = layout.itemAt(place);
        std::optional<QString> found;
        if (item->widget() == widget)
            found = QString();
        else if (item->layout())
            found = textBeforeWidgetIfInLayout(*item->layout(), widget);
        if (found)
            return found->isEmpty() ? textBeforePlace(layout, place) : found;
    }
    return {};
}

// Returns the text before the control: in its own layout, or else before the widgets that contain it, within its group.
static QString textBefore(const QWidget &control, const QWidget &window)
{
    for (const QWidget *part = &control; part != &window && !qobject_cast<const QGroupBox *>(part);
         part = part->parentWidget()) {
        const QLayout *layout = part->parentWidget()->layout();
        if (const auto found = layout ? textBeforeWidgetIfInLayout(*layout, part) : std::nullopt;
            found && !found->isEmpty())
            return *found;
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
        if (const QString text = textBefore(*control, window); !text.isEmpty())
            setSpokenName(*control, text);
    }
}
