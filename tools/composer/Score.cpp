/*
 * Turns a score into pitched notes by reading it word by word while a running beat gives each note
 * its start.
 */
#include "composer/Score.h"

#include <cmath>
#include <sstream>
#include <stdexcept>
#include <string>

std::vector<Note> readScore(std::string_view score, double frequencyOfOne) {
  constexpr int HALF_TONES[] = {0, 2, 4, 5, 7, 9, 11};
  std::vector<Note> notes;
  double beat = 0;
  std::istringstream words{std::string(score)};
  for (std::string word; words >> word;) {
    if (word == "|") {
      // Beats are sums of halves and wholes, which a double holds exactly, so comparing with 0
      // works.
      if (std::fmod(beat, 4) != 0) throw std::runtime_error("a bar ends at beat " + std::to_string(beat));
      continue;
    }
    const int step = word[0] - '0';
    if (step < 0 || step > 7) throw std::runtime_error("unknown note " + word);
    Note note{.beat = beat};
    int octave = 0;
    // Marks apply from left to right: `1-_` lasts one beat, `1_-` one and a half.
    for (const char mark : word.substr(1)) {
      switch (mark) {
        case '\'':
          ++octave;
          break;
        case ',':
          --octave;
          break;
        case '-':
          ++note.beats;
          break;
        case '_':
          note.beats /= 2;
          break;
        default:
          throw std::runtime_error("unknown mark in " + word);
      }
    }
    beat += note.beats;
    // A rest moves the beat on but leaves no note.
    if (step == 0) continue;
    note.frequency = frequencyOfOne * std::exp2(octave + HALF_TONES[step - 1] / 12.0);
    notes.push_back(note);
  }
  return notes;
}
