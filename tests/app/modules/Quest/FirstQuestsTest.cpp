#include "StoryTest.h"
#include "engine/scene/Scene.h"
#include "rules/Guides.h"
#include "rules/Quests.h"

using namespace standin;

namespace {

class FirstQuests : public StoryTest, public testing::WithParamInterface<int> {};

}  // namespace

TEST_P(FirstQuests, ANewPlayerGetsThroughThemByTapsAlone) {
  // Set before the story begins, so that every screen is laid out for this height.
  pv::setWinSize({750, static_cast<double>(GetParam())});
  beginStory();
  playArrivalQuest();
  playReedsQuest();
  playPastryQuest();

  for (const int qid : {1, 3, 4}) EXPECT_TRUE(isQuestDone(role(), qid)) << qid;
  for (const int guide : {1, 2, 3}) EXPECT_TRUE(hasSeenGuide(role(), guide)) << guide;
  EXPECT_EQ(bagOf(role()).count(20301), 0);  // the pastry
  EXPECT_EQ(bagOf(role()).count(20405), 1);  // the reward for it
  EXPECT_FALSE(has("npc_dialog") || has("guide"));
}

INSTANTIATE_TEST_SUITE_P(Height, FirstQuests, testing::Values(1334, 1624), testing::PrintToStringParamName());
