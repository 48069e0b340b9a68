// What the button "use" of the item tooltip does.
#include "app/common/langReader.h"
#include "app/gamebase/item/UseItem.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/FashionQueries.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/gamebase/queries/PictureQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Guild/GuildCache.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "app/modules/ToolTip/ToolTipItem.h"
#include "config/Features.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;
using MsgManager::showRollTipsMsg;

namespace {

using Source = const ItemSource&;

// The fallback for items that no route takes. It asks for one piece, or with `all` for the item's
// whole amount, and hands the request to `useItem`.
void useFromBag(Source source, bool all) {
  const ItemData& item = source.item;
  EventType::PackItemUse request{.uid = item.getUid(), .amount = all ? item.getItemAmount() : 1};
  // A drug acts on a pet, so the request must carry the pet's uid. Without a pet the player gets a
  // message and no request is made.
  if (source.is(ItemGroup::petDrug)) {
    const auto pet = featureQueries<PetQueries>().getPetInfo();
    if (!pet) return showRollTipsMsg(getString(114065));  // no pet to feed
    request.values = {pet->uid};
    // The amount is asked of the pack by item code, which replaces the amount of the clicked item
    // set above.
    if (all) request.amount = Cache::packCache().getBagAmount(item.getItemCode());
  }
  // The callback runs after this function has returned, so it keeps its own copy of the name
  // instead of a reference to `item`.
  if (source.is(ItemGroup::title))
    request.onSuccess = toolTipRequests().owned([name = item.getName()] {
      MsgManager::showGainGodsRollTipsMsg(getString(116016, name));  // gained the title %s
    });
  useItem(source.info(), request);
}

// The module is opened before the jump is dispatched, because the event addresses a page inside
// it. `feedGuildBoss` keeps the same order.
void openGuildChips(Source) {
  openModule(ModuleType::GUILD);
  dispatchEvent(EventType::GUILD_LAYER_JUMP, {.page = 1});
}

// The guild check comes first, so a player without a guild sees only the message and the guild
// module stays closed.
void feedGuildBoss(Source) {
  if (!Cache::guildCache().hasGuild()) return showRollTipsMsg(getString(113298));  // no guild
  openModule(ModuleType::GUILD);
  dispatchEvent(EventType::GUILD_LAYER_JUMP, {.page = 1, .subPage = 3});
}

// Tested by the route table before `teachPet` is chosen. For a skill already learnt it returns
// false, the search goes on, and if no later row fits the book is used from the bag like an
// ordinary item.
bool teachesNewPetSkill(Source source) {
  return !featureQueries<PetQueries>().hasLearnSkill(source.item.getEffect());
}

// The book's effect counts skills from 1, the event from 0: effect 3 becomes skill index 2.
void teachPet(Source source) {
  dispatchEvent(EventType::PET_UPGRADE_COLOR_SKILL, {.skillIndex = source.item.getEffect() - 1});
}

void openSkillPage(Source source) {
  using enum EventType::PlayerOpenView::Page;
  dispatchEvent(EventType::PLAYER_OPEN_VIEW,
                {.index = source.is(ItemGroup::hermeticSkillBook) ? HERMETIC_SKILLS : SKILLS});
}

void openStarSoulPage(Source) {
  dispatchEvent(EventType::PLAYER_OPEN_VIEW,
                {.index = EventType::PlayerOpenView::CONSTELLATION, .isStarSoul = true});
}

void selectPetLook(Source source) {
  openModule(ModuleType::PET, {.values = ModulePage{.index = 3}});
  dispatchEvent(EventType::PET_SELECT_ILLUSION, {.illusion = source.item.getEffect()});
}

// The query may find no copy type for the item code. The click then has no effect, and the empty
// optional is not dereferenced.
void openPictureList(Source source) {
  if (const auto copyType = featureQueries<PictureQueries>().getCopyTypeByItemCode(source.info().code()))
    openView(UIMap::PICTURE_LIST_LAYER, {}, *copyType);
}

// The required level comes from the guide configuration. With a required level of 80, a player at
// 79 gets the message and one at 80 gets the module. If the configuration has no such entry,
// nothing happens.
void openCareerChange(Source) {
  const GuideItem* feature = GuideConfig::getGuideItemByName("changeCareer");
  if (!feature) return;
  if (Cache::playerCache().getLevel() < feature->level)
    return showRollTipsMsg(getString(110224, feature->level));  // from level %s on
  openModule(ModuleType::CHANGE_CAREER);
}

void useTreasureMap(Source source) {
  dispatchEvent(EventType::TREASURE_USE_MAP_EVENT, {.itemCode = source.info().code()});
}

// The page key is looked up by the material's type, so one route serves materials of different
// fashion pages. The table's other fashion rows name their page directly.
void openFashionOfMaterial(Source source) {
  const std::string page =
      featureQueries<FashionQueries>().getFashionTypeKeyByMaterial(source.item.getType());
  openModule(ModuleType::FASHION, {.values = ModulePage{.index = page}});
}

void openManorOffice(Source) {
  dispatchEvent(EventType::MANOR_OPEN_INNER_MODULE_EVENT, {.type = ManorType::MANOR_OFFICE});
}

void giveFlower(Source source) {
  dispatchEvent(EventType::FLOWER_OPEN_GIVE_EVENT, {.itemCellData = source.cellData});
}

void openSpecialGift(Source source) {
  dispatchEvent(EventType::GIFT_OPEN_EVENT, {.itemCellData = source.cellData, .type = source.item.getType()});
}

void openRenaming(Source source) {
  openModule(ModuleType::PLAYER_RENAME, {.values = ModulePage{.uid = source.item.getUid()}});
}

// Takes the click without any effect. Removing a row with this action would let its items reach
// `useFromBag` and be requested for use.
void doNothing(Source) {}

// One row of the table: items of `group` get `action`, provided that `applies` is null or returns
// true.
struct Route {
  ItemGroup group;
  std::function<void(Source)> action;
  bool (*applies)(Source) = nullptr;  // false: the next rows decide
};

// Makes an action that opens a module at a fixed page. The lambda copies `page`, so the temporary
// `ModulePage` of a table row may end before the action runs.
auto opens(ModuleType moduleType, const std::any& page = {}) {
  return [=](Source) { openModule(moduleType, {.values = page}); };
}

/// The items that are consumed somewhere else. The first row that fits decides.
std::vector<Route> routes() {
  using enum ItemGroup;
  // Order matters for an item that belongs to several groups, as an earlier row hides the later
  // ones. A new special group belongs here; without a row its items are used from the bag.
  return {
      {guildChip, openGuildChips},
      {mountCard, doNothing},
      {godHood, doNothing},
      {mountUpgradeDrug, opens(ModuleType::FASHION, ModulePage{.index = "mount"})},
      {mountCultivateDrug, opens(ModuleType::FASHION, ModulePage{.index = "mount"})},
      {universalMedicine, opens(ModuleType::FASHION, ModulePage{.index = "mount"})},
      {petSkillBook, teachPet, teachesNewPetSkill},
      {playerSkillBook, openSkillPage},
      {petPieces, selectPetLook},
      {pictureIdentify, openPictureList},
      {weddingRingUpgradeItem, opens(ModuleType::EQUIPMENT, ModulePage{.key = "equipmentRing"})},
      {petLightMaterial, opens(ModuleType::PET, ModulePage{.index = 5})},
      {petUpgradeMaterial, opens(ModuleType::PET, ModulePage{.index = 2})},
      {obsidian, opens(ModuleType::EQUIPMENT, ModulePage{.selectedIndex = 2})},
      {changeCareer, openCareerChange},
      {equipEnchant, opens(ModuleType::EQUIPMENT, ModulePage{.selectedIndex = 5})},
      {promotionMaterial, opens(ModuleType::EQUIPMENT, ModulePage{.selectedIndex = 4})},
      {embedMaterial, opens(ModuleType::EQUIPMENT, ModulePage{.selectedIndex = 6})},
      {rootItem, openStarSoulPage},
      {fashionChip, opens(ModuleType::FASHION, ModulePage{.index = "fashionHalo"})},
      {crossTreasureMap, useTreasureMap},
      {strenStone, opens(ModuleType::EQUIPMENT)},
      {equipRune, opens(ModuleType::EQUIPMENT, ModulePage{.selectedIndex = 7})},
      {fashionUpgradeMaterial, openFashionOfMaterial},
      {buildPaper, openManorOffice},
      {mountSoulUpgradeDrug, opens(ModuleType::MOUNT, ModulePage{.index = "mountSoul"})},
      {flower, giveFlower},
      {specialGift, openSpecialGift},
      {renameCard, openRenaming},
      {guildRenameCard, doNothing},
      {guildBossFeedMaterial, feedGuildBoss},
      {fashionMindItem, doNothing},
  };
}

}  // namespace

// `all` matters only for the fallback. A routed action never receives it, so using one or all of
// such an item does the same.
void ToolTipItem::_excuteUseFun(const ItemSource& source, bool all) {
  for (const Route& route : routes())
    if (source.is(route.group) && (!route.applies || route.applies(source))) return route.action(source);
  useFromBag(source, all);
}
