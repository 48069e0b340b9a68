// The bosses of the raid are those on the hill behind the village. They return at each full hour (see
// `Stage::removeBeaten`), and the activity's `refresh_dt` says so to the players.
#include "rules/activity/Activities.h"
#include "rules/scene/Stage.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"

namespace standin {
namespace {

constexpr int HILL = 1100001;

void tellBosses(Role& role, const Activity&) {
  role.push(Proto::Command::EGateCommand::ECmdGateBossRaidExsitInfo,
            Proto::Public::SInteger{.v = isBossOut(role.server(), HILL) ? 0 : 1});
}

/// Tells all who are online when the bosses have come or were slain.
void announce(GameServer& server, bool& wereOut) {
  const bool isOut = isBossOut(server, HILL);
  if (std::exchange(wereOut, isOut) == isOut) return;
  for (const Activity& raid : activitiesOf(server))
    if (raid.activeTemplate() == EActiveTemplate::EActiveTemplateBossRaid && raid.isRunning())
      for (Role* role : server.world.onlineRoles()) tellBosses(*role, raid);
}

}  // namespace

ACTIVITY_RULES(BossRaid) {
  onAsk(EActiveTemplate::EActiveTemplateBossRaid, tellBosses);
  server.every(1, [&server, wereOut = true]() mutable { announce(server, wereOut); });
}

}  // namespace standin
