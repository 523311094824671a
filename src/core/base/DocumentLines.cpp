/*
 * Runs a caller's function over a file's lines and adds the place to errors that have no message
 * of their own.
 */
#include "DocumentLines.h"

void readDocumentLines(const QString &path, LineReader::Numbers numbers,
                       const std::function<void(LineReader &)> &lines)
{
    LineReader file(readLines(path), numbers);
    try {
        lines(file);
    } catch (const RuntimeError &error) {
        if (error.hasOwnMessage())
            throw;
        throw RuntimeError(error.number(), path + ", line " + QString::number(file.position()));
    }
}
