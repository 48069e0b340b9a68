/*
 * Stores the moment at which each cool-down ends and compares it with the steady clock when asked,
 * so no timer has to run.
 */
#include "app/modules/Skill/CoolDownCache.h"

#include "app/managers/Cache.h"
#include "config/Skills.h"
#include "engine/core/Clock.h"

void CoolDownCache::start(int skillId) {
  const double now = pv::steadyMilliseconds();
  sharedEnd_ = now + SHARED_TIME;
  // A skill without configuration still starts the shared wait, but gets no end of its own.
  if (const Skill* skill = skillReader::getSkillConfig(skillId))
    endBySkill_[skillId] = now + skill->map.coolDown;
}

void CoolDownCache::stop(int skillId) {
  sharedEnd_ = 0;
  endBySkill_.erase(skillId);
}

bool CoolDownCache::isPubSkillCoolDown() const { return pv::steadyMilliseconds() >= sharedEnd_; }

bool CoolDownCache::isSkillCoolDown(const Skill& skill) const {
  const auto end = endBySkill_.find(skill.id);
  return end == endBySkill_.end() || pv::steadyMilliseconds() >= end->second;
}

CoolDownCache& Cache::coolDownCache() { return ofRole<CoolDownCache>(); }
