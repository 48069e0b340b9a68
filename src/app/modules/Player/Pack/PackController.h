#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "schema/binary/bag.h"
#include "schema/binary/equip.h"
#include "schema/binary/lifeskill.h"

class PackProxy;
namespace Proto::Game {
struct SIntType;
}

/// The half of `PlayerController` that handles the bag and the equipment. It passes the screens' requests to
/// the proxy, stores the server's messages in the caches, and then refreshes what shows them.
class PackController : public Controller {
 protected:
  void _onInit() override;

 private:
  void onInitBagItem(const Protos::ServerInitBagItem& page);
  void storePage(const Protos::ServerInitBagItem& page);
  void onAddBagItem(const Protos::ServerAddItem& added);
  void onDelItem(const Protos::ServerDelItem& deleted);
  void onItemCountChange(const Protos::ServerItemCountChange& change);
  void onItemInfoChange(const Protos::ServerItemInfoChange& change);
  void onItemProcessResult(const Protos::ServerNotifyItemProcessResult& result);
  void onCapacityChange(const Proto::Game::SIntType& capacity);

  void onTakeOnEquip(const Protos::ServerTakeOnEquip& worn);
  void askForOutfit(const EventType::EquipinfoPlayerInfo& request);
  void onUserEquip(const Protos::ServerGetUserEquip& worn);
  void storeOutfit(int character, const Protos::ServerGetUserEquip& worn);
  void onDelEquip(const Protos::ServerDelEquip& removed);
  void onEquipViewChanged();
  void onRepairEquip(const Protos::ServerRepRepairPlayerEquipment&);

  template <class Result>
  void onGemResult(const Result& result);
  template <class Result>
  void onWashResult(const Result&);
  void onMixResult(const Protos::ServerRspMixItems&);

  void onBagChanged();
  void refreshSkillBooks();

  pv::Timer bagRefresh_, bagArrival_;
};
