#pragma once

#include "core/base/Texts.h"

#include <QDebug>
#include <QString>
#include <gtest/gtest.h>
#include <ostream>

// Shows Qt's values as text when a test fails. All tests include this file, because Precompiled.h does.
inline void PrintTo(const QString &text, std::ostream *out)
{
    *out << '"' << QString(text).replace('\n', "\\n").toStdString() << '"'; // GoogleTest then compares line by line
}

inline void PrintTo(Text text, std::ostream *out)
{
    *out << "text " << int(text);
}

template <class Value>
    requires requires(QDebug debug, const Value &value) { debug << value; value.isNull(); }
void PrintTo(const Value &value, std::ostream *out)
{
    QString text;
    QDebug(&text).nospace() << value;
    *out << text.toStdString();
}

// Shows the text that a QString or QByteArray should be equal to. Without this, a failed comparison shows its address.
template <class QtText>
    requires std::same_as<QtText, QString> || std::same_as<QtText, QByteArray>
class testing::internal::FormatForComparison<const char *, QtText>
{
public:
    static std::string Format(const char *text) { return testing::PrintToString(QtText(text)); }
};
