// The days after the story: each has an errand, which leads to something that goes on.
#include "StoryTest.h"
#include "app/modules/Quest/QuestCache.h"
#include "rules/Quests.h"
#include "rules/scene/Stage.h"

using namespace standin;

namespace {

constexpr int GREETING = 8, CAVERN = 19, ESTATE = 20, CARRIAGE = 21, SHOP = 22;
constexpr int MESSENGER = 652;
constexpr double DAY = 24 * 3600;

// The role has nothing but daily errands left, as quests of the other types are skipped. Level 12
// is enough for the cavern floor marked with 10, and the coins pay for the errand at the shop.
class DailyErrandsScreens : public StoryTest {
 protected:
  DailyErrandsScreens() {
    for (const QuestRow* quest : QuestReader::getQuests())
      if (quest->type != Define::EQuestType::qtDayLoop) skipQuest(role(), quest->id);
    raiseToLevel(role(), 12);
    give(role(), {coins(1000)});
  }

  std::vector<int> errands() {
    settle();
    std::vector<int> qids;
    for (const auto& quest : Cache::questCache().getQueryQuest()) qids.push_back(quest.qid);
    return qids;
  }
  // Waits for the loading screen to come before it waits for it to go. The second wait alone would
  // end at once if the screen were not up yet.
  void arrive() {
    waitFor("scene_loading");
    waitUntil([this] { return !has("scene_loading"); });
  }
  void sailTo(const std::string& place) {
    waitFor("chooser", 60);
    tap(place + "/..");
    arrive();
  }
  // The first tap on the tracker leads to the errand, the last one back to whoever takes it.
  void play(int qid) {
    tapQuest(qid);
    if (qid == CAVERN) {
      sailTo("第1层(10级)");
      tap("btn_exit_copy");
      arrive();
    } else if (qid == ESTATE) {
      sailTo("竹下庄");
      // The first talk meets the target, the second hands the errand in on the spot, so this
      // branch returns before the tracker is needed.
      tapNpc(MESSENGER);
      readDialog();
      tapNpc(MESSENGER);
      return handInInDialog(qid);
    } else if (qid == SHOP) {
      waitFor("看看货", 60);
      tap("看看货/..");
      waitFor("金创药");
      press("goods/金创药/../btn_buy");
      press("btn_confirm");
      press("back[2]/close");  // the goods
      press("close");
    } else {
      readDialog();
    }
    tapQuest(qid);
    handInInDialog(qid);
  }
};

}  // namespace

TEST_F(DailyErrandsScreens, FiveDaysLeadToFivePlacesByTapsAlone) {
  enterGame();
  std::set<int> played;
  for (int day = 1; day <= 5; ++day) {
    SCOPED_TRACE(day);
    ASSERT_EQ(errands().size(), 1);
    const int qid = errands().front();
    shoot("quests/errand_" + std::to_string(qid));
    const auto ingotsBefore = role().actor.YB;
    play(qid);
    EXPECT_GT(role().actor.YB, ingotsBefore);
    EXPECT_TRUE(errands().empty());
    played.insert(qid);
    moveToScene(role(), 1, {20, 20});  // the estate has no tracker
    wait(4);
    EXPECT_TRUE(has("竹下庄常有差事"));
    if (day == 5) shoot("quests/errands_done");
    skipTime(DAY);
    wait(3);
  }
  // Five days and five different errands: none may come twice within that time.
  EXPECT_EQ(played, (std::set{GREETING, CAVERN, ESTATE, CARRIAGE, SHOP}));
}
