#include "config/Skills.h"

static void readFields(config::Fields& field, Skill::Layer& layer) {
  field("castEffect", layer.castEffect);
  field("bulletEffect", layer.bulletEffect);
  field("behitEffect", layer.behitEffect);
}

static void readFields(config::Fields& field, Skill::Timing& timing) {
  field("throw", timing.throwDelay);
  field("end", timing.endDelay);
  field("rate", timing.playRate);
}

static void readFields(config::Fields& field, Skill::OnMap& map) { field("needTarget", map.needTarget); }

static void readFields(config::Fields& field, Skill& row) {
  field("id", row.id);
  field("name", row.name);
  field("subLayer", row.subLayer);
  field("timing", row.timing);
  field("map", row.map);
}

const Skill* skillReader::getSkillConfig(std::int64_t skillId) { return all().find(skillId); }

const config::Table<Skill>& skillReader::all() { return config::table<Skill>(); }
