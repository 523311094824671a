#pragma once

#include <QDialog>

// Help > About: edition and version, makers and notices, and the way to the desktop's own system information.
class AboutBox : public QDialog
{
public:
    explicit AboutBox(QWidget *parent);

private:
    static void StartSysInfo();
};
