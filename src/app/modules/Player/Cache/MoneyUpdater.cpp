/*
 * Takes a pushed attribute, translates it to a currency unit and lets the player cache store the
 * balance, which also raises the balance events. The change that the cache returns then becomes a
 * tip and a chat message. Tips go out at once or, between holdMsg(true) and holdMsg(false), wait
 * in a list that belongs to the current role.
 */
#include "app/modules/Player/Cache/MoneyUpdater.h"

#include <optional>
#include <vector>

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/Cache.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/EventMsgCreator.h"
#include "schema/remote/gamedef.h"

namespace MoneyUpdater {
namespace {

using namespace EventType;
using EventDispatcher::dispatchEvent;
using Proto::Public::EEntityAttribute;
using Proto::Public::EPriceUnit;
using enum EPriceUnit;

struct State {
  // An empty list differs from an absent one: empty means that holding has begun and no tip has
  // come yet.
  std::optional<std::vector<std::string>> heldTips;  // absent while tips show at once
};

std::optional<std::vector<std::string>>& heldTips() { return Cache::ofRole<State>().heldTips; }

std::optional<EPriceUnit> unitOf(EEntityAttribute attribute) {
  using enum EEntityAttribute;
  switch (attribute) {
    case EAttributeGoldBind:
      return EPriceUnitGoldBind;
    case EAttributeDiamond:
      return EPriceUnitDiamond;
    case EAttributeDiamondBind:
      return EPriceUnitDiamondBind;
    case EAttributeHonour:
      return EPriceUnitHonour;
    case EAttributeMerit:
      return EPriceUnitMerit;
    case EAttributeReputation:
      return EPriceUnitReputation;
    case EAttributeNimbus:
      return EPriceUnitNimbus;
    case EAttributePetExp:
      return EPriceUnitPetExp;
    case EAttributeMagicCrystal:
      return EPriceUnitMagicCrystal;
    case EAttributeEquipCopyEnergy:
      return EPriceUnitCopyEnergy;
    case EAttributeSoul:
      return EPriceUnitSoul;
    case EAttributeArena:
      return EPriceUnitArena;
    case EAttributeCredit:
      return EPriceUnitCredit;
    // An empty result makes handle ignore the attribute.
    default:
      return std::nullopt;
  }
}

std::string tipText(EPriceUnit unit, std::int64_t change) {
  std::string name = GameDefConfig::getUnitName(Define::number(unit));
  if (unit == EPriceUnitCopyEnergy) name = langReader::getString(100202) + name;  // "points of"
  // The sign picks the wording and the number is shown without it: a change of -50 reads as 50
  // spent. A change of 0 does not get here, as handle returns before.
  return change > 0 ? langReader::getString(102038, change, name)                 // gained
                    : langReader::getString(102039, -change, name);               // spent
}

/// A running draw shows its own result.
bool isShownByActivity(EPriceUnit unit) {
  const ActivityCache& activities = Cache::activityCache();
  return (unit == EPriceUnitDiamondBind && activities.drawActionRunning) ||
         (unit == EPriceUnitDiamond && activities.rebateActionRunning);
}

}  // namespace

void handle(const Proto::Public::SAttributeUpdate& data, const std::string& codeName) {
  const auto unit = unitOf(data.attribute);
  if (!unit) return;
  // The balance is stored before any return below, so a login push still updates the cache
  // although it shows nothing.
  const std::int64_t change = Cache::playerCache().setMoney(*unit, data.value, codeName);
  if (change == 0 || codeName == "EUpdateCodeLogin") return;  // the balance of an earlier session is no gain
  // Holding comes before the activity check, so while tips are held even a change during a draw is
  // collected. The chat message below is not held back.
  if (heldTips())
    heldTips()->push_back(tipText(*unit, change));
  else if (!isShownByActivity(*unit))
    MsgManager::showGainGodsRollTipsMsg(tipText(*unit, change));
  dispatchEvent(CHAT_RECEIVE_MESSAGE, {EventMsgCreator::createMoneyMsg(*unit, change)});
}

void holdMsg(bool isHold) {
  if (isHold) {
    heldTips().emplace();
  } else if (const auto tips = std::exchange(heldTips(), std::nullopt)) {
    for (const std::string& tip : *tips) MsgManager::showGainGodsRollTipsMsg(tip);
  }
}

}  // namespace MoneyUpdater
