#include "platform/Dialogs.h"
#include "platform/TextLibrary.h"
#include "ui/app/Korvane.h"
#include "ui/base/Style.h"

#include <QApplication>
#include <csignal>

// Shows the message of an error that no command has caught. The program goes on, so that open documents aren't lost.
class Program : public QApplication
{
public:
    using QApplication::QApplication;
    bool notify(QObject *receiver, QEvent *event) override
    {
        bool handled = false;
        runAndShowError([&] { handled = QApplication::notify(receiver, event); });
        return handled;
    }
};

int main(int argc, char **argv)
{
// If a file reaches the size limit of the system, saving fails as on a full disk. Without this line, the signal would
// end the program.
#ifdef SIGXFSZ
    std::signal(SIGXFSZ, SIG_IGN);
#endif
    Program app(argc, argv);
    modResource::LoadResourceLibrary();
    applyStyle(app);
    Korvane window;
    window.showMaximized();
    return app.exec();
}
