#pragma once

#include <string>
#include <vector>

#include "app/gamedefine/client/clientDefine.h"
#include "config/Quests.h"

/// One of the player's quests, as the tracker, the panels and auto-execution get it from the quest cache.
struct QuestEntry {
  int qid = 0;
  const QuestRow* config = nullptr;  // null for a quest that the tables lack
  bool isFinish = false;             // it can be handed in
  std::vector<int> value = {};       // a counter for each target; empty until the quest is accepted

  friend bool isSameEntry(const QuestEntry& a, const QuestEntry& b) { return a.qid == b.qid; }
};

/// The quest's type in brackets, then its name: "【主线】渡口来客".
std::string getQuestTitle(const QuestRow& quest);
/// The text of a tab without quests. It tells whether the other tab has some.
std::string getEmptyTabText(Define::QuestTag tab);
