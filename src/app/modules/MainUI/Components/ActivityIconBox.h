#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/MainUI/ActivityIconEvents.h"

class ActivityIcon;

/// The panel under the small map: the button for sharing, and an icon for each activity that is under way.
class ActivityIconBox : public Component {
 public:
  static constexpr double WIDTH = 456;

  ActivityIconBox();
  void setShowActiveImg(bool collapsed) { ui.setVisible("main_activity_bg", !collapsed); }
  bool isOpen() const { return isVisible() && ui.get("main_activity_bg")->isVisible(); }

 private:
  void setUp() override;
  /// An icon that is announced again stays as it is.
  void add(const EventType::ActivityIconAdd& announced);
  void remove(const EventType::ActivityIconRemove& ended);
  void startClock(const EventType::ActivityIconCountDown& clock);
  std::shared_ptr<ActivityIcon> find(const std::string& iconType) const;
  void arrange();

  std::vector<std::shared_ptr<ActivityIcon>> icons_;  // by priority
};
