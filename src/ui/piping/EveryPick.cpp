#include "EveryPick.h"

#include "ui/base/FieldSet.h"

#include <QComboBox>

void onEveryPick(FieldSet &fields, const Row &list, std::function<void()> work)
{
    auto *box = list.as<QComboBox>();
    QObject::connect(box, &QComboBox::activated, &fields, [&fields, box, work = std::move(work)](int entry) {
        // The list's own handler has run before this one. If it has refused the picked entry, the list shows the former
        // entry again, and nothing has changed.
        if (entry != box->currentIndex())
            return;
        work();
        fields.show();
    });
}
