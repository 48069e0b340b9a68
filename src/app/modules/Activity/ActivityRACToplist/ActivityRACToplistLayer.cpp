#include "app/common/langReader.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityRank/ActivityRankTemplate.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RankRow.h"
#include "app/modules/Mall/MallEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

using langReader::getString;
using pv::Json;

namespace {

/// A toplist compares what players have recharged or spent, on this server or on all.
struct Kind {
  int code;
  int titleId, ownId;  // ownId: the player's own amount
  int amountId;        // the label of a holder's amount
  int buttonId = 0;    // 0: no button
  void (*open)() = nullptr;
};

void askForRecharge() { EventDispatcher::dispatchEvent(EventType::MALL_RECHARGE); }
void openDiamondShop() { openModule(ModuleType::MALL_LIMITBUY, {.values = MallTab::diamond}); }

constexpr Kind KINDS[] = {{4057, 2072200, 2072202, 2072211, 2072204, askForRecharge},
                          {4058, 2072201, 2072203, 2072212, 2072205, openDiamondShop},
                          {4059, 2072200, 2072202, 2072211},
                          {4060, 2072201, 2072203, 2072212}};

/// The texts for a code. Codes that are not listed have none of their own.
Kind kindOf(EActiveType code) {
  const auto* kind = std::ranges::find(KINDS, static_cast<int>(code), &Kind::code);
  return kind == std::end(KINDS) ? Kind{} : *kind;
}

std::string amountText(int id, std::int64_t amount) { return id == 0 ? "" : getString(id, amount); }

/// The reward of a place. Its condition stands beside it until the holder has reached it.
RankCell newReward(double width, const Json& place, double amount) {
  const auto condt = ActivityJson::numberOf(place["condt"]);
  if (!condt) return {width, nullptr};
  return rewardCell(width, ActivityJson::rewardsOf(place["rewards"]),
                    amount >= *condt ? "" : getString(2072214, *condt));  // needs that much
}

/// Who has recharged or spent the most. A place counts as taken once its holder has reached its amount.
class ActivityRACToplistLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    ActivityRankTemplate::Params frame{.header = {.height = 106, .src = "toplist_recharge"},
                                       .listTop = 747,
                                       .listHeight = 649,
                                       .tipId = 2072210};
    const Kind kind = kindOf(activity().code);
    if (kind.titleId != 0) frame.header.title = getString(kind.titleId);
    if (kind.open) {
      frame.buttonText = getString(kind.buttonId);
      frame.onButton = kind.open;
    }
    addChild(pv::make<ActivityRankTemplate>(shareActivity(), frame));
  }

  void shown() override {
    listen(EventType::ACTIVITY_RACTOPLIST_UPDATE, &ActivityRACToplistLayer::showToplist);
  }

  void showToplist() {
    const Kind kind = kindOf(activity().code);
    const auto& lists = Cache::activityCache().RACToplistData;
    const auto list = lists.find(static_cast<int>(activity().code));
    if (list == lists.end()) return;

    const RACToplist& toplist = list->second;
    EventType::ActivityUpdate update{.id = activity().id,
                                     .isReach = true,
                                     .myRankText = getString(2072209, getString(2072208))};  // not ranked
    if (toplist.mine.id.id != 0) update.myValueText = amountText(kind.ownId, toplist.mine.value);
    std::size_t index = 0;
    for (const Json& place : viewData()["rewards"].list()) {
      const Json& exPlace = viewData()["exRewards"].at(index);
      const bool isHeld = index < toplist.rows.size();
      const RACToplist::Row holder = isHeld ? toplist.rows[index] : RACToplist::Row{};
      const int rank = isHeld ? holder.rank : static_cast<int>(index) + 1;
      ++index;
      const auto condt = ActivityJson::numberOf(place["condt"]);
      const bool isReached = condt && static_cast<double>(holder.value) >= *condt;
      if (isReached && holder.isPlayer) update.myRankText = getString(2072209, rank);  // my rank: %s
      update.itemData.push_back({.creator = [=] {
        const double amount = static_cast<double>(holder.value);
        const std::string name = isReached && isHeld ? holder.name : getString(2072215);  // vacant
        return newRankRow({rankCell(85, rank),
                           condt
                               ? textCell(230, name, isReached ? amountText(kind.amountId, holder.value) : "")
                               : RankCell{230, nullptr},
                           newReward(220, place, amount), newReward(190, exPlace, amount)});
      }});
    }
    EventDispatcher::dispatchEvent(EventType::ACTIVITY_UPDATE, update);
  }
};

ACTIVITY_PAGE(ActivityRACToplistLayer, {.activeTemplate = EActiveTemplate::EActiveTempLateConsumeAndRecharge,
                                        .height = ActivityComs::listHeight});

}  // namespace
