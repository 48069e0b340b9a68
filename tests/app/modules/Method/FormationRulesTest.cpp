// The stand-in's formations, at wire level.
#include "GameTest.h"
#include "rules/Formations.h"
#include "rules/Knights.h"
#include "rules/estate/Estate.h"
#include "rules/fight/Fights.h"
#include "schema/binary/bag.h"
#include "schema/binary/battlearray.h"
#include "schema/binary/knighterrant.h"

using namespace Protos;
using namespace standin;
using enum Define::PropertyIndex;

namespace {

constexpr std::uint32_t SHEN = 1011, QI = 1012, MO = 1013, QIAO = 1014, CEN = 1015;

using FormationRules = GameTest;

// Starts with one empty fighter for the player. The listeners get the list by reference, add
// bonuses to that first one and append the companions, so index 0 is the player.
std::vector<Combatant> lineUpOf(Role& role) {
  std::vector<Combatant> fighters = {{}};
  role.notify(LineUpAsked{fighters});
  return fighters;
}

TEST_F(FormationRules, AnImpossibleLineUpIsRefused) {
  OtherPlayer& player = join(demoRole());
  // Each request is valid but for the one thing its name tells. The fields are type, formation,
  // the player's position, and the knights with theirs.
  const std::pair<const char*, ClientSaveBattleArrayData> cases[] = {
      {"an unknown type", {3, 2, 2, {}}},
      {"an unknown formation", {1, 99, 2, {}}},
      {"a formation that is not learned", {1, 4, 4, {}}},
      {"the player nowhere", {1, 2, 0, {}}},
      {"an unknown knight", {1, 2, 2, {{7777, 4}}}},
      {"a knight outside the team", {1, 2, 2, {{MO, 4}}}},
      {"a knight twice", {1, 2, 2, {{SHEN, 4}, {SHEN, 6}}}},
      {"two knights on one position", {1, 2, 2, {{SHEN, 4}, {QI, 4}}}},
      {"a knight on the player", {1, 2, 2, {{SHEN, 2}}}},
      {"a position outside the formation", {1, 2, 2, {{SHEN, 5}}}}};
  for (const auto& [what, request] : cases) {
    player.send(request);
    // A refusal may be silent or send back the kept line-up. Both pass, as long as an answer still
    // has the three knights from before.
    for (const auto& kept : player.received.all<ServerRetBattleArrayPosInfo>())
      EXPECT_EQ(kept.zfPosList.size(), 3u) << what;
  }
  // He must be in the team first, so that the number of fighters is the only reason left to
  // refuse. Six were sent, but the player and his three knights remain.
  player.send(ClientTeamOpKnightErrant{.id = MO});
  player.send(ClientSaveBattleArrayData{1, 1, 2, {{SHEN, 1}, {QI, 3}, {MO, 4}, {QIAO, 5}, {CEN, 6}}});
  EXPECT_EQ(lineUpOf(demoRole()).size(), 4u) << "six without a formation";
}

TEST_F(FormationRules, FightsTakeTheAttackLineUpWithItsBonuses) {
  OtherPlayer& player = join(demoRole());
  // QI comes first here and also among the fighters, although the other knight has the lower
  // position.
  player.send(ClientSaveBattleArrayData{1, 2, 2, {{QI, 7}, {SHEN, 4}}});
  // A defence line-up on another formation, which must not show in the attack.
  player.send(ClientSaveBattleArrayData{2, 3, 5, {}});
  const std::vector<Combatant> fighters = lineUpOf(demoRole());
  ASSERT_EQ(fighters.size(), 3u);
  // The player came in empty, so 60 and 20 are the bonuses of position 2 alone.
  EXPECT_EQ(std::tuple(fighters[0].slot, fighters[0].attack, fighters[0].defence), std::tuple(2, 60, 20));
  const KnightData& bells = *findKnight(demoRole(), QI);
  EXPECT_EQ(fighters[1].defence, attributeOf(bells, P_OUT_DEFENCE) + attributeOf(bells, P_IN_DEFENCE) + 36);
  EXPECT_EQ(fighters[1].attackSpeed, knighterrantconfig::find(QI)->attackSpeed) << "as the badges tell";

  // Leaving the team also takes the knight off the saved line-up.
  player.send(ClientKickKnightErrant{.id = QI});
  EXPECT_EQ(player.last<ServerRetBattleArrayInfo>().zfPosList.size(), 1u);
  EXPECT_EQ(lineUpOf(demoRole()).back().entityId, SHEN);
}

/// 调息 among them: it heals whoever is weak.
TEST_F(FormationRules, ACompanionFightsWithTheArtsOfItsPage) {
  const Combatant fighter = lineUpOf(demoRole()).at(2);
  ASSERT_EQ(fighter.entityId, QIAO);
  std::vector<int> arts;
  for (const Combatant::Art& art : fighter.skills) {
    arts.push_back(art.skillId);
    EXPECT_EQ(art.level, fighter.level);
  }
  // The order of the arts counts as well, not just which ones there are.
  EXPECT_EQ(arts, (std::vector{35002, 35004, 1}));
}

TEST_F(FormationRules, WhoIsAwayOnAQuestNeitherFightsNorTakesAPosition) {
  OtherPlayer& player = join(demoRole());
  CommVillageTaskInfo& quest = estateOf(demoRole()).quests.front();
  quest.dispatchList = {SHEN};
  quest.finishTime = shortTime() + 60;
  EXPECT_EQ(lineUpOf(demoRole()).size(), 3u) << "of four";
  // Tries to save the one knight alone and returns how many are kept: 3 means refused with the old
  // line-up in place, 1 means accepted.
  const auto standing = [&] {
    player.send(ClientSaveBattleArrayData{1, 2, 2, {{SHEN, 4}}});
    return player.last<ServerRetBattleArrayPosInfo>().zfPosList.size();
  };
  EXPECT_EQ(standing(), 3u) << "refused";
  // A quest that ends right now is over: the knight may stand and fight again.
  quest.finishTime = shortTime();
  EXPECT_EQ(standing(), 1u);
  EXPECT_EQ(lineUpOf(demoRole()).size(), 2u);
}

TEST_F(FormationRules, AManualIsSpentOnceAlsoFromTheBag) {
  constexpr int MANUAL = 28101;
  raiseToLevel(role(), 10);
  OtherPlayer& player = join(role());
  // Without the manual the request has no effect.
  player.send(ClientLearnBattleArray{2});
  EXPECT_FALSE(knowsFormation(role(), 2));
  give(role(), {item(MANUAL, 2)});
  // Two uses and one more request to learn, with two manuals at hand. Only the first use may spend
  // one, so one is left.
  for (int i = 0; i < 2; ++i) player.send(ClientQuickUse{.id = MANUAL, .count = 1});
  player.send(ClientLearnBattleArray{2});
  EXPECT_EQ(player.last<ServerSendBattleArrayInfo>().battleArrayInfo.id, 2u);
  EXPECT_EQ(bagOf(role()).count(MANUAL), 1);
}

}  // namespace
