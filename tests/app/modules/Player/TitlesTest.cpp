/*
 * Follows titles and achievements from the request through the server to the cache. A title is
 * owned first; it can then be activated and displayed, which are two separate marks, and its life
 * bonus depends on the one or the other. An achievement goes from unmet to reached as the role's
 * own figures grow, and to claimed when its award is fetched. Updates of the name view are
 * collected by takeTitleUpdates(), which empties the listener, so each call tells only of what
 * came since the last one.
 */
#include "GameTest.h"
#include "Heard.h"
#include "app/export/PimNetEngine.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/core/Clock.h"
#include "rules/Mails.h"
#include "rules/Skills.h"
#include "schema/binary/achieve.h"
#include "schema/binary/knighterrant.h"
#include "schema/binary/title.h"

using namespace EventType;
using namespace standin;
using Cache::playerCache;
using EventDispatcher::dispatchEvent;
using testing::ElementsAre;
using testing::IsEmpty;
using enum AchieveInfo::State;
using enum TitleViewUpdate;

namespace {

constexpr int NEWCOMER = 1;  // permanent; +50 life while active
constexpr int GUARDIAN = 2;  // seven days; +30 life while owned
constexpr double DAY = 24 * 60 * 60;

Cost title(int id) { return {Define::number(Define::EAwardType::qatTitle), id, 1}; }

std::vector<TitleViewUpdate> takeTitleUpdates(Heard<PublicViewUpdate>& updates) {
  std::vector<TitleViewUpdate> found;
  for (const PublicViewUpdate& update : updates)
    if (update.viewPath == UIMap::HERO_NAME_INFO)
      found.push_back(std::any_cast<TitleViewUpdate>(update.values));
  updates.clear();
  return found;
}

AchieveInfo achievement(int id) { return playerCache().getAchieveData().at(id); }

using Titles = GameTest;
using Achievements = GameTest;

}  // namespace

TEST_F(Titles, AreActivatedAndDisplayedThroughTheServer) {
  give(role(), {title(NEWCOMER)});
  enterGame();
  const int life = playerCache().getMaxHp();
  const auto power = role().actor.fightValue;
  Heard updates(PUBLIC_VIEW_UPDATE);
  // Activating and displaying are separate requests, and each is answered with one refresh of the
  // marks.
  dispatchEvent(ACTIVA_TITLE, {NEWCOMER});
  dispatchEvent(SHOW_HERO_TITLE, {NEWCOMER});
  wait(2);
  EXPECT_EQ(playerCache().getHeroTitleName(), NEWCOMER);
  EXPECT_EQ(playerCache().getHeroTitleEquip(), NEWCOMER);
  EXPECT_EQ(playerCache().getMaxHp(), life + 50);
  EXPECT_EQ(role().actor.fightValue, power + 50);
  EXPECT_THAT(takeTitleUpdates(updates), ElementsAre(marks, marks)) << "a permanent title has no countdown";

  dispatchEvent(ACTIVA_TITLE, {NEWCOMER, TitleSwitch::off});
  dispatchEvent(SHOW_HERO_TITLE, {GUARDIAN});  // not owned
  // Lets the server handle both requests before the role enters again. The values below then come
  // from the server and not from what the client remembered.
  settle();
  enterGame();
  // getHeroTitleName() gives the active title, getHeroTitleEquip() the displayed one. The first
  // was switched off; the second stays, because a title that is not owned cannot take its place.
  EXPECT_EQ(playerCache().getHeroTitleName(), 0);
  EXPECT_EQ(playerCache().getHeroTitleEquip(), NEWCOMER);
  EXPECT_EQ(playerCache().getMaxHp(), life);
}

TEST_F(Titles, ATimedOneCountsDownOnceIsExtendedAndExpires) {
  enterGame();
  const int life = playerCache().getMaxHp();
  Heard updates(PUBLIC_VIEW_UPDATE);
  // The second grant extends the first: 7 + 7 = 14 days, with one entry in the list and the 30
  // life counted once.
  give(role(), {title(GUARDIAN), title(GUARDIAN)});
  wait(2.1);
  // One list update for each grant, then one tick a second. Two grants must not start two
  // countdowns, which would give four ticks in this time.
  EXPECT_THAT(takeTitleUpdates(updates), ElementsAre(list, list, countdown, countdown));
  EXPECT_EQ(playerCache().getTitleListLen(), 1);
  EXPECT_EQ(playerCache().getMaxHp(), life + 30);

  dispatchEvent(ACTIVA_TITLE, {GUARDIAN});
  dispatchEvent(SHOW_HERO_TITLE, {GUARDIAN});
  // After 13 of the 14 days it is still active. One day more ends it, which also clears both marks
  // and takes the bonus back.
  skipTime(13 * DAY);
  EXPECT_EQ(playerCache().getHeroTitleName(), GUARDIAN);
  skipTime(DAY);
  EXPECT_THAT(playerCache().getHeroTitleList(), IsEmpty());
  EXPECT_EQ(playerCache().getHeroTitleName(), 0);
  EXPECT_EQ(playerCache().getHeroTitleEquip(), 0);
  EXPECT_EQ(playerCache().getMaxHp(), life);
  EXPECT_EQ(mailsOf(role()).front().title, "称号到期");

  FlowManager::backToLogin();
  updates.clear();
  run(2);
  EXPECT_THAT(takeTitleUpdates(updates), IsEmpty());
}

TEST_F(Titles, LosingOneLeavesTheOthersMarks) {
  enterGame(demoRole());
  Heard updates(PUBLIC_VIEW_UPDATE);
  // The role owns both titles and has NEWCOMER active. Losing the other one refreshes the view but
  // must not clear that mark.
  server().push(Protos::ServerSendLostTitle{.titleId = GUARDIAN});
  settle();
  EXPECT_THAT(takeTitleUpdates(updates), ElementsAre(list, marks));
  EXPECT_EQ(playerCache().getHeroTitleName(), NEWCOMER);

  server().push(Protos::ServerSendLostTitle{.titleId = NEWCOMER});
  settle();
  EXPECT_EQ(playerCache().getHeroTitleName(), 0);
  EXPECT_EQ(playerCache().getHeroTitleEquip(), 0);
}

TEST_F(Achievements, AreReachedAndClaimedOnce) {
  enterGame();
  EXPECT_EQ(achievement(1001), (AchieveInfo{.state = unmet, .type = 1, .count = 1, .value = 5}));
  // A claim that comes too early is refused: the state stays as it was, at level 1 of the 5
  // needed.
  dispatchEvent(ACHIEVEMENT_AWARD, {.achieveType = 1, .id = 1001});
  settle();
  EXPECT_EQ(achievement(1001).state, unmet);

  raiseToLevel(role(), 5);
  settle();
  EXPECT_EQ(achievement(1001).state, reached);
  EXPECT_EQ(achievement(1002).state, unmet);
  const auto isLit = [] { return Cache::promptCache().isDotPromptByKey("achievement"); };
  EXPECT_TRUE(isLit());
  const std::int64_t now = pv::Clock::now();
  dispatchEvent(ACHIEVEMENT_AWARD, {.achieveType = 1, .id = 1001});
  // Sent again before the first answer is there, so the server has to refuse it. The 500 coins
  // show that the award was paid once.
  dispatchEvent(ACHIEVEMENT_AWARD, {.achieveType = 1, .id = 1001});
  settle();
  // Once claimed, the record carries the time of the claim, and its count and target are back at
  // their defaults.
  EXPECT_EQ(achievement(1001), (AchieveInfo{.state = claimed, .type = 1, .time = now}));
  EXPECT_EQ(playerCache().getPlayerCoin(), 500);
  EXPECT_FALSE(isLit());
  EXPECT_EQ(playerCache().getTitleListLen(), 1);
  waitFor("获得了称号：渡口新客");
}

TEST_F(Achievements, EachFollowsItsOwnConditionOnly) {
  give(role(), {coins(12'000)});
  enterGame();
  EXPECT_EQ(achievement(1004), (AchieveInfo{.state = reached, .type = 2, .count = 12'000, .value = 10'000}));
  // Of the same type as 1004 but with a condition of its own, so the 12,000 coins must not count
  // here.
  EXPECT_EQ(achievement(1005), (AchieveInfo{.state = unmet, .type = 2, .count = 0, .value = 1000}));

  // A group of an unknown type. Its marks are still taken over by id: 9 becomes claimed, while
  // 1004, listed without a claim, stays reached. The count of 99 must not spill over to an
  // achievement such as 1001.
  server().push(Protos::ServerRepRefreshAchieve{
      .achieveDataList = {{.achieveType = 77,
                           .condsList = {{.count = 99}},
                           .obtainList = {{.id = 9, .obtain = true}, {.id = 1004}}}}});
  settle();
  EXPECT_EQ(achievement(9).state, claimed);
  EXPECT_EQ(achievement(1004).state, reached);
  EXPECT_EQ(achievement(1001).count, 1);
}

TEST_F(Achievements, CountTheBestThatARoleHasBeenAndHad) {
  constexpr int SHEN = 1011, WINE = 28172, CARP = 27013, BREATHING = 1;
  role().actor.renown = 100;  // unheard, as what a role did in a world that is older than the achievement
  enterGame();
  EXPECT_EQ(achievement(1011).state, reached);

  raiseToLevel(role(), 2);  // meets the first companion
  give(role(), {item(WINE, 9)});
  // The wine was given last, so it is the last stack. The gift below names it by this guid.
  const std::int64_t wine = bagOf(role()).stacks.back().baseData.guid;
  const struct {
    int id;
    std::function<void()> deed;
  } cases[] = {
      {1013, [this] { setSkill(role(), BREATHING, 10); }},
      {1015,
       [this] {
         // Given and taken back at once: the balance is 0 again when the state is read, so the
         // highest amount ever owned has to count.
         give(role(), {studyPoints(2000)});
         take(role(), {studyPoints(2000)});
       }},
      {1017,
       [&] {
         PimNetEngine::sendProto(Protos::ClientReqGiveGift{SHEN, {{.count = 9, .guid = wine}}});
       }},
      {1020, [this] { trade(role(), {.give = {item(CARP)}, .to = Define::EBagType::ipFish}); }},
  };
  for (const auto& [id, deed] : cases) {
    // Checked right before its own deed, so that an earlier deed which reached this one too would
    // be noticed.
    EXPECT_EQ(achievement(id).state, unmet) << id;
    deed();
    settle();
    EXPECT_EQ(achievement(id).state, reached) << id;
  }
}
