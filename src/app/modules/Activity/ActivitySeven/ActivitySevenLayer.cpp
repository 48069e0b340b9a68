// The window of the seven-day login: a card for each day, and below them what the selected day gives.
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/pvui/basic/ProgressBar.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/public/BossNode.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/GiftPanel.h"
#include "app/modules/Public/ViewEvents.h"

using ActivityComs::picture;
using Cache::activityCache;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using pv::Json;
using pv::Node;

namespace {

constexpr int DAYS = 7, FIRST_NUMERAL = 100021;
constexpr pv::Size WINDOW{750, 940};
constexpr double BAR = 580, MARK_GAP = 77;
constexpr double CELL = 80, REWARDS = 480;  // a cell, and the room for all
constexpr int CARDS_A_ROW = 4;
constexpr double CARDS = 1.4;  // their scale

/// The best reward of a day, as its card shows it.
struct Highlight {
  enum Kind { item, pet, mount } kind;
  int code;
  double scale;
  pv::Point offset;
  int captionId;
};
constexpr Highlight HIGHLIGHTS[DAYS] = {
    {Highlight::item, 50151101, 1, {}, 120101},         {Highlight::item, 50151201, 1, {}, 120102},
    {Highlight::pet, 310002, 1.2, {0, -30}, 120103},    {Highlight::item, 50151301, 1, {}, 120104},
    {Highlight::item, 50151401, 1, {}, 120105},         {Highlight::item, 50151102, 1, {}, 120106},
    {Highlight::mount, 210005, 0.45, {-8, -20}, 120107}};

Node::Ptr newHighlight(const Highlight& highlight) {
  if (highlight.kind == Highlight::pet) return UIPublic::newSpxSpriteByBossId({.id = highlight.code});
  if (highlight.kind == Highlight::mount)
    return UIPublic::newMountModel({.modelId = highlight.code, .isHideBg = true});
  const ItemRow* item = ItemConfig::getInfoByCode(highlight.code);
  return PVUI::newSprite({.src = item ? ItemInfoUtil::getIconURL(*item) : ""});
}

std::shared_ptr<PVUI::Label> newArtLabel(const char* font, pv::Point place, const std::string& text) {
  return PVUI::newBMFontLabel({.x = place.x,
                               .y = place.y,
                               .anchorPoint = PVUI::POINT_CENTER,
                               .text = text,
                               .style = {.font = UIPublic::artFont(font)}});
}

class ActivitySevenLayer : public Component {
 public:
  ActivitySevenLayer(std::string activityType, ActivityPtr activity)
      : Component("0_UIEdit/activity_seven.layout"),
        activityType_(std::move(activityType)),
        activity_(std::move(activity)) {}

 private:
  void setUp() override {
    const auto count = activity_->viewData()["cardName"].size();
    days_ = static_cast<int>(std::min<std::size_t>(count, DAYS));
    const auto logins =
        static_cast<int>(std::clamp<std::int64_t>(activity_->msg["num"].toInteger(1), 0, DAYS));
    addTeaser(logins);
    addCards();
    addProgress(logins);
    // claim at once
    claim_ = UIPublic::newButtonType3(
        {.anchorPoint = PVUI::POINT_CENTER, .text = getString(2081513), .onClick = [this] { claim(); }});
    ui.setChild("claim", claim_);
    select(std::clamp(progressOf("num"), 1, std::max(1, days_)));
    markClaimed();
  }

  void entered() override {
    listen(EventType::ACTIVITY_GAIN_UPDATE_EVENT, &ActivitySevenLayer::update);
    listen(EventType::ACTIVITY_SEVEN_UPDATE_SELECT_EVENT, &ActivitySevenLayer::onSelect);
  }
  void exited() override { cancelAll(); }

  int progressOf(const char* key) const { return ActivityJson::intOf(activity_->msg[key]); }

  /// What the next login brings.
  void addTeaser(int logins) {
    ui.setChild("logins", newArtLabel("seven_day1", {}, std::to_string(logins)));
    if (logins >= (days_ == 0 ? DAYS : days_)) return;
    const std::string next = getString(HIGHLIGHTS[logins].captionId);
    const auto teaser = newArtLabel("seven_des", {}, getString(120273, next));  // log in tomorrow for %s
    teaser->setAnchorPoint(PVUI::POINT_RIGHT_CENTER);
    ui.setChild("teaser", teaser);
    const auto badge = ui.get("badge");
    badge->setPositionX(badge->getPosition().x - teaser->getContentSize().width - 12);
  }

  /// Some pictures are wider than a card: they lie above all cards, and below all texts.
  void addCards() {
    const Json& names = activity_->viewData()["cardName"];
    ui.get("cards")->setScale(CARDS);
    for (int day = 1; day <= days_; ++day) {
      const std::string name = ActivityJson::pictureName(names.at(static_cast<std::size_t>(day - 1)));
      const std::string card = name.empty() ? "" : picture(name);
      const auto select = [day] {
        dispatchEvent(EventType::ACTIVITY_SEVEN_UPDATE_SELECT_EVENT, {.day = day});
      };
      const auto node = PVUI::newImage({.x = placeOf(day).x,
                                        .y = placeOf(day).y,
                                        .style = {.src = card.empty() ? picture("card_1") : card},
                                        .onClick = select});
      node->setName("day_" + std::to_string(day));
      ui.get("cards")->addChild(node);
    }
    for (int day = 1; day <= days_; ++day) ui.get("cards")->addChild(newPicture(day));
    for (int day = 1; day <= days_; ++day) ui.get("cards")->addChild(newOverlay(day));
  }
  /// The place of a day's card: the cards stand in two rows.
  pv::Point placeOf(int day) const {
    const bool isUpper = day <= CARDS_A_ROW;
    const int inRow = isUpper ? std::min(days_, CARDS_A_ROW) : days_ - CARDS_A_ROW;
    const int column = isUpper ? day : day - CARDS_A_ROW;
    return {(column - (inRow + 1) / 2.0) * 122, isUpper ? 92.0 : -92.0};
  }

  Node::Ptr newPicture(int day) {
    const auto place = PVUI::newNode({.x = placeOf(day).x, .y = placeOf(day).y});
    frames_.push_back(PVUI::newSprite({.src = picture("card_select")}));
    place->addChild(frames_.back());
    const Highlight& highlight = HIGHLIGHTS[day - 1];
    const auto best = newHighlight(highlight);
    best->setPosition(highlight.offset);
    best->setScale(highlight.scale);
    place->addChild(best);
    return place;
  }

  Node::Ptr newOverlay(int day) {
    const auto overlay = PVUI::newNode({.x = placeOf(day).x, .y = placeOf(day).y});
    overlay->addChild(
        newArtLabel("seven_day3", {0, 66}, getString(120268, getString(FIRST_NUMERAL + day - 1))));  // day %s
    overlay->addChild(PVUI::newLabel({.y = -66,
                                      .anchorPoint = PVUI::POINT_CENTER,
                                      .text = getString(HIGHLIGHTS[day - 1].captionId),
                                      .style = {.size = 18, .color = PVUI::htmlColor2Rgb("#5a2a10")}}));
    marks_.push_back(
        PVUI::newSprite({.x = 34, .y = 40, .src = ResManager::getUIRes(UIType::CHECK_BOX, "cross_1")}));
    marks_.back()->setVisible(false);
    overlay->addChild(marks_.back());
    return overlay;
  }

  void addProgress(int logins) {
    const auto bar = ui.get("progress");
    bar->addChild(PVUI::newProgressBar(
        {.width = BAR,
         .height = 30,
         .value = static_cast<double>(logins),
         .maxValue = static_cast<double>(std::max(1, days_)),
         .style = {.bgSkin = PVUI::uiSkin(UIType::PROGRESS_BAR, "prog_bar_bg9", {40, 40, 10, 10}),
                   .progressSkin = PVUI::uiSkin(UIType::PROGRESS_BAR, "prog_bar_item9", {6, 6, 6, 6})}}));
    for (int day = 1; day <= days_; ++day) {
      const double x = (day - (days_ + 1) / 2.0) * MARK_GAP;
      bar->addChild(newArtLabel("seven_day2", {x, -32}, getString(120272, day)));  // %s days
      if (day < days_)
        bar->addChild(PVUI::newSprite(
            {.x = x + MARK_GAP / 2, .src = ResManager::getUIRes(UIType::PROGRESS_BAR, "prog_bar_light9")}));
    }
  }

  void onSelect(const EventType::ActivitySevenUpdateSelectEvent& event) {
    if (event.day >= 1 && event.day <= days_) select(event.day);
  }
  void select(int day) {
    day_ = day;
    for (std::size_t place = 0; place < frames_.size(); ++place)
      frames_[place]->setVisible(static_cast<int>(place) + 1 == day);
    showReward();
  }

  void showReward() {
    const Json& rewards = activity_->viewData()["rewards"];
    const auto items = contentsOf(ActivityJson::rewardsOf(rewards.at(static_cast<std::size_t>(day_ - 1))));
    const auto row = PVUI::newNode();
    const double length = (CELL + 20) * static_cast<double>(std::max<std::size_t>(1, items.size()));
    double x = CELL / 2 - std::max(length, REWARDS) + 20;
    for (const auto& item : items) {
      const auto cell = newItemCell({.x = x, .size = CELL, .item = item});
      x += CELL + 20;
      row->addChild(cell);
      if (std::ranges::count(activity_->lightItems, item.id) > 0) PVUI::newParticleSquare({.node = cell});
    }
    row->setScale(std::min(1.0, REWARDS / length));
    ui.setChild("rewards", row);

    const bool isClaimed = day_ <= progressOf("get_day");
    ui.setVisible("claimed", isClaimed);
    claim_->setVisible(!isClaimed);
    claim_->showButtonEffect(/*isHide=*/day_ > progressOf("num"));
    // Once all is claimed, the entrance no longer offers the window.
    if (progressOf("get_day") == static_cast<int>(rewards.size()))
      activityCache().deleteActivityById(activity_->id);
    dispatchEvent(EventType::WELFARE_IS_REWARD_CAN_GET_EX);
  }

  void markClaimed() {
    for (int day = 1; day <= std::min(days_, progressOf("get_day")); ++day)
      marks_[static_cast<std::size_t>(day - 1)]->setVisible(true);
  }

  void update() {
    const auto activities = activityCache().getActivityInfoByType(activityType_);
    if (activities.empty()) return;  // all is claimed
    activity_ = activities.back();
    showReward();
    markClaimed();
  }

  void claim() {
    if (day_ <= progressOf("get_day")) return MsgManager::showRollTipsMsg(getString(120274));  // claimed
    const int missing = day_ - progressOf("num");
    // log in on %s more days
    if (missing > 0) return MsgManager::showRollTipsMsg(getString(120275, missing));
    claimReward(activity_->code, {});
  }

  std::string activityType_;
  ActivityPtr activity_;
  int days_ = 0, day_ = 1;                 // all, and the selected one
  std::vector<Node::Ptr> frames_, marks_;  // by day
  std::shared_ptr<UIPublic::PictureButton> claim_;
};

Node::Ptr newSevenDayLogin(const ActivityOpening& opening) {
  const auto window =
      PVUI::newWindow({.width = WINDOW.width, .height = WINDOW.height, .blackScreen = true, .onClose = [] {
                         closeModule(ModuleType::ACTIVITY);
                       }});
  const auto activities = activityCache().getActivityInfoByType(opening.activityType);
  window->addChild(pv::make<ActivitySevenLayer>(opening.activityType, activities.back()));
  closeAtEnd(*window, activities.back()->id);
  return window;
}

ACTIVITY_WINDOW(newSevenDayLogin, {.activeTemplate = EActiveTemplate::EActiveTempLateContinueLogin});

}  // namespace
