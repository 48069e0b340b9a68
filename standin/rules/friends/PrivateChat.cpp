// Private talks. Both sides keep the last lines, and get them at the entry.
#include <algorithm>

#include "Rules.h"
#include "rules/Chat.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "schema/remote/gamedef.h"

namespace standin {
namespace {

constexpr std::size_t KEPT_LINES = 50;
constexpr double ANSWER_DELAY = 3;  // seconds until a sample person answers
constexpr std::uint32_t MINUTE = 60;

/// Between two roles, `first` having the lower id.
struct Conversation {
  std::int64_t first = 0, second = 0;
  std::vector<CommChatContent> lines;
  SAVED(Conversation, first, second, lines);

  bool joins(std::int64_t id) const { return first == id || second == id; }
};

struct Conversations {
  std::vector<Conversation> all;
  SAVED(Conversations, all);
};

Conversation& conversationOf(World& world, std::int64_t one, std::int64_t other) {
  const auto [first, second] = std::minmax(one, other);
  auto& all = world.state<Conversations>().all;
  for (Conversation& conversation : all)
    if (conversation.first == first && conversation.second == second) return conversation;
  return all.emplace_back(Conversation{.first = first, .second = second});
}

void keep(World& world, std::int64_t partnerId, const CommChatContent& line) {
  auto& lines = conversationOf(world, line.actorId, partnerId).lines;
  lines.push_back(line);
  if (lines.size() > KEPT_LINES) lines.erase(lines.begin());
}

ServerRepHistoryChatInfo historyOf(Role& role) {
  ServerRepHistoryChatInfo history;
  for (const Conversation& conversation : role.world().state<Conversations>().all) {
    if (!conversation.joins(role.id())) continue;
    const Role* partner =
        role.world().findRole(conversation.first == role.id() ? conversation.second : conversation.first);
    if (!partner) continue;
    history.chat_list.push_back({.actorId = partner->id(),
                                 .name = partner->name(),
                                 .icon = partner->actor.icon,
                                 .sex = partner->actor.sex,
                                 .content_list = conversation.lines});
  }
  return history;
}

void say(Role& role, Role& partner, const CommChatContent& line) {
  keep(role.world(), partner.id(), line);
  partner.send(ServerPrivateChat{.actorId = role.id(),
                                 .isVoice = line.isVoice,
                                 .content = line.content,
                                 .sex = role.actor.sex,
                                 .icon = role.actor.icon,
                                 .name = role.name()});
}

/// Lines that came in the role's absence follow as new ones, so that the client announces them.
void enter(Role& role) {
  ServerRepHistoryChatInfo history = historyOf(role);
  std::vector<ServerPrivateChat> missed;
  for (auto& talk : history.chat_list) {
    std::erase_if(talk.content_list, [&](const CommChatContent& line) {
      if (line.actorId == role.id() || !cameInAbsence(role, line.time)) return false;
      missed.push_back({.actorId = talk.actorId,
                        .isVoice = line.isVoice,
                        .content = line.content,
                        .sex = talk.sex,
                        .icon = talk.icon,
                        .name = talk.name});
      return true;
    });
  }
  role.send(history);
  if (missed.empty()) return;
  role.after(LOADING_TIME, [missed](Role& self) {
    for (const ServerPrivateChat& line : missed) self.send(line);
  });
}

// The sample people

constexpr const char* ANSWERS[] = {
    "在呢，刚从渡口回来", "哈哈，你说得对",     "等我打完这只灰獾", "好呀，村口见",
    "我正打坐，慢慢说",   "这事你得去问石老橹", "改天请你喝茶",     "嗯嗯，记下了",
};

void letPersonAnswer(Role& role, const Role& person) {
  if (!person.account.empty()) return;
  role.server().after(ANSWER_DELAY, [&world = role.world(), id = role.id(), personId = person.id()] {
    Role* const listener = world.findRole(id);
    Role* const speaker = world.findRole(personId);
    if (!listener || !speaker || hasBlocked(*listener, personId)) return;
    const std::size_t turn =
        conversationOf(world, id, personId).lines.size() + static_cast<std::size_t>(personId);
    say(*speaker, *listener,
        {.actorId = personId, .content = ANSWERS[turn % std::size(ANSWERS)], .time = shortTime()});
  });
}

void whisper(Role& role, const ClientPrivateChat& line) {
  if (isBlank(line.mjsonData)) return;
  Role* const partner = role.world().findRole(line.actorId);
  require(partner && partner != &role, "没有找到这位玩家");
  require(!hasBlocked(*partner, role.id()), "对方不想被打扰");
  say(role, *partner,
      {.actorId = role.id(),
       .isVoice = line.isVoice,
       .content = contentOf(role, line.mjsonData, line.flags),
       .time = shortTime()});
  // Who throws the dice doesn't know the number yet.
  if (line.flags & static_cast<int>(Proto::Public::EChatType::EChatTypeGuildRoll)) role.send(historyOf(role));
  letPersonAnswer(role, *partner);
}

void forget(Role& role, const RoleDeleted&) {
  std::erase_if(role.world().state<Conversations>().all,
                [&](const Conversation& conversation) { return conversation.joins(role.id()); });
}

void giveDemoTalks(Role& role, const DemoRoleCreated&) {
  const std::vector<Role*> people = samplePeople(role.world());
  if (people.size() < 2) return;
  const std::int64_t me = role.id(), spring = people[0]->id(), duck = people[1]->id();
  const auto say = [&](std::int64_t partner, std::int64_t speaker, const char* text,
                       std::uint32_t minutesAgo) {
    keep(role.world(), partner == speaker ? me : partner,
         {.actorId = speaker, .content = text, .time = shortTime() - minutesAgo * MINUTE});
  };
  say(spring, spring, "昨晚的河灯你看见了吗？", 95);
  say(spring, me, "看见了，从石桥一直漂到芦苇荡", 93);
  say(spring, spring, "今晚还放，一起去", 92);
  say(spring, me, "好，我带点心", 90);
  say(duck, duck, "前辈，灰獾怎么打呀", 40);
}

}  // namespace

void addPrivateChatRules(GameServer& server) {
  server.on(whisper);
  server.onEntry(Entry::chatHistory, enter);
  server.listen(forget);
  server.listen(giveDemoTalks);
}

}  // namespace standin
