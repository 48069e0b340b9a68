// Names and texts that the server refuses because they can't be read.
#include "GameTest.h"
#include "rules/guild/Guilds.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/guild.h"
#include "schema/binary/knighterrant.h"

using namespace Protos;
using namespace standin;

using Names = GameTest;

TEST_F(Names, NobodyHidesBehindLettersThatCantBeSeen) {
  OtherPlayer& leader = join(demoRole());
  const std::string own = leader.role().name(), guild = findGuildOf(leader.role())->name;
  const auto comments = [&] {
    leader.send(ClientReqCommentData{.id = 1011});
    return leader.last<ServerRspCommentData>().commentList.size();
  };
  // Taken before the attempts, as the entry may already have comments.
  const std::size_t written = comments();
  // An ideographic space, a Hangul filler, a soft hyphen, a Braille blank and a tag
  for (const char* letter : {"\u3000", "\u3164", "\u00ad", "\u2800", "\U000e0041"}) {
    const std::string unseen = letter;
    // Tries the letter alone and between two visible ones, where it would make a name that looks
    // like another.
    for (const std::string& name : {unseen, "试" + unseen + "剑"}) {
      leader.send(ClientChangeActorName{name});
      leader.send(ClientReqChangeGuildName{name});
    }
    leader.send(ClientReqSendEmail{unseen, unseen + " "});
    leader.send(ClientCommentKnightErrant{.id = 1011, .content = unseen});
    leader.send(ClientSendChat{.mjsonData = unseen});
  }
  EXPECT_EQ(leader.role().name(), own);
  EXPECT_EQ(findGuildOf(leader.role())->name, guild);
  // Still 0, so neither the empty-looking subject nor the text went out to the guild.
  EXPECT_EQ(findGuildOf(leader.role())->lastLetter, 0u);
  EXPECT_EQ(comments(), written);
  EXPECT_TRUE(leader.received.all<ServerSendChat>().empty());
}

TEST_F(Names, AreTheSameInCapitalsAndInSmallLetters) {
  OtherPlayer &mulan = join("Mulan"), &older = join("阿安");
  EXPECT_EQ(server().world.findRole("mulan"), &mulan.role());
  EXPECT_EQ(server().world.createRole({.name = "MULAN"}), nullptr);
  // The new name differs from his own only in capitals, so he must not be refused because of
  // himself.
  mulan.send(ClientChangeActorName{"MuLan"});
  EXPECT_EQ(mulan.role().name(), "MuLan");
  // Set directly, past the check that createRole() makes. Two names now differ only in capitals,
  // and the exact spelling has to win: "mulan" finds this role and not "MuLan".
  older.role().actor.actorName = "mulan";  // from a world in which both could be taken
  EXPECT_EQ(server().world.findRole("mulan"), &older.role());
  OtherPlayer& leader = join(demoRole());
  findGuildOf(leader.role())->name = "Badgers";
  // Guilds are found without regard to capitals, too.
  leader.send(ClientReqFindGuild{.flag = 1, .content = "badgers"});
  EXPECT_EQ(leader.last<ServerRepFindGuildResult>().guild_data.size(), 1u);
}
