/*
 * Holds what the server has told about the role's skills, faces, fish bag and tackle, and joins it
 * with the config tables when asked. The controller writes skills, faces and tackle and refreshes
 * their views itself, while the fish bag methods refresh the bag view from here. Skills and faces
 * are merged into what is known; the bag and the tackle can be replaced as a whole.
 */
#include "app/modules/HandArt/HandArtCache.h"

#include <algorithm>

#include "app/modules/Public/ViewEvents.h"
#include "config/Scenes.h"

namespace {

constexpr int MAX_MASTERY = 5;

// A skill without a config row has a single level, so it is at the top from level 1.
int maxLevelOf(int id) {
  const LifeSkillRow* row = lifeskillconfig::find(id);
  return row ? row->maxLevel() : 1;
}

void updateFishBagView() { refreshView(UIMap::FISH_BAG_VIEW); }

}  // namespace

double HandArtCache::Progress::percent() const {
  // The check of need also keeps the division below from a zero. With need 120, exp 30 gives 25,
  // and exp 150 is held at 100.
  if (isTop || need <= 0) return 100;
  return std::min(100.0, 100.0 * static_cast<double>(exp) / static_cast<double>(need));
}

// This order is the order of the cards in HandArtView. Repair and the masteries have fixed top
// levels, the others take theirs from the config.
HandArtCache::HandArtCache()
    : allHandArt_{{LifeSkill::REPAIR, "修理", 1},
                  {LifeSkill::DECOMPOSE, "分解", maxLevelOf(LifeSkill::DECOMPOSE)},
                  {LifeSkill::CHANGE_FACE, "易容", maxLevelOf(LifeSkill::CHANGE_FACE)},
                  {1, "耍刀", MAX_MASTERY},
                  {2, "御剑", MAX_MASTERY},
                  {3, "拳套", MAX_MASTERY},
                  {4, "棍棒", MAX_MASTERY},
                  {5, "奇门", MAX_MASTERY},
                  {LifeSkill::FISHING, "钓鱼", maxLevelOf(LifeSkill::FISHING)}} {}

// Skills

std::vector<HandArt> HandArtCache::getWeaponMastery() const {
  std::vector<HandArt> masteries = allHandArt_;
  std::erase_if(masteries, [](const HandArt& art) { return !LifeSkill::isMastery(art.id); });
  return masteries;
}

void HandArtCache::setLifeSkillInfo(const std::vector<Protos::CommLifeSkillData>& skills) {
  for (const auto& skill : skills) lifeSkillInfo_[skill.id] = skill;
}

// The pointer leads into the map. Later inserts leave it valid, and an update of the same skill
// changes the entry behind it.
const Protos::CommLifeSkillData* HandArtCache::getLifeSkillInfoById(int id) const {
  const auto found = lifeSkillInfo_.find(id);
  return found == lifeSkillInfo_.end() ? nullptr : &found->second;
}

HandArtCache::Progress HandArtCache::getProgress(int id) const {
  Progress progress;
  if (const auto* skill = getLifeSkillInfoById(id)) progress = {.level = skill->level, .exp = skill->exp};
  if (const LifeSkillRow* row = lifeskillconfig::find(id)) progress.need = row->expToRise(progress.level);
  // The top level comes from the config here, for masteries too, and not from the lvMax of the
  // skill list.
  progress.isTop = progress.level >= maxLevelOf(id);
  return progress;
}

// Faces

void HandArtCache::setChangeFaceInfo(const std::vector<Protos::CommChangeFaceData>& faces) {
  for (const auto& face : faces) changeFaceData_.insert(face.id);
}

std::vector<const FaceRow*> HandArtCache::getChangeSkillsByNpcid(int npcId) const {
  const NpcRow* teacher = scenesReader::findNpcInfo(npcId);
  if (!teacher) return {};
  std::vector<const FaceRow*> faces;
  // Ids that have no row in the face config are skipped, so the result holds no null.
  for (const int id : teacher->faces)
    if (const FaceRow* face = changefaceconfig::find(id)) faces.push_back(face);
  return faces;
}

// The fish bag

void HandArtCache::initFishBag(const std::vector<FishItem>& items) {
  fishBag_.clear();
  for (const FishItem& item : items) fishBag_.put(item);
  updateFishBagView();
}

void HandArtCache::addFishBagItem(const FishItem& item) {
  fishBag_.put(item);
  updateFishBagView();
}

void HandArtCache::deleteFishBagItem(std::int64_t guid, int result, int moveType) {
  // A guid that removes nothing leaves the view as it is.
  if (fishBag_.remove(guid, result, moveType)) updateFishBagView();
}

void HandArtCache::setFishBagItemNumChange(std::int64_t guid, std::uint16_t count) {
  fishBag_.setCount(guid, count);
  updateFishBagView();
}

const HandArtCache::FishItem* HandArtCache::getFishBagItemInfo(int itemId) const {
  for (const FishItem& item : fishBag_.all())
    if (std::cmp_equal(item.baseData.wItemId, itemId)) return &item;
  return nullptr;
}

std::int64_t HandArtCache::getFishEquip(Define::ETIMETYPE part) const {
  std::int64_t itemId = 0;
  // Entries with id 0 count as empty, and the last filled one wins: a rod slot listed with 0 and
  // then 12 gives 12.
  for (const auto& worn : fishEquips_)
    if (worn.part == static_cast<int>(part) && worn.id != 0) itemId = worn.id;
  return itemId;
}
