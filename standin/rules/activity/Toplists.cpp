// Activities that compare players. The sample people have done as much as their id suggests; what the role
// itself has done is the "num" of its progress.
#include <algorithm>

#include "rules/Profile.h"
#include "rules/activity/Activities.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using namespace Proto::Game;
using Proto::Command::EGateCommand;
using Proto::Command::EPublicCommand;

namespace standin {
namespace {

constexpr std::size_t LENGTH = 15;

struct Standing {
  Role* who = nullptr;
  int value = 0;
};

int ownValue(Role& role, const Activity& activity) {
  return static_cast<int>(progressOf(role, activity)["num"].toInteger());
}

/// The first ones of the people and the role, by what they have done out of `most`.
std::vector<Standing> standingsOf(Role& role, const Activity& activity, int most) {
  std::vector<Standing> all;
  if (const int own = ownValue(role, activity); own > 0) all.push_back({&role, own});
  for (Role* person : samplePeople(role.world()))
    all.push_back({person, static_cast<int>(person->id() % 101 * 37 % 101 + activity.id % 7) * most / 108});
  std::erase_if(all, [](const Standing& each) { return each.value == 0; });
  std::ranges::stable_sort(all, std::greater(), &Standing::value);
  if (all.size() > LENGTH) all.resize(LENGTH);
  return all;
}

void sendAmounts(Role& role, const Activity& activity) {
  SSeqRACToplistData list{
      .activeCode = static_cast<int>(activity.code),
      .entityId = entityIdOf(role),
      .myToplistData = {
          .entityId = entityIdOf(role), .name = role.name(), .value = ownValue(role, activity)}};
  for (const Standing& each : standingsOf(role, activity, 6000))
    list.toplistDatas.push_back({.rank = static_cast<int>(list.toplistDatas.size()) + 1,
                                 .entityId = entityIdOf(*each.who),
                                 .name = each.who->name(),
                                 .value = each.value});
  role.push(EGateCommand::ECmdGatePushRACToplistData, list);
}

SSeqKillBossInfo countsOf(Role& role, const Activity& activity, int most) {
  SSeqKillBossInfo list{.killNum = ownValue(role, activity)};
  for (const Standing& each : standingsOf(role, activity, most))
    list.killBossInfos.push_back({.minPlayer = playerCardOf(*each.who),
                                  .rank = static_cast<int>(list.killBossInfos.size()) + 1,
                                  .killNum = each.value});
  return list;
}

void pushCounts(Role& role) {
  for (const Activity& activity : activitiesOf(role.server())) {
    if (!activity.isRunning()) continue;
    if (activity.code == EActiveType::EActiveTypeKillBossToplist)
      role.push(EGateCommand::ECmdGatePushKillBossData, countsOf(role, activity, 25));
    if (activity.code == EActiveType::EActiveTypeSendFlowerToplist)
      role.push(EPublicCommand::ECmdPublicSendFlowerPushData, countsOf(role, activity, 99));
    if (activity.code == EActiveType::EActiveTypeRecvFlowerToplist)
      role.push(EPublicCommand::ECmdPublicRecvFlowerPushData, countsOf(role, activity, 99));
  }
}

}  // namespace

ACTIVITY_RULES(Toplists) {
  onAsk(EActiveTemplate::EActiveTempLateConsumeAndRecharge, sendAmounts);
  server.onEntry(Entry::other, pushCounts);
}

}  // namespace standin
