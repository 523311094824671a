#include "DocumentLines.h"

void readDocumentLines(const QString &path, LineReader::Numbers numbers,
                       const std::function<void(LineReader &)> &lines)
{
    LineReader file(readLines(path), numbers);
    try {
        lines(file);
    } catch (const RuntimeError &error) {
        const auto number = RuntimeError::Number(error.number());
        if (error.message() != RuntimeError(number).message())
            throw;
        throw RuntimeError(number, path + ", line " + QString::number(file.position()));
    }
}
