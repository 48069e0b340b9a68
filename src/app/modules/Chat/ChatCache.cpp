#include "app/modules/Chat/ChatCache.h"

#include <algorithm>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/FileDataType.h"
#include "app/modules/Chat/ChatEvents.h"

using EventDispatcher::dispatchEvent;
using EventType::SHOW_NOTIFICATION_FLAG;
using Proto::Public::SPublicMiniPlayer;

namespace {

constexpr std::size_t MAX_QUEUED_VOICES = 20;
constexpr ChatType PRIVATE = ChatType::EChatTypePrivate, GUILD = ChatType::EChatTypeGuild,
                   CROSS = ChatType::EChatTypeCross, ACTIVITY = ChatType::EChatTypeActivity;

std::optional<ChatType> firstMatch(ChatType bits, std::initializer_list<ChatType> channels) {
  for (const ChatType channel : channels)
    if (bits.has(channel)) return channel;
  return std::nullopt;
}

bool isSamePartner(const std::optional<SPublicMiniPlayer>& a, const std::optional<SPublicMiniPlayer>& b) {
  return a && b && a->entityId == b->entityId;
}

}  // namespace

ChatCache& Cache::chatCache() { return pv::moduleState<ChatCache>(); }

void ChatCache::clear() {
  cdHandle_.stop();
  state_ = {};
}

void ChatCache::updateTargetStatus(const SPublicMiniPlayer& player, int id) {
  if (currentChannel_.miniPlayer && currentChannel_.miniPlayer->entityId.id == id)
    currentChannel_.miniPlayer = player;
}

bool ChatCache::isChanelShow(ChatType channelType, const std::optional<SPublicMiniPlayer>& miniPlayer) const {
  return currentChannel_.channelType == channelType &&
         (channelType != PRIVATE || isSamePartner(currentChannel_.miniPlayer, miniPlayer));
}

bool ChatCache::hasNews(ChatType channelType) const {
  if (channelType == PRIVATE) return !state_.partnersWithNews.empty();
  return std::ranges::count(state_.channelsWithNews, channelType) > 0;
}

ChatTarget ChatCache::getShowChatType() const {
  if (hasNews(PRIVATE)) return {PRIVATE, state_.partnersWithNews.front()};
  for (const ChatType channel : {GUILD, CROSS, ACTIVITY})
    if (hasNews(channel)) return {channel};
  return {NO_CHANNEL};
}

bool ChatCache::isNotificationMsgExist(const ChatTarget& msg, bool special) const {
  const auto channel = firstMatch(msg.channelType, {PRIVATE, GUILD, CROSS, ACTIVITY});
  if (channel != PRIVATE || special) return channel && hasNews(*channel);
  return std::ranges::any_of(state_.partnersWithNews,
                             [&](const auto& partner) { return isSamePartner(partner, msg.miniPlayer); });
}

void ChatCache::addToNotificationQueue(const ChatTarget& msg) {
  const auto channel = firstMatch(msg.channelType, {GUILD, PRIVATE, CROSS, ACTIVITY});
  if (!channel || isNotificationMsgExist(msg)) return;
  if (*channel != PRIVATE) {
    if (!hasNews(*channel)) state_.channelsWithNews.push_back(*channel);
    dispatchEvent(SHOW_NOTIFICATION_FLAG, {.isShow = true, .channelType = *channel});
  } else if (msg.miniPlayer) {
    state_.partnersWithNews.push_back(*msg.miniPlayer);
    dispatchEvent(SHOW_NOTIFICATION_FLAG,
                  {.isShow = true, .channelType = PRIVATE, .miniPlayer = state_.partnersWithNews.front()});
  }
}

void ChatCache::removeMsgFromNofifyQueue(const ChatTarget& params) {
  const auto channel = firstMatch(params.channelType, {GUILD, PRIVATE, CROSS, ACTIVITY});
  if (!channel || (*channel == PRIVATE && !params.miniPlayer)) return;
  if (*channel == PRIVATE)
    std::erase_if(state_.partnersWithNews,
                  [&](const auto& partner) { return isSamePartner(partner, params.miniPlayer); });
  else
    std::erase(state_.channelsWithNews, *channel);
  if (!hasNews(*channel)) dispatchEvent(SHOW_NOTIFICATION_FLAG, {.isShow = false, .channelType = *channel});
}

void ChatCache::beginCooldown(int cd) {
  state_.coolDown = cd;
  cdHandle_ = schedule(
      [this] {
        if (--state_.coolDown <= 0) cdHandle_.stop();
      },
      1);
}

void ChatCache::setAutoPlayVoice(int index, bool isAutoPlay) {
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
  if (state_.autoPlayVoiceQueue.size() > MAX_QUEUED_VOICES) state_.autoPlayVoiceQueue.pop_front();
}

std::optional<ChatCache::Voice> ChatCache::popVoiceFromQueue() {
  if (state_.autoPlayVoiceQueue.empty()) return std::nullopt;
  Voice oldest = std::move(state_.autoPlayVoiceQueue.front());
  state_.autoPlayVoiceQueue.pop_front();
  return oldest;
}
