// In older worlds the sample people and the demo role had many times the power that their level and equipment
// are worth. As a feature of its own, this mends each of those worlds once.
#include "Rules.h"
#include "rules/Equipment.h"
#include "rules/scene/People.h"

namespace standin {
namespace {

constexpr int DEMO_POWER = 68000;  // which the demo role had at level 40, without equipment

/// In those worlds, whatever a level is worth today.
int powerOfLevel(int level) { return 58 + 62 * level; }

void correctPower(World& world) {
  if (world.features.empty()) return;  // a new one
  for (Role* person : samplePeople(world)) {
    std::int64_t power = powerOfLevel(person->actor.level);
    for (const auto& [type, piece] : wornBy(*person)) power += propCfgsReader::getPower(attributesOf(piece));
    setProperty(*person, PropertyIndex::P_FIGHT_VALUE, power);
  }
  for (Role* role : world.roles())
    if (role->tester && role->actor.fightValue >= DEMO_POWER)
      setProperty(*role, PropertyIndex::P_FIGHT_VALUE,
                  role->actor.fightValue - DEMO_POWER + powerOfLevel(40));
}

}  // namespace

void addPlainPowerRules(GameServer& server) { server.onNewWorld(correctPower); }

}  // namespace standin
