#pragma once

#include "Texts.h"

#include <array>

// Lists of texts that are chosen by an index, such as a month or the row of a list. GetResStrings returns the words of
// a whole list.
namespace textList {

// Returns the texts from `first` to `last`, whose numbers follow each other without a gap.
template <Text first, Text last> constexpr auto run()
{
    std::array<Text, int(last) - int(first) + 1> texts{};
    for (size_t i = 0; i < texts.size(); ++i)
        texts[i] = Text(int(first) + int(i));
    return texts;
}

inline constexpr std::array sides{Text::Cooling, Text::Heating};
inline constexpr std::array sideCaptions{Text::CoolingCaption, Text::HeatingCaption};
inline constexpr std::array sideHeads{Text::CoolingHead, Text::HeatingHead};
inline constexpr std::array airSideCaptions{Text::CoolingWetBulbCaption, Text::HeatingDryBulbCaption};
inline constexpr std::array timeModes{Text::DesignDay, Text::Monthly, Text::Hourly};
inline constexpr std::array headerLevels{Text::Primary, Text::Branches};
inline constexpr std::array axes{Text::CoordinateX, Text::CoordinateY};
inline constexpr auto months = run<Text::January, Text::December>();
inline constexpr auto timeBlocks = run<Text::MorningBlock, Text::NightBlock>();
inline constexpr auto fluids = run<Text::Water, Text::CalciumChloride>();
inline constexpr auto flowTypes = run<Text::Turbulent, Text::Laminar>();
inline constexpr auto pipePlacements = run<Text::CloseTogether, Text::AlongOuterWall>();
inline constexpr auto pipeTypes = run<Text::PipeSDR9, Text::PipeSDR32_5>();
inline constexpr auto pipeSizes = run<Text::PipeSize10mm, Text::PipeSize600mm>();
inline constexpr auto englishPipeSizes = run<Text::PipeSize10mmEnglish, Text::PipeSize600mmEnglish>();
inline constexpr auto metricPipeSizes = run<Text::PipeSize10mmMetric, Text::PipeSize600mmMetric>();
inline constexpr auto pileSizes = run<Text::PileSize300mm, Text::PileSize1000mm>();
inline constexpr auto waterTypes = run<Text::Lake, Text::River>();

}
