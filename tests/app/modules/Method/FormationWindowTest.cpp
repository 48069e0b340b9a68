// The formation window and its dialogs, mostly played by the demo role.
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Method/MethodEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/LoadingBar.h"
#include "engine/widgets/ScrollView.h"
#include "rules/Formations.h"
#include "rules/Knights.h"
#include "rules/estate/Estate.h"
#include "rules/fight/Fights.h"

using namespace Protos;
using namespace standin;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int SELF = 1, SHEN = 1011, QI = 1012, MO = 1013, QIAO = 1014, CEN = 1015, LEI = 1016;
constexpr int WINE = 28172, STONES_MANUAL = 28101, OARS_MANUAL = 28103, IRON = 28151, JADE = 20049;
constexpr int CRAB = 401010002;

/// Who stands where, by position.
using Board = std::map<int, int>;
// The attack line-up the demo role comes with, on formation 2. Tests compare with it to show that
// nothing has changed.
const Board SAVED_BOARD = {{2, SELF}, {4, SHEN}, {6, QIAO}, {9, CEN}};

// Plays the window by touch and reads the board back from where the models stand on the screen,
// not from the cache. The helpers find nodes by name, so the window must be open when they are
// called.
class FormationWindow : public GameTest {
 protected:
  void open() {
    openDimmedView(UIMap::METHODLAYER);
    wait();
  }
  void openAsDemo() {
    enterGame(demoRole());
    open();
  }

  // A circle is called "pen" if the formation uses the position and "dark" if not, so both can be
  // aimed at.
  pv::Point circle(int position) {
    const std::string number = std::to_string(position);
    return middleOf(has("pen" + number) ? "pen" + number : "dark" + number);
  }
  /// The chest of the model on that position.
  pv::Point body(int position) { return circle(position) + pv::Point{0, 60}; }
  // The player's nodes carry the id of his model, not the 1 that stands for him in these tests.
  static std::string nameOf(const char* prefix, int id) {
    return prefix + std::to_string(id == SELF ? Cache::playerCache().getModelId() : id);
  }
  pv::Point cell(int id) { return middleOf(nameOf("cell_", id)); }
  // Compares the model's origin, its feet, with the point and allows less than 1 of difference for
  // rounding.
  bool isAt(int id, pv::Point point) {
    const pv::Point gap = find(nameOf("model_", id))->convertToWorldSpace({}) - point;
    return std::hypot(gap.x, gap.y) < 1;
  }
  // Moves in ten steps with a frame after each, as a finger would, and leaves it down. The caller
  // has to lift it or cancel the touch.
  void hold(pv::Point from, pv::Point to) {
    pv::TouchDispatch::down(0, from);
    for (int i = 1; i <= 10; ++i) {
      pv::TouchDispatch::move(0, from + (to - from) * (i / 10.0));
      step();
    }
  }

  /// As the player sees it. A model that stands on no circle has position 0.
  Board board() {
    // Gives the models time to come to rest before their places are compared.
    wait(0.2);
    Board seen;
    for (const int id : {SELF, SHEN, QI, MO, QIAO, CEN}) {
      const bool stands = has(nameOf("model_", id));
      if (has(nameOf("cell_", id)) && id != SELF) {
        // The badge in the column and the model on the board must agree for each knight. The
        // player's own cell is left out.
        EXPECT_EQ(has(nameOf("cell_", id) + "/badge"), stands) << id;
      }
      if (!stands) continue;
      // Tries 9 down to 1 and ends at 0 if no circle fits. Two models on one circle, or two on
      // none, then fail at the insertion below.
      int position = 9;
      while (position > 0 && !isAt(id, circle(position))) --position;
      EXPECT_TRUE(seen.emplace(position, id).second) << "two on position " << position;
    }
    return seen;
  }
  std::vector<int> litCircles() {
    std::vector<int> lit;
    for (int position = 1; position <= 9; ++position)
      if (has("bright" + std::to_string(position))) lit.push_back(position);
    return lit;
  }
  // The formations from left to right, sorted by where their buttons are on the screen.
  std::vector<int> strip() {
    std::vector<int> ids = {1, 2, 3, 4};
    std::ranges::sort(ids, {}, [this](int id) { return middleOf("formation_" + std::to_string(id)).x; });
    return ids;
  }
};

TEST_F(FormationWindow, AKnightWonWithGiftsStandsInTheNextFight) {
  raiseToLevel(role(), 2);
  // Given before the entry, so the window for gifts shows them at once. Two bottles are needed,
  // one for each tap below.
  give(role(), {item(WINE, 2), {Define::number(Define::EAwardType::qatRenown), 0, 20}});
  enterGame();
  press("btn_pack");
  press("pake_btn_5");
  press("赠礼");
  tap("gift_28172/giftButton");
  tap("gift_28172/giftButton");
  press("赠送");
  wait(3);
  press("取消");
  wait(3);
  press("招募");
  press("close");

  // Opens the row of buttons only if it is folded, as another press could fold it again.
  if (!has("pake_btn_1")) press("btn_pack");
  press("pake_btn_1");
  drag(cell(SHEN), circle(1));
  // The player stands on 2 without having been placed, so he is picked up from there.
  drag(body(2), circle(8));
  EXPECT_EQ(board(), (Board{{1, SHEN}, {8, SELF}}));
  press("保存");
  press("close_btn");
  EXPECT_FALSE(has("保存"));

  // Must listen before the fight begins, or the first to enter would be missed.
  Heard entering(EventType::COMBAT_ADD_ONCE_ENTITY);
  startFight(role(), {.monsterIds = {CRAB}});
  waitFor("combat");
  wait(1);
  std::map<int, std::string> ownSide;
  for (const auto& each : entering)
    if (!each.fighter.foe) ownSide[each.fighter.pos] = each.fighter.info.entityName;
  EXPECT_EQ(ownSide, (std::map<int, std::string>{{1, "沈鸥生"}, {8, role().name()}}));
  waitUntil([this] { return !isFighting(role()); }, 120);
}

TEST_F(FormationWindow, TheKnightFollowsTheFingerAndTheCirclesLightUp) {
  openAsDemo();
  const pv::Point before = cell(SHEN);
  hold(cell(QI), {400, 700});
  EXPECT_TRUE(isAt(QI, {400, 700}));
  // The positions of formation 2 without the player's own 2: a knight from the column cannot take
  // his place.
  EXPECT_THAT(litCircles(), ElementsAre(4, 6, 7, 9));
  EXPECT_EQ(cell(SHEN), before) << "the column stays where it is";
  // Tries to drag another knight while the first finger is still down.
  pv::TouchDispatch::down(1, body(4));
  pv::TouchDispatch::up(1, circle(7));
  pv::TouchDispatch::up(0, cell(QI));
  EXPECT_EQ(board(), SAVED_BOARD) << "a second finger moves nobody";
  EXPECT_THAT(litCircles(), ElementsAre());

  tap("choose_3");
  // On formation 3 the player stands on 5, so the other four light up, among them the one the
  // knight comes from.
  hold(body(1), {400, 700});
  EXPECT_TRUE(isAt(SHEN, {400, 700}));
  EXPECT_THAT(litCircles(), ElementsAre(1, 3, 7, 9));
  // A touch that the system takes away must put the knight back and darken the circles.
  pv::TouchDispatch::cancelAll();
  EXPECT_EQ(board(), (Board{{5, SELF}, {1, SHEN}, {3, QIAO}, {7, CEN}}));
}

TEST_F(FormationWindow, DropsPlaceSwapAndTakeOff) {
  openAsDemo();
  const pv::Point outside = middleOf("zhenfashuxing_bg");
  // The points are worked out once, while the saved board is on show. A knight from the column
  // replaces whoever stands there, two on the board swap, and the player can be moved but not
  // removed. The last two cases are no drags: a movement of about 3 is a tap, and 45 beside a
  // knight is too far to grab him.
  const struct {
    const char* what;
    pv::Point from, to;
    Board after;
  } cases[] = {
      {"from the column to a free circle",
       cell(QI),
       circle(7),
       {{2, SELF}, {4, SHEN}, {6, QIAO}, {7, QI}, {9, CEN}}},
      {"from the column onto a knight", cell(QI), circle(4), {{2, SELF}, {4, QI}, {6, QIAO}, {9, CEN}}},
      {"from the column onto the player", cell(QI), circle(2), SAVED_BOARD},
      {"from the column to a dark circle", cell(QI), circle(5), SAVED_BOARD},
      {"a placed knight from the column", cell(SHEN), circle(7), SAVED_BOARD},
      {"the player from the column", cell(SELF), circle(7), SAVED_BOARD},
      {"a knight to a free circle", body(4), circle(7), {{2, SELF}, {7, SHEN}, {6, QIAO}, {9, CEN}}},
      {"a knight onto a knight", body(4), circle(9), {{2, SELF}, {9, SHEN}, {6, QIAO}, {4, CEN}}},
      {"a knight onto his own circle", body(4), circle(4), SAVED_BOARD},
      {"a knight onto the player", body(4), circle(2), {{2, SELF}, {6, QIAO}, {9, CEN}}},
      {"a knight off the board", body(4), outside, {{2, SELF}, {6, QIAO}, {9, CEN}}},
      {"the player onto a knight", body(2), circle(6), {{6, SELF}, {4, SHEN}, {2, QIAO}, {9, CEN}}},
      {"the player off the board", body(2), outside, SAVED_BOARD},
      {"a tap on a head", body(4) + pv::Point{0, 50}, body(4) + pv::Point{2, 52}, SAVED_BOARD},
      {"beside a knight", body(4) + pv::Point{45, 0}, circle(7), SAVED_BOARD}};
  for (const auto& each : cases) {
    // Choosing the formation again lays the saved board anew, so no case depends on the one
    // before.
    press("choose_2");
    drag(each.from, each.to);
    EXPECT_EQ(board(), each.after) << each.what;
    EXPECT_THAT(litCircles(), ElementsAre()) << each.what;
  }
}

TEST_F(FormationWindow, TheBonusesNameWhoStandsThereNow) {
  openAsDemo();
  const auto headAt = [this](int row, int id) {
    return has("zhenfaxiaoguo_bg/row_" + std::to_string(row) + "/" + nameOf("head_", id));
  };
  // The rows follow the positions 2, 4, 6, 7 and 9, so position 4 is row 2 and position 7 is row
  // 4.
  EXPECT_TRUE(headAt(2, SHEN)) << "position 4";
  drag(cell(QI), circle(4));
  EXPECT_TRUE(headAt(2, QI) && !headAt(2, SHEN));
  drag(body(4), circle(7));
  EXPECT_TRUE(headAt(4, QI) && !headAt(2, QI));
  press("addlv_btn");
  EXPECT_TRUE(has("methodFive_ScrollView/row_4/" + nameOf("head_", QI)));
}

TEST_F(FormationWindow, WithoutAFormationFiveMayStandAndWithOneAllItsPositions) {
  openAsDemo();
  EventDispatcher::dispatchEvent(EventType::HERO_RECRUIT_KNIGHT, {MO});
  wait();
  tap("choose_1");
  // The four from before and this knight make five. The sixth is turned away from a free circle,
  // but may replace somebody, as that keeps the number.
  drag(cell(QI), circle(9));
  drag(cell(MO), circle(7));
  EXPECT_EQ(board(), (Board{{2, SELF}, {1, SHEN}, {3, QIAO}, {5, CEN}, {9, QI}}));
  drag(cell(MO), circle(9));
  EXPECT_EQ(board().at(9), MO);

  // Formation 4 has more positions, so the same two now both find a place.
  tap("choose_4");
  drag(cell(QI), circle(7));
  drag(cell(MO), circle(9));
  EXPECT_EQ(board().size(), 6u);
}

TEST_F(FormationWindow, APushInMidDragLaysTheBoardAgain) {
  openAsDemo();
  // One drag from the column, one of a knight on the board and one of the player. The push ends
  // each of them, so lifting the finger over another circle does nothing.
  for (const pv::Point from : {cell(QI), body(4), body(2)}) {
    hold(from, circle(7));
    refreshKnight(role(), CEN);
    wait();
    EXPECT_THAT(litCircles(), ElementsAre());
    pv::TouchDispatch::up(0, circle(9));
    EXPECT_EQ(board(), SAVED_BOARD);
  }
  // A new drag works as before, so nothing is left over from those that were cut off.
  drag(cell(QI), circle(7));
  EXPECT_EQ(board().at(7), QI);
}

TEST_F(FormationWindow, UnsavedMovesOutlastTheReportOfAKnight) {
  openAsDemo();
  drag(cell(QI), circle(7));
  refreshKnight(role(), CEN);
  wait();
  EXPECT_EQ(board().at(7), QI);

  // Takes the knight off and has him in hand when the push comes. That drag is lost, but his
  // absence from the board is kept, so he can be dragged in again.
  drag(body(4), middleOf("zhenfashuxing_bg"));
  hold(cell(SHEN), circle(4));
  refreshKnight(role(), CEN);
  wait();
  pv::TouchDispatch::up(0, circle(4));
  EXPECT_THAT(litCircles(), ElementsAre());
  drag(cell(SHEN), circle(4));
  EXPECT_EQ(board()[4], SHEN);
  // The server answers with fewer knights than were sent. The board has to follow it, so the
  // knight on 7 disappears.
  server().replace([](Connection&, const ClientSaveBattleArrayData&) {
    return ServerRetBattleArrayPosInfo{.zfPosList = {{SHEN, 4}}, .battleArrayId = 2, .actorPosIdx = 2};
  });
  press("保存");
  EXPECT_EQ(board(), (Board{{2, SELF}, {4, SHEN}})) << "what the server has saved";
}

TEST_F(FormationWindow, ItShowsWhatItCanOfABrokenLineUp) {
  openAsDemo();
  // Nobody knows 7777, and position 200 does not exist. Of two knights on 4 the later one stays,
  // the one on the player's circle gives way, and the one listed twice keeps his first place, 6.
  ServerRetBattleArrayPosInfo broken{
      .zfPosList = {{7777, 9}, {SHEN, 4}, {QI, 4}, {QIAO, 2}, {CEN, 6}, {CEN, 7}, {MO, 200}},
      .battleArrayId = 2,
      .actorPosIdx = 2};
  server().replace([&](Connection&, const ClientGetBattleArrayPosInfo&) { return broken; });
  press("jingong_btn");
  EXPECT_EQ(board(), (Board{{2, SELF}, {4, QI}, {6, CEN}}));
  // Position 0 puts the player nowhere. The window shows that and sends the 0 back unchanged on
  // saving.
  broken = {.zfPosList = {{SHEN, 4}}, .battleArrayId = 2, .actorPosIdx = 0};
  press("jingong_btn");
  EXPECT_EQ(board(), (Board{{4, SHEN}}));
  press("保存");
  EXPECT_EQ(server().last<ClientSaveBattleArrayData>().actorPosIdx, 0);
  press("close_btn");

  // An unknown formation is selected, and formation 2 has a level and experience far beyond its
  // range. The board stays empty until a known formation is chosen, and the progress shows the
  // highest value, 3000.
  server().push(ServerRetBattleArrayInfo{
      .zfList = {{99, 1}, {2, 60000, UINT32_MAX}}, .battleArrayId = 99, .actorPosIdx = 5});
  wait();
  open();
  EXPECT_EQ(board(), Board{});
  tap("一键布阵");
  tap("choose_2");
  EXPECT_EQ(board(), (Board{{2, SELF}}));
  EXPECT_EQ(text("Min_text"), "3000");
}

TEST_F(FormationWindow, TheSmartFillTakesTheFirstOfTheTeamAndTheBadgesTellWhoIsFastest) {
  recruitKnight(demoRole(), LEI);  // stronger than 祁小铛, but the last of the team
  openAsDemo();
  tap("一键布阵");
  // The player gets the first position of the formation, then the team follows in its own order.
  // Strength plays no part, so the strongest, who comes last, finds no place.
  EXPECT_EQ(board(), (Board{{2, SELF}, {4, SHEN}, {6, QI}, {7, QIAO}, {9, CEN}}));
  EXPECT_TRUE(has("zhenfaxiaoguo_bg/row_3/head_1012"));
  press("rightDown_btn");
  // Asks the rules of the fight for the speeds instead of repeating them here. The list starts
  // with the player, and the listeners add the knights.
  std::vector<Combatant> fighters{{.entityId = SELF, .attackSpeed = demoRole().actor.attackSpeed}};
  demoRole().notify(LineUpAsked{fighters});
  // Fastest first, so the position in the list is the number expected on the badge.
  std::ranges::sort(fighters, std::greater{}, &Combatant::attackSpeed);
  tap("orderBtn");
  for (int rank = 1; const Combatant& fighter : fighters)
    EXPECT_TRUE(has(nameOf("model_", static_cast<int>(fighter.entityId)) + "/" + std::to_string(rank++)))
        << fighter.name;
  tap("orderBtn");
  EXPECT_FALSE(has("order_badge"));
  tap("orderBtn");
  tap("choose_2");
  EXPECT_FALSE(has("order_badge")) << "also on the same formation";
  tap("choose_4");
  tap("一键布阵");
  // Each formation has its own order of filling: here 4, 6, 1, 3, 7, and not by number.
  EXPECT_EQ(board(), (Board{{4, SELF}, {6, SHEN}, {1, QI}, {3, QIAO}, {7, CEN}}));
}

TEST_F(FormationWindow, TheSmartFillLeavesOutWhoIsAway) {
  // Sent away before the window opens and for longer than the test lasts. The others of the team
  // move up, and position 9 stays free.
  CommVillageTaskInfo& quest = estateOf(demoRole()).quests.front();
  quest.dispatchList = {SHEN};
  quest.finishTime = shortTime() + 600;
  openAsDemo();
  tap("一键布阵");
  EXPECT_EQ(board(), (Board{{2, SELF}, {4, QI}, {6, QIAO}, {7, CEN}}));
}

TEST_F(FormationWindow, ALineUpIsSavedUnderTheTabThatShowsIt) {
  // Saves what is on show and tells under which type the server received it.
  const auto savedType = [this] {
    press("保存");
    return LineUpType{server().last<ClientSaveBattleArrayData>().battleArrayType};
  };
  const Board defenders = {{2, SELF}, {4, QIAO}, {6, SHEN}, {7, CEN}, {9, QI}};  // on the selected formation
  openAsDemo();
  press("fangshou_btn");
  EXPECT_EQ(board(), defenders);
  EXPECT_FALSE(Cache::methodCache().isInLineUp(QI)) << "elsewhere only the attack counts";

  // The report of a knight lays the board again, which must happen with the line-up of the open
  // tab.
  refreshKnight(role(), CEN);
  EXPECT_EQ(board(), defenders);
  EventDispatcher::dispatchEvent(EventType::METHOD_ARRAYINFO);  // tells only who attacks
  wait();
  refreshKnight(role(), CEN);
  EXPECT_EQ(board(), defenders);
  EXPECT_EQ(savedType(), LineUpType::defence);

  press("close_btn");
  open();
  // A newly opened window starts with the attack, whichever tab was open last.
  EXPECT_EQ(board(), SAVED_BOARD);
  EXPECT_EQ(savedType(), LineUpType::attack);
}

TEST_F(FormationWindow, OnASlowLineEachAnswerGoesToItsLineUp) {
  openAsDemo();
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 0.4; };
  // Switches there and back before the first answer is in. When the answer about the defence
  // comes, the attack is on show again and must stay.
  tap("fangshou_btn");
  EXPECT_FALSE(has("保存")) << "who defends is not known yet";
  tap("jingong_btn");
  wait(2);
  EXPECT_EQ(board(), SAVED_BOARD);
}

TEST_F(FormationWindow, ALineUpThatIsNotKnownYetIsNeitherChangedNorSaved) {
  openAsDemo();
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 1.5; };
  tap("fangshou_btn");
  // Until the answer comes the board holds the player alone, and drags and the smart fill have no
  // effect on it.
  drag(cell(QI), circle(7));
  drag(body(2), circle(6));
  tap("一键布阵");
  EXPECT_EQ(board(), (Board{{2, SELF}}));
  press("close_btn", 0.3);
  // Agrees to save on leaving, but an unknown line-up must not be sent: the last check finds no
  // such request.
  press("btn_yes", 0.3);
  EXPECT_FALSE(has("close_btn"));
  open();
  tap("fangshou_btn");
  drag(cell(QI), circle(7));
  wait(2);
  EXPECT_EQ(board(), (Board{{2, SELF}, {4, QIAO}, {6, SHEN}, {7, CEN}, {9, QI}}));
  EXPECT_THAT(server().received.all<ClientSaveBattleArrayData>(), IsEmpty());
}

TEST_F(FormationWindow, ALineUpMayComeUnaskedAndASaveNeedsNoAnswer) {
  openAsDemo();
  // The push does not say which line-up it is, and no request is open, so it counts for the tab on
  // show.
  server().push(ServerRetBattleArrayPosInfo{.zfPosList = {{QI, 7}}, .battleArrayId = 2, .actorPosIdx = 2});
  EXPECT_EQ(board(), (Board{{2, SELF}, {7, QI}}));
  // The save gets no answer. The next answer, for the other tab, must not be taken for it.
  server().ignore<ClientSaveBattleArrayData>();
  press("保存");
  press("fangshou_btn");
  EXPECT_EQ(board().size(), 5U) << "who defends";
  // Arrives while the defence is on show, so the attack is untouched when its tab opens again.
  server().push(ServerRetBattleArrayPosInfo{.battleArrayId = 3, .actorPosIdx = 5});
  EXPECT_EQ(board().size(), 1U);
  press("jingong_btn");
  EXPECT_EQ(board(), SAVED_BOARD);
}

TEST_F(FormationWindow, TheFirstCompanionStandsOnTheBoardAtOnce) {
  enterGame();
  open();
  // Changes the server's data; the notification after it starts what follows from a recruitment,
  // such as the place on the board.
  recruitKnight(role(), SHEN);
  role().notify(KnightRecruited{SHEN});
  wait();
  EXPECT_EQ(board(), (Board{{2, SELF}, {1, SHEN}}));
}

TEST_F(FormationWindow, LeavingWithChangesAsksFirst) {
  const struct {
    const char *exit, *answer;
    bool saves, opensKnights;
  } cases[] = {{"close_btn", "btn_yes", true, false},
               {"close_btn", "method_btn_close", false, false},
               {"qiehuan_btn", "btn_no", false, false},
               {"qiehuan_btn", "btn_yes", true, true}};
  enterGame(demoRole());
  const auto ownPosition = [] {
    return int{Cache::methodCache().getLineUp(LineUpType::attack)->actorPosIdx};
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(std::string(each.exit) + ", " + each.answer);
    // Worked out for each case, because a save changes the start of the next: the first moves the
    // player from 2 to 7, the next two try 2 in vain, and the last brings him back there.
    const int position = ownPosition(), free = position == 2 ? 7 : 2;
    open();
    drag(body(position), circle(free));
    press(each.exit);
    press(each.answer);
    EXPECT_FALSE(has("close_btn"));
    EXPECT_EQ(ownPosition(), each.saves ? free : position);
    EXPECT_EQ(ModuleManager::isOpened(ModuleType::HERO), each.opensKnights);
  }
}

TEST_F(FormationWindow, AnyTouchOfTheBoardCountsAsAChange) {
  openAsDemo();
  // Taps in the column and the choice of a formation are no changes, so the window closes without
  // a question.
  tap(cell(QI));
  tap(cell(SHEN));
  tap("choose_3");
  press("close_btn");
  EXPECT_FALSE(has("close_btn")) << "nothing to ask";
  open();
  press("tipBtn");
  // Circle 8 is dark and nothing moves, yet the touch counts. It also closes the open tip.
  tap(circle(8));
  EXPECT_FALSE(has("tipBg"));
  press("close_btn");
  EXPECT_TRUE(has("btn_no"));
}

TEST_F(FormationWindow, AManualTeachesItsFormation) {
  give(role(), {item(OARS_MANUAL), item(STONES_MANUAL)});
  enterGame();
  open();
  // Formation 4 comes before 3 because its manual is in the bag.
  EXPECT_THAT(strip(), ElementsAre(1, 2, 4, 3));
  EXPECT_TRUE(has("notProp"));
  press("btn_recruit_entry");
  press("btn_close");
  tap("choose_3");
  EXPECT_FALSE(has("保存") || has("canLearnText") || find<pv::Widget>("xidei_btn")->isEnabled());

  tap("choose_2");
  // The manual goes while the window is open, so the same button now leads to the dialog about the
  // missing one.
  take(role(), {item(STONES_MANUAL)});
  wait();
  press("xidei_btn");
  press("methodFour_btn_close");

  tap("choose_4");
  press("xidei_btn");
  // Closing the dialog is not consent: no request may have been sent.
  press("method_btn_close");
  EXPECT_TRUE(server().received.all<ClientLearnBattleArray>().empty());
  press("xidei_btn");
  press("btn_yes");
  EXPECT_EQ(bagOf(role()).count(OARS_MANUAL), 0);
  // The learned formation moves up behind the first entry. The other two both lack their manual
  // now and follow by number.
  EXPECT_THAT(strip(), ElementsAre(1, 4, 2, 3));
  EXPECT_TRUE(has("保存") && has("addlv_btn") && has("formation_4/LV.1") &&
              has("formation_4/Image_boxBgTwo"));
}

TEST_F(FormationWindow, AFormationWhoseAnswerWasLostWithTheLineIsNotOfferedAgain) {
  give(role(), {item(OARS_MANUAL)});
  enterGame();
  open();
  tap("choose_4");
  press("xidei_btn");
  // The server has carried out the request, but the client never hears of it. After the line is
  // back the window must know the formation, or it would offer to learn it twice.
  loseAnswerTo([&] { press("btn_yes"); });
  EXPECT_TRUE(knowsFormation(role(), 4));
  EXPECT_FALSE(has("xidei_btn"));
}

TEST_F(FormationWindow, UpgradingSpendsWhatIsChosen) {
  teachFormation(role(), 2);
  give(role(), {item(JADE, 25), item(IRON, 1)});
  enterGame();
  open();
  tap("choose_2");
  press("addlv_btn");
  // One piece of iron is chosen, so the second tap finds nothing to reduce and the button is grey.
  // The jade goes from 25 to 24, and at 10 each that is the gain of 240.
  for (const char* path :
       {"material_28151/btn_reduce", "material_28151/btn_reduce", "material_20049/btn_reduce"})
    tap(path);
  EXPECT_TRUE(find("material_28151/btn_reduce")->isDiscolored());
  EXPECT_EQ(text("gain_text"), "+240");
  press("add_btn");
  const auto sent = server().last<ClientUpLevelBattleArray>().guidDatalist;
  ASSERT_EQ(sent.size(), 2u);
  // The material that was reduced to nothing is still sent, with a count of 0.
  EXPECT_EQ(std::pair(sent[0].count, sent[1].count), (std::pair<std::uint16_t, std::uint16_t>(0, 24)));
  EXPECT_EQ(text("methodFive_minLv") + text("loadingMin_text") + "/" + text("loadingMax_text"), "2级240/600");
  EXPECT_EQ(text("Min_text") + "/" + text("Max_text"), "240/3000") << "the whole way";
  // 240 of 3000 is 8 percent: the bar shows the whole way, not the 240 of 600 to the next level.
  EXPECT_EQ(find<pv::LoadingBar>("methodFive_LoadingBar")->getPercent(), 8);
  EXPECT_EQ(
      text("methodFive_ScrollView/row_1/proMinNum_text") + text("methodFive_ScrollView/row_1/proMaxNum_text"),
      "+45+60");
  EXPECT_EQ(text("material_28151/item_num"), "1");

  // The last jade disappears although the window still has it chosen. The upgrade must not go
  // ahead with the rest, so the iron stays.
  take(role(), {item(JADE)});  // while it is chosen
  press("add_btn");
  EXPECT_EQ(bagOf(role()).count(IRON), 1);

  give(role(), {item(JADE, 1000)});
  // Tells about a different formation and must not change which one is being upgraded.
  server().push(ServerSendBattleArrayInfo{{.id = 3, .level = 1}});
  wait();
  press("add_btn");
  // 3000 - 240 = 2760 are missing, which takes 276 pieces at 10 each, and 1000 - 276 = 724.
  EXPECT_EQ(bagOf(role()).count(JADE), 724) << "nothing is wasted beyond the last level";
  EXPECT_EQ(text("methodFive_minLv"), "已满级");
  EXPECT_EQ(find<pv::LoadingBar>("methodFive_LoadingBar")->getPercent(), 100);
  EXPECT_FALSE(has("tip_img") || has("methodFive_promote") || has("addlv_btn"));
}

TEST_F(FormationWindow, TheTopBarCountsTheKnights) {
  openAsDemo();
  // Reads the cache at each call, so the second comparison expects the sum with the new knight.
  const auto sum = [] { return "总修为 " + std::to_string(Cache::heroCache().getTeamFightValue()); };
  EXPECT_EQ(text("methodOnce_xiuweiBg/xiuwei_text"), sum());
  recruitKnight(role(), MO);
  wait();
  EXPECT_EQ(text("methodOnce_xiuweiBg/xiuwei_text"), sum());
  raiseToLevel(role(), 41);
  wait();
  EXPECT_TRUE(has(nameOf("cell_", SELF) + "/LV 41")) << "idling pays while the window is open";
}

TEST_F(FormationWindow, TheArrowsScrollALongStrip) {
  openAsDemo();
  EXPECT_FALSE(has("left_btn") || has("right_btn")) << "all formations fit";
  const auto list = find<pv::ScrollView>("ScrollView_7");
  // Makes the strip longer than its view; the arrows have no use while everything fits. The change
  // to a formation that follows refreshes them.
  list->setContentSize({300, 150});
  teachFormation(role(), 4);
  wait();
  list->jumpToPercentHorizontal(10);
  tap("left_btn");
  tap("right_btn");
  // From 10 percent the left arrow stops at 0 and the right one then goes to 15. If the left one
  // did not stop at the end, the two would cancel out and give 10.
  EXPECT_NEAR(list->getScrolledPercentHorizontal(), 15, 0.01);
}

TEST_F(FormationWindow, AnswersBeforeTheFirstReportAreDropped) {
  openAsDemo();
  // Back to the state before the first report. A single formation and a line-up cannot be filed
  // yet, so the list stays empty and the board shows just the player.
  Cache::methodCache() = {};
  server().push(ServerSendBattleArrayInfo{{.id = 2, .level = 1}});
  press("jingong_btn");
  EXPECT_TRUE(Cache::methodCache().getZfList().empty());
  EXPECT_EQ(board(), (Board{{2, SELF}}));
}

using FormationScreens = FormationWindow;

TEST_F(FormationScreens, Window) {
  openAsDemo();
  shoot("formations/window");
  // Held a little beside the circle, so that the picture shows the knight at the finger and not in
  // his place.
  hold(cell(QI), circle(7) + pv::Point{-14, 22});
  shoot("formations/drag");
  pv::TouchDispatch::up(0, circle(7));
  press("orderBtn");
  shoot("formations/order");
  press("addlv_btn");
  shoot("formations/upgrade");
  press("btn_close");
  press("choose_1");
  press("tipBtn");
  shoot("formations/none");
  // Closes the tip and counts as a change, which is what brings up the question on leaving for the
  // last picture.
  tap(circle(9));
  press("choose_4");
  shoot("formations/learnable");
  press("xidei_btn");
  shoot("formations/learn");
  press("btn_no");
  press("close_btn");
  shoot("formations/leave");
}

TEST_F(FormationScreens, Fight) {
  enterGame(demoRole());
  startFight(role(), {.monsterIds = {CRAB, CRAB}});
  waitFor("combat");
  wait(1.5);
  shoot("formations/fight");
}

TEST_F(FormationScreens, NewPlayer) {
  enterGame();
  open();
  press("choose_3");
  shoot("formations/locked");
  // Opened directly, without the button that leads there in play.
  openDimmedView(UIMap::METHOD_NOTENOUGH);
  wait();
  shoot("formations/no_manual");
}

}  // namespace
