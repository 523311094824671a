#pragma once

#include <QTimer>
#include <QWidget>

class QLabel;

// A lamp and a text in the status strip of a design window or loads window. The lamp is lit while a link to a window of
// the other kind exists, and the text names that window. The lamp flickers when loads are copied between the windows.
class LinkLamp : public QWidget
{
    Q_OBJECT

public:
    LinkLamp();
    void showLinkedWindow(const QString &caption); // an empty caption shows "Not Linked"
    void flash(); // makes the lamp flicker for a quarter of a second, and returns at once

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QLabel *m_text;
    QTimer m_flicker;
    bool m_linked = false;
    int m_steps = 0;
};
