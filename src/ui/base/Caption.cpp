#include "Caption.h"

#include "core/base/Texts.h"

#include <QAbstractButton>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>

QWidget *findControl(QWidget *window, const QString &name)
{
    auto *control = window->findChild<QWidget *>(name);
    if (!control)
        qFatal("%s has no control %s", qPrintable(window->objectName()), qPrintable(name));
    return control;
}

QString element(const QString &array, int index)
{
    return array + '(' + QString::number(index) + ')';
}

void setCaption(QWidget *control, const QString &text)
{
    if (auto *label = qobject_cast<QLabel *>(control)) {
        label->setTextFormat(Qt::PlainText);
        label->setText(text);
    } else if (auto *button = qobject_cast<QAbstractButton *>(control)) {
        button->setText(QString(text).replace('&', "&&"));
    } else if (auto *group = qobject_cast<QGroupBox *>(control)) {
        group->setTitle(QString(text).replace('&', "&&"));
    } else if (auto *box = qobject_cast<QLineEdit *>(control)) {
        box->setText(text);
    } else {
        control->setWindowTitle(text);
    }
}

void setCaptions(QWidget *window, std::initializer_list<Caption> captions)
{
    for (const Caption &caption : captions)
        setCaption(findControl(window, caption.control), modResource::GetResString(caption.uiString) + caption.tail);
}
