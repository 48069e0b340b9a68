#include "ToolTipTest.h"
#include "app/gamebase/queries/MountQueries.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/gamebase/queries/PetSkillQueries.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/ToolTip/Mount/MountEvents.h"
#include "app/modules/ToolTip/Mount/MountTips.h"
#include "app/modules/ToolTip/Pet/PetTips.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "rules/Bag.h"
#include "rules/Properties.h"
#include "rules/Trade.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/item.h"

using testing::HasSubstr;
using testing::Not;
using MountTips = ToolTipTest;
using PetTips = ToolTipTest;

TEST_F(MountTips, AttributesStandInTheirOrderAndTheFirstOnTheRight) {
  enter();
  // The attributes arrive unordered and with a zero. The tooltip puts attack first, then life,
  // then the critical value, and leaves out hit. The total of 105 equals 3 + 100 + 2.
  featureQueries<MountQueries>().getIllusionAtr.answer(
      {attrOf("physicalCrit", 3), attrOf("hit", 0), attrOf("maxLife", 100), attrOf("physicalAttack", 2)});
  show(ToolTipType::ToolTipMountIllusion, MountLook{.swallowLevel = 3, .cardDesc = "虎", .stageLevel = 5});
  EXPECT_EQ(content(), "修为：105 外功攻击: 2 气血上限: 100 暴击值: 3 虎+3 坐骑升至5阶可得");

  // An active look drops the line about the stage that grants it, and without a swallow level no
  // plus sign follows the name.
  show(ToolTipType::ToolTipMountIllusion, MountLook{.cardDesc = "虎", .isActive = true});
  EXPECT_THAT(content(), testing::EndsWith("3 虎"));
}

TEST_F(MountTips, TheStateOfASoulSkillDecidesItsNextStepAndItsButton) {
  enter();
  note(EventType::MOUNT_SOUL_SET_SKILL_RES, [](const auto& use) { return std::to_string(use.skillId); });
  auto& soul = featureQueries<MountSoulQueries>();
  soul = MountSoulQueries::sample();
  using enum MountSoulQueries::SkillState;
  const struct {
    MountSoulQueries::SkillState state;
    const char *end, *buttons;
  } cases[] = {{SKILL_STATE_NONE, "两成。", ""},
               {SKILL_STATE_INACTIVE, "唤醒魂后可用", ""},
               {SKILL_STATE_ACTIVE, "追风魂升至3级后提升", ""},
               {SKILL_STATE_UNUSED, "追风魂升至3级后提升", "使用"}};
  for (const auto& [state, end, caption] : cases) {
    soul.getMountSoulSkillState.answer(state);
    show(ToolTipType::ToolTipMountSoulSkill, MountSoulQueries::SkillItem{7, 1, 2, "魂"});
    EXPECT_THAT(content(), testing::EndsWith(end));
    EXPECT_EQ(buttons(), caption);
  }
  tap("funNode/使用");
  EXPECT_EQ(heard(), "7");
  EXPECT_FALSE(isShown());
}

TEST_F(PetTips, OnlyAnActiveSkillHasACoolDown) {
  enter();
  featureQueries<PetSkillQueries>() = PetSkillQueries::sample();
  show(ToolTipType::PET_SKILL, PetSkill{1});
  EXPECT_EQ(head(), "狐火 主动技能 冷却：5s 技能效果 吐出一团狐火，灼伤一名对手。当前效果提高10%。");
  // For a passive skill the effect follows its kind directly, with no cool-down between them.
  show(ToolTipType::PET_SKILL, PetSkill{2});
  EXPECT_THAT(head(), HasSubstr("被动技能 技能效果"));
}

TEST_F(PetTips, PiecesShowWithoutAPetAndOnItsRingWithOne) {
  enter();
  const ItemData pieces = ToolTipSamples::item(ItemGroup::petPieces);
  show(pieces.getTipType(), pieces);
  EXPECT_FALSE(has("petRing"));
  EXPECT_THAT(content(), Not(HasSubstr("天赋技能")));

  featureQueries<PetQueries>().getPetInfo.answer(PetQueries::Pet{.lightCode = 2});
  show(pieces.getTipType(), pieces);
  EXPECT_TRUE(has("petRing"));
}

namespace {

class VipGift : public GameTest {
 protected:
  static constexpr int GIFT = 28213;  // worth 120 ingots, costs 60; three a day are free

  void open(int amount) {
    // The gift is given before the ingots because the window is opened with the guid of the first
    // stack.
    standin::give(role(), {standin::item(GIFT, amount), standin::ingots(100)});
    enterGame();
    ModuleManager::showView(UIMap::VIP_GIFT_VIEW, {},
                            std::to_string(standin::bagOf(role()).stacks[0].baseData.guid));
    wait();
  }
  std::string quantity() { return find<pv::Label>("quantity")->getString(); }
};

}  // namespace

TEST_F(VipGift, PricesFollowTheQuantityAndTheWindowFollowsTheBag) {
  open(5);
  // The quantity starts at 1, its lower bound, so minus is grey and a tap on it changes nothing.
  EXPECT_TRUE(find("minus_text")->isDiscolored());
  tap("minus_text");
  EXPECT_EQ(quantity(), "1");
  EXPECT_TRUE(has("免费"));
  // Six taps would lead to 7, but the quantity stops at the five in the bag.
  for (int i = 0; i < 6; ++i) tap("plus_text");
  EXPECT_EQ(quantity(), "5");
  EXPECT_TRUE(find("plus_text")->isDiscolored() && !find("minus_text")->isDiscolored());
  // Five gifts are worth 5 * 120 = 600. Three are free, so the price is 2 * 60 = 120.
  EXPECT_TRUE(has("600"));
  EXPECT_TRUE(has("120"));

  tap("开启");  // refused: the role has 100 ingots
  wait();
  EXPECT_EQ(quantity(), "5");
  EXPECT_FALSE(has("礼盒已开启"));

  // Four gifts cost 1 * 60, which the 100 ingots cover. One gift is left, so the quantity falls
  // back to 1, and with the free ones used up it costs 60.
  tap("minus_text");
  tap("开启");
  waitFor("贵宾0级今日还可免费开启0个");
  EXPECT_EQ(standin::bagOf(role()).count(GIFT), 1);
  EXPECT_EQ(quantity(), "1");
  EXPECT_TRUE(has("60"));
}

TEST_F(VipGift, ANewDayBringsItsFreeOnesToAnOpenWindow) {
  open(4);
  // Two taps make the quantity three, which uses up the day's free ones and leaves one gift to
  // keep the window open.
  tap("plus_text");
  tap("plus_text");
  tap("开启");
  waitFor("贵宾0级今日还可免费开启0个");
  skipTime(24 * 3600);
  waitFor("贵宾0级今日还可免费开启3个");
  EXPECT_TRUE(has("免费"));
}

TEST_F(VipGift, ThePriceShowsBeforeTheServerNamesTheFreeOnes) {
  // The number of free gifts never arrives, yet the window has to follow the quantity: two gifts
  // show 2 * 120 = 240.
  server().ignore<Proto::Game::IItemProxy::getVipGiftLeftTimes>();
  open(5);
  tap("plus_text");
  EXPECT_EQ(quantity(), "2");
  EXPECT_TRUE(has("240"));
}

TEST_F(VipGift, TheLastOneClosesTheWindow) {
  open(1);
  tap("开启");
  waitFor("礼盒已开启");
  EXPECT_FALSE(has("quantity"));
}

TEST_F(VipGift, TheWindowClosesWhenTheGiftExpires) {
  constexpr int timedGift = 9001;
  writeTable("items/test.json", R"([
    {"id": 9001, "name": "盒", "icon": 28213, "existTime": 86400, "groups": ["vipGift"]}])");
  enterGame();
  const ItemData gift = ToolTipSamples::item(timedGift);
  // Puts the gift straight into the client's bag, without the server.
  Cache::packCache().backPackCache.updatePack({.posIndex = 1, .playerItem = gift.getData()});
  // Three seconds of life remain. After the first wait of 2 the window is still there, and the
  // second wait passes the end.
  skipTime(gift.getItemLeftEffectTime() - 3);
  ModuleManager::showView(UIMap::VIP_GIFT_VIEW, {}, gift.getUid());
  wait(2);
  EXPECT_TRUE(has("quantity"));
  wait(2);
  EXPECT_FALSE(has("quantity"));
}

TEST_F(VipGift, AGiftThatIsNotInTheBagCannotBeOpened) {
  enterGame();
  // The bag holds no item with this uid. The window still opens, but with its button disabled, and
  // changing the quantity must do no harm.
  ModuleManager::showView(UIMap::VIP_GIFT_VIEW, {}, std::string("77"));
  wait();
  EXPECT_FALSE(find<pv::Widget>("开启")->isEnabled());
  tap("plus_text");
  EXPECT_TRUE(has("quantity"));
}
