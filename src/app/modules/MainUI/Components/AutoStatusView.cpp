/*
 * Picks the words for what the player is doing automatically and shows them in one animated
 * sprite. Events for the hang-up type and for the start and end of a run lead to `refresh`, which
 * reads the caches afresh and passes a status to `show`. No status is stored; the sprite's name
 * tells which animation is loaded.
 */
#include "app/modules/MainUI/Components/AutoStatusView.h"

#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Meditate/MeditateCache.h"
#include "engine/scene/Scene.h"

using namespace pv;

// Judged by the distance still to go, against a separate threshold inside copies. Without the
// player's own entity the answer is false.
static bool isOnLongPath() {
  using namespace MapDefines::ConstVars;
  const auto& king = Cache::mapCache().kingEntityData;
  const double threshold =
      Cache::copyCache().isInCopy() ? SHOW_AUTO_RUN_MIN_DIS_IN_COPY : SHOW_AUTO_RUN_MIN_DIS;
  return king && king->getLeftMovingDistance() > threshold;
}

void AutoStatusView::setUp() {
  setName("autoStatus");
  setPositionX(winSize().width / 2);
  words_ = PVUI::newSpxSprite({.src = ResManager::getRes(ResType::FIGHT, "zdgjz")});
  words_->setVisible(false);
  addChild(words_);

  const auto onChange = [this] { refresh(); };
  OnStage::listen(*this, EventType::AUTO_FIGHT_HANGUP_TYPE_CHANGED, onChange);
  OnStage::listen(*this, EventType::MAP_KING_RUN_BEGIN, onChange);
  OnStage::listen(*this, EventType::MAP_KING_RUN_END, onChange);
  OnStage::listen(*this, EventType::AUTO_HUANGUP_FORCE_VISIBLE_EVENT,
                  [this](const EventType::AutoHuangupForceVisibleEvent& event) {
                    if (event.visible)  // a side panel has appeared
                      show(Status::none);
                    else
                      refresh();
                  });
}

void AutoStatusView::refresh() {
  // While meditating or with `getIsHangupGain` set, the words stay as they are; they are not
  // hidden.
  if (Cache::meditateCache().isStartMeditate || Cache::autoFightCache().getIsHangupGain()) return;
  const HangupType hangup = Cache::autoFightCache().getHangupType();
  // The order of the checks is the priority: a daily task hides the words even on a long walk, and
  // walking wins over fighting. Other tasks show words only for walking.
  const bool hasOwnPanel = hangup == HangupType::TASK && featureQueries<MainUIQueries>().isDailyTaskHangup();
  if (hasOwnPanel) return show(Status::none);
  if (isOnLongPath()) return show(Status::walking);
  show(hangup == HangupType::NO_HANGUP || hangup == HangupType::TASK ? Status::none : Status::fighting);
}

void AutoStatusView::show(Status status) {
  words_->setVisible(status != Status::none);
  // `none` shares the key of fighting, so after walking it also loads the fighting animation,
  // though hidden.
  const char* key = status == Status::walking ? "zdxlz" : "zdgjz";
  if (words_->getName() == key) return;  // a new source would restart the animation
  words_->setName(key);
  words_->setSource(ResManager::getRes(ResType::FIGHT, key));
}
