/*
 * Follows an item from its table row through its tooltip to the event that its button sends. The
 * fixture writes two tables before enter(): ROWS for items whose texts and buttons differ, and
 * rows made from ROUTES, one for each place that "use" can lead to. An item shown as bare ItemData
 * gives the texts without buttons, while showInBag() wraps it in a cell, which brings them.
 * Feature queries are answered just where a test needs them, and several tests check what happens
 * when they are not.
 */
#include "ToolTipTest.h"
#include "app/gamebase/queries/ComponentEquipQueries.h"
#include "app/gamebase/queries/FashionQueries.h"
#include "app/gamebase/queries/MountQueries.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/gamebase/queries/SmeltQueries.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "app/modules/ToolTip/ToolTipItem.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

using namespace pv;

namespace {

// The names stand for ids in ROWS and count up by one, so a name put in the middle would shift
// those after it away from their rows.
enum Code { stone = 9001, cake, wine, ore, stale, lifeDrug, mountCard, petBook, mountDrug, petDrug };
enum MoreCode { pill = 9011, expPill, gift, lottery, lamp, marrow, saddle = 90'000'001, halo };

// Some rows differ in one field that matters: "stale" is "ore" with the group timeOutItem, and
// "pill" shares its type 11 with the gift and is told apart by its category. A gainDesc of "0"
// means that no source is shown.
constexpr const char* ROWS = R"([
  {"id": 9001, "name": "石", "desc": "硬", "gainDesc": "0", "canSell": true, "sellPrice": 7},
  {"id": 9002, "name": "糕", "useType": 4, "usageDesc": "吃", "gainDesc": "厨房"},
  {"id": 9003, "name": "酒", "useType": 1, "level": 30, "existTime": 172800, "gainDesc": "shop"},
  {"id": 9004, "name": "矿", "useType": 1, "mountExp": 5},
  {"id": 9005, "name": "馊", "useType": 1, "mountExp": 5, "groups": ["timeOutItem"]},
  {"id": 9006, "name": "参", "useType": 1, "category": 3, "groups": ["lifeDrug"], "canSell": true},
  {"id": 9007, "name": "符", "useType": 1, "effect": 7, "groups": ["mountCard"]},
  {"id": 9008, "name": "书", "useType": 1, "effect": 3, "mountExp": 5, "groups": ["petSkillBook"]},
  {"id": 9009, "name": "草", "useType": 1, "category": 3, "groups": ["mountDrug"]},
  {"id": 9010, "name": "骨", "useType": 4, "category": 3, "groups": ["petDrug"]},
  {"id": 9011, "name": "丸", "category": 3, "type": 11},
  {"id": 9012, "name": "散", "category": 3, "type": 3},
  {"id": 9013, "name": "盒", "useType": 4, "type": 11, "cdTime": 90000, "giftCost": 50, "gifts": [
    {"type": 1, "amount": 30}, {"type": 3, "id": 9001, "amount": 2}, {"type": 3, "id": 1, "amount": 9},
    {"type": 3, "id": 90240011, "amount": 1}]},
  {"id": 9014, "name": "袋", "type": 12, "gifts": [{"type": 5, "amount": 8}]},
  {"id": 9016, "name": "髓", "category": 3, "groups": ["mountDrug", "universalMedicine"]},
  {"id": 9015, "name": "灯", "effect": 1800, "groups": ["godShip"]},
  {"id": 90000001, "name": "鞍", "category": 14},
  {"id": 90000002, "name": "珠", "category": 15, "type": 2},
  {"id": 9105, "useType": 1, "groups": ["changeCareer"]},
  {"id": 9106, "useType": 1, "groups": ["guildBossFeedMaterial"]}
])";

/// What "use" sends for an item of these groups.
constexpr std::pair<const char*, const char*> ROUTES[] = {
    {"guildChip", "guild:, guild 1/0"},
    {"godHood", ""},
    {"mountUpgradeDrug", "fashion:mount"},
    {"mountCultivateDrug", "fashion:mount"},
    {"universalMedicine", "fashion:mount"},
    {"playerSkillBook", "player:, player 3"},
    {"hermeticSkillBook", "player:, player 4"},
    {R"(obsidian", "petPieces)", "pet:3, look 4"},
    {"pictureIdentify", ""},
    {"weddingRingUpgradeItem", "equipment:equipmentRing"},
    {"petLightMaterial", "pet:5"},
    {"petUpgradeMaterial", "pet:2"},
    {"obsidian", "equipment:#2"},
    {"equipEnchant", "equipment:#5"},
    {"promotionMaterial", "equipment:#4"},
    {"embedMaterial", "equipment:#6"},
    {"rootItem", "player 6"},
    {"fashionChip", "fashion:fashionHalo"},
    {"crossTreasureMap", "map"},
    {"strenStone", "equipment:"},
    {"equipRune", "equipment:#7"},
    {"fashionUpgradeMaterial", "fashion:wing"},
    {"buildPaper", "office"},
    {"mountSoulUpgradeDrug", "mount:mountSoul"},
    {"flower", "flower"},
    {"specialGift", "gift"},
    {"renameCard", "player_rename:0"},
    {"guildRenameCard", ""},
    {"fashionMindItem", ""}};
// The ids follow the order of ROUTES from here on, both when the rows are written and when they
// are used. They must stay clear of the ids in ROWS.
constexpr int FIRST_ROUTED = 9201;

// Puts a comma before each row but the first. The groups are pasted between quotes, so an entry
// that itself contains a quoted comma gives its item two groups, as with obsidian and petPieces.
std::string routedRows() {
  std::string rows;
  for (int id = FIRST_ROUTED; const auto& [groups, events] : ROUTES)
    rows += formatText(R"(%s{"id": %d, "useType": 1, "effect": 4, "groups": ["%s"]})",
                       rows.empty() ? "" : ",", id++, groups);
  return "[" + rows + "]";
}

// The constructor does the setup, so the tests start with the game entered and the common events
// noted. The tests add handlers for the rarer events themselves.
class ItemToolTip : public ToolTipTest {
 protected:
  ItemToolTip() {
    writeTable("items/test.json", ROWS);
    writeTable("items/routed.json", routedRows());
    enter();
    using namespace EventType;
    // The two numbers are the amount and how many extra values go along, so "use 1/0" is one item
    // with nothing added.
    note(PACK_ITEM_USE,
         [](const auto& use) { return formatText("use %d/%d", use.amount, use.values.size()); });
    note(PLAYER_OPEN_VIEW, [](const auto& open) { return formatText("player %d", open.index); });
    note(PET_SELECT_ILLUSION, [](const auto& pet) { return formatText("look %d", pet.illusion); });
    note(PET_UPGRADE_COLOR_SKILL, [](const auto& pet) { return formatText("skill %d", pet.skillIndex); });
    note(PET_LIGHT_SWALLOW, [](const auto& pet) { return formatText("swallow %d", pet.type); });
    note(PET_DRESS_EQUIP, [](const auto&) { return "dress"; });
  }

  // This hides the base class's show(), so a test that wants another type of tooltip has to call
  // ToolTipTest::show by its full name.
  void show(const std::any& source) { ToolTipTest::show(ToolTipType::ITEM, source); }
  void showInBag(int code, int amount = 1) { show(ToolTipSamples::cell(ToolTipSamples::item(code, amount))); }
};

}  // namespace

// The mount answers reach the items of the group mountDrug, such as the marrow with its 0/5, while
// the pill keeps empty counts. The gift has four entries in its row, but the one with id 1 is
// missing from the expected list.
TEST_F(ItemToolTip, EachVariantHasItsBlocks) {
  featureQueries<MountQueries>().getDrugInfo.answer(
      {.power = 60, .todayCanUseNum = 5, .value = {{"气血", 9}}});
  featureQueries<ComponentEquipQueries>().getTipsDataPorvider.answer(
      {.power = 70, .base = {{"防", "8"}}, .extra = {{{"暴", "2"}}}, .isRecommendation = true});
  const std::pair<ItemData, const char*> cases[] = {
      {ItemData(stone), "说明 硬 估价: 7"},
      {ItemData(cake), "用途 吃 获取途径 厨房"},
      {ItemData(pill), "0 服用须知 今日可用: 累计服用: 服用后提升"},
      {ItemData(marrow), "60 服用须知 今日可用: 0/5 累计服用: 0 服用后提升 气血 +9"},
      {ItemData(expPill), ""},
      {ItemData(mountDrug), "服用须知 今日可服用: 5 已经服用: 0 服用后提升 气血 +9 每颗草增加60修为"},
      {ItemData(gift), "打开后获得 经验 x30 石 x2 三阶鞍（一星） x1"},
      {ItemData(lottery), "随机获得其一 绑定元宝 x8"},
      {ItemData(lamp), "1800"},
      {ToolTipSamples::item(saddle, 1, R"({"je_sln": 5})"), "70 基础属性 防 8 随机附加2条属性 [推荐]暴 2"},
  };
  for (const auto& [item, texts] : cases) {
    show(item);
    EXPECT_EQ(content(), texts) << item.getName();
    EXPECT_EQ(buttons(), "");
  }
  show(ItemData(pill));
  EXPECT_TRUE(has("丹药"));  // its type has the number of a gift bag's
}

// The gift's cdTime of 90000 seconds is 25 hours, so 24:59:58 is reached after two seconds.
TEST_F(ItemToolTip, TimesRunDown) {
  showInBag(gift);
  waitFor("24:59:58后可开启", 2);
  showInBag(wine);
  waitFor("1天15:59:55", 6);
}

// The source "shop" becomes a link that opens the shop. Following it closes the tooltip but leaves
// the player window open.
TEST_F(ItemToolTip, ASourceOpensItsViewAboveTheWindowThatIsOpen) {
  ModuleManager::open(ModuleType::PLAYER);
  wait();
  showInBag(wine);
  tap("jump_shop");
  wait();
  EXPECT_TRUE(has("杂货铺") && !isShown());
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::PLAYER));
}

TEST_F(ItemToolTip, WhatNoFeatureCountsStaysEmpty) {
  constexpr int marrowPill = 28201, knife = 21001;
  show(ItemData(marrowPill));
  EXPECT_THAT(content(), testing::HasSubstr("今日可用: 累计服用: 服用后提升 "));
  ToolTipTest::show(ToolTipType::EQUIPMENT, ItemData(knife));
  EXPECT_TRUE(has("符文属性") && has("未镶嵌[6]"));
  // Hidden first, so that the check below is about the number 7 and not about the equipment
  // tooltip before it. Data of a type that the tooltip cannot read opens nothing.
  ToolTipManager::hide();
  ToolTipTest::show(ToolTipType::SIMPLE, 7);
  EXPECT_FALSE(isShown());
}

// Each item is shown below and at the level for smelting, while canSmeltByCode stays true
// throughout. Smelting joins "use" for the ore, replaces it for the pet book, and is not offered
// for the stone, the cake or the drug. An amount of 0 leaves no button, and an amount of 2 adds
// "use all".
TEST_F(ItemToolTip, ButtonsFollowTheItem) {
  const struct {
    int code, amount;
    const char *plain, *withSmelting;
  } cases[] = {
      {stone, 1, "出售", "出售"},    {stone, 0, "", ""},
      {cake, 1, "使用", "使用"},     {cake, 2, "使用 全部使用", "使用 全部使用"},
      {ore, 1, "使用", "使用 熔炼"}, {stale, 1, "", "熔炼"},
      {petBook, 1, "使用", "熔炼"},  {lifeDrug, 1, "使用 药品设置 出售", "使用 药品设置 出售"},
      {saddle, 1, "", "熔炼"},
  };
  featureQueries<SmeltQueries>().canSmeltByCode.answer(true);
  for (const auto& [code, amount, plain, withSmelting] : cases) {
    for (const bool smelting : {false, true}) {
      featureQueries<SmeltQueries>().reachSmeltLevel.answer(smelting);
      showInBag(code, amount);
      EXPECT_EQ(buttons(), smelting ? withSmelting : plain) << code;
    }
  }
  // The card's effect, 7, is the mount code that is asked about. An activated mount leaves a
  // button that says so, even though the smelting level is still reached from the last round.
  featureQueries<MountQueries>().hasActivedByMountCode = [](int code) { return code == 7; };
  showInBag(mountCard);
  EXPECT_EQ(buttons(), "已激活");
}

TEST_F(ItemToolTip, ButtonsFollowTheCell) {
  // This cell has no cellType yet, so its own extra button is the only one. As part of the bag it
  // gets the use buttons after that one, and isDisplayUseBtn takes away both kinds.
  const auto cell = newItemCell({.x = 100, .y = 900, .item = {cake, 2}, .exBtn = {{.text = "寄存"}}});
  LayerManager::add2WindowLayer(cell);
  run(0.4);
  tap(Point{100, 900});
  EXPECT_EQ(buttons(), "寄存");
  cell->getData()->exData.cellType = ItemCellType::PLAYER_BACK_PACK;
  show(cell);
  EXPECT_EQ(buttons(), "寄存 使用 全部使用");
  cell->getData()->isDisplayUseBtn = false;
  show(cell);
  EXPECT_EQ(buttons(), "");

  // In a feeding panel the mount's appetite counts, not the amount, and the panel knows the drug.
  const FeedingPanel panel{.getDrugInfo = [](const ItemData&) { return DrugInfo{.todayCanUseNum = 77}; }};
  for (const int appetite : {0, 1}) {
    featureQueries<MountQueries>().getDrugCanUseNum.answer(appetite);
    // Amount and appetite are set against each other: one drug with no appetite gives no button,
    // and no drug with an appetite of 1 gives "use". The 77 can come only from the panel's own
    // function.
    show(ToolTipSamples::cell(ItemData(mountDrug, 1 - appetite),
                              {.cellType = ItemCellType::MOUNT_EQUIP_PANEL,
                               .feedingPanel = std::make_shared<FeedingPanel>(panel)}));
    EXPECT_EQ(buttons(), appetite ? "使用" : "");
    EXPECT_TRUE(has("77"));
  }
}

// Seven are in the bag, yet "use" takes one. An empty string means that the tap closes the tooltip
// without a noted event.
TEST_F(ItemToolTip, UsingLeadsToWhereTheItemIsConsumed) {
  using namespace EventType;
  note(GUILD_LAYER_JUMP, [](const auto& jump) { return formatText("guild %d/%d", jump.page, jump.subPage); });
  note(TREASURE_USE_MAP_EVENT, [](const auto&) { return "map"; });
  note(MANOR_OPEN_INNER_MODULE_EVENT,
       [](const auto& open) { return open.type == ManorType::MANOR_OFFICE ? "office" : "?"; });
  note(FLOWER_OPEN_GIVE_EVENT, [](const auto&) { return "flower"; });
  note(GIFT_OPEN_EVENT, [](const auto&) { return "gift"; });
  featureQueries<FashionQueries>().getFashionTypeKeyByMaterial.answer("wing");
  std::vector<std::pair<int, const char*>> cases = {{cake, "use 1/0"}, {mountCard, ""}, {petBook, "skill 2"}};
  for (int id = FIRST_ROUTED; const auto& [groups, events] : ROUTES) cases.emplace_back(id++, events);
  for (const auto& [code, events] : cases) {
    showInBag(code, 7);
    tap("使用");
    EXPECT_EQ(heard(), events) << code;
    EXPECT_FALSE(isShown());
    // Some routes open the player window, which would otherwise still be open when the next case
    // starts.
    ModuleManager::close(ModuleType::PLAYER);
  }
  // With the skill learned, the book is no longer sent to the skill upgrade but used like any
  // other item.
  featureQueries<PetQueries>().hasLearnSkill.answer(true);
  showInBag(petBook);
  tap("使用");
  EXPECT_EQ(heard(), "use 1/0");
}

// The button is there although the condition is not met. The tap answers with a message and must
// send nothing.
TEST_F(ItemToolTip, UsingTellsWhatIsMissing) {
  const std::pair<int, const char*> cases[] = {{wine, "达到30级才能使用"},
                                               {petDrug, "还没有可以喂养的宠物"},
                                               {9105, "达到50级才能转投别派"},
                                               {9106, "你还没有加入帮会"}};
  for (const auto& [code, message] : cases) {
    showInBag(code);
    tap("使用");
    waitFor(message);
    EXPECT_EQ(heard(), "");
  }
}

TEST_F(ItemToolTip, AGiftWithAPriceAsksFirst) {
  for (const char* answer : {"取消", "确定"}) {
    showInBag(gift, 3);
    tap("全部使用");
    // The giftCost of 50 counts for each gift, so three cost 150.
    waitFor("一共要花费150元宝，现在打开吗？");
    wait();
    // In the second round this also proves that cancelling the first question sent nothing.
    EXPECT_EQ(heard(), "");
    tap(answer);
    wait();
  }
  EXPECT_EQ(heard(), "use 3/0");
}

TEST_F(ItemToolTip, APetLightPieceIsWornIfItIsBetterAndSwallowedIfNot) {
  PetQueries& pets = featureQueries<PetQueries>();
  // Without an answer from the pet queries the piece does not count as better, so it is swallowed,
  // with the type 2 of its row.
  showInBag(halo);
  tap("附魔");
  EXPECT_EQ(heard(), "swallow 2");

  pets.isHaloEquipHigher.answer(true);
  // A better piece can be worn only when the pet light is open. Until then the button tells the
  // level, 60, and sends nothing.
  for (const bool isOpen : {false, true}) {
    pets.isPetLightOpen.answer({.isOpen = isOpen, .level = 60});
    showInBag(halo);
    tap("装备");
    waitFor("宠物灵光在60级开启");
    EXPECT_EQ(heard(), isOpen ? "dress" : "");
  }
}

TEST_F(ItemToolTip, UseAllFeedsThePetEveryUnitInTheBag) {
  constexpr int bone = 28205;
  featureQueries<PetQueries>().getPetInfo.answer(PetQueries::Pet{.uid = "7"});
  // Bound and unbound units have different ids but are fed together: 3 + 5 make the 8 in the
  // event, although the cell shows just 3. The one extra value is what sets feeding apart from
  // plain use.
  standin::give(role(), {standin::item(bone, 3), standin::item(bone + ItemRow::BOUND_OFFSET, 5)});
  wait();
  showInBag(bone, 3);
  tap("全部使用");
  EXPECT_EQ(heard(), "use 8/1");
}

TEST_F(ItemToolTip, ATitleThatThePlayerHasIsUpgradedInsteadOfUsed) {
  constexpr int token = 28121;
  note(EventType::TITLE_UPGRADE, [](const auto& title) { return formatText("title %d", title.titleCode); });
  showInBag(token);
  EXPECT_EQ(buttons(), "使用");
  // Gives the role title 2. From then on the same token offers the upgrade, and the event names
  // the title instead of the item.
  standin::give(role(), {{Define::number(Define::EAwardType::qatTitle), 2, 1}});
  wait();
  showInBag(token);
  tap("升级");
  EXPECT_EQ(heard(), "title 2");
}

TEST_F(ItemToolTip, ADevelopersBuildCanDeleteATappedItem) {
  constexpr int iron = 28151;
  standin::give(role(), {standin::item(iron, 3)});
  wait();
  // Taken from the role's real bag, so that the deletion has a stack to remove.
  const ItemData stack = ItemsUtil::toItemData(standin::bagOf(role()).stacks.back());
  LayerManager::add2WindowLayer(newItemCell({.x = 100, .y = 900, .item = stack}));
  // The release round runs first, so the loop ends with the delete button on the screen for the
  // tap that follows. hide() clears the tooltip of the round before, so that buttons() reads the
  // new one.
  for (const bool isRelease : {true, false}) {
    settings().HIDE_TEST = isRelease;
    ToolTipManager::hide();
    run(0.4);
    tap(Point{100, 900});
    wait();
    EXPECT_EQ(buttons(), isRelease ? "" : "移除");
  }
  tap("移除");
  wait();
  // The whole stack of three is gone, not a single unit.
  EXPECT_EQ(standin::bagOf(role()).count(iron), 0);
}
