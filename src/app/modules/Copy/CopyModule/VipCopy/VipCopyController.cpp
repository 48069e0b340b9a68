/*
 * Turns the server's message about a beaten boss into a result panel while the VIP dungeon is
 * shown. The message's str1 travels as reward text through a wait for the fight or talk to end,
 * and then into the panel. The window layer holds the panel; the controller keeps a weak pointer,
 * enough to remove it on hiding or before a newer one.
 */
#include "app/modules/Copy/CopyModule/VipCopy/VipCopyController.h"

#include "app/managers/LayerManager.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyController.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/Copy/CopyModule/VipCopy/VipBossResultView.h"
#include "schema/remote/command.h"

static constexpr auto KIND = Define::ECopyType::ECopyVipCopy;

void VipCopyController::_onShow(const std::any&) {
  listen(Proto::Command::EPublicCommand::ECmdPublicCopyMsg, &VipCopyController::onBossBeaten);
}

void VipCopyController::_onHide() {
  removeResult();
  EventDispatcher::dispatchEvent(EventType::SHOW_COPY_ENTRANCE, {.copyType = KIND, .isShow = true});
}

void VipCopyController::onBossBeaten(const Proto::Public::SCopyMsgInfo& message) {
  CopyController::get().afterFightOrTalk([this, rewards = message.str1] {
    // The player may have left during the wait, so the place is checked when the callback runs,
    // not when the message comes.
    if (!Cache::copyCache().isInCopy({KIND})) return;
    removeResult();
    const auto panel = pv::make<VipBossResultView>(rewards);
    result_ = panel;
    LayerManager::add2WindowLayer(panel);
  });
}

void VipCopyController::removeResult() {
  if (const auto panel = result_.lock()) panel->removeFromParent();
}
