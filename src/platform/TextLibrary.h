#pragma once

#include "core/base/Folders.h"

#include <QImage>
#include <QLocale>

enum class Picture {
    DistributorLogo = 32001,
    Photograph = 32002,
    DistributorWordMark = 32003,
    DeveloperLogo = 32010,
    DeveloperLogoOnDark = 32011,
    AboutPicture = 32012,
    SmallAboutPicture = 32013,
    DeveloperLogoOtherColours = 32014,
    SplashPicture = 32015
};

// The UI-text library holds every text and picture of the interface by number; one stands beside the program for each
// language. Texts are asked for with GetResString in core/base/Texts.h.
namespace modResource {

// Finds the library of the user's language, else the English one. Without any, every text is the same notice.
bool LoadResourceLibrary(const QLocale &locale = QLocale(), const QString &folder = programFolder());

// The picture in its own size times the scale, for fine screens and paper. Error 326 when the library lacks it;
// without a library the stand-by picture.
QImage GetResPicture(Picture picture, double scale = 1);
inline constexpr double scaleForPaper = 6;

}

// The numbers that Windows gives to a language and to its character set; 1033 (English) and 1 for all others.
int localeId(const QLocale &locale);
int LocalCharSet(const QLocale &locale = QLocale());
