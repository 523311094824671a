/*
 * Builds error messages from numbers and converts other exceptions to RuntimeError. Each error
 * holds its message twice, as a QString and as UTF-8, because what() returns a pointer into the
 * stored bytes. Code that changes one must change the other, as withMessage does.
 */
#include "RuntimeError.h"

#include <new>
#include <typeinfo>

static QString errorText(RuntimeError::Number number)
{
    switch (number) {
    case RuntimeError::InvalidCall: return "Invalid procedure call or argument";
    case RuntimeError::Overflow: return "Overflow";
    case RuntimeError::OutOfMemory: return "Out of memory";
    case RuntimeError::Subscript: return "Subscript out of range";
    case RuntimeError::DivisionByZero: return "Division by zero";
    case RuntimeError::TypeMismatch: return "Type mismatch";
    case RuntimeError::BadFileName: return "Name too long, or with a character that can't be used there";
    case RuntimeError::FileNotFound: return "File not found";
    case RuntimeError::DeviceError: return "Device I/O error";
    case RuntimeError::DiskFull: return "Disk full";
    case RuntimeError::EndOfFile: return "Input past end of file";
    case RuntimeError::PermissionDenied: return "Permission denied";
    case RuntimeError::PathNotFound: return "Path not found";
    case RuntimeError::ResourceNotFound: return "Resource not found";
    }
    return {};
}

RuntimeError::RuntimeError(Number number, const QString &detail)
    : m_number(number), m_message(detail.isEmpty() ? errorText(number) : errorText(number) + ": " + detail)
{
    m_message += " - " + QString::number(number);
    m_what = m_message.toUtf8();
}

RuntimeError RuntimeError::withMessage(Number number, const QString &message)
{
    RuntimeError error(number);
    error.m_message = message;
    error.m_what = message.toUtf8();
    return error;
}

// Compares with a new error of the same number, so a detail counts as an own message too.
bool RuntimeError::hasOwnMessage() const
{
    return m_message != RuntimeError(m_number).m_message;
}

RuntimeError currentError()
{
    try {
        // Throws the current exception again so that the handlers can sort it by type. Without a
        // current exception, this would end the program.
        throw;
    } catch (const RuntimeError &error) {
        // The handler for std::exception must stay last, because it is the base class of the
        // others and would take them all.
        return error;
    } catch (const std::bad_alloc &) {
        return RuntimeError(RuntimeError::OutOfMemory);
    } catch (const std::out_of_range &) {
        return RuntimeError(RuntimeError::Subscript);
    } catch (const std::bad_cast &) {
        return RuntimeError(RuntimeError::TypeMismatch);
    } catch (const std::exception &error) {
        // The text of what() becomes the detail: "x" gives "Invalid procedure call or argument: x
        // - 5".
        return RuntimeError(RuntimeError::InvalidCall, QString::fromUtf8(error.what()));
    }
}
