#pragma once

#include <QStringList>
#include <vector>

// The topics and keywords of a help file, which is a single HTML page. A topic begins at each <h1 id="..."> and
// <h2 id="..."> that ends on the same line. The name in each <a name="..."> is a keyword of the index.
struct Manual {
    struct Topic {
        bool chapter; // if false, the topic belongs to the chapter before it
        QString anchor, title;
        QString text; // plain text, including the title
    };

    explicit Manual(const QString &html = {});

    // Returns the topics that contain all these words, or nothing for an empty list. Topics with one of the words in
    // their title come first.
    std::vector<Topic> search(const QStringList &words) const;
    // Returns the keyword as the index spells it, or an empty text if the index doesn't have this keyword.
    QString keyword(const QString &wanted) const;

    std::vector<Topic> topics;
    QStringList keywords; // sorted
};
