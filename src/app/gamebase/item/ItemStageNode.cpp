/*
 * Draws stage, levels and stars over an item's cell. `build` makes the sash and the labels once;
 * `show` can then be called repeatedly and updates them, hiding a mark whose number is 0 or less.
 * Stars are made on demand and reused.
 */
#include "app/gamebase/item/ItemStageNode.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellParts.h"
#include "app/gamebase/pvui/public/GameLabel.h"

using ItemCellParts::picture;

namespace {

// These are text ids for `langReader`; each text takes one number.
constexpr int stageText = 100103;       // stage %d
constexpr int stageLevelText = 100211;  // level %d
constexpr int plusText = 100104;        // +%d
constexpr int mostStars = 9;            // the count comes from the server

void showNumber(PVUI::Label& label, int textId, int value) {
  label.setVisible(value > 0);
  if (value > 0) label.setText(langReader::getString(textId, value));
}

}  // namespace

void ItemStageNode::build() {
  setCascadeOpacityEnabled(true);
  setCascadeColorEnabled(true);
  sash_ =
      PVUI::newSprite({.x = 69, .y = 69, .anchorPoint = PVUI::POINT_RIGHT_TOP, .src = picture("stage_back")});
  stage_ = UIPublic::newStageLabel({.x = 52, .y = 50, .anchorPoint = PVUI::POINT_CENTER});
  stage_->setRotation(45);
  stage_->setScale(0.64);  // the font is made for larger plates
  const PVUI::TextStyle style{.size = 16, .outline = 1};
  level_ = PVUI::newLabel({.x = 3, .y = 1, .style = style});
  strengthen_ = PVUI::newLabel({.x = 65, .y = 1, .anchorPoint = PVUI::POINT_RIGHT_BOTTOM, .style = style});
  // The sash goes in first so that the stage label lies on top of it.
  for (const Ptr& mark : {sash_, Ptr(stage_), Ptr(level_), Ptr(strengthen_)}) addChild(mark);
}

void ItemStageNode::show(const StageInfo& info) {
  setVisible(true);
  // The stage takes precedence: stage 3 with stage level 5 shows the stage, stage 0 with level 5
  // shows the level. With neither, the label is hidden and the sash with it.
  if (info.stage > 0)
    showNumber(*stage_, stageText, info.stage);
  else
    showNumber(*stage_, stageLevelText, info.stageLevel);
  sash_->setVisible(stage_->isVisible());
  showNumber(*level_, plusText, info.level);
  showNumber(*strengthen_, plusText, info.strengthen);
  showStars(std::min(info.star, mostStars));
}

void ItemStageNode::showStars(int count) {
  // The list only grows. After 5 stars a call with 2 keeps all five nodes and hides the last
  // three.
  while (std::ssize(stars_) < count) {
    const auto star = PVUI::newSprite({.y = 15, .src = picture("icon_stars_able2"), .scale = 0.6});
    star->setName("star");
    addChild(star);
    stars_.push_back(star);
  }
  // Three stand 20 apart; more move closer, so that they stay within the cell.
  const double step = 40.0 / std::max(count - 1, 2);
  for (int i = 0; const Ptr& star : stars_) {
    star->setVisible(i < count);
    star->setPositionX(15 + step * i++);
  }
}
