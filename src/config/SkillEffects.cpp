/*
 * Maps the fields of an effect's JSON row onto SkillEffect and looks rows up by id. The search by
 * id goes through the whole-table accessor, so both see the same table.
 */
#include "config/SkillEffects.h"

static void readFields(config::Fields& field, SkillEffect& row) {
  field("id", row.id);
  field("list", row.list);
  field("effect", row.effect);
  field("type", row.type);
  // In percent, so the limits span a hundredfold size in either sign.
  field("scale", row.scale, {-10'000, 10'000});
  field("offsetX", row.offsetX);
  field("offsetY", row.offsetY);
  field("bulletType", row.bulletType);
  field("bulletSpeed", row.bulletSpeed);
  field("bulletVanishType", row.bulletVanishType);
  field("cycleTime", row.cycleTime);
  field("cycleType", row.cycleType);
  field("dTime", row.dTime);
  field("delayTime", row.delayTime);
  field("repeatCount", row.repeatCount, {0, 100});
  field("interval", row.interval);
}

const SkillEffect* skillEffectsReader::getSkillEffectsConfig(std::int64_t effectId) {
  return all().find(effectId);
}

const config::Table<SkillEffect>& skillEffectsReader::all() { return config::table<SkillEffect>(); }
