#include "platform/Dialogs.h"
#include "platform/TextLibrary.h"
#include "ui/app/Korvane.h"
#include "ui/base/Style.h"

#include <QApplication>
#include <csignal>

// An error that no command caught is told, and the documents stay open.
class Program : public QApplication
{
public:
    using QApplication::QApplication;
    bool notify(QObject *receiver, QEvent *event) override
    {
        bool handled = false;
        attempt([&] { handled = QApplication::notify(receiver, event); });
        return handled;
    }
};

int main(int argc, char **argv)
{
#ifdef SIGXFSZ // a file that may not grow any more counts as a full disk
    std::signal(SIGXFSZ, SIG_IGN);
#endif
    Program app(argc, argv);
    modResource::LoadResourceLibrary();
    applyStyle(app);
    Korvane window;
    window.showMaximized();
    return app.exec();
}
