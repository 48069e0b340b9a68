/*
 * Drives a message channel through time and checks which rows a window would hold. Messages enter
 * through inputMessage, are handled as the app steps, and reach the window as update or switch
 * events. The window mirrors them in its own list, so a row added twice, lost or removed too often
 * shows in the numbers of its first and last row. Other tests cover the voice queue, the
 * remembered senders and a listener that drops the channel while it is working.
 */
#include "Heard.h"
#include "Lines.h"
#include "Toolkit.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/modules/Chat/ChatEvents.h"

using namespace Lines;
using namespace ChatConfig;

namespace {

/// Keeps the rows of a channel as a chat window does.
struct Window : Listener {
  Window() {
    listen(EventType::CHAT_MESSAGE_UPDATE, &Window::onUpdate);
    listen(EventType::CHAT_SWITCH_CHANNEL, &Window::onSwitch);
  }
  void onUpdate(const EventType::ChatMessageUpdate& update) {
    if (update.add) return rows.push_back(update.rowNode);
    ++removals;
    // A removal can arrive while no row is held, and pop_front on an empty deque is undefined.
    if (!rows.empty()) rows.pop_front();
  }
  void onSwitch() {
    ++switches;
    // Takes the whole queue instead of adding to the list, so rows of the former view cannot
    // remain. The channel must still exist here.
    rows.assign(channel->getMessageQueue().begin(), channel->getMessageQueue().end());
  }

  std::shared_ptr<MessageChannel> channel;
  pv::Node::Ptr list = pv::make<pv::Node>();
  std::deque<pv::Node::Ptr> rows;
  int removals = 0, switches = 0;
};

class MessageChannels : public Toolkit {
 protected:
  MessageChannels() { scene->addChild(window.list); }
  // Replaces the channel but keeps the window with its rows and counters.
  void use(const ChannelInfo& info) { window.channel = newChannel(info, smallChatView); }
  MessageChannel& channel() { return *window.channel; }
  void open(ViewType view) {
    // The view type has to be set first, because the switch builds rows for the current one.
    channel().setViewType(view);
    channel().switchChannel(window.list);
  }
  void leave() { channel().clearScheduleAndCCObj(); }
  void ticks(int count) {
    while (count-- > 0) app.step(0.1001);
  }
  /// Numbered lines, and the time to handle them.
  void receive(int count) {
    // The numbering goes on over several calls, and one tick more than there are messages is
    // granted.
    for (int i = 0; i < count; ++i) channel().inputMessage(line(std::to_string(++sent)));
    ticks(count + 1);
  }
  /// "3-7": the numbers of the first and the last row.
  std::string shown() const {
    const auto number = [](const pv::Node::Ptr& row) {
      // Expects the text holder as the last child of the row and the line's number as the last
      // piece in it.
      return row->rawChildren().back()->rawChildren().back()->caption();
    };
    return window.rows.empty() ? "" : number(window.rows.front()) + "-" + number(window.rows.back());
  }

  Window window;
  int sent = 0;
};

// Five ticks make rows 1 to 5. Of 32 messages the last 30 remain, so the first number is 3.
TEST_F(MessageChannels, BuildsOneRowATickAndKeepsItsCapacity) {
  use(Team);
  open(largeChatView);
  ticks(2);
  for (int i = 1; i <= 32; ++i) channel().inputMessage(line(std::to_string(i)));
  ticks(5);
  EXPECT_EQ(shown(), "1-5");
  ticks(30);
  EXPECT_EQ(shown(), "3-32");
}

// An unchanged node count shows that no row was built for the hundred messages. The small view
// then has its 3 rows without a tick, while the 40 of the large view are spread over ticks.
TEST_F(MessageChannels, StoresWithoutRowsWhileItIsNotShown) {
  use(World);
  const std::size_t nodes = pv::Node::live();
  receive(100);
  EXPECT_EQ(pv::Node::live(), nodes);
  EXPECT_EQ(window.removals, 0);

  open(smallChatView);
  EXPECT_EQ(shown(), "98-100");
  open(largeChatView);
  ticks(7);
  EXPECT_EQ(shown(), "61-100");
  EXPECT_EQ(window.switches, 2);
}

TEST_F(MessageChannels, TheLargeViewBuildsOnlyWhatIsNew) {
  use(World);
  open(largeChatView);
  ticks(2);
  receive(5);
  const pv::Node::Ptr first = window.rows.front();
  leave();
  receive(12);
  open(largeChatView);
  ticks(1);
  // Still the switch of the first opening: the second is announced only when the missing rows are
  // done. The five old rows are reused, as the same first node shows.
  EXPECT_EQ(window.switches, 1);
  ticks(1);
  EXPECT_EQ(shown(), "1-17");
  EXPECT_EQ(window.rows.front(), first);
}

// Leaving after one tick stops the switch before it is announced. The next opening carries on from
// the rows already made, and exactly 12 rows means that none was built twice.
TEST_F(MessageChannels, AnAbandonedSwitchLosesAndRepeatsNothing) {
  use(World);
  receive(12);
  open(largeChatView);
  ticks(1);
  leave();
  ticks(5);
  EXPECT_EQ(window.switches, 0);
  open(largeChatView);
  ticks(1);
  EXPECT_EQ(shown(), "1-12");
  EXPECT_EQ(window.rows.size(), 12u);

  open(unionChatView);
  channel().cleanup();
  ticks(5);
  EXPECT_EQ(window.switches, 1);
  EXPECT_TRUE(channel().isEmpty());
}

// At 37 messages 2 rows have left, so 35 stay. The empty tip makes no row of its own, yet row 3
// leaves for it, and only that one.
TEST_F(MessageChannels, TwoFullQueuesRemoveOneRow) {
  use(Union);
  open(unionChatView);
  ticks(2);
  receive(37);
  EXPECT_EQ(window.removals, 2);
  channel().inputMessage(Protos::ServerSendTipMsg{});
  ticks(2);
  EXPECT_EQ(shown(), "4-37");
}

// The open element makes the notice fail to parse, but the message stays stored until a switch
// tries to build its row.
TEST_F(MessageChannels, AMessageWithoutARowLeavesAtTheNextSwitch) {
  use(Team);
  channel().inputMessage(notice("<MsgObj>"));
  ticks(2);
  EXPECT_FALSE(channel().isEmpty());
  open(smallChatView);
  EXPECT_TRUE(channel().isEmpty());
  EXPECT_EQ(window.switches, 1);
}

TEST_F(MessageChannels, QueuesTheVoicesOfOthersWhereThatIsSwitchedOn) {
  const auto queues = [this](const ChannelInfo& info, const ChatLine& message) {
    use(info);
    channel().inputMessage(message);
    ticks(2);
    // Popping also empties the queue, so a voice from one case cannot satisfy the next.
    return Cache::chatCache().popVoiceFromQueue().has_value();
  };
  EXPECT_TRUE(queues(Team, voice("f&r&a&3&")));
  EXPECT_FALSE(queues(Team, voice("f&r&a&3&", myself())));
  EXPECT_FALSE(queues(Team, line("f&r&a&3&")));
  EXPECT_FALSE(queues(Activity, voice("f&r&a&3&")));
  Cache::chatCache().setAutoPlayVoice(Team.tabBarIndex, false);
  EXPECT_FALSE(queues(Team, voice("f&r&a&3&")));
}

TEST_F(MessageChannels, AVoiceThatWasHeardClearsTheMarksOfAll) {
  use(World);
  open(largeChatView);
  ticks(2);
  for (const char* content : {"a&r&1&5&", "b&r&2&5&"}) channel().inputMessage(voice(content));
  ticks(3);
  channel().updateVoiceMsgState("b&r&2&5&");
  ASSERT_EQ(window.rows.size(), 2u);
  for (const auto& row : window.rows) EXPECT_FALSE(row->findByName("unread"));
}

// Speaking again gives id 1 its new name and makes it the most recent. Id 51 then exceeds the
// fifty and pushes out id 2, now the oldest.
TEST_F(MessageChannels, RemembersTheLastFiftySenders) {
  use(World);
  for (int id = 1; id <= 50; ++id) rowOf(channel(), line("好", player("旧名", id)));
  rowOf(channel(), line("好", player("新名", 1)));
  rowOf(channel(), line("好", player("新人", 51)));
  EXPECT_EQ(channel().getMiniPlayerByEntityId(player("", 1).entityId)->name, "新名");
  EXPECT_FALSE(channel().getMiniPlayerByEntityId(player("", 2).entityId));
}

// Both the key and the guild view are required. The refresh is sent even when the notice itself
// cannot be shown.
TEST_F(MessageChannels, AGuildNoticeRefreshesTheMembersOfTheGuildView) {
  HeardNames refreshed(EventType::UPDATE_CHAT_VIEW);
  rowOf(*newChannel(Union, largeChatView), notice("入帮", "guild_member"));
  rowOf(*newChannel(Union, unionChatView), notice("开宴", "guild_party"));
  EXPECT_EQ(refreshed.take().size(), 0u);
  rowOf(*newChannel(Union, unionChatView), notice("<MsgObj>", "guild_member"));
  EXPECT_EQ(refreshed.take().size(), 1u);
}

TEST_F(MessageChannels, AListenerMayDropTheChannelDuringASwitch) {
  struct Dropper : Listener {
    explicit Dropper(Window& from) : window(from) { listen(EventType::UPDATE_CHAT_VIEW, &Dropper::drop); }
    // The window's pointer is cleared before cleanup, and the last reference may end with this
    // statement, while the channel is still sending the event. A switch announced afterwards would
    // make onSwitch use a null channel.
    void drop() { std::exchange(window.channel, nullptr)->cleanup(); }
    Window& window;
  } dropper(window);
  use(Union);
  channel().inputMessage(notice("入帮", "guild_member"));
  receive(3);
  open(unionChatView);
  ticks(3);
  EXPECT_FALSE(window.channel);
  EXPECT_EQ(window.switches, 0);
}

// Of 2000 messages the newest 500 wait, from 1501 on. After 120 ticks with one row each the last
// is 1620, and with 40 rows kept the first is 1581. The node count stays level because each new
// row replaces an old one.
TEST_F(MessageChannels, AFloodKeepsOnlyTheNewestMessagesWaiting) {
  use(World);
  open(largeChatView);
  ticks(2);
  for (int i = 1; i <= 2000; ++i) channel().inputMessage(line(std::to_string(i)));
  ticks(60);
  const std::size_t nodes = pv::Node::live();
  ticks(60);
  EXPECT_EQ(shown(), "1581-1620");
  EXPECT_EQ(pv::Node::live(), nodes);
}

}  // namespace
