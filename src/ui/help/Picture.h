#pragma once

#include "platform/TextLibrary.h"

#include <QApplication>
#include <QLabel>

// A label that shows a picture of the UI-text library.
inline QLabel *picture(const QString &name, int id)
{
    auto *made = new QLabel;
    made->setObjectName(name);
    made->setPixmap(QPixmap::fromImage(modResource::GetResPicture(id, qApp->devicePixelRatio())));
    return made;
}
