/*
 * Loads the library with the interface's texts and pictures in one language and serves the
 * pictures from it. LoadResourceLibrary turns the locale into a Windows language number, which
 * gives the file name, and the library's text function goes to setTextSource. Its picture function
 * stays in `pictureSource`, which GetResPicture reads; while that is null, a built-in picture
 * takes its place.
 */
#include "TextLibrary.h"

#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "resources/TextLibrary.h"

#include <QBuffer>
#include <QFile>
#include <QImageReader>
#include <QLibrary>

// The numbers by which Windows identifies these languages.
enum LanguageId {
    traditionalChinese = 1028, german = 1031, english = 1033, french = 1036, italian = 1040, japanese = 1041,
    korean = 1042, simplifiedChinese = 2052, spanish = 3082
};

static decltype(&GetResourcePicture) pictureSource = nullptr;

static QByteArray standByPicture()
{
    Q_INIT_RESOURCE(standby);
    QFile file(":/standby/distributor.svg");
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

// Makes the program use the text library of a language. Returns false if it can't be loaded.
static bool useLibraryOfLanguage(const QString &folder, int languageId)
{
    // The number is written in hexadecimal with capitals: German, 1031, gives KVN2012Lib407, and
    // French, 1036, gives KVN2012Lib40C. Destroying the QLibrary doesn't unload the file, so the
    // functions found here stay usable after the return.
    QLibrary library(folder + "/KVN2012Lib" + QString::number(languageId, 16).toUpper());
    const auto text = reinterpret_cast<decltype(&GetResourceString)>(library.resolve("GetResourceString"));
    const auto picture = reinterpret_cast<decltype(&GetResourcePicture)>(library.resolve("GetResourcePicture"));
    if (!text || !picture)
        return false;
    modResource::setTextSource([text](Text name) {
        if (const char16_t *found = text(int(name)))
            return QString::fromUtf16(found);
        throw RuntimeError(RuntimeError::ResourceNotFound, QString::number(int(name)));
    });
    pictureSource = picture;
    return true;
}

bool modResource::LoadResourceLibrary(const QLocale &locale, const QString &folder)
{
    // Both sources are cleared first, so after a failure nothing of a former language remains.
    setTextSource({});
    pictureSource = nullptr;
    return useLibraryOfLanguage(folder, windowsLanguageId(locale)) || useLibraryOfLanguage(folder, english);
}

QImage modResource::GetResPicture(Picture picture, double scale)
{
    const int id = int(picture);
    QByteArray file;
    if (pictureSource) {
        int size = 0;
        const unsigned char *data = pictureSource(id, &size);
        if (!data)
            throw RuntimeError(RuntimeError::ResourceNotFound, QString::number(id));
        // This doesn't copy the bytes. They stay in the library, which must remain loaded while
        // the picture is read.
        file = QByteArray::fromRawData(reinterpret_cast<const char *>(data), size);
    } else {
        file = standByPicture();
    }
    QBuffer buffer(&file);
    QImageReader reader(&buffer, "svg");
    // The SVG is drawn at the enlarged size. With a scale of 6, a picture of 100 by 40 gets 600 by
    // 240 pixels, and the ratio set below keeps its nominal size at 100 by 40.
    reader.setScaledSize(reader.size() * scale);
    QImage image = reader.read();
    image.setDevicePixelRatio(scale);
    return image;
}

int windowsLanguageId(const QLocale &locale)
{
    switch (locale.language()) {
    case QLocale::Chinese:
        return locale.script() == QLocale::TraditionalHanScript ? traditionalChinese : simplifiedChinese;
    case QLocale::German: return german;
    case QLocale::Spanish: return spanish;
    case QLocale::French: return french;
    case QLocale::Italian: return italian;
    case QLocale::Japanese: return japanese;
    case QLocale::Korean: return korean;
    default: return english;
    }
}

int LocalCharSet(const QLocale &locale)
{
    switch (windowsLanguageId(locale)) {
    case traditionalChinese: return 136;
    case japanese: return 128;
    case korean: return 129;
    case simplifiedChinese: return 134;
    default: return 1;
    }
}
