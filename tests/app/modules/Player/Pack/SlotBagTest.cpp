/*
 * Feeds the bag's slot cache with server messages, or with updates handed straight to it, and
 * reads counts, uids and tab lists back. The fixture enters the game first, so the bag has its
 * capacity before a test changes a slot. Some tests keep a tab's list while more messages arrive,
 * and expect that same list to follow them. The tests on locked cells and one-key items also tap
 * cells on the screen and check what was paid or used up.
 */
#include "PackTest.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/managers/LayerManager.h"
#include "schema/remote/gamemsg.h"

using namespace standin;
using enum EPackItemType;
using Proto::Game::SPlayerItemUpdate;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

namespace {

struct SlotBag : PackTest {
  static constexpr int BOUND_JADE = JADE + ItemRow::BOUND_OFFSET;

  SlotBag() {
    give(role(), {ingots(100)});
    enterGame();
  }

  // The uid is the slot's index as text, so a uid of "2" in an expectation means the item that was
  // put into slot 2.
  static SPlayerItemUpdate update(int index, int code, int amount, const std::string& extras = {}) {
    return {.posIndex = index,
            .playerItem = {
                .uid = std::to_string(index), .itemCode = code, .itemAmount = amount, .jsStr = extras}};
  }
  /// Shows the record in a cell, and taps that.
  void tapCell(const PackBackCache::Cell& data) {
    // The cell is removed again after the tap, so that the next one can be shown at the same
    // place. A question that the tap has opened stays on the screen.
    const auto cell = newItemCell({.x = 100, .y = 100, .data = data});
    LayerManager::add2WindowLayer(cell);
    run(0.4);
    tap(cell->convertToWorldSpace({35, 35}));
    wait();
    cell->removeFromParent();
  }
};

}  // namespace

TEST_F(SlotBag, CountsBoundAndUnboundTogetherAndFollowsEveryChange) {
  pushPage(0, {stack(1, BOUND_JADE, 4), stack(2, JADE, 3)});
  EXPECT_EQ(slots().getItemAmountByCode(JADE), 7);
  // The flag picks one kind: true counts the 4 bound, false the 3 unbound. Whether the bound or
  // the plain code is asked for makes no difference.
  EXPECT_EQ(slots().getItemAmountByCode(JADE, true), 4);
  EXPECT_EQ(slots().getItemAmountByCode(BOUND_JADE, false), 3);
  EXPECT_EQ(slots().getItemsByCode(BOUND_JADE).front().getUid(), "2");
  EXPECT_EQ(slots().getUnbindItem().size(), 1);
  // The result holds whether there is enough, the stacks to take from, and how many are missing.
  // For 5, stack "1" gives 4 and "2" the last one. With unbound ones only, "2" has 3, so 2 are
  // missing. Asking for 0 still names the first stack.
  EXPECT_THAT(slots().getItemUidsByCode(JADE, 5), FieldsAre(true, ElementsAre("1", "2"), 0));
  EXPECT_THAT(slots().getItemUidsByCode(JADE, 5, false), FieldsAre(false, ElementsAre("2"), 2));
  EXPECT_THAT(slots().getItemUidsByCode(JADE, 0), FieldsAre(true, ElementsAre("1"), 0));
  EXPECT_THAT(slots().getItemUidsByCode(UNKNOWN, 5), FieldsAre(false, IsEmpty(), 5));

  // Another item takes the slot: what was cached of both is counted anew.
  const ItemData sword(SWORD);
  // Asked before the sword comes, so that an empty answer for its kind would show up below if it
  // were kept.
  EXPECT_FALSE(slots().getIsHaveItemByCT(sword.getCategory(), sword.getType()));
  slots().updatePack(update(2, SWORD, 1));
  // The sword has replaced the 3 unbound pieces, which leaves 7 - 3 = 4.
  EXPECT_EQ(slots().getItemAmountByCode(JADE), 4);
  EXPECT_EQ(slots().getItemsByCT(sword.getCategory(), sword.getType()).size(), 1);
  EXPECT_THAT(slots().getItemsByCTL(sword.getCategory(), sword.getType()), IsEmpty());
  EXPECT_THAT(slots().getEquipUidListByColors({sword.getColor()}), ElementsAre("2"));
  EXPECT_THAT(slots().getEquipUidListByColors({1}), IsEmpty());

  // Slot 1 becomes free here, and the cake takes it rather than a slot behind the last item.
  push(Protos::ServerDelItem{.guid = 1});
  push(Protos::ServerAddItem{.userItem = stack(8, CAKE)});
  EXPECT_EQ(slots().getItemByUid("8")->getPosIndex(), 1);
}

TEST_F(SlotBag, BadUpdatesLeaveTheRestRight) {
  const int capacity = slots().getCapacity();
  // Extras that cannot be parsed do not cost the item: it is counted below with its full amount.
  slots().updatePack(update(1, JADE, INT32_MAX, "{not json"));
  slots().updatePack(update(2, JADE, INT32_MAX));
  slots().updatePack(update(3, UNKNOWN, 1));
  slots().updatePack(update(4, CAKE, 2));
  // Slots run from 1 to the capacity. An index outside counts as a success without an item, and
  // nothing is stored.
  for (const int index : {0, -1, capacity + 1, INT32_MAX})
    EXPECT_THAT(slots().updatePack(update(index, JADE, 1)), FieldsAre(true, testing::Eq(std::nullopt)));
  // A piece that comes from the worn ones is refused here, and slot 5 stays empty.
  auto worn = update(5, JADE, 1);
  worn.fromPosType = PackPos::ROLE;
  EXPECT_FALSE(slots().updatePack(worn).success);
  // A negative amount is not taken over; the slot keeps its 2 cakes.
  EXPECT_EQ(slots().updatePack(update(4, CAKE, -3)).item->getItemAmount(), 2);
  slots().setCapacity(-1);

  EXPECT_EQ(slots().getCapacity(), capacity);
  // Two full stacks make 4,294,967,294, which no longer fits into 32 bits, so the sum has to be a
  // 64-bit one.
  EXPECT_EQ(slots().getItemAmountByCode(JADE), 2LL * INT32_MAX);
  EXPECT_EQ(slots().getItemAmountByCode(UNKNOWN), 0);
  // Slots 1, 2 and 4 are left. The unknown code in slot 3 makes no item.
  EXPECT_EQ(slots().getItem().size(), 3);
  EXPECT_EQ(slots().getUnbindItem().size(), 3);
  slots().setCapacity(INT32_MAX);
  EXPECT_EQ(slots().getCapacity(), PackBaseCache::MAX_CAPACITY);
}

TEST_F(SlotBag, ATabShowsItsItemsInPagesOfTwenty) {
  std::vector stacks{stack(100, SABRE)};
  for (int guid = 1; guid <= 21; ++guid) stacks.push_back(stack(guid, JADE));
  pushPage(0, stacks);
  // A single sabre still fills a page of 20 cells; the 21 pieces of jade need a second page, which
  // makes 40.
  EXPECT_EQ(slots().getTileListData(EPackItemRun)->count(), 20);
  const auto props = slots().getTileListData(EPackItemProps);
  EXPECT_EQ(props->count(), 40);

  push(Protos::ServerItemCountChange{.guid = 2, .count = 6});
  push(Protos::ServerDelItem{.guid = 1});
  // In the list that is held, a removed item leaves an empty cell, so the others keep their places
  // under the player's finger. A list asked for afterwards needs only one page for the 20 stacks
  // left.
  EXPECT_TRUE(props->at(1)->itemData.is(ItemDataType::EMPTY));
  EXPECT_EQ(props->at(2)->getItemData()->getItemAmount(), 6);
  EXPECT_EQ(slots().getTileListData(EPackItemProps)->count(), 20);

  const auto all = slots().getTileListData(EPackItemAll);
  EXPECT_EQ(all->count(), 200);
  // The 22 stacks from above and these 208 make 230, more than the 200 cells the list had, so the
  // same list has to grow.
  for (int guid = 22; guid < 230; ++guid) stacks.push_back(stack(1000 + guid, JADE));
  pushPage(0, stacks);
  EXPECT_EQ(all->count(), 230);
  EXPECT_TRUE(all->at(230)->isTrueItemData());
}

TEST_F(SlotBag, LockedCellsNameTheirPriceAndAreBought) {
  addCells(role(), 10);
  settle();
  const auto cells = slots().getTileListData(EPackItemAll);
  EXPECT_TRUE(cells->at(61)->itemData.is(ItemDataType::LOCKED_OPENING));
  // Cells 1 to 60 are open and 61 is the one being opened, which leaves 200 - 61 = 139.
  EXPECT_EQ(slots().getLockCellSize(), 139);

  tapCell(cells->at(61));
  EXPECT_TRUE(has("开启第61格需要2元宝，是否开启？"));
  tap("取消");
  wait();
  // Tapping a cell further on buys all up to it: 61 to 65 are five cells at 2 each, so 10, and 100
  // - 10 = 90 remain.
  tapCell(cells->at(65));
  EXPECT_TRUE(has("开启第61至65格需要10元宝，是否开启？"));
  tap("确定");
  wait();
  EXPECT_EQ(role().actor.YB, 90);
  EXPECT_TRUE(cells->at(65)->itemData.is(ItemDataType::EMPTY));
  EXPECT_TRUE(cells->at(66)->itemData.is(ItemDataType::LOCKED_OPENING));

  // Cells whose countdown has ended are free.
  slots().updateOnlineInfo(30, "69");
  // A cell number that cannot be read changes nothing: cell 69 keeps its 30.
  slots().updateOnlineInfo(1, "soon");
  EXPECT_TRUE(cells->at(68)->itemData.is(ItemDataType::LOCKED_CAN_OPEN));
  EXPECT_EQ(cells->at(69)->passColdTime, 30);
  tapCell(cells->at(75));
  // Ten cells are opened, but 66 to 68 have ended their countdown and cost nothing. The other
  // seven, from 69 on, cost 7 * 2 = 14.
  EXPECT_TRUE(has("开启第66至75格需要14元宝，是否开启？"));
}

TEST_F(SlotBag, OneKeyItemsAreUsedByATapOrAllAtOnce) {
  give(role(), {item(POTION, 3), item(JADE), item(TONIC, 2), item(TRAVEL_BAG)});
  // Low health makes the potion useful, so that the tap below really uses one up.
  setProperty(role(), Define::PropCreature::P_HP, 10);
  settle();
  const auto cells = slots().getOneKeyCellData();
  // The jade is left out, as it is no one-key item.
  ASSERT_EQ(cells->count(), 3);
  tapCell(cells->at(1));
  EXPECT_EQ(slots().getItemAmountByCode(POTION), 2);

  // Drugs that are not needed hold nothing up.
  EventType::PackOneKeyUse all;
  for (const ItemData& each : slots().getOneKeyItemData()) all.items[each.getUid()] = each.getItemAmount();
  ask(EventType::PACK_ONE_KEY_USE, all);
  EXPECT_EQ(slots().getItemAmountByCode(TRAVEL_BAG), 0);
  // No iron was given above: the three pieces come out of the travel bag.
  EXPECT_EQ(slots().getItemAmountByCode(IRON), 3);
}
