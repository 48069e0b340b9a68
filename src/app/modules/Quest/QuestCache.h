#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "app/gamedefine/client/clientDefine.h"
#include "app/managers/Cache.h"
#include "app/modules/Quest/QuestEntry.h"

/// The player's quests as the server reports them. Whether one is finished is computed from its counters at
/// each look-up. The writers announce their changes with `TASK_TRACE_UPDATE`, `QUEST_PANEL_UPDATE` and
/// `MAP_UPDATE_NPC_TASK_STATUS`; listeners may read the cache, but not write it.
class QuestCache {
 public:
  struct Accepted {
    int qid = 0;
    std::vector<int> value = {};  // a counter for each target

    bool operator==(const Accepted&) const = default;
  };
  /// An entity that the server has placed at random.
  struct RandEntity {
    std::int64_t handle = 0;
    int qid = 0;
    QuestRow::DynEntity place;
  };
  struct CollectTarget {
    int questId = 0, targetId = 0;
  };

  /// Chooses which quests the tracker and the panel list: those of the heavenly book, or all others.
  void changeTarceTaskIndex(Define::QuestTag tag);
  /// Replaces the accepted quests, and stores them in reverse order.
  void setQueryQuest(const std::vector<Accepted>& quests);
  void addOnceQueryQuest(const Accepted& quest);
  /// The quest has been handed in.
  void removeOnceQueryQuest(int qid);
  void giveUpOnceQueryQuest(int qid);
  /// `index` counts the targets from 0.
  void setQueryQuestValue(int qid, std::size_t index, int value);
  void setCanAcceptQuestList(const std::vector<int>& qids);
  void addCanAcceptQuestList(const std::vector<int>& qids);
  void addRandEntityInfo(const RandEntity& entity) { randEntities_[entity.handle] = entity; }
  void setLastMainTask(int qid);

  /// The accepted quests, the newest first.
  const std::vector<Accepted>& getQueryQuest() const { return accepted_; }
  const std::vector<int>& getCanAcceptQuestList() const { return acceptable_; }
  /// The last main quest that was handed in; ids grow along the story. Known only with `REMOTE_CALLS`.
  std::optional<int> getLastMainTask() const { return lastMainTask_; }
  /// The accepted quests that are finished.
  std::vector<Accepted> getCanSubmitQuestList() const;
  Define::QuestState getQuestState(int qid) const;
  /// The mark above an NPC: a quest to hand in wins over one to accept, and that over one under way.
  Define::QuestState getNPCQuestState(int npcId) const;

  /// The accepted quests of the current tag. The heavenly book's list goes on with its acceptable ones.
  std::vector<QuestEntry> getTarceTaskList() const;
  /// Whether a quest of that tag is accepted or acceptable.
  bool hasTasks(Define::QuestTag tag) const;
  /// An accepted or acceptable quest of any tag.
  std::optional<QuestEntry> getTarceTaskWithQID(int qid) const;
  /// The quests of that class and the current tag.
  std::vector<QuestEntry> getRefreshTaskPanelDataList(Define::QuestClass classType) const;
  /// The chapters of a kind of book, up to the last one that is accepted, acceptable or done.
  std::vector<const QuestRow*> getPlayTianShuQuest(int kind) const;

  /// The first quest that still needs this gatherable; zeros for none.
  CollectTarget getCollectQuestID(int monsterId) const;
  /// The quest under way that a tap on this NPC executes, since its next step is there; 0 for none. One that
  /// turns in an item goes before a newer one that only needs a talk, which the dialog finds by itself.
  int getNPCCanExecQuest(int npcId) const;
  /// Where a dynamic entity of the quest stands; null if it has none of that id, or its place is not known.
  const QuestRow::DynEntity* checkFindNpcInDynEntitys(int entityId, const QuestRow& quest) const;
  const QuestRow::DynEntity* getRandEntityInfoWithQId(int qid, int entityType, int entityId) const;

 private:
  bool isAcceptable(int qid) const;
  bool isDone(const QuestRow& quest) const;
  bool matchesTag(const QuestEntry& entry) const;
  void removeAccepted(int qid);
  void announceTraceList() const;

  std::vector<Accepted> accepted_;
  std::vector<int> acceptable_;
  std::map<std::int64_t, RandEntity> randEntities_;  // by handle
  std::optional<int> lastMainTask_;
  Define::QuestTag tag_ = Define::QUEST_TAG_NORMAL;
};

namespace Cache {
inline QuestCache& questCache() { return ofRole<QuestCache>(); }
}  // namespace Cache
