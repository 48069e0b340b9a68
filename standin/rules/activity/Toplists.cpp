// Activities that compare players. The sample people have done as much as their id suggests; what the role
// itself has done is the "num" of its progress.
#include <algorithm>

#include "config/Monsters.h"
#include "rules/Mails.h"
#include "rules/Profile.h"
#include "rules/Ranks.h"
#include "rules/activity/Activities.h"
#include "rules/fight/Fights.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using namespace Proto::Game;
using Proto::Command::EGateCommand;
using Proto::Command::EPublicCommand;
using pv::Json;

namespace standin {
namespace {

// The number of places on a list. It also limits the rewards: whoever comes after these places has
// rank 0 in placeOf(), unless a ranking counts for the toplist.
constexpr std::size_t LENGTH = 15;

struct Standing {
  Role* who = nullptr;
  int value = 0;
};

// Reads the stored count only. countBosses() raises it for the boss toplist.
int ownValue(Role& role, const Activity& activity) {
  return static_cast<int>(progressOf(role, activity)["num"].toInteger());
}

/// What one of the sample people could have done at most. Only the strong beat bosses.
int mostOf(const Role& person, const Activity& activity) {
  if (activity.activeTemplate() == EActiveTemplate::EActiveTempLateConsumeAndRecharge) return 6000;
  return activity.code == EActiveType::EActiveTypeKillBossToplist ? static_cast<int>(person.actor.level) / 2
                                                                  : 99;
}

// Needs no dice, so a sample person has the same value at each call. Multiplying by 37 modulo 101
// scatters neighbouring ids over 0 to 100, and the activity shifts that by up to 6. For activity
// 10 and a most of 99, id 5 gives (84 + 3) * 99 / 108 = 79, while id 6 gives (20 + 3) * 99 / 108 =
// 21. As the sum is at most 106, the result stays under the most.
int valueOf(Role& role, const Activity& activity) {
  return isSamplePerson(role)
             ? static_cast<int>(role.id() % 101 * 37 % 101 + activity.id % 7) * mostOf(role, activity) / 108
             : ownValue(role, activity);
}

/// The first places of a toplist, with sample people and players.
std::vector<Standing> standingsOf(World& world, const Activity& activity) {
  std::vector<Standing> all;
  // Whoever has done nothing is left out, so a list can be shorter than its length, or empty.
  for (Role* each : rolesByLastRise(world, activity.id))
    if (const int value = valueOf(*each, activity); value > 0) all.push_back({each, value});
  // The sort must be stable: equal values keep the order of rolesByLastRise(), which decides who
  // stands first among them.
  std::ranges::stable_sort(all, std::greater(), &Standing::value);
  if (all.size() > LENGTH) all.resize(LENGTH);
  return all;
}

// The role's own amount goes along even if it has no place in the list.
void sendAmounts(Role& role, const Activity& activity) {
  SSeqRACToplistData list{
      .activeCode = static_cast<int>(activity.code),
      .entityId = entityIdOf(role),
      .myToplistData = {
          .entityId = entityIdOf(role), .name = role.name(), .value = ownValue(role, activity)}};
  // The rank is taken from the size before the entry is added, so the first entry gets 1.
  for (const Standing& each : standingsOf(role.world(), activity))
    list.toplistDatas.push_back({.rank = static_cast<int>(list.toplistDatas.size()) + 1,
                                 .entityId = entityIdOf(*each.who),
                                 .name = each.who->name(),
                                 .value = each.value});
  role.push(EGateCommand::ECmdGatePushRACToplistData, list);
}

SSeqKillBossInfo countsOf(Role& role, const Activity& activity) {
  SSeqKillBossInfo list{.killNum = ownValue(role, activity)};
  for (const Standing& each : standingsOf(role.world(), activity))
    list.killBossInfos.push_back({.minPlayer = playerCardOf(*each.who),
                                  .rank = static_cast<int>(list.killBossInfos.size()) + 1,
                                  .killNum = each.value});
  return list;
}

// Chooses the command by the code of the activity and sends nothing for other codes. That lets
// sendAllCounts() pass in each running activity.
void sendCounts(Role& role, const Activity& activity) {
  if (activity.code == EActiveType::EActiveTypeKillBossToplist)
    role.push(EGateCommand::ECmdGatePushKillBossData, countsOf(role, activity));
  if (activity.code == EActiveType::EActiveTypeSendFlowerToplist)
    role.push(EPublicCommand::ECmdPublicSendFlowerPushData, countsOf(role, activity));
  if (activity.code == EActiveType::EActiveTypeRecvFlowerToplist)
    role.push(EPublicCommand::ECmdPublicRecvFlowerPushData, countsOf(role, activity));
}

/// The pages of these toplists don't ask.
void sendAllCounts(Role& role) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.isRunning()) sendCounts(role, activity);
}

void countBosses(Role& role, const FightWon& fight) {
  // Counts monsters and not kinds: if a boss's id is in the list twice, it counts twice. Ids
  // without a row are passed over.
  const std::int64_t bosses = std::ranges::count_if(fight.monsterIds, [](int id) {
    const MonsterRow* monster = monstersReader::getMonstersConfig(id);
    return monster && monster->boss;
  });
  for (const Activity& activity : activitiesOf(role.server())) {
    if (bosses == 0 || activity.code != EActiveType::EActiveTypeKillBossToplist || !activity.isRunning())
      continue;
    const Json progress = progressOf(role, activity);
    // Saving and noting the rise come before sendCounts(), because the standings are worked out
    // from both. With 4 bosses so far and 2 in this fight, the new count is 6.
    saveProgress(role, activity, Json(progress).set("num", progress["num"].toInteger() + bosses));
    noteRise(role, activity.id);
    // One player's rise can move others down or off the list, so all who are online get it again.
    for (Role* each : role.world().onlineRoles()) sendCounts(*each, activity);
    pushProgress(role, activity);
  }
}

// The rewards at the end

/// The ranking that counts for a toplist. Others have counts of their own.
RankKind rankingOf(const Activity& activity) {
  return activity.activeTemplate() == EActiveTemplate::EActiveTemplateToplist
             ? Define::rankingOf(activity.code)
             : RankKind{};
}

// Decides which activities pay by place when they end. An activity of the general toplist template
// belongs here only if a ranking exists for its code.
bool isToplist(const Activity& activity) {
  using enum EActiveTemplate;
  const EActiveTemplate kind = activity.activeTemplate();
  return kind == EActiveTempLateConsumeAndRecharge || kind == EActiveTemplateKillBossToplist ||
         rankingOf(activity) != RankKind{};
}

// Notes only that the role has risen, which matters for the order among equals. The amount itself
// isn't changed here.
void noteSpending(Role& role, const IngotsSpent&) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (isToplist(activity) && activity.counts == "spending" && activity.isRunning())
      noteRise(role, activity.id);
}

struct Place {
  // The power is filled in only from a ranking's second value. For the other toplists it stays 0,
  // so an entry that asks for some "welfare" pays nothing there.
  std::int64_t rank = 0, value = 0, power = 0;  // rank 0: not on the list
};

// Takes the place from the ranking if one counts for this toplist, and otherwise from the
// standings that the players are shown. There the third entry has index 2 and so rank 3.
Place placeOf(Role& role, const Activity& activity) {
  if (const RankKind ranking = rankingOf(activity); ranking != RankKind{}) {
    const auto row = rankOf(role, ranking);
    return row ? Place{row->rank, row->valueOne, row->valueTwo} : Place{};
  }
  const auto standings = standingsOf(role.world(), activity);
  const auto own = std::ranges::find(standings, &role, &Standing::who);
  return own == standings.end() ? Place{} : Place{own - standings.begin() + 1, own->value};
}

/// What the place earns if its holder has done enough. A list names ranges of places, or one after the other.
std::vector<Reward> rewardsOf(const Role& role, const Activity& activity, const Json& list,
                              const Place& place) {
  // Stands in for a missing "min_r" or "max_r", so the third entry of a plain list is for place 3.
  // It goes up with each entry, also with those that name a range. Rank 0 is below all these
  // positions and so earns nothing from a plain list.
  std::int64_t position = 0;
  for (const Json& entry : list.list()) {
    ++position;
    if (place.rank < entry["min_r"].toInteger(position) || place.rank > entry["max_r"].toInteger(position))
      continue;
    // An entry's own condition goes before the one of the whole activity.
    const std::int64_t needed = entry["condt"].toInteger(activity.viewData()["condt"].toInteger());
    // The first entry that fits pays, and the rest are not looked at. If the place fits but too
    // little was done, the search goes on, so a later entry for the same place can still pay.
    if (place.value >= needed && place.power >= entry["welfare"].toInteger())
      return rewardsIn(role, entry["rewards"]);
  }
  return {};
}

void payPlace(Role& role, const ActivityEnded& ended) {
  const Activity& activity = ended.activity;
  if (!isToplist(activity)) return;
  // Worked out once, so that both lists of rewards and the text of the mail speak of the same
  // place.
  const Place place = placeOf(role, activity);
  std::vector<Reward> rewards = rewardsOf(role, activity, activity.viewData()["rewards"], place);
  std::ranges::copy(rewardsOf(role, activity, activity.viewData()["exRewards"], place),
                    std::back_inserter(rewards));
  // No mail goes to a role without a place, or with one that earns nothing.
  if (rewards.empty()) return;
  const std::string name = activity.showContent["name"].toText();
  sendMail(role, {.sender = "榜单执事",
                  .title = name + "奖励",
                  .text = "你在" + name + "上名列第" + std::to_string(place.rank) + "，奖励随信送到。",
                  .items = toAttachments(rewards)});
}

}  // namespace

ACTIVITY_RULES(Toplists) {
  onAsk(EActiveTemplate::EActiveTempLateConsumeAndRecharge, sendAmounts);
  onAsk(EActiveTemplate::EActiveTemplateKillBossToplist, sendCounts);
  server.onEntry(Entry::other, sendAllCounts);
  server.listen(countBosses);
  server.listen(noteSpending);
  server.listen(payPlace);
}

}  // namespace standin
