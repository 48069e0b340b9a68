// Worship: some money for renown, a few times a day.
#include "config/Worship.h"

#include "Rules.h"
#include "rules/Trade.h"
#include "schema/binary/worship.h"

namespace standin {
namespace {

struct Worships {
  int day = 0, count = 0;
  SAVED(Worships, day, count);
};

Worships& worshipsOf(Role& role) { return renewedDaily(role.state<Worships>()); }

ServerRepWorshipInfo infoFor(Role& role) {
  return {.count = static_cast<std::uint8_t>(worshipsOf(role).count)};
}

void worship(Role& role, const ClientReqWorship& ask) {
  const WorshipRules& rules = worshipconfig::get();
  require(ask.type >= 1 && ask.type <= rules.worshipType.size(), "没有这种祭礼");
  require(worshipsOf(role).count < rules.worshipCount, "今天已经祭拜够了");
  const WorshipRules::Kind& kind = rules.worshipType[ask.type - 1u];
  const Trade deal{.take = kind.consumes, .give = kind.rewards};
  if (canTrade(role, deal)) {
    // Sent before the trade, since the client adds the reward to the renown that it knows.
    ++worshipsOf(role).count;
    role.send(infoFor(role));
  }
  trade(role, deal);
}

}  // namespace

void addWorshipRules(GameServer& server) {
  server.on([](Role& role, const ClientReqWorshipInfo&) { return infoFor(role); });
  server.on(worship);
  server.onEntry(Entry::other, [](Role& role) { role.send(infoFor(role)); });
  server.listen([](Role& role, const DayBegun&) { role.send(infoFor(role)); });
}

}  // namespace standin
