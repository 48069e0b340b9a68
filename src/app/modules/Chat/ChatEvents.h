// The events of the chat.
#pragma once

#include <memory>
#include <optional>

#include "app/gamedefine/client/EventType.h"
#include "app/modules/Chat/ChatConfig.h"
#include "engine/scene/Node.h"

class ItemData;

// Sending

/// Sends a line. The main interface names a channel by `cId`, the chat windows by `chatType`.
struct EventType::ChatSendMessage {
  Define::EChannelId cId = {};
  std::string content;
  bool isVoice = false;
  /// Replaces `cId`. A type that the server has no channel for is refused with a tip.
  std::optional<ChatType> chatType = {};
  /// The line goes to this player alone, whatever the channel.
  std::optional<Proto::Public::SPublicMiniPlayer> toPlayer = {};
};
struct EventType::ChatThrowDice {
  std::optional<ChatType> chatType = {};  // absent: the dice flag and the current channel
};
struct EventType::ChatSendPosition {
  std::optional<ChatType> channelType = {};  // absent: the current channel
};
/// A recording has been uploaded.
struct EventType::ChatSendSpeechMessage {
  std::string fileName;
  std::string content;  // the recognised text
  std::string audioID;
  std::string requestId;
  std::optional<ChatTarget> target = {};  // where it was recorded; absent: the current channel
};

// Receiving

/// Hands a record to the chat, mostly a notice.
struct EventType::ChatReceiveMessage {
  std::optional<ChatRecord> record = {};
};
/// The chat has received a record.
struct EventType::ChatMsg {
  ChatRecord record = {};
};
/// A voice message has been played.
struct EventType::ChatUpdateVoiceState {
  ChatType chatType = {};
  std::string content;
};

/// Drops the queued notices of a kind of dungeon.
struct EventType::ChatRemoveBroadcast {
  int copyType = 0;
};
/// Queued notices with these keys have been dropped.
struct EventType::MsgRemoveBroadcast {
  struct Key {
    std::string text;
    bool patterned = false;  // a `TextPattern`; otherwise the whole key
  };
  std::vector<Key> keys;
};

// The strip and the emote picker

/// The player has picked a channel on the bottom bar.
struct EventType::ChatChannel {
  Define::EChannelId channel = {};
};
struct EventType::ChatSetPos {
  double y = 0;
};

// The chat windows

struct EventType::OpenChatView {
  ChatConfig::ViewType viewType = {};
  std::optional<Proto::Public::SPublicMiniPlayer> miniPlayer = {};  // the partner of a private chat
  std::optional<ChatType> channelType = {};                         // the large window's first channel
  bool sendDiceMsg = false;
};
struct EventType::OpenPrivateChatview {
  std::optional<Proto::Public::SPublicMiniPlayer> miniPlayer = {};
};
/// Closes whichever window is open.
struct EventType::CloseChatView {
  ChatConfig::ViewType viewType = {};
};
struct EventType::CahtTargetChange {
  Proto::Public::SPublicMiniPlayer miniPlayer = {};
};
/// Takes a conversation off the list of private ones.
struct EventType::PrivateChannelChange {
  std::int64_t actorId = 0;
};
/// The shown channel has built a row, or dropped its oldest.
struct EventType::ChatMessageUpdate {
  bool add = false;
  bool fromSelf = false;
  pv::Node::Ptr rowNode = {};
};
/// Inserts into the input box.
struct EventType::ChatInputMessage {
  enum class Kind { normal, special, item, emotion };
  Kind kind = Kind::normal;
  std::string content = {};  // the phrase, the markup or the emote's code
  std::shared_ptr<const ItemData> item = {};
};
struct EventType::ChatAutoInputMessage {
  std::string content;
};
/// A channel that is not on screen has news, or no longer.
struct EventType::ShowNotificationFlag {
  bool isShow = false;
  ChatType channelType = {};
  std::optional<Proto::Public::SPublicMiniPlayer> miniPlayer = {};  // the oldest private partner with news
};
struct EventType::EnterActivityScene {
  bool isEnter = false;
};
struct EventType::ChatGetMapPlayerinfo {
  int num = 0;
};
