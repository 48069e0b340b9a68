/*
 * Turns requests about the bag, worn pieces and gems into traffic to the server. `sendProto` sends
 * a binary message and leaves the answer to whoever listens for it, `ask` ties a reply to its
 * request, and `invoke` makes a remote call that can report success or failure to callbacks. The
 * caches are only read here, except for the note of who will wear a piece, which `offer` makes
 * before a request to put one on. With the `BAG_TEST` setting, some of the remote calls are
 * replaced by a simulated push or dropped.
 */
#include "app/modules/Player/Pack/PackProxy.h"

#include <algorithm>
#include <limits>

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/globalvar/Settings.h"
#include "app/modules/PackageDownload/PackageDownloadEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "engine/core/Log.h"
#include "schema/binary/equip.h"
#include "schema/binary/lifeskill.h"
#include "schema/remote/bag.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/item.h"
#include "schema/remote/player.h"
#include "schema/remote/role.h"

using namespace Proto::Game;
using namespace Protos;
using PimNetEngine::sendProto;

namespace {

/// Converts to the unsigned type of a message's field. It clamps, so that 65,537 is not sent as 1.
struct Clamped {
  std::int64_t value;

  // The field that is filled picks the type: 70,000 becomes 65,535 in a 16-bit field but stays
  // 70,000 in a 32-bit one, and negative values become 0. Signed fields do not satisfy the concept
  // and must be set directly.
  template <std::unsigned_integral Field>
  operator Field() const {
    // The largest value of the field must itself fit into `std::int64_t`, which holds for fields
    // of up to 32 bits.
    return static_cast<Field>(std::clamp<std::int64_t>(value, 0, std::numeric_limits<Field>::max()));
  }
};

// Keeps order and length, as a flag belongs to the attribute at the same place: true, false, true
// becomes 1, 0, 1.
std::vector<std::uint16_t> toFlags(const std::vector<bool>& locks) { return {locks.begin(), locks.end()}; }

/// Asks to put a piece on. The answer does not say who wears it, so until then no other character can ask for
/// the piece.
void offer(std::int64_t guid, int character, const auto& send) {
  // The note must exist before the message leaves, so that the handler of the answer finds the
  // wearer. If it is refused, another character's request for the piece is still open, and nothing
  // is sent.
  if (!Cache::packCache().rolePackCache.setWearer(guid, character)) return;
  send();
  // Without this the note would outlast the request and keep other characters from asking for the
  // piece. The guid is copied, as the callback may run after this function has returned.
  PimNetEngine::whenDealtWith([guid] { Cache::packCache().rolePackCache.forgetWearer(guid); });
}

/// Raises the push that the server would send after these amounts were used.
void simulateUse(int posType, const std::map<std::string, int>& amountByUid) {
  const PackBaseCache* cache = Cache::packCache().getPackCacheByPosType(posType);
  if (!cache) return pv::Log::line("bag test: there is no bag " + std::to_string(posType));
  SSeqPlayerItemUpdate message;
  for (const auto& [uid, amount] : amountByUid) {
    const ItemData* item = cache->getItemByUid(uid);
    // An unknown uid is skipped and logged; the other items are still used.
    if (!item) {
      pv::Log::line("bag test: there is no item " + uid);
      continue;
    }
    // The update has the delete type even if some items remain, because the cache goes by the
    // amount. The index can be read unchecked, since an item found in the cache has a slot.
    SPlayerItemUpdate update{.updateType = number(Define::EUpdateType::EUpdateTypeDel),
                             .fromPosType = item->getPosType(),
                             .posIndex = *item->getPosIndex(),
                             .playerItem = item->getData()};
    // Using 1 of 5 leaves 4, which fills the slot again; using all 5 leaves 0, which empties it.
    update.playerItem.itemAmount -= amount;
    message.playerItemUpdates.push_back(update);
  }
  // The updates are raised together after the loop, because handling them changes the cache and
  // pointers to its items last only until then. If no uid was found, there is no push.
  if (!message.playerItemUpdates.empty())
    EventDispatcher::dispatchEvent(Proto::Command::EGateCommand::ECmdGatePlayerItemUpdate, message);
}

}  // namespace

// The bag

void PackProxy::QueryItem(const EventType::PackQueryItem& args) {
  sendProto(ClientQueryItem{.type = Clamped{number(args.type)}});
}

void PackProxy::GetItemToBag(const EventType::TimeBag& args) {
  sendProto(ClientGetItemToBag{.type = Clamped{number(args.type)}});
}

void PackProxy::UseItem(const EventType::PackItemUse& args) {
  // Any amount up to 1, including 0, sends the message for a single use. The batch message has an
  // unsigned guid: the cast keeps all its bits, where `Clamped` would turn a negative one into 0.
  if (args.amount > 1)
    sendProto(
        ClientBatchUse{.guid = static_cast<std::uint64_t>(args.uid.guid), .count = Clamped{args.amount}});
  else
    sendProto(ClientUseItem{.guid = args.uid.guid});
}

void PackProxy::QuickUse(int itemId, int count) {
  // Only the id is clamped here; the count goes out as it is, with its sign.
  sendProto(ClientQuickUse{.id = Clamped{itemId}, .count = count});
}

void PackProxy::BagMerge(const EventType::PackMerge& args) {
  sendProto(ClientBagMerge{.srcSeries = args.srcSeries, .destSeries = args.destSeries});
}

void PackProxy::BagSplit(const EventType::PackSplit& args) {
  sendProto(ClientBagSplit{.guid = args.uid.guid, .count = Clamped{args.amount}});
}

void PackProxy::DelItem(StackId uid) { sendProto(ClientDelItem{.guid = uid.guid}); }

void PackProxy::SortBag() { sendProto(ClientSortBag{}); }

void PackProxy::EnlargeBag() { sendProto(ClientEnlargeBag{}); }

void PackProxy::ItemConfigInfo(int itemId, int count) {
  sendProto(ClientItemConfigInfo{.id = Clamped{itemId}, .count = Clamped{count}});
}

// Worn pieces

void PackProxy::equipDress(const EventType::EquipmentTakeonEquip& params) {
  // Capturing by reference works because `offer` calls `send` before it returns, or not at all.
  offer(params.guid, params.id,
        [&] { sendProto(ClientTakeOnEquip{.guid = params.guid, .id = Clamped{params.id}}); });
}

// No wearer is noted for taking a piece off, so this does not go through `offer`.
void PackProxy::equipDischarge(const EventType::EquipdisTakeonEquipdis& params) {
  sendProto(ClientTakeOffEquip{.guid = params.guid, .id = Clamped{params.id}});
}

void PackProxy::playerEquipInfo(const EventType::EquipinfoPlayerInfo& params, const OnOutfit& onOutfit) {
  // `ask` brings this reply to `onOutfit`, whose caller remembers which character it asked for. An
  // outfit that comes unasked reaches `PackController::onUserEquip` instead.
  ask<ServerGetUserEquip>(ClientGetUserEquip{.id = Clamped{params.id}}, onOutfit);
}

void PackProxy::ReqRepairPlayerEquipent(const EventType::PackItemRepairEquip& args) {
  sendProto(ClientReqRepairPlayerEquipent{.part = Clamped{number(args.part)}, .id = Clamped{args.id}});
}

// Gems and washed attributes

void PackProxy::ReqSetGemForItem(const EventType::EquipmentInlay& args) {
  sendProto(ClientReqSetGemForItem{
      .eqGuid = args.eqGuid, .gemItemId = Clamped{args.gemItemId}, .pos = Clamped{args.pos}});
}

void PackProxy::ReqChangeGemForItem(const EventType::EquipmentReplace& args) {
  // Designated initializers must follow the order of the struct's fields, and this message has
  // `pos` before `gemItemId`, unlike the one for setting a gem.
  sendProto(ClientReqChangeGemForItem{
      .eqGuid = args.eqGuid, .pos = Clamped{args.pos}, .gemItemId = Clamped{args.gemItemId}});
}

void PackProxy::ReqRemoveGemForItem(const EventType::EquipmentGemremove& args) {
  sendProto(ClientReqRemoveGemForItem{.eqGuid = args.eqGuid});
}

void PackProxy::ReqRemoveOneGem(const EventType::EquipmentGemonceremove& args) {
  sendProto(ClientReqRemoveOneGem{.eqGuid = args.eqGuid, .pos = Clamped{args.pos}});
}

void PackProxy::ReqUpdateGemForItem(const EventType::EquipmentGemquick& args) {
  // The hole alone tells which gem is raised, so no item id is sent.
  sendProto(ClientReqUpdateGemForItem{.eqGuid = args.eqGuid, .pos = Clamped{args.pos}});
}

void PackProxy::ReqMixItems(const EventType::EquipmentCrafted& args) {
  // The limit has 64 bits in the event. One that is too large for the field is sent as the field's
  // largest value.
  sendProto(ClientReqMixItems{.itemId = Clamped{args.itemId}, .maxCnt = Clamped{args.maxCnt}});
}

void PackProxy::ReqOpenEqBaptize() { sendProto(ClientReqOpenEqBaptize{}); }

void PackProxy::ReqEqBaptize(const EventType::EquipmentWash& args) {
  sendProto(ClientReqEqBaptize{.eqGuid = args.eqGuid, .locklist = toFlags(args.locklist)});
}

void PackProxy::ReqEqRefine(const EventType::EquipmentRefine& args) {
  // The flags are converted as for a wash but mean something else: there 1 keeps an attribute,
  // here it raises one.
  sendProto(ClientReqEqRefine{
      .eqGuid = args.eqGuid, .count = Clamped{args.count}, .locklist = toFlags(args.locklist)});
}

// Remote calls

void PackProxy::itemDress(const EventType::PackItemDress& params) {
  const ItemData& item = params.itemData;
  // In the test mode, putting a piece on counts as using one up, and neither callback is called.
  if (settings().BAG_TEST) return simulateUse(item.getPosType(), {{item.getUid(), 1}});
  // The remote call names the piece by its uid, the note by its guid. `StackId` reads the number
  // from the text, so the uid 1234 gives the guid 1234, and a text that does not start with a
  // number gives 0.
  offer(StackId(item.getUid()).guid, PackRoleCache::PLAYER, [&] {
    invoke(IRoleProxy::dress{.uid = item.getUid(), .rolePosIndex = item.toDressPos()},
           {.onSuccess = params.onSuccess, .onFailed = params.onFailed});
  });
}

void PackProxy::itemMove(const EventType::PackMove& params) {
  // In the test mode the move is dropped, and neither callback is called.
  if (settings().BAG_TEST) return;
  invoke(IBagProxy::move{.uid = params.uid,
                         .fromPosType = params.fromPosType,
                         .fromPosIndex = params.fromPosIndex,
                         .toPosType = params.toPosType,
                         .toPosIndex = params.toPosIndex},
         {.onSuccess = params.onSuccess, .onFailed = params.onFailed});
}

void PackProxy::slotOpen(const EventType::PackOpenSlot& params) {
  if (settings().BAG_TEST) return;
  invoke(IBagProxy::addBagCapacity{.posType = params.posType, .amount = params.amount},
         {.onSuccess = params.onSuccess, .onFailed = params.onFailed});
}

void PackProxy::useOneKey(const EventType::PackOneKeyUse& params) {
  // The test mode takes the amounts from the main bag, whatever bag the items were picked in.
  if (settings().BAG_TEST) return simulateUse(PackPos::BAG, params.items);
  invoke(IBagProxy::useOnOneKey{.items = params.items},
         {.onSuccess = params.onSuccess, .onFailed = params.onFailed});
}

void PackProxy::itemRecycle(const EventType::PackItemRecycle& params) {
  // Does not look at `BAG_TEST`, so it is sent in the test mode too. Without callbacks, the sender
  // is not told the outcome.
  invoke(IBagProxy::recycle{.uid = params.uid});
}

void PackProxy::moveBag(const EventType::PackMoveBag& params) {
  invoke(IBagProxy::moveBag{.fromPosType = params.from, .toPosType = params.to, .mapUid = params.mapUid},
         {.onSuccess = params.onSuccess, .onFailed = params.onFailed});
}

void PackProxy::getVipGiftLeftTimes(const EventType::PackItemVipLeftTimeRes& params) {
  using Call = IItemProxy::getVipGiftLeftTimes;
  // The callback is copied as `done`, because `params` may be gone when the answer comes. It
  // unpacks the results, so the screen receives just the number.
  invoke(Call{.itemCode = params.itemCode},
         {.onSuccess =
              owned([done = params.onSuccess](const Call::Results& results) { done(results.leftTimes); }),
          .onFailed = params.onFailed,
          .isSilent = true});
}

void PackProxy::getOrSetDownloadReward(int rewardID) {
  using Call = IPlayerProxy::getOrSetDownloadReward;
  // The event is raised only after success and carries the id that was asked for, kept by copy
  // until then.
  invoke(Call{.getOrSet = rewardID}, {.onSuccess = owned([rewardID](const Call::Results&) {
                                        EventDispatcher::dispatchEvent(EventType::RES_DOWNLOAD_REWARD_SUCCESS,
                                                                       {.rewardId = rewardID});
                                      })});
}

void PackProxy::godShipUp(int type, pv::OwnedCallback<> onSuccess, PackCallFailed onFailed) {
  using Call = IRoleProxy::upgradeGodHood;
  // The wrapper drops the results of the call, as `onSuccess` takes no arguments; a failure is
  // passed on unchanged.
  invoke(Call{.godHoodId = type},
         {.onSuccess = owned([onSuccess](const Call::Results&) { onSuccess(); }), .onFailed = onFailed});
}

void PackProxy::setOfflineHookPoint(int id, pv::OwnedCallback<> onSuccess, PackCallFailed onFailed) {
  invoke(IPlayerProxy::setOfflineHookPoint{.id = id}, {.onSuccess = onSuccess, .onFailed = onFailed});
}

void PackProxy::findBackOfflineHookReward(pv::OwnedCallback<> onSuccess, PackCallFailed onFailed) {
  invoke(IPlayerProxy::findBackOfflineHookReward{}, {.onSuccess = onSuccess, .onFailed = onFailed});
}

// No callbacks are given, so the caller does not learn whether the push was really turned off.
void PackProxy::stopPushOfflineHook() { invoke(IPlayerProxy::setPush{.push = false}); }
