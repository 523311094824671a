#pragma once

#include "platform/TextLibrary.h"

#include <QApplication>
#include <QLabel>

// A label that shows a picture of the UI-text library.
inline QLabel *picture(const QString &name, Picture which)
{
    auto *made = new QLabel;
    made->setObjectName(name);
    made->setPixmap(QPixmap::fromImage(modResource::GetResPicture(which, qApp->devicePixelRatio())));
    return made;
}
