/*
 * Sits a character down to meditate, alone or with a partner, and checks what it earns, how
 * invitations are handled and what ends it. Touches and remote calls go in at one end; results are
 * read from the screen, from the client's caches and from what the server has received or stored.
 * Tests with strolling people start them on the server before the player enters, so that they are
 * there at his entry. A delay set for the answers stays in force until it is set again, so the
 * order of such steps matters.
 */
#include "GameTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "Windows.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/queries/MapActivityQueries.h"
#include "app/gamebase/queries/VipQueries.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Meditate/MeditateCache.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "config/Scenes.h"
#include "engine/files/KeyValueStore.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"
#include "schema/binary/chat.h"
#include "schema/binary/move.h"
#include "schema/remote/command.h"
#include "schema/remote/interactive.h"
#include "schema/remote/role.h"
#include "schema/remote/task.h"

using namespace standin;
using namespace EventType;
using namespace Proto::Public;
using Cache::meditateCache;
using EventDispatcher::dispatchEvent;
using enum Proto::Command::EPublicCommand;
using Proto::Game::IRoleProxy;

namespace {

struct MeditateScreens : GameTest {
  // Done before a test enters the game, so the client meets a character of level 20 from the
  // start. Pairing needs level 5.
  MeditateScreens() { raiseToLevel(role(), 20); }

  // A drag over the map starts the meditation. It returns once the panel is open, which the paths
  // into the panel rely on.
  void sitDown() {
    drag({400, 500}, {400, 800});
    waitFor("meditatePanel");
  }
  void tapAndWait(std::string_view path) {
    tap(path);
    wait();
  }
  // The level is raised before the join, so the others first see this player with his final level.
  OtherPlayer& joinAtLevel(const std::string& name, int level) {
    Role& other = newRole(name);
    raiseToLevel(other, level);
    return join(other);
  }
  // The call is made in the name of the other player; the wait gives the invitation time to reach
  // the client.
  void beInvitedBy(OtherPlayer& other) {
    other.call(IRoleProxy::applyZazen{.entityId = Cache::playerCache().getEntityId()});
    wait();
  }
  void openInvitations() {
    tap(TipIconType::MEDITATE);
    wait();
  }
  void closeInvitations() {
    // A point just inside the button, turned from its own coordinates into those of the screen.
    // The window must be open.
    tap(find<PVUI::Window>("meditateWindow")->getCloseButton()->convertToWorldSpace({20, 20}));
  }
  // Holds for every record from now on; answerLate(0) ends it.
  void answerLate(double seconds) {
    server().transient<Tampering>().delayOf = [seconds](pv::RecordRef) { return seconds; };
  }
  /// While all answers are late.
  void sendInvitationOf(OtherPlayer& other) {
    other.tryToCall(IRoleProxy::applyZazen::OPERATION,
                    IRoleProxy::applyZazen{.entityId = Cache::playerCache().getEntityId()});
  }
  // A tap on free ground makes the king walk off, and that ends the meditation. No window may
  // cover the spot.
  void standUp() { tap(pv::Point{520, 640}); }
  static EMoveStatus status() { return Cache::mapCache().kingEntityData->getMoveStatus(); }
  static int invitations() { return meditateCache().getAskMeditateListData()->count(); }
  void waitForPartner(const std::string& name) {
    // The status and the partner's data come as separate messages in no fixed order, so both are
    // awaited before the name is read. The long limit leaves time for people who decide by
    // themselves and for the walk.
    waitUntil(
        [] { return status() == EMoveStatus::EMoveStatusDoubleZazen && meditateCache().doubleMiniPlayer; },
        120);
    EXPECT_EQ(meditateCache().doubleMiniPlayer->name, name);
    EXPECT_TRUE(has("meditatePanel/双修加成20%"));
  }
};

}  // namespace

TEST_F(MeditateScreens, AVipEarnsWhatThePanelPromises) {
  enterGame();
  setVipLevel(role(), 1);
  sitDown();
  EXPECT_TRUE(has("meditatePanel/贵宾1级加成20%"));
  // The same 21 s bring 40 without the bonus, as the next test shows, and 40 * 1.2 = 48.
  wait(21);
  EXPECT_EQ(experienceOf(role()), 48);
}

TEST_F(MeditateScreens, ItEarnsUntilThePlayerWalksOffOrEndsIt) {
  enterGame();
  sitDown();
  EXPECT_TRUE(has("meditatePanel/贵宾1级可加成20%"));
  wait(21);
  EXPECT_EQ(experienceOf(role()), 40);
  EXPECT_TRUE(meditateCache().isStartMeditate);
  shoot("meditate/alone");
  tap(pv::Point{520, 640});
  waitUntil([this] { return !has("meditatePanel"); }, 1);
  EXPECT_FALSE(meditateCache().isStartMeditate);
  // Longer than one round of payment, so the unchanged sum shows that the server has stopped too,
  // and not just the panel.
  wait(11);
  EXPECT_EQ(experienceOf(role()), 40);

  // After a minute without input the player sits down by himself; no drag is made here.
  skipTime(60);
  waitFor("meditatePanel");
  Cache::mapCache().kingEntityData->stopZazen();
  wait();
  EXPECT_FALSE(has("meditatePanel"));
  // The mark for a request to end must not stay set, or it would outlast this meditation.
  EXPECT_FALSE(meditateCache().isSendEndMeditate);
}

TEST_F(MeditateScreens, ItHealsWounds) {
  // Set before the entry, so both start at 1.
  setProperties(role(), {{Define::PropertyIndex::P_HP, 1}, {Define::PropertyIndex::P_MP, 1}});
  enterGame();
  sitDown();
  wait(11);
  // The first round adds a tenth of the maximum to the 1 that was left. A further 100 s would
  // bring more than is missing, so the next checks also show that healing stops at the maximum.
  EXPECT_EQ(role().actor.hp, 1 + role().actor.maxHp / 10);
  wait(100);
  EXPECT_EQ(role().actor.hp, role().actor.maxHp);
  EXPECT_EQ(role().actor.mp, role().actor.maxMp);
}

TEST_F(MeditateScreens, NobodySitsDownOnTheBattlefieldOrRightAfterIt) {
  enterGame();
  // Listens from before the fight, so a start during it would be caught as well as one after it.
  HeardNames starts(ZAZEN_START);
  startFight(role(), {.monsterIds = {401020009}, .isSparring = true});
  waitFor("combat");
  // More than the 60 s after which an idle player sits down on the map.
  skipTime(70);
  waitUntil([this] { return !isFighting(role()); }, 400);
  wait(5);
  EXPECT_TRUE(starts.take().empty());
}

TEST_F(MeditateScreens, ThePanelLeavesTheButtonsOfTheMainInterfaceFree) {
  enterGame(demoRole());
  sitDown();
  wait(3);
  shoot("meditate/beside_the_hangup");
  // Its button goes when somebody joins the player; who taps there must not walk off.
  const pv::Rect panel = find("meditatePanel")->screenRect();
  tap(pv::Point{panel.x + panel.width / 2, panel.y + panel.height / 2});
  wait(1);
  EXPECT_TRUE(has("meditatePanel"));
  tapAndWait("btn_pack");
  shoot("meditate/under_the_functions");
  const pv::Rect guild = find("pake_btn_3")->screenRect();
  // Only 8 from the left edge, where the panel would be the first to cover the button. The guild's
  // window opens only if the tap gets through.
  tap(pv::Point{guild.x + 8, guild.y + guild.height / 2});
  waitFor("帮主：" + role().name());
}

TEST_F(MeditateScreens, OneOfThePeopleAcceptsAnInvitation) {
  startStrolling(server());
  enterGame();
  sitDown();
  tapAndWait("meditatePanel/双修");
  shoot("meditate/invite");
  // The path goes from the text of the name up to its row and down again to the button of that
  // row.
  tap("45级　一苇/../双修");
  waitFor("一苇婉拒了你的邀请");
  tap("一键邀请");
  waitForPartner("半篙春水");
  closeInvitations();
  wait(3);
  shoot("meditate/paired");
}

TEST_F(MeditateScreens, NobodyMeditatesFromAfarWithAPersonWhoWasCalledAway) {
  startStrolling(server());
  enterGame();
  sitDown();
  tapAndWait("meditatePanel/双修");
  // Several are invited at once. After 0.1 s the person has been asked but cannot have arrived
  // yet, and is then moved ten tiles away.
  tap("一键邀请");
  wait(0.1);
  const auto people = samplePeople(server().world);
  // The first star follows the iterator, the second the pointer in the list. The name must be one
  // of the sample people.
  Role& person = **std::ranges::find(people, "半篙春水", &Role::name);
  setPosition(person, positionOf(role()) + pv::Point{10 * stageOf(role()).terrain.tileWidth(), 0});
  wait(10);
  // Without a posture the person is not sitting, even though the invitation was open when the move
  // came.
  EXPECT_FALSE(postureOf(person));
}

TEST_F(MeditateScreens, APartnerLeavesForACarriageAndNotBefore) {
  using namespace Proto::Game;
  startStrolling(server());
  enterGame();
  sitDown();
  tapAndWait("meditatePanel/双修");
  tap("一键邀请");
  waitForPartner("半篙春水");
  const auto people = samplePeople(server().world);
  const Role& person = **std::ranges::find(people, "半篙春水", &Role::name);
  const pv::Point place = positionOf(person);
  OtherPlayer& stone = joinAtLevel("石头", 20);
  give(stone.role(), {coins(500)});
  const auto invite = [&] {
    stone.call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                         .actorId = static_cast<int>(person.id())});
    wait(4);
  };
  // The first request is given up again and must leave the person on the very same spot. Only the
  // second goes on to the start of the ride, after which the player meditates alone.
  invite();
  stone.call(ITaskProxy::giveUpCruise{});
  EXPECT_EQ(positionOf(person), place);
  invite();
  stone.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
  stone.call(ITaskProxy::callPartnerStartCruise{});
  wait(1);
  EXPECT_EQ(status(), EMoveStatus::EMoveStatusZazen) << "alone";
}

TEST_F(MeditateScreens, WhoInvitesAllHearsWhyAFriendBesideHimIsNotListed) {
  enterGame();
  // One level short of the 5 that pairing needs: the list stays empty, yet inviting all names the
  // reason.
  joinAtLevel("石头", 4);
  sitDown();
  tapAndWait("meditatePanel/双修");
  EXPECT_TRUE(has("附近没有可以邀请的人"));
  tap("一键邀请");
  waitFor("石头满5级才能双修");
  shoot("meditate/friend_too_low");
}

TEST_F(MeditateScreens, APartnerIsSeenWhereAllOtherPlayersAreHidden) {
  // Stored before the entry, so the hiding already applies when the first player appears.
  pv::KeyValueStore::setBool("boolNum", true);
  startStrolling(server());
  enterGame();
  const auto people = samplePeople(server().world);
  const Role& person = **std::ranges::find(people, "小满", &Role::name);
  // Looks the entity up anew at each call, so a replaced one would be noticed too.
  const auto isSeen = [&] {
    return !Cache::mapCache().getEntityDataByUniqueKey(person.actor.handle)->getBodyShielded();
  };
  EXPECT_FALSE(isSeen());
  sitDown();
  waitForPartner("小满");
  EXPECT_TRUE(isSeen());
  tap(pv::Point{520, 640});
  // The exception lasts only as long as the pairing.
  waitUntil([&] { return !isSeen(); }, 1);
}

TEST_F(MeditateScreens, OneOfThePeopleInvitesAndTheClientAgreesByItself) {
  startStrolling(server());
  enterGame();
  sitDown();
  // A window is open while the invitation comes. It is accepted without a tap and leaves no entry
  // in the list.
  press("btn_bag");
  waitForPartner("小满");
  EXPECT_EQ(invitations(), 0);
  // The windows must go first, or the tap would not reach the map.
  closeWindows();
  tap(pv::Point{520, 640});
  waitUntil([this] { return !has("meditatePanel"); }, 1);
  EXPECT_EQ(status(), EMoveStatus::EMoveStatusNormal);
}

/// A guide may just point into the panel.
TEST_F(MeditateScreens, WhoeverJoinsByHimselfFoldsNoPanel) {
  startStrolling(server());
  enterGame();
  sitDown();
  press("btn_pack");
  waitForPartner("小满");
  // The unfolded buttons must still be there after the partner has come.
  EXPECT_TRUE(has("pake_btn_1"));
}

TEST_F(MeditateScreens, ThePeopleAlsoComeOverTheWater) {
  give(role(), {item(28131)});
  // The place is set before the entry, so the client starts there and no walk is needed.
  setPosition(role(), stageOf(role()).terrain.centreOf({34, 27}));
  startStrolling(server());
  enterGame();
  sitDown();
  waitForPartner("小满");
  const auto people = samplePeople(server().world);
  const Role& person = **std::ranges::find(people, "小满", &Role::name);
  // The partner must really have come near: at most 192 pixels may lie between the two.
  EXPECT_LE(pv::Point::distance(positionOf(person), positionOf(role())), 3 * 64);
  shoot("meditate/on_the_water");
}

TEST_F(MeditateScreens, ThePeopleLeavePlayersWhoAreTogetherToEachOther) {
  startStrolling(server());
  OtherPlayer &stone = joinAtLevel("石头", 10), &reed = joinAtLevel("芦花", 10);
  // Two who sit near each other could pair up, so no person invites either for a minute. Once one
  // has left, the other gets exactly one invitation within the next minute.
  for (OtherPlayer* player : {&stone, &reed}) player->call(IRoleProxy::startZazen{});
  wait(60);
  EXPECT_TRUE(stone.received.all<SApplyZazen>().empty() && reed.received.all<SApplyZazen>().empty());
  stone.leave();
  wait(60);
  EXPECT_EQ(reed.received.all<SApplyZazen>().size(), 1u);
}

TEST_F(MeditateScreens, ThoseWhoMeditateAreSeenSittingAlsoByNewcomers) {
  startStrolling(server());
  OtherPlayer& stone = joinAtLevel("石头", 10);
  // Before the player enters: the client has to learn the posture from the data of its entry, as
  // it missed the start itself.
  stone.call(IRoleProxy::startZazen{});
  enterGame();
  const auto statusOf = [](const Role& other) {
    const auto seen = Cache::mapCache().getEntityDataByUniqueKey(other.actor.handle);
    // NONE stands for an entity that the cache does not hold, so such a lookup fails the check
    // instead of crashing.
    return seen ? static_cast<PlayerEntityData&>(*seen).getModelStatus() : MapDefines::ModelStatus::NONE;
  };
  EXPECT_EQ(statusOf(stone.role()), MapDefines::ModelStatus::REST);
  const auto people = samplePeople(server().world);
  const Role& person = **std::ranges::find(people, "半篙春水", &Role::name);
  sitDown();
  tapAndWait("meditatePanel/双修");
  tapAndWait("38级　半篙春水/../双修");
  closeInvitations();
  waitForPartner("半篙春水");
  waitUntil([&] { return statusOf(person) == MapDefines::ModelStatus::REST; }, 3);  // after the last step
  wait(3);
  shoot("meditate/among_others");

  const auto& place = stone.role().place;
  // A step of 40 pixels is enough to end the meditation: first he runs, and then he stands and
  // does not sit down again.
  stone.send(Protos::ClientStartMove{place.x, place.y, place.x + 40, place.y});
  wait(0.1);
  EXPECT_EQ(statusOf(stone.role()), MapDefines::ModelStatus::RUN);
  wait(1);
  EXPECT_EQ(statusOf(stone.role()), MapDefines::ModelStatus::STAY);
}

TEST_F(MeditateScreens, AnInvitationIsAgreedToAndThePartnerLeaves) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  OtherPlayer& reed = joinAtLevel("芦花", 30);
  // Changed before the invitation, which must carry the picture along.
  stone.call(Proto::Game::IInteractiveProxy::updatePicDt{.dt = 3});
  beInvitedBy(stone);
  // This list counts from 1.
  EXPECT_EQ(meditateCache().getAskMeditateListData()->at(1).miniPlayer.photo, 3);
  openInvitations();
  // Three invitations are sent but two remain, because one player can have only one open at a
  // time.
  beInvitedBy(reed);
  beInvitedBy(stone);  // voids his first one
  EXPECT_EQ(invitations(), 2);
  shoot("meditate/ask");
  // Picks one of two equal buttons. It must be the one of the renewed invitation, as the partner's
  // name shows; the other entry then goes too, along with window and icon.
  tapAndWait("同意[1]");
  EXPECT_FALSE(has("meditateWindow"));
  EXPECT_EQ(invitations(), 0);
  EXPECT_FALSE(has(TipIconType::MEDITATE));
  waitForPartner("石头");
  // The partner gets the player's data as well, not only the other way round.
  EXPECT_EQ(stone.last<SPublicMiniPlayer>().name, role().name());

  stone.leave();
  // The panel offers pairing again, so the player has gone on alone.
  waitFor("meditatePanel/双修");
  EXPECT_FALSE(meditateCache().doubleMiniPlayer);
}

TEST_F(MeditateScreens, WhoInvitesAgainStaysUnderTheFinger) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  beInvitedBy(stone);
  openInvitations();
  const pv::Point finger = middleOf("同意");
  // The list changes between the press and the release. The release still has to count as a tap on
  // the button, so the row under the finger must survive the renewed invitation.
  pv::TouchDispatch::down(0, finger);
  beInvitedBy(stone);
  pv::TouchDispatch::up(0, finger);
  waitForPartner("石头");
}

TEST_F(MeditateScreens, WhoHasStoodUpIsNotLedOffByALateInvitation) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  sitDown();
  answerLate(1);
  sendInvitationOf(stone);
  // He stands up while the invitation is still on its way. It is then neither accepted nor
  // followed by a question to the server, but stays in the list for him to decide.
  standUp();
  wait(2);
  EXPECT_TRUE(server().received.all<IRoleProxy::canDoubleZazen>().empty());
  EXPECT_EQ(invitations(), 1);
  meditateCache().clearAskMeditateEntity();

  // Without the delay for a moment, so that sitting down works as usual before the second case.
  answerLate(0);
  sitDown();
  answerLate(1);
  sendInvitationOf(stone);
  // This time the client has already agreed and asked whether the two can pair. Standing up now
  // has to turn the answer into a refusal, which the other player is told, and must not start a
  // walk.
  waitUntil([this] { return !server().received.all<IRoleProxy::canDoubleZazen>().empty(); }, 2);
  standUp();
  wait(2);
  EXPECT_EQ(server().last<IRoleProxy::replyZazen>().result, EZazenResult::EZazenResultReject);
  EXPECT_EQ(stone.last<Protos::ServerSendTipMsg>().tipMsg, role().name() + "婉拒了你的邀请");
  EXPECT_FALSE(Cache::mapCache().kingEntityData->remainMovingPoint());
}

TEST_F(MeditateScreens, WhoAgreesAgainOnTheWayAnswersTheNewInvitation) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  // Places him some way off, so the king is still walking when the second invitation comes.
  moveToScene(stone.role(), 1, {26, 22});
  wait(1);
  // The second round voids the invitation the king is walking for. He has to arrive with the new
  // one, since the old can no longer be answered.
  for (int times = 0; times < 2; ++times) {
    dispatchEvent(MEDITATE_OPEN_ASK_EVENT);
    beInvitedBy(stone);
    tap("同意");
    wait(0.5);
  }
  waitForPartner("石头");
}

TEST_F(MeditateScreens, TheWayToAPartnerBeginsAfterATalk) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  beInvitedBy(stone);
  openInvitations();
  // The answer to the agreement arrives when the talk is already open. The king then stays put for
  // 3 s and sets off only after the dialog has closed.
  answerLate(1);
  tap("同意");
  dispatchEvent(TASK_TALK_TO_NPC, {.npcId = 601});
  const pv::Point place = Cache::mapCache().kingEntityData->getPixelPos().point();
  wait(3);
  EXPECT_EQ(Cache::mapCache().kingEntityData->getPixelPos().point(), place);
  closeModule(ModuleType::TASK_DIALOG);
  waitForPartner("石头");
}

TEST_F(MeditateScreens, APartnerWhoIsStillWalkingIsMetWhereHeStops) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  // Takes tiles and sends the centres of both in whole pixels, as the message holds integers.
  const auto walk = [&](pv::Point fromTile, pv::Point toTile) {
    const Terrain& terrain = stageOf(role()).terrain;
    const pv::Point from = terrain.centreOf(fromTile), to = terrain.centreOf(toTile);
    stone.send(Protos::ClientStartMove{static_cast<int>(from.x), static_cast<int>(from.y),
                                       static_cast<int>(to.x), static_cast<int>(to.y)});
  };
  const pv::Point start{26, 22}, corner{20, 22};
  moveToScene(stone.role(), 1, start);
  wait(1);
  walk(start, corner);
  dispatchEvent(MEDITATE_OPEN_ASK_EVENT);
  beInvitedBy(stone);
  tap("同意");
  wait(1);
  // He turns round after a second, when the king may already be heading for the place where the
  // first walk would have ended.
  walk(corner, start);
  waitForPartner("石头");
}

TEST_F(MeditateScreens, TheWayToAPartnerLeadsRoundATeleport) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  const pv::Point teleport{14, 2};
  // The two stand in one column, at rows 0 and 5, with the teleport at row 2 between them. A
  // straight way would lead through it and off the map.
  moveToScene(stone.role(), 1, teleport - pv::Point{0, 2});
  moveToScene(role(), 1, teleport + pv::Point{0, 3});
  wait(3);
  beInvitedBy(stone);
  openInvitations();
  tapAndWait("同意");
  waitForPartner("石头");
}

TEST_F(MeditateScreens, TheListHoldsThoseWhoCanPairAndDropsWhoLeaves) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  // At level 4 he cannot pair and is not listed. That is why the list counts as empty when the
  // other one leaves, although he is still there.
  joinAtLevel("小童", 4);
  dispatchEvent(MEDITATE_OPEN_INVITE_EVENT);
  wait();
  tapAndWait("10级　石头/../双修");
  EXPECT_EQ(stone.last<SApplyZazen>().playerInfo.name, role().name());
  stone.leave();
  waitFor("附近没有可以邀请的人");
}

TEST_F(MeditateScreens, FriendsStandAboveStrangersAndWhoIsNearAboveWhoIsFar) {
  enterGame();
  standin::Role& master = joinAtLevel("高手", 30).role();
  // Far from the player. He is a friend of level 30 and still comes after the near friend of level
  // 10, but before the stranger: friendship counts first, then distance, and level not at all.
  moveToScene(master, 1, {4, 4});
  befriend(role(), master);
  befriend(role(), joinAtLevel("石头", 10).role());
  joinAtLevel("芦花", 20);
  wait(1);
  std::vector<std::string> names;
  for (const auto& each : meditateCache().getCanMeditateListData()->getData())
    names.push_back(each.miniPlayer.name);
  EXPECT_EQ(names, (std::vector<std::string>{"石头", "高手", "芦花"}));
}

TEST_F(MeditateScreens, AnInvitationEndsWhenTheTwoAreNoLongerInOnePlace) {
  enterGame();
  OtherPlayer &stone = joinAtLevel("石头", 10), &reed = joinAtLevel("芦花", 10);
  // Counts how often the icon is hidden: not while one invitation is left, and just once when the
  // change of scene removes the last.
  Heard hidden(TIP_ICON_HIDE);
  for (OtherPlayer* other : {&stone, &reed}) beInvitedBy(*other);
  stone.leave();
  wait(1);
  EXPECT_EQ(invitations(), 1);
  EXPECT_TRUE(hidden.empty());
  constexpr int HILL = 1100001;
  moveToScene(role(), HILL, {12, 19});
  wait(1);
  EXPECT_EQ(invitations(), 0);
  EXPECT_EQ(hidden.size(), 1u);
}

TEST_F(MeditateScreens, InvitationsAreRejectedOrSwitchedOff) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头", 10);
  beInvitedBy(stone);
  // Kept for later, as refusing all empties the list.
  const std::string applyId = meditateCache().getAskMeditateListData()->at(1).inviteId;
  openInvitations();
  tapAndWait("全部拒绝");
  shoot("meditate/no_invitations");
  // Agrees to an invitation that no longer exists, as a late tap would.
  dispatchEvent(MEDITATE_CAN_DOUBLE_EVENT, {applyId});
  waitFor("这份邀请已经失效");
  answerLate(1);
  // Already under way when everything is refused, so the refusal has to cover it as well.
  sendInvitationOf(stone);
  tap("全部拒绝");
  wait(2);
  EXPECT_EQ(invitations(), 0) << "it was refused before it came";
  answerLate(0);

  // Turns off the first of two settings. Agreeing by itself while meditating is still on, so one
  // invitation gets through; it takes both switched off to stop them.
  tapAndWait("接收双修邀请");
  beInvitedBy(stone);
  EXPECT_EQ(invitations(), 1) << "the other setting lets them through";
  tapAndWait("全部拒绝");
  tapAndWait("打坐时自动同意");
  beInvitedBy(stone);
  EXPECT_EQ(invitations(), 0);
}

TEST_F(MeditateScreens, NothingOutlastsTheEntry) {
  enterGame();
  Role& first = role();
  beInvitedBy(joinAtLevel("石头", 10));
  sitDown();
  // The same character enters again without having stood up. The second half does this with a
  // different one, who must not inherit the invitations either.
  enterGame(first);
  EXPECT_EQ(status(), EMoveStatus::EMoveStatusNormal);
  EXPECT_FALSE(meditateCache().isStartMeditate);

  beInvitedBy(joinAtLevel("芦花", 10));
  sitDown();
  enterGame(newRole("路人"));
  EXPECT_EQ(invitations(), 0);
  EXPECT_EQ(status(), EMoveStatus::EMoveStatusNormal);
  EXPECT_FALSE(has("meditatePanel"));
}

TEST_F(MeditateScreens, PushesComeInAnyOrderAndAreIgnoredOnTheBeach) {
  enterGame();
  Heard panels(MEDITATE_PANEL_UPDATE_EVENT);
  featureQueries<VipQueries>().getVipValueByVipCode = [](int addType, int level) {
    return addType * 10 + level;
  };
  Cache::playerCache().getEntityInfo().vipLevel = 4;
  // The pairing is reported before the partner is known, so the panel has nothing to show yet and
  // must not be told. The partner's data then brings exactly one update.
  dispatchEvent(ZAZEN_STATUS_CHANGE, {.isDouble = true});
  EXPECT_TRUE(panels.empty());
  role().push(ECmdPublicDoubleZazenToPlayerInfo, SPublicMiniPlayer{.name = "石头"});
  // Names somebody who is not on the map, so there is no one to walk to and the player is told.
  role().push(ECmdPublicDoubleZazenCanMove, SApplyZazen{.toEntityId = {.id = 4711}, .applyId = "1"});
  waitFor("对方已不在附近");
  // Stops the test here if the count is wrong, since the next lines read the first entry.
  ASSERT_EQ(panels.size(), 1u);
  EXPECT_EQ(panels[0].state.meditateState, MeditateConfig::EMeditateState::EVipUnion);
  EXPECT_EQ(panels[0].state.vipAdd, 34);

  // From here on the invitation and both events must change nothing: no entry, no second update,
  // and the status stays as it was.
  featureQueries<MapActivityQueries>().getIsInBeach.answer(true);
  role().push(ECmdPublicDoubleZazenInvite, SApplyZazen{});
  dispatchEvent(ZAZEN_START);
  dispatchEvent(ZAZEN_END);
  wait();
  EXPECT_EQ(invitations(), 0);
  EXPECT_EQ(panels.size(), 1u);
  EXPECT_EQ(status(), EMoveStatus::EMoveStatusZazen);
}
