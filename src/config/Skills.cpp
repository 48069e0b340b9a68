#include "config/Skills.h"

static void readFields(config::Fields& field, Skill::Layer& layer) {
  field("castEffect", layer.castEffect);
  field("bulletEffect", layer.bulletEffect);
  field("behitEffect", layer.behitEffect);
}

static void readFields(config::Fields& field, Skill& row) {
  field("id", row.id);
  field("name", row.name);
  field("subLayer", row.subLayer);
}

const Skill* skillReader::getSkillConfig(std::int64_t skillId) { return all().find(skillId); }

const config::Table<Skill>& skillReader::all() { return config::table<Skill>(); }
