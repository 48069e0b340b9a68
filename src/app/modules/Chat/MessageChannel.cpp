/*
 * Queues the messages of one chat channel and turns them into rows on timers. A new message waits
 * in the pending queue until a tick takes it; it is then stored for later or, with the list on
 * stage, built into a row and announced. A switch builds rows from a stored queue instead,
 * announces them together, and holds pending messages back until it ends. Entries whose rows went
 * into the large view's cache are marked and erased, so that they are not built twice. Building a
 * row can raise events, so a switch checks afterwards that it is still the current one.
 */
#include "app/modules/Chat/MessageChannel.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Player/PlayerCache.h"

using EventDispatcher::dispatchEvent;

namespace {

constexpr double TICK = 0.1;  // seconds
constexpr int BUILDING_TICKS = 200, SWITCH_TICKS = 80;
constexpr std::size_t ROWS_PER_SWITCH_TICK = 7;
constexpr std::size_t SMALL_VIEW_MESSAGES = 6, SMALL_VIEW_ROWS = 3;
constexpr std::size_t MAX_SENDERS = 50;

/// Drops the oldest entry of a full queue, and tells whether it did.
template <class Queue>
bool dropOldest(Queue& queue, std::size_t capacity) {
  // With a capacity of 0 the size test alone would let an empty queue through to `pop_front`.
  if (queue.empty() || queue.size() < capacity) return false;
  queue.pop_front();
  return true;
}

/// The guild's messages are on the world channel, too, which plays them.
bool playsVoices(ChatType channelType) {
  for (const auto& channel : {ChatConfig::World, ChatConfig::Team})
    if (channel.channelType == channelType) return Cache::chatCache().isAutoPlayVoice(channel.tabBarIndex);
  return false;
}

}  // namespace

MessageChannel::MessageChannel(const Params& params)
    : channelType(params.channelType),
      viewType_(params.viewType),
      messageNum_(static_cast<std::size_t>(params.messageNum)),
      cacheData_(params.cacheData) {}

bool MessageChannel::isShown() const {
  const auto list = list_.lock();
  return list && list->isRunning();
}

bool MessageChannel::isEmpty() const {
  return messageQueueTmp_.empty() && messageQueue_.empty() && ccMessageQueue_.empty() &&
         tmpccMessageQueue_.empty();
}

const MessageChannel::Rows& MessageChannel::getMessageQueue() const {
  return cachesRows() ? ccMessageQueue_ : tmpccMessageQueue_;
}

// Incoming messages

void MessageChannel::inputMessage(ChatRecord message) {
  dropOldest(messageQueueTmp_, MAX_PENDING);
  messageQueueTmp_.push_back(std::make_shared<ChatRecord>(std::move(message)));
  startBuilding();
}

void MessageChannel::startBuilding() {
  if (!messageQueueTmp_.empty() && !scheduleHandler_.isRunning())
    scheduleHandler_ = schedule([this] { handleNextMessage(); }, TICK, BUILDING_TICKS);
}

void MessageChannel::handleNextMessage() {
  // The timer keeps ticking during a switch, but the message stays pending: the switch walks its
  // source by index, and new entries belong after its rows.
  if (switch_) return;
  if (messageQueueTmp_.empty()) return scheduleHandler_.stop();
  const Message message = messageQueueTmp_.front();
  messageQueueTmp_.pop_front();

  queueVoice(*message);
  // `makeRoom` comes first in the test because the queues must be trimmed even when nobody is
  // looking.
  if (makeRoom() && isShown()) dispatchEvent(EventType::CHAT_MESSAGE_UPDATE, {.add = false});

  // Asked again, since a listener of the event above may have taken the list off the stage.
  if (!isShown()) {
    messageQueue_.push_back({message});
    storeForOtherViews(message);
    return;
  }
  const MessageRow::Ptr row = parseMessage(message);
  // A message without a row is stored in no queue here, while one that arrives unseen is stored
  // first and found out by the next switch.
  if (!row) return;
  if (cachesRows())
    ccMessageQueue_.push_back(row);
  else
    messageQueue_.push_back({message});
  storeForOtherViews(message);
  dispatchEvent(EventType::CHAT_MESSAGE_UPDATE, {.add = true, .fromSelf = row->fromSelf, .rowNode = row});
}

void MessageChannel::queueVoice(const ChatRecord& message) const {
  const auto* line = std::get_if<ChatLine>(&message);
  if (!line || !line->isVoice() || !playsVoices(channelType)) return;
  if (line->actorId == Cache::playerCache().getActorId()) return;
  Cache::chatCache().pushVoice2Queue({line->chatType, line->talk});
  dispatchEvent(EventType::CHAT_PLAY_VOICE_MSG);
}

// Trims all the stored queues, but reports a loss only for `messageQueue_` and the queue behind
// the present view.
bool MessageChannel::makeRoom() {
  bool losesRow = dropOldest(messageQueue_, messageNum_);
  if (dropOldest(messageQueueGuild_, messageNum_)) losesRow |= viewType_ == ChatConfig::unionChatView;
  if (dropOldest(ccMessageQueue_, messageNum_)) losesRow |= viewType_ == ChatConfig::largeChatView;
  if (dropOldest(smallChatViewMsgQueue_, SMALL_VIEW_MESSAGES))
    losesRow |= viewType_ == ChatConfig::smallChatView;
  return losesRow;
}

void MessageChannel::storeForOtherViews(const Message& message) {
  if (cacheData_) smallChatViewMsgQueue_.push_back({message});
  if (hasGuildQueue()) messageQueueGuild_.push_back({message});
}

// Switching to the channel

MessageChannel::Queue& MessageChannel::switchSource() {
  // The conditions match those in `storeForOtherViews`, so a queue that is not being filled is not
  // chosen.
  if (viewType_ == ChatConfig::unionChatView && hasGuildQueue()) return messageQueueGuild_;
  if (viewType_ == ChatConfig::smallChatView && cacheData_) return smallChatViewMsgQueue_;
  return messageQueue_;
}

void MessageChannel::switchChannel(const pv::Node::Ptr& list) {
  // Comes before the new list is set, because it also forgets the list.
  clearScheduleAndCCObj();
  list_ = list;
  switch_ = std::make_shared<Switch>(Switch{.source = &switchSource(), .cachesRows = cachesRows()});
  if (viewType_ != ChatConfig::smallChatView) {
    switchHandler_ = schedule([this] { continueSwitch(ROWS_PER_SWITCH_TICK); }, TICK, SWITCH_TICKS);
    return;
  }
  // The steps below raise events directly from this call, and a listener may drop the last outside
  // pointer to the channel.
  const auto held = holdDuringCallback();
  const std::size_t size = switch_->source->size();
  // Starts at the last three entries: of 10, `next` is 7. The extra count below lets the loop
  // reach the end and complete the switch in the same call.
  switch_->next = size - std::min(size, SMALL_VIEW_ROWS);
  continueSwitch(SMALL_VIEW_ROWS + 1);
}

void MessageChannel::continueSwitch(std::size_t count) {
  const std::shared_ptr<Switch> running = switch_;
  for (; count > 0; --count) {
    Queue& source = *running->source;
    if (running->next >= source.size()) return completeSwitch();
    // Parses a copy of the pointer, because a listener may clear the queue meanwhile.
    const MessageRow::Ptr row = parseMessage(Message(source[running->next].message));
    if (switch_ != running) return;

    source[running->next++].marked = !row || running->cachesRows;
    if (row) tmpccMessageQueue_.push_back(row);
    if (row && running->cachesRows) ccMessageQueue_.push_back(row);
  }
}

void MessageChannel::completeSwitch() {
  const std::shared_ptr<Switch> running = switch_;
  switchHandler_.stop();
  eraseMarkedEntries();
  // Rows cached earlier and rows built now add up: 40 and 20 with a limit of 50 lose the 10
  // oldest.
  if (running->cachesRows)
    while (ccMessageQueue_.size() > messageNum_) ccMessageQueue_.pop_front();

  if (isShown()) dispatchEvent(EventType::CHAT_SWITCH_CHANNEL);
  // A listener may have begun another switch, and the temporary rows would then be that one's.
  if (switch_ != running) return;
  tmpccMessageQueue_.clear();
  switch_.reset();
  startBuilding();
}

void MessageChannel::eraseMarkedEntries() {
  for (Queue* queue : {&messageQueue_, &messageQueueGuild_, &smallChatViewMsgQueue_})
    std::erase_if(*queue, [](const Entry& entry) { return entry.marked; });
}

void MessageChannel::clearScheduleAndCCObj() {
  list_.reset();
  scheduleHandler_.stop();
  switchHandler_.stop();
  switch_.reset();
  tmpccMessageQueue_.clear();
  // An abandoned switch may have cached some rows already; their entries must go, or the next
  // switch would build them again.
  eraseMarkedEntries();
}

void MessageChannel::cleanup() {
  clearScheduleAndCCObj();
  messageQueueTmp_.clear();
  messageQueue_.clear();
  smallChatViewMsgQueue_.clear();
  messageQueueGuild_.clear();
  ccMessageQueue_.clear();
  miniPlayers_.clear();
}

// Voices and senders

void MessageChannel::updateVoiceMsgState(const std::string& content) {
  if (channelType == ChatType::EChatTypePrivate) return Cache::firendSystemCache().setHeard(content);
  for (const MessageRow::Ptr& row : ccMessageQueue_) row->removeUnreadMark();
  for (const Queue* queue : {&messageQueueGuild_, &smallChatViewMsgQueue_}) {
    for (const Entry& entry : *queue) {
      auto* line = std::get_if<ChatLine>(entry.message.get());
      if (entry.marked || !line || line->talk != content) continue;
      line->hadRead = true;
      break;
    }
  }
}

void MessageChannel::rememberSender(const MiniPlayer& sender) {
  if (const auto index = getMiniPlayerIndex(sender.entityId))
    updateMiniPlayers(*index, sender);
  else
    insertMiniPlayer(sender);
}

std::optional<std::size_t> MessageChannel::getMiniPlayerIndex(
    const Proto::Public::SEntityId& entityId) const {
  const auto found = std::ranges::find(miniPlayers_, entityId, &MiniPlayer::entityId);
  if (found == miniPlayers_.end()) return std::nullopt;
  return static_cast<std::size_t>(found - miniPlayers_.begin());
}

void MessageChannel::updateMiniPlayers(std::size_t index, const MiniPlayer& newMiniPlayer) {
  const auto known = miniPlayers_.begin() + static_cast<std::ptrdiff_t>(index);
  ChatUtil::updateMiniPlayer(*known, newMiniPlayer);
  // Moves the sender to the front and keeps the order of the others: index 2 of A, B, C gives C,
  // A, B.
  std::rotate(miniPlayers_.begin(), known, std::next(known));
}

void MessageChannel::insertMiniPlayer(const MiniPlayer& sender) {
  if (miniPlayers_.size() >= MAX_SENDERS) miniPlayers_.pop_back();
  miniPlayers_.push_front(sender);
}

const MessageChannel::MiniPlayer* MessageChannel::getMiniPlayerByEntityId(
    const Proto::Public::SEntityId& entityId) const {
  const auto index = getMiniPlayerIndex(entityId);
  // Points into the list, whose entries move when another sender is remembered, so use it at once.
  return index ? &miniPlayers_[*index] : nullptr;
}
