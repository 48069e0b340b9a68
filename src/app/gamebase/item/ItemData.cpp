/*
 * Joins a server record with its table row and its decoded extras, and derives from them what the
 * game shows and allows for an item. Setting a record looks up the row at once, while the extras
 * are decoded at the first request and then kept. Component equipment takes its colour, stage and
 * stars from the extras, other items take their quality from the row. Names, keys, stage marks and
 * tooltips build on these getters, so a change to one of them reaches them all.
 */
#include "app/gamebase/item/ItemData.h"

#include <algorithm>
#include <climits>

#include "app/common/Date.h"
#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/pvui/Style.h"
#include "app/gamebase/queries/ComponentEquipQueries.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/gamedefine/server/Number.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "config/GiftBags.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/magicwaredef.h"

using namespace Proto::Public;
using Define::number;
using ItemsUtil::is;

namespace {

// Keys of the extras
constexpr std::string_view stageKey = "je_ln";  // from 0
constexpr std::string_view colorKey = "je_sln";
constexpr std::string_view starKey = "je_sn";

constexpr int white = 1, blue = 3, gold = 7;  // qualities
constexpr std::int64_t secondsADay = 86400;
// Lies below the largest 32-bit `int`, so a number that passes this bound can be cast.
constexpr double largestExtra = 1e9;

using enum EDressPos;
constexpr std::pair<EEquip, EDressPos> equipPlaces[] = {
    {EEquip::EEquipWeapon, EDressPosWeapon},
    {EEquip::EEquipHelmet, EDressPosHelmet},
    {EEquip::EEquipShoulder, EDressPosShoulder},
    {EEquip::EEquipClothes, EDressPosClothes},
    {EEquip::EEquipWristlet, EDressPosWristlet},
    {EEquip::EEquipGloves, EDressPosGloves},
    {EEquip::EEquipBelt, EDressPosBelt},
    {EEquip::EEquipPants, EDressPosPants},
    {EEquip::EEquipShoes, EDressPosShoes},
    {EEquip::EEquipRing, EDressPosRing1},
    {EEquip::EEquipJewelry, EDressPosJewelry1},
    {EEquip::EEquipFashion, EDressPosFashion},
    {EEquip::EEquipHeartLock, EDressPosHeartLock},
    {EEquip::EEquipWing, EDressPosWing},
    {EEquip::EEquipFashionWeapon, EDressPosFashionWeapon},
    {EEquip::EEquipFashionTrack, EDressPosFashionTrack},
    {EEquip::EEquipFashionHalo, EDressPosFashionHalo},
    {EEquip::EEquipFashionLight, EDressPosLight},
};
constexpr std::pair<EMagicWare, EDressPos> magicWarePlaces[] = {
    {EMagicWare::EMagicWareWeapon, EDressPosMagicWareWeapon},
    {EMagicWare::EMagicWareSoul, EDressPosMagicWareSoul},
    {EMagicWare::EMagicWareJewelry, EDressPosMagicWareJewelry},
    {EMagicWare::EMagicWareAssist, EDressPosMagicWareAssist},
    {EMagicWare::EMagicWareArmor, EDressPosMagicWareArmor},
};

/// The `EDressPos` of an equipment type. A type that is not listed has its own number.
int placeOf(int type, const auto& places) {
  // The first match wins. A ring therefore gets the first ring place and jewelry the first jewelry
  // place.
  for (const auto& [kind, place] : places)
    if (number(kind) == type) return number(place);
  return type;
}

bool isComponent(const ItemData& item) { return is(item, ItemGroup::componentEquip); }

ToolTipType equipTipType(const ItemData& item) {
  const int type = item.getType();
  // Both ends are included, and the test relies on the numeric order of the types.
  const auto within = [type](EEquip first, EEquip last) {
    return type >= number(first) && type <= number(last);
  };
  if (is(item, ItemGroup::weddingItem)) return ToolTipType::ToolTipWeddingEquip;
  // Tested before the ranges, so that a wristlet gets the plain item tooltip even if its number
  // lies within one.
  if (type == number(EEquip::EEquipWristlet)) return ToolTipType::ITEM;
  if (within(EEquip::EEquipWeapon, EEquip::EEquipJewelry)) return ToolTipType::EQUIPMENT;
  if (within(EEquip::EEquipFashion, EEquip::EEquipFashionLight)) return ToolTipType::FASHION;
  return ToolTipType::ITEM;
}

std::int64_t serverTime() { return Cache::serverTimeCache().getServerTime(); }

/// The date comes from the server, so it is bounded before any arithmetic.
std::int64_t creationTime(const SPlayerItem& record) {
  return std::clamp<std::int64_t>(record.createDt, 0, UINT32_MAX);
}

}  // namespace

// The amount goes through the setter and is clamped there: 3000000000 becomes 2147483647.
ItemData::ItemData(int itemCode, std::int64_t amount) : ItemData(SPlayerItem{.itemCode = itemCode}) {
  setItemAmount(amount);
}

ItemData::ItemData(SPlayerItem record, const Options& options) : options_(options) {
  setData(std::move(record));
}

// The decoded extras and the bind override belong to the former record, so both are dropped;
// otherwise the new item would show the old one's stage or bind state. The options stay, including
// the bag slot.
void ItemData::setData(SPlayerItem record) {
  record_ = std::move(record);
  row_ = ItemConfig::getInfoByCode(record_.itemCode);
  extras_.reset();
  bound_.reset();
}

void ItemData::setItemAmount(std::int64_t amount) {
  record_.itemAmount = static_cast<int>(std::clamp<std::int64_t>(amount, INT_MIN, INT_MAX));
}

// The empty row is static, so the returned reference stays valid for unknown items too.
const ItemRow& ItemData::getItemInfo() const {
  static const ItemRow none;
  return row_ ? *row_ : none;
}

// Fills the cache on the first call. Extras given through `setItemExInfo` count as that cache:
// they are returned as they stand, without the look from the code, until the next `setData`.
const pv::Json& ItemData::getItemExInfo() const {
  if (extras_) return *extras_;
  if (!record_.jsStr.empty()) extras_ = jsonDecode(record_.jsStr);
  // Text that fails to decode or holds something other than a record becomes an empty record, so
  // that the keys below can be set.
  if (!extras_ || !extras_->isRecord()) extras_ = pv::Json::Record();
  // A look in the code replaces the values of the same keys in the JSON. From here on the getters
  // need not know which of the two it came from.
  if (const auto look = ItemInfoUtil::getMountRealItemCode(record_.itemCode)) {
    extras_->set(stageKey, look->level);
    extras_->set(colorKey, look->color);
    extras_->set(starKey, look->star);
  }
  return *extras_;
}

// The bound is checked before the cast, because casting a number that does not fit an `int` is
// undefined. Fractions are cut off, so 3.9 gives 3; NaN fails the comparison and gives no number.
std::optional<int> ItemData::toExNumber(const pv::Json& value) {
  const auto found = value.isNumber() ? value.toNumber() : StringUtil::Argument(value.toText()).toNumber();
  if (found && std::abs(*found) <= largestExtra) return static_cast<int>(*found);
  return std::nullopt;
}

// Display

std::string ItemData::getName(bool isGiftBag) const {
  const std::string& name = getItemInfo().name;
  if (!isComponent(*this)) return name;
  const std::string stage = langReader::getChineseNumString(getLevel());
  // Without stars the short form is used even for gift bags.
  if (!isGiftBag || getStar() == 0) return langReader::getString(106551, stage, name);  // stage %s %s
  return langReader::getString(106631, stage, name,  // stage %s %s (%s stars)
                               langReader::getChineseNumString(getStar()));
}

// Component equipment without a colour in its extras counts as blue. The clamp keeps odd data
// within the seven qualities: 0 becomes 1 and 9 becomes 7.
int ItemData::getColor() const {
  const int quality = isComponent(*this) ? getExNumber(colorKey).value_or(blue) : getItemInfo().quality();
  return std::clamp(quality, white, gold);
}

std::string ItemData::getQualityNameColor() const { return GameDefConfig::getColor(getColor()); }

pv::Color ItemData::getNameColor() const {
  // An unknown item has no quality to show, though `getColor` would still return one, so it gets a
  // neutral colour.
  return row_ ? PVUI::htmlColor2Rgb(getQualityNameColor()) : PVUI::COLOR_WHITE_F3;
}

std::string ItemData::getUseLimit() const {
  if (!isComponent(*this))
    return langReader::getString(105514) + "：" + std::to_string(getUseLevel());  // level
  const int level = featureQueries<PetQueries>().getLightLevelCanEquip(getLevel());
  const std::string wearer = featureQueries<ComponentEquipQueries>().getComponentEquipName(*this);
  return langReader::getString(105552, level, wearer);  // needs stage %d of %s
}

int ItemData::getStar() const { return isComponent(*this) ? getExNumber(starKey).value_or(0) : 0; }

// The extras count stages from 0: a stored 2 is stage 3, and a missing value is stage 1. A result
// of 0 thus means that the item has no stage of this kind.
int ItemData::getLevel() const { return isComponent(*this) ? getExNumber(stageKey).value_or(0) + 1 : 0; }

bool ItemData::isStageType() const { return getStageInfo().has_value(); }

// The first group that matches decides which marks are filled; the others keep their 0. No value
// at all means that the item has no stages.
std::optional<StageInfo> ItemData::getStageInfo() const {
  if (is(*this, ItemGroup::equipmentItem))
    return StageInfo{.stage = getItemLevel(), .strengthen = getExNumber("strengthen").value_or(0)};
  if (is(*this, ItemGroup::equipRune)) return StageInfo{.stageLevel = getUseLevel()};
  if (isComponent(*this)) return StageInfo{.stage = getLevel(), .star = getStar()};
  return std::nullopt;
}

// The order matters. An unknown item gets the simple tooltip even if the options name another, and
// the options come before the rules by kind. With `Compare::never`, component equipment passes on
// to the later checks.
ToolTipType ItemData::getTipType(Compare compare) const {
  if (!row_) return ToolTipType::SIMPLE;
  if (options_.tipType) return *options_.tipType;
  if (getCategory() == number(ECategory::ECategoryEquip)) return equipTipType(*this);
  if (is(*this, ItemGroup::petPieces)) return ToolTipType::PET_PIECES;
  if (is(*this, ItemGroup::mountCard)) return ToolTipType::ToolTipMountCard;
  if (compare == Compare::withWorn && isComponent(*this)) return ToolTipType::COMPAREWITHCUR;
  if (is(*this, ItemGroup::fashionEquip)) return ToolTipType::ToolTipFashionEquip;
  if (is(*this, ItemGroup::title)) return ToolTipType::ToolTipTitle;
  if (is(*this, ItemGroup::upgradeDrug)) return ToolTipType::ToolTipUpgradeDrug;
  return ToolTipType::ITEM;
}

// Rules

bool ItemData::isBind() const {
  const pv::Json& flag = getItemExInfo()["bind"];
  // A number in the extras comes first, even before `setBindState`, and there 1 alone means bound.
  // Then comes the override, and last the row's flag. A flag sent as text is passed over.
  return flag.isNumber() ? flag.toNumber() == 1 : bound_.value_or(getItemInfo().bind);
}

// Compares rows, not record codes: two codes with different looks but the same real code are the
// same item. An unknown item equals nothing, not even itself.
bool ItemData::isSameItem(const ItemData& other) const {
  return row_ && other.row_ && row_->code() == other.row_->code();
}

bool ItemData::isCanDress() const {
  if (isComponent(*this)) return featureQueries<ComponentEquipQueries>().isCanDress(*this);
  return row_ && Cache::playerCache().getLevel() >= getUseLevel();
}

std::string ItemData::getPrimaryKey() const {
  if (!isComponent(*this)) return std::to_string(getItemCode());
  // Code 500 with colour 4, stage 3 and 2 stars gives "500_4_3_2", so pieces that differ in one of
  // these are not added up.
  return formatText("%d_%d_%d_%d", getItemCode(), getColor(), getLevel(), getStar());
}

// Equipment and magic ware have separate tables, so the category must be settled before the type
// is looked up. Other categories return the type number itself.
int ItemData::toDressPos() const {
  const int category = getCategory();
  if (category == number(ECategory::ECategoryMount)) return number(EDressPosMount);
  if (category == number(ECategory::ECategoryEquip)) return placeOf(getType(), equipPlaces);
  if (category == number(ECategory::ECategoryMagicWare)) return placeOf(getType(), magicWarePlaces);
  return getType();
}

bool ItemData::checkIsSpend() const {
  const ItemRow* gift = FixedGiftBagConfig::getInfoByCode(getItemCode());
  return gift && gift->giftCost > 0;
}

bool ItemData::isUseOneKey() const { return getOpenUseLeftTime() <= 0 && !checkIsSpend(); }

std::int64_t ItemData::getOpenUseLeftTime() const {
  // Without a cooldown it starts at -1, so the result is below 0 at once and the item may be
  // opened.
  const int coolDown = getItemInfo().cdTime > 0 ? getItemInfo().cdTime : -1;
  // With a cooldown of 300, an item made 100 seconds ago has 200 left. A creation time ahead of
  // the server's counts as an age of 0, so the wait cannot exceed the cooldown.
  return coolDown - std::max<std::int64_t>(serverTime() - creationTime(record_), 0);
}

std::int64_t ItemData::getItemLeftEffectTime() const {
  // The start of the next day less one day is the start of the creation day. An item made at 15:00
  // that lasts 86400 seconds thus expires at the next midnight, 32400 seconds later.
  const std::int64_t dayStart = Date().toNextDate(creationTime(record_)).toSecond() - secondsADay;
  return std::max<std::int64_t>(dayStart + getExistTime() - serverTime(), 0);
}
