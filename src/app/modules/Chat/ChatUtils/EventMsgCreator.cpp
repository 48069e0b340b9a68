/*
 * Writes the lines of the event channel about what the player gained or used. Each public function
 * joins an amount, a unit and a name, and `newNotice` puts the time and the verb before them. The
 * sign of the change only picks the verb; the amount is shown without it. Most words come from the
 * language table by id.
 */
#include "app/modules/Chat/ChatUtils/EventMsgCreator.h"

#include "app/common/Date.h"
#include "app/common/GameDefConfig.h"
#include "app/common/HtmlUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamedefine/server/Number.h"
#include "app/modules/Player/PlayerCache.h"

namespace EventMsgCreator {
namespace {

using namespace Proto::Public;
using Define::number;
using langReader::getString;

constexpr int POINTS = 100202;       // 点
constexpr int CAREER_WITH_WHIP = 8;  // its weapon is counted like a belt

/// A notice that says the time, "gained" or "used", and then `what`.
Notice newNotice(std::int64_t change, const std::string& what) {
  const std::string time = formatText("[%s]", createDate().asString("hh:mm:ss"));
  // Zero counts as gained. The item and money functions return nothing for zero before they get
  // here; the other two do not check.
  const std::string verb = getString(change >= 0 ? 103331 : 103332);  // gained, used
  return {.content = HtmlUtil::formatString(time, "#86b2da") + "  " + verb + what,
          .type = number(EChatType::EChatTypeEvent)};
}

std::string amountOf(std::int64_t change) {
  const std::string digits = std::to_string(change);
  // Cutting off the minus sign also works for the lowest 64-bit value, whose negation would
  // overflow.
  return change < 0 ? digits.substr(1) : digits;
}

std::string greenAmountOf(std::int64_t change) { return HtmlUtil::formatString(amountOf(change), "#a4da84"); }

int counterWordOf(const ItemData& item) {
  constexpr int anyThing = 105305;   // 个
  constexpr int longThing = 103073;  // 条
  // Only equipment has unit words of its own; the type is not read for anything else.
  if (item.getCategory() != number(ECategory::ECategoryEquip)) return anyThing;
  switch (static_cast<EEquip>(item.getType())) {
    using enum EEquip;
    case EEquipWeapon:
      return Cache::playerCache().getCareer() == CAREER_WITH_WHIP ? longThing : 103072;  // 把
    case EEquipShoulder:
    case EEquipClothes:
      return 103070;  // 件
    case EEquipBelt:
    case EEquipPants:
    case EEquipJewelry:
      return longThing;
    case EEquipShoes:
      return 103074;  // 双
    case EEquipRing:
      return 103075;  // 枚
    default:
      return anyThing;
  }
}

/// The name of a currency, after its unit word if it has one.
std::string currencyOf(EPriceUnit unit) {
  // Units that are counted in points get that word first, so 5 honour reads as 5, the points word
  // and then the honour word.
  switch (unit) {
    using enum EPriceUnit;
    case EPriceUnitGoldBind:
      return getString(108054);  // coins
    case EPriceUnitDiamond:
      return getString(108055);  // ingots
    case EPriceUnitDiamondBind:
      return getString(100203);  // bound ingots
    case EPriceUnitHonour:
      return getString(POINTS) + getString(100204);  // honour
    case EPriceUnitNimbus:
      return getString(POINTS) + getString(100206);  // aura
    case EPriceUnitCopyEnergy:
      return getString(POINTS) + getString(100208);  // stamina
    case EPriceUnitReputation:
      return getString(POINTS) + getString(100205);  // renown
    case EPriceUnitMagicCrystal:
      return getString(100207);  // crystals
    case EPriceUnitSoul:
      return getString(100212);  // souls
    default:
      return GameDefConfig::getUnitName(number(unit));
  }
}

}  // namespace

std::optional<Notice> createItemEventMsg(const ItemData& itemData, std::int64_t change) {
  if (change == 0) return std::nullopt;
  const std::string name =
      HtmlUtil::formatString(" " + itemData.getName(), GameDefConfig::getColor(itemData.getColor()));
  // For a change of -3 this joins "3", the unit word and the coloured name, after the verb for
  // used. The amount gets no colour here, unlike that of a currency.
  return newNotice(change, amountOf(change) + getString(counterWordOf(itemData)) + name);
}

std::optional<Notice> createMoneyMsg(EPriceUnit unit, std::int64_t change) {
  if (change == 0) return std::nullopt;
  return newNotice(change, greenAmountOf(change) + currencyOf(unit));
}

Notice createExperienceMsg(std::int64_t amount) {
  return newNotice(amount, greenAmountOf(amount) + getString(POINTS) + getString(105528));  // experience
}

Notice createGuildContribution(std::int64_t amount) {
  // Text 113182 already includes the points, so `POINTS` is not put before it as it is for
  // experience.
  return newNotice(amount, greenAmountOf(amount) + getString(113182));  // points of guild contribution
}

}  // namespace EventMsgCreator
