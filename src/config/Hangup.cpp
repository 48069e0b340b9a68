/*
 * Reads the rules of idling and looks up speed-ups by option and drop tiers by dungeon, all from
 * the one record that `hangupconfig()` returns.
 */
#include "config/Hangup.h"

#include "config/EntryAt.h"
#include "config/Table.h"

static void readFields(config::Fields& field, HangupConfig::SpeedUp& row) {
  field("rate", row.rate, {1, 100});
  field("level", row.level);
  field("consumes", row.consumes);
}

static void readFields(config::Fields& field, HangupConfig::Tier& row) {
  field("floor", row.floor);
  field("scriptdropId", row.scriptdropId);
}

static void readFields(config::Fields& field, HangupConfig& row) {
  field("speedUpRateInfo", row.speedUpRateInfo);
  field("outlineHangupInfo", row.outlineHangupInfo);
  field("firstPassBossFloor", row.firstPassBossFloor);
  field("nextPassBossFloor", row.nextPassBossFloor);
}

const HangupConfig::SpeedUp* HangupConfig::findSpeedUp(int option) const {
  // The option is a position in the list counted from 1, not the `rate` of the row.
  return config::entryAt(speedUpRateInfo, option);
}

const std::vector<HangupConfig::Tier>& HangupConfig::tiersOf(int fubenId) const {
  // Shared by all dungeons without tiers; being static, it stays valid after the return.
  static const std::vector<Tier> none;
  const auto found = outlineHangupInfo.find(fubenId);
  return found == outlineHangupInfo.end() ? none : found->second;
}

const HangupConfig& hangupconfig() { return config::record<HangupConfig>(); }
