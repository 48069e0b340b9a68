// Sample messages, and ways to read what has been laid out.
#pragma once

#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/MessageChannel.h"
#include "app/modules/Player/PlayerCache.h"

namespace Lines {

using Proto::Public::SPublicMiniPlayer;
using Proto::Public::SPublicNotice;
using Texts = std::vector<std::string>;

// The item tables behind the tests know both codes: the tests expect 21011 to read as 紫电剑 and
// 30000301 as 金创药. Code 5, used by line() for its third item, stands for one they do not know.
constexpr int SWORD = 21011, POTION = 30000301;

// Id 77 is what tests compare with when a link or menu acts on the sender, so changing it breaks
// them.
inline SPublicMiniPlayer player(std::string name = "石头", int id = 77) {
  return {.entityId = {.type = 1, .id = id}, .name = std::move(name), .career = 2, .level = 31, .online = 1};
}

// Takes the id from the player cache at the moment of the call, so a row counts as the player's
// own only while the cache still holds that id.
inline SPublicMiniPlayer myself() {
  SPublicMiniPlayer me = player("柳听澜");
  me.entityId = Cache::playerCache().getEntityId();
  me.career = 1;
  return me;
}

/// It carries a sword as "[3,9]", a potion as "[3,10]" and an unknown item as "[3,11]".
inline ChatLine line(std::string talk, const SPublicMiniPlayer& sender = player(), ChatType flags = {}) {
  // The world bit is added to the given flags, so a voice line is a world line too.
  return {.chatType = flags.with(ChatType::EChatTypeWorld),
          .actorId = sender.entityId.id,
          .name = sender.name,
          .talk = std::move(talk),
          .fromPlayer = sender,
          .playerItems = {{.uid = "9", .itemCode = SWORD, .itemAmount = 1, .posType = 3},
                          {.uid = "10", .itemCode = POTION, .itemAmount = 1, .posType = 3},
                          {.uid = "11", .itemCode = 5, .itemAmount = 1, .posType = 3}}};
}

inline ChatLine voice(std::string talk, const SPublicMiniPlayer& sender = player()) {
  return line(std::move(talk), sender, ChatType::EChatTypeVoiceMessage);
}

// The three players make PLAYER,0 to PLAYER,2 valid; PLAYER,3 is the first index past the end.
inline SPublicNotice notice(std::string content, std::string msgKey = "") {
  return {.content = std::move(content),
          .publicMiniplayers = {player(), player("阿蘅", 78), player("老篾匠", 79)},
          .msgKey = std::move(msgKey)};
}

// Nothing is escaped, so a nested or broken element reaches the parser as written.
inline std::string tag(const std::string& fields) { return "<MsgObj>" + fields + "</MsgObj>"; }

inline std::string repeated(std::string_view text, std::size_t count) {
  std::string all;
  while (count-- > 0) all += text;
  return all;
}

inline std::shared_ptr<MessageChannel> newChannel(const ChatConfig::ChannelInfo& info,
                                                  ChatConfig::ViewType view) {
  return std::make_shared<MessageChannel>(MessageChannel::Params{.channelType = info.channelType,
                                                                 .viewType = view,
                                                                 .messageNum = info.messageNum,
                                                                 .cacheData = info.cacheData});
}

// Parses at once, without the queue or the ticks that inputMessage needs.
inline MessageRow::Ptr rowOf(MessageChannel& channel, ChatRecord record) {
  return channel.parseMessage(std::make_shared<ChatRecord>(std::move(record)));
}

/// The pieces in a container: "|" between two of one line, "/" before a lower line, "☺" for an emote.
inline std::string picture(const pv::Node& container) {
  std::string all;
  std::optional<double> y;
  for (const pv::Node::Ptr& piece : container.rawChildren()) {
    // The y axis points up, so a smaller y than that of the previous piece means a lower line.
    if (y) all += piece->getPositionY() < *y ? "/" : "|";
    y = piece->getPositionY();
    all += piece->findByName("emotion") ? "☺" : piece->getName() == "red_packet" ? "▣" : piece->caption();
  }
  return all;
}

}  // namespace Lines
