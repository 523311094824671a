#pragma once

#include <utility>

// Changes the results of a design. A design doesn't let others change its results, only replace all of them.
template <class Document, class Change> void changeResults(Document &document, Change change)
{
    auto results = document.results;
    change(results);
    document.replaceResults(std::move(results));
}
