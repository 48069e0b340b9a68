/*
 * Builds the meditation window and turns what the player does in it into events. The cache decides
 * between the list of invitations and the list of players nearby, and both fill the same widget
 * through its parameters. Taps and check boxes come back as events to the listeners set up here,
 * which pass requests on or store a setting. Nothing here talks to the server directly.
 */
#include "app/modules/Meditate/MeditateModule.h"

#include "app/common/langReader.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/LayerManager.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Meditate/MeditateWidget.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Setting/SettingEvents.h"

using namespace EventType;
using Cache::meditateCache;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using MeditateConfig::EMeditateModule;

namespace {

/// An invitation that arrives while the list is open makes the icon blink, which would then lead to nothing.
void clearInvitations() {
  meditateCache().clearAskMeditateEntity();
  dispatchEvent(TIP_ICON_HIDE, {.iconType = TipIconType::MEDITATE});
}

MeditateWidget::Params askWindow() {
  return {.operateText = getString(116203),  // reject all
          .emptyText = getString(116230),    // nobody has invited you
          .listData = meditateCache().getAskMeditateListData(),
          .operateClick = [] {
            // The list is emptied right away, without waiting for an answer to the rejection.
            clearInvitations();
            dispatchEvent(MEDITATE_REJECT_ALL_EVENT);
          }};
}

MeditateWidget::Params inviteWindow() {
  return {.operateText = getString(116204),  // invite with one key
          .emptyText = getString(116231),    // nobody is near
          .listData = meditateCache().getCanMeditateListData(),
          .operateClick = [] { dispatchEvent(MEDITATE_QUICK_INVITE_EVENT); }};
}

}  // namespace

MeditateModule::MeditateModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr MeditateModule::_initRealView(const std::any&) {
  listen(MEDITATE_OPERATE_TYPE_EVENT, &MeditateModule::disposeOperateType);
  listen(MEDITATE_ACCEPT_TIP_EVENT, &MeditateModule::disposeAcceptTip);
  listen(MEDITATE_AUTO_AGREE_TIP_EVENT, &MeditateModule::disposeAutoAgreeTip);

  // Any mode other than EAskModule opens the window for inviting.
  auto params = meditateCache().currentMoudle == EMeditateModule::EAskModule ? askWindow() : inviteWindow();
  // The check boxes start from the `server` settings, whereas the handlers below write to `native`
  // and then ask for a save.
  params.isAcceptOtherInvite = Cache::settingCache().server.receiveZazenApply;
  params.isAutoAgreeInvite = Cache::settingCache().server.autoAcceptZazenApply;
  const auto root = pv::make<pv::Node>();
  root->addChild(pv::make<MeditateWidget>(std::move(params)));
  return root;
}

// The entry's type decides what a tap means. Inviting leaves the window open, so further players
// can be invited. Agreeing settles the matter: the other invitations are dropped and the window
// closes.
void MeditateModule::disposeOperateType(const MeditateOperateTypeEvent& event) {
  if (event.entry.type == EMeditateModule::EInviteModule)
    return dispatchEvent(MEDITATE_INVITE_PLAYER_EVENT, {event.entry.miniPlayer.entityId});
  dispatchEvent(MEDITATE_CAN_DOUBLE_EVENT, {event.entry.inviteId});
  clearInvitations();
  closeModule(ModuleType::MEDITATE);
}

void MeditateModule::disposeAcceptTip(const MeditateAcceptTipEvent& event) {
  // The value has to be stored before the event goes out, because the save request carries no
  // value of its own.
  Cache::settingCache().native.receiveZazenApply = event.selected;
  dispatchEvent(SETTING_SAVE_SETTING_REQ);
}

void MeditateModule::disposeAutoAgreeTip(const MeditateAutoAgreeTipEvent& event) {
  Cache::settingCache().native.autoAcceptZazenApply = event.selected;
  dispatchEvent(SETTING_SAVE_SETTING_REQ);
}
