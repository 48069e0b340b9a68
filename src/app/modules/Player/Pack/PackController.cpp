/*
 * Connects the screens, the server and the caches for the bag and the worn pieces. Most screen
 * requests go straight to `PackProxy`; server messages reach handlers that first write to a cache,
 * if there is something to store, and then announce the change or refresh a window. Messages with
 * a bag type are sorted by it: the main bag goes to the live bag, the fish bag to the hand art
 * cache and the temporary bag to the auto fight cache. Two timers join the costly refreshes of one
 * frame into one.
 */
#include "app/modules/Player/Pack/PackController.h"

#include <algorithm>

#include "app/managers/SoundManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/HandArt/HandArtCache.h"
#include "app/modules/Player/Cache/PackUpdater.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackProxy.h"
#include "app/modules/Player/Pack/RoleEquipPropertyView.h"
#include "app/modules/Player/PlayerModule.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Skill/SkillCache.h"
#include "config/Consts.h"
#include "engine/core/Log.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using namespace Protos;
using Define::EBagType;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int GAIN_SOUND = 104102;
constexpr int SUCCESS = 1;  // `ret` of the equipment system

PackRoleCache& liveBag() { return Cache::packCache().rolePackCache; }

// Works for any message with a `type` field. A number that is no known bag type passes the cast
// and then simply matches none of the handlers' tests.
EBagType bagOf(const auto& message) { return static_cast<EBagType>(message.type); }

void announce(int posType, PackUpdateType type) {
  dispatchEvent(EventType::PACK_INFO, {.posType = posType, .type = type});
}

void checkGuide(const CommEquipData& stack) {
  dispatchEvent(EventType::GAME_GUIDE_CHECK,
                {.type = Define::GAME_GUIDE_TRIGGER_TYPE::GET_ITEM, .id = stack.baseData.wItemId});
}

}  // namespace

void PackController::_onInit() {
  using namespace EventType;
  using Self = PackController;

  forward<&PackProxy::QueryItem>(PACK_QUERY_ITEM);
  forward<&PackProxy::GetItemToBag>(TIME_BAG);
  forward<&PackProxy::UseItem>(PACK_ITEM_USE);
  forward<&PackProxy::BagMerge>(PACK_MERGE);
  forward<&PackProxy::BagSplit>(PACK_SPLIT);
  forward<&PackProxy::itemDress>(PACK_ITEM_DRESS);
  forward<&PackProxy::itemMove>(PACK_MOVE);
  forward<&PackProxy::slotOpen>(PACK_OPEN_SLOT);
  forward<&PackProxy::useOneKey>(PACK_ONE_KEY_USE);
  forward<&PackProxy::moveBag>(PACK_MOVE_BAG);
  forward<&PackProxy::itemRecycle>(PACK_ITEM_RECYCLE);
  forward<&PackProxy::getVipGiftLeftTimes>(PACK_ITEM_VIP_LEFT_TIME_RES);
  listen(&Self::onInitBagItem);
  listen(&Self::onAddBagItem);
  listen(&Self::onDelItem);
  listen(&Self::onItemCountChange);
  listen(&Self::onItemInfoChange);
  listen(&Self::onItemProcessResult);
  // The capacity arrives as a plain `SIntType`, which does not say what it counts, so the command
  // has to be named here.
  listen(Proto::Command::EGateCommand::ECmdGateBagCapacityChange, &Self::onCapacityChange);

  forward<&PackProxy::equipDress>(EQUIPMENT_TAKEON_EQUIP);
  forward<&PackProxy::equipDischarge>(EQUIPDIS_TAKEON_EQUIPDIS);
  // This request takes a detour through the controller, because its id is needed again when the
  // reply is stored.
  listen(EQUIPINFO_PLAYER_INFO, &Self::askForOutfit);
  forward<&PackProxy::ReqRepairPlayerEquipent>(PACK_ITEM_REPAIR_EQUIP);
  listen(&Self::onTakeOnEquip);
  listen(&Self::onUserEquip);
  listen(&Self::onDelEquip);
  listen(&Self::onRepairEquip);
  listen(EQUIPVIEW_UPDATA_EQUIPVIEW, &Self::onEquipViewChanged);

  forward<&PackProxy::ReqSetGemForItem>(EQUIPMENT_INLAY);
  forward<&PackProxy::ReqChangeGemForItem>(EQUIPMENT_REPLACE);
  forward<&PackProxy::ReqUpdateGemForItem>(EQUIPMENT_GEMQUICK);
  forward<&PackProxy::ReqRemoveGemForItem>(EQUIPMENT_GEMREMOVE);
  forward<&PackProxy::ReqRemoveOneGem>(EQUIPMENT_GEMONCEREMOVE);
  forward<&PackProxy::ReqMixItems>(EQUIPMENT_CRAFTED);
  forward<&PackProxy::ReqEqBaptize>(EQUIPMENT_WASH);
  forward<&PackProxy::ReqEqRefine>(EQUIPMENT_REFINE);
  // One handler serves five gem messages; each instance is registered for its own message type.
  listen(&Self::onGemResult<ServerRspSetGemForItem>);
  listen(&Self::onGemResult<ServerRspChangeGemForItem>);
  listen(&Self::onGemResult<ServerRspUpdateGemForItem>);
  listen(&Self::onGemResult<ServerRspRemoveGemForItem>);
  listen(&Self::onGemResult<ServerRspRemoveOneGem>);
  listen(&Self::onMixResult);
  listen(&Self::onWashResult<ServerRspEqBaptize>);
  listen(&Self::onWashResult<ServerRspEqRefine>);
}

// The bags

void PackController::onInitBagItem(const ServerInitBagItem& page) {
  // The type matches at most one of these tests, so a page lands in one store or in none. The
  // guide check below runs in either case.
  if (bagOf(page) == EBagType::ipBag) storePage(page);
  if (bagOf(page) == EBagType::ipFish) Cache::handArtCache().initFishBag(page.userItem_list);
  if (bagOf(page) == EBagType::ipTemp) Cache::autoFightCache().initTimeBag(page.userItem_list, page.startIdx);
  for (const CommEquipData& stack : page.userItem_list) checkGuide(stack);
}

void PackController::storePage(const ServerInitBagItem& page) {
  liveBag().setSbag(page);
  // Only the first page has the start index 0. Of pages that start at 0, 50 and 100, the worn
  // pieces are announced for the first alone.
  if (page.startIdx == 0) announce(PackPos::ROLE, PackUpdateType::ALL);
  onBagChanged();
  // Listeners read the whole bag, so the pages of one frame are announced together.
  if (bagArrival_.isRunning()) return;
  // By the next frame the pages that came in this one are all stored. A page that arrives after
  // the callback has run starts the timer again, so a bag spread over several frames is announced
  // more than once.
  bagArrival_ = onNextFrame([] {
    announce(PackPos::BAG, PackUpdateType::ALL);
    PackUpdater::handleBagInited(PackPos::BAG);
  });
}

void PackController::onAddBagItem(const ServerAddItem& added) {
  SoundManager::playSound(GAIN_SOUND);
  if (bagOf(added) == EBagType::ipBag) {
    // The cache returns no record for a stack that it does not take. Then nothing has changed, and
    // the skip is only logged.
    if (const auto record = liveBag().addItemUpdataList(added.userItem)) {
      if (!liveBag().getAddItemIsNew(record->guid)) dispatchEvent(EventType::PACK_NEW_ITEM);
      announce(PackPos::BAG, PackUpdateType::ITEM);
      onBagChanged();
      refreshSkillBooks();
    } else {
      pv::Log::line("skipped a stack of the item " + std::to_string(added.userItem.baseData.wItemId));
    }
  }
  if (bagOf(added) == EBagType::ipFish) Cache::handArtCache().addFishBagItem(added.userItem);
  if (bagOf(added) == EBagType::ipTemp) Cache::autoFightCache().addTimeBagItem(added.userItem);
  // Runs for every bag type, and also for a stack that the live bag skipped.
  checkGuide(added.userItem);
}

void PackController::onDelItem(const ServerDelItem& deleted) {
  if (bagOf(deleted) == EBagType::ipFish) Cache::handArtCache().deleteFishBagItem(deleted.guid);
  if (bagOf(deleted) == EBagType::ipTemp) Cache::autoFightCache().deleteTimeBag(deleted.guid);
  if (bagOf(deleted) != EBagType::ipBag) return;
  // The record must go before the announcement, because listeners read the bag from the cache when
  // they are told.
  liveBag().DeleteItemDataByGuid(deleted.guid);
  announce(PackPos::BAG, PackUpdateType::ITEM);
  onBagChanged();
  refreshSkillBooks();
}

void PackController::onItemCountChange(const ServerItemCountChange& change) {
  if (bagOf(change) == EBagType::ipFish)
    Cache::handArtCache().setFishBagItemNumChange(change.guid, change.count);
  if (bagOf(change) == EBagType::ipTemp)
    Cache::autoFightCache().setTimeBagItemNumChange(change.guid, change.count);
  if (bagOf(change) != EBagType::ipBag) return;
  liveBag().changeItemNum(change.guid, change.count);
  announce(PackPos::BAG, PackUpdateType::ITEM);
  onBagChanged();
  refreshSkillBooks();
}

// Only the main bag counts here. The hero's equipment is redrawn after the record is stored, and
// only if the live bag answers for that guid.
void PackController::onItemInfoChange(const ServerItemInfoChange& change) {
  if (bagOf(change) != EBagType::ipBag) return;
  liveBag().setOpenBag(change.userEquip);
  if (liveBag().getItemBoolByGuid(change.userEquip.baseData.guid)) PVUI::updataHeroEquip();  // its gem mark
}

// These are the same two deletions as in `onDelItem`, but with the result and the move type, so
// that the caches can tell a processed item from a plain removal.
void PackController::onItemProcessResult(const ServerNotifyItemProcessResult& processed) {
  if (bagOf(processed) == EBagType::ipFish)
    Cache::handArtCache().deleteFishBagItem(processed.guid, processed.result, processed.moveType);
  if (bagOf(processed) == EBagType::ipTemp)
    Cache::autoFightCache().deleteTimeBag(processed.guid, processed.result, processed.moveType);
}

// The size goes to the slot view, not to the live bag. Since `setCapacity` never shrinks, a value
// of 80 leaves 100 slots at 100, though the size is still announced.
void PackController::onCapacityChange(const Proto::Game::SIntType& capacity) {
  Cache::packCache().backPackCache.setCapacity(capacity.value);
  announce(PackPos::BAG, PackUpdateType::SIZE);
}

void PackController::onBagChanged() {
  // Many changes may come at once, and each fills the pages anew.
  if (bagRefresh_.isRunning()) return;
  // The window is looked up when the frame comes, not when the bag changes, as it may have been
  // opened or closed in between. Without a window there is nothing to do.
  bagRefresh_ = onNextFrame([] {
    if (auto* window = PlayerModule::shown()) window->updataCreatorNode();
  });
}

// Runs at once on each change, unlike `onBagChanged`, and does nothing unless the skill cache
// reports a book view.
void PackController::refreshSkillBooks() {
  if (Cache::skillCache().getBookView()) refreshView(UIMap::SKILL_STUDY_VIEW);
}

// Worn pieces

void PackController::onTakeOnEquip(const ServerTakeOnEquip& worn) {
  // The answer does not say who wears the piece. `PackProxy` noted that before it sent the request
  // and drops the note once the answer is dealt with, so the cache must be updated right here and
  // not a frame later.
  liveBag().setEquipDataByGuid(worn.guid);
  announce(PackPos::ROLE, PackUpdateType::ITEM);
  PVUI::updataHeroEquip();
}

void PackController::askForOutfit(const EventType::EquipinfoPlayerInfo& request) {
  // The id is copied into the callback, because `request` is a reference that need not outlive
  // this call.
  getProxy<PackProxy>().playerEquipInfo(
      request, owned([this, id = request.id](const auto& reply) { storeOutfit(id, reply); }));
}

/// Stores what the player wears, which comes unasked at the entry.
void PackController::onUserEquip(const ServerGetUserEquip& worn) { storeOutfit(PackRoleCache::PLAYER, worn); }

// Serves both the outfit that was asked for and the one that comes unasked. A knight's outfit is
// stored and the view redrawn, but only the player's raises the events for worn pieces.
void PackController::storeOutfit(int character, const ServerGetUserEquip& worn) {
  liveBag().setEquipData(character, worn.userEquipList);
  if (character == PackRoleCache::PLAYER) {
    announce(PackPos::ROLE, PackUpdateType::ALL);
    PackUpdater::handleBagInited(PackPos::ROLE);
  }
  PVUI::updataHeroEquip();
}

void PackController::onDelEquip(const ServerDelEquip& removed) {
  liveBag().deleteEquipDataByGuid(removed.guid);
  announce(PackPos::ROLE, PackUpdateType::ITEM);
  // This controller listens to the event itself: `onEquipViewChanged` then redraws the hero, so no
  // direct call is needed here.
  dispatchEvent(EventType::EQUIPVIEW_UPDATA_EQUIPVIEW);
}

void PackController::onEquipViewChanged() { PVUI::updataHeroEquip(); }

// The message only serves as a signal, and its content is not read. Without an open panel nothing
// happens.
void PackController::onRepairEquip(const ServerRepRepairPlayerEquipment&) {
  if (auto* panel = PVUI::getRoleProperty()) panel->updateRepair();
}

// Gems and washed attributes. The new values have come before, as changes of the bag.

template <class Result>
void PackController::onGemResult(const Result& result) {
  // Any other `ret` leaves the view as it is.
  if (result.ret == SUCCESS) refreshView(UIMap::EQUIP_INLAY);
}

// The message is not read, so the view is refreshed whatever the result was.
template <class Result>
void PackController::onWashResult(const Result&) {
  refreshView(UIMap::EQUIP_WASH);
}

void PackController::onMixResult(const ServerRspMixItems&) {
  refreshView(UIMap::EQUIP_GEMCOMPOSITION);
  onBagChanged();
}
