#include "EveryPick.h"

#include "ui/base/FieldSet.h"

#include <QComboBox>

void onEveryPick(FieldSet &fields, const Row &list, std::function<void()> work)
{
    auto *box = list.as<QComboBox>();
    QObject::connect(box, &QComboBox::activated, &fields, [&fields, box, work = std::move(work)](int entry) {
        if (entry != box->currentIndex())
            return; // the choice was refused, and the list shows the former entry again
        work();
        fields.show();
    });
}
