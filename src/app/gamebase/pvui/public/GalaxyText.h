// Ranks from 1 to 20 in words: "十三阶".
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

struct GalaxyTextParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Text text = 1;
  // GalaxyText::build() overwrites the font and the additional kerning; the rest of the style,
  // such as the colour, reaches both words.
  PVUI::TextStyle style = {};
};

class GalaxyText : public PVUI::Widget {
 public:
  explicit GalaxyText(const GalaxyTextParams& params) : params_(params) {}
  void build() override;

  /// A number out of range is clamped; other text shows the first rank.
  void setString(const PVUI::Text& value);
  // Needs build() to have run, as the labels don't exist before it. Both are coloured even while
  // the second is hidden, so a later change to a longer rank shows the right colour.
  void setColor(pv::Color color) override {
    first_->setColor(color);
    second_->setColor(color);
  }

 private:
  GalaxyTextParams params_;
  // Created in build(). The second is visible only for ranks above 12.
  std::shared_ptr<PVUI::Label> first_, second_;
};
std::shared_ptr<GalaxyText> newGalaxyText(const GalaxyTextParams& params = {});

struct GalaxyTextWithTailParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  PVUI::Text text = 1;
  std::optional<std::string> tail = {};
  PVUI::TextStyle tailStyle = {.size = 20,
                               .color = pv::Color{0xec, 0xe7, 0xc9}};  // the colour is the rank's too
};

class GalaxyTextWithTail : public PVUI::Box {
 public:
  explicit GalaxyTextWithTail(const GalaxyTextWithTailParams& params);
  void build() override;
  // Without `tail` the present tail stays and only the rank changes.
  void setString(const PVUI::Text& level, const std::optional<std::string>& tail = {});

 private:
  std::shared_ptr<GalaxyText> rank_;
  std::shared_ptr<PVUI::Label> tail_;
};
std::shared_ptr<GalaxyTextWithTail> newGalaxyTextWithTail(const GalaxyTextWithTailParams& params = {});

}  // namespace UIPublic
