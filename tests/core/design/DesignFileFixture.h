#pragma once

#include "core/base/LineFile.h"
#include "core/design/DesignFile.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

template <class Document> bool resultsBelong(Document &document)
{
    return document.calculatedWith == basisOf(document, document);
}

// A test of a design file. It saves a design and opens the file, also with changed lines.
template <class Document> class DesignFileFixture : public testing::Test
{
protected:
    explicit DesignFileFixture(const Document &design) : m_design(design) {}

    QStringList saved()
    {
        saveKVNFile(m_design, path);
        return readLines(path);
    }
    Document opened(const QStringList &lines)
    {
        writeFile(path, encodeLines(lines));
        Document document;
        openKVNFile(document, path);
        return document;
    }
    // Opens damaged copies of the design file. For each line number in `places`, counted from 1, the file ends before
    // this line or has a wrong value in it. `check` gets the document with what could be read.
    template <class Check> void openDamaged(std::initializer_list<int> places, Check check)
    {
        const QStringList lines = saved();
        for (const int place : places) {
            QStringList letter = lines, beyond = lines;
            letter[place - 1] = "x";
            beyond[place - 1] = "99";
            for (const QStringList &damaged : {lines.mid(0, place - 1), letter, beyond}) {
                writeFile(path, encodeLines(damaged));
                Document document;
                EXPECT_THROW(openKVNFile(document, path), RuntimeError)
                    << place << qPrintable(damaged.value(place - 1));
                check(document);
            }
        }
    }

    QTemporaryDir folder;
    const QString path = folder.filePath("design.kvn");

private:
    Document m_design;
};
