/*
 * Declares a row of fixed size that shares its activity but owns its tier, so a caller can pass
 * rewards that differ from the activity's.
 */
#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Activity/ActivityInfo.h"
#include "app/modules/Activity/Kit/RewardButton.h"

/// A step of a staged reward. It follows the progress by itself.
class TierRow : public Component {
 public:
  static constexpr pv::Size SIZE{726, 122};
  /// `index` counts from 1.
  TierRow(ActivityPtr activity, ActivityInfo::Tier tier, int index)
      : activity_(std::move(activity)), tier_(std::move(tier)), index_(index) {}

 private:
  void setUp() override;
  void entered() override;
  void exited() override;
  void onProgress(const Proto::Public::SActiveMsg& message);
  // Needs the parts that `setUp` makes, so it must not run earlier.
  void refresh();
  std::string title() const;
  std::string captionOf(RewardState state) const;
  void onTap() const;

  ActivityPtr activity_;
  // Its `condt` is the key by which state and claims are looked up.
  ActivityInfo::Tier tier_;
  int index_;
  std::shared_ptr<PVUI::RichText> title_;
  Ptr plate_;
  std::shared_ptr<RewardButton> button_;
};
