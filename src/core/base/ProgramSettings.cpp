/*
 * Keeps the options as lines of a file in the program folder. Reading and writing share one
 * template, so the order of the lines can't differ between them.
 */
#include "ProgramSettings.h"

#include "DocumentLines.h"
#include "Folders.h"

#include <QFile>

static QString settingsPath()
{
    return programPath("kvnset.ini");
}

// `Settings` is a const type when write() calls this.
template <ReaderOrWriter File, class Settings> static void readOrWriteSettings(File &file, Settings &settings)
{
    defaultsHead(file, "Program Settings");
    file.line(settings.energyPiles);
    file.line(settings.energySlabs);
}

void ProgramSettings::read()
{
    if (!QFile::exists(settingsPath()))
        return;
    LineReader reader(readLines(settingsPath()));
    readOrWriteSettings(reader, *this);
}

void ProgramSettings::write() const
{
    LineWriter writer;
    readOrWriteSettings(writer, *this);
    writer.save(settingsPath());
}
