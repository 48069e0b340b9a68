/*
 * Holds the server's reports on the estate in plain structs and answers questions by searching
 * them. The setters convert the records and either replace a list or merge into it; the queries
 * join the result with configuration rows and, for knights, with the hero and line-up caches. The
 * lobby is kept apart from `buildings_`, so lookups by kind do not find it. Writing here sends no
 * event: whoever calls a setter must refresh the views afterwards. Pointers from `findBuilding`
 * point into the list and end with its next change.
 */
#include "app/modules/Villa/VillaCache.h"

#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/Cache.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Villa/VillaWork.h"
#include "config/EntryAt.h"
#include "engine/draw/TextureManager.h"

using Cache::heroCache;
using Define::EVILLAHOUSETYPE;

namespace {

constexpr int LOBBY = number(EVILLAHOUSETYPE::lobby);
constexpr int STAGE = number(EVILLAHOUSETYPE::stage);

// Takes only what belongs to the building itself. Its products and the stage's knights come in the
// same record but are stored separately by the callers.
VillaBuilding toBuilding(const Protos::CommVillageBuildData& record) {
  return {.buildType = record.buildType,
          .level = record.level,
          .slotId = record.slotId,
          .upTime = record.upTime,
          .knightId = static_cast<int>(record.knightId)};
}

VillaQuest toQuest(const Protos::CommVillageTaskInfo& record) {
  return {.finishTime = record.finishTime,
          .sortId = static_cast<int>(record.sortId),
          .tid = static_cast<int>(record.tid),
          .dispatchList = {record.dispatchList.begin(), record.dispatchList.end()}};
}

const std::vector<std::vector<int>>& lobbyCaps() {
  // Lets the function return a valid reference even when the lobby has no configuration row; the
  // highest level is then 0.
  static const std::vector<std::vector<int>> none;
  const BuildingRow* lobby = villaconfig::findBuilding(LOBBY);
  return lobby ? lobby->maxBuildCount : none;
}

}  // namespace

VillaCache& Cache::villaCache() { return ofRole<VillaCache>(); }

// What the server reports

void VillaCache::setVillaLobbyData(int level, std::int64_t upTime) { lobby_ = {level, upTime}; }

void VillaCache::setOtherVillaData(const std::vector<Protos::CommVillageBuildData>& records) {
  buildings_.clear();
  for (const auto& record : records) {
    buildings_.push_back(toBuilding(record));
    // The knights on the stage arrive inside the record of that building and not in a message of
    // their own.
    if (record.buildType == STAGE) setStageKnightData(record.villBuildKnightArray);
    // An empty array is stored too, which is how collected products disappear.
    produce_[record.buildType] = record.villProductArray;
  }
}

void VillaCache::upDataVillaData(const Protos::CommVillageBuildData& record) {
  // The search by kind keeps the list at one entry for each, on which `findBuilding` and the slot
  // lookups rely.
  const auto known = std::ranges::find(buildings_, record.buildType, &VillaBuilding::buildType);
  if (known == buildings_.end()) {
    buildings_.push_back(toBuilding(record));
    return;
  }
  *known = toBuilding(record);
  if (record.buildType == STAGE) setStageKnightData(record.villBuildKnightArray);
}

void VillaCache::setStageKnightData(std::vector<Protos::CommVillaBuildKnightData> records) {
  stageKnights_ = std::move(records);
}

void VillaCache::setVillaGroceryData(const Protos::ServerRepGroceryItemsInfo& reply) {
  // Starts with an empty `item`, so goods of the earlier report do not mix with the new ones.
  grocery_ = {.count = reply.count, .refreshTime = reply.refreshTime, .type = reply.type, .item = {}};
  for (const auto& goods : reply.groceryItemsArray) grocery_.item.push_back(static_cast<int>(goods.itemId));
}

void VillaCache::setVillaQuestData(const std::vector<Protos::CommVillageTaskInfo>& records) {
  quests_.clear();
  for (const auto& record : records) quests_.push_back(toQuest(record));
}

void VillaCache::updataQuestData(const std::vector<Protos::CommVillageTaskInfo>& records) {
  for (const auto& record : records) {
    const VillaQuest quest = toQuest(record);
    const auto known = std::ranges::find(quests_, quest.sortId, &VillaQuest::sortId);
    // The cast to `void` gives both branches the same type, as `push_back` returns nothing.
    known == quests_.end() ? quests_.push_back(quest) : void(*known = quest);
  }
}

void VillaCache::removeQuestData(std::int64_t sortId) {
  // An id that is not in the list removes nothing.
  std::erase_if(quests_, [=](const VillaQuest& quest) { return quest.sortId == sortId; });
}

// The buildings

const VillaBuilding* VillaCache::findBuilding(int kind) const {
  const auto found = std::ranges::find(buildings_, kind, &VillaBuilding::buildType);
  return found == buildings_.end() ? nullptr : &*found;
}

std::optional<int> VillaCache::getSlotByBuildId(int kind) const {
  const VillaBuilding* building = findBuilding(kind);
  return building ? std::optional(building->slotId) : std::nullopt;
}

std::optional<int> VillaCache::getBuildIdBySlot(int slot) const {
  const auto found = std::ranges::find(buildings_, slot, &VillaBuilding::slotId);
  if (found != buildings_.end()) return found->buildType;
  // The lobby has to be tested by its fixed slot, since the list does not contain it. An empty
  // plot gives no value.
  return slot == villaconfig::LOBBY_SLOT ? std::optional(LOBBY) : std::nullopt;
}

// 0 can mean that there is no such building or that it is still being built. Use `findBuilding`
// where the difference matters.
int VillaCache::getVillLevelByBuildId(int kind) const {
  const VillaBuilding* building = findBuilding(kind);
  return building ? building->level : 0;
}

int VillaCache::getBuildKnightId(int kind) const {
  const VillaBuilding* building = findBuilding(kind);
  return building ? building->knightId : 0;
}

int VillaCache::getVillBuildHobby(int kind) {
  const BuildingRow* row = villaconfig::findBuilding(kind);
  return row ? row->hobby : 0;
}

const std::vector<int>* VillaCache::getBuildNum() const { return config::entryAt(lobbyCaps(), lobby_.level); }

// Counts buildings under construction as well, as they are in the list from the start. A kind
// without a configuration row belongs to no category and is not counted.
int VillaCache::getBuildCount(int category) const {
  return static_cast<int>(std::ranges::count_if(buildings_, [=](const VillaBuilding& building) {
    const BuildingRow* row = villaconfig::findBuilding(building.buildType);
    return row && row->type == category;
  }));
}

// The table has one entry for each level of the lobby, so its length is the highest level.
int VillaCache::getLobbyMaxLevel() { return static_cast<int>(lobbyCaps().size()); }

std::vector<std::int64_t> VillaCache::getWorkEnds() const {
  std::vector<std::int64_t> ends{lobby_.upTime};
  for (const VillaBuilding& building : buildings_) ends.push_back(building.upTime);
  // A 0 means that no work goes on, and `awaitNextEnd` would take it for an end. From 0, 500, 0
  // and 700 remain 500 and 700. Ends that have passed stay in the list until the server reports
  // the work as done.
  std::erase(ends, 0);
  return ends;
}

// The knights

bool VillaCache::getIsRuZhuKnight(std::int64_t knightId) const {
  // Expects a real id: 0 would match any building without a resident.
  return std::ranges::count(buildings_, knightId, &VillaBuilding::knightId) > 0;
}

// True as long as the quest is in the list, so also after its time is up and until it is removed.
// `isAway` looks at the time too.
bool VillaCache::getIsQuestState(std::int64_t knightId) const {
  return std::ranges::any_of(
      quests_, [=](const VillaQuest& quest) { return std::ranges::count(quest.dispatchList, knightId) > 0; });
}

bool VillaCache::isAway(std::int64_t knightId) const {
  return std::ranges::any_of(quests_, [=](const VillaQuest& quest) {
    return VillaWork::secondsLeft(quest.finishTime) > 0 &&
           std::ranges::count(quest.dispatchList, knightId) > 0;
  });
}

int VillaCache::getCurVillaHeroNum() const {
  const BuildingRow* lobby = villaconfig::findBuilding(LOBBY);
  return lobby ? lobby->enterCountAt(lobby_.level) : 0;
}

// Adds residents and knights on quests. Buildings with residents 12, 0 and 15 and quests with
// three knights and none give 2 + 3 = 5. Quests whose time is up count until they are removed.
int VillaCache::getQuestKnightNum() const {
  auto count = std::ranges::count_if(
      buildings_, [](int id) { return id > 0; }, &VillaBuilding::knightId);
  for (const VillaQuest& quest : quests_) count += std::ssize(quest.dispatchList);
  return static_cast<int>(count);
}

std::vector<const Knight*> VillaCache::getQuestKnightData() const {
  std::vector<const Knight*> free;
  for (const Knight& knight : heroCache().getKnightInfoData()) {
    // A knight is free only if all four tests fail. The last one excludes those whom the player
    // has met but not recruited.
    const bool isBusy = Cache::methodCache().isInLineUp(knight.id) || getIsRuZhuKnight(knight.id) ||
                        getIsQuestState(knight.id) || knight.inTeam == KnightStatus::known;
    if (!isBusy) free.push_back(&knight);
  }
  return free;
}

const Knight* VillaCache::getQuestKnightData(std::int64_t knightId) {
  return heroCache().getKnight(knightId);
}

// Searches the free knights only, so those who already live in a building are not offered.
std::vector<const Knight*> VillaCache::getSettledKnightList(int hobby) const {
  std::vector<const Knight*> fitting;
  for (const Knight* knight : getQuestKnightData())
    for (const int speciality : knight->row->speciality)
      if (speciality == hobby) fitting.push_back(knight);
  return fitting;
}

// Quests, grocery and smithy

std::vector<VillaQuest> VillaCache::getVillaQuestData(QuestTab tab) const {
  std::vector<VillaQuest> list;
  for (const VillaQuest& quest : quests_)
    if (tab == (quest.dispatchList.empty() ? QuestTab::open : QuestTab::taken)) list.push_back(quest);
  return list;
}

std::int64_t VillaCache::getKnightSucceed(std::int64_t knightId, const VillaQuest& quest) {
  const Knight* knight = getQuestKnightData(knightId);
  const EstateConfig::Mission* mission = missionsReader::getMissionsConfig(quest.tid);
  // An unknown knight or mission adds nothing to the chance.
  if (!knight || !mission) return 0;
  return villaconfig::get().chanceOf(*mission, *knight->row, knight->level, knight->friendly);
}

std::string VillaCache::getQusetItem(int iconId) {
  const std::string path = "Icon/villa/" + std::to_string(iconId) + ".png";
  return pv::TextureManager::exists(path) ? path : "Icon/villa/1.png";
}

const BuildingRow::Shop* VillaCache::getGroceryData(int shop) {
  const BuildingRow* grocery = villaconfig::findBuilding(number(EVILLAHOUSETYPE::grocery));
  // The check must come first, since the choice below would return the shop for ingots for any
  // number but 1.
  if (!grocery || shop < 1 || shop > 2) return nullptr;
  return shop == 1 ? &grocery->copper : &grocery->gold;
}

const Cost* VillaCache::getGroceryUpDataConsume(int count, int shop) {
  const BuildingRow::Shop* goods = getGroceryData(shop);
  return goods ? goods->refreshPrice(count) : nullptr;
}

std::map<int, BuildingRow::SmithyItem> VillaCache::getSmithyItemList(int level) {
  std::map<int, BuildingRow::SmithyItem> open;
  // Without a row for the smithy the result is empty. At level 3, items with a limit of 1 to 3 are
  // listed and those with 4 are not.
  if (const BuildingRow* smithy = villaconfig::findBuilding(number(EVILLAHOUSETYPE::smithy)))
    std::ranges::copy_if(smithy->items, std::inserter(open, open.end()),
                         [=](const auto& entry) { return entry.second.levelLimit <= level; });
  return open;
}
