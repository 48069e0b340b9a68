/*
 * Covers skills and buffs from both ends: the client's caches, fed with messages pushed by the
 * server, and the server's rules, fed with requests from a player. The client tests push records
 * or dispatch events, let them settle, and then read the slots, levels and times from the caches.
 * The server tests send requests that the screens would not make and look at the role itself. The
 * longest of them mixes a thousand such requests and compares what the role is worth before and
 * after. A table of struck cells stands apart and needs no game.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/managers/FlowManager.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Skill/BuffsCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "app/modules/Skill/SkillEvents.h"
#include "config/Skills.h"
#include "rules/Skills.h"
#include "rules/fight/Fights.h"
#include "schema/binary/buff.h"
#include "schema/binary/skill.h"
#include "schema/binary/turnbase.h"

using namespace EventType;
using namespace Protos;
using Cache::skillCache;
using EventDispatcher::dispatchEvent;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int BLADE = 35002, SWORD = 35003, FIST = 35004, STAFF = 35005, INNER = 35007, UNKNOWN = 99;

class SkillMessages : public GameTest {
 protected:
  // Settles after sending, so that the caches can be read on the next line of a test.
  void push(const pv::AnyRecord& message) {
    server().push(*message);
    settle();
  }
  // Three outcomes matter to the tests: no value for a skill that the role does not have, 0 for
  // one that is not mounted, otherwise the slot, counted from 1.
  static std::optional<int> slotOf(int uid) { return skillCache().getSkillSlotById(uid); }
};

}  // namespace

TEST(SkillAreas, EachShapeStrikesItsCells) {
  const struct {
    int shape, center, line;
    std::set<int> cells;
  } cases[] = {{0, 4, 0, {4}},
               {4, 1, 0, {1, 2, 3, 4, 5, 6, 7, 8, 9}},
               {5, 1, 3, {7, 8, 9}},
               {6, 1, 2, {2, 5, 8}},
               {7, 5, 2, {1, 2, 3, 7, 8, 9}},
               {8, 5, 1, {2, 3, 5, 6, 8, 9}},
               {9, 6, 0, {4, 5, 6}},
               {10, 6, 0, {3, 6, 9}},
               {11, 5, 0, {2, 4, 5, 6, 8}},
               {12, 1, 0, {1, 5, 9}},
               {13, 2, 0, {2, 4}},
               {14, 5, 0, {1, 3, 5, 7, 9}},
               {15, 2, 0, {1, 2, 3}},
               {16, 5, 0, {}}};
  for (const auto& [shape, center, line, cells] : cases)
    EXPECT_EQ(Define::struckCells(static_cast<Define::ESkillRangeType>(shape), center, line), cells) << shape;
}

TEST_F(SkillMessages, TheEntryBringsTheMountedSkillsAndNoneOfTheRoleBefore) {
  enterGame(demoRole());
  EXPECT_EQ(skillCache().getSkillDataBySoltId(5, 0)->name, "沉舟功");
  FlowManager::backToLogin();
  enterGame(newRole("石头"));
  EXPECT_EQ(slotOf(BLADE), 1);
  // The demo role had an inner power in slot 5. Had its skills stayed in the cache, this would
  // give a slot.
  EXPECT_EQ(slotOf(INNER), std::nullopt);
}

TEST_F(SkillMessages, ASlotHasOneHolderAndAListUnmountsAll) {
  enterGame();
  Heard checks(GAME_GUIDE_CHECK);
  const ServerSendUserSkillList list{
      {{.skillId = SWORD, .level = 3}, {.skillId = FIST}, {.skillId = UNKNOWN}}};
  push(list);
  // The role already has FIST, so this update raises its level without asking for a guide check.
  // STAFF is new and does ask, which makes four checks from five skills.
  push(ServerUpdateSkillInfo{.skillId = FIST, .level = 2});
  push(ServerUpdateSkillInfo{.skillId = STAFF, .level = 1});
  std::vector<std::int64_t> checked;
  for (const auto& check : checks) checked.push_back(check.id);
  EXPECT_THAT(checked, ElementsAre(SWORD, FIST, UNKNOWN, STAFF));

  // The list goes slot by slot: STAFF into 1, SWORD into 2, and UNKNOWN in seventh place, which is
  // dropped.
  push(ServerRepSkillColumnInfo{1, {STAFF, SWORD, 0, 0, 0, 0, UNKNOWN}});
  // A 0 leaves its slot alone, so STAFF stays in 1. FIST takes slot 2, and SWORD, which held it,
  // falls back to 0.
  push(ServerRepSkillColumnInfo{1, {0, FIST}});
  EXPECT_EQ(skillCache().gtCurColumnID(), 1);
  EXPECT_EQ(slotOf(STAFF), 1);  // merely left out
  EXPECT_EQ(slotOf(SWORD), 0);  // replaced
  EXPECT_EQ(slotOf(FIST), 2);
  EXPECT_EQ(slotOf(UNKNOWN), 0);  // there is no seventh slot
  skillCache().setSkillDataExchange(4, 2, FIST, 0);
  EXPECT_EQ(skillCache().getSkillDataBySoltId(4, 0)->uid, FIST);
  EXPECT_TRUE(skillCache().IsStudySkillByUid("点水剑"));

  push(list);
  // The list replaces what was known: STAFF, learned in between, is gone, and 3 remain instead of
  // 4. It also empties the slots, hence the 0 for FIST.
  EXPECT_EQ(skillCache().getColumnSkillList(0).size(), 3u);
  EXPECT_EQ(slotOf(FIST), 0);
}

TEST_F(SkillMessages, TenLevelsCostNoMoreThanTheTutorTeaches) {
  enterGame();
  const auto entry = skillCache().getQingJiaoSkill(FIST, 3);
  EXPECT_EQ(entry->xuedianCount, 20);
  // The next ten levels would go beyond what the tutor teaches, so the sum stops after four of
  // them: 20 + 30 + 40 + 50 = 140.
  EXPECT_EQ(entry->tenCount, 20 + 30 + 40 + 50);
  EXPECT_FALSE(skillCache().getQingJiaoSkill(UNKNOWN, 3));
}

TEST_F(SkillMessages, RequestsThatNoScreenMakesAreAnswered) {
  enterGame(demoRole());
  dispatchEvent(SKILL_SWITCH_SKILL, {BLADE, STAFF});
  dispatchEvent(SKILL_RETRAIN_SKILL, {BLADE});
  dispatchEvent(SKILL_BREAK_THROUGH, {FIST});
  settle();
  EXPECT_EQ(slotOf(BLADE), 2);
  EXPECT_EQ(skillCache().getSkillLevelByUid(BLADE), 1);
  EXPECT_EQ(skillCache().getSkillDataWithID(FIST)->stage, 1);

  const int life = role().actor.maxHp;
  dispatchEvent(SKILL_COLUMN_SWITCH, {1});
  settle();
  EXPECT_EQ(skillCache().gtCurColumnID(), 1);
  // The other column lacks the inner power, so its 432 points of life go when the column changes.
  EXPECT_EQ(role().actor.maxHp, life - 432);  // that column has no inner power
}

TEST_F(SkillMessages, TheServerRefusesWhatTheScreensWouldNotAsk) {
  standin::Role& stone = newRole("石头");
  OtherPlayer& player = join(stone);
  // Plenty of study points, so that the refusals below cannot come from a lack of them.
  standin::give(stone, {{Define::number(Define::EAwardType::qatLiLian), 0, 100000}});
  player.send(ClientSkillLoaded{.skillId = BLADE, .slotId = 4});
  player.send(ClientSkillLoaded{.skillId = BLADE, .slotId = 200});
  player.send(ClientSkillLoaded{.skillId = BLADE, .columnId = 2});
  player.send(ClientSkillLoaded{.skillId = SWORD});
  player.send(ClientSkillUpLevel{.skillId = SWORD, .nLevel = 1});  // without a tutor
  // Two requests more than it takes to reach 10 even from 0, so the level must stop at its limit.
  for (int i = 0; i < 12; ++i) player.send(ClientSkillUpLevel{.skillId = BLADE, .nLevel = 1});
  player.send(ClientSkillExercises{.skillId = BLADE});  // without the items
  settle();
  // BLADE is still in slot 1: the requests for slot 4, slot 200 and column 2 have all failed.
  EXPECT_THAT(standin::mountedSkills(stone), ElementsAre(BLADE, 0, 0, 0, 0, 0));
  EXPECT_FALSE(standin::findSkill(stone, SWORD));
  EXPECT_EQ(standin::findSkill(stone, BLADE)->level, 10);
  EXPECT_EQ(standin::findSkill(stone, BLADE)->layer, 0);
}

TEST_F(SkillMessages, AFighterWhoTakesOffAnInnerPowerKeepsNoMoreLifeThanHeHas) {
  OtherPlayer& player = join(demoRole());
  standin::startFight(demoRole(), {.monsterIds = {401010001}});
  // Changes to the column without the inner power during the fight, which lowers the maximum. The
  // life that the fighter brings out of it must not lie above the new one.
  player.send(ClientReqSkillColumnInfo{.columnId = 1});
  player.send(ClientReqRetreat{});
  settle();
  EXPECT_FALSE(standin::isFighting(demoRole()));
  EXPECT_EQ(demoRole().actor.hp, demoRole().actor.maxHp);
}

TEST_F(SkillMessages, NoMixOfRequestsGivesARoleMoreThanItHas) {
  standin::Role& role = demoRole();
  OtherPlayer& player = join(role);
  // Brings the role to a state that can be compared: out of a fight and with the skills unmounted
  // in both columns. The check at the end would expose one that stayed mounted.
  const auto undress = [&] {
    player.send(ClientReqRetreat{});
    for (std::uint8_t column = 0; column < 2; ++column)
      for (const std::uint32_t skill : {BLADE, FIST, STAFF, 35006, INNER, 35008, 222001, 214001, 242001, 1})
        player.send(ClientSkillUnload{.skillId = skill, .columnId = column});
    settle();
    EXPECT_THAT(standin::mountedSkills(role), testing::Each(0));
  };
  /// His study points, with those that his levels have cost.
  const auto worth = [&role] {
    std::int64_t points = role.actor.lilian;
    for (const Skill& row : skillReader::all())
      if (const auto* skill = standin::findSkill(role, row.id))
        for (int level = 1; level < skill->level; ++level) points += row.lilianCost(level);
    return points;
  };
  undress();
  // Measured without mounted skills, because these raise life and dodge. The same is done before
  // the comparison at the end.
  const std::int64_t worthBefore = worth();
  const int life = role.actor.maxHp, dodge = role.actor.dodgeValue;

  standin::Dice dice(7);
  // Mixes real skills with ids that should match nothing, among them 0 and the largest 32-bit
  // value. The handles, columns and slots below likewise reach past the valid ones, such as column
  // 2 where there are just 0 and 1.
  const std::vector<std::uint32_t> skills{BLADE, SWORD, FIST,   STAFF,  35006, INNER, 35008,
                                          1,     35001, 214001, 222001, 0,     99,    4'294'967'295u};
  std::vector<std::int64_t> handles{0, -1, role.actor.handle};
  for (const auto& seen : player.received.all<ServerEntityAppear>()) handles.push_back(seen.handle);
  for (int i = 0; i < 1000; ++i) {
    const std::uint32_t skill = dice.pick(skills);
    const auto column = static_cast<std::uint8_t>(dice.between(0, 2));
    const auto slot = static_cast<std::uint8_t>(dice.percent(90) ? dice.between(0, 6) : 255);
    // Mounting is listed twice to make it twice as likely, 2 entries out of 15, so that the other
    // requests more often meet a role with mounted skills.
    const pv::AnyRecord requests[] = {ClientSkillLoaded{skill, column, slot},
                                      ClientSkillLoaded{skill, column, slot},
                                      ClientSkillUnload{skill, column, slot},
                                      ClientReqSkillColumnInfo{column},
                                      ClientSwitchSkillColumn{column},
                                      ClientSkillSwitch{skill, dice.pick(skills)},
                                      ClientSkillUpLevel{skill, static_cast<std::uint16_t>(slot)},
                                      ClientSkillReTrain{skill},
                                      ClientSkillExercises{skill},
                                      ClientReqEnterTurnBase{dice.pick(handles), slot},
                                      ClientReqChangeUseSkill{skill},
                                      ClientReqChangeUseSkillStatus{slot},
                                      ClientReqChangeMultiple{slot},
                                      ClientReqRetreat{},
                                      ClientReqRelive{slot}};
    player.send(*dice.pick(requests));
    // The pause after every tenth request lets time pass, so that requests also arrive in the
    // middle of a fight.
    if (i % 10 == 0) wait(0.3);
  }
  undress();
  EXPECT_EQ(role.actor.maxHp, life);
  EXPECT_EQ(role.actor.dodgeValue, dodge);
  // Life and dodge must be exactly as before, but the points may shrink, since a request may cost
  // something. They must not grow.
  EXPECT_LE(worth(), worthBefore);
}

TEST_F(SkillMessages, BuffsCountDownInTheirOwnUnitAndLeaveOnlyWhenTold) {
  constexpr std::int64_t BEARER = 77;
  const auto timesLeft = [] {
    std::vector<int> times;
    for (const auto& buff : Cache::buffsCache().getEntityBuffs(BEARER))
      times.push_back(static_cast<int>(buff.leftTime));
    return times;
  };
  enterGame();
  Heard changes(MAP_ENTITY_UPDATE_BUFF);
  // A buff here is its id, its type, its time, and whether that time counts rounds. The first
  // lasts 2 rounds, the second 3 seconds.
  push(ServerInitBuff{BEARER, {{5, 1, 2, true}, {6, 2, 3, false}}});
  push(ServerAddBuff{BEARER, {5, 2, 1, false}});
  skipTime(2.1);  // while the device sleeps
  // The clock has moved by 2.1 seconds: the buff that counts rounds still has 2, the one with 3
  // seconds shows 1, and the one with 1 second stands at 0 but stays in the list.
  EXPECT_THAT(timesLeft(), ElementsAre(2, 1, 0));
  // Three rounds for a buff that had 2: it stops at 0 instead of going below, and the others do
  // not move.
  for (int round = 0; round < 3; ++round) Cache::buffsCache().scheduleBuffRound();
  EXPECT_THAT(timesLeft(), ElementsAre(0, 1, 0));

  push(ServerDeleteBuff{BEARER, 5});
  // Two buffs have the id 5, and deleting by id takes the first one. Deleting type 2 then removes
  // both of those left.
  EXPECT_THAT(timesLeft(), ElementsAre(1, 0));
  push(ServerDeleteBuffByType{BEARER, 2});
  EXPECT_THAT(timesLeft(), IsEmpty());
  push(ServerDeleteBuff{BEARER + 1, 5});
  // The names follow the order of the alternatives in the change's variant, whose index is
  // compared.
  enum Change : std::size_t { ADD, DELETE, DELETE_BY_TYPE, INIT };
  std::vector<std::size_t> told;
  for (const auto& change : changes) told.push_back(change.change.index());
  // The initial list is told once as a whole and then once for each of its two buffs. The last
  // DELETE is for a bearer without buffs, and it is told all the same.
  EXPECT_THAT(told, ElementsAre(INIT, ADD, ADD, ADD, DELETE, DELETE_BY_TYPE, DELETE));
}
