/*
 * Exercises toplists that share a page but differ in what they measure: power, stages of wings,
 * levels of pet lights, or guilds. A case first shapes the activity and its reward ranges, then
 * fixes the answer of the toplist request, and opens the page, which joins both. A rank alone does
 * not give a place: the value must also reach the threshold, and places without a fitting holder
 * show what they need.
 */
#include "ActivityTest.h"
#include "Heard.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/toplist.h"

using Proto::Command::EGateCommand;
using Proto::Command::EPublicCommand;
using Proto::Game::IToplistProxy;
using Proto::Game::SSeqKillBossInfo;
using Proto::Game::SSeqRACToplistData;
using Proto::Public::TPlayerToplist;

namespace {

constexpr int POWER = 4006, GUILD = 2034, WINGS = 4039, PET_LIGHT = 4009;

struct PowerToplists : ActivityTest {
  /// Makes the power toplist one of that code, with three places.
  void serve(int code, const std::string& rewards, const std::string& exRewards = "[]") {
    // Changes the server's activity in place, so it must happen before the player enters or be
    // pushed afterwards. Both lists have to be valid JSON, as the decoded result is used without a
    // check.
    standin::Activity& served = activity(POWER);
    if (code != POWER) served.code = static_cast<EActiveType>(code);
    pv::Json viewData;
    viewData.set("rewards", *pv::jsonDecode(rewards)).set("exRewards", *pv::jsonDecode(exRewards));
    served.showContent.set("viewData", viewData);
  }
  // Fixes the answer for whichever toplist is asked for; the rows are copied into the handler, and
  // mine = 0 stands for a player without a rank.
  void rank(std::vector<TPlayerToplist> rows, int mine = 0) {
    server().replace([=](standin::Role&, const IToplistProxy::getImmediateToplistInfo&) {
      return IToplistProxy::getImmediateToplistInfo::Results{.toplists = rows, .rank = mine};
    });
  }
};
using PowerToplistScreens = PowerToplists;

}  // namespace

TEST_F(PowerToplists, APlaceIsTakenOnceItsHolderHasThePowerForIt) {
  // The ranges cover places 1 to 3 and leave out 4. The list must end there, since the last range
  // would otherwise ask for two billion rows.
  serve(POWER, R"([{"min_r": 1, "max_r": 1, "condt": 500}, {"min_r": 2, "max_r": 3, "condt": 300},
                   {"min_r": 5, "max_r": 2000000000, "condt": 1}])");
  const struct {
    int myRank;
    const char* standing;
  } cases[] = {{1, "我的名次：1"}, {2, "我的名次：未上榜"}, {0, "我的名次：未上榜"}};
  // With 250 power the second row misses the 300 for its place, so a player ranked 2 is told to be
  // unranked.
  enterGame();
  for (const auto& [myRank, standing] : cases) {
    SCOPED_TRACE(myRank);
    rank({{.rank = 1, .ownerName = "<font color='#ff0000'>甲</font>", .valueOne = 610, .valueTwo = 610},
          {.rank = 2, .ownerName = "乙", .valueOne = 250, .valueTwo = 250}},
         myRank);
    openActivity(POWER);
    wait(0.5);
    EXPECT_TRUE(has("<font color='#ff0000'>甲</font>")) << "a name is no markup";
    EXPECT_TRUE(has("修为610"));
    EXPECT_FALSE(has("乙"));
    // The second match is asked for, as both place 2 and place 3 are free and need 300.
    EXPECT_TRUE(has("需修为300[2]"));
    EXPECT_FALSE(has("需修为1")) << "the places end before the first gap";
    EXPECT_TRUE(has(standing));
    ModuleManager::close(ModuleType::ACTIVITY);
  }
}

TEST_F(PowerToplists, AreFetchedOnceForEachShowing) {
  const auto fetches = [this] {
    return server().received.all<IToplistProxy::getImmediateToplistInfo>().size();
  };
  serve(POWER, R"([{"min_r": 1, "max_r": 1, "condt": 500}])");
  enterGame();
  rank({});
  openActivity(POWER);
  // Counted after the opening, so that only a fetch caused by the pushed activity would raise the
  // number.
  const std::size_t before = fetches();
  serve(POWER, R"([{"min_r": 1, "max_r": 1, "condt": 700}])");
  pushActivity(role(), activity(POWER));
  wait();
  EXPECT_TRUE(has("需修为700")) << "the page follows the activity";
  EXPECT_EQ(fetches(), before);
}

TEST_F(PowerToplists, StagesHaveAListOfExtraRewardsFirst) {
  // A value holds the stage times 100 plus the stars: 1103 is stage 11 with 3 stars.
  serve(WINGS, R"([{"min_r": 1, "max_r": 1, "condt": 1005}, {"min_r": 2, "max_r": 3, "condt": 805}])",
        R"([{"min_r": 1, "max_r": 1, "condt": 1104}])");
  enterGame();
  rank({{.rank = 1, .ownerName = "甲", .valueOne = 1103}, {.rank = 2, .ownerName = "乙", .valueOne = 704}},
       2);
  openActivity(WINGS);
  wait(0.5);
  // The extra reward needs 1104, so the leader misses it by one star but still takes first place
  // in the normal list, which needs 1005.
  EXPECT_TRUE(has("--/11阶4星"));
  EXPECT_TRUE(has("11阶3星/10阶5星"));
  EXPECT_TRUE(has("--/8阶5星"));
  EXPECT_TRUE(has("我的羽翼：0阶0星"));
  // Rank 2 with 704 does not reach the 805 of that place.
  EXPECT_TRUE(has("我的名次：未上榜"));
}

TEST_F(PowerToplists, PetLightsShowTheirLevelBesideTheStageThatIsNeeded) {
  serve(PET_LIGHT, R"([{"min_r": 1, "max_r": 2, "condt": 305}])");
  enterGame();
  // The threshold is compared with the stage in valueOne, 401 against 305, while the page shows
  // the level 41.
  rank({{.rank = 1, .ownerName = "甲", .level = 41, .valueOne = 401}}, 1);
  openActivity(PET_LIGHT);
  wait(0.5);
  EXPECT_TRUE(has("41/3阶5星"));
  EXPECT_TRUE(has("--/3阶5星"));
  // This toplist has no line for the player's own rank, neither with a number nor without.
  EXPECT_FALSE(has("我的名次：1"));
  EXPECT_FALSE(has("我的名次：未上榜"));
}

TEST_F(PowerToplists, GuildsAreListedByName) {
  enterGame();
  openActivity(GUILD);
  wait(0.5);
  EXPECT_TRUE(has("汀上会"));
  EXPECT_TRUE(has("白石社"));
  EXPECT_TRUE(has("需达到1级[2]"));
  // Must listen before the tap, as the first event heard is the one checked.
  const Heard opened(EventType::PUBLIC_OPEN_MODULE);
  tap("去提升");
  EXPECT_EQ(opened.at(0).moduleType, ModuleType::GUILD);
  EXPECT_TRUE(ModuleManager::getView(UIMap::JOIN_GUILD));
}

TEST_F(PowerToplistScreens, Stages) {
  serve(WINGS, R"([{"min_r": 1, "max_r": 3, "condt": 905, "rewards": "3,25160,1#3,20049,10"},
                   {"min_r": 4, "max_r": 9, "condt": 805, "rewards": "3,25140,1"}])",
        R"([{"min_r": 1, "max_r": 2, "condt": 1104, "rewards": "3,28122,1"}])");
  enterGame(demoRole());
  openActivity(WINGS);
  wait(1);
  shoot("activity/wing_toplist");
}

TEST_F(PowerToplistScreens, NobodyYet) {
  enterGame(demoRole());
  // Toplists get their rows in different ways: some by request, which answers with nothing here,
  // others by the empty pushes that follow.
  rank({});
  role().push(EGateCommand::ECmdGatePushKillBossData, SSeqKillBossInfo{});
  role().push(EPublicCommand::ECmdPublicSendFlowerPushData, SSeqKillBossInfo{});
  wait();
  for (const int code : {POWER, 2035, GUILD, 4057, 2016, 2031}) {
    openActivity(code);
    // Sent after the opening and with the code of the page, as this push names the activity it
    // belongs to.
    role().push(EGateCommand::ECmdGatePushRACToplistData, SSeqRACToplistData{.activeCode = code});
    wait(1);
    shoot("activity/empty_" + activity(code).file);
  }
}
