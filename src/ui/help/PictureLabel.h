#pragma once

#include "platform/TextLibrary.h"

#include <QApplication>
#include <QLabel>

// Returns a label that shows one of the program's own pictures.
inline QLabel *picture(const QString &name, Picture which)
{
    auto *made = new QLabel;
    made->setObjectName(name);
    made->setPixmap(QPixmap::fromImage(modResource::GetResPicture(which, qApp->devicePixelRatio())));
    return made;
}
