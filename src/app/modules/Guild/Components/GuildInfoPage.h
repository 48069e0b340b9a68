#pragma once

#include "app/gamebase/mvc/Component.h"

/// The guild's data, its notice and its conditions for joining, which its officers edit here.
class GuildInfoPage : public Component {
 public:
  explicit GuildInfoPage(std::function<void()> closeWindow);

  /// Shows what the cache holds. An edit stays, unless somebody else has changed the same.
  void refill();

 private:
  /// What the guild asks of those who want to join.
  struct Conditions {
    int levelLimit = 0;
    std::int64_t fightLimit = 0;
    int approveLimit = 1;
    bool operator==(const Conditions&) const = default;
  };
  /// What the officers write.
  struct Memo {
    std::string notice;
    Conditions conditions;
    bool operator==(const Memo&) const = default;
  };

  void setUp() override;
  void showMemo(const Memo& told);
  /// Offers what the player may do. That is nothing until the data of his own guild has come: he would write
  /// over it.
  void showButtons();
  void showConditions();
  /// What a tap on a button of that condition makes of them.
  Conditions changed(int condition, int direction) const;
  void save();
  void askAndLeave(int textId);
  void goToSteward();

  std::function<void()> closeWindow_;
  Conditions conditions_;
  std::optional<Memo> told_;
  std::vector<pv::Point> slots_;  // of the bar of buttons
};
