#pragma once

#include <QString>
#include <stdexcept>

// A failure with a number and a text the user can act on; the command the user started catches it.
class RuntimeError : public std::exception
{
public:
    enum Number {
        InvalidCall = 5, Overflow = 6, OutOfMemory = 7, Subscript = 9, DivisionByZero = 11, TypeMismatch = 13,
        FileNotFound = 53, DeviceError = 57, DiskFull = 61, EndOfFile = 62, PermissionDenied = 70, PathNotFound = 76,
        ResourceNotFound = 326
    };

    // A detail, such as a file's path, goes behind the text.
    explicit RuntimeError(Number number, const QString &detail = {});
    static RuntimeError worded(Number number, const QString &message); // a failure with a message of its own
    int number() const { return m_number; }
    QString message() const { return m_message; } // description, " - " and number: what a message box shows
    const char *what() const noexcept override { return m_what.constData(); }

private:
    Number m_number;
    QString m_message;
    QByteArray m_what;
};

// The exception being handled as a RuntimeError: std::bad_alloc is 7, std::out_of_range 9, std::bad_cast 13.
// Call it inside a catch (...) block.
RuntimeError currentError();
