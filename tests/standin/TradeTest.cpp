/*
 * Checks what trades do to a role's bag, coins and experience, and which messages its player gets
 * for them. The fixture joins one player and works on that player's role. Tests change the role
 * with `give`, `take` or `trade`, then compare the pushed messages with what they expect. Reading
 * bag messages clears the record while reading a property leaves it, so where both are wanted the
 * property comes first.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Rules.h"
#include "config/Items.h"
#include "config/Levels.h"
#include "engine/files/EngineUtil.h"
#include "schema/binary/bag.h"

using namespace standin;
using testing::ElementsAre;

namespace {

constexpr int PILL = 11345, JADE = 20049, SABRE = 21001;

struct Trades : GameTest {
  OtherPlayer& player = join("石头");
  Role& trader = player.role();

  /// The bag messages since the last call.
  std::string bagPushes() {
    // `std::exchange` empties the record, so the next call reports just what came after this one.
    // The words follow the order of arrival, which lets a test check order as well as content.
    settle();
    std::string text;
    for (const auto& record : std::exchange(player.received, {})) {
      if (const auto* add = record.get<ServerAddItem>())
        text += "add " + std::to_string(add->userItem.baseData.count) + " ";
      if (const auto* change = record.get<ServerItemCountChange>())
        text += "count " + std::to_string(change->count) + " ";
      if (record.get<ServerDelItem>()) text += "delete ";
      if (record.get<ServerItemInfoChange>()) text += "info ";
    }
    return text;
  }
  std::int64_t pushed(PropertyIndex id) {
    settle();
    // The last change wins, and -1 means that none was pushed.
    std::int64_t value = -1;
    for (const auto& change : player.received.all<ServerActorPropertyChange>())
      for (const auto& property : change.propertyList)
        if (property.propId == id) value = property.propValue;
    return value;
  }
};

}  // namespace

TEST_F(Trades, ItemsStackAndEachChangeIsPushed) {
  give(trader, {item(JADE, 3), item(SABRE, 2)});
  EXPECT_EQ(bagPushes(), "add 3 add 1 add 1 ");
  // 3 + 9999 = 10002 fills the first stack to 9999 and leaves 3 for a new one.
  give(trader, {item(JADE, Bag::MAX_STACK)});
  EXPECT_EQ(bagPushes(), "count 9999 add 3 ");
  // The stack of 3 goes whole and the full one gives the other 2: 9999 - 2 = 9997.
  take(trader, {item(JADE, 5)});
  EXPECT_EQ(bagPushes(), "delete count 9997 ");

  Stack sabre = removeStack(trader, bagOf(trader).stacks.back().baseData.guid);
  putStack(trader, sabre);
  sabre.dura = 7;
  // The guid is in the bag already, so this changes that stack, pushed as "info", and adds no
  // second one.
  putStack(trader, sabre);
  trade(trader, {.takeStacks = {{.count = 1, .guid = sabre.baseData.guid}}, .give = {coins(30)}});
  EXPECT_EQ(pushed(PropActor::P_COIN), 30);
  EXPECT_EQ(bagPushes(), "delete add 1 info delete ");
}

TEST_F(Trades, ARefusedOneChangesNothing) {
  // The jade takes one cell and each sabre one of its own, so the bag is exactly full.
  give(trader, {coins(100), item(JADE, 2), item(SABRE, capacityOf(trader) - 1)});
  const std::int64_t jade = bagOf(trader).stacks.front().baseData.guid;
  // Each deal breaks one rule. Costs of a kind add up: 60 + 60 is more than the 100 coins. Taking
  // 2 jade by guid empties the stack, so the next take finds none. One jade of two frees no cell
  // for the pill. 4 times 2^62 is 2^64, which would wrap to 0 in 64 bits, and UINT32_MAX on top of
  // 100 coins passes what 32 bits hold.
  const struct {
    Trade deal;
    const char* tip;
  } cases[] = {
      {{.take = {item(JADE), coins(60), coins(60)}}, "银币不足"},
      {{.take = {coins(1), item(JADE, 3)}}, "碎玉不足"},
      {{.takeStacks = {{.count = 2, .guid = jade}, {.count = 1, .guid = jade}}}, "没有这件物品"},
      {{.takeStacks = {{.count = 0, .guid = jade}}, .give = {coins(1)}}, "数量不对"},
      {{.take = {coins(1), item(JADE)}, .give = {experience(5), item(PILL)}}, "背包已满"},
      {{.take = {coins(1)}, .give = {item(7)}}, "没有这件物品"},
      {{.take = {coins(-5)}}, "数量不对"},
      {{.take = {coins(5)}, .times = 0}, "数量不对"},
      {{.take = {coins(4)}, .times = std::int64_t{1} << 62}, "数量不对"},
      {{.give = {coins(UINT32_MAX)}}, "银币已达上限"},
  };
  const auto snapshot = [&] { return server().world.save()["roles"].print(); };
  const std::string before = snapshot();
  // Clears what the setup pushed, so that the count below covers the refused deals alone.
  bagPushes();
  for (const auto& [deal, tip] : cases) {
    EXPECT_FALSE(canTrade(trader, deal)) << tip;
    EXPECT_THAT([&] { trade(trader, deal); }, testing::ThrowsMessage<Refusal>(testing::StrEq(tip)));
  }
  settle();
  EXPECT_EQ(player.received.size(), 0U);
  EXPECT_TRUE(snapshot() == before);

  // Twice the deal takes both jade and all 100 coins. The emptied cell then holds both pills.
  trade(trader, {.take = {item(JADE), coins(50)}, .give = {item(PILL)}, .times = 2});
  EXPECT_EQ(bagPushes(), "delete add 2 ") << "what is taken makes room";
  EXPECT_EQ(trader.actor.coin, 0U);
}

TEST_F(Trades, ExperienceRaisesLevelsAndOtherFeaturesHearOfIt) {
  std::vector<std::string> heard;
  server().listen([&](Role&, const LevelReached& event) { heard.push_back(std::to_string(event.level)); });
  server().listen([&](Role&, const ItemGained& event) { heard.push_back(std::to_string(event.itemId)); });
  addAwardKind(server(), EAwardType::qatLifeSkill, [&](Role&, const Cost&) { heard.push_back("skill"); });
  give(trader, {item(JADE),
                experience(levelupexps::get(2) + levelupexps::get(3) + 5),
                {.type = number(EAwardType::qatLifeSkill), .id = 1, .count = 1}});
  // The item was given first but is heard of last, after the levels and the other award.
  EXPECT_THAT(heard, ElementsAre("2", "3", "skill", "20049"));
  // The experience covers the steps to levels 2 and 3 and leaves 5, counted towards level 4.
  EXPECT_EQ(pushed(PropActor::P_LEVEL), 3);
  EXPECT_EQ(pushed(PropActor::P_EXP_EX), 5);
  EXPECT_EQ(pushed(PropActor::P_MAX_EXP_EX), levelupexps::get(4));

  // Far more than the table can use: the level stops at its last row, and the experience stays at
  // that level's maximum.
  give(trader, {experience(std::int64_t{1} << 40)});
  EXPECT_EQ(pushed(PropActor::P_LEVEL), levelupexps::size());
  EXPECT_EQ(pushed(PropActor::P_EXP_EX), pushed(PropActor::P_MAX_EXP_EX));
}

TEST_F(Trades, OnlyTheMainBagComesInPages) {
  Role& hoarder = newRole("钱多");
  for (const EBagType type : {EBagType::ipBag, EBagType::ipTemp}) {
    addCells(hoarder, 100, type);
    trade(hoarder, {.give = {item(SABRE, 70)}, .to = type});
  }
  OtherPlayer& other = join(hoarder);
  other.send(ClientQueryItem{.type = number(EBagType::ipTemp)});
  std::vector<std::tuple<int, int, std::size_t>> pages;
  for (const auto& page : other.received.all<ServerInitBagItem>())
    pages.emplace_back(page.type, page.startIdx, page.userItem_list.size());
  // 70 sabres fill 70 cells. The main bag is split into 50 and 20, the second page starting at
  // index 50, while the other bag comes whole.
  EXPECT_EQ(pages, (decltype(pages){{0, 0, 50}, {0, 50, 20}, {4, 0, 70}}));
}

TEST_F(Trades, TheServerKeepsItsOwnTables) {
  EngineUtil::write(EngineUtil::updateFolder() + "tables/items.json", R"([{"id": 20049, "itemType": 1}])");
  start();
  // The client sees the written table, where jade is equipment. The same reader, called in the
  // server's callback below, must still give the server's own row.
  runClient([] { ASSERT_TRUE(srditemReader::getItemConfig(JADE)->isEquipment()); });
  const ItemRow* row = nullptr;
  server().after(0, [&] { row = srditemReader::getItemConfig(JADE + ItemRow::BOUND_OFFSET); });
  step();
  start();
  // The row is read after another `start`, so the pointer must outlive it.
  EXPECT_EQ(row->name, "碎玉");
  EXPECT_TRUE(row->bind);
  give(trader, {item(JADE, 2)});
  // One stack of 2: the server still treats jade as something that stacks, not as equipment.
  EXPECT_EQ(bagPushes(), "add 2 ");
}
