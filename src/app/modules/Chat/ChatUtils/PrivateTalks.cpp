/*
 * Turns the conversations held by the friends' cache into private message channels and keeps the
 * two in step. Each line becomes a chat record through `messageOf`; `fill` builds a channel's
 * whole history that way, while `onLine` appends one record to a listed channel or adds a new one.
 * A new channel is only announced here by an event, so it can be found in the queue once a
 * listener has listed it.
 */
#include "app/modules/Chat/ChatUtils/PrivateTalks.h"

#include "app/common/EntityUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/MessageChannel.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Player/PlayerCache.h"

using Cache::firendSystemCache;
using ChatUtil::MiniPlayer;
using Line = FirendSystemCache::Line;
using enum Proto::Public::EChatType;

namespace PrivateTalks {
namespace {

constexpr int KEPT_LINES = 50;

// Prefers the card from the friend list. A partner who isn't in it gets one made from the
// conversation, with only id, name and sex set.
MiniPlayer cardOf(const FirendSystemCache::Conversation& conversation) {
  for (const MiniPlayer& card : firendSystemCache().getFriendList())
    if (card.entityId.id == conversation.actorId) return card;
  return {.entityId = {.id = static_cast<int>(conversation.actorId)},
          .name = conversation.name,
          .sex = static_cast<std::int8_t>(conversation.sex)};
}

ChatRecord messageOf(const Line& line, const MiniPlayer& partner) {
  const bool isOwn = line.actorId == Cache::playerCache().getActorId();
  ChatType type = EChatTypePrivate;
  if (line.isVoice) type = type.with(EChatTypeVoiceMessage);
  return Proto::Game::SChatMsg{
      .fromPlayer =
          isOwn ? MapDefines::EntityUtil::toSPublicMiniPlayer(Cache::playerCache().getEntityInfo()) : partner,
      .chatType = type.bits,
      .content = line.content};
}

void fill(MessageChannel& channel) {
  std::vector<ChatRecord> messages;
  // Without a conversation the channel is handed an empty history.
  if (const auto* conversation = firendSystemCache().findConversation(channel.miniPlayer->entityId.id))
    for (const Line& line : conversation->content_list)
      messages.push_back(messageOf(line, *channel.miniPlayer));
  channel.setHistory(std::move(messages));
}

void refillAll() {
  const auto* channels = ChatUtil::getChannelQueue();
  if (!channels) return;
  // Loops over a copy, so a change to the queue during the calls below can't invalidate the
  // iteration.
  for (const auto& channel : std::vector(*channels)) {
    if (channel->channelType != EChatTypePrivate || !channel->miniPlayer) continue;
    fill(*channel);
    if (Cache::chatCache().isChanelShow(EChatTypePrivate, channel->miniPlayer)) channel->switchChannel();
  }
}

}  // namespace

void addChannel(const MiniPlayer& partner) {
  const auto channel = std::make_shared<MessageChannel>(MessageChannel::Params{
      .channelType = EChatTypePrivate, .miniPlayer = partner, .messageNum = KEPT_LINES, .queueNum = 1});
  fill(*channel);
  EventDispatcher::dispatchEvent(EventType::PRIVATE_CHANNEL_CHANGE,
                                 {EventType::PrivateChannelChange::Add{channel}});
}

void addAllChannels() {
  for (const auto& conversation : firendSystemCache().getChatWithData()) {
    const MiniPlayer partner = cardOf(conversation);
    if (!conversation.content_list.empty() && !ChatUtil::isPlayerInChannel(partner)) addChannel(partner);
  }
}

void onLine(const EventType::FirendChatLine& event) {
  // An event without a line names no single change, so the private channels are all filled again.
  if (!event.line) return refillAll();
  const auto* conversation = firendSystemCache().findConversation(event.partnerId);
  if (!conversation) return;
  const MiniPlayer partner = cardOf(*conversation);
  const bool isAnswer = event.line->actorId == event.partnerId;
  if (const auto channel = ChatUtil::findChannel(partner.entityId)) {
    channel->resumeToPrivateChat();
    channel->inputMessage(messageOf(*event.line, partner));
  } else {
    // The new channel takes its lines from the cache, so the line isn't put in a second time here.
    addChannel(partner);
    // Looked up again because the listing is left to the event's listeners. An own line leaves the
    // channel read, an answer unread.
    if (const auto added = ChatUtil::findChannel(partner.entityId)) added->setMessageReaded(!isAnswer);
  }
  if (isAnswer && !Cache::chatCache().isChanelShow(EChatTypePrivate, partner))
    Cache::chatCache().addToNotificationQueue({EChatTypePrivate, partner});
}

}  // namespace PrivateTalks
