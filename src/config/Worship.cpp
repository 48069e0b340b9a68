/*
 * Reads the single record of worship rules; its list of kinds goes through the nested reader.
 */
#include "config/Worship.h"

#include "config/Table.h"

static void readFields(config::Fields& field, WorshipRules::Kind& row) {
  field("name", row.name);
  field("consumes", row.consumes);
  field("rewards", row.rewards);
  // Comes after the fields, because reading appends: an absent list gets one default entry here.
  row.consumes.resize(std::max<std::size_t>(row.consumes.size(), 1));
  row.rewards.resize(std::max<std::size_t>(row.rewards.size(), 1));
}

static void readFields(config::Fields& field, WorshipRules& row) {
  field("worshipCount", row.worshipCount);
  field("worshipType", row.worshipType);
}

const WorshipRules& worshipconfig::get() { return config::record<WorshipRules>(); }
