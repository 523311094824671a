#include "platform/TextLibrary.h"
#include "ui/app/Korvane.h"
#include "ui/base/Style.h"

#include <QApplication>

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    modResource::LoadResourceLibrary();
    applyStyle(app);
    Korvane window;
    window.showMaximized();
    return app.exec();
}
