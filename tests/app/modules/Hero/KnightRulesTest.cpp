// The server's rules for knights, and the cache that follows them.
#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroProxy.h"
#include "config/Dungeons.h"
#include "config/Hangup.h"
#include "config/Items.h"
#include "config/Quests.h"
#include "config/Skills.h"
#include "rules/Equipment.h"
#include "rules/Knights.h"
#include "schema/binary/battlearray.h"
#include "schema/binary/equip.h"
#include "schema/binary/knighterrant.h"

using namespace Protos;
using namespace standin;
using Cache::heroCache;
using enum Define::PropertyIndex;

namespace {

constexpr int SHEN = 1011, QI = 1012, MO = 1013, DUAN = 1018;
constexpr int WINE = 28172, NOTE = 29001, JADE_BOOK = 29005, PILL = 29006;

// Takes the first stack of the item and doesn't compare count with its size, so a test can ask for
// more than there is. Two calls for one item name the same guid as long as the bag is unchanged.
// It throws when the item is absent, so the item has to be given first.
CommConsumeData some(Role& role, int itemId, std::uint16_t count) {
  for (const Stack& stack : bagOf(role).stacks)
    if (std::cmp_equal(stack.baseData.wItemId, itemId)) return {.count = count, .guid = stack.baseData.guid};
  throw pv::Error("the bag has no " + std::to_string(itemId));
}

using KnightRules = GameTest;

// Each attempt fails for exactly one reason, and the step after it removes that reason: meeting
// him through the rewards of quests 1 to 3, then friendship through the gift, then renown through
// quest 4. Reordering the steps would make the messages name the wrong reason.
TEST_F(KnightRules, TheRewardsOfTheStoryWinTheFirstCompanion) {
  OtherPlayer& player = join("石头");
  Role& own = player.role();
  // Hands out the awards directly, without playing the quest.
  const auto reward = [&own](int qid) { give(own, QuestReader::getQuestInfo(qid)->awards); };
  // A refusal shows only as a team that stays empty, so the size is what gets compared.
  const auto recruit = [&] {
    player.send(ClientRecruitKnightErrant{.id = SHEN});
    return teamOf(own).size();
  };
  EXPECT_EQ(recruit(), 0u) << "not met yet";
  for (const int qid : {1, 2, 3}) reward(qid);
  EXPECT_EQ(recruit(), 0u) << "no friendship";
  // The wine comes from the rewards given above; without it the helper would throw before anything
  // is sent.
  player.send(ClientReqGiveGift{.id = SHEN, .guidDatalist = {some(own, WINE, 2)}});
  EXPECT_EQ(recruit(), 0u) << "no renown";
  reward(4);
  EXPECT_EQ(recruit(), 1u);

  // A copy, because feeding changes the knight in place.
  const KnightData before = *findKnight(own, SHEN);
  reward(5);
  player.send(ClientReqUpLevel{.id = SHEN, .guidDatalist = {some(own, NOTE, 5)}});
  const KnightData after = player.last<ServerSendKnightErrantInfo>().knightErrantInfo;
  EXPECT_EQ(after.level, before.level + 1);
  EXPECT_GT(after.fightValue, before.fightValue);
}

// The text a player reads and the number the rules use are kept in two tables, so they have to be
// changed together.
TEST_F(KnightRules, ABookGivesWhatItPromises) {
  for (const auto& [id, book] : knighterrantconfig::get().upLevelItems)
    EXPECT_EQ(srditemReader::getItemConfig(id)->usageDesc,
              formatText("在“侠客”的培养页交给侠客，每份得%d点经验。", book.addExp));
}

/// Each is fed by a tap, and some ten of those that a night on the floors brings should be worth a level.
TEST_F(KnightRules, TheBooksOfANightSuitItsFloors) {
  constexpr int CAVERN = 2;
  const int minLevel = fubensReader::getFubenConfig(CAVERN)->minLevel;
  const auto& books = knighterrantconfig::get().upLevelItems;
  int found = 0;
  for (const HangupConfig::Tier& tier : hangupconfig().tiersOf(CAVERN))
    for (const Cost& drop : scriptdrops::awardsOf(tier.scriptdropId)) {
      const auto book = books.find(drop.id);
      if (book == books.end()) continue;
      // The role is taken to gain one level per floor, starting from the level that opens the
      // dungeon: with a minimum of 10, a tier that begins on floor 5 is measured at level 10 + 5 -
      // 1 = 14.
      const double taps =
          knighterrantconfig::experienceNeeded(minLevel + tier.firstFloor() - 1) / book->second.addExp;
      EXPECT_TRUE(taps > 2 && taps < 20) << taps << " on floor " << tier.firstFloor();
      ++found;
    }
  // Without this count the test would also pass if the floors dropped no books at all.
  EXPECT_GE(found, 5);
}

TEST_F(KnightRules, ABookThatIsTooGoodForTheRolesLevelHelpsAtTheNextOnes) {
  Role& own = newRole("石头");
  recruitKnight(own, SHEN);
  raiseToLevel(own, 10);
  // Far more than level 10 can use. The knight stops at the level of the role, and the surplus is
  // kept: raising the role to 12 lifts him to 12 without another book.
  addKnightExperience(own, SHEN, 1'000'000);
  EXPECT_EQ(findKnight(own, SHEN)->level, 10);
  raiseToLevel(own, 12);
  EXPECT_EQ(findKnight(own, SHEN)->level, 12);
}

TEST_F(KnightRules, ARefusedRequestCostsNothing) {
  Role& own = demoRole();
  OtherPlayer& player = join(own);
  // Copied before the requests, so that the comparison at the end sees every change of count, guid
  // or order.
  const auto stacks = bagOf(own).stacks;
  const auto pushes = player.received.all<ServerSendKnightErrantInfo>().size();
  // All entries are built while the bag is untouched, so their guids are valid. The gift with a
  // pill must not cost the wine beside it, and the one with two wine entries names one stack
  // twice: 4 + 4 = 8 has to be checked as a sum, as each entry alone asks for just 4.
  const pv::AnyRecord requests[] = {
      ClientReqGiveGift{.id = DUAN, .guidDatalist = {some(own, WINE, 1)}},
      ClientReqGiveGift{.id = SHEN, .guidDatalist = {some(own, WINE, 1), some(own, PILL, 1)}},
      ClientReqGiveGift{.id = SHEN, .guidDatalist = {some(own, WINE, 4), some(own, WINE, 4)}},
      ClientReqUpLevel{.id = SHEN, .guidDatalist = {some(own, WINE, 1)}},
      ClientReqUpLevel{.id = 1017, .guidDatalist = {some(own, JADE_BOOK, 1)}},
      ClientReqBreakThrough{.id = 0xffffffff},
      ClientRecruitKnightErrant{.id = SHEN},
      ClientTeamOpKnightErrant{.id = 1016},
      ClientKeSkillUpLevel{.id = SHEN, .skillId = 35002, .nLevel = 1},
      ClientKeSkillExercises{.id = QI, .skillId = 35011}};
  for (const pv::AnyRecord& request : requests) player.send(*request);
  EXPECT_EQ(bagOf(own).stacks, stacks);
  // A refusal doesn't report the knight again either.
  EXPECT_EQ(player.received.all<ServerSendKnightErrantInfo>().size(), pushes);
}

TEST_F(KnightRules, NoGiftIsTakenBeyondTheLastLevelOfFriendliness) {
  OtherPlayer& player = join("石头");
  Role& own = player.role();
  raiseToLevel(own, 2);
  // Far more wine than the last level can need, so it's the rule and not the bag that ends the
  // giving.
  give(own, {item(WINE, 9000)});
  player.send(ClientReqGiveGift{.id = SHEN, .guidDatalist = {some(own, WINE, 8990), some(own, WINE, 5)}});
  const std::int64_t used = 9000 - bagOf(own).count(WINE);
  const std::int64_t each = knighterrantconfig::find(SHEN)->giftValue(*srditemReader::getItemConfig(WINE));
  // One gift fewer would not have reached the final points. With 30 points a gift and 4640 for the
  // last level, 155 are used, since 154 * 30 = 4620 still falls short.
  EXPECT_LT((used - 1) * each, findKnight(own, SHEN)->friendly);
}

// The figures are compared with the knight standing alone, so the bond and the blade can be told
// apart.
TEST_F(KnightRules, BondsAndWornPiecesAddToAKnight) {
  OtherPlayer& player = join("石头");
  Role& own = player.role();
  const auto attack = [&own] { return attributeOf(*findKnight(own, SHEN), P_OUT_ATTACK); };
  recruitKnight(own, SHEN);
  const std::int64_t alone = attack();
  recruitKnight(own, QI);
  // The second knight completes a bond that is worth 20 points of attack to the first.
  EXPECT_EQ(attack(), alone + 20);

  give(own, {item(21001)});
  // The guid is kept because the piece is named by it again when it comes off, while it is no
  // longer looked up in the bag.
  const std::int64_t blade = some(own, 21001, 1).guid, ownAttack = own.actor.outAttack;
  player.send(ClientTakeOnEquip{.guid = blade, .id = SHEN});
  EXPECT_GT(attack(), alone + 20);
  // What a knight wears counts for him alone: neither the attack of the role nor its own equipment
  // changes.
  EXPECT_EQ(own.actor.outAttack, ownAttack);
  EXPECT_TRUE(wornBy(own).empty());
  player.send(ClientTakeOffEquip{.guid = blade, .id = SHEN});
  // Taking the blade off leaves the bond in place, so the exact earlier figure has to return.
  EXPECT_EQ(attack(), alone + 20);
  EXPECT_EQ(bagOf(own).count(21001), 1);
}

TEST_F(KnightRules, ANecklaceGivesAKnightTheInnerForceThatItPromises) {
  constexpr int NECKLACE = 21170;
  Role& own = demoRole();
  const auto force = [&own] { return attributeOf(*findKnight(own, SHEN), P_MP); };
  const std::int64_t before = force();
  give(own, {item(NECKLACE)});
  wear(own, some(own, NECKLACE, 1).guid, SHEN);
  // The amount has to match the promise exactly, not just grow.
  EXPECT_EQ(force(), before + 50);
}

TEST_F(KnightRules, EachShelfHoldsSomebodyStrongerThanTheOneBelow) {
  constexpr int LEVEL = 50;
  Role& own = join("石头").role();
  // A knight can't outgrow the role, so without this the loop that feeds each one up to LEVEL
  // would never end.
  raiseToLevel(own, LEVEL);
  // Slot 0 belongs to no grade and stays zero, so grade 1 is compared with 0. A grade without
  // knights also stays zero and fails the comparison.
  std::array<std::uint32_t, KnightRow::GRADES + 1> best{};
  for (const KnightRow& row : knighterrantconfig::knightErrants()) {
    recruitKnight(own, row.id);
    while (findKnight(own, row.id)->level < LEVEL) addKnightExperience(own, row.id, 100000);
  }
  // A second pass, because bonds depend on who else has been recruited: values are read only when
  // everybody is there and at the same level.
  for (const KnightRow& row : knighterrantconfig::knightErrants()) {
    std::uint32_t& strongest = best.at(static_cast<std::size_t>(row.grade));
    strongest = std::max(strongest, findKnight(own, row.id)->fightValue);
  }
  for (std::size_t grade = 1; grade < best.size(); ++grade)
    EXPECT_GT(best[grade], best[grade - 1]) << "grade " << grade;
}

TEST_F(KnightRules, ALegendFindsRoomInAFullTeam) {
  constexpr int LEGEND = 1021, BLADE = 21001;
  OtherPlayer& player = join("石头");
  Role& own = player.role();
  raiseToLevel(own, 50);
  for (const KnightRow& row : knighterrantconfig::knightErrants()) recruitKnight(own, row.id);
  const std::vector<int> before = teamOf(own);
  // Recruiting everybody has to leave the legend outside the team; otherwise sending him in would
  // prove nothing.
  ASSERT_EQ(std::ranges::count(before, LEGEND), 0);
  // Everybody in the team gets a blade, so whoever has to leave is sure to bring one back to the
  // bag.
  for (const int id : before) {
    give(own, {item(BLADE)});
    wear(own, some(own, BLADE, 1).guid, id);
  }
  // Being the weakest would make her the natural one to give way; her place in the line-up has to
  // protect her.
  player.send(ClientSaveBattleArrayData{1, 1, 2, {{.id = QI, .posIdx = 1}}});  // the weakest of all
  player.send(ClientTeamOpKnightErrant{.id = LEGEND});
  const std::vector<int> after = teamOf(own);
  EXPECT_EQ(after.size(), before.size());
  EXPECT_EQ(std::ranges::count(after, LEGEND), 1);
  EXPECT_EQ(std::ranges::count(after, QI), 1) << "who is lined up stays";
  EXPECT_EQ(bagOf(own).count(BLADE), 1) << "no window shows what somebody outside the team wears";
}

TEST_F(KnightRules, ACommentIsSignedByTheServerAndLikedOnce) {
  OtherPlayer& player = join("石头");
  // The request carries a false name, which the server replaces with that of the role.
  player.send(ClientCommentKnightErrant{.id = MO, .name = "别人", .content = "好汉"});
  const CommCommentData written = player.last<ServerRspCommentData>().commentList.front();
  EXPECT_EQ(written.name, "石头");
  // The second like of the same comment is not counted.
  for (int i = 0; i < 2; ++i) player.send(ClientLikeComment{.id = MO, .commentId = written.id});
  EXPECT_EQ(player.last<ServerRspCommentData>().commentList.front().likeNum, 1u);
}

TEST_F(KnightRules, TheRowsNameOnlyWhatExists) {
  enterGame();
  for (const KnightRow& row : knighterrantconfig::knightErrants()) {
    for (const int skill : row.skills) EXPECT_TRUE(skillReader::getSkillConfig(skill)) << row.name;
    const Skill* art = skillReader::getSkillConfig(row.xinfa);
    // Stops here if the art is missing, because the next line reads through the pointer.
    ASSERT_TRUE(art) << row.name;
    EXPECT_LE(art->staticAttrs.size(), 2u) << row.name << ": the training page shows no more";
    for (const int karma : row.karmas) EXPECT_TRUE(knighterrantconfig::get().karmasInfos.contains(karma));
    // The highest aptitude of a row needs a price, or nobody could be raised to it.
    EXPECT_GT(knighterrantconfig::get().breakThroughTo(row.maxQuality).count, 0) << row.name;
  }
}

using KnightCache = GameTest;

TEST_F(KnightCache, FollowsTheServerAndForgetsTheRoleBefore) {
  const auto team = [] {
    std::vector<int> ids;
    for (const Knight& knight : heroCache().getTeamHeroData()) ids.push_back(knight.id);
    return ids;
  };
  enterGame(demoRole());
  EXPECT_EQ(team(), (std::vector{1011, 1012, 1014, 1015}));
  // The cache learns of a newcomer through the event and of a departure through the answer to the
  // kick; both have to reach the team list.
  EventDispatcher::dispatchEvent(EventType::HERO_RECRUIT_KNIGHT, {MO});
  GameProxy::getProxy<HeroProxy>(ModuleType::HERO)->ResKickKnightErrant(SHEN);
  wait();
  EXPECT_EQ(team(), (std::vector{1013, 1012, 1014, 1015}));

  // Entering with a new role must not leave knights of the demo role behind.
  enterGame(newRole("石头"));
  EXPECT_TRUE(heroCache().getKnightInfoData().empty());
}

TEST_F(KnightCache, SkipsUnknownKnightsAndKeepsEachOnce) {
  enterGame();
  Heard checks(EventType::GAME_GUIDE_CHECK);
  const CommKEData shen{.id = SHEN,
                        .friendId = 7,
                        .fightValue = 100,
                        .props = {{.propId = Define::number(P_IN_ATTACK), .propValue = 1},
                                  {.propId = Define::number(P_OUT_ATTACK), .propValue = 2},
                                  {.propId = Define::number(P_ARMORRATE), .propValue = 3}}};
  // One known knight twice and one unknown id. The total stays 100: neither the repeated entry nor
  // the 5 points of id 9 are added.
  server().push(ServerRspKnightErrantList{.knightList = {shen, {.id = 9, .fightValue = 5}, shen}});
  settle();
  EXPECT_EQ(checks.size(), 3u);
  EXPECT_EQ(heroCache().getKnightFightValue(), 100);
  // Only one kind of attack is shown for a knight, here the outer one, so the inner value of 1 is
  // dropped.
  EXPECT_EQ(heroCache().getKnightProperyList(SHEN),
            (PropertList{{PropertSlot::attack, 2}, {PropertSlot::resistRate, 3}}));

  // An update replaces the fight value but keeps the friendId of the list. The next message adds a
  // knight the cache didn't have, which gives 30 + 4 = 34.
  server().push(
      ServerSendKnightErrantInfo{.knightErrantInfo = {.id = SHEN, .friendId = 8, .fightValue = 30}});
  server().push(ServerSendKnightErrantInfo{.knightErrantInfo = {.id = QI, .fightValue = 4}});
  settle();
  EXPECT_EQ(heroCache().getKnightFightValue(), 34);
  EXPECT_EQ(heroCache().getKnight(SHEN)->friendId, 7);
}

TEST_F(KnightCache, TheFriendLevelIsTheOneBeingWorkedTowards) {
  enterGame();
  // The first level ends at 20 points, so 19 still works towards level 2 and 20 towards level 3.
  // At 4640 nothing is left to reach, and the answer is 0.
  for (const auto& [points, level] : {std::pair(0, 2), {19, 2}, {20, 3}, {4639, 30}, {4640, 0}})
    EXPECT_EQ(HeroCache::getKnightFriendLevel(points), level) << points;
}

}  // namespace
