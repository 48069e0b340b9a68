/*
 * Shows a guild party's degree as a bar divided into levels, with a marker at the current level
 * and a button beside it. `setUp` builds the parts once and then follows the event; on an event
 * the degree is read afresh and given to `update`, which derives level, fill, labels and marker
 * from it. `degree_` and `maximum_` are members because the bar's text reads them later.
 */
#include "app/modules/MainUI/Components/GuildPartyPanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/public/ProgressBars.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "config/Guild.h"
#include "engine/scene/Scene.h"

using namespace pv;
using ResManager::getRes;

namespace {

constexpr Size SIZE{506, 102};
constexpr double BAR_LEFT = 13, BAR_WIDTH = 426, BAR_Y = 41, LEVEL_Y = 65;
constexpr double SEGMENT_WIDTH = 84, SEGMENT_VALUE = 100;

double xOfLevel(int level) { return BAR_LEFT + 3 + SEGMENT_WIDTH * level; }
std::string levelText(int level) { return formatText("Lv.%d", level); }

std::shared_ptr<PVUI::Label> newCentered(Point place, const std::string& text, Color color) {
  return PVUI::newLabel({.x = place.x,
                         .y = place.y,
                         .anchorPoint = PVUI::POINT_CENTER,
                         .text = text,
                         .style = {.size = PVUI::FONT_SIZE_NORMAL, .color = color}});
}

}  // namespace

void GuildPartyPanel::setUp() {
  setName("guildPartyPanel");
  setContentSize(SIZE);
  setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  setPositionX(winSize().width / 2 + 35);
  // The degree of the top level: the second number in the bar's text, and the point at which the
  // button goes.
  maximum_ = GuildConfig::getEnvironmentExp(LEVELS);

  addChild(PVUI::newBorderFrame({{.x = -25, .w = 556, .h = SIZE.height, .style = 41}}));
  addTitles();
  addBar();
  raiseButton_ =
      PVUI::newCtrlButton({.x = 492, .y = SIZE.height / 2, .src = getRes(ResType::GUILD, "party_env_up")});
  raiseButton_->setName("raise");
  addChild(raiseButton_);
  // Comes last, as `update` uses the bar, labels, marker and button built above.
  OnStage::follow(*this, EventType::GUILD_PARTY_ENV_UPDATE,
                  [this] { update(featureQueries<SlotQueries>().getPartyDegree()); });
}

void GuildPartyPanel::addTitles() {
  constexpr double middle = SIZE.width / 2, titleY = 87;
  // The party's atmosphere; each level rewards all members with gold.
  const auto title =
      newCentered({middle, titleY}, langReader::getString(113361), PVUI::getColorType("text_title1"));
  addChild(title);
  // ingots for all at each level of the party
  addChild(newCentered({middle, 16}, langReader::getString(113315), PVUI::COLOR_YELLOW_FFF6BD));
  for (const double side : {-1, 1}) {
    // The title's width sets the distance: at 200 wide, the ornaments stand 126 to the left and
    // right of the middle.
    const auto ornament = PVUI::newSprite({.x = middle + side * (title->getContentSize().width / 2 + 26),
                                           .y = titleY,
                                           .src = getRes(ResType::PUBLIC, "text_title_dec3"),
                                           .scale = 0.6});
    // A negative scale mirrors the left ornament.
    ornament->setScaleX(side * 0.6);
    addChild(ornament);
  }
}

void GuildPartyPanel::addBar() {
  // The text shows the real degree, not the bar's own values, which count 100 per level.
  bar_ = UIPublic::newProgressBar3(
      {.x = BAR_LEFT,
       .y = BAR_Y,
       .width = BAR_WIDTH,
       .anchorPoint = PVUI::POINT_LEFT_CENTER,
       .style = {.label = {.size = PVUI::FONT_SIZE_NORMAL}},
       .labelFormater = [this](double, double) { return formatText("%d/%d", degree_, maximum_); }});
  bar_->setName("bar");
  addChild(bar_);
  for (int level = 0; Ptr & label : levelLabels_) {
    addChild(label = newCentered({xOfLevel(level), LEVEL_Y}, levelText(level), PVUI::COLOR_GRAY_C));
    // Dividers stand only between levels, not at the two ends.
    if (level > 0 && level < LEVELS)
      addChild(PVUI::newSprite({.x = xOfLevel(level),
                                .y = BAR_Y,
                                .src = ResManager::getUIRes(UIType::PROGRESS_BAR, "prog_bar_dec3")}));
    ++level;
  }
  marker_ = PVUI::newSprite({.y = LEVEL_Y, .src = getRes(ResType::GUILD, "party_env_cur")});
  marker_->setName("marker");
  const Size plate = marker_->getContentSize();
  marker_->addChild(markerLabel_ = newCentered({plate.width / 2, plate.height / 2}, "", PVUI::COLOR_WHITE));
  addChild(marker_);
}

void GuildPartyPanel::update(int degree) {
  degree_ = std::max(degree, 0);
  // Counts the thresholds reached, so a degree equal to a threshold already has that level.
  int level = 0;
  while (level < LEVELS && degree_ >= GuildConfig::getEnvironmentExp(level + 1)) ++level;
  double segments = level;
  if (level < LEVELS) {
    const double from = GuildConfig::getEnvironmentExp(level), to = GuildConfig::getEnvironmentExp(level + 1);
    // If level 1 needs 100 and level 2 needs 300, a degree of 150 gives 1 + 50 / 200 = 1.25
    // segments, a bar value of 125. Each level is thus equally wide, however much it takes.
    segments += (degree_ - from) / (to - from);
  }
  bar_->refresh(segments * SEGMENT_VALUE, LEVELS * SEGMENT_VALUE);
  // The text depends on `degree_`, which can still change at the top level while the bar's values
  // stay the same.
  bar_->updateLabels();

  // The marker carries the same text at this place, so the plain label there is hidden.
  for (int each = 0; const Ptr& label : levelLabels_) label->setVisible(each++ != level);
  marker_->setPositionX(xOfLevel(level));
  markerLabel_->setText(levelText(level));
  raiseButton_->setVisible(degree_ < maximum_);
}
