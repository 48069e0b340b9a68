#pragma once

#include "app/gamebase/mvc/Component.h"

/// The guild's data, its notice and its conditions for joining, which its officers edit here.
class GuildInfoPage : public Component {
 public:
  explicit GuildInfoPage(std::function<void()> closeWindow);

  /// Shows what the cache holds. Edits that were not saved are lost.
  void refill();

 private:
  /// Of somebody who wants to join.
  struct Conditions {
    int levelLimit = 0;
    std::int64_t fightLimit = 0;
    int approveLimit = 1;
  };

  void setUp() override;
  void showButtons(int post, int members);
  void showConditions();
  void change(int condition, int direction);
  void save();
  void askAndLeave(int textId);
  void goToSteward();

  std::function<void()> closeWindow_;
  Conditions conditions_;
  std::vector<pv::Point> slots_;  // of the bar of buttons
};
