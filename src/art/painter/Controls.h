// Panels, buttons, bars and the other parts that screens are built from.
#pragma once

#include <string_view>

#include "art/painter/Style.h"

namespace pv::art {

/// What the words of a name tell about the look of a control.
struct Look {
  enum State { Normal, Pressed, Selected, Disabled };
  State state = Normal;
  std::string_view hue;  // "blue", "orange" …, empty when the name tells none
  std::uint64_t seed = 0;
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
/// Stands left of its page. The right 10 pixels are free, but for the selected one, which points there.
void sideTab(Sheet& sheet, const Look& look);
/// A lesser one in a list; the selected one has a mark within its right 30 pixels.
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
