// What only VIPs can buy.
#include <algorithm>
#include <sstream>

#include "rules/activity/Activities.h"
#include "rules/dungeon/Dungeons.h"

using pv::Json;

namespace standin {
namespace {

using Counts = std::map<std::int64_t, std::int64_t>;  // of purchases, by VIP level

/// Reads "3,2#5,1#".
Counts countsOf(const std::string& text) {
  // "3,2#5,1#" becomes 2 purchases at level 3 and 1 at level 5. Reading ends at the first
  // incomplete piece, so the last one needs its "#" too. An empty text gives no counts.
  Counts counts;
  std::istringstream pieces(text);
  std::int64_t level = 0, count = 0;
  char comma = 0, hash = 0;
  while (pieces >> level >> comma >> count >> hash) counts[level] = count;
  return counts;
}

// Ends each piece with "#", as countsOf() needs it.
std::string textOf(const Counts& counts) {
  std::string text;
  for (const auto& [level, count] : counts) text += std::to_string(level) + "," + std::to_string(count) + "#";
  return text;
}

/// The packs that the whole server has bought.
struct SoldPacks {
  std::string counts;
  std::int64_t end = 0;  // of the activity in which they were sold
  SAVED(SoldPacks, counts, end);
};

// Gives a reference into the world's state. Empty counts start from the "sevRec" that the activity
// itself brings along.
std::string& soldIn(World& world, const Activity& activity) {
  std::string& counts = renewedFor(activity, world.state<SoldPacks>()).counts;
  if (counts.empty()) counts = activity.progress["sevRec"].toText();
  return counts;
}

// Copies the server's counts into the role's progress.
void showSold(Role& role, const Activity& activity) {
  setProgress(role, activity, progressOf(role, activity).set("sevRec", soldIn(role.world(), activity)));
}

// Asks for at least VIP 1, even if the level is 0.
void requireVip(Role& role, const Json& level) {
  require(vipLevelOf(role) > 0 && vipLevelOf(role) >= level.toInteger(), "贵宾等级不够");
}

void buyPack(ActivityClaim& claim) {
  // These names refer to the claim's own members, so setting the progress below changes the claim.
  auto& [role, activity, what, progress] = claim;
  const Json& level = what["condt"];
  const auto& packs = activity.viewData()["data"].list();
  // The VIP level identifies the pack and is also the level needed to buy it.
  const auto pack = std::ranges::find(packs, level, [](const Json& each) { return each["condt"]; });
  require(level.isNumber() && pack != packs.end(), "没有这份礼包", Refusal::BAD_ARGUMENTS);
  requireVip(role, level);
  std::string& soldCounts = soldIn(role.world(), activity);
  Counts sold = countsOf(soldCounts), own = countsOf(progress["perRec"].toText());
  // Raises only the local maps, so a refusal leaves the stored texts alone. With a total of 10,
  // the tenth pack still passes and the eleventh is refused.
  require(++sold[level.toInteger()] <= (*pack)["totalNum"].toInteger(), "已经售罄");
  require(++own[level.toInteger()] <= (*pack)["num"].toInteger(), "每人能买的份数已满");
  tradeAndTell(
      role, {.take = {ingots((*pack)["pre_pri"].toInteger())}, .give = rewardsFor(role, (*pack)["rewards"])});
  soldCounts = textOf(sold);
  progress.set("perRec", textOf(own)).set("sevRec", soldCounts);
  // The buyer's progress was already set above. The others need the new count because the stock is
  // shared.
  for (Role* other : role.world().onlineRoles())
    if (other != &role) showSold(*other, activity);
}

void buyGift(ActivityClaim& claim) {
  // Here the progress is itself the list of gifts. This copy is changed and put back at the end.
  Json::List gifts = claim.progress.list();
  const auto gift =
      std::ranges::find(gifts, claim.what["vip_level"], [](const Json& each) { return each["vip_level"]; });
  require(gift != gifts.end(), "没有这份礼包", Refusal::BAD_ARGUMENTS);
  requireVip(claim.role, (*gift)["vip_level"]);
  const std::int64_t count = claim.what["num"].toInteger(), left = (*gift)["buy_p_li"].toInteger();
  require(count <= left, "这份礼包已经买完了");
  tradeAndTell(claim.role, {.take = {ingots((*gift)["pre_pri"].toInteger())},
                            .give = rewardsFor(claim.role, (*gift)["items"]),
                            .times = count});
  gift->set("buy_p_li", left - count);
  claim.progress = std::move(gifts);
}

}  // namespace

ACTIVITY_RULES(VipSales) {
  onClaim(EActiveTemplate::EActiveTemplateVipLimitBuy, buyPack);
  onAsk(EActiveTemplate::EActiveTemplateVipLimitBuy, showSold);
  onClaim(EActiveTemplate::EActiveTemplateVipPrivilegeReward, buyGift);
}

}  // namespace standin
