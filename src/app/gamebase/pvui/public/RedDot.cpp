/*
 * Creates the dot picture lazily and toggles its visibility instead of adding and removing it. A
 * RedDot takes its state from the prompt cache when it enters the stage and from events after
 * that, and both paths end in show(). markTab does the same for a plain node without following a
 * prompt.
 */
#include "app/gamebase/pvui/public/RedDot.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Public/Cache/PromptCache.h"

using namespace pv;

namespace UIPublic {

// The order decides when several flags are set: isTabChild wins over isTabAccord, that over isTab,
// and that over isMainUI. x and y count only when none is set.
static Point placeOf(const RedDotParams& params) {
  if (params.isTabChild) return {107, 45};
  if (params.isTabAccord) return {107, 55};
  if (params.isTab) return {107, 68};
  if (params.isMainUI) return {60, 60};
  return {params.x, params.y};
}

std::shared_ptr<PVUI::Sprite> createWarning() {
  return PVUI::newSprite({.src = ResManager::getRes(ResType::PUBLIC, "tips_redot")});
}

void markTab(Node& tab, bool isShown, Size inset) {
  static constexpr const char* NAME = "warning";
  // Finding the dot by name lets repeated calls reuse one picture instead of stacking new ones.
  Node::Ptr dot = tab.getChildByName(NAME);
  if (!dot && isShown) {
    dot = createWarning();
    dot->setName(NAME);
    // Set only on creation, so a later call with another inset does not move the dot. A tab of 100
    // by 50 with inset {12, 10} puts it at (88, 40).
    dot->setPosition(tab.getContentSize().width - inset.width, tab.getContentSize().height - inset.height);
    tab.addChild(dot, 1);
  }
  if (dot) dot->setVisible(isShown);
}

void RedDot::build() {
  setPosition(placeOf(params_));
  const auto hear = [this](const auto& prompt) {
    if (prompt.key != params_.key) return;
    // An event tells of one kind of prompt. One of the other kind may still be there.
    show(prompt.isShow || (params_.isCircleOrDot && Cache::promptCache().isPromptByKey(params_.key)));
  };
  OnStage::listen(*this, EventType::PUBLIC_RED_DOT, hear, 10);
  if (params_.isCircleOrDot) OnStage::listen(*this, EventType::PUBLIC_CIRCLE_EFFECT, hear, 10);
}

// With neither flag set, the dot keeps the look it had.
void RedDot::entered() {
  if (params_.isCircleOrDot)
    show(Cache::promptCache().isPromptByKey(params_.key));
  else if (params_.isDot)
    show(Cache::promptCache().isDotPromptByKey(params_.key));
}

void RedDot::show(bool isShow) {
  if (isShow && !picture_) {
    picture_ = createWarning();
    picture_->setName("red_dot");
    picture_->setScale(params_.isTabChild ? 0.8 : 1);
    addChild(picture_);
  }
  if (picture_) picture_->setVisible(isShow);
}

std::shared_ptr<RedDot> newRedDot(const RedDotParams& params) { return make<RedDot>(params); }

}  // namespace UIPublic
