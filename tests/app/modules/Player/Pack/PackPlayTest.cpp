// From a screen's request through the stand-in's rules back into the caches.
#include "PackTest.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/managers/LayerManager.h"
#include "app/modules/PackageDownload/PackageDownloadEvents.h"
#include "app/modules/PackageDownload/PackageDownloadUtils.h"
#include "app/modules/Player/Pack/PackProxy.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "rules/Equipment.h"
#include "schema/binary/equip.h"
#include "schema/remote/bag.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"

using namespace EventType;
using namespace Protos;
using namespace standin;
using Define::EBagType;
using Define::ETIMETYPE;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

namespace {

struct PackPlay : PackTest {
  static PackProxy& proxy() { return *GameProxy::getProxy<PackProxy>(ModuleType::PLAYER); }
  // Looks in the client's live cache, so it works only after entering and while the item is there.
  // Tests that move a piece about keep its guid in a variable first.
  static std::int64_t guidOf(int itemId) { return live().getGuidByUid(itemId); }
  // Sums over all stacks of the item, so splitting or merging doesn't change it.
  static std::int64_t owned(int itemId) { return live().getItemAllCount(itemId); }

  /// Enters with a sword of two holes and four washed attributes, and returns its guid.
  std::int64_t enterWithSword(const std::vector<Cost>& besides) {
    // Level 30 is enough to wear SWORD and SABRE, but not AMULET, which the test of wearing relies
    // on.
    raiseToLevel(role(), 30);
    give(role(), {item(SWORD)});
    give(role(), besides);
    enterGame();
    return guidOf(SWORD);
  }
};

}  // namespace

TEST_F(PackPlay, ItemsAreGainedUsedAndLost) {
  enterGame();
  // A cell that shows the first slot, as a grid would.
  const auto list = slots().getTileListData(EPackItemType::EPackItemAll);
  const auto cell = newItemCell({.x = 200, .y = 700});
  cell->setName("slot");
  LayerManager::add2WindowLayer(cell);
  // The cell doesn't follow the list by itself here: its data is set again after each step, once
  // the answers are in. Slots count from 1.
  const auto showFirstSlot = [&] {
    wait();
    cell->setData(list->at(1));
  };
  // Tapping the cell opens the tooltip of its item, whose name proves it is the right one before
  // the button is tapped. The cell is refreshed at the end, so the caller can check the slot
  // directly.
  const auto tapInToolTip = [&](const std::string& button) {
    tap(cell->convertToWorldSpace({35, 35}));
    wait();
    EXPECT_TRUE(has("渡口行囊"));
    tap(button);
    showFirstSlot();
  };
  HeardNames marks(PACK_NEW_ITEM);

  give(role(), {item(TRAVEL_BAG, 3)});
  showFirstSlot();
  EXPECT_EQ(marks.take().size(), 1);
  EXPECT_TRUE(has("slot/3"));
  tapInToolTip("使用");
  // A single use names only the guid; using all goes out as a batch with the count still left,
  // here 2 of the 3. The guid can be looked up afterwards because the stack still exists.
  EXPECT_EQ(server().last<ClientUseItem>(), (ClientUseItem{.guid = guidOf(TRAVEL_BAG)}));
  EXPECT_TRUE(has("slot/2"));
  tapInToolTip("全部使用");
  EXPECT_EQ(server().last<ClientBatchUse>().count, 2);
  // The last bag is gone, so the first slot is empty or the cell would still hold data. Together
  // the three bags gave 15 potions and 1500 coins.
  EXPECT_EQ(cell->getItemData(), nullptr);
  EXPECT_EQ(owned(POTION), 15);
  EXPECT_EQ(Cache::playerCache().getPlayerCoin(), 1500);

  // All potions go, which must drop the stack itself from the cache, while iron falls from 9 to 5
  // and coins from 1500 to 1400.
  take(role(), {item(POTION, 15), item(IRON, 4), coins(100)});
  wait();
  EXPECT_EQ(live().getItemDataByUid(POTION), nullptr);
  EXPECT_EQ(Cache::packCache().getBagAmount(IRON), 5);
  EXPECT_EQ(Cache::playerCache().getPlayerCoin(), 1400);
}

TEST_F(PackPlay, ABoxForOneSchoolHoldsThePieceOfThatSchoolAlone) {
  constexpr int BOX = 28182, PIECES[] = {21004, 21011, 21003, 21006, 21005, 21007};  // by school
  for (const int school : {0, 1, 2, 6}) {
    OtherPlayer& opener = join("弟子" + std::to_string(school));
    // The school has to be set before the box is opened, since it decides what comes out. Each
    // school gets a player of its own, so no earlier piece disturbs the counts.
    setProperty(opener.role(), Define::PropActor::P_JOB, school);
    raiseToLevel(opener.role(), 10);
    give(opener.role(), {item(BOX)});
    opener.send(ClientUseItem{.guid = bagOf(opener.role()).stacks.back().baseData.guid});
    // The comparison yields 1 for the school's own piece and 0 for the other five. School 0 is
    // treated as school 1: max(0, 1) - 1 = 0, while school 6 gives index 5.
    for (int i = 0; i < std::ssize(PIECES); ++i)
      EXPECT_EQ(bagOf(opener.role()).count(PIECES[i]), i == std::max(school, 1) - 1) << school << " " << i;
  }
}

TEST_F(PackPlay, AFullBagComesInPagesAndIsAnnouncedOnce) {
  addCells(role(), 648 - capacityOf(role()));
  give(role(), {item(SABRE, 648)});
  // The client is started separately, so that the listeners are in place before entering brings
  // the first page.
  start();
  Heard changes(PACK_INFO);
  HeardNames arrivals(PACK_INITED_BACK, PACK_INITED_ROLE);
  enterGame();
  EXPECT_THAT(arrivals.take(), ElementsAre("PACK_INITED_BACK"));
  EXPECT_EQ(live().getitemInfo().size(), 648);
  EXPECT_EQ(slots().getItemAmountByCode(SABRE), 648);
  EXPECT_TRUE(slots().isFull());
  // The update of the whole bag is counted alone: it must come once for all pages, not once per
  // page.
  EXPECT_EQ(std::ranges::count_if(changes,
                                  [](const PackInfo& change) {
                                    return change.posType == PackPos::BAG &&
                                           change.type == PackUpdateType::ALL;
                                  }),
            1);
  // Only pages 3 and 4 are asked for; the earlier ones arrive without a request.
  EXPECT_THAT(server().received.all<ClientQueryItem>(), ElementsAre(FieldsAre(3), FieldsAre(4)));

  // A message without any items is announced as well, although it claims 648 in total, so the
  // client doesn't wait until that number is reached.
  server().push(ServerInitBagItem{.totalCount = 648});
  wait();
  EXPECT_THAT(arrivals.take(), ElementsAre("PACK_INITED_BACK")) << "whatever the server counts";
}

TEST_F(PackPlay, WhatUsingDoesDependsOnTheItem) {
  constexpr int TITLE_TOKEN = 28121, RANDOM_BAG = 28183, LOCKED_CHEST = 28184;
  give(role(), {item(POTION, 2), item(TITLE_TOKEN, 2), item(RANDOM_BAG, 2), item(LOCKED_CHEST), item(JADE)});
  setProperty(role(), Define::PropCreature::P_HP, 10);
  server().dice.alwaysLow();
  enterGame();
  // Guid and amount are looked up anew in each round, after the previous use has been answered.
  // All that is owned is offered, so what is left over shows the rule of each item.
  for (const int itemId : {POTION, TITLE_TOKEN, RANDOM_BAG, LOCKED_CHEST, JADE})
    ask(PACK_ITEM_USE, {.uid = guidOf(itemId), .amount = owned(itemId)});

  EXPECT_EQ(role().actor.hp, 300) << "life ends at its maximum";
  EXPECT_TRUE(Cache::playerCache().getTitleIsPossess(TITLE_TOKEN));
  // Two tokens were offered, but the title needs one, so the other is kept.
  EXPECT_EQ(owned(TITLE_TOKEN), 1);
  // Two bags with the dice at their lowest give two gems each.
  EXPECT_EQ(owned(RED_GEM), 4);
  EXPECT_EQ(owned(LOCKED_CHEST), 1) << "opening it costs ingots";
  EXPECT_EQ(owned(JADE), 1);

  // The count is capped at 65535, the most 16 bits can hold; cut off instead, 65537 would become
  // 1.
  ask(PACK_ITEM_USE, {.uid = guidOf(JADE), .amount = 65537});
  EXPECT_EQ(server().last<ClientBatchUse>().count, 65535);
}

TEST_F(PackPlay, PiecesAreWornSwappedAndTakenOff) {
  const std::int64_t sword = enterWithSword({item(SABRE), item(AMULET)});
  // Both guids are kept from the start, because a worn piece leaves the bag and guidOf() couldn't
  // find it there.
  const std::int64_t sabre = guidOf(SABRE);
  const auto bareAttack = role().actor.outAttack;
  HeardNames heard(PACK_NEW_ITEM, EQUIPVIEW_UPDATA_EQUIPVIEW);

  ask(EQUIPMENT_TAKEON_EQUIP, {.guid = sabre});
  EXPECT_EQ(role().actor.outAttack, bareAttack + 12);
  // The sword goes on over the sabre, by way of the bag's own event. One request swaps them: the
  // sabre returns to the bag without being taken off first.
  ask(PACK_ITEM_DRESS, {.itemData = live().getItemUidByGuid(sword)->toItemData()});
  ask(EQUIPMENT_TAKEON_EQUIP, {.guid = guidOf(AMULET)});  // needs a higher level
  ASSERT_EQ(live().getEquipData().size(), 1);
  EXPECT_EQ(live().getEquipData().at(ETIMETYPE::itWeapon).guid, sword);
  EXPECT_THAT(guids(), ElementsAre(sabre, guidOf(AMULET)));

  ask(EQUIPDIS_TAKEON_EQUIPDIS, {.guid = sword});
  EXPECT_THAT(live().getEquipData(), IsEmpty());
  EXPECT_EQ(owned(SWORD), 1);
  EXPECT_EQ(role().actor.outAttack, bareAttack);
  // Sabre and sword both came back into the bag, yet neither raises PACK_NEW_ITEM.
  EXPECT_THAT(heard.take(), ElementsAre("EQUIPVIEW_UPDATA_EQUIPVIEW", "EQUIPVIEW_UPDATA_EQUIPVIEW"))
      << "what is taken off is not new";
}

TEST_F(PackPlay, PointsOfAPieceRaiseTheRateThatGoesWithThem) {
  const std::int64_t sword = enterWithSword({});
  const auto& actor = role().actor;
  // The rates are copied here because actor is a reference and changes with the piece.
  const std::pair bare(actor.hitRate, actor.critRate);
  ask(EQUIPMENT_TAKEON_EQUIP, {.guid = sword});
  // Reads what the item's own table entry adds to a rate. The result of find is used unchecked, so
  // SWORD must have an attribute for each rate asked.
  const auto ownRate = [](Define::PropertyIndex rate) {
    const std::vector<AttrValue>& attrs = srditemReader::getItemConfig(SWORD)->attrs;
    return std::ranges::find(attrs, Define::number(rate), &AttrValue::type)->value;
  };
  // With no points at all the next line would hold even if points raised nothing.
  EXPECT_GT(actor.hitValue, 0);
  // Each point is worth 5 of the rate, on top of the sword's own share: 2 points would add 10.
  EXPECT_EQ(actor.hitRate, bare.first + 5 * actor.hitValue + ownRate(Define::PropertyIndex::P_HITRATE));
  EXPECT_GE(actor.critRate, bare.second + 5 * actor.critValue + ownRate(Define::PropertyIndex::P_CRITRATE));
  ask(EQUIPDIS_TAKEON_EQUIPDIS, {.guid = sword});
  EXPECT_EQ(std::pair(actor.hitRate, actor.critRate), bare);
}

TEST_F(PackPlay, APieceOfferedToTwoIsShownOnTheOneWhoWearsIt) {
  enterGame(demoRole());
  constexpr int SHEN = 1011, MO = 1014;
  const std::int64_t sword = guidOf(SWORD);
  // Both requests leave before wait(), so the second is made without knowing the outcome of the
  // first. The first one wins, and the server must agree with the cache.
  for (const int knight : {SHEN, MO})
    EventDispatcher::dispatchEvent(EQUIPMENT_TAKEON_EQUIP, {.guid = sword, .id = knight});
  wait();
  EXPECT_EQ(live().getEquipData(SHEN).at(ETIMETYPE::itWeapon).guid, sword);
  EXPECT_THAT(live().getEquipData(MO), IsEmpty());
  ASSERT_EQ(wornBy(role(), SHEN).size(), 1u);

  // Once taken off, the sword is free and the other knight can wear it.
  ask(EQUIPDIS_TAKEON_EQUIPDIS, {.guid = sword, .id = SHEN});
  ask(EQUIPMENT_TAKEON_EQUIP, {.guid = sword, .id = MO});
  EXPECT_EQ(live().getEquipData(MO).at(ETIMETYPE::itWeapon).guid, sword);
}

TEST_F(PackPlay, DamagedPiecesAreRepairedForCoins) {
  enterGame(demoRole());
  const auto durability = [](ETIMETYPE type) { return live().getEquipData().at(type).dura; };
  const std::int64_t before = Cache::playerCache().getPlayerCoin();
  // With a part given, only that piece is mended: the dress reaches 100 and the ring stays at 50.
  // Without one, all worn pieces are.
  ask(PACK_ITEM_REPAIR_EQUIP, {.part = ETIMETYPE::itDress});
  EXPECT_EQ(durability(ETIMETYPE::itDress), 100);
  EXPECT_EQ(durability(ETIMETYPE::itRing), 50);
  ask(PACK_ITEM_REPAIR_EQUIP, {});
  // The cache is emptied and asked for again, so the ring's 100 comes from the server and not from
  // a guess of the client. Both repairs together cost 300.
  live().setEquipData(PackRoleCache::PLAYER, {});
  ask(EQUIPINFO_PLAYER_INFO, {});
  EXPECT_EQ(durability(ETIMETYPE::itRing), 100);
  EXPECT_EQ(Cache::playerCache().getPlayerCoin(), before - 300);
}

TEST_F(PackPlay, GemsAreSetRaisedReplacedAndRemoved) {
  const std::int64_t sword = enterWithSword({item(RED_GEM, 4), item(BLUE_GEM)});
  ask(EQUIPMENT_TAKEON_EQUIP, {.guid = sword});
  const auto attack = role().actor.outAttack;
  const auto holes = [&] { return live().getHoleDataByGuid(sword); };
  Heard updates(PUBLIC_VIEW_UPDATE);
  // Counts only the refreshes of the inlay view, as other views may share the event. It rises by
  // one for each change that succeeds.
  const auto refreshes = [&] {
    return std::ranges::count(updates, UIMap::EQUIP_INLAY, &PublicViewUpdate::viewPath);
  };

  // Holes count from 1 in requests, so pos 2 fills the second entry of the list.
  ask(EQUIPMENT_INLAY, {.eqGuid = sword, .gemItemId = RED_GEM, .pos = 2});
  EXPECT_EQ(role().actor.outAttack, attack + 6);
  ask(EQUIPMENT_INLAY, {.eqGuid = sword, .gemItemId = RED_GEM, .pos = 1});  // a second of its kind
  // Refused, since the sword has two holes.
  ask(EQUIPMENT_INLAY, {.eqGuid = sword, .gemItemId = BLUE_GEM, .pos = 3});
  push(ServerRspSetGemForItem{.ret = 0});
  EXPECT_THAT(holes(), ElementsAre(0, RED_GEM));
  EXPECT_EQ(refreshes(), 1);

  // Raising takes three gems of a kind: the one in the hole and two from the bag. Of the four, one
  // is then left, which the replacement below uses up, while the raised gem returns to the bag.
  ask(EQUIPMENT_GEMQUICK, {.eqGuid = sword, .pos = 2});
  EXPECT_THAT(holes(), ElementsAre(0, RED_GEM_2));
  ask(EQUIPMENT_REPLACE, {.eqGuid = sword, .gemItemId = RED_GEM, .pos = 2});
  EXPECT_EQ(owned(RED_GEM), 0);
  EXPECT_EQ(owned(RED_GEM_2), 1);
  ask(EQUIPMENT_INLAY, {.eqGuid = sword, .gemItemId = BLUE_GEM, .pos = 1});
  ask(EQUIPMENT_GEMONCEREMOVE, {.eqGuid = sword, .pos = 1});
  EXPECT_THAT(holes(), ElementsAre(0, RED_GEM));
  // Without a position all holes are emptied.
  ask(EQUIPMENT_GEMREMOVE, {.eqGuid = sword});
  EXPECT_THAT(holes(), ElementsAre(0, 0));
  EXPECT_EQ(owned(RED_GEM) + owned(BLUE_GEM), 2);
  EXPECT_EQ(role().actor.outAttack, attack);
  // The six successes are two inlays, the raise, the replacement and two removals; the refused
  // requests and the bare push add none.
  EXPECT_EQ(refreshes(), 6);
}

TEST_F(PackPlay, GemsAndFragmentsAreComposedAsOftenAsTheySuffice) {
  give(role(), {item(RED_GEM, 10), item(FRAGMENT, 11)});
  enterGame();
  Heard updates(PUBLIC_VIEW_UPDATE);
  // A count of -1 composes nothing. The next request makes two at three gems each, so 10 - 6 = 4
  // remain.
  ask(EQUIPMENT_CRAFTED, {.itemId = RED_GEM, .maxCnt = -1});
  ask(EQUIPMENT_CRAFTED, {.itemId = RED_GEM, .maxCnt = 2});
  // Eleven are asked for, but a book takes five fragments: two books are made and one fragment is
  // left.
  ask(EQUIPMENT_CRAFTED, {.itemId = FRAGMENT, .maxCnt = 11});
  EXPECT_THAT((std::vector{owned(RED_GEM), owned(RED_GEM_2), owned(FRAGMENT), owned(BOOK)}),
              ElementsAre(4, 2, 1, 2));
  ASSERT_EQ(updates.size(), 2);
  EXPECT_EQ(updates[0].viewPath, UIMap::EQUIP_GEMCOMPOSITION);
}

TEST_F(PackPlay, WashingChangesTheUnlockedAttributesAndRefiningTheLockedOnes) {
  // The means are just enough for one round: the iron is used up, and of three points of root
  // experience one remains.
  const std::int64_t sword = enterWithSword({item(IRON, 1), {number(Define::EAwardType::qatRootExp), 0, 3}});
  const auto values = [&] {
    std::vector<int> found;
    for (const AttrValue& attr : live().getXiLianDataByUid(sword)) found.push_back(attr.value);
    return found;
  };
  server().dice.alwaysLow();
  Heard updates(PUBLIC_VIEW_UPDATE);
  EXPECT_THAT(values(), ElementsAre(15, 10, 10, 4));

  for (int twice = 0; twice < 2; ++twice) {  // the second time it can't be paid
    ask(EQUIPMENT_WASH, {.eqGuid = sword, .locklist = {true, false, true, false}});
    ask(EQUIPMENT_REFINE, {.eqGuid = sword, .count = 0, .locklist = {true, false, false, false}});
    // Washing rolls the second and fourth value, which fall to 1 with low dice; refining raises
    // the locked first from 15 to 16. A second refining that went through would show as 17.
    EXPECT_THAT(values(), ElementsAre(16, 1, 10, 1));
  }
  // The locks are sent as 1 and 0 in the order of the attributes.
  EXPECT_THAT(server().last<ClientReqEqBaptize>().locklist, ElementsAre(1, 0, 1, 0));
  EXPECT_EQ(role().actor.rootExp, 1);
  EXPECT_EQ(owned(IRON), 0);
  EXPECT_EQ(std::ranges::count(updates, UIMap::EQUIP_WASH, &PublicViewUpdate::viewPath), 2);
}

TEST_F(PackPlay, StacksAreSplitMergedCollectedAndRecycled) {
  give(role(), {item(JADE, 5)});
  // Two more jade wait in the temporary bag, out of sight of guids() until they are collected.
  trade(role(), {.give = {item(JADE, 2)}, .to = EBagType::ipTemp});
  enterGame();
  // Splitting off the whole stack is refused; splitting off 2 leaves stacks of 3 and 2.
  ask(PACK_SPLIT, {.uid = guidOf(JADE), .amount = 5});
  ask(PACK_SPLIT, {.uid = guidOf(JADE), .amount = 2});
  EXPECT_EQ(guids().size(), 2);
  ask(PACK_MERGE, {});
  ask(TIME_BAG, {.type = EBagType::ipTemp});
  // The second collection finds nothing, so jade stays at 5 + 2 = 7, which recycling turns into
  // 350 coins, 50 each.
  ask(TIME_BAG, {.type = EBagType::ipTemp});
  EXPECT_EQ(guids().size(), 1);
  EXPECT_EQ(owned(JADE), 7);
  ask(PACK_ITEM_RECYCLE, {.uid = std::to_string(guidOf(JADE))});
  EXPECT_THAT(guids(), IsEmpty());
  EXPECT_EQ(Cache::playerCache().getPlayerCoin(), 350);
}

TEST_F(PackPlay, AnItemIsUsedByItsIdACellIsBoughtAndMeditationHeals) {
  give(role(), {item(POTION, 3), ingots(2)});
  enterGame();
  setProperty(role(), Define::PropCreature::P_HP, 10);
  const int cells = slots().getCapacity();
  proxy().QuickUse(POTION, 2);
  // Two ingots buy one cell. The second purchase can't be paid and ends in the message awaited
  // below.
  proxy().EnlargeBag();
  proxy().EnlargeBag();
  waitFor("元宝不足");
  EXPECT_EQ(owned(POTION), 2) << "one is enough";
  EXPECT_EQ(slots().getCapacity(), cells + 1);

  // The potion has already healed the role, so life is lowered again to make the effect of
  // meditation visible.
  setProperty(role(), Define::PropCreature::P_HP, 10);
  EventDispatcher::dispatchEvent(PLAYER_DAZUO);
  wait();
  EXPECT_EQ(Cache::playerCache().getHp(), Cache::playerCache().getMaxHp());
}

TEST_F(PackPlay, AVipGiftTellsItsFreeOpenings) {
  constexpr int VIP_GIFT = 28213;
  give(role(), {item(VIP_GIFT)});
  enterGame();
  ask(PACK_ITEM_USE, {.uid = guidOf(VIP_GIFT)});
  pv::Owner window;
  // -1 can't be a number of openings, so a callback that never came wouldn't pass for an answer.
  // It writes to this local, so the answer has to arrive within the test.
  int left = -1;
  ask(PACK_ITEM_VIP_LEFT_TIME_RES,
      {.itemCode = VIP_GIFT, .onSuccess = window.owned([&](int times) { left = times; })});
  EXPECT_EQ(left, 2);
}

TEST_F(PackPlay, AsManyGiftsAreOpenedAsTheBagHasRoomFor) {
  constexpr int CASE = 28182, ROBE = 12101001;  // a case holds a belt and gems
  raiseToLevel(role(), 10);
  give(role(), {item(CASE, 5)});
  // Given in a second call, so that the stack of cases is already counted when the robes are
  // measured to leave exactly three cells.
  give(role(), {item(ROBE, capacityOf(role()) - std::ssize(bagOf(role()).stacks) - 3)});
  enterGame();
  proxy().QuickUse(CASE, 5);
  waitFor("背包只放得下2份，其余的还没有打开");
  // Two belts and one shared stack of gems fill the three free cells, so a third case has no room:
  // 5 - 2 = 3 remain, and the next attempt opens none.
  EXPECT_EQ(owned(CASE), 3);
  proxy().QuickUse(CASE, 3);
  waitFor("背包已满");
  EXPECT_EQ(owned(CASE), 3);
}

TEST_F(PackPlay, DownloadRewardsAreClaimedOnceAndInOrder) {
  enterGame();
  EXPECT_THAT(PackageDownloadUtils::getNextRewardItemList(), testing::Contains(FieldsAre(3, IRON, 3)));
  Heard claimed(RES_DOWNLOAD_REWARD_SUCCESS);
  // Reward 2 is refused because 1 hasn't been claimed, then 1 succeeds, and the repeated 1 is
  // refused, so iron is paid once.
  for (const int rewardId : {2, 1, 1}) {
    proxy().getOrSetDownloadReward(rewardId);
    wait();
  }
  EXPECT_THAT(claimed, ElementsAre(FieldsAre(1)));
  EXPECT_EQ(owned(IRON), 3);
}

TEST_F(PackPlay, TheBagTestUsesItemsWithoutTheServer) {
  // Keeps the content of the last push only, as onPush replaces the list instead of adding to it.
  struct Pushes : Listener {
    std::vector<Proto::Game::SPlayerItemUpdate> updates;
    void onPush(const Proto::Game::SSeqPlayerItemUpdate& push) { updates = push.playerItemUpdates; }
  };
  // Set before entering, so the whole session runs in this mode.
  given.BAG_TEST = true;
  give(role(), {item(POTION, 5)});
  enterGame();
  Pushes pushes;
  pushes.listen(Proto::Command::EGateCommand::ECmdGatePlayerItemUpdate, &Pushes::onPush);
  // Two of five potions are used, so the push reports 3. The unknown id is passed over without an
  // update of its own.
  ask(PACK_ONE_KEY_USE, {.items = {{std::to_string(guidOf(POTION)), 2}, {"gone", 1}}});
  ask(PACK_OPEN_SLOT, {.amount = 1});
  ASSERT_EQ(pushes.updates.size(), 1);
  EXPECT_EQ(pushes.updates[0].playerItem.itemAmount, 3);
  // The server's bag still holds all five: the client made up the push itself, and opening a slot
  // sends no request either.
  EXPECT_EQ(bagOf(role()).count(POTION), 5);
  EXPECT_THAT(server().received.all<Proto::Game::IBagProxy::addBagCapacity>(), IsEmpty());
}
