// Private talks. Both sides keep the last lines, and get them at the entry.
#include <algorithm>
#include <ranges>

#include "Rules.h"
#include "rules/Chat.h"
#include "rules/Profile.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "schema/binary/friend.h"
#include "schema/remote/gamedef.h"

namespace standin {
namespace {

constexpr std::size_t KEPT_LINES = 50;       // of a talk
constexpr std::size_t KEPT_TALKS = 50;       // of a player
constexpr std::size_t KEPT_BYTES = 100'000;  // of what a player has said
constexpr double ANSWER_DELAY = 3;           // seconds until a sample person answers
constexpr std::uint32_t MINUTE = 60;
constexpr int DICE = static_cast<int>(Proto::Public::EChatType::EChatTypeGuildRoll),
              POSITION = static_cast<int>(Proto::Public::EChatType::EChatTypeSendPos);

/// The last lines between two roles. `first` has the lower id.
struct Conversation {
  std::int64_t first = 0, second = 0;
  std::vector<CommChatContent> lines;
  std::map<std::int64_t, int> missed;  // how many of the last ones came while a role was away, by its id
  SAVED(Conversation, first, second, lines, missed);

  bool joins(std::int64_t id) const { return first == id || second == id; }
  std::int64_t partnerOf(std::int64_t id) const { return first == id ? second : first; }
};

struct Conversations {
  std::vector<Conversation> all;  // the latest last
  SAVED(Conversations, all);
};

Conversation* findConversation(World& world, std::int64_t one, std::int64_t other) {
  auto& all = world.state<Conversations>().all;
  const auto found = std::ranges::find_if(all, [=](const Conversation& conversation) {
    return conversation.first == std::min(one, other) && conversation.second == std::max(one, other);
  });
  return found == all.end() ? nullptr : &*found;
}

/// The client sorts them by their times, so none may lie ahead of the next, or of what is said from now on.
std::vector<CommChatContent> linesBetween(World& world, std::int64_t one, std::int64_t other) {
  const Conversation* known = findConversation(world, one, other);
  std::vector<CommChatContent> lines = known ? known->lines : std::vector<CommChatContent>();
  std::uint32_t next = shortTime();
  for (CommChatContent& line : lines | std::views::reverse) next = line.time = std::min(line.time, next);
  return lines;
}

/// Forgets the oldest lines of a player who has too many talks, or has said too much. A talk in which he has
/// only been spoken to is the other's.
void forgetOldest(World& world, std::int64_t id) {
  const Role* const role = world.findRole(id);
  if (!role || isSamplePerson(*role)) return;
  auto& all = world.state<Conversations>().all;
  std::size_t talks = 0, bytes = 0;
  const auto isHis = [=](const CommChatContent& line) { return line.actorId == id; };
  for (Conversation& talk : all | std::views::reverse) {
    if (std::ranges::none_of(talk.lines, isHis)) continue;
    auto oldest = talk.lines.end();
    if (++talks <= KEPT_TALKS)
      while (oldest != talk.lines.begin() && bytes < KEPT_BYTES)
        if (isHis(*--oldest)) bytes += oldest->content.size();
    talk.lines.erase(talk.lines.begin(), oldest);
  }
  std::erase_if(all, [](const Conversation& talk) { return talk.lines.empty(); });
}

void keep(World& world, std::int64_t partnerId, const CommChatContent& line) {
  auto& all = world.state<Conversations>().all;
  const auto [first, second] = std::minmax(line.actorId, partnerId);
  if (Conversation* const talk = findConversation(world, first, second))
    std::rotate(talk, talk + 1, all.data() + all.size());
  else
    all.push_back({.first = first, .second = second});
  auto& lines = all.back().lines;
  lines.push_back(line);
  if (lines.size() > KEPT_LINES) lines.erase(lines.begin());
  forgetOldest(world, line.actorId);
}

std::vector<Role*> partnersOf(Role& role) {
  std::vector<Role*> partners;
  for (const Conversation& conversation : role.world().state<Conversations>().all)
    if (conversation.joins(role.id()))
      if (Role* const partner = role.world().findRole(conversation.partnerOf(role.id())))
        partners.push_back(partner);
  return partners;
}

CommPassiveChatInfo talkWith(const Role& partner, const Role& role) {
  return {.actorId = partner.id(),
          .name = partner.name(),
          .icon = headOf(partner),
          .sex = partner.actor.sex,
          .content_list = linesBetween(role.world(), role.id(), partner.id()),
          .job = partner.actor.job,
          .level = static_cast<std::uint16_t>(partner.actor.level),
          .isOnline = seemsOnline(partner)};
}

ServerPrivateChat newsOf(const Role& speaker, const CommChatContent& line, std::int64_t partnerId = 0) {
  return {.actorId = speaker.id(),
          .isVoice = line.isVoice,
          .content = line.content,
          .sex = speaker.actor.sex,
          .icon = headOf(speaker),
          .name = speaker.name(),
          .job = speaker.actor.job,
          .level = static_cast<std::uint16_t>(speaker.actor.level),
          .isOnline = seemsOnline(speaker),
          .flags = line.flags,
          .playerItems = line.playerItems,
          .partnerId = partnerId};
}

/// Sends a line to the partner. The speaker has it already, but for a number that the dice have thrown.
void say(Role& role, Role& partner, const CommChatContent& line) {
  keep(role.world(), partner.id(), line);
  if (!partner.isOnline()) ++findConversation(role.world(), role.id(), partner.id())->missed[partner.id()];
  partner.send(newsOf(role, line));
  if (line.flags & DICE) role.send(newsOf(role, line, partner.id()));
}

/// Friends are told by the rules of friendship.
void tellStrangers(Role& role, bool isOnline) {
  for (const Role* partner : partnersOf(role))
    if (!areFriends(role.world(), role.id(), partner->id()))
      partner->send(ServerLoginOrOut{role.id(), isOnline});
}

/// Lines that came in the role's absence follow as new ones, so that the client announces them.
void enter(Role& role) {
  ServerRepHistoryChatInfo history;
  std::vector<ServerPrivateChat> missed;
  for (const Role* partner : partnersOf(role)) {
    CommPassiveChatInfo& talk = history.chat_list.emplace_back(talkWith(*partner, role));
    const auto count = findConversation(role.world(), role.id(), partner->id())->missed.extract(role.id());
    auto heard = std::ranges::count(talk.content_list, partner->id(), &CommChatContent::actorId) -
                 (count ? count.mapped() : 0);
    std::erase_if(talk.content_list, [&](const CommChatContent& line) {
      if (line.actorId == role.id() || heard-- > 0) return false;
      missed.push_back(newsOf(*partner, line));
      return true;
    });
  }
  role.send(history);
  for (const ServerPrivateChat& line : missed) role.send(line);
  tellStrangers(role, true);
}

// The sample people

constexpr const char* ANSWERS[] = {
    "在呢，刚从渡口回来", "哈哈，你说得对",     "刚打跑一只灰獾",   "好呀，我看行",
    "我正打坐，慢慢说",   "这事你得去问石老橹", "刚泡了壶茶，真香", "嗯嗯，记下了",
};

void letPersonAnswer(Role& role, const Role& person) {
  if (!isSamplePerson(person)) return;
  role.server().after(ANSWER_DELAY, [&world = role.world(), id = role.id(), personId = person.id()] {
    Role* const listener = world.findRole(id);
    Role* const speaker = world.findRole(personId);
    if (!listener || !speaker || hasBlocked(*listener, personId)) return;
    const std::size_t turn = linesBetween(world, id, personId).size() + static_cast<std::size_t>(personId);
    say(*speaker, *listener,
        {.actorId = personId, .content = ANSWERS[turn % std::size(ANSWERS)], .time = shortTime()});
  });
}

void whisper(Role& role, const ClientPrivateChat& line) {
  Role* const partner = role.world().findRole(line.actorId);
  try {
    require(partner && partner != &role, "没有找到这位玩家");
    require(!isBlank(line.mjsonData), "说点什么吧");
    require(!hasBlocked(*partner, role.id()), "对方不想被打扰");
    const std::string content = contentOf(role, line.mjsonData, line.flags);
    say(role, *partner,
        {.actorId = role.id(),
         .isVoice = line.isVoice,
         .content = content,
         .time = shortTime(),
         .flags = line.flags & (DICE | POSITION),
         .playerItems = itemsIn(role, content)});
  } catch (const Refusal&) {  // the speaker's window shows the line as if it had been heard
    const CommPassiveChatInfo deleted{.actorId = line.actorId, .name = line.actorName, .sex = line.sex};
    role.send(ServerRepHistoryChatInfo{.chat_list = {partner ? talkWith(*partner, role) : deleted}});
    throw;
  }
  letPersonAnswer(role, *partner);
}

void forget(Role& role, const RoleDeleted&) {
  std::erase_if(role.world().state<Conversations>().all,
                [&](const Conversation& conversation) { return conversation.joins(role.id()); });
}

void giveDemoTalks(Role& role, const DemoRoleCreated&) {
  const std::vector<Role*> people = samplePeople(role.world());
  if (people.size() < 2 || !partnersOf(role).empty()) return;
  const std::int64_t me = role.id(), spring = people[0]->id(), duck = people[1]->id();
  const auto say = [&](std::int64_t partner, std::int64_t speaker, const char* text,
                       std::uint32_t minutesAgo) {
    keep(role.world(), partner == speaker ? me : partner,
         {.actorId = speaker, .content = text, .time = shortTime() - minutesAgo * MINUTE});
  };
  say(spring, spring, "昨晚的河灯你看见了吗？", 95);
  say(spring, me, "看见了，从石桥一直漂到芦苇荡", 93);
  say(spring, spring, "我那盏漂得最远", 92);
  say(spring, me, "我那盏还没过桥就沉了", 90);
  say(duck, duck, "前辈，灰獾怎么打呀", 40);
}

}  // namespace

void addPrivateChatRules(GameServer& server) {
  server.on(whisper);
  server.onEntry(Entry::chatHistory, enter);
  server.listen([](Role& role, const RoleLeft&) { tellStrangers(role, false); });
  server.listen(forget);
  server.listen(giveDemoTalks);
}

}  // namespace standin
