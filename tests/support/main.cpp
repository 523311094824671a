/*
 * Prepares the surroundings of a test program and then runs its tests. The message handler comes
 * first, so that it also filters what Qt writes while the application starts.
 */
#include "DialogScript.h"
#include "OwnWorld.h"
#include "core/base/Folders.h"
#include "platform/TextLibrary.h"

#include <QApplication>
#include <QTemporaryDir>
#include <gtest/gtest.h>

static void printMessage(QtMsgType, const QMessageLogContext &, const QString &text)
{
    if (!text.startsWith("This plugin does not support ")) // Qt's offscreen plugin writes this for every dialog
        fprintf(stderr, "%s\n", qPrintable(text));
}

int main(int argc, char **argv)
{
    qInstallMessageHandler(printMessage);
    const OwnWorld world;
    // Set before QApplication is made, because Qt takes the locale from the environment.
    qputenv("LC_ALL", "en_US.UTF-8");
    // Has to outlive the tests, as its destructor deletes the folder.
    const QTemporaryDir documents;
    setDocumentsFolder(documents.path());
    testing::InitGoogleTest(&argc, argv);
    QApplication::setAttribute(Qt::AA_DontUseNativeDialogs);
    QApplication app(argc, argv);
    modResource::LoadResourceLibrary(QLocale(), PROGRAM_FOLDER);
    DialogScript noDialogs;
    return RUN_ALL_TESTS();
}
