/*
 * Keeps the quests of a role from the offer to the reward. Events such as fights, talks and
 * gathered plants go through `advance`, which raises the counters of accepted quests and tells the
 * client; a quest whose counters are full waits to be handed in, which pays the awards and may
 * open others. The saved `QuestLog` holds progress and history, while the session holds what was
 * offered and which entities stand in the scene. `acceptQuest`, `drop` and each new scene set up
 * these entities again. The entry first counts older deeds, then sends the lists and last begins
 * the quests that nobody gives.
 */
#include "rules/Quests.h"

#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "config/Items.h"
#include "config/Knights.h"
#include "config/Monsters.h"
#include "config/Quests.h"
#include "config/Scenes.h"
#include "rules/Equipment.h"
#include "rules/Guides.h"
#include "rules/Knights.h"
#include "rules/Skills.h"
#include "rules/estate/Estate.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Encounters.h"
#include "rules/scene/Stage.h"
#include "schema/binary/quest.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

namespace standin {
namespace {

using enum EQuestTargetType;
using Target = QuestRow::Target;

constexpr int QUICK_FINISH_INGOTS = 10, FLASH_MOVE_COINS = 50;
constexpr int SCATTER_TILES = 2;                   // of an entity that is placed at random
constexpr std::uint32_t REPLACEMENT_PAUSE = 3600;  // seconds

struct Progress {
  int qid = 0;
  // One for each target, in the order of the quest's table row.
  std::vector<int> counters;
  // In the order of those entities in the table, which `placeEntities` relies on.
  std::vector<ServerSendRandEntityPos> places;  // of its entities that are placed at random
  SAVED(Progress, qid, counters, places);
};

struct QuestLog {
  std::vector<Progress> accepted;  // the oldest first
  // `handIn` leaves daily quests out, so that they can come again.
  std::set<int> done;
  // The highest level that was reached, also without a quest that asked for it, so that a later
  // quest can count it.
  std::map<int, std::map<int, int>> levels;  // by kind of target and id
  int ringDay = 0;                           // when the last daily quest began
  // 0 stands for items that were handed over but not replaced yet.
  std::map<int, std::uint32_t> replaced;     // when a quest's items were last given again, as short time
  SAVED(QuestLog, accepted, done, levels, ringDay, replaced);
};

/// What the client has been told that it may accept.
struct Offered {
  // Kept for the session only, to tell new offers from those that the client knows.
  std::vector<std::uint32_t> qids;
};

/// The entities that stand in the role's scene for its quests.
struct Placed {
  // Weak, so that this record does not keep a scene alive that has otherwise ended.
  std::weak_ptr<Stage> stage;
  std::vector<std::int64_t> handles;
};

QuestLog& logOf(Role& role) { return role.state<QuestLog>(); }

const QuestRow& questOf(std::int64_t qid) {
  const QuestRow* quest = QuestReader::getQuestInfo(qid);
  require(quest, "没有这个任务");
  return *quest;
}

// The pointer leads into the vector of accepted quests, so it is valid only until a quest is
// accepted or dropped.
Progress* findProgress(Role& role, std::int64_t qid) {
  auto& accepted = logOf(role).accepted;
  const auto found = std::ranges::find(accepted, qid, &Progress::qid);
  return found == accepted.end() ? nullptr : &*found;
}

Progress& progressOf(Role& role, std::int64_t qid) {
  Progress* progress = findProgress(role, qid);
  require(progress, "还没有接受这个任务");
  return *progress;
}

CommTaskScheData recordOf(const Progress& progress) {
  return {.qid = static_cast<std::uint32_t>(progress.qid), .value = progress.counters};
}

// Counting

/// A talk without lines only shows the way to what the other targets ask for, and is met with them.
bool isWay(const Target& target) { return target.type == qtTalk && target.dialog.empty(); }

// The counter must exist already. The client is told the new total, not the gain.
void setCounter(Role& role, Progress& progress, std::size_t target, int value) {
  progress.counters[target] = value;
  role.send(ServerSetTargetValue{.qid = static_cast<std::uint32_t>(progress.qid),
                                 .index = static_cast<std::uint8_t>(target),
                                 .value = value});
}

// Also true for a quest without targets.
bool hasOnlyWaysLeft(const QuestRow& quest, const std::vector<int>& counters) {
  for (std::size_t k = 0; k < quest.targets.size(); ++k)
    if (!isWay(quest.targets[k]) && counters[k] < quest.targets[k].count) return false;
  return true;
}

/// Offers each target that is not met yet to `gain(quest, target, counter)`, which returns what to add.
void advance(Role& role, auto gain) {
  // The loop holds references into the log, so `gain` must not accept or drop a quest. It should
  // only look and return a number.
  for (Progress& progress : logOf(role).accepted) {
    const QuestRow* quest = QuestReader::getQuestInfo(progress.qid);
    if (!quest) continue;
    progress.counters.resize(quest->targets.size());  // the table may have changed since the save
    for (std::size_t k = 0; k < quest->targets.size(); ++k) {
      const Target& target = quest->targets[k];
      const int counter = progress.counters[k];
      // Met targets are passed over, so `gain` is asked only where something is missing.
      if (counter >= target.count || isWay(target)) continue;
      const int amount = gain(*quest, target, counter);
      // The counter stops at what is asked: 3 of 5 with a gain of 4 becomes 5. Zero and negative
      // gains are ignored, on which `reachForQuests` relies.
      if (amount > 0) setCounter(role, progress, k, std::min(counter + amount, target.count));
    }
    // Once the real targets are met, the ways to them are filled as well. Otherwise the quest
    // would never count as finished, since its ways are skipped above.
    if (!hasOnlyWaysLeft(*quest, progress.counters)) continue;
    for (std::size_t k = 0; k < quest->targets.size(); ++k)
      if (progress.counters[k] < quest->targets[k].count)
        setCounter(role, progress, k, quest->targets[k].count);
  }
}

bool isDone(Role& role, int deed) {
  // A deed that is not listed falls through to false, so its target stays open.
  switch (Deed{deed}) {
    case Deed::companion:
      return std::ranges::any_of(knighterrantconfig::knightErrants(),
                                 [&role](const KnightRow& knight) { return isRecruited(role, knight.id); });
    case Deed::secondArt:
      // Empty slots hold 0. The slots less the empty ones are the arts in use, and at least two
      // are needed.
      return SKILL_SLOTS - std::ranges::count(mountedSkills(role), 0) > 1;
    case Deed::house:
      return !estateOf(role).buildings.empty();
  }
  return false;
}

/// Whoever has outgrown the piece wears a better one in its place.
bool wearsAsGoodAs(Role& role, int itemId) {
  const ItemRow& wanted = rowOf(itemId);
  // Looks in the place where the wanted piece would be worn and compares the levels of both in the
  // table.
  const auto piece = wornBy(role).find(wanted.itemType);
  return piece != wornBy(role).end() && rowOf(piece->second).level >= wanted.level;
}

/// Whether it is met by what the role has and wears, also from before the quest.
bool isMetAnyway(Role& role, const Target& target) {
  // A target of type `qtNoTarget` asks for nothing and is met at once.
  return target.type == qtNoTarget || (target.type == qtCustomizeMax && isDone(role, target.id)) ||
         (target.type == qtTakeOnEquip && wearsAsGoodAs(role, target.id));
}

/// Whoever is met in several places is another NPC in each, but the same fighter.
bool isBeatenIn(const FightWon& fight, int npcId) {
  const NpcRow* npc = scenesReader::findNpcInfo(npcId);
  // Compares the first fighter of the NPC instead of its id, so that a victory in another place
  // counts too.
  return npc && !npc->fighters.empty() && std::ranges::count(fight.monsterIds, npc->fighters.front()) > 0;
}

void countFight(Role& role, const FightWon& fight) {
  advance(role, [&](const QuestRow&, const Target& target, int) {
    // Counts repeated ids: three monsters of one kind in a fight give 3 for `qtMonster`, but only
    // 1 for the targets below, which ask for fights.
    const auto beaten = static_cast<int>(std::ranges::count(fight.monsterIds, target.id));
    if (target.type == qtMonster) return beaten;
    // 0 means a fight without an NPC. Without this check it would match targets whose `findnpc` is
    // 0.
    const bool isItsNpc = fight.npcId != 0 && target.findnpc == fight.npcId;
    if (target.type == qtFight) return beaten > 0 || isItsNpc ? 1 : 0;
    return target.type == qtFightNpc && isBeatenIn(fight, target.id) ? 1 : 0;
  });
}

void finishTalk(Role& role, const ClientNpcTalkFinish& talk) {
  const NpcRow* npc = scenesReader::findNpcInfo(talk.npcId);
  // The NPC must belong to the scene in which the role stands.
  require(npc && npc->scene == stageOf(role).scene.id, "要找的人不在这里");
  advance(role, [&](const QuestRow& quest, const Target& target, int) {
    const bool isTalk = target.type == qtTalk || target.type == qtMasterShip;
    // The result is a bool, so a talk adds 1. `cmp_equal` compares the ids correctly even if only
    // one of them is signed.
    return std::cmp_equal(quest.id, talk.qid) && isTalk && target.findnpc == npc->id;
  });
}

/// The request names no quest: the items go to the oldest one that asks for them.
void turnIn(Role& role, const ClientTurnInQuestItem& ask) {
  require(ask.guidDatalist.size() == 1, "请选择一样物品");
  const CommConsumeData& offer = ask.guidDatalist.front();
  const int itemId = rowOf(stackOf(role, offer.guid)).id;
  const Target* wanted = nullptr;
  // A mere search: it returns 0 for each target, so no counter changes. The first match is kept,
  // and the log has the oldest quest first. The offer must be exactly the number that is asked
  // for, since parts are not accepted.
  advance(role, [&](const QuestRow&, const Target& target, int) {
    if (!wanted && target.type == qtTurnInItem && target.id == itemId && target.count == offer.count)
      wanted = &target;
    return 0;
  });
  require(wanted, "任务用不着这样东西");
  // The items are taken before the target is met, so that a trade that throws leaves the counters
  // alone.
  trade(role, {.takeStacks = {offer}});
  // Compares addresses, not ids, so that only the target found above is met although another quest
  // may ask for the same item.
  advance(role,
          [&](const QuestRow&, const Target& target, int) { return &target == wanted ? target.count : 0; });
}

// Entities of a quest

std::vector<ServerSendRandEntityPos> drawPlaces(Role& role, const QuestRow& quest) {
  std::vector<ServerSendRandEntityPos> places;
  for (const QuestRow::DynEntity& entity : quest.dynEntitys) {
    const SceneRow* scene = scenesReader::getSceneConfig(entity.sceneId);
    // Entities with `refreshType` 0 stand at their fixed place and need no draw.
    if (entity.refreshType == 0 || !scene) continue;
    std::vector<pv::Point> tiles = Terrain(*scene, {}).openTilesNear(pointOf(entity), SCATTER_TILES);
    // Leaves out tiles where the entity would overlap one of the scene's NPCs.
    std::erase_if(tiles, [npcs = scenesReader::getNpcs(scene->id)](pv::Point tile) {
      return std::ranges::any_of(npcs, [&](const NpcRow* npc) { return figuresOverlap(npc->tile(), tile); });
    });
    // If no tile is left, the place from the table has to do.
    const pv::Point tile = tiles.empty() ? pointOf(entity) : role.server().dice.pick(tiles);
    places.push_back({.handle = role.world().newId(),
                      .qid = static_cast<std::uint32_t>(quest.id),
                      .entityType = static_cast<std::uint8_t>(entity.entityType),
                      .entityId = static_cast<std::uint32_t>(entity.entityId),
                      .sceneId = static_cast<std::uint32_t>(entity.sceneId),
                      .x = static_cast<int>(tile.x),
                      .y = static_cast<int>(tile.y)});
  }
  return places;
}

ServerEntityAppear appearanceOf(const QuestRow::DynEntity& entity, pv::Point point) {
  const auto appear = [&](const auto* row) {
    // An id that is missing from the table ends in an exception here, before the row is used.
    if (!row) throw pv::Error("there is no entity " + std::to_string(entity.entityId));
    return entityAt(EEntityType{entity.entityType}, row->id, row->name, row->modelId, point);
  };
  if (entity.entityType == EEntityType::enNpc) return appear(scenesReader::findNpcInfo(entity.entityId));
  return appear(monstersReader::getMonstersConfig(entity.entityId));
}

void removeEntities(Role& role) {
  // The record is emptied first, so a second call finds nothing to remove.
  const Placed placed = std::exchange(role.session<Placed>(), {});
  // If the scene is gone, its entities went with it and nothing is left to do.
  if (const auto stage = placed.stage.lock())
    for (const std::int64_t handle : placed.handles) stage->remove(handle);
}

/// Sets up the entities of the unfinished quests in the role's scene, in place of those before.
void placeEntities(Role& role) {
  removeEntities(role);
  // Comes after the removal, so that a role that is offline leaves nothing behind.
  if (!role.isOnline()) return;
  Stage& stage = stageOf(role);
  Placed& placed = role.session<Placed>();
  placed.stage = stage.weak_from_this();
  for (const Progress& progress : logOf(role).accepted) {
    const QuestRow* quest = QuestReader::getQuestInfo(progress.qid);
    // Once its targets are met, a quest needs no entities.
    if (!quest || quest->isFinishedBy(progress.counters)) continue;
    // Walks along the saved places in step with the entities that were drawn.
    auto drawn = progress.places.begin();
    for (const QuestRow::DynEntity& entity : quest->dynEntitys) {
      const bool isDrawn = entity.refreshType != 0 && drawn != progress.places.end();
      // The place is taken before the scene is compared. If entities of other scenes were skipped
      // first, the next one would get their place.
      const pv::Point tile = isDrawn ? pointOf(*drawn++) : pointOf(entity);
      if (entity.sceneId == stage.scene.id)
        placed.handles.push_back(stage.add(appearanceOf(entity, stage.terrain.centreOf(tile)), &role));
    }
  }
}

// Offering, accepting and handing in

bool isOpenTo(Role& role, const QuestRow& quest) {
  // A quest opens only when the one before it is done, not merely accepted; 0 means that there is
  // none before.
  return !isQuestAccepted(role, quest.id) && !isQuestDone(role, quest.id) &&
         role.actor.level >= quest.level && (quest.prev == 0 || isQuestDone(role, quest.prev));
}

bool isDailyQuest(const QuestRow& quest) { return quest.type == EQuestType::qtDayLoop; }

/// What the role has done and reached before counts, but not for a daily quest.
std::vector<int> countersAtStart(Role& role, const QuestRow& quest) {
  std::vector<int> counters, most;
  for (const Target& target : quest.targets) {
    // With level 7 reached and 10 asked for, the counter starts at 7; with 12 it starts at 10.
    const int before = isDailyQuest(quest) ? 0 : logOf(role).levels[target.type][target.id];
    counters.push_back(isMetAnyway(role, target) ? target.count : std::min(before, target.count));
    most.push_back(target.count);
  }
  // The same rule as in `advance`: if only ways are left, they count as met. It is applied here
  // without messages, since the client does not know the quest yet.
  return hasOnlyWaysLeft(quest, counters) ? most : counters;
}

/// Each day another of the daily quests begins, but only one at a time. Every few levels others take their
/// place, which pay more.
void beginDailyQuest(Role& role) {
  std::vector<const QuestRow*> daily = QuestReader::getQuests();
  std::erase_if(daily, [](const QuestRow* quest) { return !isDailyQuest(*quest); });
  // Must be found out before the next step, which removes accepted quests from the list.
  const bool isUnderWay =
      std::ranges::any_of(daily, [&role](const QuestRow* quest) { return isQuestAccepted(role, quest->id); });
  std::erase_if(daily, [&role](const QuestRow* quest) { return !isOpenTo(role, *quest); });
  std::ranges::stable_sort(daily, std::greater{}, &QuestRow::level);
  // After the sorting the first quest has the highest level, and only its equals remain. Of open
  // quests with levels 10, 10 and 20 this leaves the last one. The first is never removed, so the
  // comparison stays valid meanwhile.
  std::erase_if(daily, [&daily](const QuestRow* quest) { return quest->level < daily.front()->level; });
  int& day = logOf(role).ringDay;
  if (isUnderWay || daily.empty() || !isNewDay(day)) return;
  // Noted only when a quest does begin, so that a day without an open one is not used up.
  day = today();
  // The day chooses the quest: of three, a `today()` of 100 takes index 1 and 101 takes index 2.
  acceptQuest(role, daily[static_cast<std::size_t>(today()) % daily.size()]->id);
}

/// A quest that nobody gives begins by itself.
void beginOwnQuests(Role& role) {
  for (const QuestRow* quest : QuestReader::getQuests())
    if (quest->prom.npc == 0 && !isDailyQuest(*quest) && isOpenTo(role, *quest)) acceptQuest(role, quest->id);
  beginDailyQuest(role);
}

std::vector<std::uint32_t> offersFor(Role& role) {
  std::vector<std::uint32_t> qids;
  for (const QuestRow* quest : QuestReader::getQuests())
    if (quest->prom.npc != 0 && isOpenTo(role, *quest)) qids.push_back(static_cast<std::uint32_t>(quest->id));
  return qids;
}

void offerNewQuests(Role& role) {
  beginOwnQuests(role);
  std::vector<std::uint32_t> added = offersFor(role);
  // The session keeps the full new list, and only the difference is sent: if 3 and 5 were offered
  // and now 5 and 8 are, the client hears of 8.
  const auto before = std::exchange(role.session<Offered>().qids, added);
  std::erase_if(added, [&](std::uint32_t qid) { return std::ranges::count(before, qid) > 0; });
  if (!added.empty()) role.send(ServerAddCanAcceptList{.AccList = added});
}

/// Features of the main interface open with it.
void pushLastMainQuest(Role& role) {
  // Takes the highest id among the main quests that are done, which need not be the latest one.
  int last = 0;
  for (const QuestRow* quest : QuestReader::getQuests())
    if (quest->type == EQuestType::qtMain && isQuestDone(role, quest->id)) last = std::max(last, quest->id);
  if (last == 0) return;
  role.push(Proto::Command::EPublicCommand::ECmdMainTaskLastFinishCode, Proto::Game::SIntType{.value = last});
}

void sendLists(Role& role) {
  ServerQueryQuest list;
  for (const Progress& progress : logOf(role).accepted) {
    list.sche_list.push_back(recordOf(progress));
    // The places go out before the list of quests that they belong to.
    for (const ServerSendRandEntityPos& place : progress.places) role.send(place);
  }
  role.send(list);
  // From here on `offerNewQuests` compares with this list, so what it contains is not announced
  // again.
  role.session<Offered>().qids = offersFor(role);
  role.send(ServerCanAcceptList{.qid_list = role.session<Offered>().qids});
  pushLastMainQuest(role);
}

// The handle comes from the client, so it is looked up in the role's own scene and must belong to
// the expected NPC.
void requireNpc(Role& role, std::int64_t handle, int npcId) {
  const ServerEntityAppear* npc = stageOf(role).findEntity(handle);
  require(npc && npc->entityType == EEntityType::enNpc && npc->entityId == npcId, "要找的人不在这里");
}

/// Hands over the items of the quest, and later what the bag lacks of them, since it must not become
/// impossible because they were sold or given away. But its giver is no source of gifts: after the first
/// replacement the next takes an hour, also for a quest that was given up meanwhile.
void provideItems(Role& role, const QuestRow& quest) {
  std::vector<Cost> items = quest.provided;
  auto& replaced = logOf(role).replaced;
  const auto last = replaced.find(quest.id);
  // The first time everything is given. Later, items of which the bag holds enough are left out.
  if (last != replaced.end())
    std::erase_if(items, [&](const Cost& item) { return bagOf(role).count(item.id) >= item.count; });
  // Returns before anything is noted, so a talk that replaces nothing does not start the pause.
  if (items.empty()) return;
  const std::uint32_t now = shortTime();
  const bool isFirst = last == replaced.end();
  // After the first handing over the time is 0, which lets the first replacement through. From
  // then on it is the real time, and the pause applies.
  if (!isFirst && now - pastTime(last->second) < REPLACEMENT_PAUSE)
    return role.tip("东西刚补给过你，过一个钟头再来");
  trade(role, {.give = items});
  if (!isFirst) tellGains(role, items);  // no line of the giver speaks of it
  replaced[quest.id] = isFirst ? 0 : now;
}

void replaceLostItems(Role& role, const NpcTalkedTo& talk) {
  const std::vector<Progress> accepted = logOf(role).accepted;  // a copy, since gains may change the log
  for (const Progress& progress : accepted) {
    const QuestRow* quest = QuestReader::getQuestInfo(progress.qid);
    // Only the giver of a quest replaces its items, and only while it is unfinished.
    if (quest && quest->prom.npc == talk.npcId && !quest->isFinishedBy(progress.counters))
      provideItems(role, *quest);
  }
}

// Only takes the quest out of the log and the scene. Whether it counts as done and what the client
// hears is up to the caller.
void drop(Role& role, int qid) {
  std::erase_if(logOf(role).accepted, [qid](const Progress& progress) { return progress.qid == qid; });
  placeEntities(role);
}

void accept(Role& role, const ClientNpcAcceptQuest& ask) {
  const QuestRow& quest = questOf(ask.id);
  require(isOpenTo(role, quest), "现在不能接受这个任务");
  requireNpc(role, ask.npcHandle, quest.prom.npc);
  // Whoever meets the targets already needs no items. They come before the acceptance, so if
  // `trade` throws, the quest has not begun yet.
  if (!quest.isFinishedBy(countersAtStart(role, quest))) provideItems(role, quest);
  acceptQuest(role, quest.id);
  if (quest.type == EQuestType::qtGodBook) role.tip("这件事记在左边的“天书”里");
}

void handIn(Role& role, const ClientNpcFinishQuest& ask) {
  const QuestRow& quest = questOf(ask.id);
  // Both checks precede the awards, which must not be given for an unfinished quest or away from
  // the NPC that takes it.
  require(quest.isFinishedBy(progressOf(role, quest.id).counters), "任务还没有完成");
  requireNpc(role, ask.npcHandle, quest.comp.npc);
  give(role, quest.awards);
  drop(role, quest.id);
  // With a daily quest in `done`, `isOpenTo` would shut it out for good. `ringDay` limits these
  // instead.
  if (!isDailyQuest(quest)) logOf(role).done.insert(quest.id);
  role.send(ServerFinishQuest{.qid = ask.id});
  if (quest.type == EQuestType::qtMain) pushLastMainQuest(role);
  // Comes last, since quests that follow this one open only once it is in `done`.
  offerNewQuests(role);
}

void giveUp(Role& role, const ClientGiveUpQuest& ask) {
  const QuestRow* quest = QuestReader::getQuestInfo(ask.qid);
  // The refusal is an answer of its own type, not a text. An unknown quest fails at the first
  // condition, so the pointer is not used.
  require(quest && isQuestAccepted(role, quest->id) && quest->type != EQuestType::qtMain,
          ServerGiveUpQuest{.result = NOT_GIVEN_UP, .qid = ask.qid});
  drop(role, quest->id);
  role.send(ServerGiveUpQuest{.result = GIVEN_UP, .qid = ask.qid});
  // The quest may be open again and is then offered anew by its giver.
  offerNewQuests(role);
}

ServerQuickFinish quickFinish(Role& role, const ClientQuickFinish& ask) {
  const QuestRow& quest = questOf(ask.qid);
  // Checked before the price is taken, so nobody pays for a quest that is already finished.
  require(!quest.isFinishedBy(progressOf(role, quest.id).counters), "任务已经完成");
  take(role, {ingots(QUICK_FINISH_INGOTS)});
  // Only fills the counters; the quest still has to be handed in.
  meetQuestTargets(role, quest.id);
  return {};
}

void flashMove(Role& role, const ClientQuestFlashMove& ask) {
  const SceneRow* scene = scenesReader::getSceneConfig(ask.sceneId);
  require(scene && scene->linkGroup == SpecialMapsConfig::WORLD_GROUP, "去不了那个地方");
  // The target tile comes from the client, so it must be open ground. Both checks stand before the
  // payment.
  require(Terrain(*scene, {}).isOpen(pointOf(ask)), "那里无处落脚");
  take(role, {coins(FLASH_MOVE_COINS)});
  moveToScene(role, scene->id, pointOf(ask));
}

/// No school gives quests in a ring.
void getRingQuest(Role&, const ClientGet&) { refuse("师门暂时没有新的差事"); }

/// One quest to hand in, one under way, one to accept, and a book with two chapters read.
void giveSampleQuests(Role& role, const DemoRoleCreated&) {
  // Quest 1 is the first to be skipped below, so it shows whether this has been done before.
  if (isQuestDone(role, 1)) return;
  for (const int qid : {1, 3, 4, 5, 101, 102}) skipQuest(role, qid);
  acceptQuest(role, 6);
  acceptQuest(role, 2);
  meetQuestTargets(role, 2);
}

}  // namespace

void countForQuests(Role& role, EQuestTargetType type, std::int64_t id, int amount) {
  advance(role, [&](const QuestRow&, const Target& target, int) {
    return target.type == type && target.id == id ? amount : 0;
  });
}

void reachForQuests(Role& role, EQuestTargetType type, int id, int level) {
  // Recorded before the counting and even if no accepted quest asks for it, since
  // `countersAtStart` looks here later.
  int& highest = logOf(role).levels[number(type)][id];
  highest = std::max(highest, level);
  advance(role, [&](const QuestRow&, const Target& target, int counter) {
    // Raises the counter to the level instead of adding to it: from 3 to 7 it gains 4. A lower
    // level gives a negative number, which `advance` ignores.
    return target.type == type && target.id == id ? level - counter : 0;
  });
}

void noticeDeeds(Role& role) {
  advance(role, [&role](const QuestRow&, const Target& target, int) {
    // The full count is enough for any gap, since `advance` cuts off the excess.
    return isMetAnyway(role, target) ? target.count : 0;
  });
}

bool isQuestAccepted(Role& role, int qid) { return findProgress(role, qid) != nullptr; }

bool isQuestDone(Role& role, int qid) { return logOf(role).done.contains(qid); }

// Looks for quests that are complete but not handed in yet, since handing in takes them out of the
// log.
bool hasFinishedQuestIn(Role& role, int dungeonId) {
  return std::ranges::any_of(logOf(role).accepted, [dungeonId](const Progress& progress) {
    const QuestRow* quest = QuestReader::getQuestInfo(progress.qid);
    return quest && quest->isFinishedBy(progress.counters) &&
           std::ranges::any_of(quest->targets, [dungeonId](const Target& target) {
             return target.type == qtEnterFuben && target.id == dungeonId;
           });
  });
}

// Does not ask whether the quest is open to the role; callers check that or pass over it on
// purpose. A quest that is already accepted is left unchanged.
void acceptQuest(Role& role, int qid) {
  const QuestRow& quest = questOf(qid);
  if (isQuestAccepted(role, qid)) return;
  // Counters and places are settled once and saved, so drawn entities stand at the same spot after
  // the next entry.
  const Progress progress{
      .qid = qid, .counters = countersAtStart(role, quest), .places = drawPlaces(role, quest)};
  logOf(role).accepted.push_back(progress);
  // No longer an offer. If the quest is given up, it can thus be announced as new.
  std::erase(role.session<Offered>().qids, static_cast<std::uint32_t>(qid));
  for (const ServerSendRandEntityPos& place : progress.places) role.send(place);
  if (quest.isFinishedBy(progress.counters)) spareGuideOf(role, qid);
  role.send(ServerNewQuest{.taskData = recordOf(progress)});
  // Reads the log, so it has to follow the entry made above.
  placeEntities(role);
}

void meetQuestTargets(Role& role, int qid) {
  advance(role, [qid](const QuestRow& quest, const Target& target, int) {
    return quest.id == qid ? target.count : 0;
  });
}

// Marks a quest as done without awards, whether it was accepted or not.
void skipQuest(Role& role, int qid) {
  drop(role, qid);
  logOf(role).done.insert(qid);
  // The whole lists are sent, since no single message was sent for this change.
  if (role.isOnline()) sendLists(role);
}

void addQuestRules(GameServer& server) {
  server.on([](Role& role, const ClientQueryQuest&) { sendLists(role); });
  server.on(accept);
  server.on(handIn);
  server.on(giveUp);
  server.on(quickFinish);
  server.on(flashMove);
  server.on(getRingQuest);
  server.on(finishTalk);
  server.on(turnIn);
  server.onEntry(Entry::quests, [](Role& role) {
    // Before the lists, so that they already carry the raised counters.
    noticeDeeds(role);  // in older worlds less of what a role had done counted, and quests had other targets
    sendLists(role);
    // After the lists, since `acceptQuest` announces each quest by itself. In the other order the
    // client would get these twice.
    beginOwnQuests(role);
  });

  server.listen([](Role& role, const RoleCreated&) { beginOwnQuests(role); });
  server.listen(giveSampleQuests);
  server.listen([](Role& role, const LevelReached&) { offerNewQuests(role); });
  server.listen([](Role& role, const DayBegun&) { offerNewQuests(role); });
  // A new scene needs its own entities, and those in the previous one are removed by the same
  // call.
  server.listen([](Role& role, const SceneEntered&) { placeEntities(role); });
  server.listen([](Role& role, const RoleLeft&) { removeEntities(role); });
  server.listen(replaceLostItems);
  server.listen(countFight);
  // Whoever helps in a fight gets the same credit for their own quests.
  server.listen([](Role& role, const FightHelped& help) { countFight(role, help.fight); });
  server.listen([](Role& role, const Gathered& plant) { countForQuests(role, qtCollect, plant.entityId); });
  server.listen(
      [](Role& role, const TeleportPassed& pass) { countForQuests(role, qtTeleport, pass.teleportId); });
  // The event only prompts a new look at what the role has, so nothing is lost if a deed came
  // before the quest.
  server.listen([](Role& role, const KnightRecruited&) { noticeDeeds(role); });
  server.listen([](Role& role, const PieceWorn&) { noticeDeeds(role); });
}

}  // namespace standin
