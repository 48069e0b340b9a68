/*
 * Checks the tooltips that deal with other players: the friend menu, the lovers' heart, the
 * wedding ring and the couples' ranking. What they show depends on the marriage queries and on the
 * friend and pack caches, so a test fills these after enter() and before it shows the tooltip.
 * Taps are judged by the events they send, which note() writes down and heard() hands over, and by
 * whether the tooltip has closed.
 */
#include <gmock/gmock.h>

#include "ToolTipTest.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/Social/MarryTips.h"
#include "app/modules/ToolTip/Social/ToolTipFriend.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "schema/remote/gamemsg.h"

using namespace pv;
using enum MenuTipType;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// showFriend() and befriend() share the id 77, so a befriended player is the one whose menu opens.
// Without befriend() that player is a stranger, for whom removing and proposing do nothing.
class SocialTips : public ToolTipTest {
 protected:
  void showFriend(std::set<MenuTipType> buttons) {
    show(ToolTipType::ToolTipFriend,
         FriendTip{{.entityId = {.id = 77}, .name = "石头", .level = 38}, std::move(buttons)});
  }
  static MarryQueries& marry() { return featureQueries<MarryQueries>(); }
  static void befriend(const std::string& name) {
    Cache::firendSystemCache().addFirendInfo({.actorId = 77, .name = name});
  }
};

}  // namespace

// The menu's order does not follow the order in which the buttons are asked for. SEND_EMAIL gets
// no button here, and once isMarry answers true none of the five types asked for gets one, which
// leaves an empty frame of 135 by 8.
TEST_F(SocialTips, TheFriendMenuHasItsButtonsInAFixedOrder) {
  enter();
  showFriend({MARRY_PROPOSE, REMOVE_FRIEND, GOTO_MANOR, MAKE_TEAM, SEND_EMAIL, CHECK_INFO});
  EXPECT_EQ(content(), "查看 拜访山庄 邀请组队 删除好友 求婚");

  marry().isMarry.answer(true);
  showFriend({MARRY_PROPOSE, SEND_EMAIL, MAKE_FRIEND, DEFRIEND, GUILD_INVITE});
  EXPECT_EQ(find("choices")->getContentSize(), (Size{135, 8}));
}

TEST_F(SocialTips, EachButtonOfTheFriendMenuActsAndClosesIt) {
  enter();
  using namespace EventType;
  note(LOOK_INFO_OPEN_MODULE_EVENT,
       [](const auto& look) { return formatText("look %s %s", look.entityId.id, look.level); });
  note(PUBLIC_CLOSE_MODULE,
       [](const auto& close) { return formatText("close %s", moduleName(close.moduleType)); });
  note(OPEN_PRIVATE_CHATVIEW, [](const auto& chat) { return "chat " + chat.miniPlayer->name; });
  note(FLOWER_OPEN_GIVE_EVENT, [](const auto& give) { return "roses " + give.miniPlayer.value().name; });
  note(MANOR_OTHER_OPEN_MANOR_EVENT,
       [](const auto& visit) { return formatText("visit %s", visit.playerId); });
  note(TEAM_INVITE_PLAYER_EVENT, [](const auto& team) { return formatText("invite %s", team.entityId.id); });
  note(TEAM_APPLY_TEAM_EVENT, [](const auto& team) { return formatText("apply %s", team.entityId.id); });
  note(MARRY_PROPOSE_OPEN, [](const auto& proposal) { return "propose " + proposal.miniPlayer.name; });
  // With one type in the menu, content() is just that button's label and can be tapped as it is.
  // heard() returns the events of this tap alone, so the cases below do not add up.
  const auto choose = [&](MenuTipType type) {
    showFriend({type});
    tap(content());
    EXPECT_FALSE(isShown());
    return heard();
  };

  EXPECT_EQ(choose(CHECK_INFO), "look 77 38");
  // The module has to close before the chat opens, and the order of the two events is part of the
  // expectation.
  EXPECT_EQ(choose(PRIVATE_CHAT), "close addfirend, chat 石头");
  EXPECT_EQ(choose(SEND_FLOWER), "roses 石头");
  EXPECT_EQ(choose(GOTO_MANOR), "visit 77");
  EXPECT_EQ(choose(MAKE_TEAM), "invite 77");
  EXPECT_EQ(choose(APPLY_TEAM), "apply 77");
  EXPECT_EQ(choose(MARRY_PROPOSE), "");
  // The same button sent nothing for a stranger. For a friend it opens the marry module first and
  // then proposes.
  befriend("石头");
  EXPECT_EQ(choose(MARRY_PROPOSE), "marry:1, propose 石头");
}

TEST_F(SocialTips, RemovingAFriendAsksFirstAndShowsTheNameLiterally) {
  enter();
  note(EventType::DELETE_FIREND, [](const auto& removal) { return std::to_string(removal.actorId); });
  // The name holds a markup tag, and the question must show it as plain characters instead of
  // reading it as bold.
  const std::string question = "确定不再与<b>石头做好友吗？攒下的情谊也会清零。";
  const auto remove = [&] {
    showFriend({REMOVE_FRIEND});
    tap("删除好友");
    wait();
  };
  remove();
  EXPECT_FALSE(has("yes")) << "a stranger";

  befriend("<b>石头");
  // Only "yes" sends the removal. The "no" round comes first, so the friend is still there to be
  // asked about again.
  for (const auto& [answer, removed] : {std::pair{"no", ""}, {"yes", "77"}}) {
    remove();
    EXPECT_TRUE(has(question));
    tap(answer);
    wait();
    EXPECT_EQ(heard(), removed);
  }
}

TEST_F(SocialTips, TheLoversHeartListsWhatALevelAdds) {
  enter();
  marry().isMaxLevel = [](int level) { return level == 10; };
  // Life is listed first although it is answered last, and the attack of 0 is left out. At level
  // 10, the highest, the same answer is not shown at all.
  marry().getSingleAttrByLevel.answer({{16, 7}, {15, 0}, {9, 100}});
  show(ToolTipType::ToolTipLoverHeart, LoverHeartTip{9});
  EXPECT_EQ(content(), "可以提升 气血上限: 100 外功防御: 7");
  show(ToolTipType::ToolTipLoverHeart, LoverHeartTip{10});
  EXPECT_EQ(content(), "已经升到最高等级");
}

TEST_F(SocialTips, AWeddingRingShowsTheBonusOfItsLevelAndStars) {
  enter();
  // The product tells which level and star were asked for. A ring without data counts as level 1
  // with 0 stars, so its bonus is 0 and no star line appears; level 2 with 3 stars gives 6.
  marry().getMarryRingAttrByLevelStar = [](int level, int star) {
    return std::vector<AttrValue>{{15, level * star}};
  };
  show(ToolTipType::ToolTipWeddingEquip, ToolTipSamples::item(ItemGroup::weddingItem));
  EXPECT_THAT(head(), StartsWith("同心戒  (1阶0星)"));
  EXPECT_THAT(content(), StartsWith("基础属性      气血上限  520      外功攻击  52 说明"));
  EXPECT_EQ(buttons(), "");

  show(ToolTipType::ToolTipWeddingEquip,
       ToolTipSamples::item(ItemGroup::weddingItem, 1, R"({"me_level": 2, "me_star": 3})"));
  EXPECT_THAT(head(), StartsWith("同心戒  (2阶3星)"));
  EXPECT_THAT(content(), HasSubstr("520      外功攻击  52 星级+6 说明"));
}

TEST_F(SocialTips, AWeddingRingIsWornRecycledOrRaised) {
  constexpr int betterRing = 28299;
  writeTable("items/test.json", R"([
    {"id": 28299, "name": "金戒", "icon": 28212, "color": 6, "category": 0, "type": 12, "groups": ["weddingItem"]}])");
  enter();
  note(EventType::PACK_ITEM_DRESS, [](const auto& dress) { return "wear " + dress.itemData.getName(); });
  note(EventType::PACK_ITEM_RECYCLE, [](const auto& recycle) { return "recycle " + recycle.uid; });
  ItemData ring = ToolTipSamples::item(ItemGroup::weddingItem);
  // The ring is captured by reference, so the assignment further down changes what later presses
  // show. Tapping buttons() works while the tooltip has a single button, whose label is then the
  // whole string.
  const auto press = [&](ItemCellType place) {
    const auto cell = ToolTipSamples::cell(ring, {.cellType = place});
    show(cell->getTipType().value(), cell);
    tap(buttons());
    return heard();
  };
  EXPECT_EQ(press(ItemCellType::PLAYER_BACK_PACK), "wear 同心戒");
  EXPECT_EQ(press(ItemCellType::PLAYER_ROLE_PACK), "equipment:equipmentRing");

  // Once a ring is worn, an equal one in the bag is recycled instead of put on. The better ring
  // below is offered for wearing again.
  Cache::packCache().rolePackCache.updatePack(
      {.fromPosType = PackPos::ROLE, .posIndex = 1, .playerItem = ring.getData()});
  EXPECT_EQ(press(ItemCellType::PLAYER_BACK_PACK), "recycle 0");

  ring = ToolTipSamples::item(betterRing);
  EXPECT_EQ(press(ItemCellType::PLAYER_BACK_PACK), "wear 金戒");
}

TEST_F(SocialTips, TheFastestCoupleLeadsTheRanking) {
  enter();
  using Ranking = Proto::Game::SSMarryCopyToplistInfoEx;
  show(ToolTipType::ToolTipDateCopyRank, Ranking{});
  EXPECT_EQ(content(), "名次 侠侣 用时");

  // Rows are sorted by time, not by the number they come with: the couple numbered 2 took 200
  // seconds and ends up fourth. The first three places have no number in the text, and 80 seconds
  // reads 1分20秒.
  show(ToolTipType::ToolTipDateCopyRank,
       Ranking{{{1, "甲", "子", 95}, {2, "乙", "丑", 200}, {3, "丙", "寅", 80}, {4, "丁", "卯", 99}}});
  EXPECT_EQ(content(), "名次 侠侣 用时 丙 寅 1分20秒 甲 子 1分35秒 丁 卯 1分39秒 4 乙 丑 3分20秒");
}

using SocialTipsScreens = SocialTips;

// The alias gives this test a suite name of its own on the same fixture, so it can be filtered
// apart from the others.
TEST_F(SocialTipsScreens, AWornRingHasItsSeal) {
  enter();
  const ItemData ring = ToolTipSamples::item(ItemGroup::weddingItem);
  Cache::packCache().rolePackCache.updatePack(
      {.fromPosType = PackPos::ROLE, .posIndex = 1, .playerItem = ring.getData()});
  show(ToolTipType::ToolTipWeddingEquip, ring);
  EXPECT_TRUE(has("wornMark"));
  shoot("tooltips/SocialTips_已戴婚戒");
}
