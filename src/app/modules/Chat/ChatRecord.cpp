/*
 * Converts each kind of incoming chat message into a `ChatLine`, and reads and writes the texts of
 * voice messages and emotes. The `from` functions share the helpers above them, which cut and
 * clean text, build the sender and limit the items. A fight report is first dressed up as an
 * ordinary chat message and takes the same path. The converters keep no state, but they read the
 * player's own ids from the cache.
 */
#include "app/modules/Chat/ChatRecord.h"

#include <algorithm>

#include "app/common/StringUtil.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Utf8.h"

using Define::EChannelId;

namespace {

constexpr std::size_t MAX_NAME = 16, MAX_ITEMS = 50;
constexpr const char* EMOTE_MARKER = "|emjoy|";

/// Valid UTF-8 of at most that many characters. Control characters become spaces, so that nobody can forge
/// another player's line.
std::string oneLine(std::string_view text, std::size_t maxCharacters) {
  // A UTF-8 character has at most four bytes, so the first cut bounds the decoding without losing
  // a wanted character. For a name that is 64 bytes, then 16 characters. If the byte cut splits a
  // character of valid text, at least 16 whole ones precede it, and the second cut removes the
  // remnant.
  std::u32string characters = pv::fromUtf8(text.substr(0, maxCharacters * 4)).substr(0, maxCharacters);
  std::ranges::replace_if(
      characters, [](char32_t c) { return c < U' '; }, U' ');
  return pv::toUtf8(characters);
}

/// A remote call knows players by half of their ids, which is enough to know the own one.
std::int64_t actorIdOf(const Proto::Public::SPublicMiniPlayer& sender) {
  const PlayerCache& player = Cache::playerCache();
  // For the own player the whole id comes from the cache, so that the line compares equal to
  // others by the same actor.
  return sender.entityId.id == player.getPlayerId() ? player.getActorId()
                                                    : MapDefines::EntityUtil::getActorId(sender);
}

Proto::Public::SPublicMiniPlayer senderOf(const Protos::ServerSendChat& message) {
  // `entityId.id` keeps the low 32 bits only, while `actorId` carries the whole id. The level is
  // stored in a signed byte, so 200 becomes 127 instead of turning negative.
  return {.entityId = {.type = static_cast<std::int8_t>(Define::EEntityType::enActor),
                       .id = static_cast<int>(message.actorId)},
          .name = oneLine(message.name, MAX_NAME),
          .sex = static_cast<std::int8_t>(message.sex),
          .career = message.job,
          .level = static_cast<std::int8_t>(std::min<int>(message.level, INT8_MAX)),
          .vipLevel = static_cast<std::int8_t>(message.vip),
          .online = 1,
          .avatarId = MapDefines::EntityUtil::toAvatarId(message.icon),
          .actorId = message.actorId};
}

std::vector<Proto::Public::SPlayerItem> itemsOf(const std::vector<Protos::CommChatItem>& sent) {
  std::vector<Proto::Public::SPlayerItem> items;
  for (const auto& [posType, item] : sent) {
    // Only the first 50 items are kept; the rest of a longer list is dropped.
    if (items.size() == MAX_ITEMS) break;
    items.push_back({.uid = std::to_string(item.guid),
                     .itemCode = static_cast<int>(item.wItemId),
                     .itemAmount = item.count,
                     .posType = posType});
  }
  return items;
}

}  // namespace

ChatLine ChatLine::from(const Protos::ServerSendChat& message) {
  const auto channelId = static_cast<EChannelId>(message.channelId);
  // The windows know such a line as guild or world only. The exact channel stays in `channelId`.
  const ChatType channel =
      channelId == EChannelId::ciChannelGuild ? ChatType::EChatTypeGuild : ChatType::EChatTypeWorld;
  // Only flag bits are taken from the message, so its `flags` cannot move the line to another
  // channel.
  ChatLine line{.channelId = channelId,
                .chatType = channel.with(ChatType(message.flags).flags()),
                .actorId = message.actorId,
                .name = oneLine(message.name, MAX_NAME),
                .sex = message.sex,
                .talk = oneLine(message.content, Define::MAX_CHAT_CHARACTERS),
                .fromPlayer = senderOf(message),
                .plat_vip = message.vip,
                .playerItems = itemsOf(message.playerItems)};
  // Voice is sent both as a field and as a flag bit; either one marks the line.
  if (message.isVoice > 0) line.chatType = line.chatType.with(ChatType::EChatTypeVoiceMessage);
  if (!message.extend.empty()) line.extend = {oneLine(message.extend.front(), Define::MAX_CHAT_CHARACTERS)};
  return line;
}

ChatLine ChatLine::from(const Protos::ServerSendFightTipMsg& report) {
  // The report gets the same cutting and cleaning as a player's line, and its empty `flags` leave
  // it a plain world line.
  ChatLine line =
      from(Protos::ServerSendChat{.channelId = static_cast<std::uint8_t>(EChannelId::ciChannelDanmaku),
                                  .content = report.tipMsg,
                                  .level = 1,
                                  .name = "系统",
                                  .sex = 1});
  line.isFightReport = true;
  return line;
}

ChatLine ChatLine::from(const Proto::Game::SChatMsg& message) {
  // Here `chatType` already holds channel and flags together and is taken whole. `channelId` keeps
  // its default, and there are no items.
  return {.chatType = ChatType(message.chatType),
          .actorId = actorIdOf(message.fromPlayer),
          .name = oneLine(message.fromPlayer.name, MAX_NAME),
          .sex = message.fromPlayer.sex,
          .talk = oneLine(message.content, Define::MAX_CHAT_CHARACTERS),
          .fromPlayer = message.fromPlayer,
          .plat_vip = message.fromPlayer.vipLevel};
}

ChatLine ChatLine::from(const Protos::CommChatContent& said, const Proto::Public::SPublicMiniPlayer& sender) {
  // The private bit is set here, since the message itself contributes nothing but flags.
  ChatLine line{.chatType = ChatType(ChatType::EChatTypePrivate).with(ChatType(said.flags).flags()),
                .actorId = said.actorId,
                .name = oneLine(sender.name, MAX_NAME),
                .sex = sender.sex,
                .talk = oneLine(said.content, Define::MAX_CHAT_CHARACTERS),
                .fromPlayer = sender,
                .plat_vip = sender.vipLevel,
                .playerItems = itemsOf(said.playerItems)};
  if (said.isVoice > 0) line.chatType = line.chatType.with(ChatType::EChatTypeVoiceMessage);
  return line;
}

bool VoiceContent::isPlainName(std::string_view name) {
  // The ranges are spelled out in ASCII, so the locale has no say, and dots, slashes and the
  // separator "&" are refused.
  const auto isPlain = [](char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || c == '-';
  };
  return !name.empty() && name.size() <= 64 && std::ranges::all_of(name, isPlain);
}

std::optional<VoiceContent> VoiceContent::parse(std::string_view content) {
  const std::vector<std::string> fields = StringUtil::split(content, "&");
  // The request id is not checked, so it must not be used like the two plain names.
  if (fields.size() != 5 || !isPlainName(fields[0]) || !isPlainName(fields[2])) return std::nullopt;
  // A length that is no number counts as 0, and "75" becomes 60.
  const std::int64_t seconds = StringUtil::toNumber(fields[3]).value_or(0);
  return VoiceContent{.fileName = fields[0],
                      .requestId = fields[1],
                      .audioID = fields[2],
                      .seconds = static_cast<int>(std::clamp<std::int64_t>(seconds, 0, MAX_SECONDS)),
                      .text = fields[4]};
}

std::string VoiceContent::toContent() const {
  std::string spoken;
  // The full-width sign takes its place, so "a&b" is sent as "a＆b"; `parse` does not turn it back.
  // The other fields are written as they are and must not contain "&".
  for (const char c : text) spoken += c == '&' ? "＆" : std::string(1, c);
  return formatText("%s&%s&%s&%s&%s", fileName, requestId, audioID, seconds, spoken);
}

std::string EmoteContent::of(int number) { return EMOTE_MARKER + std::to_string(number); }

std::optional<std::int64_t> EmoteContent::parse(std::string_view content) {
  const std::vector<std::string> pieces = StringUtil::split(content, EMOTE_MARKER);
  // Text without the marker stays in one piece. A second marker ends the number, so
  // "|emjoy|7|emjoy|9" gives 7.
  return pieces.size() > 1 ? StringUtil::toNumber(pieces[1]) : std::nullopt;
}
