/*
 * Routes one update by the kind of its key: server attributes go through a large switch, property
 * indices through a short chain for life, maximum life and name. A handler typically stores the
 * value in the player cache, passes it to the player's map entity if there is one, then dispatches
 * an event. Handlers that compare old with new read the old value before they store or forward the
 * new one. Attributes without state in the cache are merely forwarded.
 */
#include "app/modules/Player/Cache/KingAttributeUpdater.h"

#include "app/common/GameDefConfig.h"
#include "app/common/HttpUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/PlayerQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/EventMsgCreator.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Player/Cache/KingEntity.h"
#include "app/modules/Player/PlayerCache.h"

namespace KingAttributeUpdater {
namespace {

using namespace EventType;
using Cache::playerCache;
using Define::PropertyIndex;
using EventDispatcher::dispatchEvent;
using Proto::Public::EEntityAttribute;
using enum PropertyIndex;
using enum EEntityAttribute;
using FashionType = PlayerQueries::FashionType;

/// The map's entities apply property indices, so an attribute that has one is passed on under it.
EntityProperty propertyOf(EEntityAttribute attribute) {
  switch (attribute) {
    case EAttributeSpeed:
      return P_SPEED;
    case EAttributeDirection:
      return P_DIR;
    case EAttributeVipLevel:
      return P_VIP_LEVEL;
    case EAttributeWeapon:
      return P_WEAPON;
    case EAttributeClothes:
      return P_CLOTHES;
    // An attribute without an index of its own keeps its identity, so callers can pass any
    // attribute through here.
    default:
      return attribute;
  }
}

// Does nothing while the player has no entity, so callers need no check of their own. The value
// may be a number or a text.
void forward(EntityProperty property, const KingEntity::Value& value) {
  if (const auto king = playerCache().getKingEntity()) king->updateProperty(property, value);
}

// Text that is not a number counts as 0.
std::int64_t numberIn(const std::string& text) { return StringUtil::toNumber(text).value_or(0); }

void updateLife(int life) {
  const auto king = playerCache().getKingEntity();
  // Must be read before the new life is forwarded below, since revival and healing are told by
  // comparing the two. From 0 to 500 is a revival and a gain of 500; from 300 to 0 is a death.
  const std::int64_t oldLife = playerCache().getHp();
  if (life > oldLife) {
    // The gain floats up only while the entity reports zazen; other healing changes the life
    // without this effect.
    if (king && king->getIsZazening())
      king->playKingAttrChangeEffect(GameDefConfig::getFightAttrName("maxLife"), life - oldLife,
                                     /*isPercent=*/false);
    if (oldLife <= 0) dispatchEvent(MAP_KING_REVIVAL_SUCCESS);
  } else if (life <= 0) {
    // Death hides the tap marker and drops the AI's jobs, so that the entity does not go on with
    // what it was doing. An update with unchanged life above 0 skips both branches and is just
    // forwarded.
    dispatchEvent(MAP_UPDATE_TAP_POINT_SIGN, {.visible = false});
    if (king) king->clearJobs();
  }
  forward(P_HP, life);
  dispatchEvent(PLAYER_LIFE_UPDATED, {life, playerCache().getMaxHp()});
}

void updateMaxLife(int maxLife) {
  forward(P_MAXHP, maxLife);
  // The new maximum is passed on directly, paired with the current life from the cache; updateLife
  // sends the same event with the roles swapped.
  dispatchEvent(PLAYER_LIFE_UPDATED, {playerCache().getHp(), maxLife});
}

void updateMoveStatus(int status, const std::string& jump) {
  if (const auto king = playerCache().getKingEntity()) king->changeMoveStatus(status, jump);
}

void updateName(const std::string& name) {
  // Copied before the cache is overwritten, because the event carries both names.
  const std::string oldName = playerCache().getRoleName();
  playerCache().setRoleName(name);
  forward(Define::ENTITY_NAME, name);
  dispatchEvent(PLAYER_NAME_UPDATE, {name, oldName});
  HttpUtil::updatePlayer();
}

void updateCombat(int power) {
  // The exchange stores the new power and yields the old one in a single step. An old power of 0
  // means none was known yet, so 0 to 1200 plays no effect, while 1200 to 1500 does.
  const int oldPower = std::exchange(playerCache().getEntityInfo().power, power);
  if (const auto king = playerCache().getKingEntity(); king && oldPower > 0 && oldPower != power)
    king->playFPTextEffect(oldPower, power);
  forward(EAttributeCombatCapabilities, power);
  dispatchEvent(PLAYER_COMBAT_UPDATED, {power});
}

void updateLevel(int level) {
  const int oldLevel = playerCache().getLevel();
  playerCache().setLevel(level);
  // Only a rise plays the effect; the event goes out for an equal or lower level too.
  if (const auto king = playerCache().getKingEntity(); king && level > oldLevel) king->playUpgradeEffect();
  dispatchEvent(PLAYER_LEVEL_UPDATED, {level, oldLevel});
}

void updateFighting(int fighting) {
  playerCache().getEntityInfo().fighting = fighting;
  MsgManager::showRollTipsMsg(
      langReader::getString(fighting == 1 ? 100802 : 100803));  // a fight begins, ends
  dispatchEvent(PLAYER_FIGHTING_UPDATED, {fighting != 0});
}

void updateExperience(std::int64_t total, const std::string& codeName) {
  playerCache().setExp(total);
  dispatchEvent(PLAYER_EXP_UPDATED, {total, codeName});
}

/// `giverKey` is the entity that gave it, or empty.
void showExperienceGain(int gain, const std::string& giverKey, const std::string& codeName) {
  // Without a giver the gain appears as a rolling tip; with one it floats at that entity, which
  // needs the player's entity on the map. The event and the chat message below follow in either
  // case.
  if (giverKey.empty()) {
    std::string tip = langReader::getString(119704, gain);  // gained experience
    // The bonus text is appended only for a positive bonus, so the tip never shows a bonus of 0.
    if (const int bonus = playerCache().getWorldLevelExpAddition(); bonus > 0)
      tip += langReader::getString(102067, bonus);  // world level bonus
    MsgManager::showGainGodsRollTipsMsg(tip);
  } else if (const auto king = playerCache().getKingEntity()) {
    king->playExpEffect(giverKey, gain);
  }
  // The gain is not added to the cached total here: updateExperience sets the total from its own
  // attribute.
  dispatchEvent(PLAYER_EXP_ADD_UPDATED, {playerCache().getExp(), gain, codeName});
  dispatchEvent(CHAT_RECEIVE_MESSAGE, {EventMsgCreator::createExperienceMsg(gain)});
}

void hideFashion(FashionType type, int hidden) {
  featureQueries<PlayerQueries>().setFashionShowState(type, hidden != 0);
}

// The name can arrive here as a property index or in handleAttribute as an attribute; both ways
// end in updateName.
void handleProperty(PropertyIndex property, const Update& data) {
  if (property == P_HP) updateLife(data.value);
  if (property == P_MAXHP) updateMaxLife(data.value);
  if (property == Define::ENTITY_NAME) updateName(data.valueStr);
}

void handleAttribute(EEntityAttribute attribute, const Update& data, const std::string& codeName) {
  const int value = data.value;
  switch (attribute) {
    case EAttributeCombatCapabilities:
      return updateCombat(value);
    case EAttributeLevel:
      return updateLevel(value);
    case EAttributeFighting:
      return updateFighting(value);
    case EAttributeStatus:
      return updateMoveStatus(value, data.valueStr);
    case EAttributeExperience:
      // The total is read from the text as a 64-bit number, since the update's value field is only
      // an int.
      return updateExperience(numberIn(data.valueStr), codeName);
    case EAttributeExperienceAdd:
      return showExperienceGain(value, data.valueStr, codeName);

    case EAttributeName:
      return updateName(data.valueStr);
    case EAttributeFightMode:
      playerCache().getEntityInfo().fightMode = value;
      return dispatchEvent(PLAYER_FIGHT_MODE_UPDATED, {value});
    case EAttributeVIPType:
      playerCache().setPlayerVip(value);
      return dispatchEvent(PLAYER_VIP_UPDATED, {value});
    case EAttributeCharm:
      playerCache().getOtherInfo().charm = value;
      return;
    case EAttributeShowLocation:
      featureQueries<PlayerQueries>().setShowLocation(value != 0);
      return dispatchEvent(FRIEND_SHOW_LOCATION_SETTING);
    case EAttributeTitleMain:
      // The title's text is kept under the attribute's number, the entity gets the numeric value,
      // and the event carries the number parsed from the text.
      playerCache().getEntityInfo().titles[Define::number(attribute)] = data.valueStr;
      forward(attribute, value);
      return dispatchEvent(PLAYER_TITLE_UPDATED, {numberIn(data.valueStr)});
    case EAttributePkValue:
      forward(attribute, value);
      return dispatchEvent(PLAYER_KILL_VALUE_UPDATED, {value});

    case EAttributeHalo:
    case EAttributeTrack:
    case EAttributeWeapon:
    case EAttributeClothes:
    case EAttributeMounts:
    case EAttributeWing:
    case EAttributeLight:
      // Weapon and clothes are translated to their property indices, the rest keep the attribute.
      // The entity and the event get the same key, so listeners must expect either kind.
      forward(propertyOf(attribute), value);
      return dispatchEvent(PLAYER_EQUIP_UPDATED, {propertyOf(attribute), value});

    // The pushed value is a hide flag, whereas the setter takes a show state and the flag;
    // hideFashion turns any value but 0 into true.
    case EAttributeNotShowFashionWeapon:
      return hideFashion(FashionType::weapon, value);
    case EAttributeNotShowFashion:
      return hideFashion(FashionType::fashion, value);
    case EAttributeNotShowWing:
      return hideFashion(FashionType::wing, value);
    case EAttributeNotShowFashionHalo:
      return hideFashion(FashionType::halo, value);
    case EAttributeNotShowFashionTrack:
      return hideFashion(FashionType::track, value);
    case EAttributeNotShowFashionLight:
      return hideFashion(FashionType::light, value);

    // These only concern the entity: nothing is cached here and no event is raised. Speed,
    // direction and VIP level change to property indices on the way.
    case EAttributeGroupStatus:
    case EAttributeSpeed:
    case EAttributeDirection:
    case EAttributeGuildPosition:
    case EAttributeGuild:
    case EAttributeGuildLevel:
    case EAttributeTitleSecond:
    case EAttributeTitleThird:
    case EAttributeVipLevel:
    case EAttributeLocation:
    case EAttributePartnerName:
    case EAttributeCareerEnable:
    case EAttributeHungUpChangeTimes:
      return forward(propertyOf(attribute), value);

    default:
      return;
  }
}

}  // namespace

void handle(const Update& data, const std::string& codeName) {
  // The variant is asked for an attribute first; otherwise it has to hold a property index, or
  // std::get throws.
  if (const auto* attribute = std::get_if<EEntityAttribute>(&data.attribute))
    handleAttribute(*attribute, data, codeName);
  else
    handleProperty(std::get<PropertyIndex>(data.attribute), data);
}

}  // namespace KingAttributeUpdater
