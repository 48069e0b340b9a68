/*
 * Reads the animated clothes, weapons and wings into one record. roleModels() hands out that
 * shared record by const reference, so callers look entries up in it without a copy.
 */
#include "config/RoleModels.h"

#include "config/Table.h"

static void readFields(config::Fields& field, RoleModels::Entry& entry) {
  field("path", entry.path);
  field("divCareer", entry.divCareer);
  field("variants", entry.variants);
}

static void readFields(config::Fields& field, RoleModels& table) {
  field("defaultClothes", table.defaultClothes);
  field("defaultWeapon", table.defaultWeapon);
  field("defaultWing", table.defaultWing);
  field("models", table.models);
}

const RoleModels& roleModels() { return config::record<RoleModels>(); }
