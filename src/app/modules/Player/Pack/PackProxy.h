#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "schema/binary/equip.h"

/// The half of `PlayerProxy` that sends the requests about the bag and the equipment. Changes come back as
/// messages, which `PackController` handles.
class PackProxy : public Proxy {
 public:
  // The main bag, unless a request names another
  void QueryItem(const EventType::PackQueryItem& args);
  void GetItemToBag(const EventType::TimeBag& args);
  void UseItem(const EventType::PackItemUse& args);
  void QuickUse(int itemId, int count);
  void BagMerge(const EventType::PackMerge& args);
  void BagSplit(const EventType::PackSplit& args);
  void DelItem(StackId uid);
  void SortBag();
  void EnlargeBag();
  void ItemConfigInfo(int itemId, int count);

  // Worn pieces
  void equipDress(const EventType::EquipmentTakeonEquip& params);
  void equipDischarge(const EventType::EquipdisTakeonEquipdis& params);
  using OnOutfit = pv::OwnedCallback<const Protos::ServerGetUserEquip&>;
  void playerEquipInfo(const EventType::EquipinfoPlayerInfo& params, const OnOutfit& onOutfit);
  void ReqRepairPlayerEquipent(const EventType::PackItemRepairEquip& args);

  // Gems and washed attributes
  void ReqSetGemForItem(const EventType::EquipmentInlay& args);
  void ReqChangeGemForItem(const EventType::EquipmentReplace& args);
  void ReqRemoveGemForItem(const EventType::EquipmentGemremove& args);
  void ReqRemoveOneGem(const EventType::EquipmentGemonceremove& args);
  void ReqUpdateGemForItem(const EventType::EquipmentGemquick& args);
  void ReqMixItems(const EventType::EquipmentCrafted& args);
  void ReqOpenEqBaptize();
  void ReqEqBaptize(const EventType::EquipmentWash& args);
  void ReqEqRefine(const EventType::EquipmentRefine& args);

  // Remote calls. With the setting `BAG_TEST` the first four send nothing; dressing and using then take the
  // items out of their slots locally.
  void itemDress(const EventType::PackItemDress& params);
  void itemMove(const EventType::PackMove& params);
  void slotOpen(const EventType::PackOpenSlot& params);
  void useOneKey(const EventType::PackOneKeyUse& params);
  void itemRecycle(const EventType::PackItemRecycle& params);
  void moveBag(const EventType::PackMoveBag& params);
  void getVipGiftLeftTimes(const EventType::PackItemVipLeftTimeRes& params);
  /// Claims the reward for a downloaded package. Success is raised as `RES_DOWNLOAD_REWARD_SUCCESS`.
  void getOrSetDownloadReward(int rewardID);

  // Remote calls of the god-hood and of offline hang-up
  void godShipUp(int type, pv::OwnedCallback<> onSuccess = {}, PackCallFailed onFailed = {});
  void setOfflineHookPoint(int id, pv::OwnedCallback<> onSuccess = {}, PackCallFailed onFailed = {});
  void findBackOfflineHookReward(pv::OwnedCallback<> onSuccess = {}, PackCallFailed onFailed = {});
  void stopPushOfflineHook();
};
