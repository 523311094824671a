#pragma once

#include <QStringList>
#include <vector>

// What the help viewer knows of a help file. That is one HTML page: a topic begins at each <h1 id="..."> and
// <h2 id="...">, and each <a name="..."> is a keyword of the index.
struct Manual {
    struct Topic {
        bool chapter; // else it belongs to the chapter before it
        QString anchor, title;
        QString text; // plain, with the title
    };

    explicit Manual(const QString &html = {});

    std::vector<Topic> search(const QStringList &words) const; // that hold all; matching titles come first
    QString keyword(const QString &wanted) const;              // as the index spells it; empty when it isn't there

    std::vector<Topic> topics;
    QStringList keywords; // sorted
};
