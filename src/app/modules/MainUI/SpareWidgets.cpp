/*
 * Builds separate pieces of the main interface: two free functions return ready nodes, while the
 * components create their children in `setUp`. `NameAndVip` and the combat power label then
 * refresh themselves through events and the Enter signal. The separator row changes only when
 * `setPercent` is called. `showSamples` puts one of each widget on a mask layer.
 */
#include "app/modules/MainUI/SpareWidgets.h"

#include <cmath>

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/LiveLabels.h"
#include "app/gamebase/pvui/public/VipNode.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace SpareWidgets {
namespace {

// One button of the row: the module it opens, its icon and the node's name. A further entry in the
// table adds a button to the left of the others.
struct FunctionIcon {
  ModuleType moduleType;
  const char* icon;
  const char* guideName;
};
constexpr FunctionIcon FUNCTION_ICONS[] = {{ModuleType::BOSS, FunctionIconType::BOSS, "bossWorld"}};
constexpr double ICON_WIDTH = 68, ICON_GAP = 5;

// The inner borders between ten parts. The 10 in `setUp` and `setPercent` is this number plus one,
// so they must change together.
constexpr int SEPARATORS = 9;
constexpr double NAME_GAP = 8;

// The sprite is named after its picture, so names aren't unique: the nine `sepLine1` marks share
// one.
std::shared_ptr<PVUI::Sprite> newPicture(const char* name) {
  const auto sprite = PVUI::newSprite({.src = ResManager::getRes(ResType::MAIN_UI, name)});
  sprite->setName(name);
  return sprite;
}

std::function<void()> opener(ModuleType moduleType) {
  return [moduleType] { openModule(moduleType); };
}

}  // namespace

Node::Ptr newLifeBarBack(Point position, Point anchorPoint) {
  const Node::Ptr back = newPicture("hp_back_king");
  back->setAnchorPoint(anchorPoint);
  back->setPosition(position);
  return back;
}

void NameAndVip::setUp() {
  name_ = UIPublic::newPlayerNameLabel({.anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 20}});
  addChild(name_);
  if (settings().agent.getRealAgent() != "banshu") addVipButton();
  // The constructor's values wait for the first Enter and are then emptied. Entering again
  // therefore can't overwrite what `updateByInfo` has set since.
  on(Enter, [this] { updateByInfo(std::exchange(info_, {})); });
}

void NameAndVip::addVipButton() {
  const Ptr face = newPicture("vip_btn");
  const Size size = face->getContentSize();
  const Ptr sparks =
      PVUI::newParticleSquare({.node = face, .offsetT = 2, .offsetB = 2, .offsetL = 0, .offsetR = 4});
  sparks->setName("vip_sparks");
  // "12" stands here until `updateByInfo` brings a `vipValue`.
  vipLevel_ = UIPublic::newMainUIVipLabelNode(
      {.x = size.width / 2, .y = size.height / 2, .anchorPoint = PVUI::POINT_CENTER, .text = "12"});
  vipLevel_->setScale(0.6);
  face->addChild(vipLevel_);
  vipButton_ = PVUI::newControlButton(
      {.anchorPoint = PVUI::POINT_LEFT_CENTER, .curFaceNode = face, .onClick = opener(ModuleType::VIP)});
  vipButton_->setName("btn_vip");
  addChild(vipButton_);

  // An event that doesn't say whether a reward waits leaves the answer to the query.
  const auto showReward = [sparks = sparks.get()](const EventType::VipGainUpdateEvent& reward) {
    sparks->setVisible(reward.isCanGain.value_or(featureQueries<MainUIQueries>().getVipIsCanGain()));
  };
  // The empty event makes the query decide, so the sparks are right on entering, before any event
  // has come.
  on(Enter, [showReward] { showReward({}); });
  OnStage::listen(*this, EventType::VIP_GAIN_UPDATE_EVENT, showReward);
}

void NameAndVip::updateByInfo(const Info& info) {
  if (info.name) name_->setText(*info.name);
  // For one agent `setUp` adds no button, and `vipLevel_` is null as well.
  if (!vipButton_) return;
  if (info.vipValue) vipLevel_->setString(*info.vipValue);
  // Must follow `setText`, as the button stands behind the name's present width: a name 100 wide
  // puts it at 108.
  vipButton_->setPositionX(name_->getContentSize().width + NAME_GAP);
}

Node::Ptr newCombatPowerLabel() {
  const auto box = PVUI::newHBox(PVUI::centeredRow(10));
  const auto number = UIPublic::newFightLabel();
  box->addChild(PVUI::newImage({.style = {ResManager::getRes(ResType::MAIN_UI, "power_text")}}));
  box->addChild(number);
  // The callback holds raw pointers, so it doesn't own the box it is bound to. A new number may
  // differ in width, hence the fresh layout.
  OnStage::follow(*box, EventType::PLAYER_COMBAT_UPDATED, [box = box.get(), number = number.get()] {
    number->setText(Cache::playerCache().getCombat());
    box->forceDoLayout();
  });
  return box;
}

void SeparatorRow::setUp() {
  setContentSize({width_, 0});
  for (int i = 1; i <= SEPARATORS; ++i) {
    // Both pictures of a mark lie on the same spot, and `setPercent` shows one of them. With a
    // width of 450 the marks stand at 45, 90 and so on to 405.
    for (const Ptr& mark :
         {passed_.emplace_back(newPicture("sepLine1")), ahead_.emplace_back(newPicture("sepLine2"))}) {
      mark->setPositionX(width_ / 10 * i);
      addChild(mark);
    }
  }
  // Resets the row, so a share set before `setUp` would be lost.
  setPercent(0);
}

void SeparatorRow::setPercent(double share) {
  for (std::size_t i = 0; i < passed_.size(); ++i) {
    // Index `i` is the border at (i + 1) tenths. A share of 0.35 gives floor(3.5) = 3: the first
    // three marks are lit, the other six aren't.
    const bool isPassed = static_cast<double>(i + 1) <= std::floor(share * 10);
    passed_[i]->setVisible(isPassed);
    ahead_[i]->setVisible(!isPassed);
  }
}

void FunctionIconRow::setUp() {
  // Icons are placed by their centres. The first at -34 ends at the row's origin, and a second
  // would stand at -107.
  double x = -ICON_WIDTH / 2;
  for (const auto& [moduleType, icon, guideName] : FUNCTION_ICONS) {
    const Ptr button = UIPublic::newFunctionIconBtn(
        {.x = x, .anchorPoint = PVUI::POINT_CENTER, .onClick = opener(moduleType)},
        {.icon = icon, .tipKey = std::string(moduleName(moduleType))});
    button->setName(guideName);
    addChild(button);
    x -= ICON_WIDTH + ICON_GAP;
  }
}

void FunctionIconRow::slide(Node& panel, bool shown) {
  // Changes the height alone; x stays as it is at the call.
  panel.runAction(Act::moveTo(0.2, {panel.getPositionX(), shown ? -250.0 : -1234.0}));
}

void showSamples() {
  // A click removes the mask, and the samples go with it as its children.
  const auto cover =
      PVUI::newMaskLayer({.alpha = 0.85, .onClick = [](Node& mask) { mask.removeFromParent(); }});
  const auto add = [&](const Node::Ptr& sample, Point position) {
    sample->setPosition(position);
    cover->addChild(sample);
  };
  const auto separators = make<SeparatorRow>(450);
  separators->setPercent(0.35);
  add(make<NameAndVip>(NameAndVip::Info{.vipValue = 3}), {150, 900});
  add(make<FunctionIconRow>(), {600, 900});
  add(newCombatPowerLabel(), {150, 780});
  // Gets its position from its own parameter, so it bypasses `add`, which would set one.
  cover->addChild(newLifeBarBack({150, 720}, PVUI::POINT_LEFT_CENTER));
  add(separators, {150, 640});
  LayerManager::add2WindowLayer(cover);
}

}  // namespace SpareWidgets
