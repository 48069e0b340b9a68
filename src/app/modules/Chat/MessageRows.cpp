// The row builder of `MessageChannel`. A row holds a portrait, a name line and the content holder, and that
// holds the bubble, the icons and the parsed text, whose first line stands on its y 0.
#include "app/common/HtmlUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/ChatSpeechUtil.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/MessageParser.h"
#include "app/modules/Chat/ChatUtils/VoiceUtil.h"
#include "app/modules/Chat/MessageChannel.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Log.h"
#include "engine/draw/Font.h"

using ChatConfig::largeChatView;
using ChatConfig::privateChatView;
using ChatConfig::smallChatView;
using ChatConfig::unionChatView;
using ChatConfig::ViewType;
using pv::Node;

namespace {

constexpr double X_GAP = 1, Y_GAP = 5;
constexpr double LINE_START = 10;  // from the left edge of the content holder
constexpr double PORTRAIT_SCALE = 0.8;
constexpr double SMALL_CONTENT_WIDTH = 300;
constexpr double VOICE_HEIGHT = 35;

double viewWidthOf(ViewType view) { return view == largeChatView ? 371 : 486; }
/// The pages of the integration window have the room for large letters.
double fontSizeOf(ViewType view) { return view == smallChatView || view == largeChatView ? 20 : 24; }

double heightOfALine(ViewType view) {
  // Taken from the font at the view's size, so that bubbles, icons and text share one measure of a
  // line.
  return pv::Font::open(PVUI::FONT_FACE())->lineHeight(fontSizeOf(view));
}

// Parts

MessageRow::Ptr newRow(bool fromSelf) {
  const auto row = pv::make<MessageRow>();
  row->setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  row->setName("message");
  // Set before anything is added, because the voice bar and the layout both read it to choose
  // their side.
  row->fromSelf = fromSelf;
  return row;
}

// Anchored at the top left, the bubble grows to the right and downwards, as the text does. Its
// size is left to the layout, which knows the finished content.
Node::Ptr newBubble(const std::string& src, const pv::Insets& borders) {
  const auto bubble = PVUI::newScale9Sprite(
      {.anchorPoint = PVUI::POINT_LEFT_TOP, .style = {.src = src, .scale9Rect = borders}});
  bubble->setName("bubble");
  return bubble;
}

bool isRedPacket(const ChatLine& line) { return line.talk.find("REDMONEY") != line.talk.npos; }

/// Stands for everybody who is no player, and has no menu.
Node::Ptr newSystemPortrait() { return PVUI::newSprite({.src = ResManager::getRes(ResType::CHAT, "icon")}); }

// A red packet is tested first and has the same picture for both sides; `adjustPostition` mirrors
// it for the player's own. The other two pictures differ by sender, and their side borders of 8
// and 18 change places.
Node::Ptr newPlayerBubble(const ChatLine& line, bool fromSelf, double top) {
  if (isRedPacket(line))
    return newBubble(ResManager::getRes(ResType::RED_MONEY, "chat_bg"), {18, 8, top, 10});
  if (fromSelf) return newBubble(ResManager::getRes(ResType::CHAT, "self_message_bg"), {8, 18, top, 10});
  return newBubble(ResManager::getRes(ResType::CHAT, "others_message_bg"), {18, 8, top, 10});
}

/// The colour of the message's channel, else that of the channel which shows it.
std::string channelColorOf(ChatType messageType, ChatType channelType) {
  struct Color {
    ChatType type;
    const char* key;
  };
  // The world's value contains the private bit, so equal types go before shared bits.
  static constexpr Color colors[] = {{ChatType(), "channel_world"},
                                     {ChatType::EChatTypeWorld, "channel_world"},
                                     {ChatType::EChatTypeGuild, "channel_guild"},
                                     {ChatType::EChatTypeTeam, "channel_team"},
                                     {ChatType::EChatTypeCopy, "channel_copy"},
                                     {ChatType::EChatTypeActivity, "channel_action"},
                                     {ChatType::EChatTypeCross, "channel_cross"},
                                     {ChatType::EChatTypePrivate, "channel_private"}};
  // The passes go from strict to loose: the message's exact channel, then shared bits, then the
  // channel that shows it. Within a pass the order of the table decides, so the world entry has to
  // stay before the private one.
  for (const auto& [type, key] : colors)
    if (type == messageType.channel() && type.has(messageType)) return PVUI::getColorTypeEx(key);
  for (const auto& [type, key] : colors)
    if (type.has(messageType)) return PVUI::getColorTypeEx(key);
  for (const auto& [type, key] : colors)
    if (type == channelType) return PVUI::getColorTypeEx(key);
  // Reached when neither the message nor the showing channel matches an entry.
  return "#ffffff";
}

Node::Ptr newNameLine(const ChatLine& line, ChatType channelType, ViewType view) {
  // The tag stays empty outside the large view. There, a trumpet message shows the trumpet's tag
  // in place of its channel's, so that test comes first.
  std::string tag;
  if (view == largeChatView && line.chatType.has(ChatType::EChatTypeTrumpet))
    tag = formatText("【%s】", langReader::getString(103334));  // trumpet
  else if (view == largeChatView)
    tag = HtmlUtil::formatString(formatText("【%s】", ChatConfig::getNameByMsgType(line.chatType)),
                                 channelColorOf(line.chatType, channelType));
  const std::string name =
      HtmlUtil::formatString(" " + literal(line.name), PVUI::getColorTypeEx("chat_player1"));
  // The name stays at size 20 where the text is 24, so `min` matters in the larger views only.
  const auto nameLine =
      PVUI::newRichText({.anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                         .text = tag + name,
                         .style = {.size = std::min(fontSizeOf(view), 20.0), .outline = 0}});
  nameLine->setName("name");
  return nameLine;
}

/// Null unless the line names the sender's position in the guild.
Node::Ptr newPositionIcon(const ChatLine& line) {
  if (line.extend.empty()) return nullptr;
  // The number stands before the first `#` of the first extra field: "3#7" gives 3.
  const auto position = StringUtil::toNumber(StringUtil::split(line.extend.front(), "#").front());
  // Text that is no number, or a number too large for an `int`, means no icon; the cast below
  // would otherwise change the value.
  if (!position || !std::in_range<int>(*position)) return nullptr;
  const std::string src = ChatConfig::getGuildPositionIcon(true, static_cast<int>(*position));
  if (src.empty()) return nullptr;
  const auto icon = PVUI::newSprite({.src = src, .scale = 0.85});
  icon->setName("position");
  return icon;
}

/// Adds the icons of those `flags` that the message has, from `x` on, and returns the x after them.
double addFlagIcons(Node& holder, ChatType messageType, std::initializer_list<ChatType> flags, double x,
                    double lineH) {
  // Icons follow the order of `flags`, not that of the bits, so the caller decides which comes
  // first.
  for (const ChatType flag : flags) {
    if (!messageType.has(flag)) continue;
    const bool isTrumpet = flag == ChatType::EChatTypeTrumpet;
    const char* name = isTrumpet ? "trumpet" : flag == ChatType::EChatTypeGuildRoll ? "dice1" : "shoes";
    const auto icon = PVUI::newSprite(
        {.y = lineH / 2, .src = ResManager::getRes(ResType::CHAT, name), .scale = isTrumpet ? 0.6 : 0.8});
    // The content size leaves out the scale, so the width is scaled here. A trumpet takes its own
    // width and the gap, the others a fixed 28. From x 10, the dice stands at 22 and leaves x at
    // 38; a trumpet 24 wide then stands at 50 and leaves x at 63.
    const double width = icon->getContentSize().width * icon->getScale();
    icon->setName(name);
    icon->setPositionX(x + (isTrumpet ? width / 2 : 12));
    holder.addChild(icon);
    x += isTrumpet ? width + X_GAP : 28;
  }
  return x;
}

/// Empty for a text that names no recording of the voice service.
VoiceUtil::Recording recordingOf(const ChatLine& line) {
  const VoiceUtil::Recording recording = VoiceUtil::recordingOf(line.talk);
  // A recording elsewhere is dropped as a whole, so neither its address nor its length is used.
  return recording.address.starts_with(VoiceUtil::addressOf("")) ? recording : VoiceUtil::Recording{};
}

struct VoiceBar {
  ViewType viewType = {};
  // `x` is where the bar may begin, after any icons already placed; `lineH` serves to centre its
  // parts on the first line.
  double x = 0, lineH = 0;
  std::function<void()> onTap = {};
};

/// Adds the voice bar, and moves the start of the text below it.
void parseVoiceMsg(Node& holder, MessageRow& row, const ChatLine& line, const VoiceBar& bar,
                   MessageParser::ChatParams& text) {
  // Rounds up to whole seconds: 1 ms shows as 1, 4200 ms as 5, and 0 stays 0.
  const int seconds = (recordingOf(line).milliseconds + 999) / 1000;
  const std::vector<std::string> fields = StringUtil::split(line.talk, "&");
  // The written text is the fifth field between `&` signs. With fewer fields, or an empty fifth,
  // no room is made for it below.
  const bool hasText = fields.size() >= 5 && !fields[4].empty();
  const bool hasBubble = bar.viewType != smallChatView;
  const double middle = bar.lineH / 2;
  // In somebody else's message the bar moves 10 to the right, except in the small view, which has
  // no bubble.
  const double start = bar.x + (hasBubble && !row.fromSelf ? 10 : 0);
  double x = start + 30;
  if (hasBubble) {
    // The bar keeps its least width up to 5 seconds and grows from there: 10 seconds give 30 + 15
    // = 45 in the large view and 85 + 30 = 115 in the others.
    const int beyond = std::max(0, seconds - 5);
    const double width = bar.viewType == largeChatView ? 30 + 3 * beyond : 85 + 6 * beyond;
    const auto bubble =
        PVUI::newButton({.x = start + width / 2,
                         .y = middle,
                         .width = width,
                         .height = VOICE_HEIGHT,
                         .style = {.normal = {.skin = {ResManager::getRes(ResType::CHAT, "voice_bg"),
                                                       pv::Insets{8, 16, 8, 8}}}},
                         .onClick = bar.onTap});
    bubble->setName("voice_bar");
    holder.addChild(bubble);
    x = start + width + X_GAP;
  }

  // The row is captured by reference because an owning pointer, held by a part of the row itself,
  // would keep the row alive for good.
  const auto speaker = PVUI::newImage({.x = start + 18,
                                       .y = middle,
                                       .style = {.src = ResManager::getRes(ResType::CHAT, "voice")},
                                       .onClick = [&row] { row.removeUnreadMark(); }});
  speaker->setName("speaker");
  speaker->setSwallowTouches(false);  // it covers most of a short bar
  holder.addChild(speaker);
  const auto length = PVUI::newLabel({.x = x,
                                      .y = middle,
                                      .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                      .text = formatText("%d\"", seconds),
                                      .style = {.size = 20, .color = PVUI::COLOR_GREEN}});
  holder.addChild(length);
  if (!line.hadRead) {
    // The mark keeps at least 30 from the start of the length: a label 20 wide puts it at x + 30,
    // one 40 wide at x + 45. Its name is what `removeUnreadMark` looks for.
    const auto mark = PVUI::newSprite({.x = x + std::max(30.0, length->getContentSize().width + 5),
                                       .y = middle,
                                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                       .src = ResManager::getRes(ResType::CHAT, "messge_unread")});
    mark->setName(MessageRow::UNREAD_MARK);
    holder.addChild(mark);
  }

  // Lets a private row put its icons behind the bar; `parseChatPrivate` passes this offset to
  // `addFlagIcons`.
  text.voiceXOffset = x + 40;
  text.xOffset = LINE_START;
  text.yOffset = hasBubble ? -8 : 0;
  // Negative is down. With a bubble, written text starts at -8 - 35 = -43; in the small view it
  // goes down by one line. Without text the offset stays as it was, since there is nothing to
  // clear the bar.
  if (hasText) text.yOffset -= hasBubble ? VOICE_HEIGHT : bar.lineH;
}

MessageParser::ChatParams textParamsOf(const ChatLine& line, bool fromSelf, ViewType view) {
  // Holds what both kinds of player message share. The content width and the line height are
  // missing here, and each caller must set them before parsing.
  return {.talk = line.talk,
          .fromPlayer = line.fromPlayer,
          .playerItems = line.playerItems,
          .fromSelf = fromSelf,
          .contentOffsetX = LINE_START,
          .xOffset = view == smallChatView ? 5 : LINE_START,
          .xGap = X_GAP,
          .yGap = Y_GAP,
          .fontSize = fontSizeOf(view),
          .viewType = view,
          .shadow = view == smallChatView};
}

// Returns null so that a caller can log and give up in one step. The channel treats such a message
// like any other that has no row.
MessageRow::Ptr refuse(std::string_view what) {
  pv::Log::line(formatText("MessageChannel: invalid markup in %s", what));
  return nullptr;
}

// Layout

struct Parts {
  Node::Ptr holder = PVUI::newNode();
  // A small row leaves these null. The other two layouts use the portrait and the bubble without a
  // test, so both must be set for them; the name line and the position icon stay optional.
  Node::Ptr portrait = {}, bubble = {}, nameLine = {}, positionIcon = {};
  double lineH = 0;

  pv::Size portraitSize() const {
    // Computed from the unscaled size, so it gives the same result before and after
    // `placePortrait` sets the scale.
    const pv::Size size = portrait->getContentSize();
    return {size.width * PORTRAIT_SCALE, size.height * PORTRAIT_SCALE};
  }
  /// Places the portrait: centred beside a low bubble, else hanging from the top of the row.
  void placePortrait(double x, double rowHeight, bool centred, double lift = 0) const {
    portrait->setScale(PORTRAIT_SCALE);
    portrait->setAnchorPoint(centred ? PVUI::POINT_CENTER : PVUI::POINT_CENTER_TOP);
    // In a row 100 high the centre goes to 50, or else the top edge to 95. The anchor changes
    // along with the rule, so both lines depend on `centred`.
    portrait->setPosition(x, (centred ? rowHeight / 2 : rowHeight - 5) + lift);
  }
  void addTo(MessageRow& row) const {
    // The bubble lies in the holder, below the text and the icons, and so moves along with them.
    if (bubble) holder->addChild(bubble, -1);
    for (const Node::Ptr& part : {portrait, positionIcon, nameLine, holder})
      if (part) row.addChild(part);
  }
};

void layOutSmallRow(MessageRow& row, const Parts& parts) {
  const pv::Size content = parts.holder->getContentSize();
  // The first line stands on the holder's y 0 and further lines hang below it. With content 60
  // high and lines of 24 the holder goes to 36, so the first line ends at the row's top and the
  // last one reaches its bottom.
  parts.holder->setPositionY(content.height - parts.lineH);
  row.setContentSize({content.width + 15, content.height});
  parts.addTo(row);
}

void layOutNotice(MessageRow& row, const Parts& parts) {
  const pv::Size content = parts.holder->getContentSize(), icon = parts.portraitSize();
  // The width of a single line leaves out the line's start.
  const double margin = content.height > parts.lineH ? 0 : LINE_START;
  // A single line of 200 by 24 gets a bubble of 230 by 34. Beside an icon 64 high the row becomes
  // 79 high, and both are centred.
  const pv::Size bubble{content.width + margin + 20, content.height + 10};
  const double height = std::max(bubble.height, icon.height) + 15;
  const bool centred = icon.height >= bubble.height;
  parts.bubble->setContentSize(bubble);
  // In the holder's coordinates: 5 above the top of the first line.
  parts.bubble->setPosition(-10, parts.lineH + 5);
  parts.placePortrait(icon.width / 2 + X_GAP, height, centred);
  // In the centred case, half the rest above and below the first line puts a bubble of one line in
  // the middle of the row. Otherwise the bubble's top ends 5 below the row's top, level with the
  // portrait.
  parts.holder->setPosition(icon.width + 12,
                            centred ? (height - parts.lineH) / 2 : height - parts.lineH - 10);
  row.setContentSize({bubble.width + X_GAP + icon.width, height});
  parts.addTo(row);
}

/// The distances around the text of a player's message.
struct Margins {
  double bubbleHeight;  // beyond the content's
  double bubbleTop;     // above the first line
  double holderDrop;    // below two lines from the row's top, in a private row below one
};

// Small rows have no bubble and do not come here, so the last line serves the guild's view.
Margins marginsOf(ViewType view, bool isVoice) {
  if (view == largeChatView) return isVoice ? Margins{20, 12, 18} : Margins{10, 5, 13};
  if (view == privateChatView) return isVoice ? Margins{27, 12, 20} : Margins{25, 12, 20};
  return isVoice ? Margins{27, 18, 26} : Margins{25, 11, 21};
}

/// Lays out the row of a player's message.
void adjustPostition(MessageRow& row, const Parts& parts, const ChatLine& line, ViewType view) {
  const bool isPrivate = view == privateChatView;
  const Margins margins = marginsOf(view, line.isVoice());
  const pv::Size content = parts.holder->getContentSize(), avatar = parts.portraitSize();
  const pv::Size bubble{content.width + 28, content.height + margins.bubbleHeight};
  const double lineH = parts.lineH;
  // A private row has no name line, so its bubble moves up by that height.
  const double nameHeight = isPrivate ? 0 : lineH;
  const double textHeight = bubble.height + nameHeight + (isPrivate ? 5 : 2);
  // Large view, one line of text 24 high: the bubble is 34, and with the name and 2 more the text
  // side is 60. An avatar of 64 is higher, so the row is 69 and the portrait is centred.
  const double height = std::max(textHeight, avatar.height) + 5;
  const bool centred = avatar.height >= textHeight;

  // Other people's text starts to the right of their avatar. The player's own starts at the left,
  // with the avatar behind the bubble.
  const double holderX = !row.fromSelf ? avatar.width + 8 : isPrivate ? -5 : 0;
  parts.holder->setPosition(holderX, height - nameHeight - lineH - margins.holderDrop);

  const bool mirrored = row.fromSelf && isRedPacket(line);
  const double bubbleX = mirrored ? 0 : row.fromSelf ? 3 : isPrivate ? -5 : -8;
  parts.bubble->setContentSize(bubble);
  parts.bubble->setPosition(bubbleX, lineH + margins.bubbleTop);
  // The flip turns the bubble about its anchor. With the anchor at the right edge and x 0, the
  // flipped picture again covers 0 to its width; with the left anchor it would reach out to the
  // left of the text.
  if (mirrored) {
    parts.bubble->setAnchorPoint(PVUI::POINT_RIGHT_TOP);
    parts.bubble->setScaleX(-1);
  }

  // With a bubble 228 wide and an avatar of 64, the avatar's centre is at 261 for the player's own
  // message and at 33 for others.
  const double avatarX = (row.fromSelf ? bubble.width : 0) + avatar.width / 2 + X_GAP;
  parts.placePortrait(avatarX, height, centred, line.plat_vip > 0 ? 3 : -3);

  if (parts.nameLine) {
    // The player's own name ends 10 before the bubble's right edge, so its start depends on its
    // width; other names start 3 beyond the avatar.
    const double width = parts.nameLine->getContentSize().width, right = bubbleX + bubble.width;
    parts.nameLine->setPosition(row.fromSelf ? right - 10 - width : avatar.width + 3, height - lineH - 10);
    // The icon stands on the outer side of the name: before the player's own, behind anybody
    // else's.
    if (parts.positionIcon)
      parts.positionIcon->setPosition(row.fromSelf ? right - 30 - width : avatar.width + 25 + width,
                                      height - lineH + 5);
  }
  row.setContentSize({bubble.width + avatar.width + X_GAP, height});
  parts.addTo(row);
}

bool changesGuildMembers(std::string_view msgKey) {
  static constexpr std::string_view keys[] = {"guild_leader",         "guild_player_be_kicked_out",
                                              "guild_player_leave",   "guild_member",
                                              "guild_elite",          "guild_presbyter",
                                              "guild_deputy_leader",  "guild_welcome_exp1",
                                              "guild_position_modify"};
  // Compares whole keys, so a key that merely begins like one of these does not count.
  return std::ranges::count(keys, msgKey) > 0;
}

}  // namespace

MessageRow::Ptr MessageChannel::parseMessage(const Message& message) {
  // The line's pointer shares ownership with the whole record. The row therefore keeps the message
  // alive, and a flag set on the line is seen by every queue that holds the message.
  if (auto* line = std::get_if<ChatLine>(message.get()))
    return line->isFightReport ? nullptr : parseChatLine({message, line});

  const auto* notice = std::get_if<Proto::Public::SPublicNotice>(message.get());
  if (!notice) return nullptr;
  const MessageRow::Ptr row = parseNotice(*notice);
  // Raised even if the notice has no row. Listeners run before this returns and may change the
  // channel, which is why `continueSwitch` checks its switch after the call.
  if (viewType_ == unionChatView && changesGuildMembers(notice->msgKey))
    EventDispatcher::dispatchEvent(EventType::UPDATE_CHAT_VIEW);
  return row;
}

MessageRow::Ptr MessageChannel::parseChatLine(const std::shared_ptr<ChatLine>& line) {
  // Done before the row is built, so that a tap on the avatar finds the sender's data.
  rememberSender(line->fromPlayer);
  const MessageRow::Ptr row = newRow(line->actorId == Cache::playerCache().getActorId());
  Parts parts{.lineH = heightOfALine(viewType_)};
  MessageParser::ChatParams text = textParamsOf(*line, row->fromSelf, viewType_);
  text.lineH = parts.lineH;
  text.contentWidth = SMALL_CONTENT_WIDTH;
  // A small row consists of the holder alone and keeps the fixed content width set above.
  if (viewType_ != smallChatView) {
    parts.portrait = MapDefines::EntityUtil::isMiniPlayerValid(line->fromPlayer)
                         ? newAvatar(line->fromPlayer, false)
                         : newSystemPortrait();
    parts.bubble = newPlayerBubble(*line, row->fromSelf, 30);
    parts.nameLine = newNameLine(*line, channelType, viewType_);
    if (viewType_ == unionChatView) parts.positionIcon = newPositionIcon(*line);
    // Uses the portrait's unscaled width: in the large view a portrait of 80 leaves 371 - 80 - 34
    // = 257 for the text.
    text.contentWidth = viewWidthOf(viewType_) - parts.portrait->getContentSize().width - 34;
  }

  // Icons come first on the line, so the text or the voice bar starts where they end. The bar
  // below reads this offset and then replaces it.
  text.xOffset =
      addFlagIcons(*parts.holder, line->chatType,
                   {ChatType::EChatTypeGuildRoll, ChatType::EChatTypeSendPos, ChatType::EChatTypeTrumpet},
                   text.xOffset, parts.lineH);
  if (line->isVoice())
    parseVoiceMsg(*parts.holder, *row, *line, {viewType_, text.xOffset, parts.lineH, onVoiceTap(line, row)},
                  text);
  // The parts are not in the row yet, so a refusal leaves nothing to undo.
  if (!MessageParser::parseChatContent(*parts.holder, text)) return refuse("a player's message");

  if (viewType_ == smallChatView)
    layOutSmallRow(*row, parts);
  else
    adjustPostition(*row, parts, *line, viewType_);
  return row;
}

// Does not look at `viewType_`: sizes and layout are those of the private view, whatever the
// channel is showing.
MessageRow::Ptr MessageChannel::parseChatPrivate(const std::shared_ptr<ChatLine>& line) {
  rememberSender(line->fromPlayer);
  const MessageRow::Ptr row = newRow(line->actorId == Cache::playerCache().getActorId());
  const Parts parts{.portrait = newAvatar(line->fromPlayer, true),
                    .bubble = newPlayerBubble(*line, row->fromSelf, 25),
                    .lineH = heightOfALine(privateChatView)};
  MessageParser::ChatParams text = textParamsOf(*line, row->fromSelf, privateChatView);
  text.contentWidth = viewWidthOf(privateChatView) - parts.portrait->getContentSize().width - 31;
  text.lineH = parts.lineH;
  text.yGap = 0;

  if (line->isVoice())
    parseVoiceMsg(*parts.holder, *row, *line,
                  {privateChatView, text.xOffset, parts.lineH, onVoiceTap(line, row)}, text);
  // A reference, so the offset that the parser reads is moved itself. In a voice message the icons
  // follow the bar, which therefore has to be added first; otherwise they precede the text.
  double& x = line->isVoice() ? text.voiceXOffset : text.xOffset;
  x = addFlagIcons(*parts.holder, line->chatType, {ChatType::EChatTypeSendPos, ChatType::EChatTypeGuildRoll},
                   x, parts.lineH);
  if (!MessageParser::parseChatContent(*parts.holder, text)) return refuse("a private message");

  adjustPostition(*row, parts, *line, privateChatView);
  return row;
}

MessageRow::Ptr MessageChannel::parseNotice(const Proto::Public::SPublicNotice& notice) const {
  const bool isSmall = viewType_ == smallChatView;
  const double fontSize = fontSizeOf(viewType_);
  // The world channel and one without a type show the system's name; the others show the name that
  // belongs to the notice's own type.
  const bool isGeneral = channelType == ChatType() || channelType == ChatType::EChatTypeWorld;
  const std::string source = isGeneral ? langReader::getString(103333)  // system
                                       : ChatConfig::getNameByMsgType(ChatType(notice.type));
  const auto tag = PVUI::newLabel({.x = 4,
                                   .text = formatText("【%s】", source),
                                   .style = {.size = fontSize, .color = PVUI::htmlColor2Rgb("#f01313")}});
  // The tag is measured, not the font, because the notice's first line runs on beside it.
  Parts parts{.lineH = tag->getContentSize().height};
  parts.holder->addChild(tag);
  double contentWidth = SMALL_CONTENT_WIDTH;
  if (!isSmall) {
    parts.portrait = newSystemPortrait();
    parts.bubble = newBubble(ResManager::getRes(ResType::CHAT, "others_message_bg"), {18, 8, 25, 10});
    contentWidth = viewWidthOf(viewType_) - parts.portrait->getContentSize().width - 41;
  }
  // The first line begins after the tag: 4 + 80 + 1 = 85 for a tag 80 wide. Further lines can
  // start at the content offset.
  const MessageParser::NoticeParams text{.contentWidth = contentWidth,
                                         .contentOffsetX = LINE_START,
                                         .xOffset = tag->getPositionX() + tag->getContentSize().width + X_GAP,
                                         .xGap = X_GAP,
                                         .yGap = isSmall ? 1 : Y_GAP,
                                         .fontSize = fontSize,
                                         .isEnabled = !isSmall,
                                         .lineH = parts.lineH,
                                         .shadow = isSmall};
  if (!MessageParser::parseBrocastContent(*parts.holder, notice, text)) return refuse("a notice");

  // A notice has no sender, so its row is laid out on the side of the others.
  const MessageRow::Ptr row = newRow(false);
  if (isSmall)
    layOutSmallRow(*row, parts);
  else
    layOutNotice(*row, parts);
  return row;
}

// Static, as it takes the text as it is and needs neither the channel's view nor its senders. The
// letters have the size of the guild's view.
MessageRow::Ptr MessageChannel::parseEvent(const Proto::Public::SPublicNotice& message) {
  const auto text = PVUI::newRichText({.x = LINE_START,
                                       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                       .text = message.content,
                                       .style = {.size = fontSizeOf(unionChatView), .outline = 0}});
  const MessageRow::Ptr row = newRow(false);
  row->addChild(text);
  row->setContentSize(text->getSize());
  return row;
}

// Taps. A window may keep a row for longer than its channel lives.

Node::Ptr MessageChannel::newAvatar(const MiniPlayer& sender, bool isInPrivateChat) {
  const auto showMenu = [self = weak_from_this(), sender, isInPrivateChat](const PVUI::AvatarClick& click) {
    const auto channel = self.lock();
    // Looked up at the tap, so the menu gets data newer than the row's. Once the channel is gone,
    // or the sender has dropped out of the list, the tap does nothing.
    const MiniPlayer* player = channel ? channel->getMiniPlayerByEntityId(sender.entityId) : nullptr;
    if (!player) return;
    // The row's own copy then names the right role, though its data may be older.
    if (player->actorId != sender.actorId) player = &sender;  // two roles may share an entity id
    ChatUtil::showPlayerMenu(click.sender, *player, {.isInPrivateChat = isInPrivateChat});
  };
  const auto avatar = PVUI::CustomAvatar::create({.miniPlayer = sender, .onClick = showMenu});
  avatar->setName("avatar");
  return avatar;
}

std::function<void()> MessageChannel::onVoiceTap(std::shared_ptr<ChatLine> line, const MessageRow::Ptr& row) {
  // The row is held weakly because its own voice bar keeps this callback. The line is held
  // strongly, so its flags remain usable without the row.
  return owned([this, line = std::move(line), row = std::weak_ptr(row)] { playVoice(line, row); });
}

void MessageChannel::playVoice(const std::shared_ptr<ChatLine>& line, const std::weak_ptr<MessageRow>& row) {
  // A voice message comes in one of two forms, a recording at an address or a `VoiceContent`. Text
  // that gives neither is left alone, with its mark in place.
  const VoiceUtil::Recording recording = recordingOf(*line);
  const std::optional<VoiceContent> voice = VoiceContent::parse(line->talk);
  if (!voice && recording.milliseconds == 0) return;
  if (const auto tapped = row.lock()) tapped->removeUnreadMark();
  // `exchange` sets the flag and gives the old one, so the other views are told at the first tap
  // and not at repeats.
  if (!std::exchange(line->hadRead, true)) updateVoiceMsgState(line->talk);

  if (!voice) return VoiceUtil::PlayRecord(recording.address);  // from the bottom bar
  // The recordings of earlier sessions are gone.
  if (line->actorId == Cache::playerCache().getActorId() && ChatSpeechUtil::isRecorded(voice->fileName))
    return ChatSpeechUtil::startPlaySelf(voice->fileName);
  // Nothing can be fetched without a request, though the message counts as heard by now.
  if (voice->requestId.empty()) return;
  const std::string& audioID = voice->audioID;
  // Both must hold: the flag on the message and the file itself. If either is missing, the
  // recording is fetched again.
  if (line->downloadSuccess && ChatSpeechUtil::isDownloaded(audioID)) {
    ChatSpeechUtil::starPlay(audioID);
    return;
  }
  // The callback gets its own copy of the id, since `voice` ends with this call.
  ChatSpeechUtil::download(audioID, owned([line, row, audioID](bool success) {
                             if (!success) return;
                             // Kept on the message even if the row has gone, so that a later tap
                             // can play the file without a new download.
                             line->downloadSuccess = true;
                             const auto tapped = row.lock();
                             // The download may end after the player has left the channel, and
                             // then it should not start to sound.
                             if (tapped && tapped->isRunning()) ChatSpeechUtil::starPlay(audioID);
                           }));
}
