#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/modules/Activity/ActivityEvents.h"

/// The scrolling body of a page with a few large rows, filled by `ACTIVITY_UPDATE`.
class ActivityGetPackageRewardLayerTemplate : public Component {
 public:
  static constexpr double itemWidth = 724, viewHeight = 573;
  /// `id` is that of the activity whose rows it takes.
  explicit ActivityGetPackageRewardLayerTemplate(std::int64_t id) : id_(id) {}

 private:
  void setUp() override;
  void entered() override;
  void exited() override;
  void update(const EventType::ActivityUpdate& update);

  std::int64_t id_;
  std::shared_ptr<PVUI::AdaptList> list_;
};
