#include "Demo.h"

#include "Accounts.h"
#include "Rules.h"
#include "config/Items.h"

namespace standin {
namespace {

constexpr const char* VETERAN = "汀上客";
constexpr int SPARE_CELLS = 20;

int sampleCount(const ItemRow& row) {
  if (row.isEquipment()) return 1;
  if (row.itemType == ETIMETYPE::itFishBait) return 50;
  if (row.itemType == ETIMETYPE::itMaterials) return 20;
  return row.isSpecial ? 1 : 6;  // enough to compose gems and books
}

/// The pieces of equipment that players hunt for. There are so many that nobody would find the rest in the
/// bag.
constexpr int FIRST_TO_HUNT = 21100, LAST_TO_HUNT = 21199;

/// Rows without a type only stand for money, and with the boat nobody would see that water is in the way. No
/// window puts the looks on, a quest hands out its own things, and tackle and fish have a bag of their own.
/// What only another feature takes, such as a card for a mount, would promise what the game lacks.
constexpr std::array LEFT_OUT{ETIMETYPE::itUndefinedType, ETIMETYPE::itItemShip,   ETIMETYPE::itWing,
                              ETIMETYPE::itFashionDress,  ETIMETYPE::itItemQuest,  ETIMETYPE::itVessel,
                              ETIMETYPE::itFishRod,       ETIMETYPE::itFishBasket, ETIMETYPE::itFish,
                              ETIMETYPE::itFishRubbish};

bool isLeftOut(const ItemRow& row) {
  return std::ranges::count(LEFT_OUT, ETIMETYPE{row.itemType}) > 0 ||
         std::ranges::any_of(row.gifts, [](const ItemRow::Gift& gift) {
           const ItemRow* content = srditemReader::all().find(gift.id);
           return content && isLeftOut(*content);
         });
}

/// Something of every other item.
void fillBag(Role& role) {
  std::vector<Cost> samples;
  for (const ItemRow& row : srditemReader::all()) {
    if (isLeftOut(row)) continue;
    if (row.id >= FIRST_TO_HUNT && row.id <= LAST_TO_HUNT) continue;
    samples.push_back(item(row.id, sampleCount(row)));
  }
  addCells(role, std::max(0, static_cast<int>(samples.size()) + SPARE_CELLS - capacityOf(role)));
  give(role, samples);
}

}  // namespace

void createDemoRoles(World& world) {
  world.createRole({.account = DEMO_ACCOUNT, .name = "阿舟"})->tester = true;

  Role& veteran =
      *world.createRole({.account = DEMO_ACCOUNT, .name = VETERAN, .sex = number(ESexType::enSexGirl)});
  veteran.tester = true;
  veteran.place.firstLogin = 0;  // no prologue
  raiseToLevel(veteran, 40);
  setExperience(veteran, getProperty(veteran, Define::PropertyIndex::P_MAX_EXP_EX) * 2 / 5);
  setProperty(veteran, PropActor::P_JOB, number(EJobType::enVocXY));
  give(veteran, {coins(200'000), ingots(5000), boundIngots(1000), honour(200)});
  fillBag(veteran);
}

Role* findDemoRole(World& world) {
  Role* const role = world.findRole(VETERAN);
  return role && role->tester ? role : nullptr;
}

Role& demoRole(World& world) {
  Role* const role = findDemoRole(world);
  if (!role) throw pv::Error("the demo role has been deleted");
  return *role;
}

}  // namespace standin
