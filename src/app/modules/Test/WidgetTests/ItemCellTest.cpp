/*
 * Builds two pages of item cells: the plain cell in its many states, and the variants made for
 * rewards, money, equipment and custom data. Small helpers each create a cell, put it into one
 * state and return it as a node, so the grids read as tables of caption and sample. States that
 * depend on the cell being on screen are set from its enter event instead of at creation. The
 * second page ends with two item rows and buttons that start animations.
 */
#include "app/gamebase/item/HuntForTreasureItemCell.h"
#include "app/gamebase/item/ItemCellCustom.h"
#include "app/gamebase/item/ItemCellEquip.h"
#include "app/gamebase/item/ItemCellEx.h"
#include "app/gamebase/item/ItemCellHouse.h"
#include "app/gamebase/item/ItemCellNum.h"
#include "app/gamebase/item/ItemCellParts.h"
#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/item/ItemIcon.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/gamebase/queries/FeatureQueries.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using Proto::Public::SPlayerItem;

namespace WidgetTests {
namespace {

// Item codes used as samples throughout. Their names are local to this page and let one item be
// recognised again from grid to grid.
constexpr int pill = 11345, jade = 20049, bun = 20301, blade = 21001, candy = 28161, fodder = 28217;
// Added to an item code to ask for the bound form of that item, as in `jade + bound`.
constexpr int bound = ItemRow::BOUND_OFFSET;
constexpr double rowHeight = 108;

/// Applies `change` to a new cell.
template <class Cell>
Node::Ptr with(const std::shared_ptr<Cell>& cell, const auto& change) {
  // Runs at once, before the cell is returned, so a change may capture the caller's locals by
  // reference. The result is a plain node pointer; a caller that needs the cell type again has to
  // cast.
  change(*cell);
  return cell;
}

// CellItem can be built from a bare code, a code with a count, an ItemDataType or full ItemData,
// which is why the one helper serves empty slots and filled ones alike.
Node::Ptr cell(CellItem item) { return newItemCell({.item = std::move(item)}); }

Node::Ptr staged(const StageInfo& info) {
  return with(newItemCell({.item = blade}), [&](ItemCell& it) { it.showStageNode(info); });
}

// The percentage goes in as passColdTime, so opening(25) stands for a slot a quarter of the way to
// being open.
Node::Ptr opening(int percent) {
  return newItemCell(
      {.data = newItemCellData({.itemData = ItemDataType::LOCKED_OPENING, .passColdTime = percent})});
}

/// Entering the stage clears a selection, so it is set afterwards.
Node::Ptr selected() {
  // The handler is stored on the cell it refers to, so a plain reference is enough. Capturing the
  // shared pointer would make the cell keep itself alive.
  return with(newItemCell({.item = jade}),
              [](ItemCell& it) { it.on(Node::EnterFinished, [&it] { it.setSelected(true); }); });
}

// The first number is what the player has and the second what is asked for: owned(3, 5) falls
// short, while owned(120, 40) has more than enough.
Node::Ptr owned(int amount, int required) {
  return newItemCellNum(
      {.data = newItemCellData({.itemData = {jade, amount}, .exData = {.amount = required}})});
}

// The sample answers have to be on while the cell is being created, and they are switched off
// again before returning so that cells built afterwards don't get them. The cell is therefore kept
// in a local instead of being returned straight away.
Node::Ptr improvable() {
  useSampleQueries(true);
  const auto cell = newItemCellEquip({.item = blade});
  useSampleQueries(false);
  return cell;
}

// Starts from a common icon and colour 4 and lets `fill` change what the sample is about. A sample
// such as the one without a frame overrides the default by setting the colour to 0.
Node::Ptr custom(const auto& fill) {
  const auto data = std::make_shared<ItemCellCustomDataBase>();
  data->icon = ResDefine::getItemPath(20405);
  data->color = 4;
  fill(*data);
  // The data is handed over after `fill` has run, so the cell sees the finished values in a single
  // setData.
  return with(newItemCellCustom(), [&](ItemCellCustom& it) { it.setData(data); });
}

// The count is captured by value, and the click handler needs nothing from the icon; it just shows
// a message.
Node::Ptr largeIcon(int itemId, int count) {
  return with(make<ItemIcon>(itemId), [count](ItemIcon& it) {
    it.setItemNum(count);
    it.setClickFunc([] { MsgManager::showRollTipsMsg("onClick"); });
  });
}

// Fills the frame with two rows that show the same four items. The upper one is complete from the
// start, while the lower one gets its items when its button is tapped.
void addRows(Node& frame) {
  const std::vector<CellItem> items = {{pill, 3}, {jade, 12}, bun, {candy, 2}};
  frame.addChild(newItemRow(items, {.x = 20, .y = 130, .anchorPoint = PVUI::POINT_LEFT_CENTER}));
  // Created without items. They arrive through updateDataProvider, so each tap hands over the full
  // list again.
  const auto row =
      make<ItemDisplayComponents>(ItemDisplayComponents::Params{.xoffSet = 64, .scale = 0.8, .isJump = true});
  row->setPosition(48, 40);
  frame.addChild(row);
  // The button refers to the row without owning it; both are children of the same frame. The items
  // are copied, because the local list is gone by the time of a tap.
  frame.addChild(PVUI::newButton({.x = 560, .y = 40, .text = "逐个出现", .onClick = [&row = *row, items] {
                                    row.updateDataProvider(items);
                                  }}));
  // Works on its own data, two pieces of jade, and touches neither of the rows.
  frame.addChild(PVUI::newButton({.x = 560, .y = 130, .text = "飞向头像", .onClick = [] {
                                    AnimationUtil::ItemCellFlyToAvatar(ItemData(jade, 2), {375, 500}, 5);
                                  }}));
}

}  // namespace

// The page for the plain cell. Its grids go from frame colours and empty slots through amounts and
// marks to states such as selected or greyed out.
Node::Ptr ItemCellTest() {
  using enum ItemDataType;
  auto gallery = make<Gallery>();
  std::vector<Gallery::Named> frames;
  // The same item stands in each of the seven cells, so the frame is the one thing that differs.
  for (int quality = 1; const char* name : {"白", "绿", "蓝", "紫", "橙", "红", "金"})
    frames.emplace_back(name, with(newItemCell({.item = pill}), [&](ItemCell& it) {
                          // `quality` is captured by reference and raised here, which works
                          // because with() runs the lambda before the loop moves on. 白 gets
                          // picture 1, 绿 gets 2 and so on up to 金 with 7.
                          it.showItemColorNode(ItemCellParts::framePicture(quality++));
                        }));
  gallery->grid("品质", frames, 7, rowHeight);

  // Slots that hold no item: the ItemDataType alone decides what is drawn, apart from the two that
  // are partly open and also need a percentage.
  gallery->grid("空格子",
                {{"空", cell(EMPTY)},
                 {"未开启", cell(LOCKED)},
                 {"25%", opening(25)},
                 {"70%", opening(70)},
                 {"可开启", cell(LOCKED_CAN_OPEN)},
                 {"不可用", cell(DISABLED)},
                 {"添加", cell(ADD)}},
                7, rowHeight);

  // The first two cells both hold one bun and differ in isNeedAmount, which asks for the number
  // even when it is 1. The large amounts, 99999 and 250000, lie on either side of a hundred
  // thousand.
  gallery->grid(
      "数量",
      {{"1", cell({bun, 1})},
       {"显示 1", newItemCell({.item = {bun, 1}, .isNeedAmount = true})},
       {"36", cell({bun, 36})},
       {"99999", cell({bun, 99'999})},
       {"250000", cell({bun, 250'000})},
       {"文字", with(newItemCell({.item = bun}), [](ItemCell& it) { it.showStringLabelNode("满"); })},
       {"仅图标", newItemCell({.item = {bun, 36}, .isOnlyImg = true})}},
      7, rowHeight);

  // The style is passed in so that the two arrow samples share one blade and differ in nothing
  // else.
  const auto arrow = [](ItemCell::ArrowStyle style) {
    return with(newItemCell({.item = blade}), [style](ItemCell& it) { it.showGreenUpArrow(true, style); });
  };
  // The expired sample is the same candy as the time-limited one, but comes as a player item with
  // a createDt of 1, where the other gives just code and count. The staged cells use one blade
  // throughout and fill in different fields of StageInfo.
  gallery->grid("标记",
                {{"绑定", cell({jade + bound, 8})},
                 {"限时", cell({candy, 2})},
                 {"过期", cell(ItemData(SPlayerItem{.itemCode = candy, .createDt = 1}))},
                 {"可提升", arrow(ItemCell::ArrowStyle::bobbingTopLeft)},
                 {"更好", arrow(ItemCell::ArrowStyle::stillBottomRight)},
                 {"未知", cell({7, 2})},
                 {"小格子", newItemCell({.size = 50, .item = {jade, 8}})},
                 {"阶", staged({.stage = 3})},
                 {"强化", staged({.stage = 12, .strengthen = 15})},
                 {"符文", staged({.stageLevel = 8})},
                 {"等级", staged({.level = 4})},
                 {"一星", staged({.stage = 1, .star = 1})},
                 {"三星", staged({.stage = 5, .star = 3})},
                 {"五星", staged({.stage = 9, .star = 5})}},
                7, rowHeight);

  // The item itself is greyed in both uses; `frameToo` says whether the frame follows. A bound
  // item with a count is used, so that the marks on top of the picture can be judged too.
  const auto grey = [](bool frameToo) {
    return with(newItemCell({.item = {jade + bound, 8}}),
                [frameToo](ItemCell& it) { it.setDiscolored(true, frameToo); });
  };
  // The double and long click samples look like ordinary cells until used; each reports the
  // handler's name in a message.
  gallery->grid(
      "状态",
      {{"选中", selected()},
       {"流光", cell({fodder, 6})},
       {"占用", with(newItemCell({.item = {jade, 8}}), [](ItemCell& it) { it.setBusy(true); })},
       {"变灰", grey(false)},
       {"连框变灰", grey(true)},
       {"双击",
        newItemCell({.item = pill, .onDoubleClick = [] { MsgManager::showRollTipsMsg("onDoubleClick"); }})},
       {"长按",
        newItemCell({.item = pill, .onLongClick = [] { MsgManager::showRollTipsMsg("onLongClick"); }})}},
      7, rowHeight);
  return gallery;
}

// The page for cells built on top of the plain one, followed by the custom cell, the large icon
// and the item rows.
Node::Ptr ItemVariantTest() {
  auto gallery = make<Gallery>();
  // Takes the text form of a reward list and shows its first entry, so the text must hold at least
  // one. In "3,20049,5" the middle field is the code of jade.
  const auto reward = [](std::string_view text) {
    return with(newItemCellReward(),
                [text](ItemCellReward& it) { it.setReward(FixedGiftBagConfig::parseRewards(text).at(0)); });
  };
  // The two Num cells show both outcomes of the same comparison: 3 held of 5 needed, and 120 held
  // of 40 needed.
  gallery->grid("ItemCell 的变体",
                {{"Reward", reward("3,20049,5")},
                 {"Reward 银币", reward("2,0,1200")},
                 {"Exp", with(newItemCellExp(), [](ItemCellEx& it) { it.setValue(250'000); })},
                 {"Money", with(newItemCellMoney(), [](ItemCellEx& it) { it.setValue(8800); })},
                 {"折扣", newHuntForTreasureItemCell({.item = {bun, 3}}, 12.5)},
                 {"Num 不足", owned(3, 5)},
                 {"Num 足够", owned(120, 40)},
                 {"House", newItemCellHouse({.item = {bun, 4}}, {})},
                 {"Equip", improvable()}},
                5, rowHeight);

  using Data = ItemCellCustomDataBase;
  // custom() gives back a plain node, yet what it builds is an ItemCellCustom, so the static cast
  // holds. It has to be changed along with custom() if that ever builds another type.
  const auto focused = std::static_pointer_cast<ItemCellCustom>(custom([](Data&) {}));
  // Focus is given once the cell has entered, as with the selected cell on the other page. The
  // reference is to the cell that stores the handler.
  focused->on(Node::EnterFinished, [&it = *focused] { FocusManager::setFocus(&it, FocusManager::CELL_1); });
  gallery->grid("ItemCellCustom",
                {{"等级", custom([](Data& it) { it.level = 12; })},
                 {"可升级", custom([](Data& it) { it.showUpgradeArrow = true; })},
                 {"变灰", custom([](Data& it) { it.discolored = true; })},
                 {"无框", custom([](Data& it) { it.color = 0; })},
                 {"锁住", custom([](Data& it) { it.locked = true; })},
                 {"选中", focused}},
                6, rowHeight);
  gallery->grid("ItemIcon",
                {{"绿", largeIcon(pill, 3)}, {"蓝", largeIcon(jade, 128)}, {"白", largeIcon(blade, 1)}}, 3,
                136);
  // The frame is created here and filled in place; the gallery keeps it, so addRows needs no more
  // than a reference.
  addRows(*gallery->frame("newItemRow, ItemDisplayComponents", 170));
  return gallery;
}

}  // namespace WidgetTests
