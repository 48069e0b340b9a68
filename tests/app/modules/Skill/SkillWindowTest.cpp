/*
 * Plays the skill window through simulated touches and checks both what the screen shows and which
 * messages the server received. The fixture turns skill names and slot numbers into screen points,
 * so a test reads as drags between a list and six slots. A typical test prepares the role, enters
 * the game, opens the window, acts, and compares the recorded requests, which pile up over the
 * whole test. The later groups reach the practice view, the book window, the tutor's window and
 * the screenshots through the same fixture.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/pvui/public/SkillPracticeView.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Skill/SkillEvents.h"
#include "engine/scene/Touch.h"
#include "rules/Skills.h"
#include "schema/binary/bag.h"
#include "schema/binary/skill.h"

using namespace EventType;
using namespace Protos;
using namespace standin;
using EventDispatcher::dispatchEvent;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

constexpr int BLADE = 35002, SWORD = 35003, FIST = 35004, STAFF = 35005, DARTS = 35006, INNER = 35007,
              LIGHT = 35008;
constexpr int BOOK = 28111, PAGE = 28112, TUTOR = 603, ELDER = 601;

class SkillWindow : public GameTest {
 protected:
  // The first button is pressed only while the cache flag is unset, so a test can call this again
  // after it has closed the window.
  void open() {
    if (!Cache::skillCache().gethideBool()) press("btn_pack");
    press("pake_btn_4");
  }
  void openAsDemo() {
    enterGame(demoRole());
    open();
  }
  // Sets the total rather than adding to it, and settles so that the next step of a test already
  // works with the new points.
  void setLilian(std::int64_t points) {
    setProperty(role(), Define::PropActor::P_LILIAN, points);
    settle();
  }

  // Climbs from the label with the skill's name to the row that holds it and down to the row's
  // icon, so the row must be in the list at the time of the call.
  pv::Point listed(const std::string& name) const { return middleOf("list/" + name + "/../icon"); }
  // Numbers count from 1 as in the node names, while the messages count from 0: a drop on slot(2)
  // is sent as slotId 1.
  pv::Point slot(int number) const { return middleOf("slot_" + std::to_string(number)) + pv::Point{0, 20}; }
  void move(pv::Point from, pv::Point to) {
    drag(from, to);
    wait(0.1);
  }
  /// Leaves the finger down.
  void hold(pv::Point from, pv::Point to) {
    pv::TouchDispatch::down(0, from);
    pv::TouchDispatch::move(0, to);
    wait(0.1);
  }
  // Walks the slots in ascending order, so the result can be compared directly with an ordered
  // list such as {1, 2, 3, 4}.
  std::vector<int> litSlots() const {
    std::vector<int> lit;
    for (int number = 1; number <= 6; ++number)
      if (has("slot_" + std::to_string(number) + "/highlight")) lit.push_back(number);
    return lit;
  }
  // The number of names found so far gives the next row: with two names collected it looks for
  // row_3. The first missing row ends the search, so an empty list yields an empty vector.
  std::vector<std::string> names() const {
    std::vector<std::string> all;
    while (has("list/row_" + std::to_string(all.size() + 1)))
      all.push_back(find("list/row_" + std::to_string(all.size() + 1) + "/name")->caption());
    return all;
  }
  // Holds what has arrived since the start of the test. A later check therefore counts the earlier
  // loads too, and an unchanged size proves that a drag sent nothing.
  std::vector<ClientSkillLoaded> loads() { return server().received.all<ClientSkillLoaded>(); }
};

using SkillPractice = SkillWindow;
using SkillBooks = SkillWindow;
using SkillTutor = SkillWindow;
using SkillScreens = SkillWindow;

}  // namespace

// Two drops that must send nothing come first, one on a slot of the wrong kind and one outside the
// slots. Only then does the valid drop follow, so the single recorded load can belong to no other
// drag.
TEST_F(SkillWindow, ASkillIsDraggedIntoASlotOfItsKind) {
  openAsDemo();
  move(listed("推磨拳"), slot(5));
  waitFor("放不进这一栏：发亮的才合适，基础武学进轻功栏");
  move(listed("推磨拳"), middleOf("power"));
  EXPECT_THAT(loads(), IsEmpty());
  EXPECT_THAT(litSlots(), IsEmpty());

  move(listed("推磨拳"), slot(2));
  EXPECT_THAT(loads(), ElementsAre(ClientSkillLoaded{.skillId = FIST, .columnId = 0, .slotId = 1}));
  EXPECT_TRUE(has("slot_2/推磨拳") && has("slot_2/LV.15"));
  EXPECT_TRUE(has("list/推磨拳/../equipped"));
  EXPECT_FALSE(has("list/拨浪棍/../equipped") || has("practice") || has("dragged"));

  // The skill already sits in slot 2, so this drag from the list sends no second load and opens
  // the practice view instead.
  move(listed("推磨拳"), slot(4));  // a mounted skill stays in the list
  EXPECT_THAT(loads(), SizeIs(1));
  EXPECT_TRUE(has("practice"));
}

// A swap is two loads, one for each skill: DARTS goes from slot 3 to slotId 0, and BLADE, which it
// displaces, goes to slotId 2.
TEST_F(SkillWindow, MountedSkillsAreSwappedAndDraggedOut) {
  openAsDemo();
  move(slot(3), slot(1));
  EXPECT_THAT(loads(), ElementsAre(ClientSkillLoaded{DARTS, 0, 0}, ClientSkillLoaded{BLADE, 0, 2}));
  EXPECT_TRUE(has("slot_1/飞蓑") && has("slot_3/劈柴刀"));
  // Neither a swap with a slot of another kind nor a drop 30 points lower within the same slot may
  // send anything, so the count stays at the two loads of the swap.
  move(slot(1), slot(6));
  move(slot(1), slot(1) + pv::Point{0, -30});
  EXPECT_THAT(loads(), SizeIs(2));

  // A drop outside the slots unmounts. STAFF leaves slot 2, which the message calls slotId 1, and
  // mountedSkills() then reports 0 at that place.
  move(slot(2), middleOf("sort"));
  EXPECT_THAT(server().received.all<ClientSkillUnload>(), ElementsAre(ClientSkillUnload{STAFF, 0, 1}));
  EXPECT_TRUE(has("slot_2/招式二"));
  EXPECT_FALSE(has("list/拨浪棍/../equipped"));
  EXPECT_THAT(mountedSkills(role()), ElementsAre(DARTS, 0, BLADE, 0, INNER, LIGHT));

  // Slot 2 is empty by now. Unlike the refused drag from the list in the test above, this one does
  // send a load, and the hint still appears.
  move(slot(5), slot(2));
  waitFor("这门武学不能放在此处");
  EXPECT_EQ(loads().back(), (ClientSkillLoaded{INNER, 0, 1}));
  EXPECT_THAT(litSlots(), IsEmpty());
}

TEST_F(SkillWindow, ADragLightsItsSlotsAndEndsWhenItIsInterrupted) {
  openAsDemo();
  press("第二套");
  const std::pair<const char*, std::vector<int>> cases[] = {
      {"破浪", {1, 2, 3, 4}}, {"沉舟功", {5}}, {"踏苇步", {6}}};
  for (const auto& [name, lit] : cases) {
    hold(listed(name), middleOf("power"));
    EXPECT_EQ(litSlots(), lit) << name;
    pv::TouchDispatch::cancelAll();
    EXPECT_THAT(litSlots(), IsEmpty());
  }
  // Runs once for a drag that began in the list and once for one that began in a slot. A change to
  // the role's skills in mid-drag must remove the dragged picture, and the later release must then
  // load nothing.
  for (const pv::Point from : {listed("破浪"), slot(1)}) {
    hold(from, slot(3));
    setSkill(role(), FIST, 16);
    wait(0.1);
    EXPECT_FALSE(has("dragged"));
    pv::TouchDispatch::up(0, slot(3));
  }
  // Worked out while the window is open, because the slot cannot be looked up once the module has
  // closed and the finger still has to be lifted there.
  const pv::Point target = slot(3);
  hold(listed("破浪"), target);
  ModuleManager::close(ModuleType::SKILL);  // as a fight does
  pv::TouchDispatch::up(0, target);
  wait();
  EXPECT_THAT(loads(), IsEmpty());
}

// The second column sends columnId 1. Closing and reopening goes back to the first, which the last
// load confirms with columnId 0.
TEST_F(SkillWindow, EachColumnHasItsOwnSlotsAndTheFirstIsShownAtOpening) {
  openAsDemo();
  press("第二套");
  EXPECT_TRUE(has("slot_1/推磨拳") && has("list/推磨拳/../equipped"));
  EXPECT_FALSE(has("list/劈柴刀/../equipped"));
  move(listed("破浪"), slot(4));
  EXPECT_EQ(loads().back().columnId, 1);

  press("skillWindow/close");
  open();
  EXPECT_TRUE(has("slot_1/劈柴刀"));
  move(listed("调息"), slot(6));
  EXPECT_EQ(loads().back(), (ClientSkillLoaded{.skillId = 1, .columnId = 0, .slotId = 5}));
}

TEST_F(SkillWindow, OnASlowLineNothingIsDraggedThatTheSlotsDoNotShow) {
  openAsDemo();
  // The function ignores which message it is given, so each answer is held back by the same 1.
  // That leaves a gap in which the slots still show the old state.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  tap("第二套");
  // The second column has been asked for but not yet shown. Drags would act on slots that are
  // about to change, so none of the three may send a request.
  move(slot(3), slot(1));
  move(slot(1), middleOf("sort"));
  move(listed("破浪"), slot(1));
  EXPECT_THAT(loads(), IsEmpty());
  EXPECT_THAT(server().received.all<ClientSkillUnload>(), IsEmpty());
  // The practice view has come up during the refused drags and is closed before the slots are
  // checked.
  press("practice/close", 2);
  EXPECT_TRUE(has("slot_1/推磨拳"));

  move(listed("破浪"), slot(1));
  move(slot(1), slot(2));  // still shows the former skill
  EXPECT_THAT(loads(), SizeIs(1));
  move(listed("劈柴刀"), slot(4));
  EXPECT_THAT(loads(), SizeIs(2)) << "the next slot can be filled at once";
  // The two answers are due about 1 and 1.4 after the first tap, and 0.4 + 1.2 = 1.6 covers both.
  // The slots must end on the column that was asked for last.
  tap("第一套");
  run(0.4);
  tap("第二套");
  wait(1.2);
  EXPECT_TRUE(has("slot_1/破浪")) << "not the slots of the first column";
  // The second drag starts while the first unload is unanswered and must have no effect: slot 1
  // ends empty, but slot 4 keeps its skill.
  for (const int taken : {1, 4}) move(slot(taken), middleOf("sort"));
  wait(2);
  EXPECT_FALSE(has("slot_1/破浪"));
  EXPECT_TRUE(has("slot_4/劈柴刀")) << "the first answer would have put it back";
}

TEST_F(SkillWindow, TheListIsFilteredAndSorted) {
  openAsDemo();
  press("subTabs/奇门");
  EXPECT_THAT(names(), ElementsAre("破浪", "飞蓑"));
  press("按品阶排序");
  EXPECT_THAT(names(), ElementsAre("飞蓑", "破浪"));
  tap(listed("破浪"));
  EXPECT_TRUE(has("practice/破浪"));
  press("practice/close");
  press("classTabs/全部");
  EXPECT_TRUE(has("list/劈柴刀"));
  press("classTabs/轻功");
  EXPECT_THAT(names(), ElementsAre("踏苇步"));
  EXPECT_FALSE(has("subTabs"));

  press("classTabs/全部");
  // The list and the practice view must cope with a skill id that has no row in the table. It is
  // expected in row_1 and is found by position, as there is no name to look for.
  server().push(ServerUpdateSkillInfo{.skillId = 99, .level = 50});  // without a row
  wait();
  tap(middleOf("list/row_1/icon"));
  EXPECT_TRUE(has("practice/LV.50"));
}

// The step from 9 to 10 costs 110: with 109 points it is refused, and 500 leaves 390. The single
// recorded request shows that neither the lack of points nor the level limit lets a request
// through to the server.
TEST_F(SkillPractice, ALevelCostsStudyPointsUpToNineAboveTheRole) {
  setSkill(role(), BLADE, 9);
  enterGame();
  open();
  tap(listed("劈柴刀"));
  setLilian(109);
  press("升级");
  EXPECT_TRUE(has("历练不足，闯过的副本越多，攒得越快"));
  setLilian(500);
  press("升级");
  EXPECT_TRUE(has("practice/LV.10") && has("slot_1/LV.10") && has("消耗120历练"));
  EXPECT_EQ(find("lilian")->caption(), "390");
  tap("升级");
  waitFor("武学最多高出角色九级");
  EXPECT_THAT(server().received.all<ClientSkillUpLevel>(), ElementsAre(ClientSkillUpLevel{BLADE, 1}));
}

// Each stage removes just one obstacle, so the next hint shows which condition is checked after
// it. No request may go out until all three are met.
TEST_F(SkillPractice, ABreakthroughNeedsLevelPointsAndItemsInThisOrder) {
  give(role(), {item(PAGE)});
  enterGame();
  open();
  tap(listed("劈柴刀"));
  tap("breakThrough");
  waitFor("武学等级不足");
  setSkill(role(), BLADE, 10);
  settle();
  tap("breakThrough");
  waitFor("历练不足，闯过的副本越多，攒得越快");
  setLilian(500);
  tap("breakThrough");
  waitFor("突破所需的物品不足");
  EXPECT_TRUE(has("1/2"));
  EXPECT_THAT(server().received.all<ClientSkillExercises>(), IsEmpty());

  give(role(), {item(PAGE)});
  waitFor("2/2");
  // With level and items in place, the points alone decide whether the button is greyed: at 0 it
  // is, at 500 it is not.
  for (const int points : {0, 500}) {
    setLilian(points);
    EXPECT_EQ(find("breakThrough")->isDiscolored(), points == 0);
  }
  EXPECT_TRUE(has("近身劈向一名敌人，造成180%的伤害"));
  press("breakThrough");
  EXPECT_TRUE(has("近身劈向一名敌人，造成220%的伤害"));
  EXPECT_EQ(findSkill(role(), BLADE)->layer, 1);
  EXPECT_EQ(bagOf(role()).count(PAGE), 0);
  EXPECT_TRUE(has("此招没有更高的境界。"));
  tap("breakThrough");
  waitFor("已达最高境界");
}

// A view created with a knightId reports its presses as hero events that carry this id. The role's
// own level request must not be sent, even though the role has the points and items.
TEST_F(SkillPractice, ACompanionsSkillAsksTheCompanions) {
  give(role(), {item(PAGE, 5)});
  raiseToLevel(role(), 20);
  enterGame();
  setLilian(5000);
  // The listeners have to exist before the presses, since they record only what is dispatched
  // during their lifetime.
  Heard levels(HERO_KEUP_LEVEL);
  Heard breakthroughs(HERO_EXERCISES);
  LearnedSkill skill{.uid = INNER, .level = 20};
  skill.readConfig();
  const auto view = SkillPracticeView::create({.skill = skill, .knightId = 1011});
  view->setPosition(375, 667);
  LayerManager::layers().windowLayer->addChild(view);
  press("升级");
  press("breakThrough");
  EXPECT_FALSE(has("area"));
  EXPECT_TRUE(levels.at(0).id == 1011 && levels[0].skillId == INNER && levels[0].nLevel == 1);
  EXPECT_EQ(breakthroughs.at(0).id, 1011);
  EXPECT_THAT(server().received.all<ClientSkillUpLevel>(), IsEmpty());
}

// Mounting adds 306 and one more level raises this to 312. Unmounting has to take back 312; taking
// back the 306 granted at first would leave the role 6 too high.
TEST_F(SkillPractice, AMountedArtGrantsMoreWithEachLevelAndTakesAllOfItBack) {
  raiseToLevel(role(), 10);
  setSkill(role(), INNER);
  enterGame();
  open();
  const int life = role().actor.maxHp;
  const auto power = role().actor.fightValue;
  move(listed("沉舟功"), slot(5));
  EXPECT_EQ(role().actor.maxHp, life + 306);
  EXPECT_EQ(role().actor.fightValue, power + 306);
  tap(listed("沉舟功"));
  setLilian(500);
  press("升级");
  EXPECT_EQ(role().actor.maxHp, life + 312);
  press("practice/close");
  move(slot(5), middleOf("sort"));
  EXPECT_EQ(role().actor.maxHp, life);
  EXPECT_EQ(role().actor.fightValue, power);
}

TEST_F(SkillBooks, TheListFollowsTheBagAndABookTeachesItsSkill) {
  raiseToLevel(role(), 10);
  enterGame();
  open();
  press("books");
  EXPECT_TRUE(has("背包里还没有这类物品"));
  // Given while the book window is open, so the list has to follow the bag without being reopened.
  give(role(), {item(BOOK), item(PAGE, 3)});
  waitFor("点水剑谱");
  press("残页");
  EXPECT_TRUE(has("点水剑谱残页"));
  press("bookWindow/close");
  // The cache must not hold on to the view once its window is closed.
  EXPECT_FALSE(Cache::skillCache().getBookView());

  press("books");
  EXPECT_TRUE(has("点水剑谱"));
  press("点水剑谱/../icon[1]");
  press("研习");
  wait();
  EXPECT_FALSE(has("点水剑谱"));
  EXPECT_TRUE(has("list/点水剑"));
}

TEST_F(SkillTutor, APupilLearnsOneOrTenLevels) {
  raiseToLevel(role(), 10);
  enterGame();
  dispatchEvent(COMMON_REP_KING_BAISHI, {ELDER});
  waitFor("拜师未成");
  dispatchEvent(COMMON_REP_KING_BAISHI, {TUTOR});
  waitFor("拜师成功");
  EXPECT_TRUE(Cache::mapCache().isKingTutor(TUTOR));
  // Both events are sent before any wait, so the second request comes before the first has had
  // time to settle.
  for (int twice = 0; twice < 2; ++twice) dispatchEvent(SKILL_SHOW_CONSULT_VIEW, {TUTOR});
  wait();
  EXPECT_TRUE(has("skillStudyCenterBg/葛平川"));

  press("row_2/touchBtn");
  EXPECT_TRUE(has("detail/点水剑"));
  // 100 points pay for one lesson at 30, leaving 70, but not for ten. The refused press for ten
  // must not send even the lessons that could be paid for.
  setLilian(100);
  press("请教十次");
  EXPECT_THAT(server().received.all<ClientSkillUpLevel>(), IsEmpty());
  press("请教一次");
  EXPECT_EQ(find("detail/skillLv")->caption(), "1/60");
  EXPECT_EQ(find("skillStudyLearnNum")->caption(), "70");
  // Exactly the price of the next ten levels: the skill goes from 1 to 11 and the points end at 0.
  setLilian(960);
  EXPECT_TRUE(has("消耗960历练"));
  press("请教十次");
  EXPECT_EQ(findSkill(role(), SWORD)->level, 11);
  EXPECT_EQ(role().actor.lilian, 0);
  EXPECT_TRUE(has("detail/刺穿一列敌人，各造成至少130%的伤害。")) << "true at any level";

  press("close_btn");
  dispatchEvent(SKILL_SHOW_CONSULT_VIEW, {ELDER});  // teaches nothing
  wait();
  EXPECT_TRUE(has("close_btn"));
  EXPECT_FALSE(has("请教一次"));
  dispatchEvent(SKILL_CLOSE_CONSULT_VIEW);
  wait();
  EXPECT_FALSE(has("close_btn"));
}

// A role of level 10 may take a skill to 10 + 9 = 19. From 17 only two of the ten requests
// succeed, yet all ten are sent, so the limit is kept by the answering side.
TEST_F(SkillTutor, TenLevelsAreAskedForWhateverTheRoleMayLearn) {
  raiseToLevel(role(), 10);
  setSkill(role(), SWORD, 17);
  enterGame();
  dispatchEvent(COMMON_REP_KING_BAISHI, {TUTOR});
  waitFor("拜师成功");
  dispatchEvent(SKILL_SHOW_CONSULT_VIEW, {TUTOR});
  wait();
  press("row_2/touchBtn");
  setLilian(9000);
  press("请教十次");
  EXPECT_EQ(server().received.all<ClientSkillUpLevel>().size(), 10U);
  EXPECT_EQ(findSkill(role(), SWORD)->level, 19);
  EXPECT_TRUE(has("角色等级不足，无法继续修炼"));
}

TEST_F(SkillScreens, All) {
  openAsDemo();
  shoot("skill/window");
  // The finger stays down so that the picture catches the drag in progress. It must be cancelled
  // before the taps that follow.
  hold(listed("破浪"), slot(4) + pv::Point{-20, -130});
  picture("skill/drag.png");
  pv::TouchDispatch::cancelAll();
  for (const auto& [name, file] :
       {std::pair{"飞蓑", "practice"}, {"踏苇步", "practice_light"}, {"沉舟功", "practice_inner"}}) {
    tap(listed(name));
    wait();
    shoot(std::string("skill/") + file);
    press("practice/close");
  }
  press("books");
  shoot("skill/books");
  press("bookWindow/close");
  press("skillWindow/close");
  dispatchEvent(SKILL_SHOW_CONSULT_VIEW, {TUTOR});
  wait();
  press("row_3/touchBtn");
  shoot("skill/tutor");
}

// Covers the empty states: a class without skills, a bag without books and an NPC who teaches
// nothing.
TEST_F(SkillScreens, OfANewcomer) {
  enterGame();
  open();
  shoot("skill/newcomer");
  press("classTabs/内功");
  shoot("skill/no_skills");
  press("books");
  shoot("skill/no_books");
  press("bookWindow/close");
  press("skillWindow/close");
  dispatchEvent(SKILL_SHOW_CONSULT_VIEW, {ELDER});
  wait();
  shoot("skill/no_tutor");
}
