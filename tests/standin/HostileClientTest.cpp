// What one client can do to all others, if it runs wild.
#include <gmock/gmock.h>

#include <chrono>
#include <regex>
#include <thread>

#include "DeafClient.h"
#include "GameTest.h"
#include "Rules.h"
#include "Strain.h"
#include "Tampering.h"
#include "app/gamedefine/server/RuleDef.h"
#include "rules/Mails.h"
#include "rules/guild/Guilds.h"
#include "rules/scene/People.h"
#include "rules/scene/Stage.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/friend.h"
#include "schema/binary/knighterrant.h"
#include "schema/binary/login.h"
#include "schema/binary/mail.h"
#include "schema/binary/quest.h"

using namespace standin;

namespace {

// The packet takes its key from the record's own type, so the result is ready for a bare pv::Link
// or a DeafClient, which are given bytes and not records.
std::string frameOf(pv::RecordRef message) {
  pv::NetPacket packet(message.type().key);
  pv::Record::write(packet, message);
  return pv::Frames::write(packet);
}

// Login and entry travel in one piece, login first; nobody waits for the answer to the login in
// between.
std::string framesToEnter(const Role& role) {
  return frameOf(ClientLoginAuth{.accountName = role.account, .accountPwd = "secret"}) +
         frameOf(ClientReqEnterGame{.actorId = role.id()});
}

// Each of these characters takes three bytes in UTF-8, so the speech has MAX_CHAT_CHARACTERS
// characters and three times as many bytes.
std::string longestSpeech() {
  std::string speech;
  for (std::size_t i = 0; i < MAX_CHAT_CHARACTERS; ++i) speech += "话";
  return speech;
}

struct HostileClient : GameTest {
  std::string saved() { return server().world.save().print(); }
};

}  // namespace

/// `STRAIN=1 ./test HostileClient` sends a hundred thousand requests.
TEST_F(HostileClient, OthersPlayOnAndAreSaved) {
  const int requests = strain() > 0 ? 100'000 : 1'000;
  {
    // Lives only to the end of the inner block, so it is gone before `next` opens the same file.
    GameServer crowded({.saveFile = "world.json"});
    Role& player = *crowded.world.createRole({.account = "lu", .name = "卢生"});
    Role& villain = *crowded.world.createRole({.account = "villain", .name = "恶客"});

    // Declared before `line`, and so destroyed after it: the callback writes to these for as long
    // as the connection lives.
    int asked = 0, answered = 0;
    pv::Frames frames;
    pv::Link line("127.0.0.1", crowded.port(), {.received = [&](std::string_view bytes) {
                    frames.add(bytes);
                    // One piece of bytes may complete several frames or none, hence the loop.
                    // Answers with the server's time add 1 to the count, everything else adds 0.
                    while (auto packet = frames.next())
                      answered += packet->system() == ServerSendServerTime::TYPE.key.system &&
                                  packet->message() == ServerSendServerTime::TYPE.key.id;
                  }});
    settle();  // what is sent before the line stands is lost
    line.send(framesToEnter(player));
    // Keeps one request under way at a time: the next is sent only when the last has been
    // answered. `answered` therefore counts full round trips that the player managed while the
    // villain was busy.
    const auto play = [&] {
      if (answered == asked) {
        line.send(frameOf(ClientGetServerTime{}));
        ++asked;
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the real sockets
      step();
    };

    const std::string speech = longestSpeech();
    std::string talk;
    for (int i = 0; i < 50; ++i)
      talk += frameOf(ClientPrivateChat{.actorId = player.id(), .mjsonData = speech});
    // A blank line costs the villain a few bytes, but its refusal sends back all fifty long
    // speeches.
    const std::string refused = frameOf(ClientPrivateChat{.actorId = player.id(), .mjsonData = " "});
    int refusals = 0, entries = 0;  // each refusal repeats the whole talk
    // Counted as the server sends them, because the villain reads nothing that could be counted at
    // his end. The 0 holds no message up.
    crowded.transient<Tampering>().delayOf = [&](pv::RecordRef message) {
      refusals += message.get<ServerRepHistoryChatInfo>() != nullptr;
      return 0;
    };
    std::optional<DeafClient> hostile;
    while (refusals < requests) {
      play();
      // True on the first pass and again whenever the server has thrown the villain out. He then
      // comes back on a new connection and sends the whole talk again, while the player goes on
      // asking.
      if (!villain.isOnline()) {
        ++entries;
        hostile.emplace(crowded.port());
        hostile->send(framesToEnter(villain) + talk);
        while (!villain.isOnline()) play();
      }
      hostile->send();
      // New requests are added only when the earlier bytes have gone out, so what waits on this
      // side stays bounded however slowly the server takes it.
      if (hostile->hasSentAll())
        for (int i = 0; i < 100; ++i) hostile->send(refused);
    }
    EXPECT_GT(entries, 1) << "it was thrown out for reading nothing";
    // With 1,000 refusals the player needs more than 5 answers, with 100,000 more than 500.
    EXPECT_GT(answered, requests / 200) << "of the other player's requests";
    // Set just before the shutdown, so that `next` can know the 77 only from the last save.
    player.actor.coin = 77;
    crowded.shutDown();
  }
  GameServer next({.inMemory = true, .saveFile = "world.json"});
  const Role* const player = next.world.findRole("卢生");
  ASSERT_TRUE(player);
  EXPECT_EQ(player->actor.coin, 77U);
}

TEST_F(HostileClient, NobodyFillsTheSaveWithTalk) {
  // Ten more than the fifty talks that are kept, so that some have to make way.
  constexpr int PARTNERS = 60;
  OtherPlayer& talker = join("话痨");
  std::vector<std::int64_t> partners;
  for (int i = 0; i < PARTNERS; ++i) partners.push_back(newRole("听客" + std::to_string(i)).id());
  const auto talk = [&](const std::string& text) {
    for (int i = 0; i < 2 * PARTNERS; ++i)
      talker.send(ClientPrivateChat{.actorId = partners[i % partners.size()], .mjsonData = text});
    return saved().size();
  };
  const std::string speech = longestSpeech();
  const std::size_t size = talk(speech);
  // The first 120 speeches have filled whatever is kept. As many again may only replace them, give
  // or take 1,000 bytes.
  EXPECT_LE(talk(speech), size + 1000);

  talk("在");
  const auto talks = join(talker.role()).last<ServerRepHistoryChatInfo>().chat_list;
  EXPECT_EQ(talks.size(), 50U);
  EXPECT_EQ(talks.back().actorId, partners.back());
}

TEST_F(HostileClient, WhoChatsAllEveningKeepsHisTalks) {
  OtherPlayer& visitor = join("访客");
  Role& friendOfHis = newRole("木头");
  visitor.send(ClientPrivateChat{.actorId = friendOfHis.id(), .mjsonData = "明天渡口见"});
  // The people of the village answer each line.
  for (int i = 0; i < 50; ++i)
    for (const Role* person : samplePeople(server().world))
      visitor.send(ClientPrivateChat{.actorId = person->id(), .mjsonData = "在"});
  for (int i = 0; i < 5; ++i) step(1);
  // The friend was away when the line was written. It has to reach him on entry although fifty
  // rounds of other talk came after it.
  EXPECT_EQ(join(friendOfHis).last<ServerPrivateChat>().content, "明天渡口见");
  const auto talks = join(visitor.role()).last<ServerRepHistoryChatInfo>().chat_list;
  // Counts the talks that hold exactly fifty lines. Each villager's talk must be one, and the talk
  // with the friend, being short, is not.
  EXPECT_EQ(std::ranges::count(talks, 50U, [](const auto& talk) { return talk.content_list.size(); }),
            std::ssize(samplePeople(server().world)));
}

TEST_F(HostileClient, NothingThatCanBeRepeatedFillsTheSave) {
  OtherPlayer& villain = join("恶客");
  OtherPlayer& victim = join("石头");
  Role& role = villain.role();
  raiseToLevel(role, 20);
  give(role, {ingots(100'000)});
  const auto found = [&] { villain.send(ClientAddGuild{.guildName = "恶客帮", .guildNotice = "来"}); };
  found();
  // Whoever applies is taken in at once, so the victim is a member before he leaves. The habit
  // with the posts needs him as one.
  villain.send(ClientUpdateMemo{.content = "来", .levelLimit = 1, .approveLimit = Guild::AT_ONCE});
  victim.send(ClientJoinApply{.guildId = role.actor.guildId});
  // One letter with a gift and one without, sent before the flood; the end of the test looks for
  // both.
  sendMail(victim.role(), {.title = "年礼", .items = {{20049, 1}}});
  sendMail(victim.role(), {.title = "故人来信"});
  const std::int64_t victimId = victim.role().id();
  victim.leave();
  while (tryToStore(role, item(21001))) continue;

  const std::size_t atFirst = server().world.save().count();
  int turn = 0;
  // The order matters: the last habit throws the victim out of the guild, and the first one needs
  // him in it.
  const std::pair<const char*, std::function<void()>> habits[] = {
      {"a letter for each new post",
       [&] {
         // Alternates between two posts so that each request is a real change: turn 1 makes him
         // deputy, turn 2 a member again.
         const GuildPost post = ++turn % 2 ? GuildPost::deputyLeader : GuildPost::member;
         villain.send(ClientChangeGuildPos{.changeId = victimId, .pos = static_cast<std::uint8_t>(post)});
       }},
      {"what a full bag leaves on the ground",
       [&] { stageOf(role).drop(item(21001), positionOf(role), role); }},
      {"letters with items that are read, and kept",
       [&] {
         // The bag is full by now, so the item can't be taken out. The newest letter is at the
         // front, so this one is read.
         sendMail(role, {.title = "落下的东西", .items = {{21001, 1}}});
         villain.send(ClientReadMail{.mailId = mailsOf(role).front().id});
       }},
      {"private lines",
       [&] {
         for (const Role* person : samplePeople(server().world))
           villain.send(ClientPrivateChat{.actorId = person->id(), .mjsonData = "在"});
       }},
      {"guilds that end", [&] {
         villain.send(ClientReqGuildPacketInfo{});
         villain.send(ClientReqFeteInfo{});
         villain.send(ClientDeleteMember{.removeId = victimId});
         villain.send(ClientLeftGuild{});
         found();
       }}};
  for (const auto& [what, repeat] : habits) {
    // The first 150 rounds may fill whatever has a limit; the next 150 may add 20 values at most.
    // Something that kept one value per round would add 150.
    for (int i = 0; i < 150; ++i) repeat();
    const std::size_t values = server().world.save().count();
    for (int i = 0; i < 150; ++i) repeat();
    EXPECT_LE(server().world.save().count(), values + 20) << what;
  }
  EXPECT_LT(server().world.save().count(), atFirst + 10'000) << "a hundredth of what the file can hold";
  const auto& letters = mailsOf(*server().world.findRole(victimId));
  EXPECT_EQ(letters.back().items.size(), 1U) << "no gift is lost";
  EXPECT_EQ(std::ranges::count(letters, "故人来信", &Mail::title), 1) << "nor any other letter";
  // The items of the 300 unread gifts are gathered in one pile, so the save stays small and
  // nothing is lost.
  EXPECT_GE(mailsOf(role).front().items.front().count, 300);
}

TEST_F(HostileClient, ADeletedRoleLeavesNothingBehind) {
  OtherPlayer& other = join("石头");
  OtherPlayer& shortLived = join("过客");
  const std::int64_t id = shortLived.role().id();
  shortLived.send(ClientLikeComment{.id = 1011, .commentId = 1});
  shortLived.send(ClientAddReq{.actorId = other.role().id()});
  shortLived.send(ClientPrivateChat{.actorId = other.role().id(), .mjsonData = "在吗"});
  shortLived.send(ClientAddBlack{.actorId = other.role().id()});
  other.send(ClientAddBlack{.actorId = id});
  // The word boundaries keep the id from being found inside a longer number, as 12 would be in
  // 3120.
  const std::regex mention("\\b" + std::to_string(id) + "\\b");
  // Proves that there are traces to remove; without it the search after the deletion could succeed
  // for nothing.
  EXPECT_TRUE(std::regex_search(saved(), mention));
  shortLived.send(ClientLoginAuth{.accountName = shortLived.role().account, .accountPwd = PASSWORD});
  shortLived.send(ClientDeleteActor{.actorId = id});
  EXPECT_EQ(server().world.findRole(id), nullptr);
  std::smatch found;
  const std::regex rates(R"("\w+Rate":\d+)");  // one of somebody's may be the same number
  const std::string save = std::regex_replace(saved(), rates, "");
  // `found` points into `save`, which therefore has to be a named string. The failure shows 300
  // characters around the trace. A trace at position 50 would start at -150, which substr() can't
  // take, hence the 0.
  if (std::regex_search(save, found, mention))
    ADD_FAILURE() << save.substr(std::max(0L, found.position() - 200), 300);
}

TEST_F(HostileClient, ACrowdOfSilentConnectionsMakesRoomForPlayers) {
  OtherPlayer& player = join("石头");
  int lost = 0;
  std::vector<std::unique_ptr<pv::Link>> silent;
  for (int i = 0; i < 300; ++i)
    silent.push_back(
        std::make_unique<pv::Link>("127.0.0.1", server().port(), pv::Link::Events{.lost = [&] { ++lost; }}));
  // A newcomer has to get in past 300 connections that never say a word, and the player who is
  // already there must not be the one to go.
  join("木头");
  EXPECT_GE(lost, 100) << "each takes a handle, and the save needs one";
  EXPECT_TRUE(player.role().isOnline());
}

TEST_F(HostileClient, ABurstOfLoginsEndsTheConnection) {
  OtherPlayer& player = join("石头");
  for (int i = 0; i < 10; ++i)
    player.send(ClientLoginAuth{.accountName = player.role().account, .accountPwd = PASSWORD});
  EXPECT_LE(player.received.all<ServerLoginAuth>().size(), 5U) << "each holds up all players";
  EXPECT_FALSE(player.role().isOnline());
}

TEST_F(HostileClient, BadRequestsFillNoLog) {
  pv::Link line("127.0.0.1", server().port(), {});
  settle();
  testing::internal::CaptureStderr();
  // Promises four billion entries and brings none, so reading it has to fail early.
  pv::NetPacket endless(ClientTurnInQuestItem::TYPE.key);
  endless.writeUInt(UINT32_MAX);  // the length of its list
  for (std::uint16_t i = 0; i < 1000; ++i)
    line.send(pv::Frames::write(pv::NetPacket(999, i)) + pv::Frames::write(endless));
  settle();
  const std::string log = testing::internal::GetCapturedStderr();
  // 2,000 bad requests may leave fewer than 400 lines. More than 10 must remain, or nobody would
  // notice that something is wrong.
  EXPECT_THAT(std::ranges::count(log, '\n'), testing::AllOf(testing::Gt(10), testing::Lt(400)));
}
