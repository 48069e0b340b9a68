// The markup of players' messages. That of notices is in NoticeParser.cpp.
#include "app/modules/Chat/ChatUtils/MessageParser.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/public/UIUtil.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatUtils/LineFlow.h"
#include "app/modules/Chat/ChatUtils/MessageObjCreator.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Player/MenuEvents.h"
#include "engine/core/Utf8.h"
#include "engine/draw/TextLines.h"

namespace MessageParser {
namespace {

using namespace MessageObjCreator;
using Proto::Public::SPlayerItem;
using pv::Node;

constexpr std::size_t RUN_LENGTH = 15;  // characters in a line of text
constexpr std::u32string_view MARKS = U"，。、；：？！…”）》";
constexpr std::string_view RED_PACKET_TAG = "<MsgObj>REDMONEY";
constexpr double RED_PACKET_HEIGHT = 70;

enum class Kind { text, color, coordinate, invite, block, redPacket, item, emotion };

struct Piece {
  Kind kind = Kind::text;
  std::string text = {};  // of an element: its source, with the tags
};
using Pieces = std::vector<Piece>;

// Reading

/// Finds the first element of one kind in a text; empty if there is none.
using Finder = std::function<std::string_view(std::string_view text)>;

// The match includes both tags. The closing tag is searched only behind the opening one, and an
// opening tag that is never closed gives no match, so it stays in the text as typed.
Finder between(std::string_view opening, std::string_view closing) {
  return [=](std::string_view text) -> std::string_view {
    const std::size_t begin = text.find(opening);
    if (begin == text.npos) return {};
    const std::size_t end = text.find(closing, begin + opening.size());
    return end == text.npos ? std::string_view() : text.substr(begin, end + closing.size() - begin);
  };
}

// An item is referred to by its position type and uid, so one with type 1 and uid 25 answers to
// "[1,25]". The pointer leads into the caller's span and is null if the message does not carry
// such an item.
const SPlayerItem* itemOf(std::string_view reference, std::span<const SPlayerItem> items) {
  const auto found = std::ranges::find(items, reference, [](const SPlayerItem& item) {
    return formatText("[%s,%s]", item.posType, item.uid);
  });
  return found == items.end() ? nullptr : &*found;
}

// Brackets that a player merely typed must stay text, so a pair counts only if the message carries
// that item. In "[a,b,[1,25]" the first bracket meets a second comma before any "]", so the search
// resumes from its first comma and finds the pair at index 5.
std::string_view findItem(std::string_view text, std::span<const SPlayerItem> items) {
  for (std::size_t begin = text.find('['); begin != text.npos;) {
    const std::size_t comma = text.find(',', begin);
    const std::size_t end = comma == text.npos ? comma : text.find_first_of(",]", comma + 1);
    if (end == text.npos) break;
    const bool isPair = text[end] == ']';
    const std::string_view pair = text.substr(begin, end + 1 - begin);
    if (isPair && itemOf(pair, items)) return pair;
    begin = text.find('[', isPair ? end : comma);
  }
  return {};
}

// An emote code is "#" and exactly two digits, so "#123" gives "#12" and leaves "3" as text. A
// text of fewer than three bytes never enters the loop.
std::string_view findEmotion(std::string_view text) {
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  for (std::size_t at = 0; at + 2 < text.size(); ++at)
    if (text[at] == '#' && isDigit(text[at + 1]) && isDigit(text[at + 2])) return text.substr(at, 3);
  return {};
}

/// One pass: cuts the elements of one kind out of the text pieces. Elements are not searched again.
void realParse(Pieces& pieces, Kind kind, const Finder& find) {
  // The exchange empties the list and iterates over the old pieces, so the result is built in the
  // same vector and in the same order. "a#12b" becomes the text "a", the emotion "#12" and the
  // text "b"; empty texts are dropped.
  for (Piece& piece : std::exchange(pieces, {})) {
    if (piece.kind != Kind::text) {
      pieces.push_back(std::move(piece));
      continue;
    }
    std::string_view rest = piece.text;
    for (std::string_view match = find(rest); !match.empty(); match = find(rest)) {
      // The offset comes from subtracting pointers, so a finder has to return a view into the very
      // text it was given.
      const auto before = static_cast<std::size_t>(match.data() - rest.data());
      if (before > 0) pieces.push_back({.text = std::string(rest.substr(0, before))});
      pieces.push_back({kind, std::string(match)});
      rest.remove_prefix(before + match.size());
    }
    if (!rest.empty()) pieces.push_back({.text = std::string(rest)});
  }
}

/// The text to lay out: valid UTF-8 on one line, and of limited length.
std::string textOf(const ChatParams& params) {
  std::string text(params.talk);
  if (params.voiceXOffset > 0) {
    // The talk of a voice message is a record separated by "&", with its words in the fifth field.
    // With fewer fields there is nothing to show.
    const std::vector<std::string> fields = StringUtil::split(text, "&");
    text = fields.size() >= 5 ? fields[4] : "";
  }
  // Bytes are mended before decoding, and the limit counts characters rather than bytes, so no
  // character is cut in half. An element that loses its closing tag to the limit is no longer
  // matched and stays text.
  std::u32string characters = pv::fromUtf8(pv::mendUtf8(text)).substr(0, Define::MAX_CHAT_CHARACTERS);
  std::ranges::replace_if(
      characters, [](char32_t c) { return c < U' '; }, U' ');
  return pv::toUtf8(characters);
}

bool hasRedPacket(const ChatParams& params) { return params.talk.find(RED_PACKET_TAG) != params.talk.npos; }

// The view type has to be tested on its own, since an empty optional also compares as unequal to
// smallChatView.
bool showsRedPacket(const ChatParams& params) {
  return hasRedPacket(params) && params.viewType && params.viewType != ChatConfig::smallChatView;
}

Pieces readPieces(const ChatParams& params) {
  // The strip sends an emote as a line of its own.
  const std::int64_t emote = EmoteContent::parse(params.talk).value_or(0);
  // A failed parse yields 0, which the lower bound rejects. The upper bound keeps the number
  // within the emotes that exist and makes the cast to int lossless. A voice message is never
  // taken for an emote.
  if (params.voiceXOffset <= 0 && emote >= 1 && emote <= UIUtil::EMOTE_COUNT)
    return {{Kind::emotion, EmoteContent::of(static_cast<int>(emote))}};
  Pieces pieces{{.text = textOf(params)}};
  // The order of the passes matters, as a piece that has been cut out is not searched again. In
  // "<MsgObj>HTMLCOLOR,#123456,hi</MsgObj>" the emote search would otherwise take "#12" out of the
  // colour, so tagged elements come first, and item references and emotes are sought only in what
  // is left.
  realParse(pieces, Kind::color, between("<MsgObj>HTMLCOLOR", "</MsgObj>"));
  realParse(pieces, Kind::coordinate, between("<MsgObj>COORD", "</MsgObj>"));
  realParse(pieces, Kind::invite, between("<MsgObj>W_V", "</MsgObj>"));
  realParse(pieces, Kind::block, between("<NL>", "</NL>"));
  if (showsRedPacket(params)) {
    realParse(pieces, Kind::redPacket, between(RED_PACKET_TAG, "</MsgObj>"));
  } else if (hasRedPacket(params)) {
    // Where no card is shown, the whole text piece that holds the tag is replaced by a sentence.
    // The tag was looked up in the raw talk but the pieces hold the shortened text, so it may be
    // absent here.
    const auto packet = std::ranges::find_if(pieces, [](const Piece& piece) {
      return piece.kind == Kind::text && piece.text.find("REDMONEY") != piece.text.npos;
    });
    if (packet != pieces.end()) packet->text = langReader::getString(103395);  // has sent a red packet
  }
  realParse(pieces, Kind::item, [&](std::string_view text) { return findItem(text, params.playerItems); });
  realParse(pieces, Kind::emotion, findEmotion);
  return pieces;
}

// Elements

std::string_view inside(std::string_view source, std::string_view tag) {
  // The opening tag adds two characters to the name, "<" and ">", and the closing one three. For
  // "<NL>hi</NL>" that is 4 and 5 of 11, which leaves "hi". The source must have both tags, or the
  // subtraction would wrap around.
  const std::size_t opening = tag.size() + 2, closing = tag.size() + 3;
  return source.substr(opening, source.size() - opening - closing);
}

/// The first is the kind.
std::vector<std::string> fieldsOf(std::string_view source) {
  return StringUtil::split(inside(source, "MsgObj"), ",");
}

// The shape of the colour decides whether the element is valid: "red" gives null, which makes the
// whole message fail. "#12345G" has the right shape but a wrong digit, so the text appears in the
// fallback colour.
Node::Ptr createColor(const std::vector<std::string>& fields, double fontSize, pv::Color fallback) {
  if (fields.size() < 2 || fields[1].size() != 7 || fields[1][0] != '#') return nullptr;
  return PVUI::newLabel({.text = fields.size() > 2 ? fields[2] : "",
                         .style = {.size = fontSize, .color = readColor(fields[1]).value_or(fallback)}});
}

std::string placeName(const MapPoint& tile) {
  const SceneInfo* scene = MapDefines::MapConfig::getSceneInfoById(tile.mapId);
  return formatText("%s[%s,%s]", scene ? scene->getSceneName() : "", tile.x, tile.y);
}

Node::Ptr createCoordinate(const std::vector<std::string>& fields, const Style& style) {
  const std::optional<MapPoint> tile = readMapPoint(fields);
  if (!tile) return nullptr;
  const auto walk = [tile] {
    EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_STAY,
                                   {.tile = tile, .showPointSign = true, .triggerByUser = true});
  };
  return createLink({.text = placeName(*tile), .underlined = true, .onClick = walk}, style);
}

Node::Ptr createInviteLabel(const std::vector<std::string>& fields, const Proto::Public::SEntityId& sender,
                            const Style& style) {
  const auto apply = [sender] { EventDispatcher::dispatchEvent(EventType::TEAM_APPLY_TEAM_EVENT, {sender}); };
  return createLink({.text = fields.size() > 1 ? fields[1] : "", .underlined = true, .onClick = apply},
                    style);
}

Node::Ptr createRedMoney(bool isEnabled) {
  const auto card =
      PVUI::newWidget({.width = 150, .height = 75, .touchEnabled = isEnabled, .swallowTouches = true});
  card->setName("red_packet");
  card->addChild(
      PVUI::newSprite({.x = 34, .y = 28, .src = ResManager::getRes(ResType::RED_MONEY, "chat_icon")}));
  card->addChild(PVUI::newLabel({.x = 64,
                                 .y = 28,
                                 .text = langReader::getString(2081310),  // the greeting
                                 .style = {.size = 20, .color = PVUI::getColorType("text_title2")}}));
  card->addChild(PVUI::newLabel({.x = 64,
                                 .y = 2,
                                 .text = langReader::getString(2081317),  // a guild's red packet
                                 .style = {.size = 20, .color = PVUI::getColorType("text_normal5")}}));
  return card;
}

// The emote sits in a holder of fixed size, about 31 by 28, and the row is laid out by the holder,
// whatever the size of the sprite. A strip emote is scaled to a height of 0.85 * 39, about 33; any
// other code, such as "#12", plays action 12 of the emotion sprite.
Node::Ptr createEmotion(std::string_view code) {
  constexpr double scale = 0.85;
  constexpr pv::Size room{43 * scale * scale, 39 * scale * scale};
  Node::Ptr emote;
  if (const auto fromStrip = EmoteContent::parse(code)) {
    emote = UIUtil::CreateBiaoQing(*fromStrip);
    emote->setScale(scale * 39 / emote->getContentSize().height);
  } else {
    emote = PVUI::newSpxSprite({.src = ResManager::getRes(ResType::CHAT, "emotion"),
                                .action = StringUtil::toNumber(code.substr(1)).value_or(0),
                                .scale = scale});
  }
  emote->setPosition(room.width / 2 - 2, room.height / 2);
  emote->setName("emotion");
  const auto holder = PVUI::newNode({.width = room.width, .height = room.height});
  holder->addChild(emote);
  return holder;
}

/// Null for an invalid element.
Node::Ptr createElement(const Piece& piece, const ChatParams& params, const Style& style, pv::Color color) {
  switch (piece.kind) {
    case Kind::color:
      return createColor(fieldsOf(piece.text), params.fontSize, color);
    case Kind::coordinate:
      return createCoordinate(fieldsOf(piece.text), style);
    case Kind::invite:
      return createInviteLabel(fieldsOf(piece.text), params.fromPlayer.entityId, style);
    case Kind::block:
      // The text was typed by a player, so it is made literal before it goes to the rich text
      // reader. Otherwise tags inside the block would take effect.
      return createRichText(literal(inside(piece.text, "NL")), color, style, params.contentWidth - 15);
    case Kind::redPacket:
      return createRedMoney(params.isEnabled);
    case Kind::item:
      // The lookup cannot give null here: findItem let only references through that it had found
      // in the same list of items.
      return createItem(ItemData(*itemOf(piece.text, params.playerItems)), &params.fromPlayer, style);
    case Kind::emotion:
      return createEmotion(piece.text);
    case Kind::text:
      break;
  }
  return nullptr;
}

/// What a piece says, without its markup.
std::string wordsIn(const Piece& piece, const ChatParams& params) {
  // Only MsgObj elements have fields. Blocks, items and emotes keep an empty list, so a field
  // asked of them would read as an empty string.
  const std::vector<std::string> fields =
      piece.text.starts_with("<MsgObj>") ? fieldsOf(piece.text) : std::vector<std::string>();
  const auto field = [&](std::size_t index) { return index < fields.size() ? fields[index] : ""; };
  switch (piece.kind) {
    case Kind::color:
      return field(2);
    case Kind::coordinate:
      // A place that cannot be read falls back to its source, as does an unknown item below, so
      // the strip shows something where the full layout would reject the message.
      if (const auto tile = readMapPoint(fields)) return placeName(*tile);
      return piece.text;
    case Kind::invite:
      return field(1);
    case Kind::block:
      return std::string(inside(piece.text, "NL"));
    case Kind::item: {
      const ItemData item(*itemOf(piece.text, params.playerItems));
      return item.isKnown() ? "[" + item.getName() + "]" : piece.text;
    }
    default:
      return piece.text;
  }
}

// Layout

/// Text breaks after a fixed number of characters, or where the line ends. The first run has the `room` that
/// is left of a line that has begun.
std::vector<std::string> runsOf(std::string_view text, const PVUI::TextStyle& style, double room,
                                double line) {
  // Widths and cuts are taken on decoded characters, since a cut in the UTF-8 bytes could split
  // one.
  const std::u32string characters = pv::fromUtf8(text);
  const std::u32string_view all = characters;
  const pv::TextMeasure measure(PVUI::newTextStyle(style));
  std::vector<std::string> runs;
  // The first condition gives even an empty text one run, so the caller can rely on a first line.
  // From the second run on, the whole line is available.
  for (std::size_t at = 0; runs.empty() || at < all.size(); room = line) {
    // On a line that has begun, the first run may shrink to nothing; it is then an empty string,
    // and the text starts on the next line. On a full line at least one character is taken even if
    // it is too wide, or the loop would never end.
    const std::size_t least = room < line ? 0 : 1;
    // The run starts at the limit and shrinks until it fits. With 20 characters and room for 4 on
    // the first line, the runs are 4, 15 and 1, provided 15 fit on a full line. If the width cut
    // falls just before a punctuation mark, the mark is taken too and that run has 5.
    std::size_t length = std::min(RUN_LENGTH, all.size() - at);
    while (length > least && measure.width(all.substr(at, length)) > room) --length;
    // No line begins with a punctuation mark.
    if (length < std::min(RUN_LENGTH, all.size() - at) && MARKS.find(all[at + length]) != MARKS.npos)
      ++length;
    runs.push_back(pv::toUtf8(all.substr(at, length)));
    at += length;
  }
  return runs;
}

pv::Color textColorOf(const ChatParams& params) {
  if (params.isBroadcast) return PVUI::getColorType("chat_content");
  return PVUI::getColorType(params.fromSelf ? "text_normal1" : "text_normal5");
}

double widthOf(const LineFlow& flow, const ChatParams& params) {
  const bool isVoice = params.voiceXOffset > 0;
  const pv::Point end = flow.position();
  // Text that has gone below the first line takes the full width. For a voice message that is
  // judged at -55 instead of 0.
  if (end.y < (isVoice ? -55 : 0)) return params.contentWidth;
  // A single line is only as wide as its content: an end at 130 with an offset of 10 gives 120. A
  // voice message is never narrower than its bar.
  return std::max(params.voiceXOffset, end.x - params.contentOffsetX);
}

}  // namespace

// The small view makes readPieces put a sentence in place of a red packet, so no piece of that
// kind reaches wordsIn. All other pieces are joined in order without a separator.
std::string wordsOf(const ChatLine& line) {
  const ChatParams params{
      .talk = line.talk, .playerItems = line.playerItems, .viewType = ChatConfig::smallChatView};
  std::string words;
  for (const Piece& piece : readPieces(params)) words += wordsIn(piece, params);
  return words;
}

// Cuts the talk into pieces and hands them to the flow one by one, so each piece starts where the
// last one ended. An invalid element ends the layout at once: the nodes added up to then stay in
// the container, and its size is not set.
bool parseChatContent(Node& container, const ChatParams& params) {
  const Style style{.fontSize = params.fontSize, .isEnabled = params.isEnabled, .shadow = params.shadow};
  const pv::Color color = textColorOf(params);
  const bool isRedPacket = showsRedPacket(params);
  LineFlow flow(container, {.start = {params.xOffset, params.yOffset},
                            .contentWidth = params.contentWidth,
                            .contentOffsetX = params.contentOffsetX,
                            .xGap = params.xGap,
                            .yGap = params.yGap,
                            .lineH = params.lineH});

  for (const Piece& piece : readPieces(params)) {
    if (piece.kind == Kind::text) {
      // The first run gets what is left of the current line, the others the width from
      // contentOffsetX on. The position must be read anew for each piece, as the one before has
      // moved it.
      flow.addLines(runsOf(piece.text, style.text(color), params.contentWidth - flow.position().x,
                           params.contentWidth - params.contentOffsetX),
                    style.text(color));
      continue;
    }
    const Node::Ptr element = createElement(piece, params, style, color);
    if (!element) return false;
    if (piece.kind == Kind::block)
      flow.addBlock(element);
    else
      flow.addElement(element);
    if (piece.kind == Kind::redPacket) {  // fills the bubble, whatever the position
      // This has to follow addElement, which sets its own anchor and position.
      element->setAnchorPoint(PVUI::POINT_LEFT_CENTER);
      element->setPosition(0, 0);
    }
  }

  // The flow's height grows with each line: with lineH 23 and yGap 2, one line gives 23 and two
  // give 48. A red packet raises a lower result to 70.
  const double height = isRedPacket ? std::max(RED_PACKET_HEIGHT, flow.height()) : flow.height();
  container.setContentSize({widthOf(flow, params), height});
  return true;
}

}  // namespace MessageParser
