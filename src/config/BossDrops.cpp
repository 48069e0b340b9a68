#include "config/BossDrops.h"

#include "config/Table.h"

static void readFields(config::Fields& field, BossDrop& row) {
  field("id", row.id);
  field("dropStr", row.dropStr);
}

const BossDrop* T_boss_drop::getInfoByCode(int id) { return config::table<BossDrop>().find(id); }

std::vector<Reward> T_boss_drop::itemsOf(const BossDrop& drop) {
  constexpr int item = 3;  // `ERewardItem`
  // A drop has three numbers, like a reward text; but its amount comes before the item.
  std::vector<Reward> items = FixedGiftBagConfig::parseRewards(drop.dropStr);
  for (Reward& each : items) each = {item, static_cast<int>(each.amount), each.id};
  return items;
}
