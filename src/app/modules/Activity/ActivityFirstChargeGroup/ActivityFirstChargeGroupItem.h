#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Activity/ActivityStores.h"

/// A reward of the group buy of first recharges, and where the player stands.
struct FirstChargeOffer {
  FirstChargeGroup::Offer offer;
  std::int64_t numLimit = 0;       // players that its tier needs
  std::int64_t num = 0, cost = 0;  // players by now, and the player's own recharge
  bool hasProgress = false;        // else only the rewards are known

  bool isClaimable() const { return num >= numLimit && cost >= offer.condt; }
};

/// Ignores the number of players who have recharged, so that a refresh does not swallow a tap.
inline bool isSameEntry(const FirstChargeOffer& a, const FirstChargeOffer& b) {
  return a.numLimit == b.numLimit && a.offer == b.offer;
}

/// The row of such a reward, which claims it or leads to the recharge.
class ActivityFirstChargeGroupItem : public Component {
 public:
  static constexpr pv::Size SIZE{718, 132};

  explicit ActivityFirstChargeGroupItem(EActiveType code)
      : Component("0_UIEdit/activity_group_row.layout"), code_(code) {}

  void setState(const FirstChargeOffer& value);

 private:
  void setUp() override;
  std::string condition() const;
  void onTap() const;

  EActiveType code_;
  FirstChargeOffer value_;
  std::shared_ptr<PVUI::RichText> description_;
  std::shared_ptr<PVUI::Button> button_;
};
