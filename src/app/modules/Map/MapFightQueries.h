#pragma once

#include <memory>

#include "app/common/FeatureQueries.h"

class EntityData;
struct Skill;
namespace Proto::BroadCast {
struct SBeginFight;
struct SDoFights;
}  // namespace Proto::BroadCast

/// What taps and jobs ask of the fights on the map.
// TODO(fights): call the fight utilities and the skill cache instead.
struct MapFightQueries {
  struct Fire {
    const Skill* skillInfo = nullptr;
    std::shared_ptr<EntityData> target = {};
    bool canRefind = false;     // another target may be picked
    bool showErrorMsg = false;  // refusals show their tips
  };

  /// Checks the skill and the target, and orders the walk into reach.
  std::function<void(const Fire&)> kingFire = [](const Fire&) {};
  /// Strikes from where the player stands.
  std::function<void(const Fire&)> findEntitiesAndFire = [](const Fire&) {};
  std::function<void(const Proto::BroadCast::SBeginFight&)> playSBeginFight = [](auto&) {};
  std::function<void(const Proto::BroadCast::SDoFights&)> playSDoFights = [](auto&) {};
  Query<bool(const Skill&, const EntityData&)> isEntityInAttackDistance;
  /// The first of the player's active skills; null unless it is learned.
  Query<const Skill*()> getFirstActiveSkill;
  /// The skill that the automatic fight uses next.
  Query<const Skill*()> getNextSkillInfo;
};
