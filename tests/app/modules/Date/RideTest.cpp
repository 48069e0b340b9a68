/*
 * Takes a date from the search for a partner through booking, departure and ride to the reward,
 * then tries the turns it can take on the way. The stages on the server are agreement,
 * chooseFlowerCar, a call that the partner may answer with replyCall, startCruise and endCruise.
 * In some tests the player books and drives, in others 石头 does and the player is the passenger.
 * The server's roles tell who pays and who sits where; dateCache(), mapCache() and the widgets
 * tell what the client makes of it.
 */
#include "DateTest.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Date/DateUtil.h"
#include "app/modules/HandArt/HandArtController.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "config/Models.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "schema/binary/chat.h"
#include "schema/binary/move.h"

using RideScreens = DateTest;

TEST_F(RideScreens, ADateRunsFromTheInvitationToTheReward) {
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
  // 石头 would answer if the test made him, so the choice falls on index 1 or, if that is 一苇, on
  // index 2. This one agrees without help from the test, within ten seconds.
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
  // Neither booking nor calling the partner costs anything: the purse is unchanged before the
  // second 出发. The 500 are taken when the cruise starts.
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
  // The player draws the right half, the partner the other. Meanwhile 心有灵犀 changes its answer:
  // first it opens the window, then it asks for patience, and after heartResult it says that the
  // heart is done.
  drawHalfHeart(/*isLeft=*/false);
  shoot("date/drawn");
  tapAndWait("heartWindow/发送");
  EXPECT_FALSE(has("heartWindow"));
  shoot("date/no_friend_yet");
  tap("dateAlert/取消");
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

  constexpr int FLOWER = 30430003;
  // Counted before the end, because the reward adds one. Of the 120 seconds the skip takes 80 and
  // the waits above more than 10, so the banner is due within the 60 allowed.
  const int flowers = bagOf(role()).count(FLOWER);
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

TEST_F(RideScreens, TheWayToTheCarriagesLeadsThroughOtherScenes) {
  moveToScene(role(), HILL, {5, 19});
  enterGame();
  // The way to the carriages cannot start inside a dungeon, so the wish is kept and the walk
  // begins after the scene change. The keeper's map has to be reached first; being near him means
  // nothing elsewhere.
  moveToScene(role(), CAVERN, {5, 5}, /*dungeonId=*/2);
  wait(2);
  agreeTo("石头");
  tap("dateAlert/这就去");
  waitFor("离开这里后，就去花车旁");
  moveToScene(role(), HILL, {5, 19});
  waitUntil([] { return DateUtil::isSameMapWithNPC(); }, 60);
  waitUntil([] { return DateUtil::isNearNPC(*Cache::mapCache().kingEntityData); }, 60);
}

TEST_F(RideScreens, TheNextStepIsAskedForOnceAfterALostLine) {
  moveToScene(role(), DateConfig::getLoveTaskMapId(), DateConfig::getNpcPosition());
  enterGame();
  Role& player = role();
  OtherPlayer& stone = agreeTo("石头");
  moveToScene(stone.role(), DateConfig::getLoveTaskMapId(), DateConfig::getNpcPosition());
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  wait(2);
  // The client's word that the player is ready reaches 石头 as an SPartnerReply. After the new entry
  // the count must rise by exactly one, and the three seconds leave room for a wrongly repeated
  // one to show.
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

TEST_F(RideScreens, AnImpatientPartnerIsAnnouncedOnce) {
  enterGame();
  OtherPlayer& stone = invite("石头");
  dispatchEvent(DATE_CHOOSE_CARRIAGE, {static_cast<int>(stone.role().id()), 1});
  waitFor("dateAlert/出发");
  // Both calls meet a question that is already open. If they stacked further alerts, one would be
  // left over after 出发, which the last check would find.
  for (int i = 0; i < 2; ++i) {  // as often as he asks at the keeper
    stone.call(ITaskProxy::replyCall{.actorId = static_cast<int>(role().id()), .reply = 1});
    wait(1);
  }
  tap("dateAlert/出发");
  waitFor("cruise");
  EXPECT_FALSE(has("dateAlert"));
}

TEST_F(RideScreens, WhoeverHasBookedStartsAloneAtTheKeeperIfThePartnerCannotCome) {
  enterGame();
  OtherPlayer& stone = invite("石头");
  dispatchEvent(DATE_CHOOSE_CARRIAGE, {static_cast<int>(stone.role().id()), 1});
  waitFor("dateAlert/出发");
  // Reply 2 is a refusal, where 1 means coming. The open question closes but the booking stays, so
  // the keeper can still offer the departure.
  stone.call(ITaskProxy::replyCall{.actorId = static_cast<int>(role().id()), .reply = 2});
  waitFor("对方暂时来不了");
  EXPECT_FALSE(has("dateAlert"));
  tapNpc(KEEPER);
  waitFor("topBg/同乘花车");
  tap("topBg/同乘花车");
  waitFor("dateAlert/出发");
}

TEST_F(RideScreens, WhoeverHasSpentTheFareMeanwhileMayEndTheDate) {
  enterGame();
  const int stone = static_cast<int>(invite("石头").role().id());
  dispatchEvent(DATE_CHOOSE_CARRIAGE, {stone, 1});
  waitFor("dateAlert/出发");
  // The purse falls from 5000 to 400, below the fare of 500, so the start is refused and nothing
  // is taken. With 100 more it holds exactly the fare, which must be enough and leaves 0.
  take(role(), {coins(4600)});
  dispatchEvent(DATE_GET_LOVE_TASK);
  wait();
  dispatchEvent(DATE_START_CURISE, {stone});
  waitFor("要结束这次花车之约吗？");
  EXPECT_TRUE(has("你的钱不够付车钱"));
  EXPECT_FALSE(has("cruise"));
  EXPECT_EQ(role().actor.coin, 400U);

  tapAndWait("dateAlert/取消");
  give(role(), {coins(100)});
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("dateAlert/出发");
  dispatchEvent(DATE_START_CURISE, {stone});
  waitFor("cruise");
  EXPECT_EQ(role().actor.coin, 0U);
}

TEST_F(RideScreens, WhoeverPutsTheBookedCarriageOffIsNotSweptAlong) {
  moveToScene(role(), VILLAGE, {35, 22});
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  dispatchEvent(DATE_GET_LOVE_TASK);  // to ask what comes next is no promise
  wait(1.5);
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  waitFor("石头订好了花车，");
  tapAndWait("dateAlert/稍后");
  // Asking what comes next must not have been sent as a promise to ride along. So 石头 leaves alone:
  // the cruise panel opens here, but the player has no driver.
  EXPECT_TRUE(server().received.all<ITaskProxy::replyCall>().empty()) << "nobody has called yet";
  stone.call(ITaskProxy::startCruise{});
  waitFor("cruise");
  EXPECT_EQ(driverOf(role()), nullptr);
}

TEST_F(RideScreens, WhoeverComesLaterGetsInAtTheKeeper) {
  moveToScene(role(), VILLAGE, {25, 22});
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  moveToScene(stone.role(), VILLAGE, {22, 20});  // in front of her
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  wait(1);
  stone.call(ITaskProxy::callPartnerStartCruise{});
  waitFor("石头在花车旁等你。");
  tapAndWait("dateAlert/稍后");
  stone.call(ITaskProxy::startCruise{});
  waitFor("cruise");
  // Putting the call off keeps the player on the ground although the cruise has begun. The
  // keeper's entry 同乘花车 then leads into the running carriage instead of to a new search.
  EXPECT_EQ(driverOf(role()), nullptr);
  tapNpc(KEEPER);
  waitFor("topBg/同乘花车");
  tapAndWait("topBg/同乘花车");
  EXPECT_EQ(driverOf(role()), &stone.role());
}

TEST_F(RideScreens, ThePassengerSitsInTheCarriageAndGoesWhereItGoes) {
  // Set before the entry because the carriage is drawn with both riders: type 1, a boy with hair 0
  // and a girl with hair 3 make the picture name checked below.
  role().actor.sex = Define::number(Define::ESexType::enSexGirl);
  role().actor.hair = 3;
  enterGame();
  OtherPlayer& onlooker = join("芦花");
  OtherPlayer& driver = rideWith("石头");
  const auto seesDriver = [&] {
    return Cache::mapCache().getEntityDataByUniqueKey(driver.role().actor.handle) != nullptr;
  };
  // One carriage stands for both riders: the client drops the driver's entity and gives its own
  // the carriage model, and for the onlooker the player disappears.
  EXPECT_FALSE(seesDriver());
  const int carriage = Cache::mapCache().kingEntityData->getModelId();
  EXPECT_EQ(modelResReader::getPicture(carriage), "Model/Date/ride_1 boy_hair0 girl_hair3.png");
  EXPECT_EQ(appearanceOf(driver.role()).modelid, static_cast<std::uint32_t>(carriage)) << "the same for all";
  EXPECT_EQ(onlooker.last<Protos::ServerEntityDisappear>().handle, role().actor.handle);

  const Terrain& terrain = stageOf(role()).terrain;
  Point to = positionOf(driver.role());
  for (int leg = 0; leg < 3; ++leg) {  // too quick for the passenger's client to follow each
    // Each leg starts where the last one ended, so the path is unbroken and ends three tiles from
    // the start.
    const Point from = to;
    to.x += terrain.tileWidth();
    driver.send(Protos::ClientStartMove{static_cast<int>(from.x), static_cast<int>(from.y),
                                        static_cast<int>(to.x), static_cast<int>(to.y)});
  }
  wait(2);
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
  // This point lies two tiles back from the end, one tile from the start. The tap must bring the
  // message and leave the seat exactly where it was.
  tap(find("map")->convertToWorldSpace(terrain.toEnginePixels(to - Point{2.0 * terrain.tileWidth(), 0})));
  waitFor("石头在赶车，你只管看风景");
  wait(1);
  EXPECT_EQ(Cache::mapCache().kingEntityData->getPixelPos().point(), seat);

  driver.call(ITaskProxy::endCruise{});
  wait(1);
  EXPECT_TRUE(seesDriver());
  EXPECT_EQ(onlooker.last<Protos::ServerOtherActorAppear>().handle, role().actor.handle);
}

TEST_F(RideScreens, AQuestTappedByThePassengerWaitsForTheEndOfTheRide) {
  enterGame();
  OtherPlayer& driver = rideWith("石头");
  wait(1);
  // The tapped quest must neither pull the passenger out of the carriage nor be lost. It is kept
  // until the ride ends, and the dialog opens after the banner has been put away.
  tapQuest(1);
  wait(5);
  EXPECT_EQ(positionOf(role()), positionOf(driver.role()));
  driver.call(ITaskProxy::endCruise{});
  waitFor("dateBanner");
  tap(Point{100, 100});
  waitFor("npc_dialog", 30);
}

TEST_F(RideScreens, TheCarriageRollsByItselfUntilTheDriverTakesTheReins) {
  enterGame();
  OtherPlayer& passenger = drive("石头");
  // Nobody touches the map until the position changes, so the carriage has moved by itself. After
  // the tap, 20 seconds give it time to roll away again, which it must not do.
  const Point yard = positionOf(role());
  waitUntil([&] { return positionOf(role()) != yard; }, 15);
  wait(1);
  EXPECT_EQ(positionOf(passenger.role()), positionOf(role()));

  const Terrain& terrain = stageOf(role()).terrain;
  const Point chosen = terrain.openTilesNear(terrain.tileOf(positionOf(role())), 3).back();
  tap(find("map")->convertToWorldSpace(terrain.toEnginePixels(terrain.centreOf(chosen))));
  wait(20);
  EXPECT_LE(tilesBetween(terrain.tileOf(positionOf(role())), chosen), 1);
}

TEST_F(RideScreens, ARideDuringAFightWaitsBehindIt) {
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  dispatchEvent(DATE_REPLY_PARTNER, {static_cast<int>(stone.role().id()), DatePartnerReply::agree});
  startFight(role(), {.monsterIds = {401010002}});
  waitFor("combat");
  stone.call(ITaskProxy::startCruise{});
  waitUntil([] { return ModuleManager::isOpened(ModuleType::DATE); });
  // A passenger goes where the driver goes, but not out of a fight. The pushes and the panel are
  // held back as well; after exitBtn the drawing window, the panel and the seat beside 石头 are
  // there.
  for (const int shared : {HILL, VILLAGE}) moveToScene(stone.role(), shared, {12, 19});
  EXPECT_TRUE(isFighting(role())) << "the carriage takes nobody out of a fight";
  role().push(ECmdPublicLoveTaskTelepathy, STelepathyPushInfo{});
  stone.send(Protos::ClientPrivateChat{.actorId = role().id(), .mjsonData = "坐稳了"});
  wait(2);
  EXPECT_FALSE(has("cruise") || has("heartWindow") || has("main_up_bg"));
  // Noted while the cruise panel is hidden: afterwards the chat button must lie further left by
  // exactly the width of that panel.
  const double atTheEdge = find("btn_friend_chat")->screenRect().x;
  tap("exitBtn");
  waitFor("heartWindow");
  EXPECT_TRUE(has("cruise") && has("main_up_bg"));
  EXPECT_EQ(find("btn_friend_chat")->screenRect().x, atTheEdge - find("cruise")->screenRect().width);
  EXPECT_EQ(driverOf(role()), &stone.role());
}

TEST_F(RideScreens, APersonInTheCarriageDoesNotAlsoStrollAbout) {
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
  // Long enough for the moment at which 小满 would stroll on, yet within the 120 seconds of a ride.
  wait(60);
  EXPECT_TRUE(has("cruise"));
  EXPECT_FALSE(stageOf(role()).strollers.contains(id));
}

TEST_F(RideScreens, ADriverNeitherFishesNorLosesTheCarriageToAnOldFace) {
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
  // The face has been worn for about 500 seconds at departure, so it runs out during the 100
  // skipped later, and the carriage model must survive that. Those 100 and the last 20 make up the
  // 120 of the ride, after which the player's own model returns, not the old face.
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
  skipTime(20);
  waitFor("dateBanner");
  EXPECT_EQ(king->getModelId(), player.actor.modelId);
  moveToScene(player, VILLAGE, {34, 18});  // the carriage has rolled away from the water
  waitFor("btn_fish");
}

TEST_F(RideScreens, ThePanelTellsOfAPartnerWhoWasLost) {
  enterGame();
  OtherPlayer& stone = rideWith("石头");
  Role& driver = stone.role();
  stone.leave();
  waitFor("石头掉线了，回来还能接着同游");
  waitFor("cruise/对方掉线了，等等吧");
  shoot("date/partner_lost");
  // A confession needs a partner who is online, so it is refused for now. The ride itself goes on,
  // and the same role can join it again.
  tap("cruise/biaobai");
  waitFor("对方不在线");
  join(driver);
  waitFor("石头回来了");
  wait(1);
  EXPECT_FALSE(has("cruise/对方掉线了，等等吧"));
}
