/*
 * Turns pushes from the server and events of the map and the windows into requests, changes of
 * MeditateCache and events for the interface. Pairing takes several steps: an invitation is listed
 * or agreed to at once, a later push sends the player to the partner, and another names the
 * partner and brings up the panel for two. The cache carries what one step leaves for the next.
 * Starting, pairing and ending meet in disposeMeditateChange, which sets the panel. The free
 * helpers keep the list of invitations and its icon in step.
 */
#include "app/modules/Meditate/MeditateController.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/queries/MapActivityQueries.h"
#include "app/gamebase/queries/VipQueries.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Meditate/MeditateCache.h"
#include "app/modules/Meditate/MeditateModule.h"
#include "app/modules/Meditate/MeditateProxy.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "schema/remote/command.h"

using namespace EventType;
using namespace Proto::Public;
using Cache::meditateCache;
using EventDispatcher::dispatchEvent;
using MeditateConfig::EMeditateModule;
using Self = MeditateController;

namespace {

bool isInBeach() { return featureQueries<MapActivityQueries>().getIsInBeach(); }

/// A player who is no VIP is shown the bonus of the first VIP level. `partner` is null for one who sits
/// alone.
MeditateState panelState(const SPublicMiniPlayer* partner) {
  using enum MeditateConfig::EMeditateState;
  // VIP level 0 with a partner gives ENoVipUnion and the bonus of level 1; level 3 alone gives
  // EVipNoUnion and the bonus of level 3. The kind of bonus also depends on the partner, and
  // VIP_ZAZEN_BONUS stands in when there is no value for the level.
  const int vipLevel = Cache::playerCache().getPlayerVip();
  const bool isVip = vipLevel > 0;
  MeditateState state{.meditateState = isVip ? EVipNoUnion : ENoVipNoUnion, .vipLevel = isVip ? vipLevel : 1};
  if (partner) {
    state.meditateState = isVip ? EVipUnion : ENoVipUnion;
    state.name = partner->name;
  }
  const auto bonusKind = partner ? EVipAddType::EVipAddTypeDazanExp : EVipAddType::EVipAddTypeZazenExp;
  state.vipAdd = featureQueries<VipQueries>()
                     .getVipValueByVipCode(static_cast<int>(bonusKind), state.vipLevel)
                     .value_or(Define::VIP_ZAZEN_BONUS);
  return state;
}

/// The status ends only with the server's word. Who walks, talks or fights has left his seat before.
bool isSeated() {
  // Each condition can fail while the status still says meditating, so the status alone does not
  // do. Without an own character on the map the answer is false.
  const auto king = Cache::mapCache().kingEntityData;
  return king && king->getModelStatus() == MapDefines::ModelStatus::REST && !king->remainMovingPoint() &&
         !Cache::mainUICache().isMapCovered();
}

void hideIcon() { dispatchEvent(TIP_ICON_HIDE, {.iconType = TipIconType::MEDITATE}); }

// The icon goes only when this very removal has emptied the list. A player who had not invited
// changes nothing.
void removeInvitation(const SEntityId& inviter) {
  if (!meditateCache().removeAskMeditateEntity(inviter)) return;
  if (meditateCache().getAskMeditateListData()->count() == 0) hideIcon();
}

void clearInvitations() {
  if (meditateCache().getAskMeditateListData()->count() == 0) return;
  meditateCache().clearAskMeditateEntity();
  hideIcon();
}

void openWindow(EMeditateModule kind) {
  // Has to be set before the module opens, because it tells which of the two windows is wanted.
  meditateCache().currentMoudle = kind;
  openModule(ModuleType::MEDITATE);
}

}  // namespace

std::shared_ptr<View> MeditateController::_initViewClass() { return pv::make<MeditateModule>(); }

Proxy* MeditateController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::MEDITATE); }

MeditateProxy& MeditateController::proxy() { return getProxy<MeditateProxy>(); }

// The events that open a window must be listened to here: in _onShow they would be heard only once
// a window was already open. Invitations, too, arrive and lapse without one.
void MeditateController::_onInit() {
  using enum Proto::Command::EPublicCommand;
  listen(ECmdPublicDoubleZazenInvite, &Self::meditateInvitePushDown);
  listen(ECmdPublicDoubleZazenToPlayerInfo, &Self::meditateDoublePushDown);
  listen(ECmdPublicDoubleZazenCanMove, &Self::meditateDoubleCanMovePushDown);
  listen(ZAZEN_START, &Self::startMeditate);
  listen(ZAZEN_END, &Self::endMeditate);
  listen(ZAZEN_STATUS_CHANGE, &Self::disposeMeditateChange);
  listen(MEDITATE_OPEN_INVITE_EVENT, &Self::openMeditateInvite);
  listen(MEDITATE_OPEN_ASK_EVENT, &Self::openMeditateAsk);
  forward<&MeditateProxy::sendReplyMeditate>(MEDITATE_REPLY_PLAYER_EVENT);
  listen(MEDITATE_RECORD_MOUNT_EVENT, &Self::recordMount);
  listen(MAP_REMOVE_ENTITY, &Self::forgetInvitationOf);
  listen(MAP_CLEAR_ALL, &Self::forgetInvitations);
}

// MAP_REMOVE_ENTITY gets a second listener here. The one from _onInit drops the invitation of the
// player who left, this one renews the list of those who can be invited.
void MeditateController::_onShow(const std::any&) {
  forward<&MeditateProxy::sendInviteMeditate>(MEDITATE_INVITE_PLAYER_EVENT);
  forward<&MeditateProxy::sendQuickInviteMeditate>(MEDITATE_QUICK_INVITE_EVENT);
  listen(MEDITATE_REJECT_ALL_EVENT, &Self::rejectAllMeditate);
  forward<&MeditateProxy::sendCanDoubleMeditate>(MEDITATE_CAN_DOUBLE_EVENT);
  listen(MAP_REMOVE_ENTITY, &Self::removeEntityUpdate);
}

// Start and end

void MeditateController::startMeditate() {
  // The flag waits for the callback instead of being set with the request, as recordMount relies
  // on it to tell a confirmed start.
  proxy().sendStartMeditate([] { meditateCache().isStartMeditate = true; });
}

// Nothing is sent directly. The request travels with the event as a callback, and
// isSendEndMeditate is set only when that runs, just before sending. The flag falls again in
// endMeditation, once the end is reported.
void MeditateController::endMeditate() {
  if (isInBeach()) return;
  const auto sendEnd = [this] {
    meditateCache().isSendEndMeditate = true;
    proxy().sendEndMeditate();
  };
  dispatchEvent(MAP_ASK_TO_BREAK_STATUS, {owned(sendEnd)});
}

void MeditateController::disposeMeditateChange(const ZazenStatusChange& change) {
  if (isInBeach()) return;
  // The cache is emptied last, so that whoever handles the two events during their dispatch still
  // finds the partner and the flags.
  if (change.isEnd) {
    dispatchEvent(MEDITATE_END_EXP_TIP_EVENT);
    dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {.visible = false});
    return meditateCache().endMeditation();
  }
  auto& partner = meditateCache().doubleMiniPlayer;
  if (!change.isDouble) partner.reset();    // the partner has stood up
  if (change.isDouble && !partner) return;  // the push of the partner comes here again
  // By now the partner is set exactly when the change is a double one, so the panel's look and the
  // message agree.
  const MeditateState state = panelState(partner ? &*partner : nullptr);
  // Meditating together; meditating.
  MsgManager::showGainGodsRollTipsMsg(langReader::getString(change.isDouble ? 116222 : 116221));
  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {.visible = true});
  dispatchEvent(MEDITATE_PANEL_UPDATE_EVENT,
                {.reason = MeditatePanelUpdateEvent::EStateUpdate, .state = state});
}

// Only ever raises the flag: a later event with mount 0 does not take it back, endMeditation does.
void MeditateController::recordMount(const MeditateRecordMountEvent& event) {
  if (event.mount != 0 && meditateCache().isStartMeditate) meditateCache().isResumeMount = true;
}

// Pairing

void MeditateController::meditateInvitePushDown(const SApplyZazen& apply) {
  if (isInBeach()) return;
  const SettingData& settings = Cache::settingCache().server;
  if (settings.autoAcceptZazenApply && isSeated() &&
      MeditateCache::judgePlayerState(apply.toEntityId, EMoveStatus::EMoveStatusZazen)) {
    // Noted by id so that meditateDoubleCanMovePushDown can tell this consent from one the player
    // gave by hand.
    meditateCache().acceptedUnasked.insert(apply.applyId);
    return proxy().sendCanDoubleMeditate(apply.applyId);
  }
  // Automatic consent that could not be given at once falls through to the list, even with
  // receiveZazenApply off. Only with both settings off is the invitation dropped.
  if (!settings.receiveZazenApply && !settings.autoAcceptZazenApply) return;
  meditateCache().addAskMeditateEntity(apply);
  dispatchEvent(TIP_ICON_BLINK, {.blink = true, .iconType = TipIconType::MEDITATE});
}

/// Nobody can pair up with an inviter who has gone, or whom the player has left behind.
void MeditateController::forgetInvitationOf(const MapRemoveEntity& removal) {
  // The cast gives null for a missing entity as well as for one that is no player, and both are
  // ignored.
  const auto* player = dynamic_cast<const PlayerEntityData*>(removal.entity.get());
  if (player) removeInvitation(player->getEntityId());
}

void MeditateController::forgetInvitations() { clearInvitations(); }

/// Also refuses the invitations that come before the answer.
void MeditateController::rejectAllMeditate() {
  proxy().sendRejectAllMeditate([] { clearInvitations(); });
}

// The erase comes first in the condition, so the id is used up whether or not the player is still
// seated. For an invitation accepted by hand it returns 0, and the player is sent off without the
// check of the seat.
void MeditateController::meditateDoubleCanMovePushDown(const SApplyZazen& apply) {
  if (isInBeach()) return;
  // The inviter waits, but nobody is called away from what he has begun since.
  if (meditateCache().acceptedUnasked.erase(apply.applyId) > 0 && !isSeated())
    return proxy().sendReplyMeditate(apply.applyId, EZazenResult::EZazenResultReject);
  const auto partner = Cache::mapCache().getEntityDataByEntityId(apply.toEntityId);
  if (!partner) return MsgManager::showRollTipsMsg(langReader::getString(116223));  // the partner is not here
  // Only the walk begins here. doubleMiniPlayer stays as it is until meditateDoublePushDown brings
  // the partner.
  dispatchEvent(MAP_GOTO_AND_ZAZEN, {.partner = partner, .applyId = apply.applyId});
}

// The partner must be stored before disposeMeditateChange is called, which returns early on a
// double change without one. Only this partner's invitation is removed; those of others stay open.
void MeditateController::meditateDoublePushDown(const SPublicMiniPlayer& partner) {
  if (isInBeach()) return;
  meditateCache().doubleMiniPlayer = partner;
  removeInvitation(partner.entityId);
  disposeMeditateChange({.isDouble = true});
}

// The windows

void MeditateController::openMeditateInvite() { openWindow(EMeditateModule::EInviteModule); }

// The icon goes as soon as the window opens, though the invitations stay listed until they are
// answered or lapse.
void MeditateController::openMeditateAsk() {
  openWindow(EMeditateModule::EAskModule);
  hideIcon();
}

// Fills the same list object again, so a window bound to it follows without being told.
void MeditateController::removeEntityUpdate(const MapRemoveEntity& removal) {
  if (removal.entity && removal.entity->getEntityType() == Define::EEntityType::enActor)
    meditateCache().updateCanMeditateListData();
}
