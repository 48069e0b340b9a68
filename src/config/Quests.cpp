/*
 * Fills quest rows, nested places, targets and placed entities included, and answers questions
 * about them. The lists that QuestReader returns are new vectors, but their QuestRow pointers lead
 * into the shared table. Progress is not kept here: isFinishedBy judges the counters that the
 * caller passes in.
 */
#include "config/Quests.h"

#include "config/Table.h"

static constexpr int TURN_IN_ITEM = 9;  // `EQuestTargetType`

static void readFields(config::Fields& field, QuestRow::Place& row) {
  field("scene", row.scene);
  field("npc", row.npc);
  field("telportNpc", row.telportNpc);
}

static void readFields(config::Fields& field, QuestRow::Target& row) {
  field("type", row.type);
  field("id", row.id);
  field("count", row.count);
  field("findnpc", row.findnpc);
  field("telportNpc", row.telportNpc);
  field("dialog", row.dialog);
}

static void readFields(config::Fields& field, QuestRow::DynEntity& row) {
  field("entityId", row.entityId);
  field("entityType", row.entityType);
  field("sceneId", row.sceneId);
  field("refreshType", row.refreshType);
  field("x", row.x);
  field("y", row.y);
}

static void readFields(config::Fields& field, QuestRow& row) {
  field("id", row.id);
  field("type", row.type);
  field("name", row.name);
  field("tianshuType", row.tianshuType);
  field("needFinishCnt", row.needFinishCnt);
  field("prom", row.prom);
  field("comp", row.comp);
  field("acceptDialog", row.acceptDialog);
  field("finishDialog", row.finishDialog);
  field("targets", row.targets);
  field("awards", row.awards);
  field("dynEntitys", row.dynEntitys);
  field("prev", row.prev);
  field("level", row.level);
  field("provided", row.provided);
}

bool QuestRow::isFinishedBy(const std::vector<int>& counters) const {
  // Targets of counts 5, 1 and 1 with counters {5, 0, 1} have two met, which is enough if
  // needFinishCnt is 2 but not if it is 0. A quest without targets that needs 0 is finished at
  // once.
  int met = 0;
  // The shorter list sets the end, so missing counters leave their targets unmet and surplus ones
  // are ignored.
  for (std::size_t k = 0; k < std::min(targets.size(), counters.size()); ++k)
    if (counters[k] >= targets[k].count) ++met;
  return met >= neededTargets();
}

namespace QuestReader {

const QuestRow* getQuestInfo(std::int64_t qid) { return config::table<QuestRow>().find(qid); }

std::vector<const QuestRow*> getQuests() {
  std::vector<const QuestRow*> quests;
  for (const QuestRow& quest : config::table<QuestRow>()) quests.push_back(&quest);
  return quests;
}

std::vector<const QuestRow*> getTianShuListWithType(int kind) {
  auto chapters = getQuests();
  // Erasing keeps the order of the rest, so the chapters stay in table order.
  std::erase_if(chapters, [kind](const QuestRow* quest) { return quest->tianshuType != kind; });
  return chapters;
}

std::vector<Cost> getTaskTargetItem(std::int64_t qid) {
  const QuestRow* quest = getQuestInfo(qid);
  if (!quest) return {};
  std::vector<Cost> items;
  // Each target adds its own entry, so an item asked for by two targets is listed twice, not
  // summed. An unknown quest and one without such targets both give an empty list.
  for (const QuestRow::Target& target : quest->targets)
    if (target.type == TURN_IN_ITEM) items.push_back({.id = target.id, .count = target.count});
  return items;
}

}  // namespace QuestReader
