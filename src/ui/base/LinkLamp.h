#pragma once

#include <QTimer>
#include <QWidget>

class QLabel;

// Tells in the status strip whom a design or loads window is linked to, and flickers while loads pass between them.
class LinkLamp : public QWidget
{
    Q_OBJECT

public:
    LinkLamp();
    void setPartner(const QString &caption); // the other window's caption; empty for none
    void flash();                            // beside the work, a tenth of a second

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QLabel *m_text;
    QTimer m_flicker;
    bool m_linked = false;
    int m_steps = 0;
};
