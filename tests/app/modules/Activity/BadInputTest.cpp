// Configurations and progress that the server should never send.
#include <chrono>
#include <random>

#include "ActivityTest.h"
#include "app/managers/ModuleManager.h"
#include "schema/remote/command.h"

using pv::Json;
using BadActivities = ActivityTest;
using Proto::Command::EGateCommand;

namespace {

// One test per activity file: the parameter is the file's name, by which the served activity is
// looked up.
struct MutatedActivities : ActivityTest, testing::WithParamInterface<std::string> {};

/// Replaces, removes or repeats a few values anywhere in a tree.
class Mutation {
 public:
  // The seed fixes the whole sequence of draws, so a failing round can be repeated exactly.
  explicit Mutation(unsigned seed) : random_(seed) {}

  // Copies the tree from the root down and leaves the source untouched. The draw for a replacement
  // comes first at each level, so a whole branch, or the root itself, can become a single odd
  // value.
  Json of(const Json& json) {
    if (oneIn(12)) return anything();
    if (json.isRecord()) {
      Json made = Json::Record();
      // One key in twenty is left out. The values under "template" and "iconName" are copied as
      // they are, though they still vanish if a record around them is replaced.
      for (const auto& [key, value] : json.record())
        if (!oneIn(20)) made.set(key, key == "template" || key == "iconName" ? value : of(value));
      return made;
    }
    if (json.isList()) {
      Json made = Json::List();
      for (const Json& value : json.list()) {
        made.add(of(value));
        // The repeated entry is the original value and not its mutated copy, so a list can hold
        // both side by side and grow to twice its length at most.
        if (oneIn(20)) made.add(value);
      }
      return made;
    }
    return json;
  }

 private:
  bool oneIn(unsigned count) { return random_() % count == 0; }
  Json anything() {
    // Wrong types, numbers at the edges of 32 and 64 bits, separators without fields, too few or
    // negative fields, and empty or mixed containers.
    static const std::vector<Json> VALUES = {{},
                                             0,
                                             -1,
                                             1,
                                             2147483647,
                                             INT64_MAX,
                                             1e300,
                                             0.5,
                                             true,
                                             "",
                                             "x",
                                             "#,#,",
                                             "1#2#3",
                                             "3,1,1",
                                             "2,0,-5",
                                             "../../etc/passwd",
                                             "%s%s%n",
                                             "<font>",
                                             "99999999999999999999#1",
                                             Json::List(),
                                             Json::Record(),
                                             Json::List{1, "1", {}}};
    return VALUES[random_() % VALUES.size()];
  }

  std::mt19937 random_;
};

}  // namespace

TEST_P(MutatedActivities, HarmNobody) {
  enterGame(demoRole());
  const auto& served = standin::activitiesOf(server());
  // Each round mutates this copy, so the damage does not add up from one round to the next.
  const standin::Activity sample = *std::ranges::find(served, GetParam(), &standin::Activity::file);
  for (unsigned round = 0; round < 10; ++round) {
    SCOPED_TRACE(round);
    // The seed depends on round and activity alone: code 2023 in round 3 gives 32023. The content
    // is mutated before the progress with the same generator, so swapping the two would change
    // both.
    Mutation mutation(round * 10000 + static_cast<unsigned>(sample.code));
    standin::Activity changed = sample;
    changed.showContent = mutation.of(sample.showContent);
    standin::pushActivity(role(), changed);
    const Json progress = mutation.of(sample.progress);
    role().push(EGateCommand::ECmdGateActiveMsg,
                Proto::Public::SActiveMsg{.activeId = sample.id, .extendJson = progress.print()});
    wait(0.1);
    // The client may not know the activity after such a push. Then nothing is opened, and
    // surviving the push is the whole test of that round.
    if (const auto activity = Cache::activityCache().getActivityById(sample.id)) openActivity(*activity);
    ModuleManager::close(ModuleType::ACTIVITY);
    wait(0.1);
  }
  // After ten rounds in the same session, a page must still open and show its name.
  const standin::Activity& other = activity(GetParam() == "spending" ? 2023 : 2001);
  openActivity(static_cast<int>(other.code));
  EXPECT_TRUE(has(other.name));
}

// GoogleTest accepts only letters, digits and underscores in these names, and no name twice, which
// binds the names of the activity files as well.
INSTANTIATE_TEST_SUITE_P(Every, MutatedActivities, testing::ValuesIn(standin::activityFiles()),
                         [](const auto& test) { return test.param; });

TEST_F(BadActivities, AnEndlessListFreezesNobody) {
  const Json tier = Json().set("condt", 10).set("rewards", "3,20049,1");
  std::string rewards = "3,20049,1";
  for (int entry = 0; entry < 2000; ++entry) rewards += "#3,20049,1";
  // The parentheses ask for 20000 copies of one tier. Braces would make a list of two values.
  activity(2023).showContent.set("viewData", Json().set("data", Json::List(20000, tier)));
  activity(3002).showContent.set("viewData",
                                 Json().set("data", Json::List(20000, Json().set("name", "远方"))));
  activity(2001).showContent.set(
      "viewData", Json().set("data", Json::List{Json().set("condt", 1).set("rewards", rewards)}));
  enterGame();
  // Real time, measured after the entry: the three pages share the 20 seconds.
  const auto begin = std::chrono::steady_clock::now();
  for (const int code : {2023, 3002, 2001}) openActivity(code);
  EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(20));
  // Of the 20000 tiers, the cache may keep a hundred at most.
  EXPECT_LE(Cache::activityCache().getActivityById(2023)->activityData.size(), 100u);
}

TEST_F(BadActivities, APageThatIsFirstShownAfterItsActivityWasTakenAwaySaysSo) {
  constexpr int LEVEL_GIFTS = 2023, WAYS_TO_GROW = 3002;
  enterGame(demoRole());
  // Only this page is built before both activities lose their content. The other is first shown
  // afterwards, and it alone must tell that it is over.
  openActivity(LEVEL_GIFTS);
  for (const int code : {LEVEL_GIFTS, WAYS_TO_GROW}) {
    standin::Activity gone = activity(code);
    gone.showContent = Json();
    standin::pushActivity(role(), gone);
  }
  wait();
  EXPECT_FALSE(has("活动已结束"));
  tap("变强之路");
  waitFor("活动已结束");
  tap("冲级大礼");
  wait();
  EXPECT_FALSE(has("活动已结束")) << "it stays as it was";
}
