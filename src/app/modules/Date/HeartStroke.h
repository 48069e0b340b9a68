// The half heart that a finger draws, reduced to what the server compares.
#pragma once

#include <optional>
#include <vector>

#include "engine/core/Base.h"

namespace HeartStroke {

inline constexpr pv::Size CANVAS{275, 339};

/// A point of the stroke for each point of the template. `isLeft` is the half of whoever draws second: its
/// stroke is matched with the mirrored template, and mirrored back. Nothing if it has too few or too many
/// points.
std::optional<std::vector<pv::Point>> filterDots(const std::vector<pv::Point>& stroke, bool isLeft);

}  // namespace HeartStroke
