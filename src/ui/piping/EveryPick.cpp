#include "EveryPick.h"

#include "ui/base/FieldSet.h"

#include <QComboBox>

void onEveryPick(FieldSet &fields, const Row &list, std::function<void()> work)
{
    auto *box = list.as<QComboBox>();
    QObject::connect(box, &QComboBox::activated, &fields, [&fields, box, work = std::move(work)](int entry) {
        if (entry != box->currentIndex())
            return; // refused: the list sprang back
        work();
        fields.show();
    });
}
