// The panel of tooltips and the banner behind their buttons. Both are nine-slices, so ornaments stay at the
// edges and what stretches is even.
#include "art/Catalogue.h"

namespace pv::art {
namespace {

/// Fills the outline with a bronze rim, and returns what lies within the rim.
Mask rim(Sheet& sheet, const Path& outline, const Path& inside) {
  const auto height = static_cast<float>(sheet.height());
  sheet.fill(sheet.mask(outline).grown(1), colour::night, 0.7f);
  sheet.fill(outline, along({0, 0}, {0, height}, {colour::bronze4, colour::bronze3, colour::bronze2}));
  return sheet.mask(inside);
}

/// Ink in a bronze rim, standing on a jade foot. It is sliced 30 from the sides, 10 from the top and 30 from
/// the bottom.
void paintPanel(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  const float foot = height - 12;
  const Mask body =
      rim(sheet, Path().rect(1, 1, width - 2, height - 2, 6), Path().rect(3, 3, width - 6, height - 6, 4));
  sheet.fill(body, along({0, 0}, {0, height},
                         {mix(colour::ink2, colour::jade1, 0.2f), colour::ink1, colour::night}));

  sheet.fill(body.within(sheet.mask(Path().rect(0, foot, width, 12))),
             along({0, foot}, {0, height}, {colour::jade2, colour::jade1}));
  sheet.fill(Path().rect(3, foot - 1, width - 6, 1), colour::bronze3);

  const Path corner = Path::read("R6 6 20 1 0 R6 6 1 4 0");
  const Path fret = Path::read("R6 -14 1.5 8 0 R6 -7.5 22 1.5 0 R6 -14 7 1.5 0 R11.5 -14 1.5 5 0");
  for (const Path& left : {corner, fret.moved({0, foot + 3})}) {
    sheet.fill(left, colour::bronze3, 0.75f);
    sheet.fill(left.scaled(-1, 1).moved({width, 0}), colour::bronze3, 0.75f);
  }
}

/// A banner with a swallow tail in its last 40 pixels.
void paintBanner(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  const auto outline = [&](float inset) {
    const float left = inset, right = width - inset, tip = height - 14 - inset * 1.3f;
    return Path().polygon({{left, inset}, {right, inset}, {right, tip}, {width / 2, tip - 22}, {left, tip}});
  };
  sheet.fill(
      rim(sheet, outline(1), outline(2.5f)),
      along({0, 0}, {0, height}, {colour::ink1, mix(colour::ink1, colour::jade1, 0.5f), colour::jade1}));
}

/// A hairline in the middle of three rows.
void paintDivider(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width());
  sheet.fill(Path().rect(0, 1, width, 1), along({0, 0}, {width, 0},
                                                {fade(colour::bronze3, 0), fade(colour::bronze3, 0.7f),
                                                 fade(colour::bronze3, 0.7f), fade(colour::bronze3, 0)}));
}

}  // namespace

void addToolTips(Catalogue& catalogue) {
  catalogue.add({"tipPanel", paintPanel, {80, 120}});
  catalogue.add({"tipBanner", paintBanner, {138, 100}});
  catalogue.add({"tipDivider", paintDivider, {240, 3}});
}

}  // namespace pv::art
