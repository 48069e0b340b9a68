/*
 * Tests the game server from both of its sides. In play, the app or other players send requests,
 * rules that a test puts in place answer or refuse them, and the test reads what each player
 * received. For saves, a test lets one server write world.json or writes an edited text there
 * itself, then starts another server on it and looks at what has survived. The servers of a test
 * share the clock and the folder of files, so the order of saving, editing and starting decides
 * what is checked.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <regex>

#include "Demo.h"
#include "GameTest.h"
#include "Rules.h"
#include "app/export/PimNetEngine.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Clock.h"
#include "engine/files/EngineUtil.h"
#include "rules/Equipment.h"
#include "rules/Knights.h"
#include "rules/Skills.h"
#include "rules/scene/People.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/equip.h"
#include "schema/binary/login.h"
#include "schema/remote/bag.h"
#include "schema/remote/command.h"
#include "schema/remote/test.h"

using namespace standin;
using Proto::Game::IBagProxy;
using Proto::Game::ITestProxy;
using pv::Json;
using testing::ElementsAre;

namespace {

// A state that only these tests know, kept once by each role that uses it and once by the world.
// Its fields cover what is hard to save: keys that are enums, nested lists, 64-bit numbers and a
// record of the schema. The names of its fields appear in the save, where later tests look for
// them.
struct Diary {
  struct Page {
    bool read = false;
    double weight = 0;
    SAVED(Page, read, weight);
  };
  std::map<EBagType, std::vector<Page>> pages;
  std::set<std::uint64_t> readers;
  IBagProxy::openCopyBox::Results box;
  SAVED(Diary, pages, readers, box);
};

struct Server : GameTest {
  /// The code with which the server refuses; 0 if it does not.
  template <class Operation>
  int refusalOf(OtherPlayer& player, const Operation& arguments) {
    // Only a `Refusal` is turned into a number. Any other exception passes through and fails the
    // test.
    try {
      player.call(arguments);
      return 0;
    } catch (const Refusal& refusal) {
      return refusal.code;
    }
  }
};

// Every server made with these options uses the same file, so a second one goes on where the first
// one stopped.
const GameServer::Options SAVING{.inMemory = true, .saveFile = "world.json"};

}  // namespace

TEST_F(Server, ThePreparedRoleEntersTheGame) {
  raiseToLevel(role(), 12);
  give(role(), {ingots(70)});
  enterGame();
  EXPECT_EQ(Cache::playerCache().getLevel(), 12);
  EXPECT_EQ(Cache::playerCache().getMoney().diamond, 70);
  EXPECT_FALSE(has("loginBtn"));

  Role& first = role();
  enterGame(demoRole());
  EXPECT_EQ(Cache::playerCache().getLevel(), 40);
  EXPECT_FALSE(first.isOnline());
}

TEST_F(Server, PushesAtEntryKeepTheirOrderWhoeverAddsThem) {
  // Registered in the wrong order on purpose, mail before actor: the stage has to decide, not the
  // order of the calls.
  server().onEntry(Entry::mail, [](Role& role) { role.tip("mail"); });
  server().onEntry(Entry::actor, [](Role& role) { role.send(ServerChangeShowName{}); });
  std::vector<std::string> names;
  for (const auto& message : join("石头").received) names.push_back((*message).type().name);
  // A name that is missing gets the position past the end. For the last two names that would still
  // look sorted, so their presence is checked separately.
  EXPECT_THAT(names, testing::IsSupersetOf({"ServerInitBagItem", "ServerSendTipMsg"}));
  const auto at = [&](const char* name) { return std::ranges::find(names, name) - names.begin(); };
  EXPECT_TRUE(std::ranges::is_sorted(std::vector{at("ServerReqEnterGame"), at("ServerCreateMainActor"),
                                                 at("ServerChangeShowName"), at("ServerActorEnterScene"),
                                                 at("ServerInitBagItem"), at("ServerSendTipMsg")}));
}

TEST_F(Server, ARuleAnswersOrRefuses) {
  // Shows both ways to refuse: `require` sends back the given reply, while `take` ends the rule
  // with a tip when the coins are short. Either way the lines after it do not run, so a refusal
  // costs nothing.
  server().replace([](Role& role, const ClientReqRelive& ask) {
    require(ask.type > 0, ServerRetRelive{.result = 9});
    take(role, {coins(10)});
    return ServerRetRelive{.result = 1};
  });
  OtherPlayer& player = join("石头");
  player.send(ClientReqRelive{.type = 2});
  EXPECT_EQ(player.last<ServerSendTipMsg>().tipMsg, "银币不足");
  give(player.role(), {coins(20)});
  player.send(ClientReqRelive{.type = 0});
  player.send(ClientReqRelive{.type = 2});
  EXPECT_THAT(player.received.all<ServerRetRelive>(), ElementsAre(ServerRetRelive{9}, ServerRetRelive{1}));

  // A failed login also ends the play of the role that was online. The last request is therefore
  // refused, and the coins stay at 20 - 10 = 10.
  player.send(ClientLoginAuth{.accountName = player.role().account, .accountPwd = "wrong"});
  player.send(ClientReqEnterGame{.actorId = player.role().id()});
  player.send(ClientReqRelive{.type = 2});
  EXPECT_EQ(player.last<ServerSendTipMsg>().tipMsg, "请先进入游戏");
  EXPECT_EQ(player.role().actor.coin, 10U);
}

TEST_F(Server, EqualRefusalsThatComeTogetherAreToldOnce) {
  server().replace([](Role&, const ClientReqRelive& ask) { refuse(ask.type == 1 ? "甲" : "乙"); });
  OtherPlayer& player = join("石头");
  player.received.clear();
  const auto ask = [&](std::initializer_list<int> types) {
    for (const int type : types) player.send(ClientReqRelive{.type = static_cast<std::uint8_t>(type)});
    std::string told;
    for (const auto& tip : player.received.all<ServerSendTipMsg>()) told += tip.tipMsg;
    return told;
  };
  // Only neighbours in the row are merged, so the last 甲 is told again after 乙. The list is not
  // cleared between the calls, which is why the second result repeats the first three.
  EXPECT_EQ(ask({1, 1, 2, 2, 1}), "甲乙甲");
  wait();
  EXPECT_EQ(ask({1}), "甲乙甲甲");
}

TEST_F(Server, NobodyPlaysOrDeletesTheRoleOfAnother) {
  OtherPlayer& thief = join("石头");
  thief.send(ClientReqEnterGame{.actorId = demoRole().id()});
  thief.send(ClientDeleteActor{.actorId = demoRole().id()});
  EXPECT_NE(thief.last<ServerDeleteActor>().result, 0);
  EXPECT_FALSE(demoRole().isOnline());
}

TEST_F(Server, RemoteCallsAreAnsweredOrRefused) {
  const Proto::Public::SErrorMsg notice{.code = 1, .message = "opened"};
  server().replace([&](Role& role, const IBagProxy::openCopyBox& call) -> IBagProxy::openCopyBox::Results {
    require(call.open, "not yet", 38072);
    // An exception that is no refusal reaches the player as a general server error, and its text
    // goes to the log.
    if (call.uid.empty()) throw pv::Error("a bug");
    role.push(Proto::Command::EPublicCommand::ECmdPublicErrorMsg, notice);
    return {.outOpenDict = {{1, 2}}};
  });
  server().replace([](Role&, const ITestProxy::test&) {});
  OtherPlayer& player = join("石头");
  EXPECT_EQ(player.call(IBagProxy::openCopyBox{.uid = "box"}).outOpenDict.at(1), 2);
  EXPECT_EQ(player.last<Proto::Public::SErrorMsg>(), notice);
  EXPECT_EQ(refusalOf(player, IBagProxy::openCopyBox{.open = false}), 38072);
  EXPECT_EQ(refusalOf(player, IBagProxy::openCopyBox{}), Refusal::SERVER_ERROR);
  expectedErrors = {"game server: a bug"};
  EXPECT_EQ(refusalOf(player, IBagProxy::broadcastOpenHappyBagItem{}), Refusal::UNKNOWN_OPERATION);
  // The same call is refused to a new role and granted to the demo role, which is a tester.
  EXPECT_EQ(refusalOf(player, ITestProxy::test{}), Refusal::NO_TESTER);
  EXPECT_EQ(refusalOf(join(demoRole()), ITestProxy::test{}), 0);

  // The operation exists, but the call brings no arguments that could be read. The next one has a
  // number that belongs to no operation.
  player.send(ClientRemoteCall{.callId = 99, .operation = IBagProxy::openCopyBox::OPERATION.number});
  EXPECT_EQ(player.last<ServerRemoteRefusal>().code, Refusal::BAD_ARGUMENTS);
  player.send(ClientRemoteCall{.callId = 100, .operation = 1 << 20});
  EXPECT_EQ(player.last<ServerRemoteRefusal>().code, Refusal::UNKNOWN_OPERATION);
}

TEST_F(Server, NeighboursAreThoseOnlineInTheSameCopyOfTheScene) {
  server().replace([](Role& role, const ClientStartMeditation&) {
    role.sendToNeighbours(ServerChangeShowName{role.name()});
  });
  enterGame();
  OtherPlayer& near = join("近");
  OtherPlayer& far = join("远");
  OtherPlayer& apart = join("独");
  // One differs by scene, the other only by the copy of the scene. Either is enough to be no
  // neighbour.
  far.role().place.sceneId = 2000;
  apart.role().instance = 1;
  PimNetEngine::sendProto(ClientStartMeditation{});
  settle();
  EXPECT_EQ(near.last<ServerChangeShowName>().name, role().name());
  EXPECT_THAT(role().neighbours(), ElementsAre(&near.role()));

  server().drop();
  EXPECT_THAT(near.role().neighbours(), ElementsAre());
}

TEST_F(Server, TimersFollowTheClockAndEndWithTheirRole) {
  OtherPlayer& player = join("石头");
  std::string told;
  // The listener still sees the 7, so it runs before the session is cleared. At the end of the
  // test the session is back to 0.
  server().listen([&](Role& role, const RoleLeft&) { told += "left" + std::to_string(role.session<int>()); });
  player.role().session<int>() = 7;
  player.role().every(1, [&](Role&) { told += "tick "; });
  server().after(3600, [&] { told += "hour "; });
  server().cancel(server().after(1, [&] { told += "cancelled "; }));
  start();
  start();
  run(2);
  EXPECT_EQ(told, "tick tick ");
  const int day = today();
  // A jump of a day makes the repeated timer fire once, not 86,400 times, and the timer of an hour
  // once. After `leave()` two more seconds bring no tick, since the timer belonged to the role.
  skipTime(24 * 3600);
  player.leave();
  run(2);
  EXPECT_EQ(told, "tick tick tick hour left7");
  EXPECT_EQ(today(), day + 1);
  EXPECT_EQ(player.role().session<int>(), 0);
}

TEST(Dice, CoverTheirRangeAndObeyTheTest) {
  Dice dice(1);
  std::set<int> seen;
  for (int i = 0; i < 100; ++i) seen.insert(dice.between(-1, 1));
  EXPECT_THAT(seen, ElementsAre(-1, 0, 1));
  dice.alwaysLow();
  // Even the lowest throw must not let a chance of 0 succeed, nor the highest one let a chance of
  // 100 fail.
  EXPECT_TRUE(dice.percent(0.1) && !dice.percent(0));
  dice.alwaysHigh();
  EXPECT_TRUE(dice.percent(100) && !dice.percent(99.9));
  // This range is 4,294,967,295 wide, which an int cannot hold.
  EXPECT_EQ(dice.between(INT32_MIN, INT32_MAX), INT32_MAX);
}

TEST_F(Server, TheWorldOutlastsARestartAndAKill) {
  std::string before;
  std::int64_t lastId = 0;
  {
    // This server is never shut down but just destroyed at the end of the block, which stands for
    // the kill. What the second one finds was written by the regular save.
    GameServer first(SAVING);
    first.accounts.logIn("lu", "secret");
    Role& role = *first.world.createRole({.account = "lu", .name = "卢\"生"});
    // The amount is above the largest signed 32-bit number, and the quote in the name above has to
    // be escaped in the file.
    give(role, {item(20049, 3), coins(4'000'000'000)});
    role.state<Diary>() = {
        .pages = {{EBagType::ipFish, {{true, 0.1}}}}, .readers = {UINT64_MAX}, .box = {{{1, -2}}}};
    first.world.state<Diary>().readers = {5};
    lastId = first.world.newId();
    run(GameServer::SAVE_INTERVAL);
    before = first.world.save().print();
  }
  EXPECT_THAT(EngineUtil::read(EngineUtil::writablePath("accounts.json")),
              testing::AllOf(testing::HasSubstr("lu"), testing::Not(testing::HasSubstr("secret"))));
  // What a kill in the middle of writing leaves behind. It must be ignored in favour of the
  // complete file.
  EngineUtil::write("world.json.new", "{\"half");

  GameServer second(SAVING);
  // Compared inside `EXPECT_TRUE`, so that a failure does not print two whole worlds.
  EXPECT_TRUE(second.world.save().print() == before);
  Role& role = *second.world.rolesOf("lu").at(0);
  EXPECT_EQ(bagOf(role).count(20049), 3);
  EXPECT_EQ(role.state<Diary>().pages.at(EBagType::ipFish).at(0).weight, 0.1);
  EXPECT_EQ(role.state<Diary>().box.outOpenDict.at(1), -2);
  EXPECT_THAT(second.world.state<Diary>().readers, ElementsAre(5U));
  EXPECT_GT(second.world.newId(), lastId);
  EXPECT_EQ(second.accounts.logIn("lu", "guess"), Accounts::Answer::wrong);
  EXPECT_EQ(second.accounts.logIn("lu", "secret"), Accounts::Answer::right);
  EXPECT_NE(Password::of("secret").hash, Password::of("secret").hash) << "each has its own salt";
}

TEST_F(Server, TheOwnersOfAnOlderWorldFindTheirRoles) {
  for (const char* account : {"lu", "ma"}) server().world.createRole({.account = account, .name = account});
  // Whoever played had the same password in the world's file. Only those who registered had one of their own.
  const auto named = [](const char* name, const Json& account) {
    // A saved map with text keys is a list of pairs here, so this gives [[name, account]].
    return Json().add(Json().add(name).add(account));
  };
  const Json common = saved::write(Password::of("246810")), own = saved::write(Password::of("secret"));
  EngineUtil::write("world.json", server().world.save().set("accounts", named("lu", common)).print());
  EngineUtil::write(
      "accounts.json",
      Json().set("byName", named("ma", Json().set("password", own).set("phone", "13800000000"))).print());

  GameServer next(SAVING);
  Accounts& accounts = next.accounts;
  EXPECT_EQ(next.world.rolesOf("lu").size(), 1U);
  EXPECT_FALSE(accounts.add("lu")) << "nobody else can register the name";
  // The common password does not count for the old owner. The first one he types becomes his, and
  // from then on the common one is wrong.
  EXPECT_EQ(accounts.logIn("lu", "typed next"), Accounts::Answer::right);
  EXPECT_EQ(accounts.logIn("lu", "246810"), Accounts::Answer::wrong);
  EXPECT_EQ(accounts.logIn("ma", "246810"), Accounts::Answer::wrong);
  EXPECT_EQ(accounts.logIn("ma", "secret"), Accounts::Answer::right);
  EXPECT_FALSE(accounts.hasPhone("ma")) << "its code was that of everybody";
}

/// Or whoever takes off such a piece would lose more than he ever had from it.
TEST_F(Server, APieceWornInAnOlderWorldGrantsWhatItDoesToday) {
  constexpr int SWORD = 21102, RATES = 650;
  using enum Define::PropertyIndex;
  raiseToLevel(role(), 45);
  const std::int64_t bare = role().actor.fightValue, parries = role().actor.resistRate;
  give(role(), {item(SWORD)});
  // The piece just given is the last stack of the bag.
  wear(role(), bagOf(role()).stacks.back().baseData.guid);
  const std::int64_t armed = role().actor.fightValue;

  // It had neither rate then, and nobody noted what it granted.
  addAttributes(
      role(),
      {{number(P_HITRATE), -RATES}, {number(P_RESISTRATE), -RATES}, {number(P_FIGHT_VALUE), -2 * RATES}});
  // Cuts out the whole "granted" entry and puts back only the key that follows it. The class
  // without small letters keeps the match from running into another entry.
  const std::regex granted(R"("granted":[^a-z]*,("ownClothes"))");
  const std::string save = std::regex_replace(server().world.save().print(), granted, "$1");
  // Copied, because `restore` replaces the roles and no reference to the old one may be used after
  // it.
  const std::string name = role().name();
  server().world.restore(*pv::jsonDecode(save));

  OtherPlayer& player = join(*server().world.findRole(name));
  // The save holds 2 * 650 = 1300 less power than `armed`. Entering has to make up for it;
  // otherwise taking the piece off would leave the role 1300 below `bare`.
  EXPECT_EQ(player.role().actor.fightValue, armed);
  player.send(ClientTakeOffEquip{.guid = wornBy(player.role()).begin()->second.baseData.guid});
  EXPECT_EQ(player.role().actor.fightValue, bare);
  EXPECT_EQ(player.role().actor.resistRate, parries);
}

TEST_F(Server, ACompanionOfAnOlderWorldFollowsTheTablesOfToday) {
  constexpr int SHEN = 1011;
  recruitKnight(role(), SHEN);
  const std::uint32_t power = findKnight(role(), SHEN)->fightValue;
  const std::regex today(R"(("fightValue": ?))" + std::to_string(power) + R"(\b)");
  // "$011" is group 01 followed by the digit 1; "$11" would mean group 11. The `\b` above keeps a
  // longer number with the same beginning from matching.
  const std::string save = std::regex_replace(server().world.save().print(), today, "$011");
  const std::string name = role().name();
  server().world.restore(*pv::jsonDecode(save));
  // Restoring alone leaves the altered 1 in place. It is the entry of the role that computes the
  // power anew.
  ASSERT_EQ(findKnight(*server().world.findRole(name), SHEN)->fightValue, 1U);
  EXPECT_EQ(findKnight(join(*server().world.findRole(name)).role(), SHEN)->fightValue, power);
}

TEST_F(Server, NobodyInAnOlderWorldKeepsAPowerThatNothingAccountsFor) {
  using enum Define::PropertyIndex;
  Role &person = *samplePeople(server().world).front(), &demo = demoRole();
  const std::uint32_t personsPower = person.actor.fightValue, demosPower = demo.actor.fightValue;
  setProperty(person, P_FIGHT_VALUE, 57880);
  // Takes away 58 + 2480 = 2538 and adds 68,000, so the demo role is saved with 65,462 too much.
  setProperty(demo, P_FIGHT_VALUE, demosPower - (58 + 40 * 62) + 68000);
  // A save that does not list a feature counts as older than it, so the next server applies the
  // feature to everybody in the save.
  server().world.features.erase("addPlainPowerRules");
  EngineUtil::write("world.json", server().world.save().print());
  GameServer next(SAVING);
  EXPECT_EQ(next.world.findRole(person.id())->actor.fightValue, personsPower);
  EXPECT_EQ(next.world.findRole(demo.id())->actor.fightValue, demosPower);
}

TEST_F(Server, ASavePaysNoHeedToAClockThatIsSetBack) {
  GameServer first(SAVING);
  run(GameServer::SAVE_INTERVAL);
  // The first save has already happened at a later time. If the next one waited for the clock to
  // pass that time again, the new role would not be in the file.
  pv::Clock::setByHand("2019-12-31 20:00:00", "UTC");
  first.world.createRole({.account = "lu", .name = "卢生"});
  run(GameServer::SAVE_INTERVAL);
  const std::string saved = EngineUtil::read(EngineUtil::writablePath("world.json"));
  EXPECT_NE(saved.find("卢生"), saved.npos);
}

TEST_F(Server, NoTextOfAPlayerSpoilsTheSave) {
  {
    GameServer first(SAVING);
    first.world.createRole({.account = "lu", .name = "卢生"});
    // The byte 0xFF occurs nowhere in UTF-8, so this name could make a file that cannot be read
    // again.
    first.accounts.logIn(std::string(30, '\xff'), "secret");
    first.shutDown();
  }
  EXPECT_NE(GameServer(SAVING).world.findRole("卢生"), nullptr);
}

TEST_F(Server, AWorldThatIsTooLargeToReadIsNotReplaced) {
  EngineUtil::write("world.json", "{}");
  // Grows the file to 65 MiB. The error must come before anything is saved, or an empty world
  // would take the place of the old one.
  std::filesystem::resize_file(EngineUtil::writablePath("world.json"), 65 << 20);
  EXPECT_THROW(GameServer(SAVING).shutDown(), pv::Error);
  EXPECT_EQ(EngineUtil::size(EngineUtil::writablePath("world.json")), 65u << 20);
}

TEST_F(Server, ASaveThatCouldNotBeReadAgainReplacesNone) {
  SaveFile file("world.json");
  file.store("good");
  testing::internal::CaptureStderr();
  // One list has too many entries, the other 1100 * 65,000 = 71.5 million bytes of text, more than
  // the 65 MiB refused in the test above.
  file.store(pv::Json::List(1'000'001));
  file.store(pv::Json::List(1100, std::string(65'000, 'a')));
  // The pattern admits exactly one line, although two saves fail.
  EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::MatchesRegex("[^\n]*world.json[^\n]*\n"));
  std::string found;
  EXPECT_TRUE(SaveFile("world.json").load([&](const pv::Json& json) { found = json.toText(); }));
  EXPECT_EQ(found, "good");
}

TEST_F(Server, ASaveOfAnotherVersionLosesOnlyWhatDoesNotFit) {
  give(role(), {item(20049)});
  role().state<Diary>().readers = {5};
  const std::string good = server().world.save().print();
  struct Case {
    std::string from, to;
    std::string kept;
    std::string logged = {};
  };
  // A field that is absent gets its default without a word. One that is unknown or whose value
  // does not fit is dropped alone, with a line in the log. Only when the roles themselves cannot
  // be read does the world start over, and then nothing of the role is left.
  const Case cases[] = {
      {R"("Diary":{)", R"("Gone":{},"Diary":{)", "role bag diary", "Dropping Gone "},
      {R"("pages":[],)", "", "role bag diary"},
      {R"("pages":[],)", R"("pages":[],"removed":1,)", "role bag diary", "Dropping Diary.removed "},
      {R"("fightValue":120,)", "", "role bag diary"},
      {R"("pages":[])", R"("pages":"all")", "role bag diary", "Dropping Diary.pages "},
      {R"("maxDura")", R"("renamed")", "role bag diary", "Dropping CommEquipData.renamed "},
      {R"("dura":0)", R"("dura":70000)", "role bag diary", "Dropping CommEquipData.dura "},
      {R"("tester":false)", R"("tester":"no")", "role bag diary", "Dropping RoleData.tester "},
      {R"("account")", R"("renamed")", "", "Starting over"},
      {R"("roles":[)", R"("roles)", "", "Starting over"}};
  for (const auto& [from, to, kept, logged] : cases) {
    SCOPED_TRACE(from + " to " + to);
    std::string text = good;
    // Changes the last match only, so the damage stays in one place. If the save no longer
    // contains the text, `replace` throws, so no case can pass without testing anything.
    EngineUtil::write("world.json", text.replace(text.rfind(from), from.size(), to));
    testing::internal::CaptureStderr();
    GameServer next(SAVING);
    EXPECT_THAT(testing::internal::GetCapturedStderr(),
                testing::MatchesRegex(logged.empty() ? "" : logged + "[^\n]*\n"));

    std::string found;
    if (Role* const restored = next.world.findRole(role().name())) {
      found = "role";
      if (bagOf(*restored).count(20049) == 1) found += " bag";
      if (restored->state<Diary>().readers.contains(5)) found += " diary";
    }
    EXPECT_EQ(found, kept);
    EXPECT_EQ(standin::demoRole(next.world).actor.level, 40);
    // Whenever something is dropped, the file as it was found stays beside the new one, so nothing
    // is lost for good.
    EXPECT_TRUE(logged.empty() || EngineUtil::read(EngineUtil::writablePath("world.json.old")) == text);
  }
}

TEST_F(Server, WhatASaveHasLostKeepsNobodyOut) {
  const std::string good = server().world.save().print();
  for (const std::string lost : {"\"SamplePeople\"", "\"buildType\""}) {
    SCOPED_TRACE(lost);
    // Replaces every match, so here the loss hits all roles that have such an entry.
    EngineUtil::write("world.json", std::regex_replace(good, std::regex(lost), "\"renamed\""));
    testing::internal::CaptureStderr();
    GameServer next(SAVING);
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("Dropping"));
    // Declared after the server, so the player is gone before the server is destroyed.
    const OtherPlayer player(*this, standin::demoRole(next.world), PASSWORD);
    step(1);
    EXPECT_TRUE(player.role().isOnline());
    EXPECT_EQ(samplePeople(next.world).size(), samplePeople(server().world).size());
  }
}

TEST_F(Server, AFeatureThatIsNewerThanTheSaveFurnishesItOnce) {
  const auto sizeOfLevel = std::exchange(role().actor.maxExpEx, 0);
  server().world.features.erase("addPropertyRules");
  EngineUtil::write("world.json", server().world.save().print());
  {
    GameServer next(SAVING);
    // The first start fills in the value that was set to 0. The 7 then marks the save: if the
    // feature ran again at the second start, it would overwrite it.
    EXPECT_EQ(std::exchange(next.world.findRole(role().id())->actor.maxExpEx, 7), sizeOfLevel);
    next.shutDown();
  }
  EXPECT_EQ(GameServer(SAVING).world.findRole(role().id())->actor.maxExpEx, 7U);
}

/// Its hooks for new roles and worlds run again, on those that have had all it gives.
TEST_F(Server, AFeatureOfAnotherNameGivesAndTakesNothing) {
  // Raised above what a new role has, so that a hook which sets a role up from scratch would show.
  setSkill(role(), mountedSkills(role()).front(), 18);
  raiseToLevel(role(), 30);
  const Json before = server().world.save();
  // With only an unknown name in the list, each present feature looks new and runs on a world that
  // already has its gifts.
  EngineUtil::write("world.json", Json(before).set("features", Json::List{"renamed"}).print());
  const Json after = GameServer(SAVING).world.save();
  // Goes through the old entries only, so an added one is allowed, but a changed or lost one is
  // reported by name.
  const auto compare = [](const Json& then, const Json& now) {
    for (const auto& [name, state] : then.record()) EXPECT_EQ(now[name].print(), state.print()) << name;
  };
  compare(before["states"], after["states"]);
  ASSERT_EQ(after["roles"].size(), before["roles"].size());
  for (std::size_t i = 0; i < before["roles"].size(); ++i) {
    const Json &then = before["roles"].at(i), &now = after["roles"].at(i);
    SCOPED_TRACE(then["data"]["actor"]["actorName"].toText());
    compare(then["data"]["actor"], now["data"]["actor"]);
    compare(then["states"], now["states"]);
  }
}

TEST_F(Server, ARequestWithoutARuleIsLoggedOnce) {
  OtherPlayer& player = join("石头");
  testing::internal::CaptureStderr();
  // A message that the server itself sends serves as a request for which no rule exists.
  for (int i = 0; i < 2; ++i) player.send(ServerChangeShowName{});
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "The game server has no rule for ServerChangeShowName.\n");
}
