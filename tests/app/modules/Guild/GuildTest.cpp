// The guild, from founding to the last member, mostly played by taps against the stand-in's rules.
#include "GameTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/export/PimNetEngine.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Guild/Components/GuildBoss.h"
#include "app/modules/Guild/Components/GuildOperate.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/core/Clock.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/LoadingBar.h"
#include "engine/widgets/ScrollView.h"
#include "rules/Chat.h"
#include "rules/Knights.h"
#include "rules/Mails.h"
#include "rules/Profile.h"
#include "rules/guild/Guilds.h"
#include "rules/scene/People.h"
#include "rules/scene/Stage.h"
#include "schema/binary/friend.h"

using namespace Protos;
using namespace standin;
using Cache::guildCache;

namespace {

// The tests work from two sides. role() plays through the windows of the client, while each
// OtherPlayer from join() sends its requests straight to the server and keeps what it receives.
// The server's world can be read and changed directly, which tests use to set up a state that
// would take many requests, or to check that a refused request left nothing behind.
class Guilds : public GameTest {
 protected:
  // Can be called again while the row of functions is out, since btn_pack is pressed only if
  // pake_btn_3 is missing.
  void openGuild() {
    if (!has("pake_btn_3")) press("btn_pack");
    press("pake_btn_3");
  }
  // Hands the client a message that the server's rules did not produce, so lists can hold odd or
  // made-up entries. The guild on the server stays as it was.
  void push(const pv::AnyRecord& message) {
    server().push(*message);
    wait(0.1);
  }
  // Counts since the test began or since the record was last cleared. Tests that need a difference
  // take the number first and compare afterwards.
  template <class Request>
  std::size_t sent() {
    return server().received.all<Request>().size();
  }
  /// A role that may found a guild.
  Role& rich(Role& founder) {
    // Founding costs 50 ingots, so 200 of the 250 remain. The same role is returned, which lets
    // the call stand inside enterGame or join.
    raiseToLevel(founder, 12);
    setProperty(founder, Define::PropActor::P_FIGHT_VALUE, 3000);
    give(founder, {ingots(250), coins(9000)});
    return founder;
  }
  /// From now on answers take more than a second.
  void beSlow() {
    server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 1.2; };
  }
  Role& leaderOf(const Guild& guild) { return *server().world.findRole(guild.leader().roleId); }
  // The guild of the last of the sample people, which the tests know on the screen as 白石社. That
  // person must belong to a guild, as the result is dereferenced.
  Guild& stoneGuild() { return *findGuildOf(*samplePeople(server().world).back()); }
  // With AT_ONCE no leader has to answer, and the guild keeps this setting for the rest of the
  // test. The game is entered first because the application goes through the client's controller.
  void enterAsMemberOf(Guild& guild) {
    guild.approval = Guild::AT_ONCE;
    enterGame(rich(role()));
    GuildController::get().applyJoinGuild(guild.id);
    wait();
    openGuild();
  }
  // The name is the id in digits, so a row can be found by a path such as ScrollView/78.
  static CommGuildData member(std::int64_t id, int pos, std::uint32_t fight, int level = 1,
                              std::uint32_t contribution = 0) {
    return {.actorId = id,
            .name = std::to_string(id),
            .level = static_cast<std::uint16_t>(level),
            .pos = static_cast<std::uint8_t>(pos),
            .fight = fight,
            .total_contrib = contribution};
  }
  // Joins the ids without a separator, which is clear only for ids of one digit: 3, 4, 1, 2
  // becomes "3412".
  static std::string order() {
    std::string ids;
    for (const auto& one : guildCache().getMemberList()) ids += std::to_string(one.data.actorId);
    return ids;
  }
};
using GuildScreens = Guilds;

}  // namespace

TEST_F(GuildScreens, OneFoundsAGuildAndAdmitsTheOtherWhoGrabsHisRedPacket) {
  enterGame(rich(role()));
  openGuild();
  shoot("guild/join");
  press("创建帮会");
  press("bg/../btn_create");
  EXPECT_TRUE(has("这个名字不能用，请换一个"));
  typeInto("bg/../TextField_1", "江湖!");
  EXPECT_TRUE(has("notokState"));
  // The exclamation mark is refused by the client itself, without asking the server.
  EXPECT_EQ(sent<ClientReqCheckGuildName>(), 0u);
  // This name is well formed but belongs to one of the sample guilds, so here the refusal comes
  // from the server.
  typeInto("bg/../TextField_1", "白石社");
  wait(3);
  shoot("guild/create_refused");
  EXPECT_TRUE(has("notokState"));
  typeInto("bg/../TextField_1", "芦花荡");
  typeInto("bg/../TextField_2", "无风也起浪");
  wait(3);
  shoot("guild/create");
  EXPECT_TRUE(has("okState"));
  press("bg/../btn_create");
  wait(1);
  EXPECT_FALSE(has("bg/../TextField_2") || has("guildList"));
  EXPECT_TRUE(has("芦花荡") && has("帮主：" + role().name()) && has("成员：1/20") && has("解散帮会"));
  EXPECT_EQ(Cache::playerCache().getGuildId(), findGuildOf(role())->id);
  EXPECT_EQ(role().actor.YB, 200u);

  OtherPlayer& stone = join(rich(newRole("石头")));
  stone.send(ClientJoinApply{.guildId = findGuildOf(role())->id});
  press("tab3");
  // The applicant rises from 12 to 13 while the list is open, and his row has to follow without
  // being asked for again.
  raiseToLevel(stone.role(), 13);
  wait();
  EXPECT_TRUE(has("applyPanel/Lv.13"));
  press("applyPanel/石头");
  wait(3);
  shoot("guild/applications");
  press("同意加入");
  EXPECT_FALSE(has("ScrollView/石头"));
  EXPECT_EQ(stone.role().actor.guildId, role().actor.guildId);
  EXPECT_EQ(stone.last<ServerSendTipMsg>().tipMsg, "你已加入芦花荡");
  EXPECT_TRUE(has("石头加入了帮会"));
  press("tab2");
  raiseToLevel(stone.role(), 14);
  wait();
  EXPECT_TRUE(has("石头/../Lv.14"));

  press("back/../close");
  openDimmedView(UIMap::GUILD_RED_POCKET_VIEW);
  wait(1);
  press("tab2");
  // The cost is read from the rules at index 1, and the row is found by the packet's name, so the
  // test holds if the numbers are changed.
  const PlayerPacketRow& packet = GuildConfig::rules().packets.playerPacket[1];
  const std::int64_t ingotsBefore = role().actor.YB;
  press(packet.name + "/../btn_send");
  EXPECT_EQ(role().actor.YB, ingotsBefore - packet.consume[0].count);
  EXPECT_EQ(stone.last<ServerSendTipMsg>().tipMsg, role().name() + "发了一个红包");
  const auto packets = stone.last<ServerRepGuildPlayerPacketInfo>().guildPlayerPacketList;
  ASSERT_EQ(packets.size(), 1u);
  const std::uint32_t before = stone.role().actor.coin;
  stone.send(ClientReqGetGuildPlayerPacket{packets[0].sid});
  stone.send(ClientReqGetGuildPlayerPacket{packets[0].sid});  // only once
  const auto share = stone.last<ServerRepGuildRedPacketMoneyInfo>();
  EXPECT_EQ(stone.received.all<ServerRepGuildRedPacketMoneyInfo>().size(), 1u);
  EXPECT_EQ(stone.role().actor.coin, before + share.count);
  waitFor("石头抢到了你的红包");
  press("tab3");
  EXPECT_TRUE(has("1/10"));
  // The point is taken before the finger goes down, because the list is replaced between down and
  // up. The press must survive that and send exactly one request, which is then refused as the
  // packet is the role's own.
  const pv::Point button = find("row_1/btn_get")->convertToWorldSpace({30, 20});
  pv::TouchDispatch::down(0, button);
  push(ServerRepGuildPlayerPacketInfo{
      .guildPlayerPacketList = {{.sid = packets[0].sid, .type = 2, .drawCount = 2, .name = "石头"}}});
  pv::TouchDispatch::up(0, button);  // a friend was quicker by a moment
  wait();
  EXPECT_EQ(sent<ClientReqGetGuildPlayerPacket>(), 1u);
  EXPECT_TRUE(has("自己发的红包，留给帮里的朋友吧"));
}

// Applies from the list and opens the founding window while the answer is on its way. Being let in
// has to close both, since neither makes sense for a member.
TEST_F(Guilds, AGuildOfTheSamplePeopleTakesInWhoeverApplies) {
  enterGame(rich(role()));
  openGuild();
  press("白石社/../btn_create");
  press("创建帮会");
  wait(6);
  EXPECT_FALSE(has("guildList") || has("bg/../TextField_2"));  // the information closes both windows
  EXPECT_EQ(Cache::playerCache().getGuildId(), stoneGuild().id);
  openGuild();
  EXPECT_TRUE(has("btn_enter") && has("btn_exit"));
  EXPECT_TRUE(has("condition1/1级"));
  press("tab4");
  // The log is kept with the newest line first, so the founding is at the back.
  EXPECT_EQ(guildCache().getGuildLogList().back().type, Define::number(Define::GuildLogType::founded));
  press("tab1");
  // A plain member sees the conditions but none of the controls that change them, nor the tab of
  // applications.
  for (const char* hidden : {"btn_save", "btn_mail", "btn_changeName", "btn_dissolve", "tab3",
                             "condition1/btn_add", "condition3/btn_reduce"})
    EXPECT_FALSE(has(hidden)) << hidden;
  press("btn_exit");
  press("确定");
  EXPECT_FALSE(has("infoPanel"));
  EXPECT_EQ(Cache::playerCache().getGuildId(), 0);
  EXPECT_EQ(findGuildOf(role()), nullptr);
}

// After 1.1 seconds none of the five is a member yet, so the word that an application was sent
// can't be overtaken by its answer. Five seconds more are enough even for the last of them.
TEST_F(Guilds, TheAnswerComesAfterTheNewsThatTheApplicationIsOnItsWay) {
  std::vector<OtherPlayer*> players;
  for (const char* name : {"石头", "芦花", "竹子", "小河", "老井"}) {
    players.push_back(&join(name));
    players.back()->send(ClientJoinApply{stoneGuild().id});
    wait(1.1);
    EXPECT_EQ(findGuildOf(players.back()->role()), nullptr) << name;
  }
  wait(5);
  for (OtherPlayer* player : players) EXPECT_EQ(findGuildOf(player->role()), &stoneGuild());
}

TEST_F(Guilds, ADeputyLetsPlayersInWhileTheLeaderIsAway) {
  Guild& guild = *findGuildOf(demoRole());
  const std::size_t waiting = guild.applicants.size();
  // Without the leader the applicant is let in and the waiting list keeps its length. With the
  // leader present he stays outside, and the list grows by one; the flag itself is added as 0 or
  // 1.
  for (const bool isLeaderThere : {false, true}) {
    if (isLeaderThere) join(demoRole());
    OtherPlayer& player = join(isLeaderThere ? "石头" : "芦花");
    player.send(ClientJoinApply{guild.id});
    wait(6);
    EXPECT_EQ(findGuildOf(player.role()) == nullptr, isLeaderThere);
    EXPECT_EQ(guild.applicants.size(), waiting + isLeaderThere) << "the others are left to the leader";
  }
}

TEST_F(Guilds, ItMeasuresThePowerThatTheScreenShows) {
  Guild& guild = *findGuildOf(demoRole());
  raiseToLevel(role(), 12);
  enterGame();
  const auto shown = [this] { return static_cast<std::uint32_t>(std::stoi(text("xiuwei_text"))); };
  // With no knight the number on the screen is the role's own fightValue. After the recruiting it
  // is larger, and from then on the limit of a guild has to be measured against the larger one.
  EXPECT_EQ(shown(), role().actor.fightValue) << "nobody has joined yet";
  recruitKnight(role(), 1011);
  waitUntil([&] { return shown() > role().actor.fightValue; });
  const std::uint32_t power = shown();
  // The limit is inclusive: power + 5 is refused with the missing 5 named, and a limit of exactly
  // power lets the application through.
  guild.fightLimit = power + 5;
  GuildController::get().applyJoinGuild(guild.id);
  waitFor("总修为还差5");
  guild.fightLimit = power;
  GuildController::get().applyJoinGuild(guild.id);
  waitFor("申请已送出，请等候回音");

  // The leader sees the same.
  OtherPlayer& leader = join(demoRole());
  // The leader's list of applicants and later the list of members must both carry the number that
  // the applicant saw himself.
  leader.send(ClientJoinApplyMsgList{});
  EXPECT_EQ(leader.last<ServerJoinApplyMsgList>().apply_guild_list.back().fight, power);
  leader.send(ClientJoinApplyResult{.result = 1, .applyId = role().id()});
  leader.send(ClientGuildMember{});
  EXPECT_EQ(leader.last<ServerGuildMember>().online_member_data_list.back().fight, power);
}

TEST_F(Guilds, ASearchKnowsAnIdFromAName) {
  enterGame();
  openGuild();
  press("btn_search");
  // An empty entry sends nothing.
  EXPECT_EQ(sent<ClientReqFindGuild>(), 0u);
  // Plain digits are sent with flag 0 as an id, anything else with flag 1 as a name. "1e5", "0x10"
  // and "-3" would pass as numbers in a careless parser but have to count as names.
  const std::pair<const char*, std::uint8_t> cases[] = {
      {"123", 0}, {"1e5", 1}, {"0x10", 1}, {"-3", 1}, {"白石", 1}};
  for (const auto& [entry, flag] : cases) {
    typeInto("TextField_1", entry);
    press("btn_search");
    EXPECT_EQ(server().last<ClientReqFindGuild>(), (ClientReqFindGuild{flag, entry}));
  }
  EXPECT_TRUE(has("row_1/白石社") && !has("row_2"));  // of those before, none was found

  // Three seconds on, the refresh button still holds back its request. Two more seconds on the
  // clock release it, and exactly one further list is asked for.
  const std::size_t lists = sent<ClientGuildList>();
  wait(3);
  press("btn_refresh");
  EXPECT_EQ(sent<ClientGuildList>(), lists);
  skipTime(2);  // while the device sleeps
  press("btn_refresh");
  EXPECT_EQ(sent<ClientGuildList>(), lists + 1);
  // Seven guilds fill just four rows.
  push(ServerGuildList{std::vector<CommGuildBasicData>(7)});
  EXPECT_TRUE(has("row_4") && !has("row_5"));
}

TEST_F(GuildScreens, TheLeaderRunsTheGuild) {
  enterGame(demoRole());
  Guild& guild = *findGuildOf(role());
  guild.fightLimit = 1000;
  openGuild();
  shoot("guild/info");
  press("btn_tips");
  shoot("guild/help");
  press("btn_tips");
  EXPECT_TRUE(has("tipsPanel"));
  // The press beside the help closes it. The level is already 1, the lowest, so it stays there and
  // the button is shown as disabled.
  press("condition1/btn_reduce");
  EXPECT_FALSE(has("tipsPanel"));
  EXPECT_TRUE(has("condition1/1级"));
  EXPECT_TRUE(find("condition1/btn_reduce")->isDiscolored());
  press("condition1/btn_add");
  EXPECT_FALSE(find("condition1/btn_reduce")->isDiscolored());
  press("condition2/btn_reduce");  // newcomers are welcome
  press("condition3/btn_add");
  typeInto("TextField_notice", "今晚渡口见");
  press("btn_save");
  // The values come from the presses before: level 1 raised to 2, power lowered from 1000 to 0,
  // and the way of approval moved up to 2.
  EXPECT_EQ(server().last<ClientUpdateMemo>(), (ClientUpdateMemo{"今晚渡口见", 2, 0, 2}));
  EXPECT_EQ(guild.notice, "今晚渡口见");

  press("tab2");
  wait(3);
  shoot("guild/members");
  // Copies, because expelling a member changes the vector and would leave references dangling.
  const GuildMember deputy = guild.members.at(1), last = guild.members.back();
  const auto nameOf = [&](const GuildMember& one) { return server().world.findRole(one.roleId)->name(); };
  // The leader's own row opens no menu.
  press("ScrollView/" + role().name());
  EXPECT_FALSE(has("menus"));
  press("ScrollView/" + nameOf(last));
  shoot("guild/menu");
  press("升为副帮主");
  EXPECT_EQ(guild.find(last.roleId)->post, GuildPost::deputyLeader);
  press("ScrollView/" + nameOf(last));
  press("逐出帮会");
  EXPECT_EQ(guild.find(last.roleId), nullptr);
  EXPECT_FALSE(has("ScrollView/" + nameOf(last)));

  press("tab4");
  shoot("guild/log");
  press("tab3");
  press("btnAllRefuse");
  EXPECT_TRUE(guild.applicants.empty());
  shoot("guild/applications_empty");

  press("tab1");
  press("btn_mail");
  EXPECT_TRUE(has("今天还能发1封帮会邮件"));
  wait(3);
  shoot("guild/mail");
  press("btn_send");
  EXPECT_TRUE(has("请写上标题和正文"));
  // An empty letter was refused and left the window open. With title and text it goes out, the
  // window closes, and the day's count falls from 1 to 0.
  typeInto("TextField", "聚会");
  typeInto("TextField2", "都来喝酒");
  press("btn_send");
  EXPECT_FALSE(has("btn_send"));
  press("btn_mail");
  EXPECT_TRUE(has("今天还能发0封帮会邮件"));
  press("btn_send/../close");

  press("btn_changeName");
  wait(3);
  shoot("guild/rename");
  EXPECT_TRUE(has("花" + std::to_string(GuildCache::getCreateGuildCost()) + "元宝改名"));
  typeInto("btn_sure/../TextField_2", "白石社");
  press("btn_sure");
  EXPECT_TRUE(has("这个名字不能用，或已有人用了"));
  typeInto("btn_sure/../TextField_2", "汀下会");
  // Taken after the refused name, so the difference is the price of the one renaming that
  // succeeded.
  const std::int64_t ingotsBefore = role().actor.YB;
  press("btn_sure");
  EXPECT_TRUE(has("汀下会") && !has("btn_sure"));
  EXPECT_EQ(role().actor.YB, ingotsBefore - GuildCache::getCreateGuildCost());

  // Handing over makes the former leader a plain member at once, and the open window has to drop
  // the tab of applications.
  press("tab2");
  press("ScrollView/" + nameOf(deputy));
  press("移交帮主");
  press("确定");
  EXPECT_EQ(guild.leader().roleId, deputy.roleId);
  press("tab1");
  EXPECT_TRUE(has("职位：帮众") && !has("tab3"));
}

// Opens the menu for pairs of posts, where 0 is a plain member, 3 a deputy and 4 the leader. A
// deputy may expel only those below him; the leader may also promote a member, or demote a deputy
// and hand over to him.
TEST_F(Guilds, TheMenuFollowsBothPosts) {
  enterGame(demoRole());
  const char *view = "查看信息", *befriend = "加为好友", *expel = "逐出帮会", *promote = "升为副帮主",
             *handOver = "移交帮主", *demote = "降为帮众";
  const std::vector<const char*> all = {view, befriend, promote, handOver, demote, expel};
  struct Case {
    int own, theirs;
    std::vector<const char*> entries;
  };
  const Case cases[] = {{0, 0, {view, befriend}},
                        {0, 4, {view, befriend}},
                        {3, 0, {view, befriend, expel}},
                        {3, 3, {view, befriend}},
                        {3, 4, {view, befriend}},
                        {4, 0, {view, befriend, promote, expel}},
                        {4, 3, {view, befriend, handOver, demote, expel}}};
  for (const auto& [own, theirs, entries] : cases) {
    GuildOperate::open({.id = 5, .name = "石头", .mPos = own, .hPos = theirs, .clickPos = {700, 20}});
    wait();
    // Each label is checked both ways, so an entry too many fails like a missing one.
    for (const char* entry : all)
      EXPECT_EQ(has(entry), std::ranges::find(entries, entry) != entries.end()) << own << theirs << entry;
    // y grows upwards, so a falling y means that the entries stand in the listed order from top to
    // bottom.
    for (std::size_t i = 1; i < entries.size(); ++i)
      EXPECT_GT(find(entries[i - 1])->screenRect().y, find(entries[i])->screenRect().y);
    EXPECT_TRUE(has("menus/石头"));
    EXPECT_EQ(problems(), std::vector<std::string>{});
    press(view);
    EXPECT_FALSE(has("menus"));
  }

  // A real person is needed from here on, since the server has to answer the request for
  // friendship and the look at the profile.
  const Role& person = *samplePeople(server().world).back();
  GuildOperate::open({.id = person.id(), .name = person.name(), .clickPos = {300, 600}});
  wait();
  press(befriend);
  EXPECT_EQ(server().last<ClientAddReq>().actorId, person.id());
  waitFor("你和" + person.name() + "成了朋友");
  GuildOperate::open({.id = person.id(), .name = person.name(), .clickPos = {300, 600}});
  wait();
  press(befriend);
  EXPECT_TRUE(has("你们已经是好友了"));
  // The menu of an applicant is opened with neither name nor posts; the id has to be enough to
  // find the person.
  GuildOperate::open({.type = GuildOperate::Type::applicant, .id = person.id(), .clickPos = {300, 600}});
  wait();
  press(view);
  waitFor("hero_node/../" + person.name());
}

TEST_F(Guilds, RequestsWithoutTheRightChangeNothing) {
  Guild& guild = *findGuildOf(demoRole());
  // A copy of the whole guild, taken before the requests, to compare with afterwards.
  const Guild before = guild;
  OtherPlayer& stranger = join("石头");
  Role& joined = rich(newRole("阿蘅"));
  OtherPlayer& plain = join(joined);
  // Opened just long enough to let one plain member in. He and the stranger then send the same
  // requests, so membership alone must not give the right either.
  guild.approval = Guild::AT_ONCE;
  plain.send(ClientJoinApply{guild.id});
  guild.approval = Guild::BY_HAND;
  ASSERT_TRUE(guild.find(joined.id()));
  const std::size_t members = guild.members.size();
  for (OtherPlayer* player : {&stranger, &plain}) {
    player->send(ClientUpdateMemo{"抢来的帮会", 10, 1000, 2});
    player->send(ClientDeleteMember{demoRole().id()});
    player->send(ClientChangeGuildPos{player->role().id(), 4});
    player->send(ClientJoinApplyResult{1, 0});
    player->send(ClientReqChangeGuildName{"抢来的"});
    player->send(ClientReqSendEmail{"一", "二"});
    player->send(ClientJoinApplyMsgList{});
    EXPECT_TRUE(player->received.all<ServerJoinApplyMsgList>().empty());
  }
  EXPECT_EQ(guild.name + guild.notice, before.name + before.notice);
  EXPECT_EQ(guild.applicants, before.applicants);
  EXPECT_EQ(guild.members.size(), members);
  // Zero means that no letter has gone out, though both tried to send one.
  EXPECT_EQ(guild.lastLetter, 0u);
  EXPECT_EQ(guild.leader().roleId, demoRole().id());

  // The leader can't go while others stay, and bad numbers are refused.
  OtherPlayer& leader = join(demoRole());
  leader.send(ClientLeftGuild{});
  // Each of these is wrong in its own way: an approval of 7, a post of 9, a name with a space and
  // a line break, and a notice of fifty line breaks.
  leader.send(ClientUpdateMemo{"", 0, 0, 7});
  leader.send(ClientChangeGuildPos{joined.id(), 9});
  leader.send(ClientReqChangeGuildName{"汀 上\n"});
  leader.send(ClientUpdateMemo{std::string(50, '\n'), 10, 1000, 2});
  const std::size_t lines = guild.log.size();
  // A change to the same post must not add a line to the log, so the number of lines is taken just
  // before.
  leader.send(ClientChangeGuildPos{joined.id(), 0});  // which he is already
  EXPECT_EQ(guild.log.size(), lines);
  EXPECT_EQ(guild.name, before.name);
  EXPECT_TRUE(leader.received.all<ServerRepLeaveGuild>().empty());
  EXPECT_EQ(guild.approval, Guild::BY_HAND);
  EXPECT_EQ(guild.find(joined.id())->post, GuildPost::member);

  // The post is set directly. Even a deputy, who may expel others, must not remove the leader.
  guild.find(joined.id())->post = GuildPost::deputyLeader;
  plain.send(ClientDeleteMember{demoRole().id()});
  EXPECT_TRUE(guild.find(demoRole().id()));
}

TEST_F(Guilds, ListsAreSorted) {
  enterGame();
  // The arguments of member are id, post, power, level and contribution. Member 3 leads the first
  // order by his post, 4 follows with a power of 90, and 1 and 2 tie at 50.
  push(ServerGuildMember{{member(2, 0, 50, 9, 5), member(1, 0, 50, 9, 7)},
                         {member(3, 4, 10, 1, 7), member(4, 0, 90)}});
  EXPECT_EQ(order(), "3412");
  // Ties keep the lower id in front in both directions. By kind 1 the powers are 90, 50, 50, 10,
  // which gives 4123 descending but 3124 ascending, not the plain reverse 3214. Kind 2 goes by
  // contribution and kind 3 by level.
  const std::tuple<int, SortDirection, const char*> cases[] = {
      {1, SortDirection::descending, "4123"}, {1, SortDirection::ascending, "3124"},
      {2, SortDirection::descending, "1324"}, {2, SortDirection::ascending, "4213"},
      {3, SortDirection::descending, "1234"}, {3, SortDirection::ascending, "3412"},
      {9, SortDirection::ascending, "3412"}};
  for (const auto& [kind, direction, expected] : cases) {
    guildCache().sortMemberList(static_cast<GuildMemberSort>(kind), direction);
    EXPECT_EQ(order(), expected) << kind;
  }
  // Pushed as times 5, 9, 7; the newest has to come to the front.
  push(ServerSendGuildLog{{{.time = 5, .type = 7}, {.time = 9, .type = 1}, {.time = 7}}});
  EXPECT_EQ(guildCache().getGuildLogList().front().time, 9u);
}

TEST_F(GuildScreens, TheLogNamesWhoAndWhat) {
  enterGame(demoRole());
  openGuild();
  press("tab4");
  const std::uint32_t noon = 316'000'000;
  // For type 3 the first number is the new post and the second the former one: 3, 0 is a promotion
  // to deputy and 0, 3 the way back. The tags in the first name must appear as written instead of
  // being taken for markup, and the unknown type 99 must not keep the other lines from showing.
  push(ServerSendGuildLog{{{noon, 0, "<b>石头</b>", "", 0, 0},
                           {noon + 6, 3, "帮主", "阿蘅", 3, 0},
                           {noon + 5, 3, "帮主", "阿蘅", 0, 3},
                           {noon + 4, 4, "", "", 5, 0},
                           {noon + 3, 6, "新帮主", "老帮主", 0, 0},
                           {noon + 2, 5, "小满", "", 0, 0},
                           {noon + 1, 99, "无名", "", 0, 0}}});
  for (const char* line : {"<b>石头</b>创建了帮会", "阿蘅由帮众升为副帮主", "阿蘅由副帮主降为帮众",
                           "众人拾柴，帮会升到了5级", "老帮主离线7天，新帮主接任帮主", "小满离开了帮会"})
    EXPECT_TRUE(has(line)) << line;
  shoot("guild/log_kinds");
}

// The founder is deleted as a role and not expelled, so the guild has to find a successor by
// itself. The one other member follows him, and both events are written to the log.
TEST_F(Guilds, TheLogTellsOfALeaderWhoIsDeletedAndOfWhoFollows) {
  Role& founder = rich(newRole("芦花"));
  OtherPlayer& leader = join(founder);
  leader.send(ClientAddGuild{.guildName = "芦花荡"});
  enterAsMemberOf(*findGuildOf(founder));
  leader.leave();
  server().world.deleteRole(founder);
  wait();
  press("tab4");
  EXPECT_TRUE(has("芦花离开了帮会"));
  EXPECT_TRUE(has(role().name() + "由帮众升为帮主"));
}

// The expulsion comes while the member list and a menu over it are open. All of it has to close,
// and the cached guild and its members have to be emptied.
TEST_F(Guilds, ThrownOutWithTheWindowOpen) {
  enterAsMemberOf(*findGuildOf(demoRole()));
  push(ServerRepGuildPlayerPacketInfo{.obtainCount = 2});
  press("tab2");
  press("ScrollView/" + demoRole().name());
  OtherPlayer& leader = join(demoRole());
  leader.send(ClientDeleteMember{role().id()});
  wait();
  EXPECT_FALSE(has("infoPanel") || has("memberPanel") || has("menus"));
  EXPECT_TRUE(has("你被逐出了帮会"));
  EXPECT_EQ(guildCache().getGuildInfo(), nullptr);
  EXPECT_TRUE(guildCache().getMemberList().empty());
  EXPECT_EQ(guildCache().getPocketCount().taken, 2) << "of the whole day";
  // Lists that are still under way change no window.
  push(ServerGuildMember{});
  // No expectation follows these messages. They need only be handled without trouble now that
  // there is no guild and no window to fill.
  push(ServerJoinApplyMsgList{});
  push(ServerSendGuildLog{});
  push(ServerRepFeteInfo{});
  push(ServerRepGuildRedPacketMoneyInfo{4, 5});
  push(ServerReqCheckGuildNameResult{});
}

TEST_F(Guilds, WhoeverIsOutNoLongerWritesToIt) {
  enterAsMemberOf(*findGuildOf(demoRole()));
  press("back/../close");
  press("btn_voice");
  // Picks the guild's channel, which ceases to exist for the role with the expulsion. The choice
  // must fall back to the common channel, and the next line typed must really be sent there.
  press("btn_voice_2");
  EXPECT_EQ(text("voice_text"), "帮会");
  join(demoRole()).send(ClientDeleteMember{role().id()});
  wait();
  EXPECT_EQ(text("voice_text"), "综合");
  EXPECT_FALSE(has("main_voice_select_bg"));
  typeInto("import_bg/TextField_2", "有人吗");
  EXPECT_EQ(server().last<ClientSendChat>().channelId, Define::number(Define::EChannelId::ciChannelAll));
}

// A confirmation left open would ask about a guild the role no longer belongs to, so it has to
// vanish when the expulsion arrives.
TEST_F(Guilds, NoQuestionAboutAGuildOutlastsIt) {
  enterAsMemberOf(*findGuildOf(demoRole()));
  press("退出帮会");
  EXPECT_TRUE(has("确定要退出帮会吗？"));
  join(demoRole()).send(ClientDeleteMember{role().id()});
  wait();
  EXPECT_TRUE(has("你被逐出了帮会"));
  EXPECT_FALSE(has("确定要退出帮会吗？"));
}

TEST_F(Guilds, WhatAPostOffersEndsWithIt) {
  Guild& guild = *findGuildOf(demoRole());
  enterAsMemberOf(guild);
  OtherPlayer& leader = join(demoRole());
  // The one at index 5 has to be a plain member, because a deputy may expel nobody else.
  const std::string member = server().world.findRole(guild.members.at(5).roleId)->name();
  constexpr std::uint8_t PLAIN = 0, DEPUTY = 3;
  // The leader changes the post from outside, so the client learns of it while its windows are
  // open.
  const auto change = [&](std::uint8_t post) {
    leader.send(ClientChangeGuildPos{role().id(), post});
    wait();
  };
  change(DEPUTY);
  press("btn_mail");
  // The letter window belongs to the post. It has to close with the demotion, and so does the menu
  // entry opened below.
  change(PLAIN);
  EXPECT_FALSE(has("btn_send"));

  change(DEPUTY);
  press("tab2");
  press("ScrollView/" + member);
  change(PLAIN);
  EXPECT_FALSE(has("逐出帮会"));
}

// For a leader who is alone, leaving means the end of the guild. The question was put to a plain
// member, so its answer must not be used once the founder has handed over and gone; it is
// withdrawn instead.
TEST_F(Guilds, WhoeverAsksToLeaveDoesNotEndTheGuildAsItsNewLeader) {
  OtherPlayer& founder = join(rich(newRole("芦花")));
  founder.send(ClientAddGuild{.guildName = "芦花荡"});
  enterAsMemberOf(*findGuildOf(founder.role()));
  press("退出帮会");
  EXPECT_TRUE(has("确定要退出帮会吗？"));
  founder.send(ClientChangeGuildPos{role().id(), 4});
  founder.send(ClientLeftGuild{});
  wait();
  EXPECT_FALSE(has("确定要退出帮会吗？"));
}

TEST_F(Guilds, WhoeverWasThrownOutDuringALostLineFindsNoOldWindow) {
  enterAsMemberOf(*findGuildOf(demoRole()));
  server().drop();
  wait();
  // The line is down, so the client hears nothing of the expulsion. It has to notice on
  // reconnecting, close the old window and offer the founding of a guild again.
  join(demoRole()).send(ClientDeleteMember{role().id()});
  press("快速重连", 3);
  EXPECT_FALSE(has("infoPanel"));
  openGuild();
  EXPECT_TRUE(has("创建帮会"));
}

TEST_F(Guilds, ANewNameWhoseAnswerIsLostIsNotOfferedAgain) {
  enterGame(demoRole());
  openGuild();
  press("btn_changeName");
  typeInto("btn_sure/../TextField_2", "汀下会");
  // The server has carried out the renaming, but the client doesn't get the answer. A window left
  // open would invite the leader to pay a second time, so it has to close, and the new name has to
  // show.
  loseAnswerTo([&] { press("btn_sure"); });
  EXPECT_FALSE(has("btn_sure"));
  EXPECT_TRUE(has("infoPanel/汀下会"));
}

TEST_F(Guilds, AFounderWritesOnAfterALostLineAndFoundsOnlyOnce) {
  enterGame(rich(role()));
  openGuild();
  press("创建帮会");
  typeInto("bg/../TextField_1", "芦花荡");
  typeInto("bg/../TextField_2", "无风也起浪");
  // The line breaks while name and notice are typed but not sent. Both have to be in the fields
  // after reconnecting, as the notice of the founded guild proves.
  server().drop();
  wait();
  press("快速重连", 6);
  // Now the answer to the founding itself is lost. The window must recognise afterwards that the
  // guild exists and not offer the button again.
  loseAnswerTo([&] { press("bg/../btn_create"); });
  EXPECT_EQ(findGuildOf(role())->notice, "无风也起浪");
  EXPECT_FALSE(has("bg/../btn_create"));
}

TEST_F(Guilds, WhoeverLeavesOrEndsOneIsTold) {
  enterAsMemberOf(stoneGuild());
  press("退出帮会");
  press("确定");
  waitFor("你离开了白石社");

  wait(3);
  openGuild();
  press("创建帮会");
  typeInto("bg/../TextField_1", "芦花荡");
  // Gives the check of the name time to be answered before the button is pressed.
  wait();
  press("bg/../btn_create", 1);
  OtherPlayer& stone = join(rich(newRole("石头")));
  stone.send(ClientJoinApply{.guildId = findGuildOf(role())->id});
  press("解散帮会");
  press("确定");
  waitFor("芦花荡已经解散了");
  // A window in which the other chooses among the guilds must not go on offering this one.
  EXPECT_FALSE(
      std::ranges::count(stone.last<ServerGuildList>().guild_list, "芦花荡", &CommGuildBasicData::guildName));
  // The list still has other guilds. Without this, an empty list would also satisfy the check
  // before.
  EXPECT_FALSE(stone.last<ServerGuildList>().guild_list.empty());
}

TEST_F(Guilds, WhoeverIsAwayFindsTheNewsInTheMailbox) {
  // Somebody offline gets no tip, so being let in, expelled or made leader must reach him by mail.
  // The newest mail is in front, which is why each step looks at front().
  OtherPlayer& leader = join(demoRole());
  Role& stone = rich(newRole("石头"));
  OtherPlayer& applicant = join(stone);
  applicant.send(ClientJoinApply{.guildId = findGuildOf(demoRole())->id});
  applicant.leave();
  leader.send(ClientJoinApplyResult{.result = 1, .applyId = stone.id()});
  EXPECT_EQ(mailsOf(stone).front().text, "你已加入汀上会。");
  leader.send(ClientDeleteMember{stone.id()});
  EXPECT_EQ(mailsOf(stone).front().text, "你被逐出了帮会。");
  Role& founder = rich(newRole("芦花"));
  OtherPlayer& former = join(founder);
  former.send(ClientAddGuild{.guildName = "芦花荡"});
  // Membership is kept on both sides, in the guild's list and in the role's property. Setting it
  // by hand needs both, or the two would disagree.
  findGuildOf(founder)->members.push_back({.roleId = stone.id()});
  setProperty(stone, Define::PropActor::P_GUILD_ID, founder.actor.guildId);
  former.leave();
  server().world.deleteRole(founder);
  EXPECT_EQ(mailsOf(stone).front().text, "你接任了帮主。");
}

TEST_F(Guilds, WhoeverHasJoinedAnotherGuildIsNoLongerListedAsAnApplicant) {
  enterGame(demoRole());
  OtherPlayer& stone = join(rich(newRole("石头")));
  stone.send(ClientJoinApply{.guildId = findGuildOf(role())->id});
  join(rich(newRole("芦花"))).send(ClientJoinApply{.guildId = findGuildOf(role())->id});
  waitFor("石头申请加入帮会");
  // Two have applied, yet there is one mail: further applications don't add to it.
  EXPECT_EQ(std::ranges::count(mailsOf(role()), "有人申请加入帮会。", &Mail::text), 1)
      << "a tip may pass unseen";
  openGuild();
  press("tab3");
  EXPECT_TRUE(has("ScrollView/石头"));
  // The second application succeeds elsewhere, which has to take the first one back from the list
  // that the leader has open.
  stone.send(ClientJoinApply{.guildId = stoneGuild().id});
  wait(6);
  EXPECT_EQ(findGuildOf(stone.role()), &stoneGuild());
  EXPECT_FALSE(has("ScrollView/石头"));
}

TEST_F(Guilds, AFounderWhoLeftBeforeAnybodyAppliedIsNotLeftAlone) {
  enterGame(rich(role()));
  // The reference is kept across the disconnection, so the same role can enter again.
  Role& founder = role();
  PimNetEngine::send(ClientAddGuild{.guildName = "芦花荡"});
  wait();
  skipTime(20);
  findGuildOf(founder)->applicants.clear();  // as if the server had ended meanwhile
  // The limit is raised before the return, so those who apply afterwards must have a power of at
  // least 10000. Two of them come, and the founder gets a single mail about it.
  findGuildOf(founder)->fightLimit = 10000;
  server().drop();
  enterGame(founder);
  skipTime(20);
  EXPECT_EQ(findGuildOf(founder)->applicants.size(), 2u);
  for (const std::int64_t id : findGuildOf(founder)->applicants)
    EXPECT_GE(wholePowerOf(*server().world.findRole(id)), 10000) << "nobody applies where he can't join";
  EXPECT_EQ(std::ranges::count(mailsOf(founder), "有人申请加入帮会。", &Mail::text), 1);
}

TEST_F(Guilds, NobodyAppliesTwiceToAFounderWhoSoonEntersAgain) {
  enterGame(rich(role()));
  Role& founder = role();
  PimNetEngine::send(ClientAddGuild{.guildName = "芦花荡"});
  wait();
  // Leaves while the first applicants may still be on their way. Entering again must not start a
  // second round beside the first.
  server().drop();
  enterGame(founder);
  Guild& guild = *findGuildOf(founder);
  waitUntil([&] { return guild.applicants.size() == 2; });
  // One of the two is let in, then twenty seconds pass in which a repeated application would
  // arrive. A set drops duplicates, so equal sizes mean that nobody is listed twice.
  answerApplicants(server().world, guild, /*isApproved=*/true, guild.applicants.front());
  skipTime(20);
  const std::set<std::int64_t> waiting(guild.applicants.begin(), guild.applicants.end());
  EXPECT_EQ(waiting.size(), guild.applicants.size());
}

TEST_F(Guilds, WhatALeaderIsWritingOutlastsTheOthersDoings) {
  Guild& guild = *findGuildOf(demoRole());
  guild.approval = Guild::AT_ONCE;
  enterGame(demoRole());
  openGuild();
  typeInto("TextField_notice", "今晚渡口见");
  // One press raises the limit from 0 to 1000. Like the notice, it is not saved yet when the new
  // member arrives, and the refreshed count must not reset either of them.
  press("condition2/btn_add");
  OtherPlayer& stone = join(rich(newRole("石头")));
  stone.send(ClientJoinApply{.guildId = guild.id});
  wait();
  EXPECT_TRUE(has("成员：10/40"));
  press("btn_save");
  EXPECT_EQ(guild.notice, "今晚渡口见");
  EXPECT_EQ(guild.fightLimit, 1000u);

  // Somebody else's change of the same is shown.
  guild.find(stone.role().id())->post = GuildPost::deputyLeader;
  stone.send(ClientUpdateMemo{"改在桥头", 12, 3000, 2});
  wait();
  EXPECT_EQ(text("TextField_notice"), "改在桥头");
  EXPECT_TRUE(has("condition1/12级"));
  press("btn_mail");
  stone.send(ClientReqSendEmail{"聚会", "都来喝酒"});
  wait();
  EXPECT_TRUE(has("今天还能发0封帮会邮件") && has("石头给全帮发了一封邮件"));
  press("TextField2/../close");

  // So does what follows a save.
  beSlow();
  typeInto("TextField_notice", "改在桥头，带酒");
  // From here on answers are late. What is typed after the save stays in the field when they
  // arrive, while the guild holds the text as it was saved.
  tap("btn_save");
  waitUntil([this] { return !has("waiting"); });
  typeInto("TextField_notice", "改在桥头，带酒和菜");
  wait(4);
  EXPECT_EQ(guild.notice, "改在桥头，带酒");
  EXPECT_EQ(text("TextField_notice"), "改在桥头，带酒和菜");
}

TEST_F(Guilds, TheWayToTheStewardBeginsBehindTheDungeon) {
  constexpr int VILLAGE = 1, CAVERN = 1102001;
  // The leader starts inside a dungeon, from which no walk to the steward is possible. The press
  // is remembered, and the walk begins once the role is in the village; the dialog shows that it
  // got there.
  moveToScene(demoRole(), CAVERN, {5, 5}, /*dungeonId=*/2);
  enterGame(demoRole());
  wait(2);
  openGuild();
  press("btn_enter");
  EXPECT_TRUE(has("离开这里后，就去找总管"));
  moveToScene(role(), VILLAGE, {19, 16});
  waitFor("npc_dialog");
}

TEST_F(Guilds, ANoticeThatIsBeingWrittenSurvivesALostLine) {
  enterGame(demoRole());
  openGuild();
  typeInto("TextField_notice", "今晚渡口见");
  server().drop();
  wait();
  press("快速重连", 6);
  // The notice was not sent before the break. It has to be in the field still, and saving has to
  // work over the new connection.
  press("btn_save");
  EXPECT_EQ(findGuildOf(role())->notice, "今晚渡口见");
}

TEST_F(Guilds, WhoAppliedDuringALostLineIsListedAfterwards) {
  enterGame(demoRole());
  openGuild();
  press("tab3");
  server().drop();
  wait();
  // The message about this applicant can't reach the leader. The open tab has to ask for its list
  // again after reconnecting, without being pressed.
  join(rich(newRole("石头"))).send(ClientJoinApply{.guildId = findGuildOf(role())->id});
  press("快速重连", 6);
  EXPECT_TRUE(has("applyPanel/石头"));
}

TEST_F(Guilds, WhoLosesHisPostDuringALostLineIsRefusedNothingAfterwards) {
  enterGame(demoRole());
  openGuild();
  press("tab3");
  server().drop();
  wait();
  Guild& guild = *findGuildOf(role());
  // Leader and last member trade posts while the line is down. The record is then cleared, so that
  // the count below covers only what the client sends on its return: a request for the applicants
  // would be refused.
  std::swap(guild.find(role().id())->post, guild.members.back().post);
  server().received.clear();
  press("快速重连", 6);
  EXPECT_EQ(sent<ClientJoinApplyMsgList>(), 0u);
  EXPECT_FALSE(has("tab3"));
}

TEST_F(Guilds, AFounderDoesNotWriteOverTheNewGuildWithTheDataOfTheFormerOne) {
  enterGame(rich(role()));
  const auto found = [](const char* name, const char* notice) {
    PimNetEngine::send(ClientAddGuild{.guildName = name, .guildNotice = notice});
  };
  const auto offersSomething = [this] {
    return has("btn_save") || has("btn_exit") || has("btn_dissolve") || has("btn_mail") ||
           has("condition1/btn_add");
  };
  for (const char* guild : {"芦花荡", "竹影社"}) {
    // The answers have to be late, since the test looks at the window between its opening and the
    // arrival of the guild's data.
    beSlow();
    found(guild, guild);
    waitFor("infoPanel");
    EXPECT_FALSE(offersSomething());
    // In the second round the panel still shows the former guild. That is why nothing may be
    // edited or saved yet: it would write the old data over the new guild.
    EXPECT_EQ(has("infoPanel/芦花荡"), std::string_view(guild) == "竹影社");
    // There is no field to write into at this moment, so the attempt has to throw.
    EXPECT_ANY_THROW(typeInto("TextField_notice", "抢先写的"));
    wait(4);
    press("btn_save", 4);
    EXPECT_EQ(findGuildOf(role())->notice, guild);
    // Ends the guild, so that the next round can found another with the first one's data still in
    // the client.
    press("解散帮会");
    press("确定", 4);
  }
}

TEST_F(Guilds, ANameIsJudgedByItsOwnAnswer) {
  enterGame(rich(role()));
  openGuild();
  press("创建帮会");
  beSlow();
  typeInto("bg/../TextField_1", "白石社");
  // The second name is typed before the answer to the first can be there, which takes 1.2 seconds.
  // The late refusal of 白石社 must not be taken for a verdict on 芦花荡.
  wait(0.5);
  typeInto("bg/../TextField_1", "芦花荡");
  wait(4);
  EXPECT_TRUE(has("okState"));
}

TEST_F(Guilds, AnInvitationReachesThosePresentAndAwayButNobodyWhoHasBlockedTheInviter) {
  enterGame(demoRole());
  // Takes the way of the player menu, with the guest's card in the event. One who is present gets
  // a tip, one who is away a mail.
  const auto invite = [this](Role& guest) {
    EventDispatcher::dispatchEvent(EventType::MANU_ITEM_TIP,
                                   {MenuTipType::GUILD_INVITE, playerCardOf(guest)});
    wait();
  };
  OtherPlayer& stone = join("石头");
  invite(stone.role());
  EXPECT_EQ(stone.last<ServerSendTipMsg>().tipMsg, "汀上会邀请你入帮");
  Role& away = newRole("远客");
  invite(away);
  EXPECT_EQ(mailsOf(away).front().text, "汀上会邀请你入帮。");

  stone.send(ClientAddBlack{.actorId = role().id()});
  invite(stone.role());
  EXPECT_TRUE(has("对方不想被打扰"));
  // The earlier invitation was his last tip until the blocking brought another. If this one had
  // gone through, the invitation would be the last again.
  EXPECT_NE(stone.last<ServerSendTipMsg>().tipMsg, "汀上会邀请你入帮");
}

TEST_F(GuildScreens, TheBossesHaveRowsOnceSomebodyTellsOfThem) {
  enterGame(demoRole());
  // The window is made by hand and shows no rows until showBosses gives it some. The reward can be
  // taken only in the second row, whose boss is beaten.
  const auto window = pv::make<GuildBoss>();
  window->showView({.isAddAlertBg = true});
  wait();
  shoot("guild/bosses_empty");
  window->showBosses({{.monsterId = 401020009}, {.monsterId = 401030012, .isBeaten = true}});
  wait();
  EXPECT_FALSE(find<pv::Widget>("btn_get[1]")->isEnabled());
  EXPECT_TRUE(find<pv::Widget>("btn_get[2]")->isEnabled());
  shoot("guild/bosses");
  press("back/close");
  EXPECT_FALSE(window->isShow());
}

TEST_F(Guilds, ItsLinesReachItsPageOfTheChatWindows) {
  enterGame(demoRole());
  EventDispatcher::dispatchEvent(EventType::OPEN_CHAT_VIEW, {.viewType = ChatConfig::unionChatView});
  wait(1);
  Role& deputy = *server().world.findRole(findGuildOf(role())->members.at(1).roleId);
  // The same person speaks on two channels, so only the channel can decide which line reaches the
  // guild's page.
  say(deputy, {.channelId = Define::number(Define::EChannelId::ciChannelGuild), .mjsonData = "今晚渡口见"});
  say(deputy, {.channelId = Define::number(Define::EChannelId::ciChannelWorld), .mjsonData = "收芦苇"});
  wait(1);
  EXPECT_TRUE(has("chat_window/今晚渡口见"));
  EXPECT_FALSE(has("chat_window/收芦苇"));
  // A new name is announced as a line of the guild's chat, so it must appear on the page that is
  // open.
  GuildController::get().guildChangeName("汀下会");
  wait(1);
  EXPECT_TRUE(has("chat_window/汀下会"));
}

TEST_F(Guilds, APrivateTalkWithAMemberHasTheRightFace) {
  Guild& guild = *findGuildOf(demoRole());
  guild.approval = Guild::AT_ONCE;
  enterGame(demoRole());
  EventDispatcher::dispatchEvent(EventType::OPEN_CHAT_VIEW, {.viewType = ChatConfig::unionChatView});
  wait(1);
  Role& reed = rich(newRole("阿蘅"));
  // Set before the application, so that the member list carries it. The private talk must then
  // take it from there and not from a default.
  reed.actor.sex = Define::number(Define::ESexType::enSexGirl);
  join(reed).send(ClientJoinApply{.guildId = guild.id});
  wait(1);
  // It takes two presses on the member before the entry for a private talk is there.
  for (int times = 0; times < 2; ++times) press("members/阿蘅");
  press("私聊");
  EXPECT_EQ(ChatUtil::getTarget().miniPlayer->sex, reed.actor.sex);
}

TEST_F(Guilds, AMenuActsOnTheMemberThatWasTapped) {
  enterGame(demoRole());
  openGuild();
  press("tab2");
  // A copy, because the list is replaced while the menu is open. The expulsion must go to the
  // person who was tapped, even though the new list no longer has him.
  const GuildMember chosen = findGuildOf(role())->members.at(5);
  press("ScrollView/" + server().world.findRole(chosen.roleId)->name());
  push(ServerGuildMember{{member(1, 0, 5)}, {}});
  press("逐出帮会");
  EXPECT_EQ(server().last<ClientDeleteMember>().removeId, chosen.roleId);

  push(ServerGuildMember{{member(77, 3, 5), member(78, 0, 5)}, {member(80, 0, 3)}});
  // Member 80 comes without a time of last presence, so the absence is as long as it gets. Its
  // text must still end inside the row.
  const pv::Rect row = find("ScrollView/80/..")->screenRect(),
                 absence = find("80/../txt_state")->screenRect();
  EXPECT_LT(absence.x + absence.width, row.x + row.width) << "years";
  // Pressing the arrow sorts the list anew. The tap afterwards has to find 78 where the row is
  // now.
  press("arrow_power");
  press("ScrollView/78");
  EXPECT_TRUE(has("升为副帮主"));
  press("查看信息");

  // The list changes while the finger is down.
  const pv::Point finger = find("ScrollView/78")->convertToWorldSpace({5, 5});
  pv::TouchDispatch::down(0, finger);
  // The newcomer 79 has more power and takes the place of 78. Lifting the finger must open no
  // menu, as it would be that of somebody who wasn't meant.
  push(ServerGuildMember{{member(77, 3, 5), member(79, 0, 5), member(78, 0, 4)}, {}});
  pv::TouchDispatch::up(0, finger);
  wait();
  EXPECT_FALSE(has("menus"));

  // Or while it is on its way.
  push(ServerGuildMember{{member(77, 3, 5), member(78, 0, 5), member(79, 0, 4)}, {}});
  // The first tap follows right after the rows have moved and is ignored. The second comes a
  // moment later at the same place and opens the menu.
  for (const bool opens : {false, true}) {
    tap(finger);
    wait();
    EXPECT_EQ(has("menus"), opens);
  }
}

TEST_F(Guilds, AnApplicantWhoGrowsStrongerStaysUnderTheFinger) {
  enterGame(demoRole());
  openGuild();
  press("tab3");
  const auto list = [](std::uint32_t power) {
    return ServerJoinApplyMsgList{{{.actorId = 77, .name = "石头", .level = 9, .fight = power}}};
  };
  // The second list differs from this one only in the power, 501 instead of 500. The same person
  // is still under the finger, so here the tap counts, unlike one on a row that has changed its
  // owner.
  push(list(500));
  wait(1);
  const pv::Point finger = middleOf("ScrollView/石头");
  pv::TouchDispatch::down(0, finger);
  push(list(501));
  pv::TouchDispatch::up(0, finger);
  wait();
  EXPECT_TRUE(has("menus2"));
}

TEST_F(GuildScreens, RedPacketsAreTakenGrabbedAndSent) {
  enterGame(demoRole());
  // The server stays silent, so the window stands without data. A press in that state must send
  // nothing.
  server().ignore<ClientReqGuildPacketInfo>();
  openDimmedView(UIMap::GUILD_RED_POCKET_VIEW);
  wait(1);
  press("row_1/img_pocket");
  EXPECT_EQ(sent<ClientReqGetGuildPacket>(), 0u);
  // The list is pushed with one packet to be had, one already taken, one with nothing left, one of
  // the unknown type 99 and two more of type 1. The last three must not disturb the rows of the
  // others.
  push(ServerRepGuildPacketInfo{
      {{1, false, 10, 6000, 10}, {2, true, 3, 15000, 8}, {3, false, 0, 60, 5}, {99}, {1}, {1}}});
  wait();
  shoot("guild/packets");
  press("row_2/img_pocket");
  EXPECT_EQ(sent<ClientReqGetGuildPacket>(), 0u);
  press("row_1/img_pocket");
  EXPECT_EQ(server().last<ClientReqGetGuildPacket>().packetTy, 1);
  wait(0.6);
  EXPECT_TRUE(has("img_open") && !has("img_close"));
  shoot("guild/packet_open");
  wait(1.5);
  EXPECT_FALSE(has("img_open"));

  press("tab2");
  shoot("guild/send");
  press("panel_item[1]");
  EXPECT_TRUE(has("红芍药"));
  tap(pv::Point{20, 20});
  wait();
  press("tab3");
  wait(4);
  shoot("guild/grab");
  // A grabbed packet moves down, so row_1 holds a new one each time. Three of the day's five are
  // used up, which leaves 2/5.
  for (int times = 0; times < 3; ++times) {  // those that can still be grabbed come first
    press("row_1/btn_get");
    wait(2.5);
  }
  EXPECT_TRUE(has("今天还能抢：2/5"));
  shoot("guild/grabbed");
  press("row_3/btn_get");  // already taken
  EXPECT_EQ(sent<ClientReqGetGuildPlayerPacket>(), 3u);

  // Five entries in the log are the day's full number. The client then refuses by itself, and the
  // count of requests stays at 3.
  push(ServerRepGuildPlayerPacketInfo{{{.sid = 9, .type = 200, .name = "谁"}},
                                      std::vector<CommGuildPlayerPacketLog>(5)});
  press("row_1/btn_get");
  EXPECT_TRUE(has("今天抢的红包够多了，明天再来"));
  EXPECT_EQ(sent<ClientReqGetGuildPlayerPacket>(), 3u);
}

TEST_F(Guilds, TheSamplePeopleTakeHalfOfAPlayersRedPacket) {
  enterGame(demoRole());
  // Lets the sample people grab as time passes. Four minutes go by in steps of 30 seconds; then
  // five of the ten shares are gone, and the rest are left for players.
  startGrabbing(server());
  openDimmedView(UIMap::GUILD_RED_POCKET_VIEW);
  wait(1);
  press("tab2");
  press("同乐红包/../btn_send");
  press("tab3");
  EXPECT_FALSE(has("5/10"));
  for (int times = 0; times < 8; ++times) skipTime(30);
  wait(1);
  EXPECT_TRUE(has("5/10"));
}

TEST_F(Guilds, APacketHoldsWhatTheGuildHadAtSixOClock) {
  enterGame(demoRole());
  openDimmedView(UIMap::GUILD_RED_POCKET_VIEW);
  wait(1);
  const auto packet = [this] { return text("row_1/txt_count") + " " + text("row_1/txt_num"); };
  EXPECT_EQ(packet(), "6000 10/10");
  // The higher level must not change the packet of the current day: it still holds 6000, and only
  // the number of shares falls to 9.
  findGuildOf(role())->level = 4;
  press("row_1/img_pocket", 3);
  EXPECT_EQ(packet(), "6000 9/10");
  // Thirty hours after midnight is six o'clock the next morning. From then on the packet holds
  // 8000, according to the new level.
  skipTime(static_cast<double>(midnight() + 30 * 3600 - pv::Clock::now()));
  wait(2);
  EXPECT_EQ(packet(), "8000 10/10") << "the window is still open";
}

TEST_F(Guilds, AShareThatAFullPurseRefusesCanBeTakenLater) {
  OtherPlayer& leader = join(demoRole());
  const std::uint32_t coin = leader.role().actor.coin;
  // The purse is at the largest number it can hold, so any share would overflow it. The refused
  // request must not use up the day's share, which the second request then gets.
  setProperty(leader.role(), Define::PropActor::P_COIN, UINT32_MAX);
  leader.send(ClientReqGetGuildPacket{1});
  setProperty(leader.role(), Define::PropActor::P_COIN, coin);
  leader.send(ClientReqGetGuildPacket{1});
  EXPECT_GT(leader.role().actor.coin, coin);
}

TEST_F(Guilds, WhoeverPlaysAloneCanOpenEveryChestOfTheRites) {
  OtherPlayer& stone = join(rich(newRole("石头")));
  stoneGuild().approval = Guild::AT_ONCE;
  stone.send(ClientJoinApply{.guildId = stoneGuild().id});
  give(stone.role(), {coins(15000), ingots(90)});
  constexpr int WINE = 2, PEACHES = 3, POTION = 30000301, LARGEST = 28161;
  const auto offer = [&](std::uint8_t what, std::uint8_t chest) {
    // Three rites are what one day allows. Three of wine are enough for chest 2 and, on the next
    // day, three of peaches for chest 3, without anybody else's help.
    for (int times = 0; times < 3; ++times) stone.send(ClientReqFete{what});
    stone.send(ClientReqOpenFeteBox{chest});
  };
  offer(WINE, 2);
  EXPECT_EQ(bagOf(stone.role()).count(POTION), 2);
  skipTime(24 * 3600);
  offer(PEACHES, 3);
  EXPECT_EQ(bagOf(stone.role()).count(LARGEST), 1);
}

TEST_F(Guilds, ItsDaysBeginByThePlayersClock) {
  OtherPlayer& leader = join(demoRole());
  const std::int64_t tomorrow = midnight() + 24 * 3600;
  const auto waitTill = [&](double hour) {
    // The hours count from tomorrow's midnight, and the step is measured from the present clock.
    // They must therefore be called in rising order.
    skipTime(static_cast<double>(tomorrow - pv::Clock::now()) + hour * 3600);
  };
  const auto letters = [&] { return leader.received.all<ServerRepSendEmail>().size(); };
  const auto shares = [&] { return leader.received.all<ServerRepGuildRedPacketMoneyInfo>().size(); };
  // 23.0 and 23.9 fall on the same day, so the second letter is refused; 24.1 is past midnight and
  // allows another. That makes two.
  for (const double hour : {23.0, 23.9, 24.1}) {
    waitTill(hour);
    leader.send(ClientReqSendEmail{"聚会", "都来喝酒"});
  }
  EXPECT_EQ(letters(), 2u);
  // For packets the day changes at six: 29.9 is 5:54 in the morning and 30.1 is 6:06, so both
  // requests succeed.
  for (const double hour : {29.9, 30.1}) {
    waitTill(hour);
    leader.send(ClientReqGetGuildPacket{1});
  }
  EXPECT_EQ(shares(), 2u);
  // Setting the clock back must not make a share that was already had available again.
  pv::Clock::setByHand("2020-01-02 12:00:00", "UTC");
  leader.send(ClientReqGetGuildPacket{1});
  EXPECT_EQ(shares(), 2u) << "it was had already";
}

TEST_F(Guilds, ANewDaysLetterReachesAWindowThatIsOpenAtMidnight) {
  enterGame(demoRole());
  openGuild();
  press("btn_mail");
  typeInto("TextField", "聚会");
  typeInto("TextField2", "都来喝酒");
  press("btn_send");
  press("btn_mail");
  EXPECT_TRUE(has("今天还能发0封帮会邮件"));
  // A whole day passes midnight once. The count in the open window has to go from 0 to 1 without
  // being opened anew.
  skipTime(24 * 3600);
  wait();
  EXPECT_TRUE(has("今天还能发1封帮会邮件"));
}

TEST_F(Guilds, WhoeverIsLetInFindsWhatTheOpenWindowsHoldForMembers) {
  enterGame();
  // Both windows are opened before the role belongs to a guild, when they have nothing for it.
  // Once it is let in they must fetch their contents themselves, so that rites and packets can be
  // used at once.
  openDimmedView(UIMap::GUILD_FATE_VIEW);
  openDimmedView(UIMap::GUILD_RED_POCKET_VIEW);
  GuildController::get().applyJoinGuild(findGuildOf(demoRole())->id);
  wait(6);
  ASSERT_TRUE(findGuildOf(role()));
  EXPECT_TRUE(has("今日祭祀：3/3"));
  press("满堂红包/../img_pocket", 3);
  EXPECT_EQ(server().last<ClientReqGetGuildPacket>().packetTy, 4);
}

TEST_F(GuildScreens, RitesFillTheBarAndOpenTheBoxes) {
  enterGame(demoRole());
  // Without an answer the window has to show its zeros. The reply to the first rite then brings
  // the true state, which is why the bar goes straight to 70 and two of three rites are left.
  server().ignore<ClientReqFeteInfo>();
  openDimmedView(UIMap::GUILD_FATE_VIEW);
  wait(1);
  EXPECT_TRUE(has("0/150") && has("今日祭祀：0/3"));
  const std::int64_t before = guildCache().getContribution(), coinsBefore = role().actor.coin;
  press("fete2/btn_fete");
  EXPECT_TRUE(has("70/150") && has("今日祭祀：2/3"));
  EXPECT_EQ(guildCache().getContribution(), before + 30);
  EXPECT_EQ(role().actor.coin, coinsBefore - GuildConfig::rules().fete.feteType[1].consumes[0].count);
  press("reward2/img_icon");
  EXPECT_TRUE(has("香火还不够"));
  // Taken after the rite has been paid for. The second press on the same box must add nothing, so
  // the gain is 2000 and not 4000.
  const std::uint32_t coin = role().actor.coin;
  press("reward1/img_icon");
  EXPECT_TRUE(has("获得银币×2000"));
  press("reward1/img_icon");
  EXPECT_TRUE(has("今天已经领过了"));
  EXPECT_EQ(role().actor.coin, coin + 2000);
  // Two rites are left, so the third press has no effect: 70 plus twice 10 makes 90.
  press("fete1/btn_fete");
  press("fete1/btn_fete");
  press("fete1/btn_fete");
  EXPECT_TRUE(has("90/150") && has("今日祭祀：0/3"));
  wait(4);
  shoot("guild/fete");
}
