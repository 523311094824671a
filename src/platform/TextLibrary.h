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

// A text library contains all texts and pictures of the interface in one language. Its file lies beside the program.
// GetResString in core/base/Texts.h returns a text of the loaded library.
namespace modResource {

// Loads the text library for a language, or the English one if there is none for this language. If neither can be
// loaded, returns false, and GetResString then returns the same error message for every text.
bool LoadResourceLibrary(const QLocale &locale = QLocale(), const QString &folder = programFolder());

// Returns a picture of the text library. A `scale` above 1 gives more pixels for the same size on paper or on
// high-resolution screens. Throws ResourceNotFound if the library lacks the picture. If no library is loaded, returns
// the distributor's logo for every picture.
QImage GetResPicture(Picture picture, double scale = 1);
inline constexpr double scaleForPaper = 6;

}

// These functions return the numbers by which Windows identifies a language and its character set. For an unknown
// language, they return those of English, 1033 and 1.
int windowsLanguageId(const QLocale &locale);
int LocalCharSet(const QLocale &locale = QLocale());
