/*
 * Shows a page with one tab for each tier, the rewards of the tier in a list, and the player's own
 * recharge above. Page and tabs share the data in the activity cache and read it through group()
 * whenever they refresh. The tabs themselves are made once, in setUp, from the tiers known by
 * then. Later updates reach each TierPage through its own subscription, while the page's refresh
 * renews the amount and the marks on the tabs.
 */
#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityFirstChargeGroup/ActivityFirstChargeGroupItem.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/GroupTabs.h"

using langReader::getString;

namespace {

constexpr double LIST = 691;

const FirstChargeGroup& group() { return Cache::activityCache().firstChargeGroupData; }

/// The rewards of a tier, which opens once enough players have recharged.
class TierPage : public Component {
 public:
  TierPage(std::size_t place, EActiveType code) : place_(place), code_(code) {}

 private:
  void setUp() override {
    list_ = PVUI::newTileList<FirstChargeOffer>(
        {.x = 4,
         .width = ActivityFirstChargeGroupItem::SIZE.width,
         .height = LIST,
         .colCount = 1,
         .itemTemplate = [code = code_] { return pv::make<ActivityFirstChargeGroupItem>(code); }});
    addChild(list_);
    // The list is created empty and gets its rows only from refresh, so without this subscription
    // the tab would stay blank.
    OnStage::follow(*this, EventType::FIRSTCHARGE_GROUP_UPDATE, [this] { refresh(); });
  }

  void refresh() {
    std::vector<FirstChargeOffer> offers;
    // The cache may hold fewer tiers than when the tabs were made. Such a tab then shows an empty
    // list instead of reading past the end.
    if (place_ < group().content.size()) {
      const FirstChargeGroup::Tier& tier = group().content[place_];
      // The fields are filled by position: the tier's num becomes numLimit, and the group's
      // becomes num. A tier for 10 players in a group of 7 gives rows with numLimit 10 and num 7,
      // which can't be claimed yet.
      for (const FirstChargeGroup::Offer& offer : tier.rewards)
        offers.push_back({offer, tier.num, group().num, group().cost, group().hasProgress});
    }
    list_->setDataProvider(std::move(offers));
  }

  std::size_t place_;
  EActiveType code_;
  std::shared_ptr<PVUI::TileList<FirstChargeOffer>> list_;
};

/// Rewards for first recharges, which grow with the number of players who have recharged.
class ActivityFirstChargeGroupLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(PVUI::newFerry({ActivityComs::itemWidth / 2, 10}));
    // the group's first charge
    addChild(ActivityComs::newCommonTop({.y = ActivityComs::listHeight - 3,
                                         .description = getString(2076361),
                                         .font = "pay_sp_text1",
                                         .activity = &activity()}));
    cost_ = PVUI::newLabel({.x = 712,
                            .y = 771,
                            .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                            .text = "已消费钻石：0",
                            .style = {.size = 22, .outline = 2}});
    addChild(cost_);
    // Each lambda takes the size before its own entry is added, so the first tab gets place 0 and
    // the second place 1.
    std::vector<GroupTabs::Page> tiers;
    // %s people
    for (const FirstChargeGroup::Tier& tier : group().content)
      tiers.push_back({getString(2076351, tier.num), [place = tiers.size(), code = activity().code] {
                         return pv::make<TierPage>(place, code);
                       }});
    tiers_ = pv::make<GroupTabs>(std::move(tiers), LIST);
    addChild(tiers_);
  }

  void refresh() override {
    // Until the progress is known, the label keeps the zero from setUp.
    if (group().hasProgress) cost_->setText(getString(2076358, group().cost));  // ingots charged: %s
    // A tier's place in the cache is also the number of its tab, because setUp adds the tabs in
    // that order.
    for (std::size_t place = 0; place < group().content.size(); ++place)
      tiers_->mark(place, group().content[place].reddot);
  }

  std::shared_ptr<PVUI::Label> cost_;
  std::shared_ptr<GroupTabs> tiers_;
};

ACTIVITY_PAGE(ActivityFirstChargeGroupLayer,
              {.activeTemplate = EActiveTemplate::EActiveTemplateFirstChargeGroup,
               .height = ActivityComs::listHeight});

}  // namespace
