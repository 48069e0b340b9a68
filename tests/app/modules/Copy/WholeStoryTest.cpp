// A newcomer's first hours, by taps alone: the main story in two parts.
#include "AtLoginForm.h"
#include "StoryTest.h"
#include "app/export/PimNetEngine.h"
#include "app/modules/Map/MapCache.h"
#include "rules/Quests.h"
#include "rules/scene/Stage.h"
#include "schema/binary/turnbase.h"

namespace {

constexpr int DRILLMASTER = 603, HOSTAGE = 607, RIDDLER = 608, TOAD = 633, GUARD = 660, STEWARD = 651;

// The steps build on one another: a play method expects the map on which the one before has left
// the player, so their order matters. The layout is checked before the taps, which spares the
// steps checks of their own.
class WholeStoryScreens : public AtLoginForm<StoryTest> {
 protected:
  /// Tips may cross a text while they fade, and windows while they open.
  void beforeTap() override {
    // Gives passing overlaps up to eight waits to clear. Whatever is still reported then fails the
    // test, and the picture count tells how far the story had come.
    for (int tries = 0; tries < 8 && !problems().empty(); ++tries) wait();
    EXPECT_EQ(problems(), std::vector<std::string>{}) << "after " << pictures_ << " pictures";
  }

  /// Lets the tips and effects of the last step fade, and checks the screen.
  void look(const std::string& name) {
    wait(3);
    shoot("story/" + std::to_string(++pictures_) + "_" + name);
  }

  void createRole() {
    start();
    wait();
    logIn("newcomer");
    waitFor("TextField");
    typeInto("TextField", "柳三");
    tap("btn_start");
    waitFor("柳汀渡口");
    // The newcomer's first screens are tapped away one by one until the layer over the map is
    // gone, however many there are.
    for (Attempts attempts; has("colorLayer"); attempts.next()) {
      tap({375, 667});
      wait(1);
    }
  }

  void playSparringQuest() {
    tapNpc(DRILLMASTER);
    acceptInDialog(5);
    tapQuest(5);
    waitFor("npc_dialog");
    look("drillmaster");
    tap("切磋/..");
    watchFight();
    tapQuest(5);
    handInInDialog(5);
  }

  void arrive() {
    // Both halves are needed: to ask merely whether the loading screen is gone would succeed
    // before the change of scene has even begun.
    waitFor("scene_loading");
    waitUntil([this] { return !has("scene_loading"); });
  }

  void playMill() {
    arrive();
    look("mill");
    tapNpc(RIDDLER);
    answerRiddles();
    look("riddles_answered");
    tapNpc(TOAD);
    watchFight();
    look("yard_cleared");
    findOnSmallMap(HOSTAGE);
    readDialog();
    look("bell");
    tap("解救/..");
    look("result");
    // Dismisses the result, behind which the window of the first clearing waits with its button.
    tap({375, 300});
    look("first_clear");
    tap("continueBtn");
    look("rescued");
    EXPECT_TRUE(find("contentText")->caption().starts_with("办妥了"));
    tap("btn_exit_copy");
    arrive();
  }

  /// Up to the last step, which the player's next taps and drags end.
  void followGuideTo(std::initializer_list<const char*> shown) {
    waitFor("guide/selectBg");
    // Each name is what must be on the screen after one tap of the guide, so three names mean
    // three taps. The short wait lets the guide move on first.
    for (const char* next : shown) {
      wait(0.3);
      tapGuide();
      waitFor(next);
    }
    wait(0.3);
  }

  /// Wine wins a companion.
  void playCompanionQuest() {
    takeNextQuest(13);
    followGuideTo({"pake_btn_5", "btn_give_gift", "gift_28172/giftButton"});
    // Both jars of item 28172 from the start of the second test go here.
    for (int jar = 0; jar < 2; ++jar) tap("gift_28172/giftButton");
    look("gifts");
    tap("presenter_btn");
    wait(3);
    tap("heroGiftNode/../close_btn");
    wait(3);
    tap("btn_recruit");
    look("companion");
    tap("close");
    tapQuest(13);
    handInInDialog(13);
  }

  void playLineUpQuest() {
    takeNextQuest(14);
    followGuide();
    look("line_up");
    tap("rightDown_btn");
    wait();
    tap("close_btn");
    wait();
    tapQuest(14);
    readDialog();
    watchFight();
    tapQuest(14);
    handInInDialog(14);
  }

  /// Learns from the scroll of the fourth quest.
  void playSecondArtQuest() {
    takeNextQuest(15);
    tap("btn_bag");
    wait();
    tap("bag_PageView/item_20405");
    tap("研习");
    followGuideTo({"pake_btn_4", "slot_2"});
    dragTo("list/横扫/../icon", "slot_2");
    look("second_art");
    tap("close");
    tapQuest(15);
    handInInDialog(15);
  }

  void playCavernQuest() {
    takeNextQuest(16);
    tapQuest(16);
    waitFor("chooser", 60);
    tap("第1层(10级)/..");
    arrive();
    look("cavern");
    tap("map_img_bg");
    wait(1);
    tap("center_" + std::to_string(GUARD) + "[1]");
    tap("close");
    wait(4);
    // Two fights with guards are needed; then the second floor comes up without a tap.
    for (int guard = 1; guard <= 2; ++guard) {
      tapNpc(GUARD);
      watchFight();
    }
    waitFor("回声洞第2层", 10);
    arrive();
    look("second_floor");
    EXPECT_TRUE(find("contentText")->caption().starts_with("差事办妥"));
    tap("btn_exit_copy");
    arrive();
    tapQuest(16);
    handInInDialog(16);
  }

  void playGuildQuest() {
    takeNextQuest(17);
    tapQuest(17);
    readDialog();
    tapQuest(17);
    handInInDialog(17);
  }

  void playEstateQuest() {
    takeNextQuest(18);
    tapQuest(18);
    waitFor("chooser", 60);
    tap("竹下庄/..");
    arrive();
    tapNpc(STEWARD);
    waitFor("山庄布局", 10);
    tap("山庄布局/..");
    waitFor("guide/selectBg");
    wait(0.3);  // the window opens
    // The drag is the last step of the guide, so the guide must be gone right after it.
    dragTo("客栈/../btn_house", "house_9");
    EXPECT_FALSE(has("guide/selectBg"));
    look("house");
    tap("villa_btn_close");
    tapNpc(STEWARD);
    handInInDialog(18);
    look("home");
  }

 private:
  int pictures_ = 0;
};

}  // namespace

TEST_F(WholeStoryScreens, FromTheLoginFormThroughSixQuestsAndOutOfTheMill) {
  createRole();
  playArrivalQuest();
  look("arrived");
  playBadgerQuest();
  look("badgers");
  playReedsQuest();
  look("reeds");
  playPastryQuest();
  look("pastry");
  playSparringQuest();
  look("sparring");

  goToQuestGiver(6);
  acceptInDialog(6);
  tapQuest(6);
  waitFor("chooser", 60);
  look("ferryman");
  tap("ScrollView_1/旧磨坊/..");
  playMill();
  look("back");
  tapQuest(6);
  handInInDialog(6);
  look("mill_done");

  // Asks the server's own record, since a screen could show a quest as done without the server
  // agreeing. The role is looked up by name because it was created by hand through the form.
  standin::Role& newcomer = *server().world.findRole("柳三");
  for (int qid = 1; qid <= 6; ++qid) EXPECT_TRUE(standin::isQuestDone(newcomer, qid)) << qid;
  EXPECT_GE(newcomer.actor.level, 10) << "the next quests need it";
  EXPECT_GT(newcomer.actor.inDefence, 0) << "no piece gives it, so it comes from the levels";
  EXPECT_FALSE(has("btn_exit_copy"));
}

TEST_F(WholeStoryScreens, AndOnToAHouseOfOnesOwn) {
  // Starts where the first test ends without playing it: six quests done, level 10, and the goods
  // that the quests ahead need, among them two jars of wine and the scroll.
  for (int qid = 1; qid <= 6; ++qid) standin::skipQuest(role(), qid);
  standin::raiseToLevel(role(), 10);
  standin::give(role(), {standin::coins(4800),
                         standin::item(28172, 2),
                         standin::item(20405),
                         {Define::number(Define::EAwardType::qatRenown), 0, 30}});
  beginStory();
  playCompanionQuest();
  playLineUpQuest();
  playSecondArtQuest();
  playCavernQuest();
  playGuildQuest();
  playEstateQuest();
  for (int qid = 13; qid <= 18; ++qid) EXPECT_TRUE(standin::isQuestDone(role(), qid)) << qid;
}
