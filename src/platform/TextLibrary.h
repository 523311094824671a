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

// A UI-text library contains all texts and pictures of the interface in one language. Its file is beside the program.
// GetResString in core/base/Texts.h returns a text of the loaded library.
namespace modResource {

// Loads the library for a language, or the English one if there is no such library. Returns false if neither is found.
// GetResString then returns the same error message for every text.
bool LoadResourceLibrary(const QLocale &locale = QLocale(), const QString &folder = programFolder());

// Returns a picture. A scale above 1 gives more pixels for the same size, for paper and high-resolution screens. Throws
// error 326 if the library lacks the picture. Without a library, every picture is the distributor's logo.
QImage GetResPicture(Picture picture, double scale = 1);
inline constexpr double scaleForPaper = 6;

}

// These return the numbers that Windows uses for a language and for its character set. Languages that aren't known get
// the numbers of English, 1033 and 1.
int localeId(const QLocale &locale);
int LocalCharSet(const QLocale &locale = QLocale());
