#pragma once

// What came of the question whether to save a design's changed zones first.
enum class ZoneFileAnswer {
    Saved,
    NotSaved, // also when there was nothing to save
    Cancelled // or the save failed
};
