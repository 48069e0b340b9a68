// The markup of notices. Templates and their parameters come from the server and may hold rich text; the
// names of players are shown literally.
#include "app/common/GameDefConfig.h"
#include "app/common/HtmlUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/richText/RichHtmlReader.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/LineFlow.h"
#include "app/modules/Chat/ChatUtils/MessageObjCreator.h"
#include "app/modules/Chat/ChatUtils/MessageParser.h"
#include "app/modules/Chat/ChatUtils/NoticeEvents.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/Fashion/FashionEvents.h"
#include "config/Notices.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Utf8.h"
#include "engine/draw/TextLines.h"

namespace MessageParser {
namespace {

using namespace MessageObjCreator;
using EventDispatcher::dispatchEvent;
using pv::Node;
using Notice = Proto::Public::SPublicNotice;
using Fields = std::vector<std::string>;

constexpr std::string_view OPENING = "<MsgObj>", CLOSING = "</MsgObj>";
constexpr std::size_t MAX_BYTES = 4096;  // of a notice; the rest is not shown

// Reading

std::string_view withoutLastLineFeed(std::string_view text) {
  // Takes off one line feed at most, so a text that ends in two keeps the first.
  return text.ends_with('\n') ? text.substr(0, text.size() - 1) : text;
}

/// Fills "{$}" and "{$1}" in the order of their appearance, whatever their digits.
std::string fillTemplate(std::string_view text, const std::vector<std::string>& params) {
  // Given A and B, "{$} beats {$1}" becomes "A beats B". A placeholder without a parameter left
  // vanishes, while "{$x" is no placeholder and is copied as it stands. Inserted values go
  // straight to the result and are not searched, so a "{$}" inside a parameter stays.
  std::string filled;
  auto param = params.begin();
  for (std::size_t begin = text.find("{$"); begin != text.npos; begin = text.find("{$")) {
    const std::size_t end = text.find_first_not_of("0123456789", begin + 2);
    const bool isPlaceholder = end != text.npos && text[end] == '}';
    filled += text.substr(0, isPlaceholder ? begin : begin + 2);
    if (isPlaceholder && param != params.end()) filled += *param++;
    text.remove_prefix(isPlaceholder ? end + 1 : begin + 2);
  }
  return filled.append(text);
}

/// Commas between "{" and the next "}" belong to their field: the extras of an item are JSON.
Fields splitFields(std::string_view text) {
  // ITEM,5,{"a":1,"b":2} has three fields, as the comma inside the braces is kept. The braces are
  // a flag and not a depth, so the first "}" ends the protection even if several were opened.
  if (text.find('{') == text.npos) return StringUtil::split(text, ",");
  Fields fields(1);
  bool inBraces = false;
  for (const char c : text) {
    if (c == '{' || c == '}') inBraces = c == '{';
    if (c == ',' && !inBraces)
      fields.emplace_back();
    else
      fields.back() += c;
  }
  // A comma at the very end opens a field that stays empty, and that one is dropped. Empty fields
  // in the middle are kept, so the others do not change their index.
  if (fields.back().empty()) fields.pop_back();
  return fields;
}

// Taps

void walkTo(const std::optional<MapPoint>& tile) {
  // A place that could not be read leaves a link that does nothing when tapped.
  if (tile) dispatchEvent(EventType::MAP_GOTO_AND_STAY, {.tile = tile});
}

void walkToBossMap(int mapId) {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  // Without a current scene the comparison is skipped and the player is sent off. The boss notices
  // name only a map, so -1, -1 takes the place of a tile.
  if (scene && scene->getSceneId() == mapId)
    MsgManager::showRollTipsMsg(langReader::getString(111574));  // you are on that map already
  else
    walkTo(MapPoint{mapId, -1, -1});
}

// The fields are read now and the results copied into the callback, as the notice may be gone by
// the time of the tap. The two boss keys need only a map id; every other key needs a complete map
// point.
std::function<void()> mapPointTap(const Notice& msg, const Fields& fields) {
  if (msg.msgKey != "call_boss_in_cross" && msg.msgKey != "call_boss_in_cross_no_guild")
    return [tile = readMapPoint(fields)] { walkTo(tile); };
  const auto mapId = StringUtil::toNumber(fields.size() > 1 ? fields[1] : "");
  return [mapId] {
    if (mapId && std::in_range<int>(*mapId)) walkToBossMap(static_cast<int>(*mapId));
  };
}

std::function<void()> jointTap() {
  // The time lies behind a shared pointer so that all copies of the callback see the same value
  // and the lambda can change it. It starts when the link is built, so a tap within the first 500
  // ms is refused too. A refused tap does not move it: after an accepted tap at 0, one at 300 is
  // refused and one at 600 accepted.
  return [lastTap = std::make_shared<double>(pv::steadyMilliseconds())] {
    if (pv::steadyMilliseconds() - *lastTap < 500)
      return MsgManager::showRollTipsMsg(langReader::getString(103363));  // too fast
    *lastTap = pv::steadyMilliseconds();
    dispatchEvent(EventType::CLOSE_CHAT_VIEW, {ChatConfig::largeChatView});
  };
}

std::function<void()> dateTap(const Notice& msg) {
  // The reply goes to the first player of the notice. If it has none, the link is still shown,
  // with an empty action.
  if (msg.publicMiniplayers.empty()) return [] {};
  return [id = msg.publicMiniplayers.front().entityId.id] {
    dispatchEvent(EventType::DATE_PARTNER_REPLY,
                  {.actorId = id, .reply = EventType::DatePartnerReply::agree});
  };
}

void openRecharge() {
  const Controller* recharge = GameController::getCtrl(ModuleType::RECHARGE);
  if (recharge && recharge->isShow())
    dispatchEvent(EventType::RECHARGE_SWITCH_TABBAR, {.tabBarIndex = 1});
  else
    openModule(ModuleType::RECHARGE);
}

// Elements

/// An element in both forms.
struct Element {
  std::string color = PVUI::getColorTypeEx("bocas_normal1");  // in a broadcast
  std::string markup = {};
  std::function<Node::Ptr()> build = {};  // in a row; by default the markup in that colour
  bool isBlock = false;
};

/// Reads the elements of one notice.
class ElementReader {
 public:
  // The player count runs over the whole notice, so each notice and each of its layouts needs a
  // reader of its own.
  ElementReader(const Notice& msg, const NoticeParams& params)
      : msg_(msg),
        style_{params.fontSize, params.isEnabled, params.shadow, params.outline},
        blockWidth_(params.contentWidth - 15) {}

  const Style& style() const { return style_; }
  /// `nullopt` for a player or an item that does not exist.
  std::optional<Element> createTagObj(const Fields& fields);

 private:
  std::optional<Element> player(const std::string& index);
  std::optional<Element> item(const std::string& code, const std::string& extras) const;
  Element link(const std::string& text, const Style& style, std::function<void()> onClick) const;
  Element treasureLink(const Fields& fields) const;
  // Leaves shadow and outline at their defaults, for the links that are drawn without them.
  Style plainStyle() const { return {style_.fontSize, style_.isEnabled}; }

  // Held by reference, and the build functions of some elements refer to the reader and to players
  // in the notice. Notice and reader must therefore outlive the call of build; the layouts call it
  // at once.
  const Notice& msg_;
  Style style_;
  double blockWidth_;
  int playerCount_ = 0;
};

// Chooses the element by its first field, so the fields must not be empty. A missing field reads
// as an empty string. An unknown kind, or JOINT in a notice without players, ends in an element
// without text, which unlike `nullopt` is still passed on to the layout.
std::optional<Element> ElementReader::createTagObj(const Fields& fields) {
  using PVUI::getColorTypeEx;
  const auto field = [&](std::size_t index) { return index < fields.size() ? fields[index] : ""; };
  const std::string& kind = fields.front();

  if (kind == "PLAYER") return player(field(1));
  if (kind == "ITEM") return item(field(1), field(2));
  if (kind == "COLOR" || kind == "HTMLCOLOR") {
    Element text{.markup = field(2)};
    const auto quality = StringUtil::toNumber(field(1));
    // A quality that is no number, or out of range, leaves the default colour; so does an
    // HTMLCOLOR that readColor rejects. The raw text can be stored only after that check, since it
    // is later converted without another one.
    if (kind == "COLOR" && quality && std::in_range<short>(*quality))
      text.color = GameDefConfig::getColor(static_cast<int>(*quality));
    if (kind == "HTMLCOLOR" && readColor(field(1))) text.color = field(1);
    return text;
  }
  if (kind == "GUILD") return Element{getColorTypeEx("chat_guild"), field(3)};
  if (kind == "COPY") return Element{getColorTypeEx("chat_copy"), field(1)};
  // The boss has two colours: the one given here counts in a broadcast, while in a row the builder
  // draws the name in its own.
  if (kind == "BOSS")
    return Element{getColorTypeEx("chat_boss"), field(1), [this, name = field(1)] {
                     return createRichText(name, PVUI::getColorType("bocas_normal1"), style_);
                   }};
  if (kind == "NL")
    return Element{.color = getColorTypeEx("chat_content"),
                   .markup = field(1),
                   .build =
                       [this, text = field(1)] {
                         return createRichText(text, PVUI::getColorType("chat_content"), style_, blockWidth_);
                       },
                   .isBlock = true};
  if (kind == "JOINT" && !msg_.publicMiniplayers.empty()) return link(field(1), style_, jointTap());
  if (kind == "MAPPOINT") return link(field(4), plainStyle(), mapPointTap(msg_, fields));
  if (kind == "DATE") return link(field(1), plainStyle(), dateTap(msg_));
  if (kind == "EnterCrossTreasureCopy") return treasureLink(fields);
  // The text is the last field, behind the place: CONVEYPOINT,12,30,45,Gate shows "Gate" and walks
  // to tile 30, 45 on map 12.
  if (kind == "CONVEYPOINT")
    return link(fields.back(), style_, [tile = readMapPoint(fields)] { walkTo(tile); });
  if (kind == "CHARGE") return link(field(1), style_, openRecharge);
  return Element{};
}

std::optional<Element> ElementReader::player(const std::string& index) {
  // Counted before the index is checked, so a tag that turns out invalid still uses up a number,
  // and the next player gets the colour for further ones.
  const int count = ++playerCount_;
  // An index that is no number becomes -1 and fails the range check below, just like one past the
  // end of the list.
  const std::int64_t position = StringUtil::toNumber(index).value_or(-1);
  if (position < 0 || position >= std::ssize(msg_.publicMiniplayers)) return std::nullopt;
  const auto& player = msg_.publicMiniplayers[static_cast<std::size_t>(position)];
  // In a broadcast the name becomes part of a markup string, so it is made literal there. The link
  // gets the player himself and prepares the name on its own.
  return Element{PVUI::getColorTypeEx("chat_player" + std::to_string(count)), literal(player.name),
                 [this, &player, count] { return createPlayerName(player, style_, count); }};
}

// A notice carries only the code and the extras, so the item is put together here with an amount
// of 1. The builder keeps its own copy, as this one ends with the method.
std::optional<Element> ElementReader::item(const std::string& code, const std::string& extras) const {
  const auto itemCode = StringUtil::toNumber(code);
  if (!itemCode || !std::in_range<int>(*itemCode)) return std::nullopt;
  const ItemData item(
      Proto::Public::SPlayerItem{.itemCode = static_cast<int>(*itemCode), .itemAmount = 1, .jsStr = extras});
  if (!item.isKnown()) return std::nullopt;
  return Element{item.getQualityNameColor(), item.getName(),
                 [this, item] { return createItem(item, nullptr, style_); }};
}

Element ElementReader::link(const std::string& text, const Style& style,
                            std::function<void()> onClick) const {
  // Everything is captured by value. That matters for the style, which is often the temporary
  // result of plainStyle().
  return {PVUI::getColorTypeEx("chat_copy"), text,
          [=] { return createLink({.text = text, .onClick = onClick}, style); }};
}

Element ElementReader::treasureLink(const Fields& fields) const {
  Element element = link(fields.back(), plainStyle(),
                         [fields] { dispatchEvent(EventType::TREASURE_GOTO_TRANSFER_EVENT, {fields}); });
  // Wraps the builder so that the event is sent each time the link is built, just before it. A
  // broadcast uses only the markup and never calls build, so it sends none. The old builder is
  // copied into the capture before the assignment; a reference to the member would make the
  // function call itself.
  element.build = [fields, build = element.build] {
    dispatchEvent(EventType::TREASURE_RECORD_EXIST_TIME_EVENT, {fields});
    return build();
  };
  return element;
}

/// Calls the two for the texts and the elements of a notice, in order. False if an element is not closed.
bool read(const Notice& msg, ElementReader& reader, const std::function<void(std::string_view)>& onText,
          const std::function<void(const Element&)>& onElement) {
  // The limit applies after the template has been filled, so long parameters count as well. It
  // counts bytes and may split the last character, which is why mending comes after the cut. The
  // views passed to the callbacks point into this local string and must not be kept.
  const std::string content = pv::mendUtf8(getContentByMsgKey(msg).substr(0, MAX_BYTES));
  for (std::string_view rest = content; !rest.empty();) {
    const std::optional<Info> info = getInfo(rest);
    // The limit can also cut off a closing tag, which ends up here. The parts before it have
    // already been passed on by then.
    if (!info) return false;
    if (!info->before.empty()) onText(info->before);
    if (!info->fields.empty())
      if (const auto element = reader.createTagObj(info->fields)) onElement(*element);
    // Each round goes on behind the element just read. A text without a further element is passed
    // on whole and leaves an empty rest, which ends the loop.
    rest = info->after;
  }
  return true;
}

// The two forms

struct ColoredText {
  std::string text;
  std::optional<pv::Color> color = {};
};

/// The words of a text with font tags, as event notices have them.
std::vector<ColoredText> readFontTags(std::string_view markup) {
  // Only font and br elements yield anything; a br becomes a line feed of its own. A font without
  // a readable colour leaves it empty, and the layout then uses the default.
  std::vector<ColoredText> texts;
  try {
    for (const PVUI::MarkupElement& element : PVUI::decodeHtmlText(markup)) {
      if (element.kind == "font") texts.push_back({element.text, element.params["style"]["color"].color()});
      if (element.kind == "br") texts.push_back({"\n"});
    }
  } catch (const pv::Error& error) {
    pv::Log::line(error.what());
    // Malformed markup must not cost the player the notice, so it appears as one plain text
    // without colours, and whatever was gathered before the error is dropped.
    return {{PVUI::plainText(markup)}};
  }
  return texts;
}

// The row form: texts and elements go into one flow in the order of the notice, so a link
// continues the line that the text before it has begun. If reading fails, the nodes added so far
// stay in the container and its size is not set.
bool layOutLinks(Node& container, const Notice& msg, const NoticeParams& params) {
  ElementReader reader(msg, params);
  LineFlow flow(container, {.start = {params.xOffset, 0},
                            .contentWidth = params.contentWidth,
                            .contentOffsetX = params.contentOffsetX,
                            .xGap = params.xGap,
                            .yGap = params.yGap,
                            .lineH = params.lineH});
  const auto addText = [&](std::string_view markup) {
    // The splitter counts from the left edge of the text, so contentOffsetX is taken off both
    // values: at position 110 of 300, with an offset of 10, 100 of 290 are used. Each text starts
    // at the position the last one left.
    for (const auto& [text, color] : readFontTags(markup))
      flow.addLines(pv::PVEngine::getTextNewlineInfoByPixel(flow.position().x - params.contentOffsetX,
                                                            params.contentWidth - params.contentOffsetX, text,
                                                            PVUI::FONT_FACE(), params.fontSize),
                    reader.style().text(color.value_or(PVUI::getColorType("chat_content"))));
  };
  const auto addElement = [&](const Element& element) {
    // Elements such as a guild or a coloured text have no builder and become rich text in their
    // broadcast colour, without wrapping.
    const Node::Ptr node =
        element.build ? element.build()
                      : createRichText(element.markup, PVUI::htmlColor2Rgb(element.color), reader.style());
    if (element.isBlock)
      flow.addBlock(node);
    else
      flow.addElement(node);
  };
  if (!read(msg, reader, addText, addElement)) return false;

  const pv::Point end = flow.position();
  // The flow starts at y 0, so a lower end means that there was a line break or a tall block, and
  // the notice takes the full width. Otherwise it is as wide as its one line.
  container.setContentSize({end.y < 0 ? params.contentWidth : end.x - params.contentOffsetX, flow.height()});
  return true;
}

// The broadcast form joins everything into one markup string, with each element wrapped in its
// colour. Nothing is added to the container until the whole notice has been read, so a failure
// leaves it untouched.
bool layOutBroadcast(Node& container, const Notice& msg, const NoticeParams& params) {
  ElementReader reader(msg, params);
  std::string markup;
  const auto addText = [&](std::string_view text) { markup += text; };
  const auto addElement = [&](const Element& element) {
    markup += HtmlUtil::formatString(element.markup, element.color);
  };
  if (!read(msg, reader, addText, addElement)) return false;

  PVUI::RichTextParams look{.x = params.xOffset,
                            .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                            .text = markup,
                            .style = {.size = params.fontSize, .color = PVUI::COLOR_WHITE, .outline = 1}};
  auto text = PVUI::newRichText(look);
  // The first text is built without a width to learn its natural size. If that reaches
  // contentWidth, a second one replaces it, which wraps at this width and has an outline of 2:
  // with a limit of 400, a text of 500 is built twice, one of 300 once.
  if (text->getSize().width >= params.contentWidth) {
    look.width = params.contentWidth;
    look.style.outline = 2;
    text = PVUI::newRichText(look);
  }
  container.addChild(text);
  container.setContentSize(text->getSize());
  return true;
}

}  // namespace

// Content of its own wins over the key and is used as it is, without filling in parameters. An
// unknown key gives an empty string, so such a notice has neither texts nor elements. The template
// loses its line feed before it is filled, so one at the end of a parameter is kept.
std::string getContentByMsgKey(const Notice& msg) {
  if (!msg.content.empty()) return std::string(withoutLastLineFeed(msg.content));
  const NoticeRow* row = PropertyMessageConfig::getInfoByKey(msg.msgKey);
  return row ? fillTemplate(withoutLastLineFeed(row->msgValue), msg.params) : "";
}

std::optional<Info> getInfo(std::string_view content) {
  // In "Hi <MsgObj>COPY,x</MsgObj>!" the tag opens at 3, its fields lie from 11 to 17 and the rest
  // starts at 26. The two texts are views into the content, which must outlive them, while the
  // fields are copies.
  const std::size_t opening = content.find(OPENING);
  if (opening == content.npos) return Info{.before = content};
  const std::size_t begin = opening + OPENING.size();
  const std::size_t end = content.find(CLOSING, begin);
  if (end == content.npos) return std::nullopt;
  return Info{content.substr(0, opening), splitFields(content.substr(begin, end - begin)),
              content.substr(end + CLOSING.size())};
}

bool parseBrocastContent(Node& container, const Notice& msg, const NoticeParams& params) {
  return params.isBroadcast ? layOutBroadcast(container, msg, params) : layOutLinks(container, msg, params);
}

}  // namespace MessageParser
