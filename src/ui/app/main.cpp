/*
 * Sets up Qt, the resource library and the style, in this order, before an empty main window
 * appears.
 */
#include "core/base/Texts.h"
#include "platform/TextLibrary.h"
#include "ui/base/Style.h"

#include <QApplication>
#include <QMainWindow>

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    modResource::LoadResourceLibrary();
    applyStyle(app);
    QMainWindow window;
    window.setWindowTitle(modResource::GetResString(1001));
    window.show();
    return app.exec();
}
