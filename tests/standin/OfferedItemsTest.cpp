// Players pay for what they read, so whatever the game sells, pays, drops or mails must be of use, and
// whatever it asks for must be had somewhere. Tables and activities are searched for the numbers of items; a
// new file or column is covered from its first day.
#include <charconv>

#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "config/Items.h"
#include "config/Knights.h"
#include "engine/files/EngineUtil.h"
#include "rules/activity/Activities.h"
#include "schema/binary/mail.h"

using namespace standin;
using IconAdd = EventType::ActivityIconAdd;

namespace {

/// Tables whose items nobody gets: looks, texts, and what features that the game lacks would ask for.
constexpr const char* OTHER_TABLES[] = {"resources/", "items", "fonts", "guides", "notices", "growth"};
/// Columns that ask for an item and make something of it.
constexpr const char* ASKING[] = {"consume",    "consumes",     "cost",   "learnMaterial", "upItems",
                                  "refineItem", "upLevelItems", "breaks", "likeItemTypes"};
/// Columns that only name one. Fish are for the pleasure of fishing.
constexpr const char* NAMING[] = {"values", "moneyItems", "targets", "catches"};

bool isAmong(std::span<const char* const> names, std::string_view name) {
  return std::ranges::count(names, name) > 0;
}

struct OfferedItems : GameTest {
  /// Items by id, with the first place that names them.
  std::map<int, std::string> given, asked;

  OfferedItems() {
    const Heard icons(EventType::ACTIVITY_ICON_ADD);
    enterGame(demoRole());
    const std::string tables = pv::EngineUtil::assetFolder() + "tables/";
    for (const std::string& file : pv::EngineUtil::filesBelow(tables)) {
      const std::string name = file.substr(tables.size());
      if (std::ranges::none_of(OTHER_TABLES, [&](const char* other) { return name.starts_with(other); }))
        search(*pv::jsonDecode(pv::EngineUtil::read(file)), name, given);
    }
    for (const Activity& activity : activitiesOf(server()))
      if (std::ranges::count(icons, activity.showContent["iconName"].toText(), &IconAdd::iconType) > 0)
        search(activity.showContent, activity.file, given);
    // Its first mail, and what it has from the start.
    OtherPlayer& newcomer = join("石头");
    newcomer.send(Protos::ClientGetAllMailItem{});
    for (const Stack& stack : bagOf(newcomer.role()).stacks)
      note(std::to_string(rowOf(stack).id), "a new role", given);
  }

  void search(const pv::Json& json, const std::string& place, std::map<int, std::string>& found) {
    for (const pv::Json& entry : json.list()) search(entry, place, found);
    for (const auto& [key, value] : json.record()) {
      if (isAmong(NAMING, key)) continue;
      auto& kind = isAmong(ASKING, key) ? asked : found;
      note(key, place, kind);
      search(value, place + " " + key, kind);
    }
    if (json.isNumber() || json.isText()) note(json.isText() ? json.toText() : json.print(), place, found);
  }

  /// Every number in the text that is an item's, and for a gift bag its contents, too.
  static void note(std::string_view text, const std::string& place, std::map<int, std::string>& found) {
    for (std::size_t at = 0; (at = text.find_first_of("123456789", at)) != text.npos;) {
      int id = 0;
      at = static_cast<std::size_t>(std::from_chars(text.data() + at, text.data() + text.size(), id).ptr -
                                    text.data());
      const ItemRow* const item = srditemReader::all().find(id);
      if (!item || !found.try_emplace(id, place).second) continue;
      for (const ItemRow::Gift& gift : item->gifts) note(std::to_string(gift.id), item->name, found);
    }
  }
};

/// Whether it can be worn, used, given or made into something. Each button of a panel works; tests of the bag
/// see to that.
bool isOfUse(const ItemRow& item) {
  using enum Define::ETIMETYPE;
  switch (Define::ETIMETYPE{item.itemType}) {
    case itUndefinedType:  // money and experience
    case itGem:
    case itFishBait:
    case itItemShip:
      return true;
    case itGift:
      return std::ranges::any_of(knighterrantconfig::knightErrants(),
                                 [&](const KnightRow& knight) { return knight.giftValue(item) > 0; });
    default:
      return item.isEquipment();
  }
}

}  // namespace

TEST_F(OfferedItems, AreOfUseToWhoeverGetsThem) {
  for (const auto& [id, place] : given) {
    const ItemRow& item = rowOf(id);
    if (asked.contains(id) || isOfUse(item)) continue;
    PVUI::itemUseView({.isHave = true, .wItemId = id});
    EXPECT_TRUE(has("leftDown_btn")) << place << " gives " << item.name << ", which nobody can use";
  }
}

TEST_F(OfferedItems, ThatAreAskedForCanBeHad) {
  for (const auto& [id, place] : asked)
    EXPECT_TRUE(given.contains(id)) << place << " asks for " << rowOf(id).name << ", which nobody can get";
}
