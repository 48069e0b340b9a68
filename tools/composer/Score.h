#pragma once

#include <string_view>
#include <vector>

struct Note {
  double beat = 0;   // counted from the start
  double beats = 1;  // how long it lasts
  double frequency = 0;
};

/// Reads numbered notation: `1` to `7` are the steps of a major scale and `0` is a rest. `'` behind a step
/// raises it by an octave and `,` lowers it; each `-` holds it for a beat more, each `_` halves it. Bar lines
/// are only checked: a bar has four beats.
std::vector<Note> readScore(std::string_view score, double frequencyOfOne);
