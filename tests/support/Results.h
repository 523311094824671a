#pragma once

#include <utility>

// Gives a design other results, as a run does.
template <class Document, class Change> void changeResults(Document &document, Change change)
{
    auto results = document.results;
    change(results);
    document.replaceResults(std::move(results));
}
