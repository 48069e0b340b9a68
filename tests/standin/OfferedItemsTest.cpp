// Players pay for what they read, so whatever the game sells, pays, drops or mails must be of use, and
// whatever it asks for must be had somewhere. Tables and activities are searched for the numbers of items; a
// new file or column is covered from its first day.
#include <charconv>
#include <ranges>

#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamedefine/client/NameList.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "config/Attrs.h"
#include "config/Drops.h"
#include "config/Dungeons.h"
#include "config/Estate.h"
#include "config/Hangup.h"
#include "config/Items.h"
#include "config/Knights.h"
#include "config/Stores.h"
#include "engine/files/EngineUtil.h"
#include "rules/activity/Activities.h"
#include "rules/dungeon/Dungeons.h"
#include "schema/binary/mail.h"

using namespace standin;
using IconAdd = EventType::ActivityIconAdd;

namespace {

/// Tables whose items nobody gets: looks, texts, and what features that the game lacks would ask for.
constexpr const char* OTHER_TABLES[] = {"resources/", "items", "fonts", "guides", "notices", "growth"};
/// Columns that ask for an item and make something of it.
constexpr const char* ASKING[] = {"consume",    "consumes",     "cost",   "learnMaterial", "upItems",
                                  "refineItem", "upLevelItems", "breaks", "likeItemTypes"};
/// Columns that only name one. What is caught can be sold.
constexpr const char* NAMING[] = {"values", "cond", "moneyItems", "targets", "catches"};

bool isAmong(std::span<const char* const> names, std::string_view name) {
  return std::ranges::count(names, name) > 0;
}

struct OfferedItems : GameTest {
  /// Items by id, with the first place that names them.
  std::map<int, std::string> given, asked;
  std::vector<const Activity*> activities;  // those that a player finds

  OfferedItems() {
    const Heard icons(EventType::ACTIVITY_ICON_ADD);
    demoRole().account = "player";  // that of the demo also gets samples of what can't be used
    enterGame(demoRole());
    const std::string tables = pv::EngineUtil::assetFolder() + "tables/";
    for (const std::string& file : pv::EngineUtil::filesBelow(tables)) {
      const std::string name = file.substr(tables.size());
      if (std::ranges::none_of(OTHER_TABLES, [&](const char* other) { return name.starts_with(other); }))
        search(*pv::jsonDecode(pv::EngineUtil::read(file)), name, given);
    }
    for (const Activity& activity : activitiesOf(server()))
      if (std::ranges::count(icons, activity.showContent["iconName"].toText(), &IconAdd::iconType) > 0)
        activities.push_back(&activity);
    for (const Activity* activity : activities) search(activity->showContent, activity->file, given);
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
  for (const Stack& stack : bagOf(demoRole()).stacks)
    note(std::to_string(rowOf(stack).id), "the demo role's bag", given);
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

TEST_F(OfferedItems, HoldWhatEachCompanionLikes) {
  std::set<int> kinds;
  for (const auto& [id, place] : given)
    if (rowOf(id).itemType == number(Define::ETIMETYPE::itGift)) kinds.insert(rowOf(id).giftType);
  for (const KnightRow& knight : knighterrantconfig::knightErrants())
    for (const auto& degree : knight.DegreeOfPreference | std::views::take(2))
      for (const int kind : degree.gifts)
        EXPECT_TRUE(kinds.contains(kind)) << knight.name << " likes " << Define::GIFTTYPELIST[kind];
}

/// In each place of the body, so that there is always something better to hunt for. Looks are no part of it.
TEST_F(OfferedItems, HoldABetterPieceOfEachKindEveryFewLevels) {
  std::map<int, std::map<int, const ItemRow*>> byKind;  // and by level
  for (const ItemRow& item : srditemReader::all())
    if (item.isEquipment() && item.modelId == 0) byKind[item.itemType][item.level] = &item;
  EXPECT_EQ(byKind.size(), 10u);
  for (const auto& [kind, pieces] : byKind) {
    const ItemRow* last = nullptr;
    for (const auto& [level, piece] : pieces) {
      EXPECT_TRUE(given.contains(piece->id)) << piece->name << " can't be had";
      EXPECT_LE(level, last ? last->level + 8 : 11) << piece->name;
      if (last) {
        EXPECT_GT(propCfgsReader::getPower(piece->attrs), propCfgsReader::getPower(last->attrs) * 13 / 10)
            << piece->name << " is hardly better than " << last->name;
        EXPECT_GE(piece->color, last->color - 1) << piece->name;
      }
      last = piece;
    }
    EXPECT_GE(last->level, 40) << last->name;
  }
}

/// A role strikes with the stronger kind of attack, and that is the one of its weapon.
TEST_F(OfferedItems, StrengthenTheAttackThatCounts) {
  for (const auto& [id, place] : given)
    for (const AttrValue& attr : rowOf(id).attrs)
      if (rowOf(id).isEquipment())
        EXPECT_NE(attr.type, number(Define::PropertyIndex::P_IN_ATTACK)) << rowOf(id).name;
}

TEST_F(OfferedItems, OfLaterLevelsAreWorthMoreThanLooks) {
  for (const ItemRow& look : srditemReader::all())
    for (const ItemRow& item : srditemReader::all())
      if (look.isEquipment() && look.modelId != 0 && item.itemType == look.itemType &&
          item.level > look.level)
        EXPECT_GT(propCfgsReader::getPower(item.attrs), propCfgsReader::getPower(look.attrs))
            << item.name << " and " << look.name;
}

/// Each run of the cavern, and a night on its floors, bring pieces for those who have just got so far.
TEST_F(OfferedItems, OfTheCavernSuitTheLevelOfTheirFloors) {
  constexpr int CAVERN = 2, LEVELS = 10;
  const DungeonRow& cavern = *fubensReader::getFubenConfig(CAVERN);
  const auto& tiers = hangupconfig().tiersOf(CAVERN);
  ASSERT_GE(tiers.size(), cavern.spoils.size());
  for (std::size_t run = 0; run < cavern.spoils.size(); ++run) {
    std::vector<int> pieces = cavern.spoils[run];
    const std::size_t spoils = pieces.size();
    for (const Cost& drop : scriptdrops::awardsOf(tiers[run].scriptdropId))
      if (drop.type == number(Define::EAwardType::qatItem) && rowOf(drop.id).isEquipment())
        pieces.push_back(drop.id);
    EXPECT_GT(spoils, 0u) << "run " << run + 1;
    EXPECT_GT(pieces.size(), spoils) << "a night on the floors of run " << run + 1;
    const int level = cavern.minLevel + static_cast<int>(run) * FLOORS_OF_A_RUN;
    for (const int piece : pieces)
      EXPECT_TRUE(rowOf(piece).level >= level && rowOf(piece).level <= level + LEVELS)
          << rowOf(piece).name << " at level " << level;
  }
}

TEST_F(OfferedItems, ComeFromWhereTheirTooltipsSay) {
  constexpr int CAVERN = 2;
  std::map<int, std::set<std::string>> sources;
  for (int floor = 0; const std::vector<int>& pieces : fubensReader::getFubenConfig(CAVERN)->spoils) {
    floor += FLOORS_OF_A_RUN;
    for (const int piece : pieces) sources[piece].insert(formatText("回声洞第%d层洞主", floor));
  }
  for (const HangupConfig::Tier& tier : hangupconfig().tiersOf(CAVERN))
    for (const Cost& drop : scriptdrops::awardsOf(tier.scriptdropId))
      sources[drop.id].insert(formatText("在回声洞第%d至%d层挂机", tier.firstFloor(), tier.lastFloor()));
  for (const auto& [piece, recipe] :
       villaconfig::findBuilding(number(Define::EVILLAHOUSETYPE::smithy))->items)
    sources[piece].insert("铁匠铺");
  for (const StoreRow& shop : stores::all())
    for (const GoodsRow& goods : shop.goods) sources[goods.itemId].insert("shop");

  for (const ItemRow& item : srditemReader::all())
    if (item.gainDesc == "shop" || (item.isEquipment() && item.modelId == 0 && !item.gainDesc.empty()))
      EXPECT_TRUE(sources[item.id].contains(item.gainDesc)) << item.name << " from " << item.gainDesc;
}

/// These pages name no levels, and show everybody the same.
TEST_F(OfferedItems, ThatCostIngotsCanBeUsedByWhoeverSeesThem) {
  for (const Activity* activity : activities) {
    std::vector<std::int64_t> sold;
    for (const pv::Json& goods : activity->viewData()["data"].list()) {
      if (!goods["price"].isNull()) sold.push_back(goods["code"].toInteger());
      if (!goods["group_pri"].isNull())
        for (const Reward& reward : FixedGiftBagConfig::parseRewards(goods["rewards"].toText()))
          sold.push_back(reward.id);
    }
    for (const std::int64_t id : sold) {
      const ItemRow& item = rowOf(id);
      if (item.itemType != number(Define::ETIMETYPE::itGem))
        EXPECT_LE(item.level, std::max<std::int64_t>(1, activity->showContent["showMinLevel"].toInteger()))
            << activity->file << ": " << item.name;
    }
  }
}

TEST_F(OfferedItems, HaveThePowerThatAnActivityPromises) {
  for (const Activity& activity : activitiesOf(server())) {
    const pv::Json& view = activity.viewData();
    if (view["combat"].isNull()) continue;
    const pv::Json& listed = view["rewards"].at(0)["code"];
    const std::int64_t first =
        listed.isNull() ? FixedGiftBagConfig::parseRewards(view["data"].at(0)["rewards"].toText()).at(0).id
                        : listed.toInteger();
    EXPECT_EQ(view["combat"].toInteger(), propCfgsReader::getPower(rowOf(first).attrs)) << activity.file;
  }
}

/// A discount is one only if nobody asks for less without it. So an item has one full price in ingots, in all
/// shops and activities, and what a shop always sells for coins costs no ingots.
TEST_F(OfferedItems, HaveOneFullPrice) {
  std::map<int, std::pair<double, std::string>> prices;
  const auto compare = [&](std::int64_t id, double price, const std::string& place) {
    const auto& [known, first] = prices.try_emplace(static_cast<int>(id), price, place).first->second;
    EXPECT_NEAR(price, known, known / 10)
        << rowOf(static_cast<int>(id)).name << ": " << place << ", " << first;
  };
  for (const StoreRow& store : stores::all())
    for (const GoodsRow& goods : store.goods)
      if (Define::EMoneyType{goods.moneyType} == Define::EMoneyType::mtYuanbao)
        compare(goods.itemId, static_cast<double>(goods.fullPrice()), store.shopName);
  for (const BuildingRow& building : villaconfig::buildings())
    for (const auto& [id, goods] : building.gold.items)
      compare(id, double(goods.moneyCount) / goods.giveCount, building.name);

  for (const Activity* activity : activities) {
    for (const pv::Json& goods : activity->viewData()["goods"].list()) {
      compare(goods["item"].toInteger(), goods["price"].toNumber(), activity->file);
      EXPECT_LT(goods["nowPrice"].toInteger(), goods["price"].toInteger()) << activity->file;
    }
    for (const pv::Json& goods : activity->viewData()["data"].list())
      if (const double percent = goods["disCount"].toNumber(); percent > 0)
        compare(goods["code"].toInteger(),
                goods["price"].toNumber() * 100 / percent / goods["num"].toNumber(), activity->file);
  }
  EXPECT_GT(prices.size(), 15u);
  for (const StoreRow& store : stores::all())
    for (const GoodsRow& goods : store.goods)
      if (Define::EMoneyType{goods.moneyType} != Define::EMoneyType::mtYuanbao)
        EXPECT_FALSE(prices.contains(goods.itemId)) << prices[goods.itemId].second << ": " << goods.itemName;

  // A package costs no more than its contents.
  for (const Activity* activity : activities) {
    for (const pv::Json& package : activity->viewData()["data"].list()) {
      if (package["group_pri"].isNull()) continue;
      double worth = 0;
      bool isKnown = true;
      for (const Reward& reward : FixedGiftBagConfig::parseRewards(package["rewards"].toText())) {
        isKnown = isKnown && prices.contains(reward.id);
        worth += prices[reward.id].first * static_cast<double>(reward.amount);
      }
      EXPECT_TRUE(!isKnown || package["ori_pri"].toNumber() <= worth) << activity->file << ", " << worth;
    }
  }
}
