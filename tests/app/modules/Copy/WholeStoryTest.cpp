// A newcomer's first hour, by taps alone: from the login form through the six quests of the story.
#include "AtLoginForm.h"
#include "StoryTest.h"
#include "app/modules/Map/MapCache.h"
#include "rules/Quests.h"

namespace {

constexpr int DRILLMASTER = 603, HOSTAGE = 607, RIDDLER = 608, TOAD = 633;

class WholeStoryScreens : public AtLoginForm<StoryTest> {
 protected:
  /// Tips may cross a text while they fade, and windows while they open.
  void beforeTap() override {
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

  void playMill() {
    waitFor("scene_loading");
    waitUntil([this] { return !has("scene_loading"); });
    look("mill");
    tapNpc(RIDDLER);
    answerRiddles();
    look("riddles_answered");
    tapNpc(TOAD);
    watchFight();
    look("yard_cleared");
    findOnSmallMap(HOSTAGE);
    readDialog();
    tap("解救/..");
    look("result");
    tap({375, 300});
    look("first_clear");
    tap("continueBtn");
    look("rescued");
    tap("btn_exit_copy");
    waitFor("scene_loading");
    waitUntil([this] { return !has("scene_loading"); });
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
  look("end");

  standin::Role& newcomer = *server().world.findRole("柳三");
  for (int qid = 1; qid <= 6; ++qid) EXPECT_TRUE(standin::isQuestDone(newcomer, qid)) << qid;
  EXPECT_GE(newcomer.actor.level, 10) << "the elder sends the player on to the cavern";
  EXPECT_GT(newcomer.actor.inDefence, 0) << "no piece gives it, so it comes from the levels";
  EXPECT_FALSE(has("btn_exit_copy"));
}
