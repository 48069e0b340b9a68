/*
 * Checks what an item reports about itself: name, look, binding, tooltip, place on the body and
 * remaining time. The answers come from the row of its code, from the JSON extras of the single
 * piece and from its creation time, and the tests fix which source wins. Bad extras fall back to
 * the code or the row. The last two tests go over the whole item table, so a new row can make them
 * fail.
 */
#include "ItemTest.h"
#include "app/gamebase/queries/ComponentEquipQueries.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "config/GiftBags.h"

using Items = ItemTest;

TEST_F(Items, AnUnknownCodeIsAnItemWithoutAName) {
  // With no row behind the code, even the tooltip type asked for gives way to SIMPLE.
  const ItemData unknown({.itemCode = 7}, {.tipType = ToolTipType::FASHION});
  EXPECT_EQ(unknown.getName(), "");
  EXPECT_EQ(unknown.getCategory(), -1);
  EXPECT_EQ(unknown.getNameColor(), PVUI::COLOR_WHITE_F3);
  EXPECT_EQ(unknown.getTipType(), ToolTipType::SIMPLE);
  EXPECT_FALSE(unknown.getStageInfo());
  // Without a row an item is not even the same as itself.
  EXPECT_FALSE(unknown.isSameItem(unknown));
  EXPECT_FALSE(ItemsUtil::createItemData({.itemCode = 7}));
  // Subtracting the bound offset from INT_MIN would leave the range of int, so this code tests the
  // lookup's lower end.
  EXPECT_FALSE(ItemsUtil::createItemData({.itemCode = INT_MIN}));
}

TEST_F(Items, BindingFollowsTheExtrasAndThenTheCode) {
  const int bound = herb + 1000;
  // Only a number under "bind" overrides the code. The string "0", broken JSON and a JSON array
  // all leave the decision to the code, where herb + 1000 means bound.
  const std::tuple<int, const char*, bool> cases[] = {{herb, "", false},
                                                      {bound, "", true},
                                                      {bound, R"({"bind": 0})", false},
                                                      {herb, R"({"bind": 1})", true},
                                                      {bound, R"({"bind": "0"})", true},
                                                      {bound, "{not json", true},
                                                      {bound, "[0]", true}};
  for (const auto& [code, extras, expected] : cases)
    EXPECT_EQ(item(code, extras).isBind(), expected) << code << extras;

  ItemData prize(bound);
  // The override belongs to this object. Another item of the same code stays bound, and the code
  // itself does not change, so the prize is still not the same item as a plain herb.
  prize.setBindState(false);
  EXPECT_FALSE(prize.isBind());
  EXPECT_TRUE(ItemData(bound).isBind());
  EXPECT_EQ(prize.getCodeUnbind(), herb);
  EXPECT_FALSE(prize.isSameItem(ItemData(herb)));
}

TEST_F(Items, ComponentEquipmentTakesItsLookFromTheExtrasOrTheCode) {
  // je_ln counts from 0 and may be a string, so "1" means stage 2. The key joins code, colour,
  // stage and stars: 90000001_4_2_3.
  ItemData piece = item(saddle, R"({"je_ln": "1", "je_sln": 4, "je_sn": 3})");
  EXPECT_EQ(piece.getName(), "二阶鞍");
  EXPECT_EQ(piece.getName(true), "二阶鞍（三星）");
  EXPECT_EQ(piece.getPrimaryKey(), "90000001_4_2_3");
  EXPECT_EQ(piece.getStageInfo(), (StageInfo{.stage = 2, .star = 3}));

  // The stub makes stage 2 need a mount of stage 3, which is the number in the text.
  featureQueries<PetQueries>().getLightLevelCanEquip = [](int stage) { return stage + 1; };
  featureQueries<ComponentEquipQueries>().getComponentEquipName.answer("坐骑");
  EXPECT_EQ(piece.getUseLimit(), "需要3阶坐骑");

  // New data without extras must wipe the old look. The code then gives colour 3, stage 1 and no
  // stars, and a star count of 0 is left out of the name.
  piece.setData({.itemCode = saddle});
  EXPECT_EQ(piece.getPrimaryKey(), "90000001_3_1_0");
  EXPECT_EQ(piece.getName(true), "一阶鞍");
  // 90000001 + 750020 = 90750021, a code with a look of its own: colour 5, stage 8 and 2 stars
  // hold against the colour 1 in the extras.
  EXPECT_EQ(item(saddle + 750'020, R"({"je_sln": 1})").getPrimaryKey(), "90750021_5_8_2");
  // Adding 1 to this je_ln would overflow an int, so the stage falls back to 1. Colour 99 is
  // limited to 7, and 1e300 stars become 0.
  EXPECT_EQ(item(saddle, R"({"je_ln": 2147483647, "je_sln": 99, "je_sn": 1e300})").getPrimaryKey(),
            "90000001_7_1_0");
}

TEST_F(Items, OtherItemsKeepTheLookOfTheirRow) {
  // The je_ fields count for component equipment only, and strengthen shows on the equipment but
  // not on the rune.
  const std::string extras = R"({"je_sln": 1, "je_sn": 2, "strengthen": 6})";
  // The row says colour 4, and getColor() is one higher.
  EXPECT_EQ(item(equip(0), extras).getColor(), 5);
  EXPECT_EQ(item(equip(0), extras).getStageInfo(), (StageInfo{.stage = 2, .strengthen = 6}));
  EXPECT_EQ(item(rune, extras).getStageInfo(), (StageInfo{.stageLevel = 3}));
  EXPECT_EQ(item(herb, extras).getPrimaryKey(), "9001");
  EXPECT_EQ(item(herb).getUseLimit(), "使用等级：5");
  EXPECT_FALSE(item(herb).isCanDress());
  EXPECT_TRUE(item(gift).isCanDress());
}

TEST_F(Items, EachKindHasItsTooltipAndItsDressPosition) {
  using enum ToolTipType;
  // The columns are the code, the tooltip when comparing is allowed, the tooltip with
  // Compare::never and the dress position. Only the saddle and the feather differ between the two
  // tooltips. The petPieces row is in the mountCard group as well, and petPieces wins.
  const std::tuple<int, ToolTipType, ToolTipType, int> cases[] = {
      {equip(0), EQUIPMENT, EQUIPMENT, 7},
      {equip(4), ITEM, ITEM, 19},
      {equip(10), EQUIPMENT, EQUIPMENT, 8},
      {equip(12), FASHION, FASHION, 18},
      {equip(15), FASHION, FASHION, 15},
      {equip(20), ITEM, ITEM, 20},
      {weddingLock, ToolTipWeddingEquip, ToolTipWeddingEquip, 18},
      {petPieces, PET_PIECES, PET_PIECES, 31},
      {mountCard, ToolTipMountCard, ToolTipMountCard, 31},
      {saddle, COMPAREWITHCUR, ITEM, 31},
      {feather, COMPAREWITHCUR, ToolTipFashionEquip, 31},
      {title, ToolTipTitle, ToolTipTitle, 31},
      {drug, ToolTipUpgradeDrug, ToolTipUpgradeDrug, 31},
      {mount, ITEM, ITEM, 17},
      {magicSoul, ITEM, ITEM, 32}};
  for (const auto& [code, compared, alone, position] : cases) {
    EXPECT_EQ(item(code).getTipType(), compared) << code;
    EXPECT_EQ(item(code).getTipType(ItemData::Compare::never), alone) << code;
    EXPECT_EQ(item(code).toDressPos(), position) << code;
  }
  // A tooltip type given by hand beats the one from the row, but a clone does not inherit it.
  const ItemData forced({.itemCode = herb}, {.tipType = GEMSTONE});
  EXPECT_EQ(forced.getTipType(), GEMSTONE);
  EXPECT_EQ(forced.clone().getTipType(), ITEM);
}

TEST_F(Items, TimesCountFromTheCreation) {
  // Expected values come from this one reading, so the exact comparisons need the server time to
  // stand still during the test.
  const std::int64_t now = Cache::serverTimeCache().getServerTime();
  const std::int64_t midnight = now - Cache::serverTimeCache().todayTime();
  // The bag opens 3600 seconds after its creation, so 600 seconds later 3000 are left. A creation
  // time in the future can't make the wait longer than 3600.
  EXPECT_EQ(item(gift, "", now - 600).getOpenUseLeftTime(), 3000);
  EXPECT_EQ(item(gift, "", now + 100).getOpenUseLeftTime(), 3600);
  EXPECT_FALSE(item(gift, "", now - 600).isUseOneKey());
  EXPECT_TRUE(item(gift, "", now - 3600).isUseOneKey());
  EXPECT_FALSE(item(paidGift).isUseOneKey());

  constexpr std::int64_t day = 86400, threeOClock = 15 * 3600;
  // The three days count from the midnight before the creation. Candy made yesterday at three
  // o'clock in the afternoon ends at midnight - 1 day + 3 days, whatever the hour.
  EXPECT_EQ(item(candy, "", midnight - day + threeOClock).getItemLeftEffectTime(), midnight + 2 * day - now);
  EXPECT_TRUE(ItemsUtil::isTimeOutItem(item(candy, "", midnight - 3 * day + threeOClock)));
  // No creation time means no end, and a huge one must not overflow into the past.
  EXPECT_FALSE(ItemsUtil::isTimeOutItem(ItemData(candy)));
  EXPECT_FALSE(ItemsUtil::isTimeOutItem(item(candy, "", INT64_MAX)));
}

TEST_F(Items, RewardTextsAndGiftBagsFollowTheCareer) {
  using namespace FixedGiftBagConfig;
  using Rewards = std::vector<Reward>;
  EXPECT_EQ(parseRewards(""), Rewards{});
  // Dropped are the empty entry, the one with two fields, the type x, the negative amount and the
  // id too large for an int. Amounts are wider, so 5000000000 stays.
  EXPECT_EQ(parseRewards("3,9001,2##3,9001#x,1,1#3,9001,-1#3,99999999999,1#2,0,5000000000#"),
            (Rewards{{3, herb, 2}, {2, 0, 5'000'000'000}}));
  // The robe 9014 is for career 2, so career 1 loses it. With no career given, the gift bag yields
  // the same as for career 2.
  EXPECT_EQ(parseRewards("3,9014,1#3,9001,2", 1), (Rewards{{3, herb, 2}}));
  EXPECT_EQ(getItems(gift, 1), (Rewards{{3, herb, 2}}));
  EXPECT_EQ(getItems(gift, 2), (Rewards{{3, herb, 2}, {3, robe, 1}}));
  EXPECT_EQ(getItems(gift), getItems(gift, 2));
  EXPECT_EQ(getItems(herb), Rewards{});
}

TEST_F(Items, NoRowTakesTheCodeOfABoundItem) {
  for (const ItemRow& row : srditemReader::all()) {
    // A bound code is looked up as its unbound row. If some row had the id of another plus the
    // offset, it would be found instead and its name would differ.
    const ItemRow* bound = srditemReader::getItemConfig(row.id + ItemRow::BOUND_OFFSET);
    EXPECT_EQ(bound->name, row.name);
  }
}

TEST_F(Items, TheTableNamesOnlyGroupsThatExist) {
  for (const ItemRow& row : srditemReader::all())
    for (const std::string& group : row.groups)
      EXPECT_TRUE(ItemsUtil::findGroup(group)) << row.id << " " << group;
}
