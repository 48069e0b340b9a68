/*
 * Trades items of the role for the goods of an offer, as many times as the client asks. The client
 * names only the `type` of the offer; what it costs and gives is read from the activity's own
 * data.
 */
#include "config/Items.h"
#include "rules/activity/Activities.h"

namespace standin {
namespace {

constexpr std::int64_t MOST_AT_ONCE = 999;

/// The items of a text such as "20049,5#20123,2".
std::vector<Cost> costOf(const pv::Json& text) {
  std::vector<Cost> cost;
  // An entry that is not a pair of item and count is left out of the cost.
  for (const auto& entry : entriesOf(text))
    if (entry.size() == 2) cost.push_back(item(static_cast<int>(entry[0]), entry[1]));
  return cost;
}

void exchange(ActivityClaim& claim) {
  const auto& offers = claim.activity.viewData().record();
  const auto offer = std::ranges::find_if(offers, [&](const auto& entry) {
    // The offers are looked up among all values of the view data, so those that are not records
    // are passed over.
    return entry.second.isRecord() && entry.second["type"] == claim.what["type"];
  });
  const std::int64_t times = claim.what["num"].toInteger();
  require(offer != offers.end() && times <= MOST_AT_ONCE, "没有这样的买卖", Refusal::BAD_ARGUMENTS);
  const int itemId = static_cast<int>(offer->second["code"].toInteger());
  const std::int64_t num = offer->second["num"].toInteger();
  trade(claim.role, {.take = costOf(offer->second["cost"]), .give = {item(itemId, num)}, .times = times});
  claim.role.tip("换到了" + rowOf(itemId).name + "×" + std::to_string(num * times));
}

}  // namespace

ACTIVITY_RULES(Exchange) { onClaim(EActiveTemplate::EActiveTemplateGiftExchange, exchange); }

}  // namespace standin
