#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Skill/BuffsCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "app/modules/Skill/SkillController.h"
#include "app/modules/Skill/SkillProxy.h"

FEATURE(Skill) {
  feature.controller<SkillController>(ModuleType::SKILL);
  feature.proxy<SkillProxy>(ModuleType::SKILL);
  feature.cache(Cache::skillCache, CacheOrder::skillCache);
  feature.cache(Cache::buffsCache, CacheOrder::buffsCache);
  feature.onEntry([] {
    Cache::skillCache().sethideBool(false);
    Cache::skillCache().setChatBool(false);
  });
  feature.onReturnToLogin([] { Cache::buffsCache().clear(); });
}
