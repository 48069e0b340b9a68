/*
 * Plays through the carriage ride of two players, from the invitation to the gifts at its end.
 * Each test starts with `stone`, who drives, and `reed`, who rides along, both standing where
 * rides begin. book() makes them a pair and chooses a carriage; ride() does that first, then has
 * the passenger agree and the driver set off. Requests made with call() throw a Refusal when the
 * server says no, while send() is used for the binary messages. What a ride has brought is read
 * from the flowers in the bags or from the letters.
 */
#include "GameTest.h"
#include "config/Carriages.h"
#include "engine/core/Clock.h"
#include "engine/files/EngineUtil.h"
#include "rules/Mails.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/default.h"
#include "schema/binary/fuben.h"
#include "schema/binary/move.h"
#include "schema/remote/task.h"

using namespace standin;
using namespace Proto::Game;
using pv::Point;

namespace {

constexpr int FLOWER = 30430003, VILLAGE = 1, ESTATE = 2000, HILL = 1100001, CAVERN = 1102001, KEEPER = 612;
constexpr Point CARRIAGES{22, 20};  // in front of the keeper
constexpr int AGREE = 1, REFUSE = 2;

// Role ids have 64 bits, but the remote calls take an int.
int idOf(const OtherPlayer& player) { return static_cast<int>(player.role().id()); }

void invite(OtherPlayer& inviter, const OtherPlayer& other) {
  inviter.call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                         .actorId = idOf(other)});
}

/// The two go together, and a carriage waits for them.
void book(OtherPlayer& inviter, OtherPlayer& invitee, int car = 1) {
  // The order is fixed: the reply answers an open invitation, and the inviter chooses the carriage
  // once he has a partner.
  invite(inviter, invitee);
  invitee.call(ITaskProxy::partnerReply{.actorId = idOf(inviter), .reply = AGREE});
  inviter.call(ITaskProxy::chooseFlowerCar{.flowerCarType = car});
}

class LoveDate : public GameTest {
 protected:
  /// A player who stands where rides begin, with the fare for some of them.
  OtherPlayer& joinAtCarriages(const std::string& name) {
    // Level, fare and place are set before the player joins, so he enters the world with them.
    Role& role = newRole(name);
    raiseToLevel(role, 20);
    give(role, {coins(5000)});
    moveToScene(role, VILLAGE, CARRIAGES);
    return join(role);
  }
  // Members are initialised in the order of their declaration, so both players have joined before
  // `driver` and `passenger` refer to their roles, and all of it happens before the test's body.
  OtherPlayer &stone = joinAtCarriages("石头"), &reed = joinAtCarriages("芦花");
  Role &driver = stone.role(), &passenger = reed.role();

  // Returns void because ASSERT_EQ needs it. A failed assertion leaves only this method, and the
  // test goes on.
  void ride() {
    book(stone, reed);
    reed.call(ITaskProxy::replyCall{.actorId = idOf(stone), .reply = AGREE});
    stone.call(ITaskProxy::startCruise{});
    ASSERT_EQ(driverOf(passenger), &driver);
  }
  // Looks only into the bag; flowers that wait in a letter don't count.
  static int flowersOf(Role& role) { return bagOf(role).count(FLOWER); }
};

}  // namespace

// Finding a partner

TEST_F(LoveDate, WhoeverHasFoundSomebodyAsksNobodyElse) {
  OtherPlayer& onlooker = joinAtCarriages("浮萍");
  for (const OtherPlayer* other : {&reed, &onlooker}) invite(stone, *other);
  const auto removals = [&] { return onlooker.received.all<SClearInviteeStatus>().size(); };
  // Counted beforehand because the invitations may have sent some already. The acceptance by
  // `reed` must add exactly one.
  const auto before = removals();
  reed.call(ITaskProxy::partnerReply{.actorId = idOf(stone), .reply = AGREE});
  EXPECT_EQ(removals(), before + 1) << "the icon of the invitation";
  EXPECT_THROW(onlooker.call(ITaskProxy::partnerReply{.actorId = idOf(stone), .reply = AGREE}), Refusal);
}

TEST_F(LoveDate, TwoWhoInviteEachOtherBecomeAPair) {
  invite(stone, reed);
  // The second invitation is taken as a yes to the first: `reed` hears of an agreement though
  // nobody has sent a reply. There is a ride to give up only if the two are a pair.
  invite(reed, stone);
  EXPECT_EQ(reed.last<SPartnerReply>().reply, AGREE);
  EXPECT_NO_THROW(reed.call(ITaskProxy::giveUpCruise{}));
}

TEST_F(LoveDate, WhoeverHasAcceptedEnoughForTodayMayStillInvite) {
  // Three acceptances use up the day. Each pair is dissolved at once, so that the next invitation
  // can be made.
  for (int i = 0; i < 3; ++i) {
    invite(stone, reed);
    reed.call(ITaskProxy::partnerReply{.actorId = idOf(stone), .reply = AGREE});
    stone.call(ITaskProxy::giveUpCruise{});
  }
  invite(stone, reed);
  EXPECT_THROW(reed.call(ITaskProxy::partnerReply{.actorId = idOf(stone), .reply = AGREE}), Refusal);
  EXPECT_EQ(stone.last<SPartnerReply>().reply, REFUSE);
  invite(stone, reed);
  // The same two may still pair up the other way round, as an invitation of one's own isn't held
  // against the limit.
  EXPECT_NO_THROW(invite(reed, stone));
}

TEST_F(LoveDate, ASearchOfAWrongClockBlocksNoOther) {
  // The clock first runs far ahead and then goes back fifteen years. A pause counted from the
  // search in 2035 would hold up the one in 2020 for all that time.
  for (const char* time : {"2035-01-01 12:00:00", "2020-01-02 12:00:00"}) {
    pv::Clock::setByHand(time, "UTC");
    stone.call(
        ITaskProxy::findPartner{.type = ELoveTaskFindPartnerRecoType::ELoveTaskFindPartnerRecoTypeSameCity});
  }
  EXPECT_EQ(stone.received.all<SFindPartnerRecoPlayers>().size(), 2u);
}

TEST_F(LoveDate, TheFirstFriendBringsALetterWithTheFareForACarriage) {
  befriend(driver, passenger);
  const std::size_t mails = mailsOf(driver).size();
  befriend(driver, joinAtCarriages("浮萍").role());
  EXPECT_EQ(mailsOf(driver).size(), mails) << "only the first";
  for (Role* each : {&driver, &passenger}) {
    EXPECT_EQ(mailsOf(*each).front().sender, "温巧");
    // The gift matches the price in the configuration, so a changed price needs no change here.
    EXPECT_EQ(mailsOf(*each).front().items.at(0).count, DateConfig::getCarriageConfigByType(1)->cost);
  }
}

// Setting off

TEST_F(LoveDate, TheFareIsSpentOnceAsTheCarriageSetsOff) {
  constexpr int FOR_INGOTS = 3;
  give(driver, {ingots(100)});
  std::int64_t spent = 0;
  server().listen([&](Role&, const IngotsSpent& each) { spent += each.count; });
  // Booked, given up and booked again: all 100 ingots must still be there. Only the start takes
  // 50, and the second start is refused without taking more.
  book(stone, reed, FOR_INGOTS);
  stone.call(ITaskProxy::giveUpCruise{});
  book(stone, reed, FOR_INGOTS);
  EXPECT_EQ(driver.actor.YB, 100U);
  stone.call(ITaskProxy::startCruise{});
  EXPECT_THROW(stone.call(ITaskProxy::startCruise{}), Refusal);
  EXPECT_EQ(driver.actor.YB, 50U);
  EXPECT_EQ(spent, 50);
}

TEST_F(LoveDate, WhoeverIsElsewhereAsTheCarriageSetsOffStaysThere) {
  moveToScene(passenger, HILL, {12, 19});
  book(stone, reed);
  // The passenger stands in another scene and was never called. The carriage leaves without him,
  // but he remains a partner and gets his flower when the ride ends.
  stone.call(ITaskProxy::startCruise{});
  EXPECT_EQ(reed.last<Protos::ServerSendTipMsg>().tipMsg, "花车先出发了，礼物也有你的一份");
  EXPECT_EQ(passenger.place.sceneId, std::uint32_t{HILL});
  skipTime(120);
  EXPECT_EQ(flowersOf(passenger), 1);
}

TEST_F(LoveDate, WhoeverHasRefusedACallMayFollowTheNext) {
  book(stone, reed);
  stone.call(ITaskProxy::callPartnerStartCruise{.actorId = idOf(reed)});
  reed.call(ITaskProxy::replyCall{.actorId = idOf(stone), .reply = REFUSE});
  // A new call wipes out the earlier refusal. It gets no answer, and the passenger, who stands
  // close by, is taken along.
  stone.call(ITaskProxy::callPartnerStartCruise{.actorId = idOf(reed)});
  stone.call(ITaskProxy::startCruise{});
  EXPECT_EQ(driverOf(passenger), &driver);
}

TEST_F(LoveDate, NoPersonSetsOffWithWhoeverHasGoneElsewhere) {
  startStrolling(server());
  stone.call(ITaskProxy::getInvitePartners{});
  // The partner is one of the people the server itself offers, not `reed`, so his answers come
  // from the server as time passes.
  stone.call(ITaskProxy::partnerReply{.actorId = stone.last<SInvitePlayers>().miniplayers.at(0).entityId.id,
                                      .reply = AGREE});
  wait(10);
  stone.call(ITaskProxy::callPartnerStartCruise{});
  // The driver goes into a dungeon after the call but before the person sets off with him. The
  // wait that follows gives the person time to come, and still no ride may begin.
  moveToScene(driver, CAVERN, {5, 5}, /*dungeonId=*/2);
  wait(20);
  EXPECT_FALSE(isRiding(driver));
}

// On the way

TEST_F(LoveDate, TheCarriageRollsByItselfButNotWhileItsDriverTalksOrGathers) {
  Stage& stage = stageOf(driver);
  // Gives the handle of the first entity that fits. The result of the search is used unchecked, so
  // the stage must have such an entity.
  const auto handleOf = [&](const auto& fits) {
    return std::ranges::find_if(stage.entities(), [&](const auto& each) { return fits(each.second); })->first;
  };
  const std::int64_t keeper = handleOf([](const auto& each) { return each.entityId == KEEPER; });
  const std::int64_t plant =
      handleOf([](const auto& each) { return each.entityType == Define::EEntityType::enGatherMonster; });
  const Point garden = stage.terrain.tileOf(pointOf(*stage.findEntity(plant)));
  // Forgets what came before, so that only moves sent during the wait count. The driver sends none
  // himself.
  const auto isSentOn = [&](double seconds) {
    stone.received.clear();
    wait(seconds);
    return !stone.received.all<Protos::ServerBroadCastEntityMove>().empty();
  };
  // Both start at the plant, so the driver can reach it as soon as the ride begins.
  for (Role* const each : {&driver, &passenger}) moveToScene(*each, VILLAGE, garden);
  ride();
  stone.send(Protos::ClientChangeGather{.handle = plant});
  // No move while he gathers. The plant is gone within these three seconds, and then the carriage
  // rolls on by itself.
  EXPECT_FALSE(isSentOn(3));
  EXPECT_EQ(stage.findEntity(plant), nullptr);
  EXPECT_TRUE(isSentOn(10));
  stone.send(Protos::ClientNpcTalk{.handle = keeper});
  EXPECT_FALSE(isSentOn(10));
}

TEST_F(LoveDate, BothTravelTogetherUntilOneGoesAlone) {
  // The dungeon comes last because the driver is still in it at the end of the test. Three rides
  // are also as many as `reed` may accept in a day.
  const std::function<void()> waysToGoAlone[] = {
      [&] {
        moveToScene(driver, ESTATE, {5, 5});
      },
      [&] {
        moveToScene(passenger, HILL, {12, 19});
      },
      [&] { stone.send(Protos::ClientEnterFuben{.fbid = 2, .floor = 1}); }};
  for (int flowers = 1; const auto& goAlone : waysToGoAlone) {
    for (Role* const each : {&driver, &passenger}) moveToScene(*each, VILLAGE, CARRIAGES);
    ride();
    // The driver alone is moved, to the hill and back, and the passenger must come with him both
    // times.
    for (const int shared : {HILL, VILLAGE}) {
      moveToScene(driver, shared, {12, 19});
      EXPECT_EQ(driverOf(passenger), &driver) << "through the gate, too";
    }
    goAlone();
    for (Role* const each : {&driver, &passenger}) {
      EXPECT_FALSE(isRiding(*each));
      EXPECT_EQ(appearanceOf(*each).modelid, each->actor.modelId);
      // Each broken-off ride still brings both a flower, so the count equals the round: 1, 2, 3.
      EXPECT_EQ(flowersOf(*each), flowers);
    }
    ++flowers;
  }
  EXPECT_TRUE(isInDungeon(driver));
}

TEST_F(LoveDate, ADriverWhoIsPutBackTakesThePassengerAlong) {
  ride();
  // The first step of 20 is believable, the second of some 9,000 is not. The driver is put back to
  // where he began, not to `next`, and the passenger must be told as well.
  const Point start = positionOf(driver), next = start + Point{20, 0}, faraway = start + Point{9000, 0};
  for (const auto& [from, to] : {std::pair(start, next), {next, faraway}})
    stone.send(Protos::ClientStartMove{static_cast<int>(from.x), static_cast<int>(from.y),
                                       static_cast<int>(to.x), static_cast<int>(to.y)});
  EXPECT_EQ(positionOf(driver), start);
  EXPECT_EQ(positionOf(passenger), start);
  EXPECT_EQ(pointOf(reed.last<Protos::ServerResetActorPos>()), start);
}

TEST_F(LoveDate, APassengerWhoEntersADungeonIsThereToPlay) {
  ride();
  reed.send(Protos::ClientEnterFuben{.fbid = 2, .floor = 1});
  EXPECT_TRUE(isInDungeon(passenger));
  EXPECT_EQ(flowersOf(driver), 1);
}

TEST_F(LoveDate, ADriverWhoReturnsPicksUpThePassengerWhoHasWaited) {
  ride();
  stone.leave();
  EXPECT_EQ(driverOf(passenger), nullptr);
  OtherPlayer& returned = join(driver);
  EXPECT_EQ(driverOf(passenger), &driver);
  returned.leave();
  // Still the same scene, but eighteen tiles from where the carriage waits, so this time he isn't
  // picked up.
  moveToScene(passenger, VILLAGE, {40, 18});
  join(driver);
  EXPECT_EQ(driverOf(passenger), nullptr);
}

// The end

TEST_F(LoveDate, TheEndOfTheRideBringsFriendsCloserAndBreaksOffNoFight) {
  befriend(driver, passenger);
  ride();
  skipTime(115);
  // The fight starts shortly before the ride ends and is still going on when it does. The
  // parentheses make nine monsters; braces would make a list of two numbers.
  startFight(driver, {.monsterIds = std::vector<int>(9, 401010002)});
  skipTime(10);
  EXPECT_FALSE(isRiding(driver));
  EXPECT_TRUE(isFighting(driver));
  EXPECT_EQ(stone.last<Protos::ServerSendTipMsg>().tipMsg, "你和芦花的情谊+10");
}

TEST_F(LoveDate, GiftsWaitForThoseWhoAreAwayAndForRoomInTheirBags) {
  constexpr int SWORD = 21011;
  ride();
  reed.leave();
  skipTime(130);
  // Fills the bag before he returns, so the flower he earned while away can only reach him by
  // letter.
  while (tryToStore(passenger, item(SWORD))) {
  }
  join(passenger);
  const auto& mail = mailsOf(passenger).front();
  ASSERT_EQ(mail.items.size(), 1u);
  EXPECT_EQ(mail.items[0].id, FLOWER);
}

TEST_F(LoveDate, ARideIsNotLostWithAPartnerWhoDeletesHisRole) {
  ride();
  stone.leave();
  server().world.deleteRole(driver);
  EXPECT_EQ(flowersOf(passenger), 1);
}

TEST_F(LoveDate, TheGiftsOfARideOutlastTheServer) {
  ride();
  EngineUtil::write("world.json", server().world.save().print());
  GameServer next({.inMemory = true, .saveFile = "world.json"});
  // Each player enters twice, as `player` leaves at the end of each pass. The first entry brings
  // the flower, and the second must not bring another.
  for (int entry = 0; entry < 2; ++entry)
    for (const char* name : {"石头", "芦花"}) {
      Role& role = *next.world.findRole(name);
      const OtherPlayer player(*this, role, PASSWORD);
      EXPECT_EQ(flowersOf(role), 1);
    }
}

TEST_F(LoveDate, ACarriageThatWasPaidForAtTheBookingIsPaidBackOnce) {
  std::string save = server().world.save().print();
  const std::string nothing = R"("BookedCarriage":{"car":0})", booked = R"("BookedCarriage":{"car":1})";
  // rfind() changes only the last role in the save that has no booking, so one of the two has paid
  // and the other hasn't.
  EngineUtil::write("world.json", save.replace(save.rfind(nothing), nothing.size(), booked));
  GameServer next({.inMemory = true, .saveFile = "world.json"});
  std::uint32_t all = 0;
  for (int entry = 0; entry < 2; ++entry)
    for (const char* name : {"石头", "芦花"}) {
      Role& role = *next.world.findRole(name);
      const OtherPlayer player(*this, role, PASSWORD);
      all += role.actor.coin;
    }
  // Each round of entries must find 10,500 coins: 5,000 for each of the two and 500 paid back.
  // Paying back twice would make the sum 21,500.
  EXPECT_EQ(all, 2 * 10500U);
}
