#pragma once

#include "app/gamebase/mvc/Layout.h"
#include "app/gamedefine/client/EventType.h"
#include "engine/core/Owner.h"

/// Drives the player's block of the top bar: head, name, level, money, cultivation, clock and battery, and
/// the button that opens the activity panel. The role's fields are empty until the first `updataPlayerInfo`.
class AvatarPlayer : public pv::Owner {
 public:
  explicit AvatarPlayer(const Layout& topBar);

  /// The key of the red dot on the head.
  static std::string redDotKey();

  void updataPlayerInfo();
  void updataTime();

 private:
  void addRedDot();
  void toggleActivities();
  void setCollapsed(bool collapsed);
  void showPunishEntry(const EventType::PunishEnterUpdateEvent& entry);

  Layout block_;
  pv::Node::Ptr activityToggle_, punishButton_;
  bool isCollapsed_ = true;
};
