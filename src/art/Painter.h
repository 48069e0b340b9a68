// Paints the pictures that have no file, in one style: dark ink, paper, bronze and jade. The same name gives
// the same picture every time.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/draw/Pixels.h"

namespace pv::Painter {

enum class Kind {
  Panel,   // dark ground of lists and boxes
  Paper,   // a bright one
  Window,  // with a head for its title, 56 high
  Shade,   // dark strip behind a text, fading out to both sides
  Lace,    // one that begins with a knot, and fades out to the right
  Mask,    // even darkness over a screen
  Blank,   // nothing at all
  Slot,    // ground of a cell for goods
  Frame,   // rim of such a cell in the colour of its quality; "gold+crown" has a motif in a corner
  Disc,    // paper ground of a round portrait
  Hoop,    // its rim; one that is wider than high has a cloud on its left
  Mount,   // broad frame of a square one
  Button,
  Round,  // round button, with the motif of its name
  Tab,    // about "side": left of its page; about "row": a lesser one in a list
  Check,  // empty box
  Tick,   // what lies in it
  Thumb,  // of sliders and switches
  Close,
  Arrow,  // points where its name says: left, up, down, else right
  Dot,
  Track,  // groove of a bar
  Bar,    // its filling
  Line,
  Corner,    // an ornament at the upper right, else nothing
  Flourish,  // one for the left of a title
  Title,     // plate behind a title
  Banner,    // a ribbon
  Crest,     // clouds on top of a window
  Words,     // the caption alone, in large brush letters
  Icon,      // a motif on a square tile
  Medal,     // on a round one
  Emblem,    // alone
  Face,      // head on a tile
  Head,      // without the tile
  Bust,      // half length
  Figure,    // a whole person, beast or thing
  Ground,    // a landscape in ink
  Honour,    // of victory and defeat: see painter/Honours.h
  Glow,
  Light,   // a shape of light for effects: "slash_blue"
  Ring,    // for radial progress
  Digits,  // the characters of the caption in cells of one width
  // Pictures of animations, told apart by the number in their name:
  Burst,  // light that bursts
  Mark,   // a mark on the ground
  Emote   // a little face; its first number tells which
};
/// "panel", "paper" …; throws `Error` for an unknown one.
Kind kindOf(std::string_view name);

struct Picture {
  Kind kind = Kind::Panel;
  Size size = {64, 64};
  std::string caption = {};
  /// Further words that say what is shown, such as the name of a thing: "铁剑".
  std::string about = {};
};

/// Reads a name and what may follow it: "start 200x60 button:blue 出发" tells size, kind, what the picture is
/// about and its caption. What is left out follows from the words of the path.
struct Entry {
  std::string path;  // folder + name + ".png", unless the name has an ending
  Picture picture;
};
Entry read(std::string_view folder, std::string_view line);

/// Lists a picture: from now on it counts as an existing file.
void add(const std::string& path, const Picture& picture);

/// A picture that others make: its size at once, and what paints it, on any thread and without the game's
/// state.
struct Work {
  Size size;
  std::function<Pixels()> paint;
};
/// `find` is asked for every path that begins with `prefix`; it answers nothing for those that do not exist.
void provide(const std::string& prefix, std::function<std::optional<Work>(const std::string& path)> find);

/// Nothing for names that nobody listed.
std::optional<Work> find(const std::string& path);
bool lists(const std::string& path);
/// 0 × 0 and an empty picture for names that nobody listed.
Size size(const std::string& path);
Pixels paint(const std::string& path);

/// The picture itself, on any thread. Words of `name` and `about` choose the motif, the colour ("blue",
/// "orange") and the state ("press", "sel", "disabled").
Pixels paint(const std::string& name, const Picture& picture);

}  // namespace pv::Painter
