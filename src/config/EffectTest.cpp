/*
 * Loads the test window's effects into one shared record. Each of the seven categories is a list
 * of entries, which the first reader fills one by one.
 */
#include "config/EffectTest.h"

#include "config/Table.h"

static void readFields(config::Fields& field, EffectTest::Entry& entry) {
  field("caption", entry.caption);
  field("effects", entry.effects);
  field("rotation", entry.rotation);
}

static void readFields(config::Fields& field, EffectTest& test) {
  field("skill", test.skill);
  field("ui", test.ui);
  field("boss", test.boss);
  field("hit", test.hit);
  field("scene", test.scene);
  field("buff", test.buff);
  field("light", test.light);
}

const EffectTest& EffectTest::get() { return config::record<EffectTest>(); }
