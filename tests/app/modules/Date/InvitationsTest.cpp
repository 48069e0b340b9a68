/*
 * Plays how a partner for a carriage date is found, refused and lost, from both ends of the line.
 * Events and taps drive the client, while the other players send their own calls to the server.
 * The checks read the screen, dateCache(), the events caught by Heard and the records that either
 * side has received. Listeners and delays have to be in place before the step they are meant to
 * catch.
 */
#include "DateTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "schema/binary/chat.h"

using InvitationScreens = DateTest;

TEST_F(InvitationScreens, AnInvitationShowsAnIconAndIsAnsweredOnce) {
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
  // The refusal goes to the older invitation, so 石头 gets reply 2 while 芦花 still waits. The three
  // adds fit one for each caller and one that brings the icon back after it was hidden.
  tapAndWait("婉拒");
  EXPECT_EQ(hidden.size(), 1u);
  EXPECT_EQ(icons.size(), 3u) << "the other one still waits";
  EXPECT_EQ(stone.last<SPartnerReply>().reply, 2);
  EXPECT_EQ(stone.last<Protos::ServerSendTipMsg>().tipMsg, role().name() + "婉拒了你的邀请");
  reed.leave();
  skipTime(40);
  EXPECT_EQ(hidden.size(), 2u);
  // 石头 has already been refused, so this late agreement must find no invitation and make no pair.
  dispatchEvent(DATE_PARTNER_REPLY, {static_cast<int>(stone.role().id()), DatePartnerReply::agree});
  waitFor("这份邀请已经失效");
  EXPECT_FALSE(dateCache().partner);
}

TEST_F(InvitationScreens, AnInvitationIsStillMarkedAfterALostLine) {
  enterGame();
  Role& player = role();
  const int stone = static_cast<int>(joinAtLevel("石头").role().id());
  dispatchEvent(DATE_INVITE_PARTNER, {ELoveTaskInviteType::ELoveTaskInviteTypeFriend, stone});
  wait();
  server().drop();
  enterGame(player);
  EXPECT_TRUE(dateCache().isPlayerInInviteQueue(stone));
}

TEST_F(InvitationScreens, NobodyWaitsForTheAnswerOfADeletedRole) {
  enterGame();
  OtherPlayer& stone = joinAtLevel("石头");
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("choosePartnerPanel/Lv.20 石头");
  stone.leave();
  server().world.deleteRole(stone.role());
  tap("Lv.20 石头/../date_icon");
  waitFor("找不到这位侠士");
  EXPECT_FALSE(has("Lv.20 石头/../date_icon/text_reply"));
}

TEST_F(InvitationScreens, WithoutFriendsAndInviters) {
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

TEST_F(InvitationScreens, ANewDayBringsNewSearchesToAnOpenWindow) {
  enterGame();
  dispatchEvent(DATE_GET_LOVE_TASK);
  const std::string all = std::to_string(DateConfig::getRefreshNum());
  waitFor("免费刷新 " + all + "/" + all);
  // With an allowance of 3, say, the label runs from 3/3 to 0/3. Skipping 86400 seconds, a full
  // day, crosses midnight whatever the hour at the start, and the open window must show 3/3 again.
  for (int left = DateConfig::getRefreshNum(); left > 0; --left) press("换一批");
  EXPECT_TRUE(has("免费刷新 0/" + all));
  skipTime(86400);
  wait();
  EXPECT_TRUE(has("免费刷新 " + all + "/" + all));
}

TEST_F(InvitationScreens, NoSearchIsUsedUpBeforeTheLastOneHasFoundSomebody) {
  enterGame();
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("换一批");
  // The waits of 0.3 add up to 0.9, less than the delay of 1, so the second press on 换一批 comes
  // while the first search is unanswered. The server may see one findPartner, not two.
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  for (const char* button : {"换一批", "date_icon[1]", "换一批"}) {
    tap(button);
    wait(0.3);
  }
  EXPECT_EQ(server().received.all<ITaskProxy::findPartner>().size(), 1U);
}

TEST_F(InvitationScreens, WhoeverDeclinesStaysUnderTheFinger) {
  OtherPlayer& stone = joinAtLevel("石头");
  enterGame();
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("date_icon[1]");
  tapAndWait("date_icon[1]", 1);
  Heard talks(OPEN_CHAT_VIEW);
  // The finger goes down before the refusal and up after it, at the same point. If the refusal
  // removed or moved the row, the release would miss 石头.
  const Point finger = middleOf("chat_private_icon[1]");
  pv::TouchDispatch::down(0, finger);
  stone.call(ITaskProxy::partnerReply{.actorId = static_cast<int>(role().id())});
  waitFor("石头婉拒了你的邀请");
  pv::TouchDispatch::up(0, finger);
  ASSERT_EQ(talks.size(), 1U);
  EXPECT_EQ(talks[0].miniPlayer->name, "石头");
}

TEST_F(InvitationScreens, WhoeverHasAgreedCanGetOutAgain) {
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  tapAndWait("dateAlert/稍后");
  // Putting the question off leads one step further: the next request offers the way to the
  // carriage again, the one after it the end of the date.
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

TEST_F(InvitationScreens, NoQuestionOutlastsTheDateThatWasGivenUp) {
  enterGame();
  agreeTo("石头");
  tapAndWait("dateAlert/稍后");
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  // The answer to giving up is held back, so the arrival can still open a question. Once the end
  // is confirmed the question must go too, or it would ask about a pair that no longer exists.
  dispatchEvent(DATE_GIVEUP_CRUISE, {});
  dispatchEvent(DATE_REACH_NPC);
  EXPECT_TRUE(has("dateAlert"));
  wait(2);
  EXPECT_FALSE(dateCache().partner || has("dateAlert"));
}

TEST_F(InvitationScreens, WhoeverCannotPayForACarriageMayEndTheDate) {
  // 5000 is the whole purse: in the ride tests taking 4600 leaves 400.
  take(role(), {coins(5000)});
  enterGame();
  invite("石头");
  tap("dateAlert/订花车");
  dispatchEvent(DATE_GET_LOVE_TASK);
  waitFor("要结束这次花车之约吗？");
}

TEST_F(InvitationScreens, WhoeverIsLeftAloneIsAskedToGiveUp) {
  enterGame();
  agreeTo("石头").leave();
  skipTime(40);
  waitFor("石头离开了，还没有回来。");
  tapAndWait("dateAlert/确定");
  EXPECT_FALSE(dateCache().partner);
  agreeTo("芦花");
  EXPECT_TRUE(has("dateAlert/这就去"));
}

TEST_F(InvitationScreens, AFingerOnItsWayToTheCarriageDoesNotGiveUpTheDate) {
  enterGame();
  OtherPlayer& stone = invite("石头");
  // The place is noted while the button is there, because the new question covers it. The first
  // tap follows at once on its appearance and must not count; after the wait the same tap ends the
  // date.
  const pv::Rect carriage = find("dateAlert/订花车")->screenRect();
  stone.leave();
  skipTime(40);
  waitFor("石头离开了，还没有回来。");
  for (const bool isOver : {false, true}) {
    tap(Point{carriage.right() - 10, carriage.y + 10});  // where "yes" lies now
    wait();
    EXPECT_EQ(!dateCache().partner, isOver);
  }
}

TEST_F(InvitationScreens, WhoeverLosesTheLineAgainHasTimeToReturnAgain) {
  enterGame();
  OtherPlayer& stone = agreeTo("石头");
  Role& partner = stone.role();
  stone.leave();
  // The time away counts from the latest loss. 35 and 10 seconds would be too long in one piece,
  // but the short return starts the count anew. Another 30 make 41 since then, and the question
  // comes.
  skipTime(35);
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
  server().world.deleteRole(partner);
  waitFor("dateAlert/知道了");
  EXPECT_FALSE(has("石头离开了，还没有回来。"));
}

TEST_F(InvitationScreens, PushesWithoutAPairOpenNothing) {
  enterGame();
  const SPartnerReply strangers{.fromPlayer = {.name = "<b>甲"}, .toPlayer = {.name = "乙"}, .reply = 1};
  // Without a pair these pushes refer to nothing, so the client has to drop them, odd values such
  // as carriage 77 or a score of -5 included.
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
