// The bosses come at the times of the day that the activity names, and are slain some minutes later.
#include <algorithm>

#include "engine/core/Clock.h"
#include "rules/activity/Activities.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"

namespace standin {
namespace {

constexpr int SLAIN_AFTER = 600;  // seconds

bool areOut(const Activity& raid) {
  const auto now = pv::Clock::calendar(pv::Clock::now());
  return std::ranges::any_of(raid.viewData()["refresh_dt"].list(), [&](const pv::Json& time) {
    int hour = 0, minute = 0, second = 0;
    if (std::sscanf(time.toText().c_str(), "%d:%d:%d", &hour, &minute, &second) != 3) return false;
    const int since = (now.hour - hour) * 3600 + (now.min - minute) * 60 + now.sec - second;
    return since >= 0 && since < SLAIN_AFTER;
  });
}

void tellBosses(Role& role, const Activity& raid) {
  role.push(Proto::Command::EGateCommand::ECmdGateBossRaidExsitInfo,
            Proto::Public::SInteger{.v = areOut(raid) ? 0 : 1});
}

/// Tells all who are online when the bosses have come or were slain.
void announce(GameServer& server, bool& wereOut) {
  for (const Activity& raid : activitiesOf(server)) {
    if (raid.activeTemplate() != EActiveTemplate::EActiveTemplateBossRaid || !raid.isRunning()) continue;
    const bool isOut = areOut(raid);
    if (std::exchange(wereOut, isOut) == isOut) continue;
    for (Role* role : server.world.onlineRoles()) tellBosses(*role, raid);
  }
}

}  // namespace

ACTIVITY_RULES(BossRaid) {
  onAsk(EActiveTemplate::EActiveTemplateBossRaid, tellBosses);
  server.every(1, [&server, wereOut = false]() mutable { announce(server, wereOut); });
}

}  // namespace standin
