#include "Manual.h"

#include <QRegularExpression>
#include <QTextDocumentFragment>
#include <algorithm>

static QString plainText(const QString &html)
{
    return QTextDocumentFragment::fromHtml(html).toPlainText();
}

Manual::Manual(const QString &html)
{
    static const QRegularExpression heading(R"re(<h([12]) id="([^"]+)">(.*?)</h\1>)re");
    static const QRegularExpression named(R"re(<a name="([^"]+)")re");
    for (auto headings = heading.globalMatch(html); headings.hasNext();) {
        const QRegularExpressionMatch found = headings.next();
        const qsizetype start = found.capturedStart();
        const qsizetype end = headings.hasNext() ? headings.peekNext().capturedStart() : html.size();
        const bool isChapter = found.captured(1) == "1"; // <h1> and not <h2>
        const QString anchor = found.captured(2), title = plainText(found.captured(3));
        topics.push_back({isChapter, anchor, title, plainText(html.mid(start, end - start))});
    }
    for (const QRegularExpressionMatch &found : named.globalMatch(html))
        keywords.append(found.captured(1));
    keywords.sort(Qt::CaseInsensitive);
}

std::vector<Manual::Topic> Manual::search(const QStringList &words) const
{
    const auto hasAllWords = [&](const Topic &topic) {
        return std::ranges::all_of(
            words, [&](const QString &word) { return topic.text.contains(word, Qt::CaseInsensitive); });
    };
    const auto hasWordInTitle = [&](const Topic &topic) {
        return std::ranges::any_of(
            words, [&](const QString &word) { return topic.title.contains(word, Qt::CaseInsensitive); });
    };
    std::vector<Topic> found;
    if (!words.isEmpty())
        std::ranges::copy_if(topics, std::back_inserter(found), hasAllWords);
    std::ranges::stable_partition(found, hasWordInTitle);
    return found;
}

QString Manual::keyword(const QString &wanted) const
{
    const auto found = std::ranges::find_if(
        keywords, [&](const QString &keyword) { return keyword.compare(wanted.trimmed(), Qt::CaseInsensitive) == 0; });
    return found == keywords.end() ? QString() : *found;
}
