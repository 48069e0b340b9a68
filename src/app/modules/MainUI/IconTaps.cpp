// Where a tap on a skill button, a notice icon or an activity icon leads.
#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/gamedefine/client/ActivityIconType.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/MainUI/MainUIController.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Map/AI.h"
#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/gamedef.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int LIFE_POTION = 30000301, MANA_POTION = 30000401, POTION_SHOP = 1701;
constexpr int TEAM_PAGE = 4;

void lookAtSelected() {
  // The cast gives null when nothing is selected or the entity is not a moveable one, and the tap
  // then does nothing.
  if (const auto entity = std::dynamic_pointer_cast<MoveableEntityData>(Cache::mapCache().selectedEntityData))
    dispatchEvent(LOOKUP_PLAYER_INFO_REQ,
                  {.entityId = MapDefines::EntityUtil::getEntityId(*entity->getData()), .openWindow = true});
}

void talkToSelected() {
  // The selection is copied into a shared pointer, and the AI receives it as its data. Without a
  // selection nothing runs.
  if (const std::shared_ptr<MapEntity> npc = Cache::mapCache().selectedEntityData)
    MapDefines::AI::run(MapDefines::AIData({.type = MapDefines::AITypes::TALK_TO_NPC, .data = npc}));
}

/// Prefers a bound stack. Offers to buy potions if the bag has none of that kind.
void usePotion(const ItemData& tapped) {
  using Proto::Public::EDrug;
  constexpr int drug = static_cast<int>(Proto::Public::ECategory::ECategoryDrug);
  // Whatever is not a life drug counts as mana, including an item of another category.
  const bool isLifeDrug =
      tapped.getCategory() == drug && tapped.getType() == static_cast<int>(EDrug::EDrugLife);
  const auto potions = Cache::packCache().backPackCache.getItemsByCT(
      drug, static_cast<int>(isLifeDrug ? EDrug::EDrugLife : EDrug::EDrugMana));
  if (potions.empty())
    return featureQueries<MainUIQueries>().showQuickBuy(
        {{LIFE_POTION, POTION_SHOP}, {MANA_POTION, POTION_SHOP}});

  // The tapped item may itself be the bound or the unbound variant, so both codes are derived from
  // it and compared with each stack.
  const int boundCode = PackBaseCache::getBindCode(tapped.getItemInfo(), /*isBind=*/true);
  std::optional<std::string> uid;
  for (const auto& potion : potions) {
    const int code = potion.getItemCode();
    // An unbound match is only remembered, since a bound one may follow, and a later unbound match
    // replaces it. Stacks unbound A, unbound B, bound C give C; without C they give B.
    if (code == boundCode || code == tapped.getCodeUnbind()) uid = potion.getUid();
    if (code == boundCode) break;
  }
  // The bag may hold potions of this kind under other codes only. Then nothing is used, and no
  // purchase is offered either.
  if (uid) dispatchEvent(PLAYER_USE_ITEM_REQ, {*uid});
}

void openEliteEntrance(const std::any& data) {
  // any_cast needs the exact enum type; an integer with the same value would be refused. Without a
  // match the icon stays where it is.
  const auto* copyType = std::any_cast<Define::ECopyType>(&data);
  if (!copyType || *copyType != Define::ECopyType::ECopyEliteCopy) return;
  dispatchEvent(SHOW_COPY_ENTRANCE, {.copyType = *copyType, .isShow = true});
  dispatchEvent(TIP_ICON_HIDE, {TipIconType::COPY});
}

void askForInvitations() {
  // During a cruise the player gets a message instead, and the partners are not requested.
  if (Cache::dateCache().inCurise)
    return MsgManager::showRollTipsMsg(langReader::getString(2076049));  // not during a cruise
  dispatchEvent(DATE_GET_INVITED_PARTNERS);
}

}  // namespace

void MainUIController::onSkillBtnTapped(const SkillBtnTapped& button) {
  // The type is optional, and a button without one ignores the tap.
  if (!button.type) return;
  switch (*button.type) {
    case SkillBtnTypes::SKILL:
    case SkillBtnTypes::COLLECT:
      return dispatchEvent(MAP_KING_USE_SKILL, {button.skillInfo});
    case SkillBtnTypes::LOOK:
      return lookAtSelected();
    case SkillBtnTypes::TALK:
      return talkToSelected();
    case SkillBtnTypes::ITEM:
      // The button carries only an item code, from which the item is built to learn its category
      // and type.
      return usePotion(ItemData(button.itemCode));
  }
}

void MainUIController::onTipIconTapped(const TipIconTapped& icon) {
  // TipIconBox sends the real type here, so an icon with an index, such as "x#2", equals none of
  // the plain types below. Its action has to come from the onClick of its data.
  const std::string& type = icon.iconType;
  if (type == TipIconType::CHAT) {
    dispatchEvent(CHAT_ICON_TAPPED);
  } else if (type == TipIconType::TEAM) {
    dispatchEvent(OPEN_TEAM_MODULE_EVENT, {TEAM_PAGE});
  } else if (type == TipIconType::COPY) {
    openEliteEntrance(icon.data);
  } else if (type == TipIconType::MEDITATE) {
    dispatchEvent(MEDITATE_OPEN_ASK_EVENT);
  } else if (type == TipIconType::GUILD_BOSS) {
    dispatchEvent(GUILD_OPEN_BOSS_EVENT);
    // Here the icon is spent by the tap. The branches that raise no TIP_ICON_HIDE, such as chat
    // and team, leave it in the row.
    dispatchEvent(TIP_ICON_HIDE, {type});
  } else if (type == TipIconType::BEACH) {
    dispatchEvent(BEACH_OPEN_ASK_EVENT);
  } else if (type == TipIconType::FASHION) {
    // Nothing is opened for this type; the tap just dismisses the icon.
    dispatchEvent(TIP_ICON_HIDE, {type});
  } else if (type == TipIconType::FLOWER) {
    askForInvitations();
  }
}

void MainUIController::onActivityIconTapped(const ActivityIconTapped& icon) {
  // Activity icons of other types fall through without effect.
  if (icon.iconType == ActivityIconType::DOUBLE_TRANSIT)
    dispatchEvent(TASK_TRANSIT_ACTIVITY);
  else if (icon.iconType == ActivityIconType::VIP_TAST)
    openModule(ModuleType::VIP);
  else if (icon.iconType == FunctionIconType::DOWNLOAD_PACKAGE)
    dispatchEvent(RES_DOWNLOAD_WIN_OPEN);
}
