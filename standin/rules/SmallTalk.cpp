#include "rules/SmallTalk.h"

#include <numeric>

#include "Rules.h"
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

/// Draws each of a number of things once before any comes again.
class Deck {
 public:
  explicit Deck(std::size_t size) : size_(size) {}

  std::size_t draw(Dice& dice) {
    if (left_.empty()) {
      left_.resize(size_);
      std::iota(left_.begin(), left_.end(), std::size_t{0});
    }
    std::swap(left_[static_cast<std::size_t>(dice.between(0, static_cast<int>(left_.size()) - 1))],
              left_.back());
    const std::size_t drawn = left_.back();
    left_.pop_back();
    return drawn;
  }

 private:
  std::size_t size_;
  std::vector<std::size_t> left_;
};

/// It has dice of its own, so that it doesn't change what a seeded test draws. They fall differently every
/// evening, or each would begin with the same words.
struct SmallTalk {
  Dice dice{shortTime()};
  Json::List talks =
      pv::jsonDecode(pv::EngineUtil::read(pv::EngineUtil::assetFolder() + "../standin/data/smalltalk.json"))
          .value()
          .list();
  Deck talksToCome{talks.size()}, noticesToCome{std::size(NOTICES)};
  Json::List talk;  // the current one, whose first `said` lines have been heard
  std::size_t said = 0;
  Define::EChannelId channel = Define::EChannelId::ciChannelAll;
};

Role* findPerson(World& world, const std::string& name) {
  Role* const role = world.findRole(name);
  return role && isSamplePerson(*role) ? role : nullptr;  // a player may have taken the name
}

void chatLater(GameServer& server) {
  SmallTalk& state = server.transient<SmallTalk>();
  const bool answers = state.said < state.talk.size();
  server.after(answers ? state.dice.between(4, 8) : state.dice.between(12, 40), [&server, &state, answers] {
    if (!answers) {
      state.talk = state.talks[state.talksToCome.draw(state.dice)].list();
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

void announceNews(GameServer& server) {
  SmallTalk& state = server.transient<SmallTalk>();
  const std::vector<Role*> people = samplePeople(server.world);
  if (people.empty()) return;
  const Role& hero = *state.dice.pick(people);
  const Proto::Public::SPublicMiniPlayer card{
      .entityId = {.type = static_cast<std::int8_t>(Define::EEntityType::enActor),
                   .id = static_cast<int>(hero.id())},
      .name = hero.name()};
  announce(server.world,
           {.publicMiniplayers = {card}, .msgKey = NOTICES[state.noticesToCome.draw(state.dice)]});
}

}  // namespace

void startChatting(GameServer& server) {
  chatLater(server);
  server.every(NOTICE_INTERVAL, [&server] { announceNews(server); });
}

}  // namespace standin
