/*
 * Keeps the role's chat state between the controller, which fills it, and the windows that show
 * it. News about private chats is not stored here but asked from the friends' cache, while the
 * other channels are kept in a list whose changes raise an event. Voices wait in a bounded queue
 * that is read from the front.
 */
#include "app/modules/Chat/ChatCache.h"

#include <algorithm>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/FileDataType.h"
#include "app/managers/Cache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"

using Cache::firendSystemCache;
using EventDispatcher::dispatchEvent;
using EventType::SHOW_NOTIFICATION_FLAG;

namespace {

constexpr std::size_t MAX_QUEUED_VOICES = 20;

}  // namespace

ChatCache& Cache::chatCache() { return ofRole<ChatCache>(); }

ChatTarget ChatCache::getShowChatType() const {
  if (const auto* unread = firendSystemCache().findUnread())
    return {ChatType::EChatTypePrivate, firendSystemCache().partnerOf(*unread)};
  for (const ChatType channel :
       {ChatType::EChatTypeGuild, ChatType::EChatTypeCross, ChatType::EChatTypeActivity})
    if (isNotificationMsgExist(channel)) return {channel};
  return {NO_CHANNEL};
}

bool ChatCache::isNotificationMsgExist(ChatType channelType) const {
  if (channelType == ChatType::EChatTypePrivate) return firendSystemCache().findUnread() != nullptr;
  return std::ranges::count(state_.channelsWithNews, channelType) > 0;
}

void ChatCache::addToNotificationQueue(ChatType channelType) {
  // Keeps each channel in the list at most once, and raises no second event for news that is
  // already flagged.
  if (isNotificationMsgExist(channelType)) return;
  state_.channelsWithNews.push_back(channelType);
  dispatchEvent(SHOW_NOTIFICATION_FLAG, {.isShow = true, .channelType = channelType});
}

void ChatCache::removeMsgFromNofifyQueue(ChatType channelType) {
  std::erase(state_.channelsWithNews, channelType);
  dispatchEvent(SHOW_NOTIFICATION_FLAG, {.isShow = false, .channelType = channelType});
}

void ChatCache::beginCooldown(int cd) {
  state_.coolDown = cd;
  // Counts down once a second and stops itself: from 3 the ticks leave 2, 1 and 0, and the third
  // ends the timer.
  cdHandle_ = schedule(
      [this] {
        if (--state_.coolDown <= 0) cdHandle_.stop();
      },
      1);
}

void ChatCache::setAutoPlayVoice(int index, bool isAutoPlay) {
  // Switching on a tab without a storage key ends in the erase branch, so an index such as 5 can't
  // enter the set.
  if (isAutoPlay && getAutoPlayKey(index))
    state_.autoPlayVoice.insert(index);
  else
    state_.autoPlayVoice.erase(index);
}

const char* ChatCache::getAutoPlayKey(int index) {
  if (index == ChatConfig::World.tabBarIndex) return FileDataType::CHAT_WORLD;
  if (index == ChatConfig::Union.tabBarIndex) return FileDataType::CHAT_GUILD;
  return index == ChatConfig::Team.tabBarIndex ? FileDataType::CHAT_TEAM : nullptr;
}

void ChatCache::pushVoice2Queue(Voice info) {
  state_.autoPlayVoiceQueue.push_back(std::move(info));
  // With 20 voices waiting, the 21st is added and the one at the front is dropped.
  if (state_.autoPlayVoiceQueue.size() > MAX_QUEUED_VOICES) state_.autoPlayVoiceQueue.pop_front();
}

std::optional<ChatCache::Voice> ChatCache::popVoiceFromQueue() {
  if (state_.autoPlayVoiceQueue.empty()) return std::nullopt;
  Voice oldest = std::move(state_.autoPlayVoiceQueue.front());
  state_.autoPlayVoiceQueue.pop_front();
  return oldest;
}
