#include "rules/activity/Activities.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"

namespace standin {

/// The bosses of this world are always slain by the time that somebody asks.
static void tellBosses(Role& role, const Activity&) {
  constexpr int allKilled = 1;
  role.push(Proto::Command::EGateCommand::ECmdGateBossRaidExsitInfo, Proto::Public::SInteger{.v = allKilled});
}

ACTIVITY_RULES(BossRaid) { onAsk(EActiveTemplate::EActiveTemplateBossRaid, tellBosses); }

}  // namespace standin
