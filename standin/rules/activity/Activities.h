// What players do in the activities: their progress, claims and rewards. docs/activities.md tells what the
// file of an activity holds.
//
// Rewards with conditions are paid from the file alone. Other kinds have a file of rules, which no list
// names:
//
//   void claimGold(ActivityClaim& claim) {
//     const std::int64_t taps = claim.progress["num"].toInteger();
//     require(taps < claim.activity.viewData()["num"].toInteger(), "今天的次数用完了");
//     give(claim.role, {coins(100)});
//     claim.progress.set("num", taps + 1);
//   }
//
//   ACTIVITY_RULES(GoldHand) { onClaim(EActiveTemplate::EActiveTemplateGoldHand, claimGold); }
#pragma once

#include <string>
#include <vector>

#include "rules/activity/Calendar.h"
#include "schema/remote/gamedef.h"

namespace standin {

/// The role's progress in an activity.
pv::Json progressOf(Role& role, const Activity& activity);
/// Saves the progress, which the client learns by other means.
void saveProgress(Role& role, const Activity& activity, const pv::Json& progress);
/// Saves the progress and sends it. What can be claimed is worked out anew.
void setProgress(Role& role, const Activity& activity, pv::Json progress);
void pushProgress(Role& role, const Activity& activity);
/// Sends the activity itself, as at the entry.
void pushActivity(Role& role, const Activity& activity);

/// What all players do together, counted anew each time that the activity begins. `State` keeps the end of
/// the activity in its field `end`.
template <class State>
State& renewedFor(const Activity& activity, State& state) {
  if (state.end <= activity.startDt) state = {};
  state.end = activity.endDt;
  return state;
}

/// What the client sends with "getActiveReward". The rule checks and pays it, and changes `progress`, which
/// is then saved and sent.
struct ActivityClaim {
  Role& role;
  const Activity& activity;
  pv::Json what;  // null if the client sent no text
  pv::Json progress;
};
/// The rule for the claims of a template, or of a single code. The code's wins.
void onClaim(EActiveTemplate activeTemplate, void (*rule)(ActivityClaim& claim));
void onClaim(EActiveType code, void (*rule)(ActivityClaim& claim));
/// Sends what the page of that template needs beside the progress, such as a toplist. Called when the
/// activity begins anew, and whenever its tab is selected, unless the page asks for no progress.
void onAsk(EActiveTemplate activeTemplate, void (*rule)(Role& role, const Activity& activity));
/// Pays the reward whose condition is `what["condt"]`, once it is in "canGet". Used where no rule was given.
void claimByCondition(ActivityClaim& claim);
/// The numbers of a text such as "1,100#2,300", entry by entry. What is no number counts as 0.
std::vector<std::vector<std::int64_t>> entriesOf(const pv::Json& text);
/// What a text such as "3,20049,5#2,0,100" names. Some items are only for the role's career.
std::vector<Reward> rewardsIn(const Role& role, const pv::Json& text);
/// The same for a trade.
std::vector<Cost> rewardsFor(const Role& role, const pv::Json& text);
/// Ingots among such rewards.
inline Reward diamonds(std::int64_t amount) {
  return {number(Proto::Public::EReward::ERewardDiamond), 0, amount};
}
/// Sends what is still owed at the end of an activity; no mail if that is nothing.
void mailRewards(Role& role, const Activity& activity, std::vector<Reward> rewards);
/// Gives the rewards of such a text and tells the player.
void giveRewards(Role& role, const pv::Json& text);
/// Gives items that the player has won in a game, and tells its page, which lets them fly from there.
/// `updateCode` is the number by which the client knows the game.
void givePrizes(Role& role, int updateCode, const std::vector<Cost>& items);

struct ActivityRules {
  ActivityRules(const char* name, void (*add)(GameServer& server));
};
/// Adds rules: those of `onClaim`, and those of remote calls with `server.on`.
#define ACTIVITY_RULES(Name)                                         \
  static void add##Name##Rules(GameServer& server);                  \
  static const ActivityRules rulesOf##Name(#Name, add##Name##Rules); \
  static void add##Name##Rules([[maybe_unused]] GameServer& server)

}  // namespace standin
