/*
 * Holds the player's accepted and acceptable quests and derives states, NPC marks and lists from
 * them. Server reports enter through the writers, which change the stored data before they
 * announce the change, so a listener that reads back finds the new state. The readers join stored
 * ids and counters with the quest tables at the time of the call, so whether a quest is finished
 * is not stored and can't go stale. The lists for tracker and panel also depend on the current
 * tag.
 */
#include "app/modules/Quest/QuestCache.h"

#include <algorithm>
#include <utility>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/KVTTipManager.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Quest/QuestEvents.h"

using namespace Define;
using EventDispatcher::dispatchEvent;
using QuestReader::getQuestInfo;

namespace {

/// A quest that the tables lack is never finished.
QuestEntry entryOf(const QuestCache::Accepted& quest) {
  const QuestRow* config = getQuestInfo(quest.qid);
  return {quest.qid, config, config && config->isFinishedBy(quest.value), quest.value};
}

// Leaves the counters empty and `isFinish` false, so loops bounded by the counters pass over all
// its targets.
QuestEntry acceptableEntry(int qid) { return {qid, getQuestInfo(qid)}; }

QuestTag tagOf(const QuestRow& quest) {
  return quest.type == EQuestType::qtGodBook ? QUEST_TAG_GODBOOK : QUEST_TAG_NORMAL;
}

/// The first open target that leads somewhere, or null. A target without a counter is not known to be open.
const QuestRow::Target* nextStepOf(const QuestEntry& quest) {
  if (!quest.config || quest.isFinish) return nullptr;
  const auto& targets = quest.config->targets;
  // Both sizes bound the loop, as counters and targets come from different sources and may differ
  // in number. With counts 3, 1 and counters 3, 0 the first target is full and the second is
  // returned, provided its `findnpc` is not 0.
  for (std::size_t k = 0; k < std::min(targets.size(), quest.value.size()); ++k)
    if (targets[k].findnpc != 0 && quest.value[k] < targets[k].count) return &targets[k];
  return nullptr;
}

int acceptNpcOf(int qid) {
  const QuestRow* quest = getQuestInfo(qid);
  return quest ? quest->prom.npc : 0;
}

int finishNpcOf(int qid) {
  const QuestRow* quest = getQuestInfo(qid);
  return quest ? quest->comp.npc : 0;
}

void announceNpc(int npcId) {
  // Zero stands for no NPC; acceptNpcOf and finishNpcOf also return it for a quest without a table
  // row.
  if (npcId != 0) dispatchEvent(EventType::MAP_UPDATE_NPC_TASK_STATUS, {npcId});
}

void announcePanel(QuestClass classType) { dispatchEvent(EventType::QUEST_PANEL_UPDATE, {classType}); }

}  // namespace

// Writers

void QuestCache::changeTarceTaskIndex(QuestTag tag) {
  // Choosing the current tag again sends no update.
  if (tag == tag_) return;
  tag_ = tag;
  announceTraceList();
}

void QuestCache::setQueryQuest(const std::vector<Accepted>& quests) {
  // The newest must come first, as addOnceQueryQuest inserts at the front. A server list of 4, 7,
  // 9 is stored as 9, 7, 4.
  accepted_.assign(quests.rbegin(), quests.rend());
  for (const Accepted& quest : accepted_) announceNpc(finishNpcOf(quest.qid));
  announceTraceList();
  announcePanel(QUEST_CLASS_QUERY);
}

void QuestCache::addOnceQueryQuest(const Accepted& quest) {
  // A quest that is already held keeps its stored counters and its position and shows no tip, but
  // the updates below still go out.
  if (std::ranges::count(accepted_, quest.qid, &Accepted::qid) == 0) {
    accepted_.insert(accepted_.begin(), quest);
    KVTTipManager::showTaskStateTips(quest.qid, QUEST_STATE_ACCEPTING);
  }
  if (const auto offer = std::ranges::find(acceptable_, quest.qid); offer != acceptable_.end())
    acceptable_.erase(offer);
  // The finishing NPC now has a quest under way and the accepting NPC has lost an offer, so both
  // marks may change. They are announced once both lists are up to date.
  announceNpc(finishNpcOf(quest.qid));
  announceNpc(acceptNpcOf(quest.qid));
  announceTraceList();
  announcePanel(QUEST_CLASS_QUERY);
  announcePanel(QUEST_CLASS_ACCEPT);
}

// Shows the finish and award tips that giveUpOnceQueryQuest leaves out. The finish tip doesn't
// depend on the quest being stored, since removeAccepted passes over an unknown id; the awards
// need a table row.
void QuestCache::removeOnceQueryQuest(int qid) {
  removeAccepted(qid);
  KVTTipManager::showTaskStateTips(qid, QUEST_STATE_FINISHING);
  if (const QuestRow* quest = getQuestInfo(qid)) KVTTipManager::showTaskAwardTips(quest->awards);
  announceTraceList();
  announcePanel(QUEST_CLASS_QUERY);
}

void QuestCache::giveUpOnceQueryQuest(int qid) {
  removeAccepted(qid);
  announceTraceList();
  announcePanel(QUEST_CLASS_QUERY);
}

void QuestCache::setQueryQuestValue(int qid, std::size_t index, int value) {
  if (const auto quest = std::ranges::find(accepted_, qid, &Accepted::qid); quest != accepted_.end()) {
    // An index past the counters is ignored and doesn't grow the vector; the updates still follow.
    if (index < quest->value.size()) quest->value[index] = value;
    // Sends this one entry and not the whole list, because a counter changes neither which quests
    // are listed nor their order. A quest of the other tag isn't in the trace list, so it sends
    // none.
    if (const QuestEntry entry = entryOf(*quest); matchesTag(entry))
      dispatchEvent(EventType::TASK_TRACE_UPDATE, {entry});
    announceNpc(finishNpcOf(qid));
  }
  announcePanel(QUEST_CLASS_QUERY);
}

void QuestCache::setCanAcceptQuestList(const std::vector<int>& qids) {
  // The exchange stores the new list before the first event and yields the old one. NPCs of old
  // offers are announced too, since they may lose their mark: with old 1, 2 and new 2, 3, the NPCs
  // of 1, 2, 2 and 3 are told.
  for (const int qid : std::exchange(acceptable_, qids)) announceNpc(acceptNpcOf(qid));
  for (const int qid : acceptable_) announceNpc(acceptNpcOf(qid));
  announcePanel(QUEST_CLASS_ACCEPT);
  announceTraceList();
}

void QuestCache::addCanAcceptQuestList(const std::vector<int>& qids) {
  for (const int qid : qids) {
    // Also skips repeats within `qids`, as each id is stored before the next is checked.
    if (isAcceptable(qid)) continue;
    acceptable_.push_back(qid);
    announceNpc(acceptNpcOf(qid));
  }
  announcePanel(QUEST_CLASS_ACCEPT);
  announceTraceList();
}

/// An empty trace list tells whether the story goes on.
void QuestCache::setLastMainTask(int qid) {
  lastMainTask_ = qid;
  announceTraceList();
}

// Leaves the trace list and the panel to the caller. The NPC is announced after the erase, so that
// its mark is worked out without this quest.
void QuestCache::removeAccepted(int qid) {
  if (const auto quest = std::ranges::find(accepted_, qid, &Accepted::qid); quest != accepted_.end())
    accepted_.erase(quest);
  announceNpc(finishNpcOf(qid));
}

void QuestCache::announceTraceList() const {
  dispatchEvent(EventType::TASK_TRACE_UPDATE, {getTarceTaskList()});
}

// States

bool QuestCache::isAcceptable(int qid) const { return std::ranges::count(acceptable_, qid) > 0; }

std::vector<QuestCache::Accepted> QuestCache::getCanSubmitQuestList() const {
  std::vector<Accepted> finished = accepted_;
  std::erase_if(finished, [](const Accepted& quest) { return !entryOf(quest).isFinish; });
  return finished;
}

QuestState QuestCache::getQuestState(int qid) const {
  // The accepted quests are searched first, so an id in both lists counts as accepted.
  if (const auto quest = std::ranges::find(accepted_, qid, &Accepted::qid); quest != accepted_.end())
    return entryOf(*quest).isFinish ? QUEST_STATE_FINISHING : QUEST_STATE_ACCEPTING;
  return isAcceptable(qid) ? QUEST_STATE_CANACCEPT : QUEST_STATE_NULL;
}

QuestState QuestCache::getNPCQuestState(int npcId) const {
  // Quests without a table row give NPC 0 in finishNpcOf and acceptNpcOf, and would match here.
  if (npcId == 0) return QUEST_STATE_NULL;
  QuestState state = QUEST_STATE_NULL;
  for (const Accepted& quest : accepted_) {
    if (finishNpcOf(quest.qid) != npcId) continue;
    if (entryOf(quest).isFinish) return QUEST_STATE_FINISHING;
    // Only remembered, because a later quest of this NPC may be finished, and an offer outranks it
    // too.
    state = QUEST_STATE_ACCEPTING;
  }
  return std::ranges::count(acceptable_, npcId, acceptNpcOf) > 0 ? QUEST_STATE_CANACCEPT : state;
}

// Lists

bool QuestCache::matchesTag(const QuestEntry& entry) const {
  // A quest without a table row has no tag, so it appears in neither tag's list, though
  // getTarceTaskWithQID still finds it.
  return entry.config && tagOf(*entry.config) == tag_;
}

bool QuestCache::hasTasks(QuestTag tag) const {
  const auto hasTag = [tag](int qid) {
    const QuestRow* quest = getQuestInfo(qid);
    return quest && tagOf(*quest) == tag;
  };
  return std::ranges::any_of(accepted_, hasTag, &Accepted::qid) || std::ranges::any_of(acceptable_, hasTag);
}

std::vector<QuestEntry> QuestCache::getTarceTaskList() const {
  std::vector<QuestEntry> entries = getRefreshTaskPanelDataList(QUEST_CLASS_QUERY);
  if (tag_ == QUEST_TAG_GODBOOK)
    std::ranges::move(getRefreshTaskPanelDataList(QUEST_CLASS_ACCEPT), std::back_inserter(entries));
  return entries;
}

std::optional<QuestEntry> QuestCache::getTarceTaskWithQID(int qid) const {
  if (const auto quest = std::ranges::find(accepted_, qid, &Accepted::qid); quest != accepted_.end())
    return entryOf(*quest);
  if (isAcceptable(qid)) return acceptableEntry(qid);
  return std::nullopt;
}

std::vector<QuestEntry> QuestCache::getRefreshTaskPanelDataList(QuestClass classType) const {
  std::vector<QuestEntry> entries;
  if (classType == QUEST_CLASS_ACCEPT)
    std::ranges::transform(acceptable_, std::back_inserter(entries), acceptableEntry);
  else
    std::ranges::transform(accepted_, std::back_inserter(entries), entryOf);
  // The filter runs on the built entries, as they already hold the table row that gives the tag.
  std::erase_if(entries, [this](const QuestEntry& entry) { return !matchesTag(entry); });
  return entries;
}

/// The server doesn't name what is done. But it offers all that the player may accept.
bool QuestCache::isDone(const QuestRow& quest) const {
  // A quest that is neither held nor offered is either done or still locked. If the level suffices
  // and the predecessor is done, it isn't locked, so it must be done. The recursion ends at a
  // quest whose `prev` has no table row.
  if (getQuestState(quest.id) != QUEST_STATE_NULL) return false;
  if (Cache::playerCache().getLevel() < quest.level) return false;
  const QuestRow* previous = getQuestInfo(quest.prev);
  return !previous || isDone(*previous);
}

std::vector<const QuestRow*> QuestCache::getPlayTianShuQuest(int kind) const {
  auto chapters = QuestReader::getTianShuListWithType(kind);  // by ascending id
  // Drops locked chapters from the end. With chapters 1 to 5, each the predecessor of the next,
  // and 3 accepted, isDone fails for 5 and 4 because it reaches 3 on the way back, so 1, 2 and 3
  // remain.
  while (!chapters.empty() && getQuestState(chapters.back()->id) == QUEST_STATE_NULL &&
         !isDone(*chapters.back()))
    chapters.pop_back();
  return chapters;
}

// Targets

QuestCache::CollectTarget QuestCache::getCollectQuestID(int monsterId) const {
  if (monsterId == 0) return {};
  for (const Accepted& quest : accepted_) {
    const QuestRow* config = getQuestInfo(quest.qid);
    if (!config) continue;
    for (std::size_t k = 0; k < std::min(quest.value.size(), config->targets.size()); ++k) {
      const QuestRow::Target& target = config->targets[k];
      // The gatherable is compared with `id`, whereas nextStepOf goes by `findnpc`.
      if (target.type == EQuestTargetType::qtCollect && target.id == monsterId &&
          quest.value[k] < target.count)
        return {quest.qid, target.id};
    }
  }
  return {};
}

int QuestCache::getNPCCanExecQuest(int npcId) const {
  int talk = 0;
  for (const Accepted& quest : accepted_) {
    const QuestEntry entry = entryOf(quest);
    const QuestRow::Target* next = nextStepOf(entry);
    // Only the next step counts: a later target at this NPC is ignored while an earlier one that
    // leads somewhere is open.
    if (!next || next->type == EQuestTargetType::qtCollect || next->findnpc != npcId) continue;
    if (next->type == EQuestTargetType::qtTurnInItem) return quest.qid;
    // Keeps the first talk and searches on for a turn-in. If quest 8 needs a talk and quest 5
    // behind it an item, 5 is returned.
    if (talk == 0) talk = quest.qid;
  }
  return talk;
}

const QuestRow::DynEntity* QuestCache::checkFindNpcInDynEntitys(int entityId, const QuestRow& quest) const {
  const auto entity = std::ranges::find(quest.dynEntitys, entityId, &QuestRow::DynEntity::entityId);
  if (entity == quest.dynEntitys.end()) return nullptr;
  // With a `refreshType` of 0 the table row itself holds the place; otherwise it must come from a
  // stored RandEntity. The pointer leads into `quest` or into the cache, so it must not outlive
  // them.
  if (entity->refreshType == 0) return &*entity;
  return getRandEntityInfoWithQId(quest.id, entity->entityType, entityId);
}

const QuestRow::DynEntity* QuestCache::getRandEntityInfoWithQId(int qid, int entityType, int entityId) const {
  // The highest handle first: a quest that is accepted again gets a new place, and the old one stays stored.
  for (auto stored = randEntities_.rbegin(); stored != randEntities_.rend(); ++stored) {
    const RandEntity& entity = stored->second;
    if (entity.qid == qid && entity.place.entityType == entityType && entity.place.entityId == entityId)
      return &entity.place;
  }
  return nullptr;
}
