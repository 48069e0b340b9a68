// Whether the player can use a skill on the map.
#pragma once

class EntityData;
struct Skill;
enum class Tips;

namespace MapDefines::SkillUtil {

/// False while it cools down, or if it has to be learned and is not.
bool isSkillUseable(const Skill& skillInfo, Tips tips);
/// Whether the player, walking up to the entity, may stop and use the skill. This is not the range that the
/// skill hits.
bool isEntityInAttackDistance(const EntityData& entity, const Skill& skillInfo);

}  // namespace MapDefines::SkillUtil
