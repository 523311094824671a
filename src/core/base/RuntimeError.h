#pragma once

#include <QString>
#include <stdexcept>

// An error with a number and a message for the user. The command that the user started catches the error and shows it.
class RuntimeError : public std::exception
{
public:
    enum Number {
        InvalidCall = 5, Overflow = 6, OutOfMemory = 7, Subscript = 9, DivisionByZero = 11, TypeMismatch = 13,
        BadFileName = 52, FileNotFound = 53, DeviceError = 57, DiskFull = 61, EndOfFile = 62, PermissionDenied = 70,
        PathNotFound = 76, ResourceNotFound = 326,
        // What some of these numbers mean for a file
        DamagedFile = Subscript, WrongVersion = InvalidCall, MissingNumber = EndOfFile
    };

    // The message consists of a text for the number and the detail, such as a file's path.
    explicit RuntimeError(Number number, const QString &detail = {});
    static RuntimeError withMessage(Number number, const QString &message); // without the usual text
    Number number() const { return m_number; }
    bool hasOwnMessage() const; // false if the message is only the usual text for the number
    QString message() const { return m_message; } // such as "Disk full: /home/a.kvn - 61" for error 61
    const char *what() const noexcept override { return m_what.constData(); }

private:
    Number m_number;
    QString m_message;
    QByteArray m_what;
};

// Returns the exception that is being handled, converted to a RuntimeError: std::bad_alloc becomes OutOfMemory, for
// example. Call this inside a catch block.
RuntimeError currentError();
