#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Activity/Kit/PacedList.h"
#include "app/modules/Activity/Kit/ToplistHeader.h"

/// The body of a toplist's page, which is `ActivityComs::listHeight` high: its header, the rows, and where
/// the player stands. `ACTIVITY_UPDATE` fills it at each showing; until then it shows little more than the
/// header.
class ActivityRankTemplate : public Component {
 public:
  struct Params {
    ToplistHeaderParams header = {};
    double listTop = 692, listHeight = 595;
    Ptr list = {};       // default: one that is filled with the rows of `ACTIVITY_UPDATE`
    int tipId = 120303;  // when the rewards are sent
    std::string buttonText = {};
    std::function<void()> onButton = {};  // default: no button
  };
  ActivityRankTemplate(ActivityPtr activity, Params params)
      : activity_(std::move(activity)), params_(std::move(params)) {}

 private:
  void setUp() override;
  void entered() override;
  void exited() override;
  void update(const EventType::ActivityUpdate& update);
  void showNotice(const std::string& notice);

  ActivityPtr activity_;
  Params params_;
  Ptr content_;  // what waits for the first update
  std::shared_ptr<PacedList> list_;
  std::shared_ptr<PVUI::Box> standing_;
  std::shared_ptr<PVUI::RichText> rank_, value_;
  std::shared_ptr<PVUI::RichText> notice_, tip_;
};
