// What the chat receives, in the form that the strip and the chat windows read.
#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "app/gamedefine/server/SystemParamDef.h"
#include "schema/binary/chat.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/gamepublic.h"

/// A set of `EChatType` bits: a channel of the chat windows, and flags such as dice or voice. Empty is the
/// comprehensive channel. The world's value contains the private bit, so compare channels with `==`.
struct ChatType {
  using enum Proto::Public::EChatType;

  int bits = 0;

  constexpr ChatType() = default;
  constexpr explicit ChatType(int value) : bits(value) {}
  constexpr ChatType(Proto::Public::EChatType type) : bits(static_cast<int>(type)) {}

  /// Whether the two share a bit.
  constexpr bool has(ChatType other) const { return (bits & other.bits) != 0; }
  constexpr ChatType with(ChatType other) const { return ChatType(bits | other.bits); }
  /// The bits for dice, position, trumpet and voice.
  constexpr ChatType flags() const {
    const ChatType all = ChatType(EChatTypeGuildRoll)
                             .with(EChatTypeSendPos)
                             .with(EChatTypeTrumpet)
                             .with(EChatTypeVoiceMessage);
    return ChatType(bits & all.bits);
  }
  /// All other bits.
  constexpr ChatType channel() const { return ChatType(bits & ~flags().bits); }

  friend constexpr bool operator==(const ChatType&, const ChatType&) = default;
};

/// A channel of the chat windows. A private one has a partner.
struct ChatTarget {
  ChatType channelType = {};
  std::optional<Proto::Public::SPublicMiniPlayer> miniPlayer = {};
};

/// A line that a player has said. `name` and `talk` are valid UTF-8 of one line and of limited length, but
/// they are still the player's: pass them through `literal` before they go into rich text.
struct ChatLine {
  Define::EChannelId channelId = {};  // for the strip
  ChatType chatType = {};             // for the windows: world or guild, with the flags
  std::int64_t actorId = 0;
  std::string name = {};
  int sex = 0;
  std::string talk = {};
  Proto::Public::SPublicMiniPlayer fromPlayer = {};
  std::vector<std::string> extend = {};  // the first starts with the guild position and "#"
  int plat_vip = 0;
  std::vector<Proto::Public::SPlayerItem> playerItems = {};
  bool isFightReport = false;  // then `talk` is the server's rich text

  // Set by the chat windows for a voice message.
  bool hadRead = false;
  bool downloadSuccess = false;

  bool isVoice() const { return chatType.has(ChatType::EChatTypeVoiceMessage); }

  static ChatLine from(const Protos::ServerSendChat& message);
  static ChatLine from(const Protos::ServerSendFightTipMsg& report);
  static ChatLine from(const Proto::Game::SChatMsg& message);
  /// A private line.
  static ChatLine from(const Protos::CommChatContent& line, const Proto::Public::SPublicMiniPlayer& sender);
};

using ChatRecord =
    std::variant<ChatLine, Proto::Public::SPublicNotice, Protos::ServerSendTipMsg, Proto::Game::SChatMsg>;

/// The text of a voice message of the chat windows: five fields joined by "&".
struct VoiceContent {
  static constexpr int MAX_SECONDS = 60;

  std::string fileName = {};
  std::string requestId = {};
  std::string audioID = {};
  int seconds = 0;
  std::string text = {};

  /// Whether a received name is safe in a path and an address: 1 to 64 letters, digits, "_" and "-".
  static bool isPlainName(std::string_view name);
  /// `nullopt` without exactly five fields, or if the file name or the audio id is no plain name. The length
  /// is clamped to 0 … `MAX_SECONDS`.
  static std::optional<VoiceContent> parse(std::string_view content);
  /// Replaces "&" in the text, which would make a sixth field.
  std::string toContent() const;
};

/// The text of an emote of the strip: "|emjoy|7".
namespace EmoteContent {

std::string of(int number);
/// The number after the first marker, which need not be that of an emote; `nullopt` without one.
std::optional<std::int64_t> parse(std::string_view content);

}  // namespace EmoteContent
