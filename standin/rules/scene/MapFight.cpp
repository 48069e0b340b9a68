// Real-time blows at the monsters of a scene. They don't strike back, and give nothing. The reports of such
// fights have no form on the wire, so a blow is told as a change of the monster's life.
#include "Rules.h"
#include "config/Skills.h"
#include "rules/Skills.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Stage.h"
#include "schema/remote/operation.h"

using Proto::Game::IOperationProxy;

namespace standin {
namespace {

constexpr double MAX_DISTANCE = 700;  // pixels; the role may have stopped anywhere on its last leg
constexpr double FALL_SECONDS = 1.5;

struct Wounds {
  std::map<std::int64_t, int> lifeByHandle;  // of the monsters that have been hit
};

void removeFallen(Role& role, std::int64_t handle) {
  GameServer& server = role.server();
  server.after(FALL_SECONDS, [&server, weak = stageOf(role).weak_from_this(), handle] {
    server.transient<Wounds>().lifeByHandle.erase(handle);
    if (const auto stage = weak.lock()) stage->removeBeaten(handle);
  });
}

/// Does nothing unless the handle is that of a living monster near the role.
void strike(Role& role, const Skill& skill, std::int64_t handle) {
  const ServerEntityAppear* monster = stageOf(role).findEntity(handle);
  if (!monster || monster->entityType != number(EEntityType::enMonster)) return;
  if (pv::Point::distance(pointOf(*monster), positionOf(role)) > MAX_DISTANCE) return;
  int& life = role.server().transient<Wounds>().lifeByHandle.try_emplace(handle, monster->hp).first->second;
  if (life == 0) return;
  life = std::max(0, life - std::max(1, role.actor.outAttack * skill.layer().power / 100));
  stageOf(role).send(
      ServerEntityPropertyChange{.handle = handle, .propertyList = {{number(PropCreature::P_HP), life}}});
  if (life == 0) removeFallen(role, handle);
}

void fight(Role& role, const IOperationProxy::fight& call) {
  require(!isFighting(role), "正在战斗中");
  const Skill* skill = skillReader::getSkillConfig(call.fightTo.code);
  require(skill && findSkill(role, skill->id), "尚未学会这门武学");
  std::set<std::int64_t> handles;
  for (const auto& entityId : call.fightTo.entityIds)
    if (std::ssize(handles) < skill->map.goalNum) handles.insert(entityId.id);
  for (const std::int64_t handle : handles) strike(role, *skill, handle);
}

}  // namespace

void addMapFightRules(GameServer& server) { server.on(fight); }

}  // namespace standin
