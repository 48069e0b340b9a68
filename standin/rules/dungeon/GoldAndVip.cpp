// The gold and VIP dungeons, which are entered by remote calls.
#include "app/gamedefine/server/RuleDef.h"
#include "engine/files/Json.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/dungeon/Visit.h"
#include "schema/remote/command.h"
#include "schema/remote/copy.h"
#include "schema/remote/gamemsg.h"

using Proto::Command::EPublicCommand;
using namespace Proto::Game;

namespace standin {
namespace {

// Counts for a single day. Reach them through challengesOf and not by role.state, since the daily
// renewal happens there.
struct GoldChallenges {
  int day = 0, bought = 0, entered = 0;
  bool isOpen = false;  // neither won nor left yet
  SAVED(GoldChallenges, day, bought, entered, isOpen);
};

struct Vip {
  int level = 0;
  std::set<int> beaten;  // dungeons
  SAVED(Vip, level, beaten);
};

// Level 0 is not sent as a property.
void sendVipLevel(Role& role) {
  if (vipLevelOf(role) > 0) setProperty(role, PropertyIndex::P_VIP_LEVEL, vipLevelOf(role));
}

// The code comes from the client, so an unknown one is refused, and so is a dungeon of another
// kind: a call for gold cannot open a VIP dungeon.
const DungeonRow& dungeonOf(int code, ECopyType kind) {
  const DungeonRow* dungeon = fubensReader::getFubenConfig(code);
  require(dungeon && dungeon->copyType == kind, "没有这个副本");
  return *dungeon;
}

// Gold

GoldChallenges& challengesOf(Role& role) { return renewedDaily(role.state<GoldChallenges>()); }

void sendChallenges(Role& role) {
  const GoldChallenges& challenges = challengesOf(role);
  role.push(EPublicCommand::ECmdPublicPushGoldCopyInfo, SGoldCopyInfo{challenges.bought, challenges.entered});
}

/// Gives back a challenge that a lost line has ended.
void returnChallenge(Role& role) {
  GoldChallenges& challenges = challengesOf(role);
  // Only a challenge that is still open is given back: entered goes from 1 to 0, and the role may
  // try again. Clearing the flag in the same step keeps the next entry from giving it back twice.
  if (std::exchange(challenges.isOpen, false)) --challenges.entered;
  sendChallenges(role);
}

void countGoldFight(Role& role) {
  // Runs after each fight won in the dungeon, and goes on only when no foe is left.
  if (countFoes(role) > 0) return;
  challengesOf(role).isOpen = false;
  const DungeonRow& dungeon = *role.session<Visit>().dungeon;
  SGoldCopyEndInfo end{.costSec = secondsOfVisit(role)};
  for (const Cost& award : dungeon.rewards) {
    // An item's id is listed once for each piece, so three of item 7 become 7, 7, 7. The counts of
    // the other awards are added up in one number.
    if (award.type == EAwardType::qatItem)
      end.itemIds.insert(end.itemIds.end(), static_cast<std::size_t>(award.count), award.id);
    else
      end.totalGoldNum += static_cast<int>(award.count);
  }
  reward(role, dungeon.rewards);
  role.push(EPublicCommand::ECmdPublicPushGoldCopyDetail, SGoldCopyDetail{end.totalGoldNum});
  role.push(EPublicCommand::ECmdPublicPushGoldCopyEndInfo, end);
}

void enterGold(Role& role, const ICopyProxy::enterGoldCopy& call) {
  const DungeonRow& dungeon = dungeonOf(call.code, ECopyType::ECopyGold);
  requireEntry(role, dungeon);
  GoldChallenges& challenges = challengesOf(role);
  // One challenge a day is free. With none bought, entered 0 passes and 1 is refused; with one
  // bought, 1 passes as well and 2 is refused.
  require(challenges.entered <= challenges.bought, "今天的次数用完了");
  ++challenges.entered;
  challenges.isOpen = true;
  sendChallenges(role);
  // The role has to be in the dungeon before the foes are placed, since placeFoes works on the
  // stage where the role is.
  enterDungeon(role, dungeon, 0, countGoldFight);
  placeFoes(role, dungeon.foes);
}

ICopyProxy::buyGoldCopyChallengeTimes::Results buyChallenge(Role& role,
                                                            const ICopyProxy::buyGoldCopyChallengeTimes&) {
  require(vipLevelOf(role) >= GOLD_COPY_VIP, "贵宾等级不够");
  require(challengesOf(role).bought == 0, "今天已经买过了");
  // Paid before it is counted, so a payment that throws leaves nothing bought.
  take(role, {ingots(GOLD_COPY_INGOTS)});
  ++challengesOf(role).bought;
  sendChallenges(role);
  return {challengesOf(role).bought};
}

// VIP

/// All marks are kept in the record of the first VIP dungeon, from the list's second element on.
void sendRecords(Role& role) {
  const auto dungeons = CopyConfig::getInfoByCopyType(number(ECopyType::ECopyVipCopy));
  // The first element stays empty; the marks follow in the order of the dungeon list, 1 for beaten
  // and 0 for not.
  pv::Json::List marks(1);
  for (const DungeonRow* dungeon : dungeons)
    marks.push_back(pv::Json::Record{{"v_fm", role.state<Vip>().beaten.count(dungeon->id)}});
  ServerGetFubenInfo records;
  // Makes the first dungeon's record the last element: with id 12 there are twelve records, and
  // the marks go into index 11. The others stay blank.
  records.playerCopys.resize(static_cast<std::size_t>(dungeons.at(0)->id));
  records.playerCopys.back().jsStr = pv::Json().set("v_fs", marks).print();
  role.send(records);
}

void countVipFight(Role& role) {
  if (countFoes(role) > 0) return;
  const DungeonRow& dungeon = *role.session<Visit>().dungeon;
  // Marked at the victory and not at the entry, so a role that loses or leaves may come again,
  // while one that has won is refused by enterVip.
  role.state<Vip>().beaten.insert(dungeon.id);
  reward(role, dungeon.rewards);
  sendRecords(role);
  role.push(EPublicCommand::ECmdPublicCopyMsg,
            Proto::Public::SCopyMsgInfo{.str1 = rewardText(dungeon.rewards)});
}

void enterVip(Role& role, const ICopyProxy::enterVipCopy& call) {
  const DungeonRow& dungeon = dungeonOf(call.copyMark, ECopyType::ECopyVipCopy);
  requireEntry(role, dungeon);
  require(vipLevelOf(role) >= dungeon.vipLv, "贵宾等级不够");
  require(!role.state<Vip>().beaten.contains(dungeon.id), "这座擂台已经打过了");
  enterDungeon(role, dungeon, 0, countVipFight);
  placeFoes(role, dungeon.foes);
}

void endVisit(Role& role, const DungeonLeft& left) {
  // Leaving ends the challenge without lowering entered, so it stays used up. This runs after a
  // visit to any dungeon, where the flag is already false unless gold was at stake.
  challengesOf(role).isOpen = false;
  if (left.dungeon.copyType == ECopyType::ECopyVipCopy)
    role.push(EPublicCommand::ECmdPublicCopyLeftCopy, Proto::Public::SCopyMsgInfo{});
}

}  // namespace

int vipLevelOf(Role& role) { return role.state<Vip>().level; }

void setVipLevel(Role& role, int level) {
  role.state<Vip>().level = level;
  sendVipLevel(role);
  pushAttribute(role, {Proto::Public::EEntityAttribute::EAttributeVIPType, level});  // open pages follow it
}

void addGoldAndVipRules(GameServer& server) {
  server.on(enterGold);
  server.on(buyChallenge);
  server.on(enterVip);
  server.listen(endVisit);
  server.onEntry(Entry::other, returnChallenge);
  // Reading the counts through challengesOf renews them for the new day before they are sent.
  server.listen([](Role& role, const DayBegun&) { sendChallenges(role); });  // for an open window
  server.onEntry(Entry::other, sendRecords);
  server.onEntry(Entry::other, sendVipLevel);
  // Just the level that buyChallenge asks for.
  server.listen([](Role& role, const DemoRoleCreated&) { setVipLevel(role, GOLD_COPY_VIP); });
}

}  // namespace standin
