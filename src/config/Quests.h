// Everything about a quest that the server does not send.
#pragma once

#include <cstdint>
#include <vector>

#include "config/Cost.h"

struct QuestRow {
  static constexpr const char* FILE = "tables/quests.json";

  /// Where a quest is accepted or handed in.
  struct Place {
    int scene = 0;
    int npc = 0;         // 0 for none
    int telportNpc = 0;  // leads into that scene; 0 for none
  };
  struct Target {
    int type = -1;            // `EQuestTargetType`
    int id = 0;               // what is counted: a monster, gatherable, NPC, item …
    int count = 0;            // the counter value that meets it
    int findnpc = 0;          // the NPC or gatherable to go to
    int telportNpc = 0;       // leads into its scene; 0 for none
    std::vector<int> dialog;  // ids of `talk.json`
  };
  /// An NPC or gatherable that the server places while the quest is under way.
  struct DynEntity {
    int entityId = 0;
    int entityType = 0;  // `EEntityType`
    int sceneId = 0;
    int refreshType = 0;  // 0: on the tile; else at random near it
    int x = 0, y = 0;
  };

  int id = 0;
  int type = 0;                                 // `EQuestType`
  int name = 0;                                 // an id of `tasks.json`
  int tianshuType = 0;                          // `ETianShuType`, for quests of the heavenly book
  int needFinishCnt = 0;                        // how many targets must be met; 0 for all
  Place prom, comp;                             // accepted, handed in
  std::vector<int> acceptDialog, finishDialog;  // ids of `talk.json`
  std::vector<Target> targets;
  std::vector<Cost> awards;
  std::vector<DynEntity> dynEntitys;

  // Only the server reads these.
  int prev = 0, level = 0;     // needed to accept it
  std::vector<Cost> provided;  // items that its giver hands over, to be turned in elsewhere

  int neededTargets() const { return needFinishCnt == 0 ? static_cast<int>(targets.size()) : needFinishCnt; }
  /// The finish rule. `counters` are in the order of the targets; a target without one is not met.
  bool isFinishedBy(const std::vector<int>& counters) const;
};

namespace QuestReader {

/// Null for an id without a row.
const QuestRow* getQuestInfo(std::int64_t qid);
std::vector<const QuestRow*> getQuests();
/// The chapters of one kind of heavenly book, in the book's order.
std::vector<const QuestRow*> getTianShuListWithType(int kind);
/// The items that the quest's turn-in targets ask for.
std::vector<Cost> getTaskTargetItem(std::int64_t qid);

}  // namespace QuestReader
