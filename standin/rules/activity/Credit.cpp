#include "rules/activity/Credit.h"

#include <cstdint>

#include "rules/activity/Activities.h"
#include "schema/remote/command.h"
#include "schema/remote/entityupdate.h"

namespace standin {
namespace {

constexpr int LOGIN_CODE = 6;  // of consts.json: a balance that the role has had before
constexpr std::int64_t DEMO_BALANCE = 200;

struct Credit {
  std::int64_t balance = 0;
  SAVED(Credit, balance);
};

void pushCredit(Role& role, int code) {
  using Proto::Public::EEntityAttribute;
  role.push(Proto::Command::EGateCommand::ECmdGateMoneyUpdate,
            Proto::Public::SSeqAttributeUpdate{.code = code,
                                               .updates = {{EEntityAttribute::EAttributeCredit,
                                                            static_cast<std::int32_t>(creditOf(role))}}});
}

}  // namespace

std::int64_t creditOf(Role& role) { return role.state<Credit>().balance; }

void changeCredit(Role& role, std::int64_t change) {
  const std::int64_t balance = creditOf(role) + change;
  require(balance >= 0, "信誉不足");
  require(balance <= INT32_MAX, "信誉已达上限");
  role.state<Credit>().balance = balance;
  pushCredit(role, 0);
}

ACTIVITY_RULES(Credit) {
  server.onEntry(Entry::other, [](Role& role) { pushCredit(role, LOGIN_CODE); });
  server.listen([](Role& role, const DemoRoleCreated&) { changeCredit(role, DEMO_BALANCE); });
}

}  // namespace standin
