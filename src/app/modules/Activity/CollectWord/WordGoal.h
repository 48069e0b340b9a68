// What a player does every day, and how often, to earn a word.
#pragma once

#include <string>

#include "config/GiftBags.h"
#include "schema/remote/gamedef.h"

struct WordGoal {
  using Behavior = Proto::Public::EGameBehaviorDef;
  /// What the row offers. The first update decides; until then there is nothing.
  enum class Control { none, go, get, done };

  Behavior type = {};
  std::int64_t condt = 0, progress = 0;
  int code = 0;  // the item; a dungeon's is a row of the boss drops
  std::int64_t num = 0;
  Control control = Control::none;

  bool operator==(const WordGoal&) const = default;
  friend bool isSameEntry(const WordGoal& a, const WordGoal& b) { return a.type == b.type; }
  std::string description() const;
  /// The rewards of the goal; none for a dungeon without drops.
  std::vector<Reward> reward() const;
  Control findControl(bool isClaimed) const;
  /// Leads to where the player can reach the goal.
  void open() const;
};
