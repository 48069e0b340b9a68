// The map controller's handlers for taps, swipes, the joystick and the selection.
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapCamera.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Map/MapModule.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/Skill/SkillCache.h"
#include "config/Skills.h"

using Cache::mapCache;
using Define::EEntityType;
using EventDispatcher::dispatchEvent;
using namespace EventType;
using namespace MapDefines;

namespace {

// The limit is inclusive: a monster 850 pixels from the king is still attacked as the target, one
// at 851 is not. Being too far away does not end the selection.
constexpr double MAX_SKILL_TARGET_DISTANCE = 850;  // pixels
constexpr int PARADE_COIN_MONSTER = 451040001;     // shows no name, even when selected

bool isPlayerOrPet(const EntityData& entity) {
  return entity.getEntityType() == EEntityType::enActor || entity.getEntityType() == EEntityType::enPet;
}

// A quest goes before a talk. The quest cache answers 0 when it has no quest to carry out at this
// NPC, and just then the king is sent over to talk.
void tapNpc(const std::shared_ptr<NpcEntityData>& npc) {
  const int questId = Cache::questCache().getNPCCanExecQuest(npc->getNpcId());
  if (questId != 0) return dispatchEvent(QUEST_EXEC_TASK, {questId});
  dispatchEvent(MAP_GOTO_AND_TALK, {npc});
}

// Serves the second tap on a fighter. A boss that is collected instead of fought must be sorted
// out first, or the king would strike it.
void tapSelectedFighter(const EntityData::Ptr& entity) {
  if (EntityUtil::isCollectBoss(*entity)) return dispatchEvent(MAP_GOTO_AND_COLLECT, {entity});
  const SkillCache& skills = Cache::skillCache();
  // The attack uses the skill in slot 1 of the current column. With no skill there the pointer is
  // null and the tap ends without a blow.
  if (const LearnedSkill* first = skills.getSkillDataBySoltId(1, skills.gtCurColumnID()))
    MapDefines::FightUtil::kingFire(
        {.skillInfo = skillReader::getSkillConfig(first->uid), .target = entity, .showErrorMsg = true});
}

// Decides whether the selected entity may be handed to kingFire. Without king data no distance can
// be measured, so whatever is neither an NPC nor a teleport passes.
bool isSkillTarget(const EntityData& entity) {
  if (entity.getEntityType() == EEntityType::enNpc || entity.getEntityType() == EEntityType::enTeleport)
    return false;
  const auto king = mapCache().kingEntityData;
  return !king ||
         MapUtil::getDistanceBy2Pos(king->getPixelPos(), entity.getPixelPos()) <= MAX_SKILL_TARGET_DISTANCE;
}

/// NPCs that teleport, and those without a row, get no sign.
void showSelectionSign(MapModule& view, const std::shared_ptr<NpcEntityData>& npc) {
  const NpcRow* row = scenesReader::findNpcInfo(npc->getNpcId());
  if (!row) return;
  // The fight type is tested before the teleport type, so an NPC that has both gets the attack
  // sign.
  if (row->hasType(Define::NPC_TYPE_FIGHT)) return view.updateSelectedEntity(npc, MapModule::Sign::attack);
  if (!row->hasType(Define::NPC_TYPE_TELEPORT)) view.updateSelectedEntity(npc);
}

// Takes back what showSelected did. Players and pets lose the name again only if their data still
// says that it is shielded.
void showDeselected(EntityData& entity) {
  if (entity.getEntityType() == EEntityType::enMonster) entity.setHeadwearVisible(false);
  if (isPlayerOrPet(entity) && entity.getHeadwearShielded())
    entity.dispatchEvent(MAP_SET_ENTITY_HEADWEAR_SHIELDED, {.shielded = true});
  entity.dispatchEvent(MAP_SET_ENTITY_LIFEBAR_VISIBLE, {.visible = false});
}

void showSelected(EntityData& entity) {
  auto* monster = dynamic_cast<MonsterEntityData*>(&entity);
  if (monster && monster->getBossCode() != PARADE_COIN_MONSTER) monster->setHeadwearVisible(true);
  // BaseEntity ignores the value in this event. It takes it as a cue to work out the visibility
  // afresh from the entity's data and the selection.
  if (isPlayerOrPet(entity)) entity.dispatchEvent(MAP_SET_ENTITY_HEADWEAR_SHIELDED, {.shielded = false});
}

}  // namespace

void MapController::listenToInput() {
  listen(MAP_GROUND_GESTURE, &MapController::groundGestureHandler);
  listen(MAP_TAP_ENTITY, &MapController::tapEntityHandler);
  listen(MAP_KING_USE_SKILL, &MapController::kingUseSkillHandler);
  listen(MAP_CHANGE_SELECTED_ENTITY, &MapController::changeSelectedEntityHandler);
  listen(JOYSTICK_MOVE_BEGAN, &MapController::joystickMoveBeganHandler);
  listen(JOYSTICK_MOVE_END, &MapController::joystickMoveEndHandler);
}

// Each gesture leaves the function mode of the main UI. After that a tap moves the king or the
// camera, an upward swipe starts the zazen, and other gestures do nothing more.
void MapController::groundGestureHandler(const MapGroundGesture& gesture) {
  Cache::mainUICache().exitFuncMode();
  if (gesture.type == GestureTypes::TAP) return tapGround(gesture.point);
  const auto king = mapCache().kingEntityData;
  // The status test keeps a second swipe from starting a zazen that is already under way.
  if (gesture.type == GestureTypes::MOVE_UP && king && !EntityUtil::isZazenStatus(king->getData()->status))
    king->startZazen();
}

// When the king is absent, busy or merely watching, the tap steers the camera instead of the king.
void MapController::tapGround(pv::Point point) {
  if (MapCamera::getInSpectatorMode() || !mapCache().kingEntityData || !isKingNormalStatus())
    return MapCamera::updateCameraTargetPos(point);
  const MapPoint tile = MapUtil::pixel2TilePos({.x = point.x, .y = point.y});
  // A tile that the king can't move to swallows the tap: neither he nor the camera moves.
  if (!kingCanMove(tile)) return;
  dispatchEvent(MAP_GOTO_AND_STAY, {.tile = tile, .showPointSign = true, .triggerByUser = true});
  view().drawAStarPath();
}

// NPCs, teleports, gatherable things and drop bags react to the first tap. Monsters, players and
// pets are only selected by it and need a second one to be attacked.
void MapController::tapEntityHandler(const MapTapEntity& tap) {
  if (!isKingNormalStatus()) return;
  Cache::mainUICache().exitFuncMode();
  const EntityData::Ptr entity = tap.entity;
  if (!entity) return;
  // This must be read before the event below. Once changeSelectedEntityHandler has stored the new
  // selection, the comparison would hold for a first tap too, and that tap would already attack.
  const bool wasSelected = entity == mapCache().selectedEntityData;
  dispatchEvent(MAP_CHANGE_SELECTED_ENTITY, {entity});
  switch (entity->getEntityType()) {
    case EEntityType::enNpc:
      // The cast is unchecked, so it relies on each entity of type enNpc being an NpcEntityData.
      return tapNpc(std::static_pointer_cast<NpcEntityData>(entity));
    case EEntityType::enTeleport:
      return dispatchEvent(MAP_GOTO_AND_PASS, {.teleport = entity, .triggerByUser = true});
    case EEntityType::enGatherMonster:
      return dispatchEvent(MAP_GOTO_AND_COLLECT, {entity});
    case EEntityType::enDropBag:
      // std::get throws if the key holds another type than a 64-bit integer, so drop bags must be
      // keyed by their handle.
      return dispatchEvent(MAP_PICKUP_ITEM_REQ, {std::get<std::int64_t>(entity->getUniqueKey())});
    default:  // monsters, players and pets
      if (wasSelected) tapSelectedFighter(entity);
  }
}

void MapController::kingUseSkillHandler(const MapKingUseSkill& use) {
  // Stored before the early returns below, so the choice of skill is kept even if the king first
  // goes off to collect or to walk.
  Cache::autoFightCache().nextCustomAttackSkillInfo = use.skillInfo;
  EntityData::Ptr target = mapCache().selectedEntityData;
  if (target) {
    dispatchEvent(MAP_UPDATE_TAP_POINT_SIGN, {.visible = false});
    if (EntityUtil::isCollectBoss(*target)) return dispatchEvent(MAP_GOTO_AND_COLLECT, {target});
    if (EntityUtil::isCoinBoss(*target))
      return dispatchEvent(MAP_GOTO_AND_STAY, {.tile = target->getTilePos(), .showPointSign = true});
    // Only the local pointer is cleared; the entity stays selected in the cache. kingFire then
    // gets no target but may look for one, as canRefind is set.
    if (!isSkillTarget(*target)) target = nullptr;
  }
  MapDefines::FightUtil::kingFire({.skillInfo = use.skillInfo, .target = target, .canRefind = true});
}

// Moves the selection to another entity, or clears it when the event carries null. Both pointers
// may be null, so each step below tests its own.
void MapController::changeSelectedEntityHandler(const MapChangeSelectedEntity& change) {
  const EntityData::Ptr selected = change.entity;
  // The cache changes first, so that handlers of the events sent below already find the new
  // selection there.
  const EntityData::Ptr previous = std::exchange(mapCache().selectedEntityData, selected);
  hideSelectionSign();
  if (const auto npc = std::dynamic_pointer_cast<NpcEntityData>(selected)) showSelectionSign(view(), npc);
  // The old entity has to come first. When a selected monster is selected again, both pointers are
  // the same: its name is hidden here and shown again by the next line. The other way round it
  // would stay hidden.
  if (previous) showDeselected(*previous);
  if (selected && !selected->getIsKing()) showSelected(*selected);
  dispatchEvent(MAP_SELECTED_ENTITY_CHANGED, {selected, previous});
}

// Steering by hand overrides the current target and a hangup of type TASK. Other hangup types go
// on.
void MapController::joystickMoveBeganHandler() {
  dispatchEvent(MAP_UPDATE_TAP_POINT_SIGN, {.visible = false});
  Cache::autoFightCache().attackingEntity.reset();
  if (Cache::autoFightCache().getHangupType() == HangupType::TASK) dispatchEvent(AUTO_FIGHT_STOP);
  if (const auto king = mapCache().kingEntityData) king->startAngleMove();
}

void MapController::joystickMoveEndHandler() {
  if (const auto king = mapCache().kingEntityData) king->stopAngleMove();
  // Sent after the king has been stopped, so that listeners don't work with a king who is still
  // moving.
  dispatchEvent(AUTO_FIGHT_UPDATE_RANGE_CENTER);
}
