/*
 * Plays carriage rides for two against a game server that runs inside the test, from the
 * invitation to the gift at the end. One player is the client with its screens; the others send
 * their calls directly. The helpers build on one another: agreeTo and rideWith make the client a
 * passenger, invite and drive make it the driver. The order they keep is pair, carriage, answer to
 * the call, start, and many tests leave out or disturb one of these steps. Where windows do not
 * matter, events are dispatched in place of taps.
 */
#include "Heard.h"
#include "StoryTest.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/Date/DateUtil.h"
#include "app/modules/Date/HeartStroke.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/HandArt/HandArtController.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "config/Carriages.h"
#include "config/Models.h"
#include "engine/core/Clock.h"
#include "engine/files/EngineUtil.h"
#include "engine/scene/Touch.h"
#include "rules/Mails.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/fuben.h"
#include "schema/binary/move.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"

using namespace standin;
using namespace Proto::Game;
using namespace EventType;
using Cache::dateCache;
using EventDispatcher::dispatchEvent;
using Proto::Command::EGateCommand;
using enum Proto::Command::EPublicCommand;
using pv::Point;

namespace {

// The gift that a finished ride puts into the bag; counting it tells whether a ride has paid out,
// and how often.
constexpr int FLOWER = 30430003;
constexpr int VILLAGE = 1, HILL = 1100001, CAVERN = 1102001;
constexpr int KEEPER = 612;

struct DateScreens : StoryTest {
  DateScreens() {
    // The fare for the carriage of type 1 is 500, so 5000 coins cover it in the tests that do not
    // take them away first.
    raiseToLevel(role(), 20);
    give(role(), {coins(5000)});
  }

  void tapAndWait(std::string_view path, double seconds = 0.5) {
    tap(path);
    wait(seconds);
  }
  OtherPlayer& joinAtLevel(const std::string& name) {
    Role& other = newRole(name);
    raiseToLevel(other, 20);
    give(other, {coins(5000)});
    return join(other);
  }
  /// Pairs the player with another one, who has invited him.
  OtherPlayer& agreeTo(const std::string& name) {
    OtherPlayer& other = joinAtLevel(name);
    // The client asks for the list of its inviters instead of waiting for a notice, and accepts
    // from there.
    other.call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                         .actorId = static_cast<int>(role().id())});
    dispatchEvent(DATE_GET_INVITED_PARTNERS);
    wait();
    tapAndWait("同意", 1.5);
    return other;
  }
  /// And starts the ride, wherever the two stand.
  OtherPlayer& rideWith(const std::string& name) {
    OtherPlayer& other = agreeTo(name);
    other.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
    // The partner pays and drives. The client's answer is what gives it a seat from wherever it
    // stands; tests that leave the answer out see the carriage go without it.
    dispatchEvent(DATE_REPLY_PARTNER, {static_cast<int>(other.role().id()), DatePartnerReply::agree});
    wait();
    other.call(ITaskProxy::startCruise{});
    waitFor("cruise");
    return other;
  }
  /// The player invites another one, who agrees.
  OtherPlayer& invite(const std::string& name) {
    OtherPlayer& other = joinAtLevel(name);
    dispatchEvent(DATE_INVITE_PARTNER,
                  {ELoveTaskInviteType::ELoveTaskInviteTypeFriend, static_cast<int>(other.role().id())});
    wait();
    // A reply of 1 is a yes, 2 a no. The helper ends with the offer to book a carriage on the
    // screen, and nothing booked yet.
    other.call(ITaskProxy::partnerReply{.actorId = static_cast<int>(role().id()), .reply = 1});
    waitFor("dateAlert/订花车");
    return other;
  }
  /// The player invites another one and takes the reins.
  OtherPlayer& drive(const std::string& name) {
    OtherPlayer& other = invite(name);
    const int partner = static_cast<int>(other.role().id());
    dispatchEvent(DATE_CHOOSE_CARRIAGE, {partner, 1});
    wait();
    other.call(ITaskProxy::replyCall{.actorId = static_cast<int>(role().id()), .reply = 1});
    dispatchEvent(DATE_START_CURISE, {partner});
    waitFor("cruise");
    return other;
  }
  /// Leaves room for nothing, in the bag nor beside it.
  void fillBags() {
    constexpr int SWORD = 21011;
    // Ends at the first sword that finds no place; it relies on swords not piling up without
    // limit.
    while (tryToStore(role(), item(SWORD))) {
    }
  }
  /// Draws along the template with one finger, a little beside it, so that it begins beyond the middle line.
  void drawHalfHeart(bool isLeft, double movesPerDot = 2) {
    const auto canvas = find("canvas");
    const auto onScreen = [&](Point dot) {
      // The template is drawn for the right half. Two units off sideways and three in height keep
      // the stroke from being a perfect copy, and for the left half x is mirrored across the
      // canvas.
      const double x = dot.x - 2;
      return canvas->convertToWorldSpace({isLeft ? HeartStroke::CANVAS.width - x : x, dot.y + 3});
    };
    const auto& dots = DateConfig::getConfigDots();
    pv::TouchDispatch::down(0, onScreen(dots.front()));
    // The counter at is measured in dots, its fraction lying between two of them. With 46 dots and
    // 2 moves per dot it runs from 0.5 to 44.5, which makes 89 moves; staying below 45 keeps
    // dots[i + 1] in range.
    const auto last = static_cast<double>(dots.size() - 1);
    for (double at = 1 / movesPerDot; at < last; at += 1 / movesPerDot) {
      const auto i = static_cast<std::size_t>(at);
      pv::TouchDispatch::move(0, onScreen(dots[i] + (dots[i + 1] - dots[i]) * (at - std::floor(at))));
      step();
    }
    pv::TouchDispatch::up(0, onScreen(dots.back()));
    step();
  }
};

// What another player sends as his drawing: the template itself, cut to the whole 16-bit numbers
// of the message.
ITaskProxy::loveTaskTelepathy perfectHalf() {
  ITaskProxy::loveTaskTelepathy half;
  for (const Point dot : DateConfig::getConfigDots())
    half.points.push_back({static_cast<std::int16_t>(dot.x), static_cast<std::int16_t>(dot.y)});
  return half;
}

// A wavy line of count points that swings up to 90 to either side of x = 100 while y falls by 1 a
// point.
std::vector<Point> strokeOf(int count) {
  std::vector<Point> stroke;
  for (int i = 0; i < count; ++i) stroke.push_back({100 + 90 * std::sin(i * 0.1), 300.0 - i});
  return stroke;
}

}  // namespace

TEST_F(DateScreens, ADateRunsFromTheInvitationToTheReward) {
  befriend(role(), demoRole());
  joinAtLevel("石头");
  enterGame();
  findOnSmallMap(KEEPER);
  waitFor("同乘花车", 60);
  wait(1);
  shoot("date/keeper");
  tap("同乘花车");
  waitFor("choosePartnerPanel");
  wait(1);
  shoot("date/find_partner");
  tapAndWait("union_icon");
  tapAndWait("dateAlert/知道了");
  tapAndWait("friend_icon");
  shoot("date/invite_friends");
  tapAndWait("inviteFriendPanel/close");
  const auto& found = dateCache().getFoundPartners();
  ASSERT_EQ(found.size(), 6u);
  EXPECT_EQ(found[0].player.name, "石头") << "players come first";
  // The first entry is a joined player, who would not answer by himself, so the choice falls on
  // the second, or on the third if the second is 一苇.
  const auto& chosen = found[found[1].player.name == "一苇" ? 2 : 1].player;
  const std::string button = formatText("Lv.%d %s/../date_icon", chosen.level, chosen.name);
  tapAndWait(button);
  EXPECT_TRUE(has(button + "/text_reply") && !has(button + "/text_date"));
  tap(button);
  waitFor("已经邀请过了，等等回音吧");

  waitFor("dateAlert/订花车", 10);
  EXPECT_FALSE(has("choosePartnerPanel"));
  shoot("date/connected");
  tapAndWait("订花车");
  shoot("date/carriages");
  tapAndWait("carriage_1/预订");
  shoot("date/book");
  // Booking and calling cost nothing yet: the 500 leave the purse when the carriage sets off, so
  // the balance is compared both before and after the start.
  const auto before = role().actor.coin;
  tapAndWait("dateAlert/订花车", 1);
  tap("dateAlert/出发");
  waitFor("叫一声");
  shoot("date/partner_is_away");
  tap("叫一声");
  waitFor("dateAlert/出发");
  EXPECT_EQ(role().actor.coin, before);
  tap("dateAlert/出发");
  waitFor("cruise");
  EXPECT_EQ(before - role().actor.coin, 500);
  EXPECT_EQ(dateCache().getDateRestTime(), 120);
  wait(1);
  shoot("date/cruise");

  tapAndWait("cruise/biaobai", 1);
  EXPECT_TRUE(has("互动次数 0/1"));
  picture("date/confession.png");
  wait(8);  // the partner answers
  tapAndWait("cruise/心有灵犀");
  shoot("date/draw");
  drawHalfHeart(/*isLeft=*/false);
  shoot("date/drawn");
  tapAndWait("heartWindow/发送");
  EXPECT_FALSE(has("heartWindow"));
  shoot("date/no_friend_yet");
  // Turning this down must not hold back the heart, which still arrives once the partner has
  // drawn.
  tap("dateAlert/取消");
  // The same button gives three answers in turn: it opens the drawing, then tells the player to
  // wait for the other half, and at last says that the heart is done.
  tap("cruise/心有灵犀");
  waitFor("你的一半已经送出，等对方画完吧");
  waitFor("heartResult", 10);
  wait(3);
  shoot("date/heart");
  tapAndWait("heartResult/收下");
  shoot("date/agreement");
  tap(Point{100, 100});
  tap("cruise/心有灵犀");
  waitFor("这颗心已经画好了");

  const int flowers = bagOf(role()).count(FLOWER);
  // The ride lasts 120 seconds. Some have gone by above, 80 are skipped, and the remainder runs
  // out within the 60 that are allowed here.
  skipTime(80);
  waitFor("dateBanner", 60);
  EXPECT_FALSE(has("cruise"));
  EXPECT_FALSE(dateCache().partner);
  EXPECT_EQ(bagOf(role()).count(FLOWER), flowers + 1);
  wait(1);
  shoot("date/reward");
  tap(Point{100, 100});
  EXPECT_FALSE(has("dateBanner"));
}

TEST_F(DateScreens, OneOfTwoInvitersIsChosenAndDrawsFirst) {
  startStrolling(server());
  enterGame();
  dispatchEvent(DATE_GET_INVITED_PARTNERS);
  waitFor("beInvitedPanel");
  shoot("date/inviters");
  tap("答应[2]");
  waitFor("这就去", 12);
  wait(5);  // the inviter books a carriage
  picture("date/booked_for_you.png");
  tap("这就去");
  // Either the partner still has to be called or the ride has begun at once; the test accepts
  // both.
  waitUntil([this] { return has("叫一声") || has("cruise"); });
  if (has("叫一声")) tap("叫一声");
  waitFor("cruise");
  wait(1);
  picture("date/ride_along_the_river.png");
  skipTime(35);
  waitFor("heartWindow");
  picture("date/draw_second.png");
  // Whoever begins first draws the right half and the second the left. Here the partner was first,
  // so this window opened unasked and wants the left one.
  drawHalfHeart(/*isLeft=*/true);
  tapAndWait("heartWindow/发送");
  tap("dateAlert/取消");
  waitFor("heartResult");
  wait(3);
  picture("date/heart_second.png");
}

TEST_F(DateScreens, AnInvitationShowsAnIconAndIsAnsweredOnce) {
  enterGame();
  Heard icons(TIP_ICON_ADD);
  Heard hidden(TIP_ICON_HIDE);
  OtherPlayer& stone = joinAtLevel("石头");
  const ITaskProxy::invitePartner invitation{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeSystem,
                                             .actorId = static_cast<int>(role().id())};
  stone.call(invitation);
  ASSERT_EQ(icons.size(), 1u);
  EXPECT_EQ(icons[0].iconType, TipIconType::FLOWER);
  wait(1);
  shoot("date/invitation");
  dispatchEvent(TIP_ICON_TAPPED, {TipIconType::FLOWER});
  wait();
  shoot("date/invited");
  OtherPlayer& reed = joinAtLevel("芦花");
  reed.call(invitation);
  tapAndWait("婉拒");
  EXPECT_EQ(hidden.size(), 1u);
  // One icon for each invitation makes two; the refusal hides the icon and the invitation still
  // open brings it back, which makes the third.
  EXPECT_EQ(icons.size(), 3u) << "the other one still waits";
  EXPECT_EQ(stone.last<SPartnerReply>().reply, 2);
  EXPECT_EQ(stone.last<Protos::ServerSendTipMsg>().tipMsg, role().name() + "婉拒了你的邀请");
  reed.leave();
  // The second invitation runs out after its sender has left, and its icon goes too. An answer to
  // the one already refused then pairs nobody.
  skipTime(40);
  EXPECT_EQ(hidden.size(), 2u);
  dispatchEvent(DATE_PARTNER_REPLY, {static_cast<int>(stone.role().id()), DatePartnerReply::agree});
  waitFor("这份邀请已经失效");
  EXPECT_FALSE(dateCache().partner);
}

TEST_F(DateScreens, ALostLineDoesNotEndTheRide) {
  enterGame();
  Role& player = role();
  OtherPlayer& stone = rideWith("石头");
  tapAndWait("cruise/心有灵犀");
  drawHalfHeart(/*isLeft=*/false);
  tapAndWait("heartWindow/发送");
  // The partner learns that a half has been sent but not what it looks like: the message is equal
  // to an empty one.
  EXPECT_EQ(stone.last<STelepathyPushInfo>(), STelepathyPushInfo{});
  server().drop();
  wait();
  EXPECT_FALSE(stone.last<SLoveTaskPlayerOnlineStatus>().online);
  enterGame(player);
  waitFor("cruise");
  EXPECT_FALSE(dateCache().isInviter());
  // The half drawn before the break is there again after the new entry, with the 46 points it was
  // reduced to.
  EXPECT_EQ(dateCache().selfDots->size(), 46u);
  wait(2);
  shoot("date/back_again");
  EXPECT_FALSE(has("dateAlert"));

  // Once the carriage is rolling the date can no longer be called off this way: the call is
  // refused and the ride goes on.
  EXPECT_THROW(stone.call(ITaskProxy::giveUpCruise{}), Refusal) << "an old question may still be open";
  wait();
  EXPECT_TRUE(has("cruise"));
}

TEST_F(DateScreens, WhoeverComesBackCompletesTheHeart) {
  enterGame();
  Role& player = role();
  OtherPlayer& stone = rideWith("石头");
  befriend(player, stone.role());
  server().drop();
  wait();
  // The other half arrives while the client is away, so on its return the window opens by itself
  // and the player, being second, draws the left.
  stone.call(perfectHalf());
  enterGame(player);
  waitFor("heartWindow");
  drawHalfHeart(/*isLeft=*/true);
  tapAndWait("heartWindow/发送");
  waitFor("heartResult");
  const auto* friendship = Cache::firendSystemCache().getFriendInfoById(stone.role().id());
  EXPECT_EQ(stone.last<STelepathyResultInfo>().addSweetDegree, 9);
  EXPECT_EQ(friendship->friendly, 9u) << "what the banner promises";
  wait(1);
  EXPECT_FALSE(has("你和石头的情谊+9")) << "a tip would lie over the heart";
}

TEST_F(DateScreens, WhoeverIsSlowerKeepsTheHalfThatHeHasBegun) {
  enterGame();
  OtherPlayer& stone = rideWith("石头");
  tapAndWait("cruise/心有灵犀");
  // The partner's half gets in first while the window is already open. The side was settled when
  // the player began, so he finishes the right half and the partner's is shown on the left.
  stone.call(perfectHalf());
  wait();
  drawHalfHeart(/*isLeft=*/false);
  tapAndWait("heartWindow/发送");
  waitFor("heartResult");
  EXPECT_GT(find("heartResult/你的一半")->getPosition().x, find("heartResult/对方的一半")->getPosition().x);
}

TEST_F(DateScreens, TheCarriageWaitsWhileItsDriverTalks) {
  moveToScene(role(), VILLAGE, {22, 20});  // in front of the keeper
  enterGame();
  drive("石头");
  const Point start = positionOf(role());
  tapNpc(KEEPER);
  // An idle driver's carriage sets off by itself within 15 seconds, as another test shows, so
  // standing still for that long proves that the talk holds it.
  wait(15);
  EXPECT_TRUE(has("topBg/同乘花车"));
  EXPECT_EQ(positionOf(role()), start);
}

TEST_F(DateScreens, TheCarriageWaitsWhileItsDriverGathers) {
  moveToScene(role(), VILLAGE, {22, 20});
  Stage& stage = stageOf(role());
  const auto plant = std::ranges::find_if(stage.entities(), [](const auto& each) {
    return each.second.entityType == Define::EEntityType::enGatherMonster;
  });
  // Copied out because the plant itself vanishes from the stage once it is gathered, and that is
  // what the last line checks.
  const std::int64_t handle = plant->first;
  moveToScene(role(), VILLAGE, stage.terrain.tileOf(pointOf(plant->second)));
  enterGame();
  drive("石头");
  wait(1);
  PimNetEngine::send(Protos::ClientChangeGather{.handle = handle});
  wait(3);
  EXPECT_EQ(stage.findEntity(handle), nullptr);
}

TEST_F(DateScreens, WhoeverHasAgreedCanGetOutAgain) {
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  tapAndWait("dateAlert/稍后");
  // The same question leads further when it is put off: first to the carriages, then to ending the
  // date.
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("dateAlert/这就去");
  tapAndWait("dateAlert/稍后");
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("dateAlert/确定");
  shoot("date/end_it");
  tapAndWait("dateAlert/确定");
  EXPECT_FALSE(dateCache().partner);
  EXPECT_THROW(stone.call(ITaskProxy::giveUpCruise{}), Refusal);

  agreeTo("芦花").call(ITaskProxy::giveUpCruise{});
  waitFor("dateAlert/知道了");
  shoot("date/partner_gave_up");
}

TEST_F(DateScreens, ThePassengerSitsInTheCarriageAndGoesWhereItGoes) {
  // Set before entering because the carriage is one picture made of both riders: the driver's hair
  // 0 on the boy, the player's hair 3 on the girl.
  role().actor.sex = Define::number(Define::ESexType::enSexGirl);
  role().actor.hair = 3;
  enterGame();
  OtherPlayer& onlooker = join("芦花");
  OtherPlayer& driver = rideWith("石头");
  const auto seesDriver = [&] {
    return Cache::mapCache().getEntityDataByUniqueKey(driver.role().actor.handle) != nullptr;
  };
  // The two share a single figure, so the driver is hidden from the passenger, and the passenger
  // disappears for onlookers.
  EXPECT_FALSE(seesDriver());
  const int carriage = Cache::mapCache().kingEntityData->getModelId();
  EXPECT_EQ(modelResReader::getPicture(carriage), "Model/Date/ride_1 boy_hair0 girl_hair3.png");
  EXPECT_EQ(appearanceOf(driver.role()).modelid, static_cast<std::uint32_t>(carriage)) << "the same for all";
  EXPECT_EQ(onlooker.last<Protos::ServerEntityDisappear>().handle, role().actor.handle);

  const Terrain& terrain = stageOf(role()).terrain;
  Point to = positionOf(driver.role());
  for (int leg = 0; leg < 3; ++leg) {  // too quick for the passenger's client to follow each
    const Point from = to;
    to.x += terrain.tileWidth();
    // Each leg starts where the last one ended and goes one tile on. The server must end at the
    // third tile, and the passenger's view must catch up to within 2 pixels.
    driver.send(Protos::ClientStartMove{static_cast<int>(from.x), static_cast<int>(from.y),
                                        static_cast<int>(to.x), static_cast<int>(to.y)});
  }
  wait(2);
  // Being carried along must not count as an attempt to walk, which is what this tip answers.
  EXPECT_FALSE(has("石头在赶车，你只管看风景"));
  MsgManager::showRollRadioMsg(PVUI::newLabel({.text = "渡口的茶摊开张了"}));
  driver.send(Protos::ClientPrivateChat{.actorId = role().id(), .mjsonData = "坐稳了"});
  wait(1);
  shoot("date/passenger");
  const pv::Rect panel = find("cruise")->screenRect();
  EXPECT_TRUE(panel.intersection(find("notice_marquee")->getChildren().front()->screenRect()).empty());
  const Point seat = Cache::mapCache().kingEntityData->getPixelPos().point();
  EXPECT_LT(Point::distance(seat, terrain.toEnginePixels(to)), 2);
  EXPECT_EQ(positionOf(role()), positionOf(driver.role()));

  wait(3);
  // A spot two tiles back would be a walk for someone on foot; here it brings the tip and leaves
  // the seat where it is.
  tap(find("map")->convertToWorldSpace(terrain.toEnginePixels(to - Point{2.0 * terrain.tileWidth(), 0})));
  waitFor("石头在赶车，你只管看风景");
  wait(1);
  EXPECT_EQ(Cache::mapCache().kingEntityData->getPixelPos().point(), seat);

  driver.call(ITaskProxy::endCruise{});
  wait(1);
  EXPECT_TRUE(seesDriver());
  EXPECT_EQ(onlooker.last<Protos::ServerOtherActorAppear>().handle, role().actor.handle);
}

TEST_F(DateScreens, AQuestTappedByThePassengerWaitsForTheEndOfTheRide) {
  enterGame();
  OtherPlayer& driver = rideWith("石头");
  wait(1);
  // The tap is remembered: the passenger stays with the driver now and walks to the quest once the
  // ride is over and the banner dismissed.
  tapQuest(1);
  wait(5);
  EXPECT_EQ(positionOf(role()), positionOf(driver.role()));
  driver.call(ITaskProxy::endCruise{});
  waitFor("dateBanner");
  tap(Point{100, 100});
  waitFor("npc_dialog", 30);
}

TEST_F(DateScreens, TheCarriageRollsByItselfUntilTheDriverTakesTheReins) {
  enterGame();
  OtherPlayer& passenger = drive("石头");
  const Point yard = positionOf(role());
  waitUntil([&] { return positionOf(role()) != yard; }, 15);
  wait(1);
  EXPECT_EQ(positionOf(passenger.role()), positionOf(role()));

  const Terrain& terrain = stageOf(role()).terrain;
  // Picks the last of the open tiles nearby as the goal. After 20 seconds the carriage must stand
  // there, give or take a tile: once the driver has taken the reins, it does not roll on by
  // itself.
  const Point chosen = terrain.openTilesNear(terrain.tileOf(positionOf(role())), 3).back();
  tap(find("map")->convertToWorldSpace(terrain.toEnginePixels(terrain.centreOf(chosen))));
  wait(20);
  EXPECT_LE(tilesBetween(terrain.tileOf(positionOf(role())), chosen), 1);
}

TEST_F(DateScreens, WhoeverGoesAloneEndsTheRideForBoth) {
  constexpr int ESTATE = 2000;
  enterGame();
  OtherPlayer& onlooker = join("芦花");
  OtherPlayer& stone = rideWith("石头");
  // Between these two scenes the driver takes the passenger along. The estate is not shared, so
  // going there ends the ride for both, and the passenger still gets the gift.
  for (const int shared : {HILL, VILLAGE}) {
    moveToScene(stone.role(), shared, {12, 19});
    wait(1);
    EXPECT_EQ(hostOf(role()), &stone.role()) << "through the gate, too";
  }
  moveToScene(stone.role(), ESTATE, {5, 5});
  waitFor("dateBanner");
  EXPECT_FALSE(has("cruise"));
  EXPECT_EQ(bagOf(role()).count(FLOWER), 1);
  EXPECT_EQ(onlooker.last<Protos::ServerOtherActorAppear>().handle, role().actor.handle);
  tap(Point{100, 100});

  moveToScene(stone.role(), VILLAGE, {12, 19});
  drive("芦苇");
  // This time the player drives and leaves for a dungeon. He must arrive there, with his own model
  // back in place of the carriage.
  moveToScene(role(), CAVERN, {5, 5}, /*dungeonId=*/2);
  waitFor("dateBanner");
  EXPECT_FALSE(has("cruise"));
  EXPECT_EQ(role().place.fubenId, 2u);
  EXPECT_EQ(Cache::mapCache().kingEntityData->getModelId(), static_cast<int>(role().actor.modelId));
}

TEST_F(DateScreens, WhoeverEntersADungeonFromTheCarriageIsThereToPlay) {
  enterGame();
  rideWith("石头");
  PimNetEngine::sendProto(Protos::ClientEnterFuben{.fbid = 2, .floor = 1});
  waitFor("dateBanner");
  EXPECT_TRUE(isInDungeon(role()));
}

TEST_F(DateScreens, APassengerWhoTakesTheBoatEndsTheRide) {
  enterGame();
  OtherPlayer& driver = rideWith("石头");
  moveToScene(role(), HILL, {12, 19});
  waitFor("dateBanner");
  EXPECT_FALSE(has("cruise"));
  EXPECT_EQ(bagOf(driver.role()).count(FLOWER), 1);
}

TEST_F(DateScreens, ARideBringsFriendsCloser) {
  enterGame();
  OtherPlayer& stone = rideWith("石头");
  // Made friends after the start, so the ride alone accounts for the 10 that the entry shows at
  // the end.
  befriend(role(), stone.role());
  stone.call(ITaskProxy::endCruise{});
  waitFor("dateBanner");
  EXPECT_FALSE(has("cruise"));
  EXPECT_EQ(Cache::firendSystemCache().getFriendInfoById(stone.role().id())->friendly, 10u);
}

TEST_F(DateScreens, ADriverWhoReturnsPicksUpThePassengerWhoHasWaited) {
  enterGame();
  OtherPlayer* stone = &rideWith("石头");
  // The role outlives its connection: leave ends the client and join makes a new one, which is why
  // stone is a pointer that can be set again.
  Role& driver = stone->role();
  for (const bool hasWaited : {true, false}) {
    stone->leave();
    waitFor("石头掉线了，回来还能接着同游");
    waitFor("cruise/对方掉线了，等等吧");
    shoot("date/partner_lost");
    EXPECT_EQ(hostOf(role()), nullptr);
    if (hasWaited) {
      tap("cruise/biaobai");
      waitFor("对方不在线");
    } else {
      // By moving away the player gives up his place, so the returning driver goes on without him.
      moveToScene(role(), VILLAGE, {40, 18});
    }
    const Point place = positionOf(role());
    stone = &join(driver);
    waitFor("石头回来了");
    wait(1);
    EXPECT_FALSE(has("cruise/对方掉线了，等等吧"));
    EXPECT_EQ(hostOf(role()), hasWaited ? &driver : nullptr);
    // The driver goes three tiles to the left. A passenger who waited ends there as well, the
    // other stays at his place.
    const Point from = positionOf(driver), to = from - Point{3.0 * stageOf(driver).terrain.tileWidth(), 0};
    stone->send(Protos::ClientStartMove{static_cast<int>(from.x), static_cast<int>(from.y),
                                        static_cast<int>(to.x), static_cast<int>(to.y)});
    wait(1);
    EXPECT_EQ(positionOf(driver), to);
    EXPECT_EQ(positionOf(role()), hasWaited ? to : place);
  }
}

TEST_F(DateScreens, WhoeverHasFoundSomebodyAsksNobodyElse) {
  enterGame();
  Heard hidden(TIP_ICON_HIDE);
  OtherPlayer &stone = joinAtLevel("石头"), &reed = joinAtLevel("芦花");
  // Both are asked by the same person. When one accepts, the invitation to the other is void and
  // its icon must go.
  for (const std::int64_t id : {role().id(), reed.role().id()})
    stone.call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                         .actorId = static_cast<int>(id)});
  wait();
  EXPECT_EQ(hidden.size(), 0u);
  reed.call(ITaskProxy::partnerReply{.actorId = static_cast<int>(stone.role().id()), .reply = 1});
  wait();
  EXPECT_EQ(hidden.size(), 1u);
}

TEST_F(DateScreens, ARideDuringAFightWaitsBehindIt) {
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  dispatchEvent(DATE_REPLY_PARTNER, {static_cast<int>(stone.role().id()), DatePartnerReply::agree});
  startFight(role(), {.monsterIds = {401010002}});
  waitFor("combat");
  stone.call(ITaskProxy::startCruise{});
  // The date's module opens while the fight covers it. Until the fight ends, its windows, the
  // driver's changes of scene and the chat line must leave the fight alone.
  waitUntil([] { return ModuleManager::isOpened(ModuleType::DATE); });
  for (const int shared : {HILL, VILLAGE}) moveToScene(stone.role(), shared, {12, 19});
  EXPECT_TRUE(isFighting(role())) << "the carriage takes nobody out of a fight";
  // Asks for the other half of the heart; the drawing window has to be held back until the player
  // leaves the fight.
  role().push(ECmdPublicLoveTaskTelepathy, STelepathyPushInfo{});
  stone.send(Protos::ClientPrivateChat{.actorId = role().id(), .mjsonData = "坐稳了"});
  wait(2);
  EXPECT_FALSE(has("cruise") || has("heartWindow") || has("main_up_bg"));
  // Taken without the panel of the ride. Afterwards the chat button must have moved left by
  // exactly that panel's width.
  const double atTheEdge = find("btn_friend_chat")->screenRect().x;
  tap("exitBtn");
  waitFor("heartWindow");
  EXPECT_TRUE(has("cruise") && has("main_up_bg"));
  EXPECT_EQ(find("btn_friend_chat")->screenRect().x, atTheEdge - find("cruise")->screenRect().width);
  EXPECT_EQ(hostOf(role()), &stone.role());
}

TEST_F(DateScreens, TheEndOfTheRideBreaksOffNoFight) {
  enterGame();
  drive("石头");
  // Leaves at most 5 of the 120 seconds, so the ride runs out in the middle of the fight against
  // nine foes.
  skipTime(115);
  setPosition(role(), pointOf(stageOf(role()).entities().begin()->second));  // beside the foe
  startFight(role(), {.monsterIds = std::vector<int>(9, 401010002)});
  waitFor("combat");
  waitUntil([] { return !dateCache().partner; }, 10);
  EXPECT_TRUE(isFighting(role()));
}

TEST_F(DateScreens, NoCarriageSetsOffForWhoeverHasGoneElsewhere) {
  startStrolling(server());
  enterGame();
  dispatchEvent(DATE_GET_INVITED_PARTNERS);
  waitFor("beInvitedPanel");
  tapAndWait("答应[1]", 10);
  dispatchEvent(DATE_CALL_PARTNER, {});
  wait();
  // The player has accepted and called, then goes into a dungeon. The wait leaves time for a
  // departure that must not come.
  moveToScene(role(), CAVERN, {5, 5}, /*dungeonId=*/2);
  wait(20);
  EXPECT_FALSE(has("cruise"));
}

TEST_F(DateScreens, APersonInTheCarriageDoesNotAlsoStrollAbout) {
  startStrolling(server());
  enterGame();
  drag({400, 500}, {400, 800});
  waitFor("meditatePanel/双修加成20%", 60);  // with 小满, who would stroll on a minute later
  const auto people = samplePeople(server().world);
  const Role& person = **std::ranges::find(people, "小满", &Role::name);
  const int id = static_cast<int>(person.id());
  dispatchEvent(DATE_INVITE_PARTNER, {ELoveTaskInviteType::ELoveTaskInviteTypeFriend, id});
  waitFor("dateAlert/订花车");
  dispatchEvent(DATE_CHOOSE_CARRIAGE, {id, 1});
  wait();
  dispatchEvent(DATE_START_CURISE, {id});
  waitFor("cruise");
  // The minute in which the stroll would come due has to pass, or the test would prove nothing.
  wait(60);
  EXPECT_TRUE(has("cruise"));
  EXPECT_FALSE(stageOf(role()).strollers.contains(id));
}

TEST_F(DateScreens, TheWayToTheCarriagesLeadsThroughOtherScenes) {
  moveToScene(role(), HILL, {5, 19});
  enterGame();
  moveToScene(role(), CAVERN, {5, 5}, /*dungeonId=*/2);
  wait(2);
  agreeTo("石头");
  tap("dateAlert/这就去");
  // From inside a dungeon the way is merely promised. Back on the hill it starts without another
  // tap, first to the keeper's scene and then up to her.
  waitFor("离开这里后，就去花车旁");
  moveToScene(role(), HILL, {5, 19});
  waitUntil([] { return DateUtil::isSameMapWithNPC(); }, 60);
  waitUntil([] { return DateUtil::isNearNPC(*Cache::mapCache().kingEntityData); }, 60);
}

TEST_F(DateScreens, WhoeverIsElsewhereAsTheCarriageSetsOffStaysThere) {
  moveToScene(role(), HILL, {12, 19});
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  // The player has promised nothing and is in another scene, so the carriage leaves without him;
  // his gift still comes when the time is up.
  stone.call(ITaskProxy::startCruise{});
  waitFor("花车先出发了，礼物也有你的一份");
  EXPECT_EQ(role().place.sceneId, std::uint32_t{HILL});
  skipTime(120);
  waitFor("dateBanner");
  EXPECT_EQ(bagOf(role()).count(FLOWER), 1);
}

TEST_F(DateScreens, WhoeverComesLaterGetsInAtTheKeeper) {
  moveToScene(role(), VILLAGE, {25, 22});
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  moveToScene(stone.role(), VILLAGE, {22, 20});  // in front of her
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  wait(1);
  stone.call(ITaskProxy::callPartnerStartCruise{});
  waitFor("石头在花车旁等你。");
  // Putting it off counts as not coming, so the start leaves him behind; at the keeper he can
  // still get in.
  tapAndWait("dateAlert/稍后");
  stone.call(ITaskProxy::startCruise{});
  waitFor("cruise");
  EXPECT_EQ(hostOf(role()), nullptr);
  tapNpc(KEEPER);
  waitFor("topBg/同乘花车");
  tapAndWait("topBg/同乘花车");
  EXPECT_EQ(hostOf(role()), &stone.role());
}

TEST_F(DateScreens, WhoeverHasRefusedACallMayFollowTheNext) {
  OtherPlayer &stone = joinAtLevel("石头"), &reed = joinAtLevel("芦花");
  for (Role* const role : {&stone.role(), &reed.role()}) moveToScene(*role, VILLAGE, {22, 20});
  const int inviter = static_cast<int>(stone.role().id()), invitee = static_cast<int>(reed.role().id());
  stone.call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                       .actorId = invitee});
  reed.call(ITaskProxy::partnerReply{.actorId = inviter, .reply = 1});
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  stone.call(ITaskProxy::callPartnerStartCruise{.actorId = invitee});
  // A refusal holds for its own call. The second call replaces it, and without a further answer
  // the partner, who stands at the same place, is taken along.
  reed.call(ITaskProxy::replyCall{.actorId = inviter, .reply = 2});
  stone.call(ITaskProxy::callPartnerStartCruise{.actorId = invitee});
  stone.call(ITaskProxy::startCruise{});
  EXPECT_EQ(hostOf(reed.role()), &stone.role());
}

TEST_F(DateScreens, WhoeverPutsTheBookedCarriageOffIsNotSweptAlong) {
  moveToScene(role(), VILLAGE, {35, 22});
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  dispatchEvent(DATE_GET_LOVE_TASK);  // to ask what comes next is no promise
  wait(1.5);
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  waitFor("石头订好了花车，");
  // Putting off a booking is not an answer to a call, so no reply may reach the server, yet the
  // player is not taken along either.
  tapAndWait("dateAlert/稍后");
  EXPECT_TRUE(server().received.all<ITaskProxy::replyCall>().empty()) << "nobody has called yet";
  stone.call(ITaskProxy::startCruise{});
  waitFor("cruise");
  EXPECT_EQ(hostOf(role()), nullptr);
}

TEST_F(DateScreens, WhoeverHasBookedStartsAloneAtTheKeeperIfThePartnerCannotCome) {
  enterGame();
  OtherPlayer& stone = invite("石头");
  dispatchEvent(DATE_CHOOSE_CARRIAGE, {static_cast<int>(stone.role().id()), 1});
  waitFor("dateAlert/出发");
  // The refusal closes the alert with the button to start. The keeper is then the way back to it.
  stone.call(ITaskProxy::replyCall{.actorId = static_cast<int>(role().id()), .reply = 2});
  waitFor("对方暂时来不了");
  EXPECT_FALSE(has("dateAlert"));
  tapNpc(KEEPER);
  waitFor("topBg/同乘花车");
  tap("topBg/同乘花车");
  waitFor("dateAlert/出发");
}

TEST_F(DateScreens, AnImpatientPartnerIsAnnouncedOnce) {
  enterGame();
  OtherPlayer& stone = invite("石头");
  dispatchEvent(DATE_CHOOSE_CARRIAGE, {static_cast<int>(stone.role().id()), 1});
  waitFor("dateAlert/出发");
  for (int i = 0; i < 2; ++i) {  // as often as he asks at the keeper
    // Two replies, one alert: a second one would still lie on the screen after the start.
    stone.call(ITaskProxy::replyCall{.actorId = static_cast<int>(role().id()), .reply = 1});
    wait(1);
  }
  tap("dateAlert/出发");
  waitFor("cruise");
  EXPECT_FALSE(has("dateAlert"));
}

TEST_F(DateScreens, ADriverNeitherFishesNorLosesTheCarriageToAnOldFace) {
  Role& player = demoRole();  // knows faces
  constexpr int ELDER = 601;
  moveToScene(player, VILLAGE, {34, 18});
  enterGame(player);
  const auto king = Cache::mapCache().kingEntityData;
  HandArtController::get().changeFace(ELDER);
  wait(6);
  EXPECT_NE(king->getModelId(), player.actor.modelId);
  OtherPlayer& stone = invite("石头");
  const int partner = static_cast<int>(stone.role().id());
  dispatchEvent(DATE_CHOOSE_CARRIAGE, {partner, 1});
  wait();
  // The face must run out during the ride, which lasts just 120 seconds, so most of its time is
  // spent beforehand.
  skipTime(500);
  EXPECT_TRUE(has("btn_fish"));
  dispatchEvent(DATE_START_CURISE, {partner});
  waitFor("cruise");
  EXPECT_FALSE(has("btn_fish"));
  HandArtController::get().changeFace(ELDER);
  waitFor("坐在花车上不能易容");
  const int carriage = king->getModelId();
  EXPECT_EQ(modelResReader::getModelConfig(carriage)->id,
            DateConfig::getCarriageConfigByType(1)->rideModelId);
  for (const double later : {0.0, 100.0}) {  // the face would have ended by then
    skipTime(later);
    EXPECT_EQ(king->getModelId(), carriage) << later;
  }
  // 100 and 20 make up the ride's 120 seconds. What comes back then is the player's own look, not
  // the borrowed face.
  skipTime(20);
  waitFor("dateBanner");
  EXPECT_EQ(king->getModelId(), player.actor.modelId);
  moveToScene(player, VILLAGE, {34, 18});  // the carriage has rolled away from the water
  waitFor("btn_fish");
}

TEST_F(DateScreens, TheFirstFriendBringsALetterWithTheFareForACarriage) {
  OtherPlayer& stone = join("石头");
  befriend(role(), stone.role());
  // Counted after the first friendship, whose letter is already in. The second must add none.
  const std::size_t mails = mailsOf(role()).size();
  befriend(role(), join("浮萍").role());
  EXPECT_EQ(mailsOf(role()).size(), mails) << "only the first";
  for (Role* each : {&role(), &stone.role()}) {
    EXPECT_EQ(mailsOf(*each).front().sender, "温巧");
    EXPECT_EQ(mailsOf(*each).front().items.at(0).count, DateConfig::getCarriageConfigByType(1)->cost);
  }
}

TEST_F(DateScreens, GiftsWaitForThoseWhoAreAwayAndForRoomInTheirBags) {
  enterGame();
  Role& player = role();
  rideWith("石头");
  server().drop();
  // The ride of 120 seconds ends while the player is away. On his return the banner is still due,
  // and since the full bag takes nothing, the gift is in a letter.
  skipTime(130);
  fillBags();
  enterGame(player);
  waitFor("dateBanner");
  const auto& mail = mailsOf(player).front();
  ASSERT_EQ(mail.items.size(), 1u);
  EXPECT_EQ(mail.items[0].id, FLOWER);
}

TEST_F(DateScreens, ARideIsNotLostWithAPartnerWhoDeletesHisRole) {
  enterGame();
  OtherPlayer& stone = rideWith("石头");
  const std::int64_t id = stone.role().id();
  stone.leave();
  server().world.deleteRole(*server().world.findRole(id));
  waitFor("dateBanner");
  EXPECT_EQ(bagOf(role()).count(FLOWER), 1);
}

TEST_F(DateScreens, AHalfThatIsRefusedCanBeDrawnAgainQuicklyOrWithCare) {
  enterGame();
  rideWith("石头");
  // The server turns down each half from now on. After a refusal the button must open the drawing
  // anew, not claim that a half is already sent.
  server().replace([](Role&, const ITaskProxy::loveTaskTelepathy&) { refuse("河上起雾了"); });
  // By the arithmetic of the drawing loop 1.5 gives 67 moves and 5 about 224, both inside the 51
  // to 260 points that the filter accepts.
  for (const double movesPerDot : {1.5, 5.0}) {
    tapAndWait("cruise/心有灵犀");
    drawHalfHeart(/*isLeft=*/false, movesPerDot);
    tap("heartWindow/发送");
    waitFor("河上起雾了");
    tapAndWait("dateAlert/取消", 3);
  }
}

TEST_F(DateScreens, TheNextStepIsAskedForOnceAfterALostLine) {
  moveToScene(role(), DateConfig::getLoveTaskMapId(), DateConfig::getNpcPosition());
  enterGame();
  Role& player = role();
  OtherPlayer& stone = agreeTo("石头");
  moveToScene(stone.role(), DateConfig::getLoveTaskMapId(), DateConfig::getNpcPosition());
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  wait(2);
  // The partner is sent a reply when the client reports that it stands at the keeper, so the count
  // shows how often that has happened.
  const auto countArrivals = [&] { return stone.received.all<SPartnerReply>().size(); };
  const auto before = countArrivals();
  server().drop();
  wait();
  enterGame(player);
  wait(3);
  EXPECT_EQ(countArrivals(), before + 1);
  dispatchEvent(DATE_GET_LOVE_TASK);  // and again, if the player wants to
  wait(3);
  EXPECT_EQ(countArrivals(), before + 2);
}

TEST_F(DateScreens, WithoutFriendsAndInviters) {
  enterGame();
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("choosePartnerPanel");
  tapAndWait("friend_icon");
  shoot("date/no_friends");
  role().push(ECmdPublicLoveGetInvitePartners, SInvitePlayers{});
  waitFor("beInvitedPanel");
  wait(1);
  shoot("date/no_inviters");
}

TEST_F(DateScreens, TwoWhoInviteEachOtherBecomeAPair) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头");
  const auto friendly = ELoveTaskInviteType::ELoveTaskInviteTypeFriend;
  dispatchEvent(DATE_INVITE_PARTNER, {friendly, static_cast<int>(stone.role().id())});
  // The invitation that crosses the player's own counts as a yes, so the two are paired and no tip
  // of refusal shows.
  stone.call(ITaskProxy::invitePartner{.inviteType = friendly, .actorId = static_cast<int>(role().id())});
  wait();
  EXPECT_FALSE(has("对方婉拒了你的邀请"));
  EXPECT_TRUE(dateCache().partner);
}

TEST_F(DateScreens, WhoHasAcceptedEnoughForTodayMayStillInvite) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头");
  const auto ask = [](OtherPlayer& one, const OtherPlayer& other) {
    one.call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                       .actorId = static_cast<int>(other.role().id())});
  };
  // Three dates accepted and given up use up what stone may accept in a day. He cannot say yes to
  // the fourth player, but his own invitation to that player must still get through.
  for (const char* name : {"甲", "乙", "丙"}) {
    OtherPlayer& other = joinAtLevel(name);
    ask(other, stone);
    stone.call(ITaskProxy::partnerReply{.actorId = static_cast<int>(other.role().id()), .reply = 1});
    stone.call(ITaskProxy::giveUpCruise{});
  }
  OtherPlayer& last = joinAtLevel("丁");
  ask(last, stone);
  EXPECT_NO_THROW(ask(stone, last));
}

TEST_F(DateScreens, WhoeverCannotPayForACarriageMayEndTheDate) {
  // Without the fare no carriage can be booked, so the next step offered is the end of the date.
  take(role(), {coins(5000)});
  enterGame();
  invite("石头");
  tap("dateAlert/订花车");
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("要结束这次花车之约吗？");
}

TEST_F(DateScreens, WhoeverIsLeftAloneIsAskedToGiveUp) {
  enterGame();
  agreeTo("石头").leave();
  // A pair survives a short absence; after 40 seconds the one who is left gets the question. Once
  // he has agreed, he is free for another pair.
  skipTime(40);
  waitFor("石头离开了，还没有回来。");
  tapAndWait("dateAlert/确定");
  EXPECT_FALSE(dateCache().partner);
  agreeTo("芦花");
  EXPECT_TRUE(has("dateAlert/这就去"));
}

TEST_F(DateScreens, WhoeverLosesTheLineAgainHasTimeToReturnAgain) {
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  Role& partner = stone.role();
  stone.leave();
  skipTime(35);
  // Back for a moment, then gone again. Ten seconds later 45 have passed since the first loss but
  // 10 since the second, and it is the second that counts.
  join(partner).leave();
  skipTime(10);
  wait(1);
  EXPECT_FALSE(has("石头离开了，还没有回来。"));
  skipTime(30);
  waitFor("石头离开了，还没有回来。");
  OtherPlayer& returned = join(partner);
  waitFor("石头回来了");
  EXPECT_FALSE(has("石头离开了，还没有回来。"));

  returned.leave();
  skipTime(40);
  waitFor("石头离开了，还没有回来。");
  // Nobody can come back now, so the question gives way to a plain notice.
  server().world.deleteRole(partner);
  waitFor("dateAlert/知道了");
  EXPECT_FALSE(has("石头离开了，还没有回来。"));
}

TEST_F(DateScreens, WhoeverHasSpentTheFareMeanwhileMayEndTheDate) {
  enterGame();
  const int stone = static_cast<int>(invite("石头").role().id());
  dispatchEvent(DATE_CHOOSE_CARRIAGE, {stone, 1});
  waitFor("dateAlert/出发");
  // 5000 less 4600 leaves 400, below the fare of 500. The start fails, takes nothing and leads to
  // the question whether to end the date.
  take(role(), {coins(4600)});
  dispatchEvent(DATE_START_CURISE, {stone});
  waitFor("要结束这次花车之约吗？");
  EXPECT_TRUE(has("你的钱不够付车钱"));
  EXPECT_FALSE(has("cruise"));
  EXPECT_EQ(role().actor.coin, 400U);
}

TEST_F(DateScreens, TheGiftsOfARideOutlastTheServer) {
  const GameServer::Options saving{.inMemory = true, .saveFile = "on_the_way.json"};
  // Joins under the given name on the given server, and creates the role if the save has none.
  const auto enter = [&](GameServer& where, const std::string& name) {
    Role* const known = where.world.findRole(name);
    return std::make_unique<OtherPlayer>(
        *this, known ? *known : *where.world.createRole({.account = name, .name = name}), PASSWORD);
  };
  {
    // The block ends the first server and its clients before the second one reads the same file.
    // Shutting down in mid-ride must not lose the gifts.
    GameServer first(saving);
    const auto stone = enter(first, "石头"), reed = enter(first, "芦花");
    give(stone->role(), {coins(500)});
    stone->call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                          .actorId = static_cast<int>(reed->role().id())});
    reed->call(ITaskProxy::partnerReply{.actorId = static_cast<int>(stone->role().id()), .reply = 1});
    stone->call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
    stone->call(ITaskProxy::startCruise{});
    first.shutDown();
  }
  GameServer second(saving);
  // The second entry must still find one flower, not two.
  for (int entry = 0; entry < 2; ++entry)
    for (const char* name : {"石头", "芦花"}) EXPECT_EQ(bagOf(enter(second, name)->role()).count(FLOWER), 1);
}

TEST_F(DateScreens, ACarriageThatWasPaidForAtTheBookingIsPaidBackOnce) {
  joinAtLevel("石头").leave();
  std::string save = server().world.save().print();
  const std::string nothing = R"("BookedCarriage":{"car":0})", booked = R"("BookedCarriage":{"car":1})";
  // Rewrites the save by hand into one with a carriage booked. The last match is the one replaced;
  // if the text is not found, replace throws, so the test cannot pass unnoticed on an unchanged
  // save.
  EngineUtil::write("world.json", save.replace(save.rfind(nothing), nothing.size(), booked));
  GameServer next({.inMemory = true, .saveFile = "world.json"});
  Role& stone = *next.world.findRole("石头");
  // 5000 coins and the fare of 500 make 5500; the second entry must not pay it back again.
  for (int entry = 0; entry < 2; ++entry) {
    const OtherPlayer player(*this, stone, PASSWORD);
    EXPECT_EQ(stone.actor.coin, 5500U);
  }
}

TEST_F(DateScreens, WhoCanAcceptNoMoreDeclines) {
  enterGame();
  const auto accept = [&](OtherPlayer& inviter) {
    inviter.call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                           .actorId = static_cast<int>(role().id())});
    dispatchEvent(DATE_PARTNER_REPLY, {static_cast<int>(inviter.role().id()), DatePartnerReply::agree});
    wait(2);
  };
  OtherPlayer& stone = joinAtLevel("石头");
  // Three acceptances are what a day allows. The client tries to agree a fourth time just the
  // same, and the inviter must receive a refusal.
  for (int i = 0; i < 3; ++i) {
    accept(stone);
    EXPECT_TRUE(dateCache().partner);
    stone.call(ITaskProxy::giveUpCruise{});
    wait();
  }
  accept(stone);
  EXPECT_FALSE(dateCache().partner);
  EXPECT_EQ(stone.last<SPartnerReply>().reply, DatePartnerReply::refuse);
}

TEST_F(DateScreens, ASearchOfAWrongClockBlocksNoOther) {
  OtherPlayer& stone = joinAtLevel("石头");
  // The first search happens fifteen years ahead of the second. A pause reckoned from that time
  // must not shut out the search that follows.
  for (const char* time : {"2035-01-01 12:00:00", "2020-01-02 12:00:00"}) {
    pv::Clock::setByHand(time, "UTC");
    stone.call(
        ITaskProxy::findPartner{.type = ELoveTaskFindPartnerRecoType::ELoveTaskFindPartnerRecoTypeSameCity});
  }
  EXPECT_EQ(stone.received.all<SFindPartnerRecoPlayers>().size(), 2u);
}

TEST_F(DateScreens, ANewDayBringsNewSearchesToAnOpenWindow) {
  enterGame();
  dispatchEvent(DATE_GET_LOVE_TASK);
  const std::string all = std::to_string(DateConfig::getRefreshNum());
  waitFor("免费刷新 " + all + "/" + all);
  // Uses up the free searches one by one. A day has 86400 seconds, and the count must refill while
  // the window stays open.
  for (int left = DateConfig::getRefreshNum(); left > 0; --left) press("换一批");
  EXPECT_TRUE(has("免费刷新 0/" + all));
  skipTime(86400);
  wait();
  EXPECT_TRUE(has("免费刷新 " + all + "/" + all));
}

TEST_F(DateScreens, NobodyWaitsForTheAnswerOfADeletedRole) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头");
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("choosePartnerPanel/Lv.20 石头");
  stone.leave();
  // The list on the screen still names the role when it is deleted, so the tap asks for someone
  // who is gone.
  server().world.deleteRole(stone.role());
  tap("Lv.20 石头/../date_icon");
  waitFor("找不到这位侠士");
  EXPECT_FALSE(has("Lv.20 石头/../date_icon/text_reply"));
}

TEST_F(DateScreens, AnInvitationIsStillMarkedAfterALostLine) {
  enterGame();
  Role& player = role();
  const int stone = static_cast<int>(joinAtLevel("石头").role().id());
  dispatchEvent(DATE_INVITE_PARTNER, {ELoveTaskInviteType::ELoveTaskInviteTypeFriend, stone});
  wait();
  server().drop();
  enterGame(player);
  EXPECT_TRUE(dateCache().isPlayerInInviteQueue(stone));
}

TEST_F(DateScreens, PushesWithoutAPairOpenNothing) {
  enterGame();
  const SPartnerReply strangers{.fromPlayer = {.name = "<b>甲"}, .toPlayer = {.name = "乙"}, .reply = 1};
  // Messages meant for a pair, sent while there is none, with an unknown carriage and a negative
  // score among them. They must leave no window, no alert and no drawing state behind.
  role().push(ECmdPublicChooseFlowerCarResult, SFlowerCarInfo{.flowerCarType = 77});
  role().push(ECmdPublicLoveCallPartner, strangers);
  role().push(ECmdPublicLoveReplyCall, strangers);
  role().push(ECmdPublicLoveTaskTelepathy, STelepathyPushInfo{});
  role().push(ECmdPublicLoveTaskTelepathyResult, STelepathyResultInfo{.score = -5});
  role().push(ECmdPublicLoveTaskInteractive, SLoveTaskTaskInteractInfo{.partnerId = 1});
  role().push(EGateCommand::ECmdGateLoveTaskInviteeGiveUpCruise, SClearInviteeStatus{});
  role().push(ECmdPublicLoveTaskStartCruise, SCruiseParnter{});
  role().push(ECmdPublicLoveTaskGiveUpCruiseNotice, SClearInviteeStatus{});
  dispatchEvent(DATE_REACH_NPC);
  wait(2);
  EXPECT_FALSE(has("dateAlert"));
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::DATE));
  EXPECT_FALSE(dateCache().drawStatus);

  // A pair of strangers, an unknown carriage and a name with markup
  role().push(EGateCommand::ECmdGateLoveTaskBuildContactAfterAgree, strangers);
  role().push(ECmdPublicChooseFlowerCarResult, SFlowerCarInfo{.flowerCarType = 77});
  role().push(EGateCommand::ECmdGateLoveTaskCruiseTip, SCruiseTip{.leftSec = -1});
  wait(2);
  shoot("date/strangers");
  role().push(ECmdGateLoveTaskCruiseEndRewardTip, SCruiseEndRewardTip{.flowerCarType = 77, .rewardExp = 12});
  waitFor("dateBanner");

  // A pair that a whole group has found goes straight to the carriages.
  role().push(ECmdPublicOpenLoveTaskByGroup, strangers);
  waitFor("carriage_1");
}

TEST(HeartStroke, HasAPointForEachOfTheTemplate) {
  // The bounds are inclusive: 51 and 260 points are accepted, 50 and 261 are not.
  for (const auto& [count, isAccepted] : {std::pair{50, false}, {51, true}, {260, true}, {261, false}})
    EXPECT_EQ(HeartStroke::filterDots(strokeOf(count), false).has_value(), isAccepted) << count;

  const auto stroke = strokeOf(200);
  std::vector<Point> mirrored;
  // Mirroring the stroke and asking for the left half must cancel out, so both results agree point
  // by point. The 200 points that go in come out as 46, like the template.
  for (const Point point : stroke) mirrored.push_back({HeartStroke::CANVAS.width - point.x, point.y});
  const auto right = HeartStroke::filterDots(stroke, false), left = HeartStroke::filterDots(mirrored, true);
  ASSERT_EQ(right->size(), 46u);
  for (std::size_t i = 0; i < right->size(); ++i)
    EXPECT_NEAR(Point::distance((*right)[i], (*left)[i]), 0, 1e-9);
}
