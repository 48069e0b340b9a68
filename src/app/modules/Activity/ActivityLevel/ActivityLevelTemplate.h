#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/modules/Activity/ActivityEvents.h"

/// The scrolling body of a page of `ActivityComs::listHeight`, filled by `ACTIVITY_UPDATE`. The first row
/// gives its header; of the others it brings the first into view that can be claimed, else the first that is
/// still in progress.
class ActivityLevelTemplate : public Component {
 public:
  static constexpr double HEIGHT = 708;  // below the usual banner
  /// `id` is that of the activity whose rows it takes.
  explicit ActivityLevelTemplate(std::int64_t id, double height = HEIGHT) : id_(id), height_(height) {}

 private:
  void setUp() override;
  void entered() override;
  void exited() override;
  void update(const EventType::ActivityUpdate& update);
  void setHeader(const Ptr& header);

  std::int64_t id_;
  double height_;
  std::shared_ptr<PVUI::AdaptList> list_;
  Ptr header_, ferry_;
};
