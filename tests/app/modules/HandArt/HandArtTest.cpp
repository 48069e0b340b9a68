/*
 * Drives the client's life-skill windows, fishing button and face changes against an in-process
 * test server, then compares what the screen shows, what the client cached, what it sent and what
 * the role's bags hold. A test usually prepares the role first, enters the world, acts through
 * widget paths or controller calls, and waits for the answers before checking. Some tests mute the
 * server's skill reply or push server messages by hand to reach states that normal play would not
 * give in that order. The tests share only the helpers and constants at the top; bag contents and
 * skill levels are set up per test.
 */
#include "Heard.h"
#include "WorldTest.h"
#include "app/modules/HandArt/Components/ChangeFaceSkillLearn.h"
#include "app/modules/HandArt/HandArtCache.h"
#include "app/modules/HandArt/HandArtController.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Items.h"
#include "config/Scenes.h"
#include "engine/widgets/LoadingBar.h"
#include "rules/Equipment.h"
#include "rules/LifeSkills.h"
#include "rules/fight/Fights.h"
#include "schema/binary/bag.h"

using namespace Protos;
using namespace standin;

namespace {

constexpr int ROD = 27001, BASKET = 27002, CRUCIAN = 27011, BRACER = 21004, BELT = 21005, BOOTS = 21006,
              CLOAK = 21007;
constexpr auto FISH_BAG = Define::EBagType::ipFish;
// The bag type as the hand-pushed messages carry it; the helpers that work on the role's bags take
// FISH_BAG instead.
constexpr std::uint8_t FISH = 3;
const MapPoint PIER_END{1, 35, 17};

// Fixture for the tests below. Its alias LifeSkillScreens gives the tests that take screenshots a
// suite name of their own, so they can be filtered apart while sharing the same helpers.
class LifeSkills : public WorldTest {
 protected:
  void openWindow() {
    EventDispatcher::dispatchEvent(EventType::HAND_ART_OPEN_VIEW);
    wait();
  }
  // Finds a card by its visible title: the path goes to the label, up to its parent and down to
  // the icon beside it, so the card's row number does not matter.
  void openCard(const std::string& name) {
    openWindow();
    press("ScrollView/" + name + "/../img_iconBg");
  }
  /// Closes the window in front.
  void closeWindow(const std::string& title) { press(title + "/../close"); }
  // Counts in the role's own bag and not in the client's cache, so it shows what the server really
  // did.
  std::int64_t inFishBag(int itemId) { return bagOf(role(), FISH_BAG).count(itemId); }
  // Looks the rod up in the client's cached fish bag and dereferences the result unchecked. Call
  // it after entering the world and while the rod still lies in that bag.
  void wearRod() {
    HandArtController::get().ReqFishingEquip(Cache::handArtCache().getFishBagItemInfo(ROD)->baseData.guid,
                                             TackleMove::putOn);
    wait();
  }
  // Builds a bag entry for a pushed message. The guid identifies the stack, so two entries with
  // the same guid mean the same stack even if their counts differ.
  static CommEquipData stack(std::int64_t guid, std::uint16_t count = 1, std::uint32_t itemId = CRUCIAN) {
    return {.baseData = {.guid = guid, .wItemId = itemId, .count = count}};
  }
};
using LifeSkillScreens = LifeSkills;

}  // namespace

TEST_F(LifeSkillScreens, ANewRoleWearsItsRodWalksOntoThePierAndCatchesAFish) {
  // Fixes the roll so that the catch is known to be CRUCIAN; tests with free dice only count
  // stacks.
  server().dice.alwaysLow();
  enterAt({1, 32, 18});
  // The button depends on the tile: it is missing here and shows once the role stands on the pier
  // at 34,18.
  EXPECT_FALSE(has("btn_fish"));
  if (!has("pake_btn_8")) press("btn_pack");
  press("pake_btn_8");
  press("ScrollView/钓鱼/../img_iconBg");
  shoot("life/fish_bag_new");
  press("row_1/img_color");
  shoot("life/rod_tip");
  press("btnUse");
  EXPECT_TRUE(has("polePnl/img_icon"));
  closeWindow("渔具与鱼获");
  closeWindow("bg/技艺");

  tapTile({1, 34, 18});
  finishWalk();
  EXPECT_EQ(text("txt_bait"), "20");
  shoot("life/pier");
  tap("btn_fish");
  wait(3);
  EXPECT_FALSE(has("btn_fish") || has("img_hand"));
  shoot("life/fishing");
  waitFor("收竿");
  // Opening and closing a window with a fish on the hook must neither restart the bar nor reset
  // the button.
  openWindow();
  closeWindow("bg/技艺");
  EXPECT_FALSE(has("reading_bar"));
  EXPECT_EQ(text("txt_state"), "收竿") << "the fish is still on the hook";
  press("btn_fish");
  EXPECT_EQ(inFishBag(CRUCIAN), 1);
  EXPECT_TRUE(Cache::handArtCache().getFishBagItemInfo(CRUCIAN));
  // Both labels joined: the button is back to casting, and the catch used one of the 20 worms,
  // leaving 19.
  EXPECT_EQ(text("txt_state") + text("txt_bait"), "钓鱼19");

  tapTile({1, 32, 18});
  finishWalk();
  EXPECT_FALSE(has("btn_fish"));
  // The cast had ended with the catch, so walking off the pier has nothing to interrupt.
  EXPECT_TRUE(server().received.all<ClientReqFishingInterrupt>().empty());
}

TEST_F(LifeSkills, ACastNeedsARodAndAStepBreaksItOff) {
  enterAt(PIER_END);
  press("btn_fish");
  EXPECT_FALSE(has("reading_bar"));
  wearRod();
  press("btn_fish");
  ASSERT_TRUE(has("reading_bar"));
  tapTile({1, 34, 18});
  wait(8);
  // The step must report the interruption exactly once, even though the walk goes on during the
  // long wait.
  EXPECT_EQ(server().received.all<ClientReqFishingInterrupt>().size(), 1u);
  EXPECT_EQ(text("txt_state"), "钓鱼");
  // Asks for the catch although the cast was broken off. The server must give nothing: the rod is
  // worn, so only two stacks remain in the bag.
  HandArtController::get().reqFishingFinish();
  wait();
  EXPECT_EQ(bagOf(role(), FISH_BAG).stacks.size(), 2u);  // basket and bait
}

TEST_F(LifeSkills, ACastThatTheServerEndsShowsNoBar) {
  enterAt(PIER_END);
  wearRod();
  press("btn_fish");
  // Ends the cast from the server's side while the bar is running; the client must drop the bar
  // without any input.
  push(ServerRepFishingOver{});
  EXPECT_EQ(text("txt_state"), "钓鱼");
  EXPECT_FALSE(has("reading_bar"));
}

TEST_F(LifeSkills, WhoFishesForLongDoesNotFallToMeditating) {
  raiseToLevel(role(), 10);
  enterAt(PIER_END);
  wearRod();
  // Listens from here on, so the ten catches that follow must pass without a single start of
  // meditation.
  HeardNames starts(EventType::ZAZEN_START);
  for (int fish = 0; fish < 10; ++fish) {
    press("btn_fish");
    waitUntil([this] { return has("收竿"); });
    press("btn_fish", 1);
  }
  EXPECT_TRUE(starts.take().empty());

  // The other direction: a player who already meditates stops doing so by casting.
  king().startZazen();
  waitUntil([] { return king().getIsZazening(); });
  press("btn_fish");
  EXPECT_FALSE(king().getIsZazening());
  EXPECT_TRUE(has("reading_bar"));
}

TEST_F(LifeSkills, AFishStaysOnTheHookWhileThePlayerIdles) {
  raiseToLevel(role(), 10);
  enterAt(PIER_END);
  wearRod();
  press("btn_fish");
  waitFor("收竿");
  HeardNames starts(EventType::ZAZEN_START);
  skipTime(70);
  wait(2);
  // Proves that the idle time really did trigger an attempt to meditate. Without this, the next
  // check would also pass if nothing had happened at all.
  EXPECT_FALSE(starts.take().empty());
  EXPECT_FALSE(king().getIsZazening());
  press("btn_fish", 1);
  EXPECT_EQ(bagOf(role(), FISH_BAG).stacks.size(), 3u);  // basket, bait and fish
}

TEST_F(LifeSkills, WormsFromTheMainBagAreBait) {
  constexpr int WORM = 27003;
  give(role(), {item(WORM, 5)});
  enterAt(PIER_END);
  // The label adds both bags: 20 worms in the fish bag and 5 in the main bag.
  EXPECT_EQ(text("txt_bait"), "25");
  wearRod();
  give(role(), {item(WORM, 2)});
  press("btn_fish");
  // The cast moves the main bag's worms over and uses one: 20 + 5 + 2 - 1 = 26, with none left
  // behind.
  EXPECT_EQ(inFishBag(WORM), 26);
  EXPECT_EQ(bagOf(role()).count(WORM), 0);
}

TEST_F(LifeSkills, AFishStaysOnTheHookUntilTheFishBagHasRoom) {
  server().dice.alwaysLow();
  enterAt(PIER_END);
  wearRod();
  press("btn_fish");
  waitFor("收竿");
  // Keeps one stack whose guid is known, so that exactly one place can be freed later. The bag is
  // filled only after the bite, so it is the pull that meets the full bag.
  const auto rod = newStack(server().world, ROD);
  putStack(role(), rod, FISH_BAG);
  while (std::ssize(bagOf(role(), FISH_BAG).stacks) < capacityOf(role(), FISH_BAG))
    putStack(role(), newStack(server().world, ROD), FISH_BAG);
  press("btn_fish");
  waitFor("鱼篓满了，鱼还在钩上");
  EXPECT_EQ(text("txt_state"), "收竿");
  removeStack(role(), rod.baseData.guid, FISH_BAG);
  press("btn_fish");
  EXPECT_EQ(inFishBag(CRUCIAN), 1);
}

TEST_F(LifeSkills, WhoFishesPastMidnightFindsTheWormsOfTheNewDay) {
  constexpr int WORM = 27003;
  enterAt(PIER_END);
  trade(role(), {.take = {item(WORM, 20)}, .from = FISH_BAG});
  push(ServerRepFishingOver{});
  EXPECT_EQ(text("txt_bait"), "0");
  // A full day crosses midnight whatever time the test starts at.
  skipTime(24 * 3600);
  wait();
  EXPECT_EQ(inFishBag(WORM), 20);
  EXPECT_EQ(text("txt_state") + text("txt_bait"), "钓鱼20");
}

TEST_F(LifeSkills, WhoCastsWhileWalkingStops) {
  enterAt(PIER_END);
  wearRod();
  tapTile({1, 34, 18});
  // Casting in mid-walk stops the walk first. The steps must not count as breaking off the new
  // cast, hence no interrupt message.
  press("btn_fish", 1);
  EXPECT_TRUE(has("reading_bar"));
  EXPECT_TRUE(server().received.all<ClientReqFishingInterrupt>().empty());
}

TEST_F(LifeSkills, TheButtonWaitsForTheSkillAndABiteShowsItAnywhere) {
  // Keeps the skill list from arriving by itself, so the button's conditions can be supplied one
  // at a time.
  server().ignore<ClientReqLifeSkillInfo>();
  enterAt(PIER_END);
  push(ServerRepFishingOver{});
  EXPECT_FALSE(has("btn_fish"));
  push(ServerRepLearningLifeSkill{.id = LifeSkill::FISHING, .level = 1});
  push(ServerRepLifeSkillInfo{{{.id = LifeSkill::FISHING, .level = 1}}});
  EXPECT_TRUE(has("btn_fish"));
  push(ServerRepAllowFishing{.flag = false});
  push(ServerRepFishingOver{});
  EXPECT_FALSE(has("btn_fish"));
  push(ServerRepFishingFinish{});
  // The joined text equals the state alone, so the bait label must be empty while a fish is on the
  // hook. The bite shows the button even though fishing was just disallowed.
  EXPECT_EQ(text("txt_state") + text("txt_bait"), "收竿");
  startFight(role(), {.monsterIds = {401010001}});
  wait();
  EXPECT_FALSE(has("btn_fish"));
}

TEST_F(LifeSkills, TheFishBagFollowsTheBagMessagesAndTheBasket) {
  enterAt(PIER_END);
  openCard("钓鱼");
  press("fishPnl");
  // With no basket worn, the slot opens no tip.
  EXPECT_FALSE(has("btnUse"));
  press("row_2/img_color");
  press("btnUse");
  // The worn basket gives 24 rows. After it is taken off, row 17 is gone too.
  EXPECT_TRUE(has("row_24") && !has("row_25"));
  press("fishPnl");
  EXPECT_EQ(text("txt_use"), "卸下");
  press("btnUse");
  EXPECT_EQ(server().last<ClientReqFishingEquip>(), (ClientReqFishingEquip{.guid = 20, .flag = 2}));
  EXPECT_FALSE(has("row_17"));
  EXPECT_EQ(inFishBag(BASKET), 1);

  // Joins the cached guids in list order, so one comparison covers both content and order.
  const auto guids = [] {
    std::string all;
    for (const auto& item : Cache::handArtCache().getAllFishItems())
      all += std::to_string(item.baseData.guid);
    return all;
  };
  // Starts with guids 1 to 4. The add replaces stack 1's count with 5, the delete removes 2, the
  // change for unknown guid 9 is ignored, and the result of 0 alters nothing. That leaves "134",
  // and the first two rows read 5 and 7.
  push(ServerInitBagItem{.type = FISH, .userItem_list = {stack(1), stack(2), stack(3, 7), stack(4, 1, 999)}});
  push(ServerAddItem{.type = FISH, .userItem = stack(1, 5)});
  push(ServerDelItem{.guid = 2, .type = FISH});
  push(ServerItemCountChange{.guid = 9, .count = 9, .type = FISH});
  push(ServerNotifyItemProcessResult{.guid = 0, .moveType = 1, .result = 0, .type = FISH});
  EXPECT_EQ(guids(), "134");
  EXPECT_EQ(text("row_1/txt_num") + text("row_2/txt_num"), "57");
  press("row_3/img_color");  // an unknown item
  EXPECT_FALSE(has("clickPnl"));
  // The same message with result 1 empties the list.
  push(ServerNotifyItemProcessResult{.guid = 0, .moveType = 1, .result = 1, .type = FISH});
  EXPECT_FALSE(has("row_1/img_color"));
}

TEST_F(LifeSkills, AStackThatGrowsInTheFishBagStaysUnderTheFinger) {
  enterAt(PIER_END);
  openCard("钓鱼");
  push(ServerInitBagItem{.type = FISH, .userItem_list = {stack(1)}});
  wait(1);
  // The stack changes between touch down and touch up. The tap only counts if the row under the
  // finger survives the update instead of being rebuilt.
  const pv::Point finger = middleOf("row_1/img_color");
  pv::TouchDispatch::down(0, finger);
  push(ServerAddItem{.type = FISH, .userItem = stack(1, 5)});
  pv::TouchDispatch::up(0, finger);
  wait();
  EXPECT_TRUE(has("clickPnl"));
}

TEST_F(LifeSkills, ATipNeverActsOnAnotherItemThanItShows) {
  enterAt(PIER_END);
  // Read before the removal, because the cache may no longer find the rod afterwards.
  const std::int64_t rod = Cache::handArtCache().getFishBagItemInfo(ROD)->baseData.guid;
  openCard("钓鱼");
  press("row_1/img_color");
  removeStack(role(), rod, FISH_BAG);
  wait();
  press("btnUse");
  // The row's content has changed, yet the tip still sends the guid of the item it was opened for.
  EXPECT_EQ(server().last<ClientReqFishingEquip>().guid, rod);

  push(ServerRepFishingEquipInfo{{{.part = 19, .id = ROD}}});
  press("polePnl");
  push(ServerRepFishingEquipInfo{{{.part = 19, .id = ROD + 1000}}});
  press("btnUse");
  // Another item now fills the slot, so the press sends nothing; the one request is the earlier
  // one.
  EXPECT_EQ(server().received.all<ClientReqFishingEquip>().size(), 1u);
}

TEST_F(LifeSkills, CardsRefuseWhatIsNotOpenYet) {
  server().ignore<ClientReqLifeSkillInfo>();
  enterGame();
  openWindow();
  EXPECT_EQ(text("row_4/level"), "(0/5)");
  push(ServerRepLifeSkillInfo{{{.id = 1, .level = 3}}});
  // A skill missing from the list counts as level 0.
  EXPECT_EQ(text("row_4/level") + text("row_5/level"), "(3/5)(0/5)");
  Heard opened(EventType::PUBLIC_OPEN_VIEW);
  press("row_1/img_iconBg");
  EXPECT_TRUE(has("在背包里点“修理”"));
  for (const char* card : {"row_2", "row_3", "row_4"}) press(std::string(card) + "/img_iconBg");
  // Covers the first four cards together: none of them opened a view.
  EXPECT_TRUE(opened.empty());
  raiseToLevel(role(), lifeskillconfig::weaponLimit());
  wait(5);
  press("row_4/img_iconBg");
  EXPECT_EQ(text("row_2/txt_exp"), "0/100");
}

TEST_F(LifeSkills, WonFightsTrainTheWornWeapon) {
  Role& demo = demoRole();
  const int kind = rowOf(wornBy(demo).at(1)).weaponType;
  const int before = lifeSkillLevel(demo, kind);
  const std::vector<int> foes(80, 401010001);
  // The same kills are used for both outcomes, so only winning can explain the gain.
  demo.notify(FightEnded{.outcome = FightOutcome::lost, .kills = foes});
  EXPECT_EQ(lifeSkillLevel(demo, kind), before);
  demo.notify(FightEnded{.outcome = FightOutcome::won, .kills = foes});
  EXPECT_GT(lifeSkillLevel(demo, kind), before);
}

TEST_F(LifeSkills, MarkedPiecesBecomeWashPoints) {
  give(role(), {item(BRACER, 2), item(BELT), item(BOOTS), item(CLOAK)});
  enterGame();
  openCard("分解");
  EXPECT_FALSE(has("晚照披风"));  // needs level 2
  press("check7");
  EXPECT_TRUE(has("分解后共有分解值：47，可洗炼、打造"));  // 8 + 8 + 11 + 20
  press("check3");
  press("犀皮护腕[1]/../img_iconBg");
  // check3 takes out the boots, 47 - 20 = 27, and the tap takes out one bracer, 27 - 8 = 19. The
  // check7 box stays selected although some of its pieces are unmarked.
  EXPECT_TRUE(has("分解后共有分解值：19，可洗炼、打造") && has("check7/img_selected"));
  press("btn_decompose");
  EXPECT_FALSE(has("btn_decompose"));
  EXPECT_EQ(Cache::playerCache().getRootExp(), 19);
  // The unmarked bracer is the one piece left; the other bracer and the belt were used.
  EXPECT_EQ(bagOf(role()).count(BRACER) + bagOf(role()).count(BELT), 1);
}

TEST_F(LifeSkills, PiecesWhoseAnswerWasLostWithTheLineAreNotOfferedAgain) {
  give(role(), {item(BRACER)});
  enterGame();
  openCard("分解");
  press("check7");
  // The server carries out the request but its answer is lost, so the client has to learn from
  // elsewhere that the piece is gone.
  loseAnswerTo([&] { press("btn_decompose"); });
  EXPECT_EQ(bagOf(role()).count(BRACER), 0);
  EXPECT_FALSE(has("犀皮护腕"));
}

TEST_F(LifeSkills, NoPieceStaysInAFullBagForever) {
  // Checks the item table itself: equipment that level 5 refuses could not be decomposed at any
  // level.
  for (const ItemRow& row : srditemReader::all())
    EXPECT_TRUE(!row.isEquipment() || resolveitems::accepts(row, 5)) << row.name;
}

TEST_F(LifeSkillScreens, PurplePiecesAreMeltedAfterAQuestion) {
  give(role(), {item(BELT), item(BOOTS)});
  enterGame();
  openCard("分解");
  press("check7");
  press("btn_decompose");
  // Nothing may be sent before the question is answered. Cancelling keeps the marks, so the second
  // press asks again.
  EXPECT_TRUE(server().received.all<ClientReqResolveEquipment>().empty());
  shoot("life/decompose_question");
  press("取消");
  press("btn_decompose");
  press("确定");
  EXPECT_EQ(bagOf(role()).count(BELT) + bagOf(role()).count(BOOTS), 0);
}

TEST_F(LifeSkillScreens, DecompositionAtTheTopLevelAndOfAPieceThatHasGone) {
  give(role(), {item(BRACER), item(BELT)});
  practiseLifeSkill(role(), LifeSkill::DECOMPOSE, 100000);
  enterGame();
  openCard("分解");
  EXPECT_EQ(text("txt_exp"), "已满级");
  EXPECT_EQ(find<pv::LoadingBar>("bar_exp")->getPercent(), 100);
  press("check7");
  // The belt goes after it was marked. One missing piece makes the whole request fail, so the
  // bracer stays.
  take(role(), {item(BELT)});
  press("btn_decompose");
  EXPECT_EQ(bagOf(role()).count(BRACER), 1);

  take(role(), {item(BRACER)});
  press("btn_decompose/../close");
  wait(4);
  press("row_2/img_iconBg");
  shoot("life/decompose_empty");
}

TEST_F(LifeSkillScreens, AFaceIsLearnedAndPutOn) {
  give(role(), {studyPoints(150)});
  enterGame();
  openDimmedView(UIMap::CHANGE_FACE_LEARN_SKILL);
  wait();
  press("btn_learn");
  // With no face chosen, the button sends nothing.
  EXPECT_TRUE(server().received.all<ClientReqLearnChangeFace>().empty());
  EXPECT_NE(find("row_1/txt_roleLvNum")->getColor(), find("row_2/txt_roleLvNum")->getColor());
  press("row_1/img_bg");
  press("btn_learn");
  give(role(), {studyPoints(3)});  // as every minute of the hang-up does
  wait();
  // 150 + 3 - 100 = 53 points. The learned face is now in row 5, and the later points update must
  // not lose its selection.
  EXPECT_TRUE(has("53/10000") && has("row_5/杜守田") && has("row_5/img_selected") &&
              has("row_5/img_learned"));
  wait(4);
  shoot("life/learn_face");
  closeWindow("bg/学习易容");

  openCard("易容");
  press("row_4/img_bg");
  shoot("life/face_tip");
  tap(pv::Point{20, 20});
  wait();
  press("row_1/img_bg");
  shoot("life/faces");
  press("btnChange");
  wait(2);
  EXPECT_FALSE(has("ScrollView"));
  shoot("life/changing_face");
  waitUntil([this] { return !has("reading_bar"); });
  EXPECT_EQ(Cache::handArtCache().getProgress(LifeSkill::CHANGE_FACE).exp, 10);

  const auto king = Cache::mapCache().kingEntityData;
  const auto elder = static_cast<std::uint32_t>(scenesReader::findNpcInfo(601)->modelId);
  wait(2);
  shoot("life/changed_face");
  EXPECT_EQ(king->getModelId(), elder);
  // Joins after the change, so the new model must already be in the appearance message; the return
  // to the old one reaches this player as a property change.
  OtherPlayer& stone = join("石头");
  EXPECT_EQ(stone.last<ServerOtherActorAppear>().modelid, elder);
  skipTime(600);
  EXPECT_EQ(king->getModelId(), role().actor.modelId);
  EXPECT_EQ(stone.last<ServerEntityPropertyChange>().propertyList.front().propValue, role().actor.modelId);

  HandArtController::get().changeFace(601);
  wait();
  tapTile(openTile(2));
  wait(6);
  EXPECT_EQ(server().received.all<ClientReqChangeFaceInterrupt>().size(), 1u);
  // Walking breaks off the second change, which therefore trains nothing: the value is still 10
  // from the first.
  EXPECT_EQ(Cache::handArtCache().getProgress(LifeSkill::CHANGE_FACE).exp, 10);
}

TEST_F(LifeSkills, AFaceTrainsAsMuchAsItsTipSays) {
  constexpr int HEALER = 604;
  enterGame(demoRole());
  // The demo role may already have progress, so the gain is measured against this value.
  const int before = Cache::handArtCache().getProgress(LifeSkill::CHANGE_FACE).exp;
  HandArtController::get().changeFace(HEALER);
  wait(6);
  EXPECT_EQ(Cache::handArtCache().getProgress(LifeSkill::CHANGE_FACE).exp, before + 30);
}

TEST_F(LifeSkills, AnNpcWithoutFacesShowsAnEmptyList) {
  enterGame();
  EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_VIEW,
                                 {UIMap::CHANGE_FACE_LEARN_SKILL, {}, ChangeFaceSkillLearn::Opening{601}});
  wait();
  // The window must still open, with its button but no rows.
  EXPECT_TRUE(has("btn_learn") && !has("ScrollView/row_1"));
}

TEST_F(LifeSkillScreens, TheDemoRole) {
  enterGame(demoRole());
  openWindow();
  shoot("life/skills");
  press("row_4/img_iconBg");
  shoot("life/mastery");
  press("btn_tips");
  EXPECT_TRUE(has("tipsPanel"));
  press("tipsPanel");
  closeWindow("武器精通");
  press("row_2/img_iconBg");
  press("check2");
  shoot("life/decompose");
  EventDispatcher::dispatchEvent(EventType::PUBLIC_CLOSE_VIEW, {UIMap::EQUIP_COMPOSE_VIEW});
  wait();
  press("row_9/img_iconBg");
  shoot("life/fish_bag");
  // Taps a point inside the icon, converted to screen coordinates, instead of its middle.
  tap(find("row_5/img_color")->convertToWorldSpace({54, 90}));
  wait();
  EXPECT_FALSE(has("btnUse"));
  shoot("life/fish_tip");
}
