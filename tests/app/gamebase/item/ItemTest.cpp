/*
 * Supplies the item tests with their own rows, with ways to fill the bag and the body, and with a
 * text form of what a node shows. The constructor writes the table before it enters the game, so
 * the rows are there from the start. Items then come in as server messages or go straight into the
 * pack cache.
 */
#include "ItemTest.h"

#include "app/modules/Player/Pack/PackCache.h"
#include "schema/binary/bag.h"

namespace {

// The closing bracket is missing on purpose, since the constructor adds the equipment rows and
// closes the list itself. Tests rely on these numbers, such as the 3600 seconds of the gift.
constexpr const char* rows = R"(
  {"id": 9001, "name": "甘草", "icon": 11345, "color": 1, "level": 5},
  {"id": 9002, "name": "礼盒", "type": 11, "cdTime": 3600,
   "gifts": [{"type": 3, "id": 9001, "amount": 2}, {"type": 3, "id": 9014, "amount": 1, "career": 2}]},
  {"id": 9003, "name": "锦盒", "type": 11, "giftCost": 20, "gifts": [{"type": 2, "amount": 100}]},
  {"id": 9004, "name": "糖", "existTime": 259200},
  {"id": 9005, "name": "草料", "type": 242, "existTime": 86400},
  {"id": 9006, "name": "符", "level": 3, "color": 3, "groups": ["equipRune"]},
  {"id": 9007, "name": "同心锁", "category": 0, "type": 12, "groups": ["weddingItem"]},
  {"id": 9008, "name": "令", "itemType": 18},
  {"id": 9009, "name": "丹", "category": 3, "groups": ["mountDrug"]},
  {"id": 9010, "name": "马牌", "groups": ["mountCard"]},
  {"id": 9011, "name": "残片", "groups": ["petPieces", "mountCard"]},
  {"id": 9012, "name": "马", "category": 7},
  {"id": 9013, "name": "魂", "category": 13, "type": 2},
  {"id": 9014, "name": "道袍", "career": 2},
  {"id": 9130, "name": "紫裤", "category": 0, "type": 7, "itemType": 7, "color": 3},
  {"id": 90000001, "name": "鞍", "category": 14},
  {"id": 90000002, "name": "羽", "category": 17})";

/// The `itemType` of an `EEquip`: the bag wears one piece of each.
int placeOf(int type) { return type == 0 ? 4 : type <= 10 && type != 4 ? type : 0; }

void addMarks(const pv::Node& node, std::string& marks) {
  for (const auto& child : node.branch()) {
    // Skipping a node skips its whole branch, so nothing below a hidden node is reported.
    if (!child->isVisible() || child->getName() == "face") continue;
    // A caption stands in for the name. A node with neither adds no mark, but its children are
    // still visited.
    const std::string mark = child->caption().empty() ? child->getName() : child->caption();
    if (!mark.empty()) marks += (marks.empty() ? "" : " ") + mark;
    addMarks(*child, marks);
  }
}

}  // namespace

ItemTest::ItemTest() {
  std::string table = std::string("[") + rows;
  // Types 0 to 20 become the ids 9100 to 9120. Each row starts with a comma because it follows the
  // fixed rows.
  for (int type = 0; type <= 20; ++type)
    table += formatText(
        R"(,{"id": %d, "name": "装备", "category": 0, "type": %d, "itemType": %d, "color": 4, "stage": 2, "level": 10})",
        equip(type), type, placeOf(type));
  writeTable("items/test.json", table + "]");
  enterGame();
}

void ItemTest::gain(int code, std::uint16_t count) {
  // Each gain gets a fresh guid, so a second one counts as another item and not as an update of
  // the first.
  server().push(Protos::ServerAddItem{
      .userItem = {
          .baseData = {.guid = ++lastGuid_, .wItemId = static_cast<std::uint32_t>(code), .count = count}}});
  wait();
}

void ItemTest::wear(int code) {
  worn_.push_back(
      {.baseData = {.guid = ++lastGuid_, .wItemId = static_cast<std::uint32_t>(code), .count = 1}});
  // The cache is handed all pieces worn so far, not just the new one.
  Cache::packCache().rolePackCache.setEquipData(PackRoleCache::PLAYER, worn_);
}

std::string ItemTest::marks(const pv::Node& node) {
  std::string found;
  addMarks(node, found);
  return found;
}
