/*
 * Keeps a role's credit in its saved state and shows it to the client, quietly on entry and as
 * news after a change. Changes go through changeCredit(), which checks the new balance before it
 * stores it, so a refused change leaves the old one.
 */
#include "rules/activity/Credit.h"

#include <cstdint>

#include "rules/activity/Activities.h"
#include "schema/remote/entityupdate.h"

namespace standin {
namespace {

constexpr std::int64_t DEMO_BALANCE = 25;

struct Credit {
  std::int64_t balance = 0;
  SAVED(Credit, balance);
};

void pushCredit(Role& role, bool isNews) {
  pushBalance(role, Proto::Public::EEntityAttribute::EAttributeCredit, static_cast<int>(creditOf(role)),
              isNews);
}

}  // namespace

std::int64_t creditOf(Role& role) { return role.state<Credit>().balance; }

void changeCredit(Role& role, std::int64_t change) {
  const std::int64_t balance = creditOf(role) + change;
  require(balance >= 0, "信誉不足");
  // pushCredit() narrows the balance to an int, so it must fit into one.
  require(balance <= INT32_MAX, "信誉已达上限");
  role.state<Credit>().balance = balance;
  pushCredit(role, /*isNews=*/true);
}

ACTIVITY_RULES(Credit) {
  server.onEntry(Entry::other, [](Role& role) { pushCredit(role, /*isNews=*/false); });
  server.listen([](Role& role, const DemoRoleCreated&) {
    // Only an empty balance is filled.
    if (creditOf(role) == 0) changeCredit(role, DEMO_BALANCE);
  });
}

}  // namespace standin
