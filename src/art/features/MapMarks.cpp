// What the map's view adds to a scene: the mist at its edges, the marks of a tap, and the joystick.
#include "art/Catalogue.h"
#include "art/painter/Motifs.h"

namespace pv::art {
namespace {

/// Each drawing fills a box that is 64 wide. The marks are half as high, and have two frames.
constexpr std::pair<std::string_view, std::string_view> drawings[] = {
    {"stick_base",
     "-45ink O32 32 31 31; -bronze O32 32 31 31 O~32 32 29.6 29.6; -35paper O32 32 19 19 O~32 32 18.5 18.5;"
     "-85paper M32 5 L36 10 28 10 Z; -85paper M32 59 L36 54 28 54 Z;"
     "-85paper M5 32 L10 28 10 36 Z; -85paper M59 32 L54 28 54 36 Z"},
    {"stick_knob",
     "bronze O32 32 30 30; paper O32 32 25 25; -ink M32 12 L38 20 26 20 Z; -ink M32 52 L38 44 26 44 Z;"
     "-ink M12 32 L20 26 20 38 Z; -ink M52 32 L44 26 44 38 Z; jade O32 32 7 7"},
    {"walk_1",
     "-70ink O32 16 27 13.5 O~32 16 18 8; -paper O32 16 25.4 12.3 O~32 16 19.6 9.2; jade O32 16 10 5"},
    {"walk_2",
     "-70ink O32 16 29 14.5 O~32 16 20 9; -paper O32 16 27.4 13.3 O~32 16 21.6 10.2; jade O32 16 9 4.5"},
    {"blocked_1", "-35ink O32 16 26 13; red S5 5:19 9 45 23; red S5 5:45 9 19 23"},
    {"blocked_2", "-35ink O32 16 24 12; red S4 4:21 10 43 22; red S4 4:43 10 21 22"},
};

void paintMapMark(Sheet& sheet, const Subject& subject) {
  sheet.frame({}, static_cast<float>(sheet.width()) / 64);
  for (const auto& [name, drawing] : drawings)
    if (name == subject.about) draw(sheet, drawing);
}

/// White, so that a tint gives the colour: opaque at the bottom, and fraying into wisps towards the top.
void paintMistBank(Sheet& sheet, const Subject&) {
  const auto height = static_cast<float>(sheet.height());
  for (int y = 0; y < sheet.height(); ++y) {
    const float depth = static_cast<float>(y) / (height - 1);
    for (int x = 0; x < sheet.width(); ++x) {
      const float wisps = clouds(static_cast<float>(x) / 45, depth * 3, 7) - 0.5f;
      const float density = std::clamp(depth * 1.15f + wisps * 4 * depth * (1 - depth), 0.0f, 1.0f);
      const float alpha = density * density * (3 - 2 * density);
      sheet.row(y)[x] = {alpha, alpha, alpha, alpha};
    }
  }
}

/// Billows of white over a grey-green depth. It fades out on all sides, so that it can lie on plain mist.
void paintCloudSea(Sheet& sheet, const Subject&) {
  const auto ramp = [](float value) {
    const float t = std::clamp(value, 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
  };
  for (int y = 0; y < sheet.height(); ++y) {
    for (int x = 0; x < sheet.width(); ++x) {
      const auto border = static_cast<float>(std::min({x, y, sheet.width() - 1 - x, sheet.height() - 1 - y}));
      const float alpha = ramp(border / 30);
      const float light =
          ramp(2.4f * clouds(static_cast<float>(x) / 60, static_cast<float>(y) / 32, 11) - 0.7f);
      sheet.row(y)[x] = {std::lerp(0.66f, 0.98f, light) * alpha, std::lerp(0.76f, 0.98f, light) * alpha,
                         std::lerp(0.74f, 0.95f, light) * alpha, alpha};
    }
  }
}

}  // namespace

void addMapMarks(Catalogue& catalogue) {
  catalogue.add({"mapmark", paintMapMark, {64, 64}});
  catalogue.add({"cloudsea", paintCloudSea, {768, 224}});
  catalogue.add({"mistbank", paintMistBank, {768, 96}});
}

}  // namespace pv::art
