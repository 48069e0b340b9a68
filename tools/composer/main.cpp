// Composes the game's music and sounds, and writes them as WAV files into a folder. `tools/compose` calls it.
#include <cmath>
#include <iostream>
#include <string>

#include "composer/Instruments.h"
#include "composer/Score.h"
#include "composer/Sound.h"

using namespace instruments;

namespace {

constexpr double D4 = 293.66;

/// A piece of music that loops, with the tempo that its notes are played in.
struct Piece {
  Piece(double bars, double beatsPerMinute) : beat(60 / beatsPerMinute), sound(bars * 4 * beat, true) {}

  /// `play(frequency, seconds)` gives a note's samples. `ring` is how much longer than written each sounds.
  template <class Instrument>
  void play(double firstBar, std::string_view score, double loudness, double pan, double ring,
            Instrument play) {
    for (const Note& note : readScore(score, D4)) {
      const double accent = std::fmod(note.beat, 4) == 0 ? 1.12 : std::fmod(note.beat, 1) == 0 ? 1 : 0.85;
      sound.add((firstBar * 4 + note.beat) * beat, play(note.frequency, note.beats * beat + ring),
                loudness * accent, pan);
    }
  }

  /// Plays strokes on the sixteenths that are not dots.
  void beatDrum(double firstBar, std::string_view bar, int bars, double loudness, double pan,
                const Samples& stroke) {
    for (int i = 0; i < bars; ++i) {
      for (std::size_t at = 0; at < bar.size(); ++at) {
        if (bar[at] == '.') continue;
        const double accent = bar[at] == 'X' ? 1 : 0.6;
        sound.add(((firstBar + i) * 4 + static_cast<double>(at) / 4) * beat, stroke, loudness * accent, pan);
      }
    }
  }

  double beat;
  Sound sound;
};

Samples zither(double frequency, double seconds) { return string(frequency, seconds, 0.55); }
Samples lute(double frequency, double seconds) { return string(frequency, seconds, 0.2); }

/// Runs up the open strings, as a hand sweeps over a zither.
void sweep(Piece& piece, double atBeat, double loudness) {
  const auto strings = readScore("5,_ 6,_ 1_ 2_ 3_ 5_ 6_ 1'_ 2'_ 3'_", D4);
  for (const Note& note : strings)
    piece.sound.add(atBeat * piece.beat + note.beat * 0.14, zither(note.frequency, 2.5),
                    loudness * (0.5 + note.beat / 10), -0.3);
}

/// Broken chords for the left hand, one bar on each of the pentatonic scale's steps.
std::string_view chord(char step) {
  switch (step) {
    case '1':
      return "1,_ 5,_ 1_ 2_ 3_ 5_ 3_ 2_ |";
    case '2':
      return "2,_ 6,_ 2_ 3_ 6_ 3_ 2_ 6,_ |";
    case '3':
      return "3,_ 6,_ 1_ 3_ 5_ 3_ 1_ 6,_ |";
    case '5':
      return "5,,_ 2,_ 5,_ 6,_ 2_ 5_ 2_ 6,_ |";
    default:
      return "6,,_ 3,_ 6,_ 1_ 3_ 6_ 3_ 1_ |";
  }
}

void accompany(Piece& piece, double firstBar, std::string_view steps, double loudness) {
  for (const char step : steps) piece.play(firstBar++, chord(step), loudness, -0.35, 2.2, zither);
}

/// Login and villages: a zither by the water, and a flute that comes and goes.
Sound lake() {
  Piece piece(24, 66);
  accompany(piece, 0, "116652161662521661166521", 0.16);
  constexpr std::string_view FIRST = "3- 5 6 | 5--- | 6 1' 6 5 | 3--- | 2- 3 5 | 3 2 1- | 6, 1 2 3 | 2--- |";
  constexpr std::string_view SECOND =
      "3- 5 6 | 1'--- | 2' 1' 6 5 | 6--- | 5 6 5 3 | 2- 3 5 | 3 2 6, 2 | 1--- |";
  piece.play(0, FIRST, 0.42, 0.2, 2.5, zither);
  piece.play(8, FIRST, 0.2, 0.3, 0, flute);
  piece.play(16, SECOND, 0.2, 0.3, 0, flute);
  piece.play(16, "0 0 3 2 | 0--- | 0 0 1' 2' | 0--- | 0--- | 0 0 5 6 | 0--- | 0 3 5 1' |", 0.25, -0.1, 2.5,
             zither);
  sweep(piece, 31, 0.14);
  sweep(piece, 63, 0.14);
  piece.sound.reverberate(0.35);
  return piece.sound;
}

/// Fields and roads: a lute at a walker's pace.
Sound road() {
  Piece piece(32, 104);
  constexpr std::string_view SONG =
      "5_ 6_ 1' 6_ 5_ 3 | 5_ 3_ 2 3- | 2_ 3_ 5 3_ 2_ 1 | 6,_ 1_ 2 5,- | "
      "5_ 6_ 1' 6_ 5_ 3 | 5_ 6_ 1' 2'- | 3'_ 2'_ 1' 6_ 5_ 6 | 5_ 3_ 2 1- |";
  constexpr std::string_view ANSWER =
      "1'- 2'_ 1'_ 6 | 5- 6- | 3'- 2'_ 1'_ 6 | 1'--- | 6- 1'_ 6_ 5 | 3- 5- | 2_ 3_ 5 6_ 5_ 3 | 2--- |";
  for (const double bar : {0, 8, 24}) {
    piece.play(bar, SONG, 0.4, 0.15, 0.9, lute);
    accompany(piece, bar, "15265651", 0.13);
  }
  piece.play(8, SONG, 0.12, 0.4, 0, flute);
  piece.play(16, ANSWER, 0.2, 0.3, 0, flute);
  accompany(piece, 16, "16616325", 0.17);
  piece.beatDrum(0, "X.....x.x.....x.", 32, 0.2, -0.1, drum(82, 0.5));
  piece.beatDrum(8, "....x.......x.x.", 24, 0.07, 0.5, woodBlock(880));
  sweep(piece, 63, 0.12);
  piece.sound.reverberate(0.22);
  return piece.sound;
}

/// Fights: drums under a driven lute.
Sound fight() {
  Piece piece(32, 138);
  constexpr std::string_view DRIVE = "6,_ 6,__ 6,__ 1_ 6,_ 2_ 6,_ 3_ 2_ |";
  constexpr std::string_view FALL = "5,_ 5,__ 5,__ 6,_ 5,_ 1_ 5,_ 2_ 1_ |";
  for (int bar = 0; bar < 32; ++bar) piece.play(bar, bar % 4 == 2 ? FALL : DRIVE, 0.22, -0.3, 0.25, lute);
  constexpr std::string_view CALL =
      "6- 1'_ 6_ 5 | 6--- | 3'- 2'_ 1'_ 2' | 6--- | 5_ 6_ 1' 2'_ 3'_ 2' | 1'_ 6_ 5 3- | 5_ 3_ 2 3_ 5_ 3 | "
      "6,--- |";
  constexpr std::string_view ANSWER =
      "3'_ 3'_ 2'_ 3'_ 6- | 2'_ 2'_ 1'_ 2'_ 5- | 1'_ 1'_ 6_ 1'_ 3_ 5_ 6 | 5_ 6_ 1'_ 2'_ 3'- |";
  piece.play(4, CALL, 0.4, 0.2, 0.8, lute);
  piece.play(12, ANSWER, 0.4, 0.2, 0.6, lute);
  piece.play(16, CALL, 0.4, 0.2, 0.8, lute);
  piece.play(16, CALL, 0.15, 0.4, 0, flute);
  piece.play(24, ANSWER, 0.17, 0.4, 0, flute);
  piece.play(24, ANSWER, 0.36, 0.2, 0.6, lute);
  piece.beatDrum(0, "X..x..X.x.X.x.xx", 28, 0.36, 0, drum(64, 0.6));
  piece.beatDrum(28, "X.x.X.x.XxxxXxxx", 4, 0.36, 0, drum(64, 0.6));
  piece.beatDrum(4, "....X.......X..x", 28, 0.16, 0.4, drum(140, 0.25));
  for (const int bar : {0, 12, 16, 24}) piece.sound.add(bar * 4 * piece.beat, gong(150, 4), 0.3, -0.2);
  piece.sound.reverberate(0.16);
  return piece.sound;
}

/// After a lost fight: a lone flute over single strings.
Sound defeat() {
  Piece piece(8, 58);
  piece.play(0, "6- 5 3 | 2--- | 3- 2 1 | 6,--- | 1- 2 3 | 5 3 2- | 1 2 6,- | 6,--- |", 0.22, 0.2, 0, flute);
  piece.play(0, "6,,- 3,- | 2,- 6,- | 1,- 5,- | 6,,- 3,- | 1,- 5,- | 5,,- 2,- | 2,- 3,- | 6,,- 3,- |", 0.3,
             -0.3, 3, zither);
  piece.sound.reverberate(0.4);
  return piece.sound;
}

/// A sound of single notes, one after the other.
Sound notes(double seconds, std::string_view score, double secondsPerBeat, double loudness) {
  Sound sound(seconds);
  for (const Note& note : readScore(score, 2 * D4))
    sound.add(note.beat * secondsPerBeat, zither(note.frequency, seconds), loudness);
  return sound;
}

Sound button() {
  Sound sound(0.2);
  sound.add(0, woodBlock(740), 1);
  return sound;
}

Sound open() {
  Sound sound = notes(0.7, "5, 1 3", 0.05, 0.6);
  sound.add(0, rustle(0.3, 0.5), 0.5);
  return sound;
}

Sound close() {
  Sound sound = notes(0.6, "3 1 5,", 0.045, 0.5);
  sound.add(0.03, rustle(0.22, 0.35), 0.5);
  return sound;
}

Sound gain() {
  Sound sound = notes(0.7, "3' 6'", 0.07, 0.5);
  sound.add(0, woodBlock(1900), 0.3);
  return sound;
}

/// Two steps on gravel, as long as the legs take for them.
Sound walk() {
  Sound sound(0.68, true);
  for (const double foot : {0.0, 0.34}) {
    sound.add(foot, rustle(0.13, foot == 0 ? 0.3 : 0.26), 1, foot == 0 ? -0.15 : 0.15);
    sound.add(foot, drum(70, 0.1), 0.25);
  }
  return sound;
}

Sound upgrade() {
  Sound sound = notes(2.6, "5, 6, 1 2 3 5 6 1' 2' 3' 5' 1''", 0.07, 0.35);
  sound.add(0, gong(196, 3), 0.5);
  sound.add(0.84, flute(4 * D4, 0.9), 0.12);
  sound.reverberate(0.3);
  return sound;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::cerr << "composer FOLDER\n";
    return 2;
  }
  struct {
    const char* name;
    Sound (*compose)();
    double peak;
  } const sounds[] = {
      {"lake", lake, 0.6},     {"road", road, 0.6},       {"fight", fight, 0.75}, {"defeat", defeat, 0.55},
      {"button", button, 0.3}, {"open", open, 0.3},       {"close", close, 0.28}, {"gain", gain, 0.3},
      {"walk", walk, 0.18},    {"upgrade", upgrade, 0.5},
  };
  for (const auto& [name, compose, peak] : sounds) {
    Sound sound = compose();
    sound.finish(peak);
    sound.writeWav(std::string(arguments[1]) + "/" + name + ".wav");
  }
}
