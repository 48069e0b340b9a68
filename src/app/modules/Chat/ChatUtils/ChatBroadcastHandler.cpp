/*
 * Spreads the server's notices over time. `handleBroadCast` turns the bits of `area` into at most
 * two queue entries, and a repeating timer takes one entry from the front at each tick and hands
 * it to the display for its kind. The timer runs only while it is needed: adding an entry starts
 * it, and the first tick that finds the queue empty stops it. The predefined art texts go round
 * the queue and appear at once.
 */
#include "app/modules/Chat/ChatUtils/ChatBroadcastHandler.h"

#include <deque>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/MessageParser.h"
#include "app/modules/Chat/ChatUtils/TextPattern.h"
#include "config/Notices.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;
using EventDispatcher::dispatchEvent;
using Proto::Public::SPublicNotice;

namespace ChatBroadcastHandler {
namespace {

// A full queue takes 50 * 0.25 = 12.5 seconds to empty.
constexpr std::size_t MAX_QUEUED = 50;
constexpr double INTERVAL = 0.25;
constexpr std::string_view ART_PREFIX = "<Art>";

enum class Kind { marquee, rising, artText, important, dungeon, chat };

struct Entry {
  Kind kind;
  SPublicNotice notice;
};

struct State : Owner {
  std::deque<Entry> queue;
  Timer timer;
};

State& state() { return moduleState<State>(); }

// How one kind is shown: the `MsgManager` function that takes the finished node, and the text
// measures for the parser.
struct Display {
  void (*show)(const Node::Ptr&);
  double width, fontSize;
  double outline = 0;
};

// Builds the notice in an inner node, wraps that in an outer one of the same size and passes the
// outer one to `how.show`. If the parser refuses the notice, nothing is shown.
void display(const SPublicNotice& notice, const Display& how) {
  const auto inner = make<Node>();
  inner->setContentSize({10, how.fontSize});
  const MessageParser::NoticeParams params{.contentWidth = how.width,
                                           .xGap = 1,
                                           .yGap = 5,
                                           .fontSize = how.fontSize,
                                           .isBroadcast = true,
                                           .isEnabled = false,
                                           .outline = how.outline};
  // A notice without a text would hold its area for nothing.
  if (MessageParser::getContentByMsgKey(notice).empty()) return;
  if (!MessageParser::parseBrocastContent(*inner, notice, params)) return;
  const auto outer = make<Node>();
  outer->setName(notice.msgKey);
  ChatUtil::adjustBrocastPosition(*outer, inner);
  how.show(outer);
}

void showBroadcast() {
  if (state().queue.empty()) return state().timer.stop();
  // The entry is moved out before `pop_front` destroys it; a reference to the front would dangle.
  const auto [kind, notice] = std::move(state().queue.front());
  state().queue.pop_front();
  switch (kind) {
    case Kind::marquee:
      return display(notice, {MsgManager::showRollRadioMsg, 2 * winSize().width, 22, 1});
    case Kind::rising:
      return display(notice, {MsgManager::showBroadCastMsg, 900, 22});
    case Kind::important:
      return display(notice, {MsgManager::showImportantMsg, 815, 18});
    case Kind::dungeon:
      return display(notice, {MsgManager::showCopyNoticeMsg, 815, 18});
    case Kind::artText:
      return MsgManager::showMiddleStopTips(notice.content);
    case Kind::chat:
      return dispatchEvent(EventType::CHAT_RECEIVE_MESSAGE, {notice});
  }
}

void addToBroadcastQueue(Kind kind, const SPublicNotice& notice) {
  state().queue.push_back({kind, notice});
  // The push comes first, so a 51st entry drives out the oldest one and the newest is kept.
  if (state().queue.size() > MAX_QUEUED) state().queue.pop_front();
  // A running timer is left alone: starting it anew for each notice would begin the interval again
  // and hold up the queue.
  if (!state().timer.isRunning()) state().timer = state().schedule(showBroadcast, INTERVAL);
}

/// The art texts that features have defined. They skip the queue.
void handleUserDefine(const std::string& key) {
  struct ArtText {
    std::string_view key;
    // An offset from the middle of the screen: on a screen 640 high, 40 gives y = 360 and -120
    // gives y = 200.
    double aboveMiddle, seconds;
  };
  static constexpr ArtText ART_TEXTS[] = {
      {"guild_party_refresh", 40, 5}, {"guild_party_kill_boss", 40, 5}, {"stormFieldBaseBeAttack", -120, 3}};
  const auto* art = std::ranges::find(ART_TEXTS, key, &ArtText::key);
  const NoticeRow* row = PropertyMessageConfig::getInfoByKey(key);
  // A key needs both an entry in the table and a row in the message config; otherwise nothing
  // appears.
  if (art == std::end(ART_TEXTS) || !row) return;
  const auto label = PVUI::newBMFontLabel({.x = winSize().width / 2,
                                           .y = winSize().height / 2 + art->aboveMiddle,
                                           .anchorPoint = {0.5, 0.5},
                                           .text = row->msgValue,
                                           .style = {.font = UIPublic::artFont("dramaText")}});
  LayerManager::add2WindowLayer(label);
  label->runAction(Act::sequence({Act::delay(art->seconds), Act::removeSelf()}));
}

}  // namespace

void handleBroadCast(SPublicNotice notice) {
  using enum Proto::Public::EShowArea;
  const auto isIn = [&](Proto::Public::EShowArea area) {
    return (notice.area & static_cast<int>(area)) != 0;
  };
  if (isIn(EShowAreaMiddle)) {
    addToBroadcastQueue(Kind::marquee, notice);
  } else if (isIn(EShowAreaMiddleCenter)) {
    addToBroadcastQueue(Kind::important, notice);
  } else if (isIn(EShowAreaCopyNotice)) {
    addToBroadcastQueue(Kind::dungeon, notice);
  } else if (isIn(EShowAreaMiddleTop)) {
    // `notice` is a copy, so the prefix can be cut here: "<Art>Victory" is queued as "Victory".
    // The chat entry below is made from the cut text too.
    const bool isArt = notice.content.starts_with(ART_PREFIX);
    if (isArt) notice.content.erase(0, ART_PREFIX.size());
    addToBroadcastQueue(isArt ? Kind::artText : Kind::rising, notice);
  } else if (isIn(EShowAreaUserDefine)) {
    handleUserDefine(notice.msgKey);
  }
  // This stands outside the chain, so a notice with a queued screen area and the chat bit takes
  // two entries and two ticks.
  if (isIn(EShowAreaChat)) addToBroadcastQueue(Kind::chat, notice);
}

void removeBroadcast(const std::vector<EventType::MsgRemoveBroadcast::Key>& keys) {
  for (const auto& key : keys)
    std::erase_if(state().queue, [&](const Entry& entry) {
      // A patterned key is searched for within the message key; a plain one must equal it.
      return key.patterned ? TextPattern::find(entry.notice.msgKey, key.text)
                           : entry.notice.msgKey == key.text;
    });
  // The event is raised even if no waiting notice matched.
  dispatchEvent(EventType::MSG_REMOVE_BROADCAST, {keys});
}

void cleanup() {
  state().timer.stop();
  state().queue.clear();
  MsgManager::clearNotices();
}

}  // namespace ChatBroadcastHandler
