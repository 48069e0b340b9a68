/*
 * Shows a default alert for a full bag, one at a time, and on yes dispatches the event that opens
 * the player view at the bag.
 */
#include "app/modules/Player/Pack/FullBagAlertView.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/AlertManager.h"
#include "app/modules/Player/PlayerEvents.h"
#include "engine/core/Runtime.h"

namespace {

struct ShownAlert {
  std::weak_ptr<Alert::Dialog> dialog;
};

}  // namespace

void FullBagAlertView::show() {
  auto& dialog = pv::moduleState<ShownAlert>().dialog;
  // An alert that is gone fails the lock, and one that still exists but no longer runs is replaced
  // too.
  if (const auto shown = dialog.lock(); shown && shown->isRunning()) return;
  dialog =
      AlertManager::showDefault({.contentText = langReader::getString(102049),  // the bag is full
                                 .yesText = langReader::getString(102048),      // open the bag
                                 .onYes = [] {
                                   EventDispatcher::dispatchEvent(EventType::PLAYER_OPEN_VIEW,
                                                                  {.index = EventType::PlayerOpenView::BAG});
                                 }});
}
