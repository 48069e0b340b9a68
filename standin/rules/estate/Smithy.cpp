/*
 * Answers the smithy's one request: finds the recipe for the wanted item, checks the building's
 * level against it, and trades the materials for one piece.
 */
#include "config/Items.h"
#include "rules/estate/Estate.h"

namespace standin {

/// Makes an item of materials and of what taking equipment apart has yielded.
static ServerRepSmithyMergeItem forge(Role& role, const ClientReqSmithyMergeItem& ask) {
  const int level = buildingOf(role, EVILLAHOUSETYPE::smithy, ask.slot).level;
  const auto& items = villaconfig::findBuilding(number(EVILLAHOUSETYPE::smithy))->items;
  const auto recipe = items.find(static_cast<int>(ask.id));
  // Comes before the level check, which reads the row that an unknown id does not have.
  require(recipe != items.end(), "铁匠铺不会打这个");
  require(level >= recipe->second.levelLimit,
          "铁匠铺需要" + std::to_string(recipe->second.levelLimit) + "级");
  trade(role, {.take = recipe->second.consume, .give = {item(recipe->first)}});
  role.tip("打造出了" + rowOf(recipe->first).name);
  return {.code = 0};
}

void addSmithyRules(GameServer& server) { server.on(forge); }

}  // namespace standin
