// Lays out the text of chat messages and notices, with their markup: links, emotes and colours.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "app/modules/Chat/ChatConfig.h"
#include "engine/scene/Node.h"

namespace MessageParser {

// In both layouts the bottom of the first line is at y 0, and further lines go downwards.

struct ChatParams {
  std::string_view talk = {};  // with the chat's markup; never read as rich text
  Proto::Public::SPublicMiniPlayer fromPlayer = {};
  std::span<const Proto::Public::SPlayerItem> playerItems = {};
  bool fromSelf = false;
  double contentWidth = 0;
  double contentOffsetX = 0;  // where further lines start
  double xOffset = 0, yOffset = 0;
  double xGap = 0, yGap = 0;
  double voiceXOffset = 0;  // above 0 for a voice message: the width of its bar
  double fontSize = 20;
  bool isBroadcast = false;  // only chooses the text colour
  bool isEnabled = true;     // links respond to taps
  double lineH = 23;
  std::optional<ChatConfig::ViewType> viewType = {};
  bool shadow = false;
};
/// Fills the container with a player's message and sets its size. False if an element is invalid.
bool parseChatContent(pv::Node& container, const ChatParams& params);

/// The message in plain words, for the strip: an item by its name, a place by its scene.
std::string wordsOf(const ChatLine& line);

struct NoticeParams {
  double contentWidth = 0;
  double contentOffsetX = 0;  // where further lines start
  double xOffset = 0;
  double xGap = 0, yGap = 0;
  double fontSize = 20;
  bool isBroadcast = false;  // one rich text without links, for the marquees
  bool isEnabled = true;     // links respond to taps
  double lineH = 23;
  bool shadow = false;
  double outline = 0;  // a broadcast always has 1
};
/// Fills the container with a notice and sets its size. False if an element is not closed.
bool parseBrocastContent(pv::Node& container, const Proto::Public::SPublicNotice& msg,
                         const NoticeParams& params);

/// The notice's own content, or the template of its key filled with its parameters.
std::string getContentByMsgKey(const Proto::Public::SPublicNotice& msg);

/// A notice's text, cut at its first element.
struct Info {
  std::string_view before = {};
  std::vector<std::string> fields = {};  // the first is the kind; none without an element
  std::string_view after = {};
};
/// `nullopt` if the element is not closed.
std::optional<Info> getInfo(std::string_view content);

}  // namespace MessageParser
