/*
 * Tests the special item cells and the displays built from cells: rewards, shares, required
 * amounts, equipment hints, custom cells, large icons, rows and the flight to the avatar. The
 * equipment cell asks feature queries what its tab can do, so these tests first install answers
 * and then build a new cell to read its arrow. Answers stay in place until replaced, which makes
 * the order of steps within a test matter. Materials and worn pieces come from the fixture.
 */
#include "ItemTest.h"
#include "app/gamebase/item/HuntForTreasureItemCell.h"
#include "app/gamebase/item/ItemCellCustom.h"
#include "app/gamebase/item/ItemCellEquip.h"
#include "app/gamebase/item/ItemCellEx.h"
#include "app/gamebase/item/ItemCellNum.h"
#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/item/ItemIcon.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/gamebase/queries/EquipScreenQueries.h"
#include "config/Consts.h"

using namespace pv;
using ItemVariants = ItemTest;

namespace {

/// The item codes of a row's cells; 0 for an empty one.
std::vector<int> codesIn(const Node& row) {
  // Children that are not item cells are passed over, so the list holds cells alone, in the order
  // of the children.
  std::vector<int> codes;
  for (const auto& child : row.getChildren())
    if (const auto cell = std::dynamic_pointer_cast<ItemCell>(child))
      codes.push_back(cell->getItemData() ? cell->getItemData()->getItemCode() : 0);
  return codes;
}

/// Whether an equipment cell on that tab shows its arrow for the piece.
bool hints(std::string_view tab, const ItemData& piece) {
  // Only the tab under test gets index 1, which sets it apart from the others. The stub outlives
  // this call and holds just a view of the name, so callers must pass text that lives on, as
  // literals do.
  featureQueries<EquipScreenQueries>().getTabBarIndexByName = [tab](std::string_view name) {
    return name == tab ? 1 : 2;
  };
  return newItemCellEquip({.item = piece})->isUpLevelIconVisible();
}

}  // namespace

TEST_F(ItemVariants, ARewardsTooltipOpensInTheLoadingLayer) {
  const auto cell = put("cell", newItemCellReward({.tipFather = LayerManager::layers().topLayer}));
  cell->setReward({3, herb, 5});
  // The reward is ignored and the cell keeps the five herbs.
  cell->setReward({15, 1, 1});  // a buff, which no item stands for
  EXPECT_EQ(marks(*cell), "icon frame 5");
  tapOn(*cell);
  // Walks up from the tooltip to the loading layer. It ends at null if there is no tooltip or if
  // it hangs elsewhere, for example in the topLayer given as tipFather.
  const Node* layer = ToolTipManager::getCurToolTip().get();
  while (layer && layer != LayerManager::layers().loadingLayer.get()) layer = layer->getParent();
  EXPECT_TRUE(layer);
}

TEST_F(ItemVariants, ShowValuesSharesAndWhatIsRequired) {
  const auto experience = newItemCellExp();
  experience->setValue(250'000);
  EXPECT_EQ(marks(*experience), "icon frame 25万");
  // The share takes the place of the amount 3.
  EXPECT_EQ(marks(*newHuntForTreasureItemCell({.item = {herb, 3}}, 12.5)), "icon frame 12.5%");

  const auto cell = put("cell", newItemCellNum());
  // Owning exactly the required 5 is enough for green. Unlike the experience above, 250000 is
  // written out here.
  for (const auto& [owned, color] :
       {std::pair{0, PVUI::COLOR_RED}, {5, PVUI::COLOR_GREEN}, {250'000, PVUI::COLOR_GREEN}}) {
    cell->setData(newItemCellData({.itemData = {herb, owned}, .exData = {.amount = 5}}));
    EXPECT_EQ(marks(*cell), formatText("icon frame %d /5", owned));
    EXPECT_EQ(find("cell/amount")->getColor(), color);
  }
  cell->setItem(ItemDataType::EMPTY);
  EXPECT_EQ(marks(*cell), "");
}

TEST_F(ItemVariants, TheEquipmentCellHintsAtWhatItsTabCanDo) {
  auto& screen = featureQueries<EquipScreenQueries>();
  const ItemData sword = item(equip(0));
  screen.isEquipItemCanStrengthen.answer(true);
  EXPECT_FALSE(newItemCellEquip({.item = sword})->isUpLevelIconVisible());  // the screen is closed
  // Strengthening is possible, yet none of these tabs shows the arrow, because each goes by its
  // own query.
  for (const char* tab : {"promotion", "cultivate", "refine", "embed", "rune", "enchant"})
    EXPECT_FALSE(hints(tab, sword)) << tab;
  screen.isEquipItemCanPromotion.answer(true);
  screen.getPendingCultivateFightingVal.answer(1);
  screen.isEquipItemCanRune.answer(true);
  for (const char* tab : {"promotion", "cultivate", "rune", "strengthen"})
    EXPECT_TRUE(hints(tab, sword)) << tab;
  // The strengthen tab is still in force from the loop above, so only isHideUpIcon can be what
  // hides the arrow.
  EXPECT_FALSE(newItemCellEquip({.item = sword}, {.isHideUpIcon = true})->isUpLevelIconVisible());

  bool shines = false;
  screen.getTopStrenLevel.answer(10);
  // The stub records the last switch of the effect. A piece at the top level of 10 turns it on,
  // and emptying the cell must turn it off again.
  screen.showStrengthTopEffect = [&](ItemCell&, bool on) { shines = on; };
  const auto cell = newItemCellEquip({.item = item(equip(0), R"({"strengthen": 10})")});
  EXPECT_TRUE(shines);
  cell->setItem(ItemDataType::EMPTY);
  EXPECT_FALSE(shines);
  EXPECT_FALSE(cell->isUpLevelIconVisible());
}

TEST_F(ItemVariants, RefiningAndEmbeddingNeedTheirMaterialInTheBag) {
  auto& screen = featureQueries<EquipScreenQueries>();
  // The trousers' row is purple and has no stage. The stage 2 and colour 5 expected below are
  // those of this orange piece, so the cost is asked for the next colour and not for the present
  // one.
  screen.getNextColorItem.answer(equip(7));
  screen.getEquipPurifyInfo = [](int type, int stage, int color) {
    EXPECT_EQ(std::tuple(type, stage, color), std::tuple(7, 2, 5));
    return EquipScreenQueries::Material{herb, 2};
  };
  gain(herb, 1);
  // One herb of the two needed gives no hint, and the second one brings it.
  EXPECT_FALSE(hints("refine", item(purpleTrousers)));
  gain(herb, 1);
  EXPECT_TRUE(hints("refine", item(purpleTrousers)));
  // With this answer the hint goes although both herbs are still in the bag.
  screen.getFirstPurifyColor.answer(5);
  EXPECT_FALSE(hints("refine", item(purpleTrousers)));

  // The stubs open as many holes as the strengthen level and charge the level as the price, which
  // keeps the cases below easy to count.
  screen.getEmbedUnlockNum = [](int strengthen) { return strengthen; };
  screen.getCostByLv = [](int level) { return level; };
  gain(ConstConfig::getConstValueByName("EquipEmbedCode2"), 16);  // for the holes 3 and 4
  // Strengthen 2 opens only holes for which the bag has no material. With 3, the third hole can be
  // improved from level 14 with the 16 pieces but not from 15. Strengthen 4 opens the fourth hole,
  // still empty, and the hint returns.
  const std::pair<const char*, bool> cases[] = {{"", false},
                                                {R"({"strengthen": 2})", false},
                                                {R"({"strengthen": 3})", true},
                                                {R"({"strengthen": 3, "e_e_h3": {"e_e_l": 14}})", true},
                                                {R"({"strengthen": 3, "e_e_h3": {"e_e_l": 15}})", false},
                                                {R"({"strengthen": 4, "e_e_h3": {"e_e_l": 15}})", true}};
  for (const auto& [extras, expected] : cases)
    EXPECT_EQ(hints("embed", item(equip(0), extras)), expected) << extras;
}

TEST_F(ItemVariants, EnchantingNeedsAWholeSetInOrange) {
  auto& screen = featureQueries<EquipScreenQueries>();
  screen.getTopEnchantLevel.answer(3);
  screen.getCostItemCodeByType.answer(herb);
  gain(herb, 1);
  for (const int type : {0, 1, 2, 3, 6, 8}) wear(equip(type));
  // Type 7 is now worn, but in purple, so the missing hint is due to the colour. The orange piece
  // below completes the set.
  wear(purpleTrousers);
  EXPECT_FALSE(hints("enchant", item(equip(2))));
  wear(equip(7));
  // Enchant level 2 is below the top level of 3 and leaves room for one more, while 3 does not.
  EXPECT_TRUE(hints("enchant", item(equip(2), R"({"e_enc_l": 2})")));
  EXPECT_FALSE(hints("enchant", item(equip(2), R"({"e_enc_l": 3})")));
  EXPECT_FALSE(hints("enchant", item(equip(0))));  // of the other set
}

TEST_F(ItemVariants, CustomCellsShareTheFocusWithItemCells) {
  const auto data = std::make_shared<ItemCellCustomDataBase>();
  data->level = 12;
  data->color = 7;
  std::vector<ItemCellCustomDataBase::Ptr> tapped;
  const auto custom = put(
      "custom",
      newItemCellCustom({.onClick = [&](const ItemCellCustomDataBase::Ptr& it) { tapped.push_back(it); }}));
  const auto plain =
      put("plain", newItemCell({.data = newItemCellData({.itemData = herb, .hideTip = true})}));
  custom->setData(data);
  tapOn(*plain);
  tapOn(*custom);
  // Colour 7 has a frame and colour 8, further down, has none.
  EXPECT_EQ(marks(*custom), "frame Lv.12 selection");
  EXPECT_FALSE(has("plain/selection"));
  tapOn(*plain);
  data->color = 8;
  // The cell is given the same record again, since changing its fields alone is not what redraws
  // it here.
  custom->setData(data);
  EXPECT_EQ(marks(*custom), "Lv.12");

  data->locked = true;
  custom->setData(data);
  EXPECT_EQ(marks(*custom), "lock");
  tapOn(*custom);
  // The tap on the locked cell is still reported, but with null in place of the record, so a
  // callback must expect that.
  EXPECT_EQ(tapped, (std::vector<ItemCellCustomDataBase::Ptr>{data, nullptr}));
}

TEST_F(ItemVariants, TheLargeIconChangesOnlyItsPicture) {
  int taps = 0;
  const auto icon = put("large", make<ItemIcon>(equip(0)));
  icon->setClickFunc([&] { ++taps; });
  tapOn(*icon);
  EXPECT_EQ(taps, 1);

  const auto texture = [&](const char* path) { return find<pv::Sprite>(path)->texture(); };
  const auto frame = texture("large/frame"), before = texture("large/icon");
  icon->refresh(herb);
  const auto after = texture("large/icon");
  // Code 7 has no row, so the herb's picture stays.
  icon->refresh(7);
  EXPECT_NE(after, before);
  EXPECT_EQ(texture("large/icon"), after);
  // The frame stays as it was, although the sword's row is of colour 4 and the herb's of colour 1.
  EXPECT_EQ(texture("large/frame"), frame);
}

TEST_F(ItemVariants, ARowFillsAtOnceOrOneCellAfterTheOther) {
  const auto row = put("row", make<ItemDisplayComponents>(ItemDisplayComponents::Params{.num = 3}));
  // The fourth item has no cell and is dropped. A shorter list later empties the cells it does not
  // reach.
  row->updateDataProvider({herb, gift, candy, rune});
  EXPECT_EQ(codesIn(*row), (std::vector{herb, gift, candy}));
  row->updateDataProvider({rune});
  EXPECT_EQ(codesIn(*row), (std::vector{rune, 0, 0}));

  const auto jumping =
      put("jumping", make<ItemDisplayComponents>(ItemDisplayComponents::Params{.num = 3, .isJump = true}));
  jumping->updateDataProvider({herb, gift, candy, rune});
  // The cells fill in turn: one after 0.4 seconds, two after 0.7.
  run(0.4);
  EXPECT_EQ(codesIn(*jumping), (std::vector{herb, 0, 0}));
  run(0.3);
  EXPECT_EQ(codesIn(*jumping), (std::vector{herb, gift, 0}));
  // An update in mid-flight must cancel the rest of the old list, or the candy would land in the
  // third cell after the row was refilled.
  jumping->updateDataProvider({rune});  // the third is in the air
  run(2);
  EXPECT_EQ(codesIn(*jumping), (std::vector{rune, 0, 0}));

  // The entry of type 15 has no item and gets no cell, so the two others stand side by side in a
  // width of 150.
  const auto rewards = newItemRow(FixedGiftBagConfig::parseRewards("3,9001,2#15,1,1#3,9002,1"));
  EXPECT_EQ(codesIn(*rewards->getChildren().front()), (std::vector{herb, gift}));
  EXPECT_EQ(rewards->getContentSize(), (Size{150, 70}));
}

TEST_F(ItemVariants, AtMostTwentyCellsFlyToTheAvatar) {
  const auto layer = LayerManager::layers().effectLayer;
  const std::size_t before = layer->getChildrenCount();
  // Two units in the item and a huge count still make only 20 cells. Counting from the layer's
  // earlier children keeps other effects out of the sum.
  AnimationUtil::ItemCellFlyToAvatar(ItemData(herb, 2), {300, 600}, INT32_MAX);
  EXPECT_EQ(layer->getChildrenCount(), before + 20);
  // After 3.1 seconds the flying cells have removed themselves.
  run(3.1);
  EXPECT_EQ(layer->getChildrenCount(), before);
}
