/*
 * Loads the game's constants into one shared record, with typed fields for some and a map by name
 * for others.
 */
#include "config/Consts.h"

#include "config/Table.h"

static void readFields(config::Fields& field, Consts& consts) {
  field("values", consts.values);
  field("commonSkillId", consts.commonSkillId);
  field("titleOpenLv", consts.titleOpenLv);
  field("minGridCnt", consts.minGridCnt);
  field("cellTime", consts.cellTime);
  field("repairCount", consts.repairCount);
  field("refineItem", consts.refineItem);
  field("refineCount", consts.refineCount);
  field("washCount", consts.washCount);
  field("maxFriends", consts.maxFriends);
  field("friendRefresh", consts.friendRefresh);
  field("moneyItems", consts.moneyItems);
  field("updateCodes", consts.updateCodes);
  field("expEffect", consts.expEffect);
  field("itemShowCodes", consts.itemShowCodes);
}

const Consts& consts() { return config::record<Consts>(); }

// A result of 0 can also be a stored value. Comparing the iterator with a second `consts()` call
// works because both calls refer to the same record.
int ConstConfig::getConstValueByName(const std::string& name) {
  const auto found = consts().values.find(name);
  return found == consts().values.end() ? 0 : found->second;
}
