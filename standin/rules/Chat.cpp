/*
 * Turns a line that a role sends into what the others on its channel hear. The path is one way:
 * say() finds the audience, settles the content, charges for a loud line, builds one message and
 * sends it to those who have not blocked the speaker. Whatever may refuse the line runs before the
 * first send, so a refused line reaches nobody. The dice and the list of named items are made here
 * and not taken from the client.
 */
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

// The danmaku channel reaches the neighbours, to whom the speaker is added so that he reads his
// own line. The guild channel narrows the online roles to one guild; other channels reach all of
// them.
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

}  // namespace

bool isBlank(const std::string& text) {
  // An empty text counts as blank too, since all_of is true for no letters.
  return std::ranges::all_of(pv::fromUtf8(text),
                             [](char32_t letter) { return letter == ' ' || isUnseen(letter); });
}

std::string contentOf(Role& role, const std::string& text, int flags) {
  // A dice line drops the text, so its length is not checked either.
  if (flags & DICE) return "掷出了" + std::to_string(role.server().dice.between(1, 100)) + "点";
  // Characters are counted after decoding, not bytes: a Chinese letter counts as one.
  require(pv::fromUtf8(text).size() <= MAX_CHAT_CHARACTERS, "发言太长了");
  return pv::mendUtf8(text);
}

std::vector<CommChatItem> itemsIn(Role& role, const std::string& text) {
  using enum Proto::Public::EPlayerItemPosType;
  std::vector<CommChatItem> items;
  const auto attach = [&](Proto::Public::EPlayerItemPosType place, const Stack& stack) {
    const int posType = static_cast<int>(place);
    // The text is searched once per stack and place, so a stack that is named twice in the same
    // way is attached once.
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
  // Paid only after the audience and the content are settled, so that a line that is too long
  // costs no trumpet.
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
  role.notify(Spoke{});
}

void announce(World& world, const Proto::Public::SPublicNotice& notice) {
  for (const Role* role : world.onlineRoles())
    role->push(Proto::Command::EPublicCommand::ECmdPublicNoticeBroadcastMsg, notice);
}

void addChatRules(GameServer& server) { server.on(say); }

}  // namespace standin
