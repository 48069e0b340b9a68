/*
 * Keeps the latest chat lines of each channel and draws those of the current one in a strip that
 * is either collapsed or open. An arriving line is stored at once by `keep`, while its row is
 * built a frame later by `setMsgContent`, which also stacks the rows and scrolls down. Changing
 * the channel, clearing it and changing the height all end in that same method. An entry can
 * outlive its row: the rows are dropped on a switch of channel, while the lines and their played
 * marks stay.
 */
#include "app/modules/Chat/ChatView.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/public/UIUtil.h"
#include "app/modules/Chat/ChatUtils/MessageParser.h"
#include "app/modules/Chat/ChatUtils/VoiceUtil.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "engine/core/Utf8.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ScrollView.h"

using namespace EventType;
using namespace pv;
using Define::EChannelId;
using EventDispatcher::dispatchEvent;

namespace {

// Counted for each channel apart; `keep` drops the oldest line when a 51st arrives.
constexpr std::size_t MAX_HISTORY = 50;
// `wrap` breaks after the character that passes this, so a full line holds 51 Latin characters, or
// 26 Chinese ones, which make 52 units.
constexpr int WRAP_UNITS = 50;

// These two keep the upper of two lines clear of the divider.
constexpr double LINES_DROP = 8, ROW_DROP = 4;
// Widens the limit for the collapsed strip, as the top of a row is blank: 75 + 12 = 87 admits two
// text rows, which reach -4 + 42 + 42 = 80.
constexpr double BLANK_ABOVE_TEXT = 12;
constexpr double VIEW_HEIGHT = 300, COLLAPSED_HEIGHT = VIEW_HEIGHT / 4;
constexpr double FONT_SIZE = 20, FONT_HEIGHT = 42, ROW_OFFSET = FONT_SIZE + 12;
constexpr double VOICE_ROW_HEIGHT = FONT_HEIGHT + 2, EMOTE_ROW_HEIGHT = FONT_HEIGHT + 20;
constexpr double AFTER_NAME = 15;
constexpr double LOWER_BUTTON_Y = 50, UPPER_BUTTON_Y = 270;

constexpr Color MALE_NAME{0x2e, 0xda, 0xff}, FEMALE_NAME{0xff, 0x2e, 0x73};

/// A plain label, so that nothing in a player's text is read as markup.
Node::Ptr newText(const std::string& text, Point corner, Color color = PVUI::COLOR_WHITE) {
  return PVUI::newLabel(
      {.x = corner.x,
       .y = corner.y,
       .text = text,
       .style = {.size = FONT_SIZE, .color = color, .outline = 1, .outlineColor = PVUI::COLOR_BLACK}});
}

/// Adds an emote or text, from `start` downwards. Returns the height of the row.
double addContent(Node& row, Point start, const ChatLine& line) {
  // A talk that does not parse as an emote is looked up as 0. Whenever no node comes back, the
  // line is drawn as text below.
  if (const Node::Ptr emote = UIUtil::CreateBiaoQing(EmoteContent::parse(line.talk).value_or(0))) {
    emote->setAnchorPoint({0, 0.5});
    emote->setPosition(start.x, start.y + 10);
    emote->setScale(0.9);
    row.addChild(emote);
    return EMOTE_ROW_HEIGHT;
  }
  // Unlike a player's words, a fight report is read as markup. It counts as one line high,
  // whatever its length.
  if (line.isFightReport) {
    row.addChild(PVUI::newRichText({.x = start.x,
                                    .y = start.y,
                                    .anchorPoint = {0, 0},
                                    .text = line.talk,
                                    .style = {.size = FONT_SIZE}}));
    return FONT_HEIGHT;
  }
  // Danmaku lines stay in one piece, so their row is always 42 high.
  const bool wraps = line.channelId != EChannelId::ciChannelDanmaku;
  double height = 0;
  const std::string words = MessageParser::wordsOf(line);
  for (const std::string& text : wraps ? ChatView::wrap(words) : std::vector{words}) {
    // An empty piece gets no label but still takes its height, so a line without words keeps a row
    // of 42 beside the name.
    if (!text.empty()) row.addChild(newText(text, {start.x, start.y - height}));
    height += FONT_HEIGHT;
  }
  return height;
}

}  // namespace

double ChatView::bottom() { return MainUI::shown()->getDownHeight() + 12; }

std::vector<std::string> ChatView::wrap(std::string_view text) {
  // Starts with one empty line, so the result has at least one element even for an empty text.
  std::vector<std::string> lines(1);
  int units = 0;
  // Goes by whole UTF-8 characters, so a break never splits one. The byte length stands for the
  // width on screen.
  for (const std::string& character : utf8Chars(text)) {
    lines.back() += character;
    if (character.size() == 1) units += 1;
    if (character.size() == 3) units += 2;
    if (units <= WRAP_UNITS) continue;
    lines.emplace_back();
    units = 0;
  }
  return lines;
}

void ChatView::setUp() {
  const double width = winSize().width;
  setName("chat_strip");
  setPosition(0, bottom());

  background_ =
      PVUI::newImage({.y = -SKIRT,
                      .anchorPoint = {0, 0},
                      .style = {.src = "common/common_voice_bg2.png", .scale9Rect = Insets{4, 4, 12, 12}}});
  addChild(background_);
  touchArea_ = UIUtil::AddNodeTouch(*background_, {});
  divider_ =
      PVUI::newImage({.x = width / 2,
                      .width = width,
                      .height = 4,
                      .style = {.src = "common/common_voice_line.png", .scale9Rect = Insets{90, 90, 0, 0}}});
  addChild(divider_);

  scroll_ = make<ScrollView>();
  scroll_->setName("chat_lines");
  scroll_->setAnchorPoint({0, 0});
  scroll_->setPositionY(-LINES_DROP);
  scroll_->setSwallowTouches(false);
  // Brings back the older rows that the collapsed strip hides. The next `setMsgContent` hides them
  // again if the strip is still collapsed.
  scroll_->onScroll([this](ScrollView& lines, ScrollEvent) {
    if (lines.isScrolling()) showRowsUpTo(INFINITY);
  });
  addChild(scroll_);

  clearButton_ = UIUtil::NewButton("common/common_voice_cleanup.png", [this] { clearChannel(); });
  clearButton_->setName("chat_clear");
  expandButton_ = UIUtil::NewButton("common/common_voice_set.png", [this] { toggle(); });
  expandButton_->setName("chat_expand");
  for (const Ptr& button : {clearButton_, expandButton_}) {
    button->setPosition(width - 50, LOWER_BUTTON_Y);
    addChild(button);
  }
  // Must follow the creation of all the nodes above, since it sizes and places them.
  setChatHeight(COLLAPSED_HEIGHT);

  listen(CHAT_CHANNEL, &ChatView::onChangeChannel);
  listen(CHAT_MSG, &ChatView::onMsg);
  listen(CHAT_SET_POS, &ChatView::onSetPos);
}

ChatView::History* ChatView::historyOf(EChannelId channel) {
  // A negative id becomes a huge index here, so the one comparison below rejects it too.
  const auto index = static_cast<std::size_t>(channel);
  return index < histories_.size() ? &histories_[index] : nullptr;
}

void ChatView::onMsg(const ChatMsg& event) {
  const auto* line = std::get_if<ChatLine>(&event.record);
  if (!line) return;
  keep(*line);
  // Redraws once a frame, however many lines arrive.
  if (!redraw_.isRunning()) redraw_ = onNextFrame([this] { setMsgContent(); });
}

void ChatView::keep(const ChatLine& line) {
  History* history = historyOf(line.channelId);
  if (!history) return;
  history->push_back({line});
  if (history->size() <= MAX_HISTORY) return;
  // The row goes before its entry, because the click handler of a voice bar holds a reference to
  // the entry.
  removeNode(history->front().row);
  history->pop_front();
}

void ChatView::onChangeChannel(const ChatChannel& event) {
  // An id without a history leaves the strip as it is. So `channel_` always has one, and the other
  // methods use `historyOf(channel_)` without a check.
  if (!historyOf(event.channel)) return;
  // Has to run before `channel_` changes, while it still names the channel whose rows are on
  // screen.
  for (Entry& entry : *historyOf(channel_)) removeNode(entry.row);
  channel_ = event.channel;
  setMsgContent();
}

void ChatView::onSetPos(const ChatSetPos& event) { setPositionY(event.y); }

void ChatView::clearChannel() {
  // Rows first, then entries, for the same reason as in `keep`. Other channels keep their lines.
  scroll_->removeAllChildren();
  historyOf(channel_)->clear();
  setMsgContent();
}

void ChatView::toggle() {
  // Flipped first, because `setChatHeight` reads it to place the buttons and to choose which rows
  // show.
  isOpen_ = !isOpen_;
  setChatHeight(isOpen_ ? VIEW_HEIGHT : COLLAPSED_HEIGHT);
  tellHeight();
}

void ChatView::tellHeight() {
  // Asks the main UI rather than `isOpen_`: the method is static, and the emote picker calls it as
  // well.
  const bool isOpen = MainUI::shown()->getChatPanelIsOpen();
  dispatchEvent(SHOWHANGDAZUO, {isOpen ? Showhangdazuo::expanded : Showhangdazuo::collapsed});
  // The joystick gives way to an open panel. On closing it is asked for again, except in
  // `TRUN_COMBAT` mode.
  if (isOpen)
    dispatchEvent(SHOW_JOYSTICK, {false});
  else if (Cache::mainUICache().getCurMode() != MainUIModes::TRUN_COMBAT)
    dispatchEvent(SHOW_JOYSTICK);
  dispatchEvent(COMBAT_OPEN_CHAT, {isOpen});
}

void ChatView::setChatHeight(double height) {
  setContentSize({winSize().width, height});
  // The background starts `SKIRT` below the strip, so it needs that much more to reach the top: 91
  // when collapsed, 316 when open.
  for (const Ptr& node : {background_, touchArea_}) node->setContentSize({winSize().width, SKIRT + height});
  scroll_->setContentSize({winSize().width, height});
  divider_->setPositionY(height - (isOpen_ ? 1 : divider_->getContentSize().height / 2));
  clearButton_->setVisible(isOpen_);
  // When open, this button moves up and leaves the lower place to the clear button; both share
  // that place otherwise.
  expandButton_->setPositionY(isOpen_ ? UPPER_BUTTON_Y : LOWER_BUTTON_Y);
  expandButton_->setRotation(isOpen_ ? 0 : 180);
  setMsgContent();
}

/// Builds the rows that are missing, stacks all from the bottom up, and scrolls to the newest.
void ChatView::setMsgContent() {
  History& history = *historyOf(channel_);
  double total = 0;
  for (Entry& entry : history) {
    // Rows that exist are reused, so a redraw builds only the lines that came since the last one.
    if (!entry.row) {
      entry.row = newRow(entry);
      scroll_->addChild(entry.row);
    }
    total += entry.row->getContentSize().height;
  }
  // The full height has to be known before any row is placed, as positions count from the bottom
  // while the history runs from the oldest line.
  scroll_->setInnerContainerSize({winSize().width, total});
  for (const Entry& entry : history) {
    // `total` is now the top edge of the current row. With rows of 42 and 62 it starts at 104: the
    // older row is put at 100, the newer one at 62 - 4 = 58.
    entry.row->setPositionY(total - ROW_DROP);
    total -= entry.row->getContentSize().height;
  }
  scroll_->jumpToBottom();
  showRowsUpTo(isOpen_ ? INFINITY : COLLAPSED_HEIGHT + BLANK_ABOVE_TEXT);
}

void ChatView::showRowsUpTo(double height) {
  double top = -ROW_DROP;
  // Walks from the newest row up, adding heights until they pass the limit. With 87 and three text
  // rows the tops are 38, 80 and 122, so the third is hidden.
  for (Entry& entry : std::views::reverse(*historyOf(channel_))) {
    // A line that arrived in this frame has no row yet, and a scroll event may come before the
    // redraw.
    if (!entry.row) continue;
    top += entry.row->getContentSize().height;
    // The newest row shows even if it alone is too high, as a text of three lines is with 122;
    // otherwise the collapsed strip would be blank.
    entry.row->setVisible(top <= height || &entry == &historyOf(channel_)->back());
  }
}

/// The row's origin is its upper left corner.
Node::Ptr ChatView::newRow(Entry& entry) {
  const ChatLine& line = entry.line;
  const auto row = make<Node>();
  row->setName("chat_row");
  const Ptr name = newText(line.name + "：", {10, -ROW_OFFSET}, line.sex == 1 ? MALE_NAME : FEMALE_NAME);
  row->addChild(name);
  const Size nameSize = name->getContentSize();
  const Point afterName = name->getPosition() + Point{nameSize.width, 0};
  // The bar is anchored at the middle of its left edge, hence the half height of the name.
  if (line.isVoice()) addVoiceBar(*row, afterName + Point{0, nameSize.height / 2}, entry);
  const double height =
      line.isVoice() ? VOICE_ROW_HEIGHT : addContent(*row, afterName + Point{AFTER_NAME, 0}, line);
  // `setMsgContent` and `showRowsUpTo` stack by this size, so it must cover the whole content.
  row->setContentSize({winSize().width, height});
  return row;
}

// The bar may refer to its entry: a row is removed before its entry is, and a deque does not move the others.
void ChatView::addVoiceBar(Node& row, Point start, Entry& entry) {
  constexpr double HEIGHT = 34, MIN_WIDTH = 100;
  const VoiceUtil::Recording recording = VoiceUtil::recordingOf(entry.line.talk);
  const auto milliseconds = static_cast<double>(recording.milliseconds);
  // One unit for each 10 ms, within limits: 1500 ms gives 150, while 400 ms gives 40 and is raised
  // to 100. An unreadable recording has length 0 and gets the minimum as well.
  const double width = std::max(std::min(milliseconds / 10, winSize().width / 2), MIN_WIDTH);

  const auto dot = PVUI::newImage({.x = width + 5,
                                   .y = HEIGHT / 2 - 7,
                                   .anchorPoint = {0, 0},
                                   .style = {.src = "common/common_voice_red.png"}});
  dot->setName("voice_unplayed");
  dot->setVisible(!entry.isPlayed);
  const auto bar =
      PVUI::newImage({.x = start.x,
                      .y = start.y,
                      .width = width,
                      .height = HEIGHT,
                      .anchorPoint = {0, 0.5},
                      .style = {.src = "common/common_voice_bg.png", .scale9Rect = Insets{24, 16, 0, 0}},
                      .onClick = [&entry, dot, address = recording.address] {
                        // Kept in the entry and not in the row, so the dot stays hidden when the
                        // row is rebuilt after a switch of channel.
                        entry.isPlayed = true;
                        dot->setVisible(false);
                        VoiceUtil::PlayRecord(address);
                      }});
  bar->setName("voice_bar");
  bar->addChild(dot);
  bar->addChild(PVUI::newImage({.x = 25, .y = HEIGHT / 2, .style = {.src = "common/common_voice_buff.png"}}));
  const Ptr seconds = newText(formatText("%.1f", milliseconds / 1000), {width - 30, HEIGHT / 2});
  seconds->setAnchorPoint({0.5, 0.5});
  bar->addChild(seconds);
  row.addChild(bar);
}
