#include "rules/SmallTalk.h"

#include <algorithm>

#include "Rules.h"
#include "engine/core/Clock.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"
#include "rules/Chat.h"
#include "rules/scene/People.h"
#include "schema/remote/gamedef.h"

using pv::Json;

namespace standin {
namespace {

constexpr const char* NOTICES[] = {"world_welcome", "world_treasure", "world_badgers", "world_fish",
                                   "world_cavern",  "world_mill",     "world_manual",  "world_cloak"};
constexpr double NOTICE_INTERVAL = 270;  // seconds
constexpr int COURTESY = 60;             // seconds

/// What has been said and announced, by place in its list, the latest last. Saved, or every evening would
/// bring the same again.
struct Told {
  std::vector<int> talks, notices;
  SAVED(Told, talks, notices);
};

/// Draws each of a number of things once before any comes again, and the latest half not soon again.
int drawNew(Dice& dice, int size, std::vector<int>& drawn) {
  std::vector<int> left;
  while (true) {
    for (int i = 0; i < size; ++i)
      if (std::ranges::count(drawn, i) == 0) left.push_back(i);
    if (!left.empty()) break;
    drawn.erase(drawn.begin(), drawn.begin() + (std::ssize(drawn) + 1) / 2);
  }
  return drawn.emplace_back(dice.pick(left));
}

/// It has dice of its own, so that it doesn't change what a seeded test draws. They fall differently at each
/// start.
struct SmallTalk {
  Dice dice{shortTime()};
  Json::List talks =
      pv::jsonDecode(pv::EngineUtil::read(pv::EngineUtil::assetFolder() + "../standin/data/smalltalk.json"))
          .value()
          .list();
  Json::List talk;  // the current one, whose first `said` lines have been heard
  std::size_t said = 0;
  Define::EChannelId channel = Define::EChannelId::ciChannelAll;
  pv::Deadline courtesy;  // while players talk
};

Role* findPerson(World& world, const std::string& name) {
  Role* const role = world.findRole(name);
  return role && isSamplePerson(*role) ? role : nullptr;  // a player may have taken the name
}

void chatLater(GameServer& server) {
  SmallTalk& state = server.transient<SmallTalk>();
  const bool answers = state.said < state.talk.size();
  server.after(answers ? state.dice.between(4, 8) : state.dice.between(20, 60), [&server, &state, answers] {
    if (!answers && state.courtesy.secondsLeft() > 0) return chatLater(server);
    if (!answers) {
      const int next =
          drawNew(state.dice, static_cast<int>(state.talks.size()), server.world.state<Told>().talks);
      state.talk = state.talks[static_cast<std::size_t>(next)].list();
      state.said = 0;
      state.channel =
          state.dice.percent(75) ? Define::EChannelId::ciChannelAll : Define::EChannelId::ciChannelWorld;
    }
    const Json& line = state.talk[state.said++];
    if (Role* const person = findPerson(server.world, line["who"].toText()))
      say(*person,
          {.channelId = static_cast<std::uint8_t>(state.channel), .mjsonData = line["text"].toText()});
    chatLater(server);
  });
}

/// Friends who talk to each other would lose their lines among those of others.
void giveWay(Role& role, const Spoke&) {
  if (!isSamplePerson(role)) role.server().transient<SmallTalk>().courtesy = pv::Deadline(COURTESY);
}

void announceNews(GameServer& server) {
  SmallTalk& state = server.transient<SmallTalk>();
  const std::vector<Role*> people = samplePeople(server.world);
  if (people.empty()) return;
  const Role& hero = *state.dice.pick(people);
  const Proto::Public::SPublicMiniPlayer card{
      .entityId = {.type = static_cast<std::int8_t>(Define::EEntityType::enActor),
                   .id = static_cast<int>(hero.id())},
      .name = hero.name()};
  const int next = drawNew(state.dice, std::size(NOTICES), server.world.state<Told>().notices);
  announce(server.world, {.publicMiniplayers = {card}, .msgKey = NOTICES[next]});
}

}  // namespace

void startChatting(GameServer& server) {
  server.listen(giveWay);
  chatLater(server);
  server.every(NOTICE_INTERVAL, [&server] { announceNews(server); });
}

}  // namespace standin
