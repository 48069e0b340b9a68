/*
 * Checks the villa's rules: a knight's share in a mission's success, the merging of quest updates,
 * refresh prices and mission times. Each test calls start() before it touches a cache or the
 * configuration. getKnightSucceed is called without a VillaCache object and finds the knight in
 * the shared heroCache, so he has to be set there first.
 */
#include "GameTest.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Villa/VillaCache.h"

using VillaCacheTest = GameTest;

TEST_F(VillaCacheTest, AKnightsShareOfAMissionFollowsSkillsCraftsAndLevel) {
  start();
  // The first mission asks for skills 35003 and 35006, has two needs, and is of level 5. At these points
  // 沈鸥生 knows 35003 and the craft that adds a tenth.
  const auto share = [](int level, int friendly) {
    Cache::heroCache().setKnightInfoData({{.id = 1011,
                                           .level = static_cast<std::uint16_t>(level),
                                           .friendly = static_cast<std::uint32_t>(friendly)}});
    return VillaCache::getKnightSucceed(1011, {.tid = 1});
  };
  EXPECT_EQ(share(5, 100), 100);   // 3000 + 3333 + 3333 + 333
  EXPECT_EQ(share(7, 100), 106);   // and a fifth of 3333
  // Each level above or below the mission's 5 counts a tenth of 3333. Level 60 is 55 above, which
  // would be 5.5 times 3333, so here the cap decides.
  EXPECT_EQ(share(60, 100), 116);  // at most half of it
  EXPECT_EQ(share(1, 100), 86);    // 0.4 less
  EXPECT_EQ(VillaCache::getKnightSucceed(1012, {.tid = 1}), 0);
  EXPECT_EQ(VillaCache::getKnightSucceed(1011, {.tid = 77}), 0);
}

TEST_F(VillaCacheTest, QuestsAreMergedAndTheLastRefreshOfTheGroceryHasNoPrice) {
  start();
  VillaCache cache;
  cache.setVillaQuestData({{.sortId = 1, .tid = 1}, {.sortId = 2, .tid = 2}});
  cache.updataQuestData({{.sortId = 1, .tid = 1, .dispatchList = {1011}}, {.sortId = 3, .tid = 3}});
  // Merged by sortId, the quests are 1, 2 and 3. Quest 1 now has a knight sent out, so two are
  // left as open.
  EXPECT_EQ(cache.getVillaQuestData(VillaCache::QuestTab::open).size(), 2);
  EXPECT_TRUE(cache.getIsQuestState(1011));
  // The knight counts as busy through the dispatchList of a quest, so he is free once that quest
  // is gone.
  cache.removeQuestData(1);
  EXPECT_FALSE(cache.getIsQuestState(1011));
  EXPECT_EQ(VillaCache::getGroceryUpDataConsume(3, 1)->count, 1600);
  EXPECT_EQ(VillaCache::getGroceryUpDataConsume(4, 1), nullptr);
  EXPECT_EQ(VillaCache::getSmithyItemList(1).size(), 2);
}

TEST_F(VillaCacheTest, AMissionOfHoursLastsWholeOnes) {
  start();
  for (const auto& mission : villaconfig::get().missions) {
    if (mission.missionTime > 3600)
      EXPECT_EQ(mission.missionTime % 3600, 0) << mission.missionName << ": the window shows the hours only";
  }
}
