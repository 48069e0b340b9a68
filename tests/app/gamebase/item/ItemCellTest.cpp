/*
 * Renders item cells in a running game and compares what they draw, as a string of visible mark
 * names and captions, with what an item, its record and its options call for. Later tests tap,
 * hold and rebind cells to follow the focus, the callbacks, the tooltip and the events. A tap acts
 * on the record bound to the cell, so replacing the record also replaces the focus state and the
 * enabled flag. Cells must be put on the screen before they can be tapped, while marks can be read
 * from loose ones.
 */
#include "ItemTest.h"
#include "app/gamebase/item/ItemCellEvents.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/queries/ComponentEquipQueries.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/GiftBags.h"
#include "engine/nodes/ProgressTimer.h"

using namespace pv;
using ItemCells = ItemTest;

namespace {

bool showsTip(const ItemCell& cell) { return ToolTipManager::isShow(cell.getId()); }

}  // namespace

// All cases go through one cell, so a mark left over from the item before would turn up in the
// next string.
TEST_F(ItemCells, OneCellShowsEachItemWithItsOwnMarksOnly) {
  const auto cell = put("cell", newItemCell());
  // Amounts of 1 and below draw no number. 99999 is written out, while 109999 is cut, not rounded,
  // to 10万. INT64_MAX is first limited to 2147483647, which gives 214748万. The saddle's je_ln
  // counts from 0, so 4 reads as 5阶. Candy created at second 1 has long outlived its three days.
  // Code 7 has no row but still gets an icon, a frame and its amount.
  const std::pair<CellItem, const char*> cases[] = {
      {{herb, 1}, "icon frame"},
      {{herb + 1000, 2}, "icon frame bind 2"},
      {{herb, 99'999}, "icon frame 99999"},
      {{herb, 109'999}, "icon frame 10万"},
      {{herb, -5}, "icon frame"},
      {{herb, INT64_MAX}, "icon frame 214748万"},
      {item(equip(0), R"({"strengthen": 7})"), "icon frame 2阶 +7"},
      {item(saddle, R"({"je_ln": 4, "je_sn": 2})"), "icon frame 5阶 star star"},
      {rune, "icon frame 3级"},
      {candy, "icon frame 限时"},
      {item(candy, "", 1), "icon frame 过期"},
      {feed, "icon frame 限时 sparks"},
      {ItemDataType::LOCKED_OPENING, "开启中 opening"},
      {ItemDataType::LOCKED, "icon"},
      {{7, 3}, "icon frame 3"},
      {ItemDataType::EMPTY, ""}};
  for (const auto& [shown, expected] : cases) {
    cell->setItem(shown);
    EXPECT_EQ(marks(*cell), expected);
  }

  // A second pass over the same cases must not add nodes. Both counts are taken after a step, so
  // they compare settled states.
  step();
  const std::size_t nodes = Node::live();
  for (const auto& [shown, expected] : cases) cell->setItem(shown);
  step();
  EXPECT_EQ(Node::live(), nodes);
}

TEST_F(ItemCells, OptionsAndContextChooseTheMarks) {
  // isNeedAmount brings out the 1 that is otherwise left off, but not a 0.
  EXPECT_EQ(marks(*newItemCell({.item = {herb, 1}, .isNeedAmount = true})), "icon frame 1");
  EXPECT_EQ(marks(*newItemCell({.item = {herb, 0}, .isNeedAmount = true})), "icon frame");
  EXPECT_EQ(marks(*newItemCell({.item = {herb, 5}, .isHideAmount = true})), "icon frame");
  // isOnlyImg drops the frame, the amount and the 限时 mark. The record's enabled = false does not
  // show in getEnabled() here either.
  const auto bare =
      newItemCell({.data = newItemCellData({.itemData = {candy, 5}, .enabled = false}), .isOnlyImg = true});
  EXPECT_EQ(marks(*bare), "icon");
  EXPECT_TRUE(bare->getEnabled());

  // Free and bound herbs count together: 4 + 3 = 7 is shown in place of the record's own 4.
  gain(herb, 4);
  gain(herb + 1000, 3);
  const auto all = newItemCellData({.itemData = {herb, 4}, .exData = {.isItemAmountAll = true}});
  EXPECT_EQ(marks(*newItemCell({.data = all})), "icon frame 7");

  // The option alone draws no arrow. It takes the query's yes as well, which is why the same
  // record is drawn before and after the answer.
  const auto piece = newItemCellData({.itemData = saddle, .exData = {.isShowUpArrow = true}});
  EXPECT_EQ(marks(*newItemCell({.data = piece})), "icon frame 1阶");
  featureQueries<ComponentEquipQueries>().isHighPowerWithCur.answer(true);
  EXPECT_EQ(marks(*newItemCell({.data = piece})), "icon frame 1阶 upArrow");

  // A free gift adds sparks to candy that still lasts, and none to candy that has run out.
  Cache::playerCache().setFreeGiftTimes(1);
  EXPECT_EQ(marks(*newItemCell({.item = candy})), "icon frame 限时 sparks");
  EXPECT_EQ(marks(*newItemCell({.item = item(candy, "", 1)})), "icon frame 过期");

  // 30 of 120 is 25 percent. Time past the end stays at 100, and a total of 0 counts as finished,
  // so the share is never a division by zero.
  for (const auto [done, total, percent] : {std::array{30, 120, 25}, {150, 120, 100}, {0, 0, 100}}) {
    const auto slot = newItemCell(
        {.data = newItemCellData(
             {.itemData = ItemDataType::LOCKED_OPENING, .coldTime = total, .passColdTime = done})});
    EXPECT_EQ(std::static_pointer_cast<ProgressTimer>(slot->findByName("opening"))->getPercentage(), percent);
  }
}

TEST_F(ItemCells, CostsRewardsAndBagRecordsBecomeItems) {
  // Money has no item id of its own in a reward, so the expected codes are looked up by money
  // type: 2 for coins, 1 for experience. This is why Reward{2, 0, 9} becomes 9 coins in spite of
  // its id 0.
  const int coins = *ItemConfig::getMoneyItemCode(2), experience = *ItemConfig::getMoneyItemCode(1);
  const std::tuple<CellItem, int, int> cases[] = {
      {standin::item(herb, 3), herb, 3},
      {standin::coins(50), coins, 50},
      {standin::experience(7), experience, 7},
      {Reward{3, herb, 5}, herb, 5},
      {Reward{2, 0, 9}, coins, 9},
      {Protos::CommAwardData{.type = 0, .id = herb, .count = 4}, herb, 4},
      {Protos::CommEquipData{.baseData = {.guid = 8, .wItemId = herb, .count = 6}}, herb, 6}};
  for (const auto& [shown, code, amount] : cases) {
    // The assertion ends the test here, because the next lines dereference the item.
    ASSERT_TRUE(shown.get()) << code;
    EXPECT_EQ(shown.get()->getItemCode(), code);
    EXPECT_EQ(shown.get()->getItemAmount(), amount);
  }
  // An award that no item stands for turns into the empty marker, not into an item with an unknown
  // code.
  EXPECT_TRUE(CellItem(Cost{number(Define::EAwardType::qatSkill), 35002, 1}).is(ItemDataType::EMPTY));
}

TEST_F(ItemCells, ATapMovesTheFocusOfItsGroupAndOpensTheTooltip) {
  // hideTip keeps these first taps from opening a tooltip, so the check for none below also covers
  // the empty cell.
  const auto first =
      put("first", newItemCell({.data = newItemCellData({.itemData = herb, .hideTip = true})}));
  // CELL_2 is a focus group of its own. The later tap on the second cell takes the selection from
  // the first but leaves this one.
  const auto other = put(
      "other", newItemCell({.data = newItemCellData(
                                {.itemData = herb, .hideTip = true, .focusType = FocusManager::CELL_2})}));
  const auto empty = put("empty", newItemCell({.data = newItemCellData()}));
  const auto second = put("second", newItemCell({.item = herb}));
  tapOn(*first);
  tapOn(*other);
  tapOn(*empty);
  EXPECT_TRUE(has("first/selection"));
  EXPECT_FALSE(has("empty/selection"));
  EXPECT_FALSE(ToolTipManager::getCurToolTip());

  tapOn(*second);
  EXPECT_TRUE(showsTip(*second));
  EXPECT_TRUE(has("second/selection"));
  EXPECT_FALSE(has("first/selection"));
  EXPECT_TRUE(has("other/selection"));

  // The focus belongs to the record, as in a list that scrolls.
  const auto focused = second->getData();
  // A new record arrives unselected, so the second cell loses its mark though it shows the same
  // herb. The first cell gains the mark by taking over the selected record.
  second->setItem(herb);
  first->setData(focused);
  EXPECT_FALSE(has("second/selection"));
  EXPECT_TRUE(has("first/selection"));
  // Leaving the tree clears the selection in the record itself, not just the mark on the cell.
  first->removeFromParent(false);
  EXPECT_FALSE(focused->getSelectedState());
}

TEST_F(ItemCells, CallbacksMayEndTheTapRebindTheCellOrRemoveIt) {
  std::string calls;
  const auto cell = put("cell", newItemCell({.onClick = [&](ItemCell& self) {
                          calls += "cell ";
                          self.removeFromParent();
                          return false;
                        }}));
  // The record's callback sees the focus already set, hence "focused ", and swaps the record while
  // the tap is still under way. The cell's own callback adds nothing to this tap.
  cell->setData(newItemCellData({.itemData = herb, .onClick = [&](ItemCellData& data, ItemCell& self) {
                                   calls += data.getSelectedState() ? "focused " : "record ";
                                   self.setItem(gift);
                                   return true;
                                 }}));
  tapOn(*cell);
  EXPECT_EQ(calls, "focused ");
  // The click now goes through the gift's record, which has no callback, and reaches the cell's
  // own. That one removes the cell and returns false, so no tooltip opens. The test's pointer
  // keeps the cell alive meanwhile.
  cell->getData()->triggerClick();
  EXPECT_EQ(calls, "focused cell ");
  EXPECT_FALSE(ToolTipManager::getCurToolTip());
}

TEST_F(ItemCells, DoubleTapsAndLongPressesCloseTheTooltip) {
  int doubles = 0, longs = 0;
  const auto cell =
      put("cell",
          newItemCell({.item = herb, .onDoubleClick = [&] { ++doubles; }, .onLongClick = [&] { ++longs; }}));
  tapOn(*cell);
  // A gap of 0.3 seconds is too long for a double tap, so the second tap counts as a new first
  // one.
  run(0.3);
  tapOn(*cell);
  EXPECT_EQ(doubles, 0);
  EXPECT_TRUE(showsTip(*cell));
  tapOn(*cell);
  EXPECT_EQ(doubles, 1);
  EXPECT_FALSE(showsTip(*cell));
  // A double tap uses up both of its taps. The fourth tap starts afresh and opens the tooltip
  // instead of pairing with the third.
  tapOn(*cell);
  EXPECT_EQ(doubles, 1);
  EXPECT_TRUE(showsTip(*cell));

  // Start and end are the same point, so this is a press held for 0.4 seconds.
  drag(cell->getPosition(), cell->getPosition(), 0.4);
  EXPECT_EQ(longs, 1);
  EXPECT_FALSE(showsTip(*cell));
}

TEST_F(ItemCells, TheEquipmentPanelGetsItemsAndAPrivateDispatcherGetsMarkers) {
  struct Screen : Listener {
    void onMarker(const EventType::ItemCellTapped& tap) { markers.push_back(tap.itemCellData); }
    void onPiece(const EventType::EquipmentEquippanelTapped& tap) { pieces.push_back(tap.itemCellData); }
    std::vector<ItemCellData::Ptr> markers, pieces;
  } screen;
  const auto bus = std::make_shared<Dispatcher>();
  screen.listen(*bus, EventType::ITEM_CELL_TAPPED, &Screen::onMarker);
  // Without a bus this listens on the default dispatcher. The panel's real pieces are announced
  // there even though their context names the private bus, which only gets the markers.
  screen.listen(EventType::EQUIPMENT_EQUIPPANEL_TAPPED, &Screen::onPiece);

  const ItemCellContext panel{.cellType = ItemCellType::EQUIPMENT_EQUIP_PANEL, .dispatcher = bus};
  const auto plus =
      put("plus", newItemCell({.data = newItemCellData({.itemData = ItemDataType::ADD, .exData = panel})}));
  const auto piece =
      put("piece", newItemCell({.data = newItemCellData({.itemData = herb, .exData = panel})}));
  // This cell has the private bus but not the panel's cell type. Its tap opens the tooltip and
  // sends neither event, as the exact lists at the end show.
  const auto plain =
      put("plain", newItemCell({.data = newItemCellData({.itemData = herb, .exData = {.dispatcher = bus}})}));
  tapOn(*plus);
  tapOn(*piece);
  EXPECT_FALSE(ToolTipManager::getCurToolTip());
  tapOn(*plain);
  EXPECT_TRUE(showsTip(*plain));
  EXPECT_EQ(screen.markers, std::vector{plus->getData()});
  EXPECT_EQ(screen.pieces, std::vector{piece->getData()});
}

TEST_F(ItemCells, BusyAndDisabledCellsTakeNoTaps) {
  const auto cell = put("cell", newItemCell({.data = newItemCellData({.itemData = herb, .enabled = false})}));
  tapOn(*cell);
  EXPECT_FALSE(showsTip(*cell));
  // The new record is enabled by default, which lifts the block that came with the old one.
  cell->setItem(herb);
  cell->setBusy(true);
  tapOn(*cell);
  EXPECT_EQ(marks(*cell), "icon frame busy");
  // Busy is kept in the record and survives a clone, so a copied record stays busy too.
  EXPECT_TRUE(cell->getData()->clone()->busy);
  cell->setBusy(false);
  tapOn(*cell);
  EXPECT_TRUE(showsTip(*cell));
  EXPECT_FALSE(has("cell/busy"));
}
