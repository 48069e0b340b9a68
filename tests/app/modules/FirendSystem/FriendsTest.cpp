// Friends and private talks: two players, the sample people, and the windows between them.
#include "GameTest.h"
#include "Heard.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Consts.h"
#include "engine/core/Clock.h"
#include "engine/nodes/Label.h"
#include "rules/Equipment.h"
#include "rules/Profile.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/friend.h"
#include "schema/remote/task.h"

using namespace Protos;
using namespace standin;
using Cache::firendSystemCache;
using EventDispatcher::dispatchEvent;

namespace {

class Friends : public GameTest {
 protected:
  void openFriends() {
    // The menu may be open already, and then btn_pack is left alone.
    if (!has("pake_btn_2")) press("btn_pack");
    press("pake_btn_2");
  }
  // Sends the client a message that no rule of the world has caused. The client believes it, but
  // the server's world stays as it was, so people made up this way exist in the windows alone.
  void push(const pv::AnyRecord& message) {
    server().push(*message);
    wait(0.3);
  }
  template <class Request>
  std::size_t sent() {
    // Counts from the start of the test, also across a new entry into the game. Tests therefore
    // compare running totals, such as 1 after the first press and 2 after the next.
    return server().received.all<Request>().size();
  }
  // Draws a row aside to uncover its delete button. The finger starts in the middle of the named
  // node and moves 60 to the left without any drift, so it can't be taken for scrolling.
  void swipeLeft(std::string_view path) {
    const pv::Rect row = find(path)->screenRect();
    const pv::Point start{row.x + row.width / 2, row.y + row.height / 2};
    drag(start, start - pv::Point{60, 0});
    wait();
  }
  // Gives a moment in the short form of the messages, counted back from the server's time. A
  // negative number lies ahead: -3725 is 3725 seconds from now.
  static std::uint32_t shortAgo(std::int64_t seconds) {
    return static_cast<std::uint32_t>(
        ServerTimeCache::timeToSecondTime(Cache::serverTimeCache().getServerTime() - seconds));
  }
};
using FriendScreens = Friends;

}  // namespace

TEST_F(FriendScreens, TwoPlayersBecomeFriendsAndTalk) {
  enterGame();
  OtherPlayer& stone = join("石头");
  stone.send(ClientAddReq{.actorId = role().id()});
  press("btn_add_friend");
  wait(1);
  EXPECT_TRUE(has("ScrollView/石头"));
  press("同意");
  EXPECT_TRUE(has("还没有人申请"));
  // Both sides must learn of the friendship: the applicant by messages, the one who accepts by the
  // window.
  EXPECT_EQ(stone.last<ServerAddFriendOK>().fData.name, role().name());
  EXPECT_EQ(stone.last<ServerSendTipMsg>().tipMsg, "你和试剑成了朋友");
  EXPECT_TRUE(has("你和石头成了朋友"));
  press("back/../close_btn");
  EXPECT_TRUE(has("好友 1/50") && has("ScrollView/石头"));

  press("石头/../chatBtn");
  wait(1);
  // The tag must reach the friend as typed and also be shown as plain text in the own window.
  typeInto("ScrollView_2/../import_bg/TextField_2", "<b>在吗");  // return sends it
  EXPECT_EQ(sent<ClientPrivateChat>(), 1u);
  press("Panel_1");  // nothing typed
  EXPECT_EQ(sent<ClientPrivateChat>(), 1u);
  EXPECT_EQ(stone.last<ServerPrivateChat>().content, "<b>在吗");
  stone.send(
      ClientPrivateChat{.actorId = role().id(),
                        .mjsonData = "在，刚到村口。你那边雨停了没有？要是没停，就等一等再走，石桥上滑得很"});
  wait(1);
  press("ScrollView_2/../btn_chat_img");
  press("emotes/pick_3");
  // An emote travels as text with its number, and both windows turn it back into a picture: pick_3
  // becomes emote_3.
  EXPECT_EQ(stone.last<ServerPrivateChat>().content, "|emjoy|3");
  EXPECT_TRUE(has("ScrollView_1/<b>在吗") && has("ScrollView_1/emote_3"));
  const pv::Rect bubble = find("ScrollView_1/emote_3")->screenRect();
  // After the long answer the talk is higher than its window, so this holds only if the newest
  // bubble has been scrolled into view.
  EXPECT_TRUE(find("chatBg")->screenRect().contains({bubble.x, bubble.y}));
  // A private line must not go out over the public chat as well.
  EXPECT_TRUE(server().received.all<ClientSendChat>().empty());
  shoot("friends/talk");

  // Both find the talk again at their next entry.
  stone.leave();
  wait(2);
  // The two lines and the emote. The server hands them over when the same role joins again.
  EXPECT_EQ(join(stone.role()).last<ServerRepHistoryChatInfo>().chat_list.at(0).content_list.size(), 3u);
}

TEST_F(FriendScreens, TheListOfFriends) {
  enterGame(demoRole());
  openFriends();
  wait(3);
  shoot("friends/list");
  // People to meet are asked for when the window opens, not when their tab is pressed.
  EXPECT_EQ(sent<ClientReqRecommendList>(), 1u);
  const std::string first = firendSystemCache().getFirendList()[0].name;
  const std::string second = firendSystemCache().getFirendList()[1].name;

  // The client itself stops the second like: the player is told to wait a day and no request is
  // sent.
  press(first + "/../likeBtn");
  press(first + "/../likeBtn");
  EXPECT_EQ(sent<ClientReqLike>(), 1u);
  EXPECT_TRUE(has("刚赞过不久，满一天再来") && has("情谊 321") && has("情谊+1"));

  // To scroll with a finger that drifts is no swipe.
  const pv::Rect row = find("ScrollView/" + second)->screenRect();
  // The finger moves 20 sideways but 120 along the list. The row must stay at 0, or its delete
  // button would come out while scrolling.
  drag({row.x, row.y}, {row.x - 20, row.y - 120});
  wait(1);
  EXPECT_EQ(find("ScrollView/" + second + "/..")->getPositionX(), 0);

  // An answer leaves the list where the player has scrolled it to.
  drag({row.x, row.y}, {row.x, row.y + 200});
  wait(1);
  const double scrolledTo = find("ScrollView/" + second)->screenRect().y;
  EXPECT_NE(scrolledTo, row.y);
  // The answer to the like changes the row's text. Redrawing the list for it must not throw it
  // back to its start.
  press(second + "/../likeBtn");
  EXPECT_EQ(find("ScrollView/" + second)->screenRect().y, scrolledTo);
  drag({row.x, row.y}, {row.x, row.y - 300});
  wait(1);

  const pv::Rect card = find("ScrollView/" + first + "/..")->screenRect();
  tap(pv::Point{card.x + card.width - 12, card.y + 20});
  EXPECT_EQ(sent<ClientDelFriend>(), 0u) << "the button for it lies beneath, and can't be seen";

  swipeLeft(first);
  shoot("friends/swiped");
  // Another record arrives while the row is open.
  push(ServerFriendSendList{.friend_list = {{.actorId = 5, .name = "新来的"}}});
  swipeLeft(second);
  // The number in brackets counts from 1, so this is the button of the second row. The check that
  // the first friend is still there shows that the index and the person belong together.
  press("ScrollView/itemDelBtn[2]");
  EXPECT_FALSE(has("ScrollView/" + second));
  EXPECT_TRUE(has("ScrollView/" + first));

  press("firendBtn2");
  EXPECT_TRUE(has("今天还能换10/10次") && has("0:0:0"));
  const auto before = firendSystemCache().getRecommendList();
  press("refeshBtn");
  // A refresh must bring other people and use up one of the ten turns.
  EXPECT_NE(firendSystemCache().getRecommendList(), before);
  EXPECT_TRUE(has("今天还能换9/10次"));
  press("ScrollView/加好友[1]");
  press("ScrollView/加好友[1]");
  // Two presses are two requests here, unlike the likes above.
  EXPECT_EQ(sent<ClientAddReq>(), 2u);
  press("refeshBtn");  // greyed
  EXPECT_EQ(sent<ClientReqRefreshRecommendList>(), 1u);
  wait(3);
  shoot("friends/recommended");
  // With the 3 seconds before, the pause between two refreshes is over, and the button works
  // again.
  wait(30);
  press("refeshBtn");
  EXPECT_EQ(sent<ClientReqRefreshRecommendList>(), 2u);
}

TEST_F(Friends, ALikeOfAWrongClockBlocksNoOther) {
  // The first like is given in 2035, then the clock is put back to 2020. Measured from there the
  // last like lies years ahead, and a client that merely waits for a day to pass since then would
  // refuse until 2035.
  for (const char* time : {"2035-01-01 12:00:00", "2020-01-02 12:00:00"}) {
    // The clock is set before entering, as the client takes its time from the server.
    pv::Clock::setByHand(time, "UTC");
    enterGame(demoRole());
    openFriends();
    press("半篙春水/../likeBtn");
  }
  EXPECT_EQ(sent<ClientReqLike>(), 2u);
}

TEST_F(Friends, ACoolDownIsSplitIntoHoursMinutesAndSeconds) {
  enterGame();
  openFriends();
  press("firendBtn2");
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds, written without leading zeros. While the
  // push is waited for, a second may tick away, hence the 4 as well.
  push(ServerRepRecommentList{.count = 3, .nextTime = shortAgo(-3725)});
  const std::string shown = find("timeTextNum")->caption();
  EXPECT_TRUE(shown == "1:2:5" || shown == "1:2:4") << shown;
  // A moment that has passed must show zeros and not a negative time.
  push(ServerRepRecommentList{.count = 3, .nextTime = shortAgo(100)});
  EXPECT_TRUE(has("0:0:0"));
}

TEST_F(FriendScreens, SearchingAndAdding) {
  enterGame(demoRole());
  Role& person = *samplePeople(server().world).back();
  openFriends();
  press("addFirendBtn");
  wait(1);
  shoot("friends/search");
  // Fills both fields each time, so that nothing from the search before is left in them.
  const auto search = [&](std::string_view name, std::string_view id) {
    typeInto("nameText/TextField_1", name);
    typeInto("nameText/TextField_2", id);
    press("renameBtn");
  };
  search("", "");
  EXPECT_TRUE(has("请输入名字或编号"));
  // None of these is a plain number that fits: an exponent, a hexadecimal form, a sign, and 20
  // digits, which exceed even 64 bits. A lenient conversion would accept some of them and search
  // for somebody else.
  for (const char* id : {"1e5", "0x10", "-3", "99999999999999999999"}) search("石头", id);
  EXPECT_TRUE(has("编号只能是数字"));
  // Covers the empty search too. Wrong input is answered by the client and doesn't reach the
  // server.
  EXPECT_EQ(sent<ClientSearch>(), 0u);
  search("没有这个人", "");
  // Without a number the id is sent as 0. Nobody is found, so the fields stay for another try.
  EXPECT_EQ(server().last<ClientSearch>(), (ClientSearch{"没有这个人", 0}));
  EXPECT_TRUE(has("nameText/TextField_1"));
  search("石头", std::to_string(person.id()));
  // The number wins over the name, which is sent empty. The person is found although the typed
  // name is another.
  EXPECT_EQ(server().last<ClientSearch>(), (ClientSearch{"", person.id()}));
  EXPECT_TRUE(has("itemImg/" + person.name()));
  wait(3);
  shoot("friends/found");
  // Once somebody is found, the button that searched sends the application instead.
  press("renameBtn");
  press("renameBtn");
  EXPECT_EQ(sent<ClientAddReq>(), 2u);
  EXPECT_FALSE(areFriends(server().world, role().id(), person.id()));
  wait(5);  // sample people answer by themselves
  EXPECT_TRUE(areFriends(server().world, role().id(), person.id()));
  EXPECT_TRUE(firendSystemCache().getFriendInfoById(person.id()));
}

TEST_F(FriendScreens, ApplicationsAreAnsweredOneByOneOrAllAtOnce) {
  enterGame(demoRole());
  openDimmedView(UIMap::ADDFIREND_VIEW);
  wait(1);
  const auto applicants = firendSystemCache().getApplyList();
  ASSERT_EQ(applicants.size(), 3u);
  // The newest application stands first. Several tests below count on this when they work out
  // which row moves under the finger.
  EXPECT_GT(applicants[0].addTime, applicants[2].addTime);
  swipeLeft(applicants[1].applyName);
  shoot("friends/applications");
  press("ScrollView/itemDelBtn[2]");
  // Refusing sends the applicant's id with a 0 for `agree`.
  EXPECT_EQ(server().last<ClientAddResBack>(), (ClientAddResBack{applicants[1].actorId, 0}));
  EXPECT_FALSE(has("ScrollView/" + applicants[1].applyName));
  OtherPlayer& stone = join("石头");
  stone.send(ClientAddReq{.actorId = role().id()});
  wait(1);
  // Whoever blocks the role withdraws the application by it, so the row vanishes just before the
  // next tap.
  stone.send(ClientAddBlack{.actorId = role().id()});
  waitUntil([this] { return !has("ScrollView/石头"); });
  tap(middleOf("全部同意"));  // without a pause, since it reaches nobody new
  wait();
  EXPECT_TRUE(has("还没有人申请"));
  EXPECT_TRUE(areFriends(server().world, role().id(), applicants[0].actorId));
  // Accepting all must leave out the one who was refused earlier.
  EXPECT_FALSE(areFriends(server().world, role().id(), applicants[1].actorId));
  shoot("friends/no_applications");
}

TEST_F(Friends, AFingerOnItsWayDoesNotAcceptANewcomer) {
  enterGame();
  join("石头").send(ClientAddReq{.actorId = role().id()});
  openDimmedView(UIMap::ADDFIREND_VIEW);
  wait(1);
  // A fixed place on the screen, taken from the accept button of the only row. It isn't measured
  // again, so it stands for a finger that is already moving.
  const pv::Point place = find("ScrollView/addFirendBtn")->convertToWorldSpace({20, 20});
  OtherPlayer& newcomer = join("芦花");
  newcomer.send(ClientAddReq{.actorId = role().id()});
  waitFor("芦花");
  // The newcomer's row has pushed itself under that place. The first tap comes too soon after the
  // change and must be ignored. The second, at the same place, is deliberate and must accept the
  // newcomer.
  for (const bool isAccepted : {false, true}) {
    tap(place);
    wait();
    EXPECT_EQ(areFriends(server().world, role().id(), newcomer.role().id()), isAccepted);
  }
}

TEST_F(Friends, WhoQuicklyAcceptsTheNextOneAcceptsNobodyElse) {
  enterGame();
  std::vector<OtherPlayer*> applicants;
  for (const char* name : {"石头", "芦花", "阿蘅"}) {
    applicants.push_back(&join(name));
    applicants.back()->send(ClientAddReq{.actorId = role().id()});
    // Gives the applications different times, so that the order of the rows is certain.
    skipTime(2);
  }
  openDimmedView(UIMap::ADDFIREND_VIEW);
  wait(1);
  // Measured while there are three rows. When the first is accepted the others move up, and the
  // third applicant's button comes to lie here.
  const pv::Point second = middleOf("ScrollView/addFirendBtn[2]");
  tap("ScrollView/addFirendBtn[1]");
  run(0.2);
  // Only 0.2 seconds after the first tap, the player still means the second applicant. Accepting
  // whoever is there now would be wrong, so the count stays at 1.
  tap(second);
  wait();
  const auto isFriend = [this](const OtherPlayer* other) {
    return areFriends(server().world, role().id(), other->role().id());
  };
  EXPECT_EQ(std::ranges::count_if(applicants, isFriend), 1);
  // By now the rows have been still for a while, and the same place works again.
  tap(second);
  wait();
  EXPECT_EQ(std::ranges::count_if(applicants, isFriend), 2);
}

TEST_F(Friends, AFingerOnItsWayToRefuseDoesNotAcceptWhenAnotherWithdraws) {
  enterGame();
  OtherPlayer& stone = join("石头");
  stone.send(ClientAddReq{.actorId = role().id()});
  // Makes the second application clearly newer, so its row stands above the one that will vanish.
  wait(2);
  join("芦花").send(ClientAddReq{.actorId = role().id()});
  openDimmedView(UIMap::ADDFIREND_VIEW);
  wait(1);
  swipeLeft("ScrollView/芦花");
  // The place of the uncovered refuse button. If the row closed when the list changes, the button
  // to accept could lie here instead.
  const pv::Rect refuse = find("ScrollView/itemDelBtn[1]")->screenRect();
  stone.send(ClientAddBlack{.actorId = role().id()});
  waitUntil([this] { return !has("ScrollView/石头"); });
  run(0.1);
  tap(pv::Point{refuse.x + 10, refuse.y + refuse.height / 2});
  wait();
  // The tap must still be understood as a refusal, even though it comes 0.1 seconds after the
  // other row has gone.
  EXPECT_EQ(server().last<ClientAddResBack>().agree, 0);
}

TEST_F(Friends, WhoeverHasRoomForNobodyKeepsNoOtherOut) {
  OtherPlayer& host = join("石头");
  OtherPlayer& popular = join("何听涛");
  // Applies while he still has room, and before the other applicant. Accepting all therefore meets
  // the impossible friendship first.
  popular.send(ClientAddReq{.actorId = host.role().id()});
  OtherPlayer& single = join("莫问樵");
  single.send(ClientAddReq{.actorId = host.role().id()});
  // Fills the first applicant's list up to the limit. The host himself has plenty of room.
  for (int i = 0; i < consts().maxFriends; ++i) befriend(popular.role(), newRole("客" + std::to_string(i)));
  // One application that can't be fulfilled must be passed over and not end the whole round.
  host.send(ClientAllAgree{});
  EXPECT_TRUE(areFriends(server().world, host.role().id(), single.role().id()));
  EXPECT_FALSE(areFriends(server().world, host.role().id(), popular.role().id()));
}

TEST_F(Friends, ANewDaysSearchesReachAListThatIsOpenAtMidnight) {
  enterGame();
  openFriends();
  press("firendBtn2");
  press("refeshBtn");
  EXPECT_TRUE(has("今天还能换9/10次"));
  skipTime(24 * 3600);
  wait();
  // The open window must hear of the new day by itself, since nothing is pressed or opened again.
  EXPECT_TRUE(has("今天还能换10/10次"));
}

TEST_F(FriendScreens, TheDetailsOfAPlayer) {
  enterGame();
  befriend(role(), demoRole());
  wait();
  openFriends();
  press("searchBtn");
  wait(1);
  EXPECT_FALSE(has("firendNum"));
  // Compared with the values on the server, so a property shown in the wrong place is noticed.
  EXPECT_EQ(find("property_text_1")->caption(), std::to_string(demoRole().actor.maxHp));
  EXPECT_EQ(find("property_text_4")->caption(), std::to_string(demoRole().actor.outAttack));
  shoot("friends/details");
  press("compareBtn2");
  wait(1);
  // The talk is opened for this person although not a word has been exchanged yet.
  EXPECT_TRUE(has("ScrollView_2/" + demoRole().name()));
  typeInto("ScrollView_2/../import_bg/TextField_2", "在吗");
  press("Panel_1");
  EXPECT_EQ(server().last<ClientPrivateChat>().actorId, demoRole().id());
  press("ScrollView_2/deleteBtn");
  EXPECT_TRUE(has("还没有私聊，去好友里找人说说话"));
  shoot("friends/no_talks");
  press("closeBtn");

  // The same window is asked for by an event, as other parts of the client do, and not from the
  // list of friends.
  dispatchEvent(EventType::LOOK_INFO_OPEN_MODULE_EVENT, {.actorId = demoRole().id()});
  waitFor("hero_node/../" + demoRole().name());
  press("firend_btn_close");
  wait(1);

  // Somebody who is no friend yet
  Role& stranger = *samplePeople(server().world).front();
  EXPECT_GE(wornBy(stranger).size(), 9u);
  dispatchEvent(EventType::LOOK_INFO_OPEN_MODULE_EVENT, {.actorId = stranger.id()});
  waitFor("hero_node/../" + stranger.name());
  wait(1);
  shoot("friends/details_of_a_stranger");
  press("btnNode/加好友");
  EXPECT_EQ(server().last<ClientAddReq>().actorId, stranger.id());
  press("compareBtn2", 1);
  typeInto("ScrollView_2/../import_bg/TextField_2", "在吗");
  press("Panel_1");
  // Without this the next check would also pass for a head that was never filled in and stayed 0.
  ASSERT_NE(stranger.actor.hair, 0);
  EXPECT_EQ(server().last<ClientPrivateChat>().icon, stranger.actor.hair) << "the head is the stranger's own";

  // Nobody's details: an empty answer shows zeros.
  push(ServerRepGetRoleResult{.name = "<b>无名"});
  wait(1);
  EXPECT_TRUE(has("hero_node/../<b>无名"));
  EXPECT_EQ(find("property_text_9")->caption(), "0");
}

TEST_F(Friends, SkillsOfTheDetailsHaveTheirPlaces) {
  enterGame();
  ServerRepGetRoleResult details;
  // Neither sorted nor complete, and with one id that has no place.
  for (const std::uint32_t skill : {35007u, 35002u, 999999u, 35008u, 35003u})
    details.role_info.skill_info.push_back({.skillId = skill});
  push(details);
  wait(1);
  std::string places;
  for (int i = 1; i <= 6; ++i) places += has("skillBtn" + std::to_string(i) + "/skillImg") ? "x" : "-";
  // A skill's place depends on its id. Filling the places in the order of arrival would give
  // xxxx-- instead. The id 999999 takes no place and does no harm.
  EXPECT_EQ(places, "xx--xx");
}

TEST_F(FriendScreens, ConversationsAreChosenAndDeleted) {
  enterGame(demoRole());
  const auto talks = firendSystemCache().getChatWithData();
  ASSERT_EQ(talks.size(), 2u);
  // A talk with a stranger whose name looks like markup. The name must be shown literally and
  // found by it.
  push(ServerPrivateChat{.actorId = 4, .content = "你好", .name = "<font>过客"});
  openDimmedView(UIMap::FIREND_CHAT);
  wait(1);
  EXPECT_TRUE(has("ScrollView_2/<font>过客/../unread"));
  EXPECT_FALSE(has("ScrollView_2/" + talks[0].name + "/../unread"));
  typeInto("ScrollView_2/../import_bg/TextField_2", "没有人听见");
  press("Panel_1");
  // No talk is chosen yet, so there is nobody to send the text to.
  EXPECT_EQ(sent<ClientPrivateChat>(), 0u);
  press("ScrollView_2/" + talks[0].name);
  shoot("friends/talks");
  // Sends the text typed before, which has stayed in the field while the talk was chosen.
  press("Panel_1");
  EXPECT_EQ(server().last<ClientPrivateChat>().actorId, talks[0].actorId);
  wait(4);
  EXPECT_EQ(firendSystemCache().findConversation(talks[0].actorId)->content_list.size(), 6u);  // answered
  press("ScrollView_2/deleteBtn[1]");
  EXPECT_FALSE(has("ScrollView_2/" + talks[0].name));
  typeInto("ScrollView_2/../import_bg/TextField_2", "还在吗");
  press("Panel_1");
  // The talk that was open has been deleted. Sending now must not go to the person who was in it,
  // so the count stays at 1.
  EXPECT_EQ(sent<ClientPrivateChat>(), 1u);
  press("ScrollView_2/<font>过客");
  EXPECT_FALSE(has("ScrollView_2/unread"));
}

TEST_F(Friends, WhoReadsOlderLinesIsLeftAloneByOtherTalks) {
  enterGame();
  OtherPlayer &stone = join("石头"), &bamboo = join("竹子");
  const auto hear = [&](OtherPlayer& speaker, const std::string& text) {
    speaker.send(ClientPrivateChat{.actorId = role().id(), .mjsonData = text});
    wait();
  };
  // Enough lines that the talk is higher than its window and can be scrolled.
  for (int i = 1; i <= 20; ++i) hear(stone, "第" + std::to_string(i) + "句");
  openDimmedView(UIMap::FIREND_CHAT, stone.role().id());
  wait(1);
  const pv::Rect area = find("chatBg")->screenRect();
  const pv::Point middle{area.x + area.width / 2, area.y + area.height / 2};
  drag(middle, middle - pv::Point{0, 300});
  wait(1);
  // The position of one line in the middle tells whether the talk has been scrolled.
  const auto top = [this] { return find("ScrollView_1/第15句")->screenRect().y; };
  const double scrolledTo = top();
  hear(bamboo, "在吗");
  EXPECT_EQ(top(), scrolledTo);
  // The other talk gets its mark in the list at the side, while the lines being read stay where
  // they are.
  EXPECT_TRUE(has("ScrollView_2/竹子/../unread"));
  hear(stone, "还在吗");
  EXPECT_NE(top(), scrolledTo) << "a new line of this talk is shown at once";
}

TEST_F(Friends, PeopleWhoStrollAboutAreListedAsOnline) {
  enterGame(demoRole());
  const auto friends = firendSystemCache().getFriendList();
  EXPECT_EQ(friends.size(), 8u);
  for (const auto& card : friends) EXPECT_TRUE(card.online) << card.name;
}

TEST_F(Friends, ABlockedPlayerIsNotHeardUntilBefriended) {
  enterGame();
  OtherPlayer& bamboo = join("竹子");
  bamboo.send(ClientAddReq{.actorId = role().id()});
  wait();
  EXPECT_EQ(firendSystemCache().getApplyList().size(), 1u);
  // Blocking somebody also removes the application that was waiting from them.
  dispatchEvent(EventType::FRIEND_ADD_IN_BACK_LIST, {"竹子"});
  wait();
  EXPECT_TRUE(firendSystemCache().getApplyList().empty());

  OtherPlayer& stone = join("石头");
  befriend(role(), stone.role());
  wait();
  dispatchEvent(EventType::FRIEND_ADD_IN_BACK_LIST, {"石头"});
  wait();
  // Blocking a friend ends the friendship on both sides, and the other one is told.
  EXPECT_EQ(stone.last<ServerDelFriend>().actorId, role().id());
  EXPECT_TRUE(firendSystemCache().getFirendList().empty());
  EXPECT_EQ(firendSystemCache().getBlackList().back().name, "石头");
  // Four ways to reach somebody: a private line, an application, the public chat and an
  // invitation. Each has its own check below, as each could forget the block.
  stone.send(ClientPrivateChat{.actorId = role().id(), .mjsonData = "喂"});
  stone.send(ClientAddReq{.actorId = role().id()});
  stone.send(ClientSendChat{.mjsonData = "听得见吗"});
  stone.call(Proto::Game::ITaskProxy::invitePartner{.actorId = static_cast<int>(role().id())});
  wait();
  EXPECT_FALSE(has(TipIconType::FLOWER));
  EXPECT_FALSE(has("听得见吗"));
  EXPECT_TRUE(firendSystemCache().getChatWithData().empty());
  EXPECT_TRUE(firendSystemCache().getApplyList().empty());

  // Applying to a blocked player lifts the block at once, without waiting for an answer. The list
  // shrinks from two to one, since the first player stays blocked.
  dispatchEvent(EventType::FRIEND_APPLY_FRIEND, {"石头"});
  wait();
  EXPECT_EQ(firendSystemCache().getBlackList().size(), 1u);
  stone.send(ClientPrivateChat{.actorId = role().id(), .mjsonData = "喂"});
  EXPECT_EQ(firendSystemCache().getChatWithData().size(), 1u);
  stone.send(ClientSendChat{.mjsonData = "听得见吗"});
  waitFor("听得见吗");
}

TEST_F(Friends, AnApplicationWaitsBehindAPrivateLine) {
  enterGame();
  OtherPlayer& stone = join("石头");
  stone.send(ClientAddReq{.actorId = role().id()});
  stone.send(ClientPrivateChat{.actorId = role().id(), .mjsonData = "加我呀"});
  wait();
  // One announcement is shown at a time. The private line goes first although the application came
  // earlier, and reading it brings the application forward.
  EXPECT_FALSE(has("btn_add_friend"));
  press("btn_friend_chat");
  EXPECT_TRUE(has("btn_add_friend"));
}

TEST_F(Friends, ApplicationsThatWereSeenAreNoLongerAnnounced) {
  enterGame();
  OtherPlayer& stone = join("石头");
  openFriends();
  stone.send(ClientAddReq{.actorId = role().id()});
  wait();
  // The applications are reached through the list of friends and not through the announcement,
  // which must go away all the same.
  press("applyListBtn");
  press("同意");
  press("back/../close_btn");  // back to the friends
  press("back/../close_btn");
  EXPECT_FALSE(has("btn_add_friend"));
}

TEST_F(Friends, WhoComesFromTheApplicationsFindsPeopleToMeet) {
  enterGame();
  join("石头").send(ClientAddReq{.actorId = role().id()});
  wait();
  press("btn_add_friend");
  press("back/../close_btn");
  // This way the list of friends is opened behind the applications. Its second tab must be filled
  // as if the window had been opened directly.
  press("firendBtn2");
  EXPECT_TRUE(has("ScrollView/石头"));
}

TEST_F(Friends, AnApplicationEndsWithTheApplicantsWish) {
  enterGame();
  OtherPlayer &stone = join("石头"), &bamboo = join("竹子");
  stone.send(ClientAddReq{.actorId = role().id()});
  bamboo.send(ClientAddReq{.actorId = role().id()});
  wait();
  press("btn_add_friend");
  stone.send(ClientAddBlack{.actorId = role().id()});
  wait();
  // An open list must lose the one who withdrew and keep the other.
  EXPECT_TRUE(has("ScrollView/竹子") && !has("ScrollView/石头"));

  // Each asks the other at the same time.
  press("back/../close_btn");
  press("back/../close_btn");
  OtherPlayer& reed = join("芦花");
  reed.send(ClientAddReq{.actorId = role().id()});
  // Whoever applies to somebody who has already applied accepts by it. This makes both friends,
  // though no button to accept was pressed.
  dispatchEvent(EventType::FRIEND_APPLY_FRIEND, {"芦花"});
  dispatchEvent(EventType::FRIEND_APPLY_FRIEND, {"竹子"});
  wait();
  EXPECT_EQ(firendSystemCache().getFirendList().size(), 2u);
  EXPECT_FALSE(has("btn_add_friend")) << "nobody is waiting";
}

TEST_F(Friends, WhatCameInAbsenceIsAnnounced) {
  enterGame();
  // Taken before another role enters, so that it goes on naming the one who is absent.
  Role& away = role();
  enterGame(newRole("后来人"));
  OtherPlayer& stone = join("石头");
  stone.send(ClientAddReq{.actorId = away.id()});
  stone.send(ClientPrivateChat{.actorId = away.id(), .mjsonData = "明天见"});
  enterGame(away);
  stone.send(ClientPrivateChat{.actorId = away.id(), .mjsonData = "你来啦"});
  wait(10);
  press("btn_friend_chat");
  EXPECT_TRUE(has("ScrollView_2/石头") && has("btn_add_friend"));
  std::string heard;
  for (const auto& line : firendSystemCache().findConversation(stone.role().id())->content_list)
    heard += line.content + " ";
  // One line was written in absence and one after the entry. Each must be there once and in this
  // order, whether it came with the history or by itself.
  EXPECT_EQ(heard, "明天见 你来啦 ");
}

/// The clock was a month ahead, and is set right before the friend writes.
TEST_F(Friends, WhatCameInAbsenceIsNewOnceWhateverTheClockHasDone) {
  Role& away = role();
  OtherPlayer& stone = join("石头");
  const auto write = [&] {
    stone.send(ClientAddReq{.actorId = away.id()});
    stone.send(ClientPrivateChat{.actorId = away.id(), .mjsonData = "明天见"});
  };
  // Lets the role join and leave, and counts the private lines and applications that are delivered
  // as new. The leaving matters: what is written next must find the role absent.
  const auto newsAtEntry = [&] {
    OtherPlayer& player = join(away);
    const auto& received = player.received;
    const auto count = received.all<ServerPrivateChat>().size() + received.all<ServerSendReq>().size();
    for (const auto& talk : player.last<ServerRepHistoryChatInfo>().chat_list)
      EXPECT_TRUE(std::ranges::is_sorted(talk.content_list, {}, &CommChatContent::time))
          << "the client sorts by it";
    player.leave();
    return count;
  };
  pv::Clock::setByHand("2020-02-01 12:00:00", "UTC");
  // A first visit in the wrong month, so that the server remembers a last visit that will lie in
  // the future.
  newsAtEntry();
  write();
  // One private line and one application.
  EXPECT_EQ(newsAtEntry(), 2u);
  // What is written now bears a time a month before the last visit. Telling new from old by
  // comparing the two would lose it.
  pv::Clock::setByHand("2020-01-01 12:00:00", "UTC");
  write();
  EXPECT_EQ(newsAtEntry(), 2u);
  // Nothing was written since, so nothing may be announced again, not even when the clock jumps
  // ahead below.
  EXPECT_EQ(newsAtEntry(), 0u);
  pv::Clock::setByHand("2020-02-02 12:00:00", "UTC");
  EXPECT_EQ(newsAtEntry(), 0u);
}

TEST_F(Friends, WhoWithdrewDuringALostLineIsNoLongerListed) {
  OtherPlayer &stone = join("石头"), &bamboo = join("竹子");
  befriend(role(), stone.role());
  bamboo.send(ClientAddReq{.actorId = role().id()});
  enterGame();
  Role& player = role();
  // Both lists must be filled before the line is lost, or their being empty in the end would prove
  // nothing.
  EXPECT_EQ(firendSystemCache().getFirendList().size(), 1u);
  EXPECT_EQ(firendSystemCache().getApplyList().size(), 1u);
  server().drop();
  wait();
  // The client can't hear of either while it is cut off. Its lists are right afterwards only if
  // the new entry replaces them instead of adding to them.
  stone.send(ClientDelFriend{player.id()});
  bamboo.send(ClientAddBlack{.actorId = player.id()});
  enterGame(player);
  EXPECT_TRUE(firendSystemCache().getFirendList().empty());
  EXPECT_TRUE(firendSystemCache().getApplyList().empty());
}

TEST_F(Friends, OnlyATalkWithADraftStaysOpenOverALostLine) {
  enterGame();
  OtherPlayer& stone = join("石头");
  befriend(role(), stone.role());
  stone.send(ClientPrivateChat{.actorId = role().id(), .mjsonData = "我到了"});
  wait();
  // Three windows lie on top of each other when the line is lost. Only the last has something the
  // player would miss.
  openDimmedView(UIMap::SHOP_VIEW);
  openDimmedView(UIMap::FIREND_LIST);
  openDimmedView(UIMap::FIREND_CHAT, stone.role().id());
  wait(1);
  const std::string draft = "ScrollView_2/../import_bg/TextField_2";
  tap(draft);
  // Typed without a return, so it remains a draft.
  type("你在哪儿");
  server().drop();
  wait();
  press("快速重连", 6);
  EXPECT_FALSE(has("goods") || has("ScrollView/石头"));
  tap(draft);
  // The return alone sends the whole draft, which shows that both the text and the partner of the
  // talk have survived.
  type("\n");  // sends it
  wait();
  EXPECT_EQ(stone.last<ServerPrivateChat>().content, "你在哪儿");
}

TEST_F(Friends, ARenamedFriendIsListedByTheNewName) {
  enterGame();
  OtherPlayer& stone = join("石头");
  befriend(role(), stone.role());
  stone.send(ClientChangeActorName{"磐石"});
  openFriends();
  EXPECT_TRUE(has("ScrollView/磐石"));
}

TEST_F(Friends, AFriendWhoComesOrGoesIsNamedLiterally) {
  enterGame();
  push(ServerAddFriendOK{{.actorId = 9, .name = "<b>石头"}});
  // Nobody knows actor 10, so this news must be passed over without harm. The 1 stands for coming
  // and the 0 below for going.
  push(ServerLoginOrOut{10, 1});
  push(ServerLoginOrOut{9, 1});
  EXPECT_TRUE(has("<b>石头上线了"));
  push(ServerLoginOrOut{9, 0});
  waitFor("<b>石头下线了");
}

TEST_F(Friends, NothingOfOneRoleReachesTheNext) {
  enterGame(demoRole());
  // Makes sure that there was something to clear. The cache is shared by all roles that enter from
  // the same client.
  EXPECT_FALSE(firendSystemCache().getFirendList().empty());
  enterGame(newRole("后来人"));
  EXPECT_TRUE(firendSystemCache().getFirendList().empty());
  EXPECT_TRUE(firendSystemCache().getChatWithData().empty());
}
