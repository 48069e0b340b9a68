// Real-time blows at the monsters of a scene. They don't strike back, and give nothing.
#include "Rules.h"
#include "config/Skills.h"
#include "rules/Skills.h"
#include "rules/scene/Stage.h"
#include "schema/remote/broadcast.h"
#include "schema/remote/command.h"
#include "schema/remote/operation.h"
#include "schema/remote/skilldef.h"

namespace standin {
namespace {

using namespace Proto::BroadCast;
using Proto::Game::IOperationProxy;
using Proto::Public::EEntityAttribute;
using Proto::Public::EHurtType;
using Proto::Public::SEntityId;
using enum EEntityAttribute;

constexpr double MAX_DISTANCE = 700;  // pixels; the role may have stopped anywhere on its last leg
constexpr int CRITICAL_PERCENT = 20;
constexpr double FALL_SECONDS = 1.5, RESPAWN_SECONDS = 20;

struct Wounds {
  int lastAttackId = 0;
  std::map<std::int64_t, int> lifeByHandle;  // of the monsters that have been hit
};

/// Null unless the id names a living monster near the role.
const ServerEntityAppear* findTarget(Role& role, const SEntityId& id) {
  const ServerEntityAppear* monster = stageOf(role).findEntity(id.id);
  if (!monster || monster->entityType != number(EEntityType::enMonster)) return nullptr;
  const auto& lives = role.server().transient<Wounds>().lifeByHandle;
  const bool isAlive = !lives.contains(monster->handle) || lives.at(monster->handle) > 0;
  return isAlive && pv::Point::distance(pointOf(*monster), positionOf(role)) <= MAX_DISTANCE ? monster
                                                                                             : nullptr;
}

void removeFallen(Role& role, std::int64_t handle) {
  GameServer& server = role.server();
  server.after(FALL_SECONDS, [&server, stage = stageOf(role).weak_from_this(), handle] {
    server.transient<Wounds>().lifeByHandle.erase(handle);
    if (const auto alive = stage.lock(); alive && alive->findEntity(handle))
      alive->removeFor(handle, RESPAWN_SECONDS);
  });
}

std::vector<Proto::Public::SAttributeUpdate> strike(Role& role, const Skill& skill,
                                                    const ServerEntityAppear& monster) {
  const bool isCritical = role.server().dice.percent(CRITICAL_PERCENT);
  const int hurt = std::max(1, role.actor.outAttack * skill.layer().power / 100) * (isCritical ? 2 : 1);
  int& life =
      role.server().transient<Wounds>().lifeByHandle.try_emplace(monster.handle, monster.hp).first->second;
  life = std::max(0, life - hurt);
  if (life == 0) removeFallen(role, monster.handle);
  return {{.attribute = EAttributeHurt, .value = hurt},
          {.attribute = EAttributeHurtType,
           .value = number(isCritical ? EHurtType::EHurtTypeCrit : EHurtType::EHurtTypeNormal)},
          {.attribute = static_cast<EEntityAttribute>(PropCreature::P_HP), .value = life}};
}

void fight(Role& role, const IOperationProxy::fight& call) {
  const Skill* skill = skillReader::getSkillConfig(call.fightTo.code);
  require(skill && findSkill(role, skill->id), "尚未学会这门武学");
  SBeginFight begin{
      .attackId = ++role.server().transient<Wounds>().lastAttackId,
      .fromEntity = {.type = number(EEntityType::enActor), .id = static_cast<int>(role.id())},
      .propertyUpdates = {{.attribute = EAttributeAttackSkill, .value = skill->id},
                          {.attribute = EAttributeOrientation, .value = call.fightTo.orientation}}};
  SDoFights results;
  for (const SEntityId& id : call.fightTo.entityIds) {
    const ServerEntityAppear* monster = findTarget(role, id);
    if (!monster || std::ssize(begin.toEntitys) >= skill->map.goalNum ||
        std::ranges::count(begin.toEntitys, id) > 0)
      continue;
    begin.toEntitys.push_back(id);
    results.doFights.push_back({begin.attackId, begin.fromEntity, id, strike(role, *skill, *monster)});
  }
  for (const Role* watcher : stageOf(role).players()) {
    watcher->push(Proto::Command::ECmdBroadCast::ECmdBroadcastEntityBeginFight, begin);
    watcher->push(Proto::Command::ECmdBroadCast::ECmdBroadcastEntityDoFight, results);
  }
}

}  // namespace

void addMapFightRules(GameServer& server) { server.on(fight); }

}  // namespace standin
