#pragma once

#include <QTimer>
#include <QWidget>

class QLabel;

// A lamp and a text in the status strip of a design or loads window. They show which window it is linked to. The lamp
// flickers when loads are copied between the two.
class LinkLamp : public QWidget
{
    Q_OBJECT

public:
    LinkLamp();
    void showLinkedWindow(const QString &caption); // the title of the linked window, or an empty text
    void flash();                                  // flickers for a quarter of a second, without waiting

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QLabel *m_text;
    QTimer m_flicker;
    bool m_linked = false;
    int m_steps = 0;
};
