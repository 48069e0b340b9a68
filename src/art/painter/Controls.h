// Panels, buttons, bars and the other parts that screens are built from.
#pragma once

#include <string_view>

#include "art/painter/Style.h"

namespace pv::art {

/// State and colour of a control, read from the words of its name.
struct Look {
  enum State { Normal, Pressed, Selected, Disabled };
  State state = Normal;
  std::string_view hue;    // "blue", "orange" …, empty when the name has no colour
  std::uint64_t seed = 0;  // for random details: a hash of the name
};
Look lookOf(std::string_view name);

// Each fills the whole sheet. Ornaments of small ones stay within 10 pixels of the edge, for nine-slices.
void panel(Sheet& sheet, const Look& look);
void paperPanel(Sheet& sheet, const Look& look);
void window(Sheet& sheet, const Look& look);
void shade(Sheet& sheet, const Look& look);
void lace(Sheet& sheet);
void mask(Sheet& sheet, const Look& look);  // a gray one only dims
void slot(Sheet& sheet, const Look& look);
void itemFrame(Sheet& sheet, const Look& look);
void disc(Sheet& sheet);
void hoop(Sheet& sheet);
void mount(Sheet& sheet);
void button(Sheet& sheet, const Look& look);
void roundButton(Sheet& sheet, const Look& look);
void tab(Sheet& sheet, const Look& look);
/// A tab left of its page. Its right 10 pixels are empty, except for the pointer of the selected tab.
void sideTab(Sheet& sheet, const Look& look);
/// A second-level tab in a list. The selected tab has a mark within its right 30 pixels.
void rowTab(Sheet& sheet, const Look& look);
void checkBox(Sheet& sheet, const Look& look);
void thumb(Sheet& sheet, const Look& look);
void closeCross(Sheet& sheet, const Look& look);
void arrow(Sheet& sheet, const Look& look, std::string_view name);
void dot(Sheet& sheet, const Look& look);
void track(Sheet& sheet, const Look& look);
void bar(Sheet& sheet, const Look& look);
void line(Sheet& sheet, const Look& look);
void corner(Sheet& sheet);
void flourish(Sheet& sheet);
void titlePlate(Sheet& sheet, const Look& look);
void banner(Sheet& sheet, const Look& look);
void crest(Sheet& sheet);
void glow(Sheet& sheet, const Look& look);

}  // namespace pv::art
