#pragma once

#include <QDialog>

// The dialog of Help > About. It shows the edition, the version, the makers and the legal notices. A button opens the
// desktop's own system information.
class AboutBox : public QDialog
{
public:
    explicit AboutBox(QWidget *parent);

private:
    static void StartSysInfo();
};
