// The part of `MapCache` that decides what is shown: other players under the display settings, teleports,
// and the entities that the client creates from the scene's configuration.
#include "app/gamebase/map/SceneInfo.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapCamera.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/files/KeyValueStore.h"
#include "engine/scene/Node.h"
#include "schema/remote/entityupdate.h"

using namespace EventType;
using namespace MapDefines;
using Define::EEntityType;
using Proto::Public::EEntityAttribute;

namespace {

// A reference to the cache's own data, so a changed setting counts at the next call.
const SettingData& displaySettings() { return Cache::settingCache().server; }

// The switch works as a limit of zero places, so callers only have to compare with a number.
int placesForOthers() {
  // The switch "hide players" of the sound settings
  return pv::KeyValueStore::getBool("boolNum", false) ? 0 : displaySettings().showPlayerNum;
}

bool isShieldablePlayer(const EntityData& entity) {
  return entity.getEntityType() == EEntityType::enActor && entity.getShieldable();
}

/// Makes the entity's node show that part again, under the current settings.
void refreshPart(MoveableEntityData& entity, EEntityAttribute part) {
  // The value is unchanged and is only sent again, so that the receiver can weigh it against the
  // new settings. A part without an entry is sent as 0.
  const auto& looks = entity.getData()->weapons;
  const auto look = looks.find(static_cast<int>(part));
  const std::int64_t value = look == looks.end() ? 0 : look->second;
  entity.dispatchEvent(MAP_UPDATE_ENTITY_PROPERTY, {.property = part, .value = value});
}

// Tests the item's single point, not the extent of its picture. The margin of the rectangle makes
// up for that.
bool isNearCamera(const SceneItem& item, const SceneInfo& scene) {
  const MapPoint center = scene.tile2PixelPos({.x = item.tile().x, .y = item.tile().y});
  return MapCamera::getObjectViewRect().contains(center.point());
}

}  // namespace

// Other players

void MapCache::updateShieldSetting(const MapShieldSettingChanged& changed) {
  const auto has = [&changed](std::string_view key) { return changed.keys.contains(key); };
  // Loops over a copy, since a listener that adds or removes an entity would invalidate the
  // iterators of the registry.
  for (const auto& [key, entity] : Registry(allEntities_)) {
    if (!entity->getShieldable()) continue;
    // The cast is unchecked: whatever reports itself as shieldable must be a `MoveableEntityData`.
    auto& walker = static_cast<MoveableEntityData&>(*entity);
    if (isShieldablePlayer(walker)) {
      if (has("hideWing")) refreshPart(walker, EEntityAttribute::EAttributeWing);
      if (has("hidePlayerTitle")) refreshPart(walker, EEntityAttribute::EAttributeTitleMain);
    }
    // Halo and light concern every shieldable entity, while wings and titles are refreshed for
    // players only.
    if (has("hideHalo")) refreshPart(walker, EEntityAttribute::EAttributeHalo);
    if (has("hideLight")) refreshPart(walker, EEntityAttribute::EAttributeLight);
    if (has("hidePlayerInfo")) walker.dispatchEvent(MAP_SHIELD_SETTING_UPDATE_TO_ENTITY, {"hidePlayerInfo"});
  }
  // Runs once after the loop, because who gets a place depends on all players together.
  if (has("hideEnemyPlayerPet") || has("hideFriendPlayerPet") || has("showPlayerNum")) applyPlayerLimit();
}

int MapCache::countShownPlayers() const {
  return static_cast<int>(std::ranges::count_if(allEntities_, [](const auto& entry) {
    return isShieldablePlayer(*entry.second) && !entry.second->getBodyShielded();
  }));
}

// Needs a king, so both callers test for one first. A player who is neither enemy nor friend is
// not hidden here.
bool MapCache::isHiddenByRelation(const EntityData& player) const {
  return (displaySettings().hideEnemyPlayerPet && kingEntityData->isEnemy(&player)) ||
         (displaySettings().hideFriendPlayerPet && kingEntityData->isFriend(&player));
}

// The pet changes only together with its owner. If the owner is already in the wanted state, the
// pet is not looked up.
void MapCache::shieldPair(EntityData& player, bool shielded) {
  if (player.getBodyShielded() == shielded) return;
  player.setBodyShielded(shielded);
  if (const Entity pet = getPetDataByEntityId(static_cast<MoveableEntityData&>(player).getEntityId()))
    pet->setBodyShielded(shielded);
}

void MapCache::shieldOnArrival(EntityData& entity) {
  if (!kingEntityData || !isShieldablePlayer(entity)) return;
  // The count includes the newcomer once he is registered, hence `>`. With 10 places the tenth
  // player gives 10 > 10 and stays, the eleventh gives 11 > 10 and is shielded.
  shieldPair(entity, isHiddenByRelation(entity) || countShownPlayers() > placesForOthers());
}

void MapCache::applyPlayerLimit() {
  if (!kingEntityData) return;
  std::vector<Entity> players;
  for (const Entity& player : getSpecifiedEntities(EEntityType::enActor)) {
    if (player->getShieldable())
      players.push_back(player);
    else
      shieldPair(*player, false);  // who has sat down beside a partner
  }
  // Players who are shown already keep their places.
  std::ranges::partition(players, [](const Entity& player) { return !player->getBodyShielded(); });
  // Only players who end up shown use up a place. With 2 places, A and C shown and B shielded, A
  // and C keep theirs. If A now counts as a hidden enemy, he takes none, C takes the first and B
  // gets the second.
  int places = placesForOthers();
  for (const Entity& player : players) {
    const bool isShown = places > 0 && !isHiddenByRelation(*player);
    if (isShown) --places;
    shieldPair(*player, !isShown);
  }
}

// Configured NPCs and teleports

bool MapCache::setTeleportsVisible(bool visible, const std::vector<int>& teleportIds) {
  const SceneInfo* scene = getCurSceneInfo();
  if (!scene) return false;
  bool anySwitched = false;
  for (const TeleportRow& row : scene->getTeleports()) {
    // An empty list selects every teleport of the scene.
    if (!teleportIds.empty() && std::ranges::count(teleportIds, row.id) == 0) continue;
    // The first switch starts from the configured visibility. For a row that is visible, hiding it
    // reports a change, and hiding it again does not. The flag is kept even without an entity, for
    // `updateViewRectTeleport` to apply later.
    bool& flag = teleportVisible_.try_emplace(row.id, row.visible).first->second;
    if (std::exchange(flag, visible) != visible) anySwitched = true;
    if (const Entity entity = getSpecifiedEntitiesWithID(row.id, EEntityType::enTeleport))
      entity->setVisible(visible);
  }
  return anySwitched;
}

void MapCache::updateViewRectNpc() {
  const SceneInfo* scene = getCurSceneInfo();
  if (!scene) return;
  for (const NpcRow* row : scene->getNpcs()) {
    const std::string key = EntityUtil::npcInfo2UniqueKey(*row);
    // Removal goes by the key made from the row, so an entity of the same NPC under another key
    // stays. The creation below looks for the row's id instead, so such an entity prevents a
    // second one.
    if (!isNearCamera(*row, *scene)) {
      removeEntity(key);
    } else if (!getSpecifiedEntitiesWithID(row->id, EEntityType::enNpc)) {
      EntityRecord record = EntityRecord::from(*row);
      // Must be the same key as above, or the NPC could not be removed once it is far away.
      record.key = key;
      addEntity(std::move(record), EEntityType::enNpc, Appear::fadeIn);
    }
  }
}

void MapCache::updateViewRectTeleport() {
  const SceneInfo* scene = getCurSceneInfo();
  if (!scene) return;
  for (const TeleportRow& row : scene->getTeleports()) {
    // Entrances are neither created nor removed here.
    if (row.type == TeleportTypes::ENTRANCE) continue;
    if (!isNearCamera(row, *scene)) {
      removeEntity(EntityUtil::teleportInfo2UniqueKey(row));
    } else if (!getSpecifiedEntitiesWithID(row.id, EEntityType::enTeleport)) {
      const Entity entity = addEntity(EntityRecord::from(row), EEntityType::enTeleport);
      // A teleport switched while it had no entity gets that state now. One that was never
      // switched is left as `addEntity` made it.
      const auto switched = teleportVisible_.find(row.id);
      if (entity && switched != teleportVisible_.end()) entity->setVisible(switched->second);
    }
  }
}

// Nodes that stand in for entities

void MapCache::setEntityEffect(const EntityKey& uniqueKey, const pv::Node::Ptr& node) {
  // The old node has to go first, because `emplace` would keep an existing entry and drop the new
  // node.
  removeEntityEffect(uniqueKey);
  effects_.emplace(uniqueKey, node);
}

void MapCache::removeEntityEffect(const EntityKey& uniqueKey) {
  // An unknown key gives an empty handle, and a node that has already died gives null from `lock`.
  // Both end here without effect.
  const auto entry = effects_.extract(uniqueKey);
  if (const auto node = entry ? entry.mapped().lock() : nullptr) node->removeFromParent();
}

void MapCache::clearDateCopyEffect() {
  // The member is emptied before any node is removed, so nothing that a removal sets off can
  // disturb the loop.
  for (const auto& [key, effect] : std::exchange(effects_, {}))
    if (const auto node = effect.lock()) node->removeFromParent();
}
