// Marks of item cells.
#include "art/Catalogue.h"
#include "art/painter/Motifs.h"

namespace pv::art {
namespace {

/// Each fills a box of 64 × 64.
constexpr std::pair<std::string_view, std::string_view> marks[] = {
    // A ribbon across the upper right corner, for a short text that is turned by 45 degrees.
    {"sash", "-bronze M4 1 L34 1 63 30 63 60 Z; -ink M6.2 1 L31.8 1 63 32.2 63 57.8 Z"},
    {"countdown", "-40jade R2 2 60 60 5"},
    {"disabled", "-70ink R2 2 60 60 5; -60stone S4 4:20 20 44 44; -60stone S4 4:44 20 20 44"},
    {"better", "leaf M32 3 L60 33 44 33 44 60 20 60 20 33 4 33 Z; -55white M32 10 L44 26 32 22 20 26 Z"},
    {"selection",
     "-25glow S5 5:4 4 60 4; -25glow S5 5:4 60 60 60; -25glow S5 5:4 4 4 60; -25glow S5 5:60 4 60 60;"
     "gold M1 1 L19 1 16 5 5 5 5 16 1 19 Z; gold M63 1 L45 1 48 5 59 5 59 16 63 19 Z;"
     "gold M1 63 L19 63 16 59 5 59 5 48 1 45 Z; gold M63 63 L45 63 48 59 59 59 59 48 63 45 Z"},
};

void paintCellMark(Sheet& sheet, const Subject& subject) {
  sheet.frame({}, static_cast<float>(sheet.width()) / 64);
  for (const auto& [name, drawing] : marks)
    if (name == subject.about) draw(sheet, drawing);
}

}  // namespace

void addItemCells(Catalogue& catalogue) { catalogue.add({"cellmark", paintCellMark, {64, 64}}); }

}  // namespace pv::art
