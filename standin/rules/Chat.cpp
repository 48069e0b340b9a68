#include "rules/Chat.h"

#include <algorithm>

#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "engine/core/Utf8.h"
#include "rules/Equipment.h"
#include "rules/Profile.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/guild/Guilds.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"

using enum Proto::Public::EChatType;
using enum Define::EChannelId;

namespace standin {
namespace {

constexpr int DICE = static_cast<int>(EChatTypeGuildRoll), POSITION = static_cast<int>(EChatTypeSendPos),
              LOUD = static_cast<int>(EChatTypeTrumpet);

/// The client counts the positions from 1, the leader's being 5.
std::vector<std::string> positionIn(Guild* guild, const Role& role) {
  if (!guild) return {};
  return {std::to_string(static_cast<int>(guild->find(role.id())->post) + 1) + "#"};
}

std::vector<Role*> audienceOf(Role& role, EChannelId channel) {
  if (channel == ciChannelDanmaku) {
    std::vector<Role*> present = role.neighbours();
    present.push_back(&role);
    return present;
  }
  std::vector<Role*> online = role.world().onlineRoles();
  if (channel == ciChannelGuild) {
    require(role.actor.guildId != 0, "你还没有加入帮会");
    std::erase_if(online, [&](const Role* other) { return other->actor.guildId != role.actor.guildId; });
  }
  return online;
}

// The sample people

constexpr const char* SMALL_TALK[] = {
    "旧磨坊的灯又亮了，谁进去看过？",
    "菜畦里的灰獾又出来了，村长正发愁呢",
    "|emjoy|1",
    "收芦苇，有多少要多少",
    "石老橹的船钱怎么又涨了",
    "刚学会第一招就去找葛教头切磋，他说点到为止",
    "|emjoy|12",
    "打坐一下午，腿都麻了",
    "药婆说山上的药草清早采最好，可我从来没起来过",
    "新来的朋友别乱跑，先去找村长",
    "|emjoy|37",
    "渡口的晚霞真好看",
    "洗炼又白忙一场，谁借我一点银币？下个月不还是小狗",
    "|emjoy|5",
    "谁见过村里丢的那口铜钟？",
};
constexpr const char* NOTICES[] = {"world_welcome", "world_treasure", "world_badgers", "world_fish",
                                   "world_cavern",  "world_mill",     "world_manual",  "world_cloak"};
constexpr double NOTICE_INTERVAL = 270;  // seconds

/// What the sample people say. It has dice of its own, so that it doesn't change what a seeded test draws.
struct Chatter {
  Dice dice{21};
  std::size_t lines = 0, notices = 0;
};

void chatLater(GameServer& server) {
  server.after(server.transient<Chatter>().dice.between(6, 20), [&server] {
    chatLater(server);
    Chatter& chatter = server.transient<Chatter>();
    const std::vector<Role*> people = samplePeople(server.world);
    if (people.empty()) return;
    const EChannelId channel = chatter.dice.percent(75) ? ciChannelAll : ciChannelWorld;
    say(*chatter.dice.pick(people), {.channelId = static_cast<std::uint8_t>(channel),
                                     .mjsonData = SMALL_TALK[chatter.lines++ % std::size(SMALL_TALK)]});
  });
}

void announceNews(GameServer& server) {
  Chatter& chatter = server.transient<Chatter>();
  const std::vector<Role*> people = samplePeople(server.world);
  if (people.empty()) return;
  const Role& hero = *chatter.dice.pick(people);
  const Proto::Public::SPublicMiniPlayer card{
      .entityId = {.type = static_cast<std::int8_t>(EEntityType::enActor), .id = static_cast<int>(hero.id())},
      .name = hero.name()};
  announce(server.world,
           {.publicMiniplayers = {card}, .msgKey = NOTICES[chatter.notices++ % std::size(NOTICES)]});
}

}  // namespace

bool isBlank(const std::string& text) {
  return std::ranges::all_of(pv::fromUtf8(text),
                             [](char32_t letter) { return letter == ' ' || isUnseen(letter); });
}

std::string contentOf(Role& role, const std::string& text, int flags) {
  if (flags & DICE) return "掷出了" + std::to_string(role.server().dice.between(1, 100)) + "点";
  require(pv::fromUtf8(text).size() <= MAX_CHAT_CHARACTERS, "发言太长了");
  return pv::mendUtf8(text);
}

std::vector<CommChatItem> itemsIn(Role& role, const std::string& text) {
  using enum Proto::Public::EPlayerItemPosType;
  std::vector<CommChatItem> items;
  const auto attach = [&](Proto::Public::EPlayerItemPosType place, const Stack& stack) {
    const int posType = static_cast<int>(place);
    if (text.find("[" + std::to_string(posType) + "," + std::to_string(stack.baseData.guid) + "]") !=
        text.npos)
      items.push_back({posType, stack.baseData});
  };
  for (const Stack& stack : bagOf(role).stacks)
    for (const auto place : {EPlayerItemPosTypeBag, EPlayerItemPosTypeRole}) attach(place, stack);
  for (const auto& [slot, piece] : wornBy(role)) attach(EPlayerItemPosTypeRole, piece);
  return items;
}

void say(Role& role, const ClientSendChat& line) {
  if (isBlank(line.mjsonData)) return;
  require(line.channelId < number(ciChannelMax), "没有这个频道");
  const std::vector<Role*> audience = audienceOf(role, static_cast<EChannelId>(line.channelId));
  const std::string content = contentOf(role, line.mjsonData, line.flags);
  if (line.flags & LOUD) take(role, {item(TRUMPET_ITEM)});
  const ServerSendChat heard{.actorId = role.id(),
                             .channelId = line.channelId,
                             .content = content,
                             .icon = headOf(role),
                             .isVoice = line.isVoice,
                             .job = role.actor.job,
                             .level = static_cast<std::uint16_t>(role.actor.level),
                             .name = role.name(),
                             .sex = role.actor.sex,
                             .flags = line.flags & (DICE | POSITION | LOUD),
                             .playerItems = itemsIn(role, content),
                             .extend = positionIn(findGuildOf(role), role)};
  for (Role* listener : audience)
    if (!hasBlocked(*listener, role.id())) listener->send(heard);
  if (line.channelId == number(ciChannelDanmaku) && !line.isVoice) sendComment(role, content);
}

void announce(World& world, const Proto::Public::SPublicNotice& notice) {
  for (const Role* role : world.onlineRoles())
    role->push(Proto::Command::EPublicCommand::ECmdPublicNoticeBroadcastMsg, notice);
}

void startChatting(GameServer& server) {
  chatLater(server);
  server.every(NOTICE_INTERVAL, [&server] { announceNews(server); });
}

void addChatRules(GameServer& server) { server.on(say); }

}  // namespace standin
