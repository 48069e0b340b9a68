// The knight window and the views around it, played by the demo role.
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/managers/KVTTipManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Hero/Components/HeroGiveGiftView.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Hero/HeroModule.h"
#include "config/Skills.h"
#include "engine/nodes/Label.h"
#include "engine/widgets/LoadingBar.h"
#include "rules/Formations.h"
#include "rules/Knights.h"
#include "schema/binary/knighterrant.h"

using namespace Protos;
using namespace standin;

namespace {

constexpr int SHEN = 1011, QI = 1012, MO = 1013, LEI = 1016, WEN = 1017, DUAN = 1018;
constexpr int WINE = 28172, PAINTING = 28171, NOTE = 29001, JADE_BOOK = 29005, PILL = 29006;
constexpr int BREATH_ART = 35011, TIDE_ART = 35012;

class KnightWindow : public GameTest {
 protected:
  // Enters with the demo role, so a test that needs another stock has to change that role before
  // calling this.
  void openList() {
    enterGame(demoRole());
    ModuleManager::open(ModuleType::HERO);
    wait();
  }
  // The knight is found by the name on the selector and the tab by its node name; the selection
  // comes first, as the tabs show the chosen knight.
  void openTraining(const std::string& knight, const std::string& tab) {
    openList();
    tap("hero_forge");
    tap("selector/" + knight);
    tap(tab);
  }
  void openGifts() {
    tap("赠礼");
    wait();
  }
  void tapTimes(const std::string& path, int times) {
    for (int i = 0; i < times; ++i) tap(path);
  }

  /// "level: progress/needed"
  std::string preview() { return text("hero_min_text") + ": " + text("min_friend") + text("max_friend"); }
  // Returns a copy, so changing it doesn't touch the role on the server. The role has to have the
  // knight.
  KnightData knight(int id) { return *findKnight(role(), id); }
  // Tells the client about points that the role on the server doesn't have. The next real report
  // of this knight brings the true number back.
  void pushFriendliness(int id, std::uint32_t points) {
    KnightData changed = knight(id);
    changed.friendly = points;
    server().push(ServerSendKnightErrantInfo{changed});
    settle();
  }
  // Yields an empty record when the bag has none, so an expectation built after the last piece is
  // gone would silently compare with nothing.
  CommConsumeData some(int itemId, std::uint16_t count) {
    for (const Stack& stack : bagOf(role()).stacks)
      if (std::cmp_equal(stack.baseData.wItemId, itemId))
        return {.count = count, .guid = stack.baseData.guid};
    return {};
  }
};

TEST_F(KnightWindow, ANewPlayerWinsAKnightWithGiftsAndRecruitsHim) {
  raiseToLevel(role(), 2);
  // Just enough: two bottles of wine for the friendship, and the renown that recruiting asks for.
  give(role(), {item(WINE, 2), {Define::number(Define::EAwardType::qatRenown), 0, 20}});
  enterGame();
  tap("btn_pack");
  wait();
  tap("pake_btn_5");
  wait();
  EXPECT_TRUE(has("knight_1011/grey"));
  EXPECT_TRUE(has("knight_1012/unknown"));
  EXPECT_EQ(text("panel/hero_xiuwei_text"), "0");
  EXPECT_EQ(text("missing_friendship"), "赠礼可增进，还差50点");
  tap("招募");
  // The refusal names the same gap as the panel, 50 points.
  waitFor("友好还差50点，先送些礼物吧");

  openGifts();
  tapTimes("gift_28172/giftButton", 3);  // the third is one more than the stack holds
  // Two bottles at 30 points make 60. Levels 1 to 3 begin at 0, 20 and 50, so level 3 is reached
  // with 10 of its 40 points.
  EXPECT_EQ(preview(), "3: 10/40");
  tap("赠送");
  waitFor("gift_flower");
  // The preview before sending and the state after the answer have to agree.
  EXPECT_EQ(preview(), "3: 10/40");
  EXPECT_FALSE(has("gift_28172"));
  // The branch behind the gift view still shows the old level, and the new flower appears once the
  // view is closed.
  EXPECT_FALSE(has("flower_4"));
  EXPECT_EQ(text("missing_friendship"), "") << "only the flowers wait for the new one";
  tap("取消");
  waitFor("flower_4");

  tap("招募");
  wait();
  EXPECT_EQ(teamOf(role()), std::vector{SHEN});
  EXPECT_TRUE(isInAttackLineUp(role(), SHEN)) << "the first companion fights at once";
  EXPECT_FALSE(has("knight_1011/grey"));
  EXPECT_TRUE(has("已在队中"));
  EXPECT_NE(text("panel/hero_xiuwei_text"), "0");
  EXPECT_FALSE(has("btn_recruit"));
}

TEST_F(KnightWindow, ThePanelFollowsTheFriendlinessWithoutAFlowerToo) {
  openList();
  const auto& levels = knighterrantconfig::get().friendlys;
  // The sum of the first two needs lands exactly on the start of the second level, so its name has
  // to appear at once.
  pushFriendliness(SHEN, static_cast<std::uint32_t>(levels[0].needFriendly + levels[1].needFriendly));
  EXPECT_EQ(text("friendly_name"), levels[1].name) << "the gift view was closed before the answer";

  openGifts();
  std::uint32_t all = 0;
  // The sum of all needs is the point at which the last level is reached.
  for (const auto& level : levels) all += static_cast<std::uint32_t>(level.needFriendly);
  pushFriendliness(SHEN, all);
  EXPECT_EQ(text("friendly_name"), levels.back().name) << "the last level has no effect";
}

TEST_F(KnightWindow, TheButtonsActOnTheKnightThatThePanelShows) {
  openList();
  // Changing the shelf alone leaves the panel on the knight shown before.
  tap("hero_role_2");
  EXPECT_TRUE(has("panel/沈鸥生")) << "until another is tapped";
  tap("hero_role_1");
  tap("knight_1013");
  // The report is about another knight than the chosen one and must not pull the choice over to
  // him.
  pushFriendliness(SHEN, 1);
  EXPECT_TRUE(has("knight_1013/mark")) << "an update keeps the choice";
  tap("btn_recruit");
  wait();
  EXPECT_EQ(server().last<ClientTeamOpKnightErrant>().id, 1013u);

  // Calls the view directly, so the panel has to read the new state without a further tap.
  std::static_pointer_cast<HeroModule>(GameController::getCtrl(ModuleType::HERO)->getView())
      ->setKnightInfoUpdata(MO);
  EXPECT_TRUE(has("已在队中"));

  tap("hero_role_3");
  // A knight who can't be befriended yet: the panel offers no actions, gifts, flowers or skill
  // details for him.
  tap("knight_1018");
  for (const char* name : {"btn_recruit", "btn_give_gift", "btn_evaluate", "love_item_1", "flower_1"})
    EXPECT_FALSE(has(name)) << name;
  tap("aptitude_1");
  EXPECT_FALSE(has("skillInfo"));
}

// The list is opened again after training was closed, and recruiting must still reach it: the grey
// look has to go without reopening the window.
TEST_F(KnightWindow, TheListFollowsTheServerAfterTrainingWasClosed) {
  openTraining("沈鸥生", "btn_level2");
  tap("bag_btn_close");
  ModuleManager::open(ModuleType::HERO);
  wait();
  tap("hero_role_2");
  tap("knight_1016");
  tap("招募");
  wait();
  EXPECT_FALSE(has("knight_1016/grey"));
}

TEST_F(KnightWindow, AnEffectEndsWithItsWindow) {
  openList();
  // Leaves the window at three different moments of the effect. The two seconds afterwards let its
  // remaining steps fall due while the list is covered.
  for (const double seconds : {0.2, 0.9, 1.3}) {
    EventDispatcher::dispatchEvent(EventType::HERO_SHOWEFFEC);
    wait(seconds);
    tap("hero_forge");
    wait(2);
    tap("btn_left");
    wait();
  }
  EXPECT_TRUE(has("knight_1011"));
}

TEST_F(KnightWindow, GiftsArePreviewedTakenBackAndSentInTheOrderOfChoice) {
  openList();
  // 80 points are 50 for the start of level 3 and 30 of the 40 that lead on.
  pushFriendliness(SHEN, 80);
  openGifts();
  EXPECT_TRUE(has("gift_28172/Image_3"));
  EXPECT_TRUE(has("gift_28175/cryImg"));
  EXPECT_EQ(preview(), "3: 30/40");
  tap("gift_28171/giftButton");
  // The painting is worth 23 here: 80 + 23 = 103, which is 13 beyond the 90 where level 4 begins.
  EXPECT_EQ(preview(), "4: 13/50");
  // The report concerns another knight, so the points shown are unchanged and only the choice is
  // dropped.
  addKnightExperience(role(), QI, 10);
  wait();
  EXPECT_EQ(preview(), "3: 30/40") << "any report of a knight ends the choice";
  tap("gift_28171/giftButton");
  tap("gift_28171/close_btn");
  EXPECT_EQ(preview(), "3: 30/40");
  tap("gift_28172/giftButton");
  // Refreshing the view takes back what was chosen, just as the button on the cell does, so the
  // next tap on send has nothing to send.
  std::static_pointer_cast<HeroGiveGiftView>(ModuleManager::getView(UIMap::HERO_GIVE_GIFT_VIEW))
      ->upDataGiftLayer();
  EXPECT_EQ(preview(), "3: 30/40");
  EXPECT_FALSE(has("gift_28172/close_btn"));
  tap("赠送");
  wait();
  EXPECT_TRUE(server().received.all<ClientReqGiveGift>().empty());

  // Wine, painting, wine: the second bottle joins the first entry, and the entries keep the order
  // in which each gift was first chosen.
  for (const char* gift : {"gift_28172", "gift_28171", "gift_28172"}) tap(gift + std::string("/giftButton"));
  tap("赠送");
  wait();
  // The guids are looked up after the sending, which works because the demo role still has some of
  // both gifts left.
  EXPECT_EQ(server().last<ClientReqGiveGift>(),
            (ClientReqGiveGift{.id = SHEN, .guidDatalist = {some(WINE, 2), some(PAINTING, 1)}}));
}

TEST_F(KnightWindow, APreciousGiftIsPreviewedWithOneLevelAtMost) {
  constexpr int HAIRPIN = 28175;
  raiseToLevel(role(), 10);
  // One hairpin is worth 80 points to this knight, enough to pass several levels at once.
  give(role(), {item(HAIRPIN, 2)});
  enterGame();
  ModuleManager::open(ModuleType::HERO);
  wait();
  tap("knight_1012");
  openGifts();
  const std::string present = preview();
  tapTimes("gift_28175/giftButton", 2);
  // Each tap moves the preview up by one level at most. Two hairpins make 160 points, which would
  // be beyond level 3, but the preview stands at level 3 with 160 - 50 = 110.
  EXPECT_EQ(preview(), "3: 110/40");
  // Taking the gifts back has to undo the steps exactly.
  tapTimes("gift_28175/close_btn", 2);
  EXPECT_EQ(preview(), present);
  tap("gift_28175/giftButton");
  // One hairpin gives 80 points and one step up to level 2, which begins at 20: 60 of 30.
  EXPECT_EQ(preview(), "2: 60/30");
  tap("赠送");
  waitFor("gift_flower");
  // The answer of the server isn't held to one level: the same 80 points are level 3 with 30 of
  // 40.
  EXPECT_EQ(preview(), "3: 30/40");
}

TEST_F(KnightWindow, AHeldGiftCountsUpUntilItIsReleasedOrReplaced) {
  // A large stack, so that the count is limited by the time of the hold and not by the stock.
  give(demoRole(), {item(WINE, 50)});
  openList();
  openGifts();
  const pv::Point cell = middleOf("gift_28172");
  // A touch of about a second that counts up by itself. The second after the release shows that
  // the counting has stopped.
  pv::TouchDispatch::down(0, cell);
  wait(1.05);
  pv::TouchDispatch::up(0, cell);
  wait(1);
  EXPECT_EQ(text("gift_28172/left_text"), "9");

  pv::TouchDispatch::down(0, cell);
  wait(0.5);
  // The report arrives under the finger and clears the choice. The touch goes on for another
  // second, yet the count must stay at 0.
  pushFriendliness(SHEN, 0);
  wait(1);
  pv::TouchDispatch::up(0, cell);
  EXPECT_EQ(text("gift_28172/left_text"), "0");
}

TEST_F(KnightWindow, AStackThatShrankWhileItWasChosenIsRefused) {
  openList();
  openGifts();
  const std::uint32_t before = knight(SHEN).friendly;
  tapTimes("gift_28172/giftButton", 6);
  // The stock shrinks on the server between choosing and sending, so the client asks for more than
  // is left. The whole gift is refused, not cut down to the rest.
  take(role(), {item(WINE, 2)});
  tap("赠送");
  waitFor("芦花酿不足");
  EXPECT_EQ(knight(SHEN).friendly, before);
}

TEST_F(KnightWindow, AGiftWhoseAnswerWasLostWithTheLineIsNotOfferedAgain) {
  openList();
  openGifts();
  tap("gift_28172/giftButton");
  // The server gets the gift, but the client never hears of it. After the line is back the request
  // must not be repeated, and the cell must not stand there to be sent again.
  loseAnswerTo([&] { press("赠送"); });
  EXPECT_EQ(server().received.all<ClientReqGiveGift>().size(), 1u);
  EXPECT_FALSE(has("gift_28172"));
}

TEST_F(KnightWindow, TheLastLevelOfFriendlinessShowsAFullBar) {
  openList();
  openGifts();
  // Ten points short of the last level at 4640, so a single bottle is enough to fill the bar.
  pushFriendliness(SHEN, 4630);
  tap("gift_28172/giftButton");
  EXPECT_EQ(text("hero_min_text"), "30");
  EXPECT_TRUE(has("已满"));
  tap("gift_28172/close_btn");
  // Level 29 begins at 4340, and 4630 - 4340 = 290 of its 300 points.
  EXPECT_EQ(preview(), "29: 290/300");
  // The largest value the field can carry must still give the last level and a bar of exactly 100.
  pushFriendliness(SHEN, UINT32_MAX);
  EXPECT_EQ(text("hero_min_text"), "30");
  EXPECT_EQ(find<pv::LoadingBar>("hero_bar_load")->getPercent(), 100);

  tap("取消");
  wait();
  tap("knight_1011");
  EXPECT_TRUE(has("flower_25")) << "the branch of the best friend is full";
  EXPECT_EQ(text("friendly_name"), knighterrantconfig::get().friendlys.back().name);
}

TEST_F(KnightWindow, AConditionOfFriendlinessCountsTheEarnedPoints) {
  enterGame(demoRole());
  pushFriendliness(SHEN, 80);
  // The limit itself is enough, and it is compared with the 80 points earned in all, not with the
  // 30 shown inside level 3.
  EXPECT_TRUE(KVTTipManager::getCondition({Define::ECondType::ctKeFriendly, 80, SHEN}));
  EXPECT_FALSE(KVTTipManager::getCondition({Define::ECondType::ctKeFriendly, 81, SHEN}));
}

TEST_F(KnightWindow, ACommentIsWrittenAndLiked) {
  openList();
  tap("knight_1013");
  tap("btn_evaluate");
  waitFor("烟波钓叟");
  // With an empty field neither button sends a comment.
  tap("发表");
  tap("确定");
  EXPECT_TRUE(server().received.all<ClientCommentKnightErrant>().empty());

  // The markup has to come back as plain characters, both in the request and in the row.
  typeInto("TextField", "<b>好篙");
  tap("发表");
  waitFor("row_1/<b>好篙");
  EXPECT_EQ(server().last<ClientCommentKnightErrant>(),
            (ClientCommentKnightErrant{.id = MO, .name = role().name(), .content = "<b>好篙"}));
  tap("row_2/btn_appraise");
  waitFor("row_2/23");
  // Tapped again by its position; a comment that is already liked sends no second request.
  tap(middleOf("row_2/btn_appraise"));
  wait();
  EXPECT_EQ(server().received.all<ClientLikeComment>().size(), 1u);

  // A list that nobody asked for is shown while the view is open, but once it is closed an answer
  // must not bring it back.
  server().push(ServerRspCommentData{.commentList = {{.name = "路人", .content = "不请自来"}}});
  waitFor("row_1/不请自来");
  tap("btn_close");
  server().push(ServerRspCommentData{});
  wait();
  EXPECT_FALSE(has("发表"));
}

TEST_F(KnightWindow, LateCommentsStandUnderTheirOwnKnight) {
  openList();
  // Holds back only the comment lists, so the answer for the first knight arrives when his view is
  // closed and that of another is open.
  server().transient<Tampering>().delayOf = [](pv::RecordRef message) {
    return message.get<ServerRspCommentData>() ? 1 : 0;
  };
  tap("knight_1013");
  tap("btn_evaluate");
  run(0.3);
  tap("btn_close");
  tap("knight_1011");
  tap("btn_evaluate");
  wait(1.5);
  // The late answer belongs to 1013 and must not be shown under 1011, whose own comments follow
  // afterwards.
  EXPECT_FALSE(has("烟波钓叟"));
  wait(1);
  EXPECT_TRUE(has("一苇"));
}

TEST_F(KnightWindow, OneCommentIsLikedAfterTheOtherThoughTheAnswerBuildsThemAnew) {
  openList();
  tap("btn_evaluate");
  wait();
  // The answer to the first like rebuilds the rows while the finger is down on the second heart:
  // it is pressed after 0.7 and released 0.3 later, with the answer at about 0.8 in between. The
  // touch must still count.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 0.8; };
  tap("row_1/btn_appraise");
  run(0.7);
  const pv::Point heart = middleOf("row_2/btn_appraise");
  pv::TouchDispatch::down(0, heart);
  run(0.3);
  pv::TouchDispatch::up(0, heart);
  wait(2);
  EXPECT_EQ(server().received.all<ClientLikeComment>().size(), 2u);
}

TEST_F(KnightWindow, ACommentThatIsBeingWrittenOutlastsALike) {
  openList();
  tap("btn_evaluate");
  wait();
  // The draft stands in the field while the like brings a new list. It has to survive that, and go
  // only when it is published.
  typeInto("TextField", "好剑");
  press("row_1/btn_appraise");
  EXPECT_EQ(server().received.all<ClientLikeComment>().size(), 1u);
  press("发表");
  EXPECT_TRUE(has("row_1/好剑"));
  EXPECT_FALSE(has("TextField/好剑"));
}

TEST_F(KnightWindow, ACommentThatIsTooLongCanBeShortened) {
  openList();
  tap("btn_evaluate");
  std::string tooLong;
  // 41 characters, one more than the limit of forty.
  for (int i = 0; i < 41; ++i) tooLong += "好";
  typeInto("TextField", tooLong);
  tap("发表");
  wait();
  EXPECT_TRUE(has("评价最多四十个字"));
  // The refused text stays in the field, even when a like refreshes the rows, so the player can
  // shorten it.
  press("row_1/btn_appraise");
  EXPECT_TRUE(has(tooLong));
  typeInto("TextField", "好剑");
  tap("发表");
  wait();
  EXPECT_TRUE(has("row_1/好剑"));
}

TEST_F(KnightWindow, ExperienceItemsAreChosenAndFed) {
  // Leaves a single jade book, so that the second tap on it must have no effect.
  take(demoRole(), {item(JADE_BOOK, bagOf(demoRole()).count(JADE_BOOK) - 1)});
  openTraining("祁小铛", "btn_level1");
  tapTimes("btn_elixir_1", 3);
  tap("重选");
  // Choosing again returns the bar to the experience the knight already has.
  EXPECT_EQ(text("min_friend"), "2100");
  tapTimes("btn_elixir_5", 2);
  tapTimes("btn_elixir_1", 2);
  // Takes back one of the two notes, which leaves one book and one note: together 30200 on top of
  // the 2100.
  tap("btn_elixir_1/btn_delete");
  EXPECT_EQ(text("btn_elixir_5/item_num"), "1/1");
  EXPECT_EQ(text("min_friend") + text("max_friend"), "32300/2895");
  // Built before the feeding, because the only jade book is gone afterwards and its guid couldn't
  // be found any more.
  const ClientReqUpLevel expected{.id = QI, .guidDatalist = {some(JADE_BOOK, 1), some(NOTE, 1)}};
  tap("btn_level_up");
  wait();
  EXPECT_EQ(server().last<ClientReqUpLevel>(), expected);
  EXPECT_EQ(bagOf(role()).count(JADE_BOOK), 0);

  EXPECT_FALSE(has("btn_elixir_5/btn_delete")) << "what was fed is no longer chosen";

  tap("btn_elixir_1");
  // A report of the same knight without any change, and one of somebody else: neither may drop the
  // choice.
  refreshKnight(role(), QI);
  addKnightExperience(role(), SHEN, 1);
  wait();
  EXPECT_TRUE(has("btn_elixir_1/btn_delete")) << "other updates keep the choice";

  addKnightExperience(role(), QI, 4000);
  wait();
  EXPECT_EQ(text("level_text_2"), "12级");
  EXPECT_TRUE(has("selector/LV 12"));
}

TEST_F(KnightWindow, TheTappedKnightIsTrainedAfterTheTeamHasChangedItsOrder) {
  // Feeds one note to whoever is selected and returns the id that the server was asked for, which
  // can differ from the name on the screen if the selector mixes up its order.
  const auto trained = [this] {
    tap("btn_level1");
    tap("btn_elixir_1");
    tap("btn_level_up");
    wait();
    return static_cast<int>(server().last<ClientReqUpLevel>().id);
  };
  openTraining("祁小铛", "btn_level1");
  // The newcomer shifts the places in the selector, so a remembered position would now mean
  // somebody else.
  EventDispatcher::dispatchEvent(EventType::HERO_RECRUIT_KNIGHT, {MO});  // he comes before her
  wait();
  tap("selector/祁小铛");
  EXPECT_EQ(trained(), QI);

  while (knight(QI).level <= knight(MO).level) addKnightExperience(role(), QI, 20000);
  // Her higher level changes the order once more. This time nothing is tapped on the selector, and
  // the selection has to stay with her.
  wait();
  EXPECT_EQ(trained(), QI);
  tap("selector/莫横舟");
  EXPECT_EQ(trained(), MO);
}

TEST_F(KnightWindow, TheAptitudeIsRaisedForItsPrice) {
  openTraining("沈鸥生", "btn_level2");
  EXPECT_EQ(text("btn_elixir_1/elixir_count"), "4");
  tap("btn_promote_explain");
  EXPECT_TRUE(has("[资质6]"));
  // A tap elsewhere closes the explanation.
  tap({375, 80});
  EXPECT_FALSE(has("[资质6]"));
  // Both are read before the tap, because the price is checked as a difference: 4 pills and the
  // coins for aptitude 5.
  const std::int64_t pills = bagOf(role()).count(PILL), coinsBefore = role().actor.coin;
  tap("突破");
  wait();
  EXPECT_EQ(knight(SHEN).quality, 5);
  EXPECT_EQ(bagOf(role()).count(PILL), pills - 4);
  EXPECT_EQ(role().actor.coin, coinsBefore - knighterrantconfig::get().breakThroughTo(5).money);
  EXPECT_EQ(text("aptitude_left_text"), "5");
  EXPECT_EQ(text("btn_elixir_1/elixir_count"), "6") << "the price of the next tap";
  // The second tap reaches 6, the most this knight can have. The button still sends a third
  // request, and it is the server that says no.
  press("突破");
  EXPECT_EQ(knight(SHEN).quality, 6);
  press("突破");
  EXPECT_TRUE(has("资质已达上限")) << "the server refuses";
}

TEST_F(KnightWindow, TheTrainingPageShowsBothSetsOfThePlayersSkills) {
  openList();
  tap("hero_forge");
  for (const char* skill : {"拨浪棍", "推磨拳"})
    EXPECT_TRUE(has(std::string("role_skill_bg/") + skill)) << skill;
}

TEST_F(KnightWindow, TheInnerArtIsPractisedAndReplaced) {
  openTraining("沈鸥生", "btn_level3");
  EXPECT_EQ(text("martial_title"), "点水剑  32级");
  EXPECT_FALSE(has("btn_practice"));
  tap("btn_martial_4");
  tap("btn_practice");
  wait();
  // Read before the first expense, as the sum at the end covers practising, the breakthrough and
  // the new art.
  const std::int64_t pointsBefore = role().actor.lilian;
  tap("levelUp");
  waitFor("practice/LV.21");
  // The bar asks for a breakthrough after level 21, which raises the layer but not the level.
  tap("breakThrough");
  wait();
  EXPECT_EQ(knight(SHEN).xinfaLayer, 1);
  tap("practice/close");
  EXPECT_THAT(text("martial_title"), testing::EndsWith("21级"));

  tap("更换");
  wait();
  // The view must keep its own knight, as this shared id can be cleared by another window while it
  // is open.
  Cache::heroCache().setClickHeroId(0);  // as opening the bag does
  // Nothing is chosen yet, so the button only asks for a choice.
  tap("传授");
  waitFor("请选择学习的技能");
  // The labels lie inside the row, and the path climbs from them to the button that selects it.
  tap("养气诀/../../touchBtn");
  tap("传授");
  wait();
  EXPECT_FALSE(has("确定")) << "he knows it already";
  tap("听潮功/../../touchBtn");
  tap("detail");
  EXPECT_FALSE(has("detail"));
  tap("传授");
  tap("确定");
  wait();
  EXPECT_EQ(server().last<ClientKeSkillUpLevel>(),
            (ClientKeSkillUpLevel{.id = SHEN, .skillId = TIDE_ART, .nLevel = 1}));
  EXPECT_EQ(knight(SHEN).xinfaSkillId, 35012u);
  EXPECT_TRUE(has("听潮功/../已学会"));
  const Skill& own = *skillReader::getSkillConfig(BREATH_ART);
  const Skill& taught = *skillReader::getSkillConfig(TIDE_ART);
  // Three expenses: the practice from level 20, the last break of that layer, and the teaching of
  // the new art.
  EXPECT_EQ(role().actor.lilian,
            pointsBefore - own.lilianCost(20) - own.layer().breaks.back().value - taught.lilianCost(8));

  // Takes all the remaining points, so teaching the old art again fails for lack of them.
  take(role(), {studyPoints(role().actor.lilian)});
  wait();
  tap("养气诀/../../touchBtn");
  tap("传授");
  waitFor("学点不足");
}

TEST_F(KnightWindow, TheRecruitViewAsksOnlyForAChosenKnightWhoseConditionHolds) {
  enterGame(demoRole());
  Heard asked(EventType::HERO_RECRUIT_HERO);
  ModuleManager::showView(UIMap::METHODRECRUIT);
  wait();
  // The first tap comes without a choice, the second with a knight whose condition doesn't hold,
  // and the third after the choice was dropped by a tap beside the list. None of them may raise
  // the event.
  tap("btn_recruit");
  tap("hero_btn3");
  tap("knight_" + std::to_string(WEN));
  tap("btn_recruit");
  tap("hero_btn2");
  tap("knight_1016");
  tap({375, 100});
  tap("btn_recruit");
  EXPECT_TRUE(asked.empty());

  tap("knight_1016");
  tap("btn_recruit");
  wait();
  EXPECT_EQ(server().last<ClientRecruitKnightErrant>().id, 1016u);
  // The recruited knight leaves the view, as he can't be asked twice.
  EXPECT_FALSE(has("knight_1016"));
}

using KnightScreens = KnightWindow;

TEST_F(KnightScreens, List) {
  // Waits for the node of a step and then a fixed 0.18 seconds, so that each picture catches the
  // same moment of the effect.
  const auto shootEffect = [this](const std::string& screen, const std::string& step) {
    waitFor("give_gift_" + step);
    wait(0.18);
    picture("knights/" + screen + "_effect_" + step + ".png");
  };
  openList();
  shoot("knights/list");
  tap("knight_1013");
  tap("gift_btn_1");
  tap("aptitude_4");
  shoot("knights/list_tips");
  tap("hero_role_2");
  tap("knight_1015");
  shoot("knights/list_second");
  tap("hero_role_3");
  tap("knight_1018");
  shoot("knights/list_stranger");
  tap("hero_role_1");
  tap("knight_1011");
  tap("btn_evaluate");
  wait();
  tap("row_2/btn_appraise");
  wait();
  shoot("knights/comments");
  tap("btn_close");
  openGifts();
  tapTimes("gift_28172/giftButton", 6);
  shoot("knights/gifts");
  tap("赠送");
  // These steps play while the gift view is open. Steps 5 and 2 appear only after it is closed, so
  // the tap between the loops can't be moved.
  for (const char* step : {"1", "6", "3", "4"}) shootEffect("gifts", step);
  tap("取消");
  for (const char* step : {"5", "2"}) shootEffect("list", step);
}

TEST_F(KnightScreens, Training) {
  openList();
  tap("hero_forge");
  wait();
  shoot("knights/training_player");
  tap("selector/祁小铛");
  // The notes are chosen but not fed, so the picture shows the preview.
  tapTimes("btn_elixir_4", 3);
  wait();
  shoot("knights/training_level");
  tap("selector/乔百味");
  tap("btn_level2");
  wait();
  shoot("knights/training_quality");
  tap("selector/沈鸥生");
  tap("btn_level4");
  shoot("knights/training_karma");
  tap("btn_level2");
  tap("btn_promote_explain");
  shoot("knights/training_quality_tip");
  drag({110, 780}, {110, 1000});
  wait();
  tap("selector/岑素弦");
  tap("btn_level3");
  tap("btn_martial_4");
  wait();
  shoot("knights/training_martial");
  tap("更换");
  wait();
  tap("听潮功/../../touchBtn");
  shoot("knights/study");
  tap("close_btn");
  // Opened on top of the training, after the study view was closed.
  ModuleManager::showView(UIMap::METHODRECRUIT, {.isAddAlertBg = true});
  wait();
  tap("hero_btn2");
  shoot("knights/recruit");
}

TEST_F(KnightScreens, FullTeamOnATallScreen) {
  // Set before the game is entered, so that every window is laid out for the tall screen from the
  // start.
  pv::setWinSize({750, 1624});
  // Recruited on the server beforehand, so the client gets all of them with its first list.
  for (const int id : {LEI, WEN, DUAN}) recruitKnight(demoRole(), id);
  openList();
  tap("knight_1013");
  tap("入队");
  wait();
  tap("hero_role_3");
  tap("knight_1018");
  wait(3);
  shoot("knights/list_last");
  tap("hero_forge");
  wait();
  shoot("knights/training_tall");
  tap("btn_right");
  wait();
  // With nobody left to recruit, the entry to the recruit view is gone.
  EXPECT_FALSE(has("btn_recruit_entry"));
  // Scrolls the list far enough to show its end in the picture.
  drag(middleOf("cell_1012"), middleOf("cell_1012") + pv::Point{0, 380});
  wait(2);
  shoot("formations/full_team");
}

}  // namespace
