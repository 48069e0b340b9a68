#pragma once

#include <deque>
#include <memory>

#include "app/modules/Chat/ChatConfig.h"
#include "app/modules/Chat/MessageRow.h"

/// One channel of the chat windows: the messages that have arrived, and the rows built from them. Rows are
/// built a few at a time, so that neither a burst of messages nor a change of channel stalls a frame. The
/// channel tells the window on screen with `CHAT_MESSAGE_UPDATE` and `CHAT_SWITCH_CHANNEL`. Private lines are
/// in the friends' cache; for them it only builds rows.
///
/// Make it with `std::make_shared`. The row builder is in MessageRows.cpp.
class MessageChannel : private pv::Owner, public std::enable_shared_from_this<MessageChannel> {
 public:
  using MiniPlayer = Proto::Public::SPublicMiniPlayer;
  using Message = std::shared_ptr<ChatRecord>;  // shared by the queues and the row, for its voice flags
  using Rows = std::deque<MessageRow::Ptr>;     // oldest first

  struct Params {
    ChatType channelType = {};
    ChatConfig::ViewType viewType = ChatConfig::smallChatView;
    int messageNum = 50;     // how many messages it keeps
    int queueNum = 0;        // has no effect
    bool cacheData = false;  // also keeps the large view's rows, and messages for the small and guild views
  };
  /// Beyond this many unhandled messages the oldest is dropped.
  static constexpr std::size_t MAX_PENDING = 500;

  explicit MessageChannel(const Params& params);

  const ChatType channelType;

  void inputMessage(ChatRecord message);
  bool isEmpty() const;

  // For the window that shows the channel
  void setViewType(ChatConfig::ViewType viewType) { viewType_ = viewType; }
  ChatConfig::ViewType getViewType() const { return viewType_; }
  /// Builds the rows for the view type, then raises `CHAT_SWITCH_CHANNEL`. A new message gets its row at once
  /// while `list` is on stage.
  void switchChannel(const pv::Node::Ptr& list);
  bool isShown() const;
  /// The rows to show. Read it while `CHAT_SWITCH_CHANNEL` is being dispatched. The channel may show a row
  /// again later, so take rows off the screen without clean-up.
  const Rows& getMessageQueue() const;
  /// The list shows another channel from now on. Abandons building and any switch; pending messages wait for
  /// the next one.
  void clearScheduleAndCCObj();

  /// Marks the voice message with that text as heard. The large view's rows all lose their marks.
  void updateVoiceMsgState(const std::string& content);
  /// Drops all messages, rows and senders.
  void cleanup();

  // Rows. Each of these gives null for a message that has no row.

  /// Builds the row of a message for the current view type.
  MessageRow::Ptr parseMessage(const Message& message);
  MessageRow::Ptr parseChatPrivate(const std::shared_ptr<ChatLine>& line);
  /// An event notice as plain rich text.
  static MessageRow::Ptr parseEvent(const Proto::Public::SPublicNotice& message);

  /// The latest data of one of the last 50 senders; null for anybody else.
  const MiniPlayer* getMiniPlayerByEntityId(const Proto::Public::SEntityId& entityId) const;

 private:
  struct Entry {
    Message message;
    bool marked = false;  // the running switch has cached its row, or found that it has none
  };
  using Queue = std::deque<Entry>;
  struct Switch {
    Queue* source = nullptr;
    std::size_t next = 0;
    bool cachesRows = false;
  };

  std::shared_ptr<const void> holdDuringCallback() const override { return weak_from_this().lock(); }
  bool cachesRows() const { return cacheData_ && viewType_ == ChatConfig::largeChatView; }
  bool hasGuildQueue() const { return cacheData_ && channelType == ChatType::EChatTypeGuild; }

  void startBuilding();
  void handleNextMessage();
  void queueVoice(const ChatRecord& message) const;
  /// Returns whether the window loses its oldest row.
  bool makeRoom();
  void storeForOtherViews(const Message& message);

  Queue& switchSource();
  /// Builds up to `count` rows of the running switch, and completes it at the end of its source.
  void continueSwitch(std::size_t count);
  void completeSwitch();
  void eraseMarkedEntries();

  void rememberSender(const MiniPlayer& sender);
  std::optional<std::size_t> getMiniPlayerIndex(const Proto::Public::SEntityId& entityId) const;
  void updateMiniPlayers(std::size_t index, const MiniPlayer& newMiniPlayer);
  void insertMiniPlayer(const MiniPlayer& sender);

  MessageRow::Ptr parseChatLine(const std::shared_ptr<ChatLine>& line);
  MessageRow::Ptr parseNotice(const Proto::Public::SPublicNotice& notice) const;
  pv::Node::Ptr newAvatar(const MiniPlayer& sender, bool isInPrivateChat);
  /// The callback for a tap on the voice bar of that row.
  std::function<void()> onVoiceTap(std::shared_ptr<ChatLine> line, const MessageRow::Ptr& row);
  void playVoice(const std::shared_ptr<ChatLine>& line, const std::weak_ptr<MessageRow>& row);

  ChatConfig::ViewType viewType_;
  std::size_t messageNum_;
  bool cacheData_;

  std::deque<Message> messageQueueTmp_;  // pending
  Queue messageQueue_, smallChatViewMsgQueue_, messageQueueGuild_;
  Rows ccMessageQueue_;                 // the large view's cache
  Rows tmpccMessageQueue_;              // built by the running switch
  std::deque<MiniPlayer> miniPlayers_;  // the most recent first

  std::weak_ptr<const pv::Node> list_;
  /// Null unless a switch runs. A listener may end or replace it while a row is being built.
  std::shared_ptr<Switch> switch_;
  pv::Timer scheduleHandler_, switchHandler_;
};
