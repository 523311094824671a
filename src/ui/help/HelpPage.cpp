#include "HelpPage.h"

#include "PageMarks.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Texts.h"

#include <QFileInfo>

QString loadHelpPage(const QString &path)
{
    static const QString metric = "Metric";
    const QFileInfo asked(path);
    const QString name = asked.path() + '/' + asked.completeBaseName();
    const bool isMetric = name.endsWith(metric);
    const QString nameWithoutMetric = isMetric ? name.chopped(metric.size()) : name;
    // What stands before the ending in the name of a page: "_JP." in Japanese, as in "SoilTables_JP.html", and "." in
    // English.
    const QString languageMark = modResource::GetResString(Text::LanguageMark);
    // A translated page comes first, and a page only for metric units before the one for both.
    for (const QString &start :
         {name + languageMark, nameWithoutMetric + languageMark, name + '.', nameWithoutMetric + '.'}) {
        if (const QString file = pathAsOnDisk(start + asked.suffix()); QFileInfo(file).isFile())
            return replaceMarksInPage(readLines(file).join('\n'), isMetric ? Units::Metric : Units::English);
    }
    throw RuntimeError(RuntimeError::FileNotFound, path);
}
