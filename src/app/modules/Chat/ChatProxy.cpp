#include "app/modules/Chat/ChatProxy.h"

#include "app/common/Lang.h"
#include "app/common/MsgManager.h"
#include "app/export/PimNetEngine.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/remote/copy.h"
#include "schema/remote/interactive.h"

using Define::EChannelId;

namespace {

/// The server's channel for a channel of the chat windows.
std::optional<EChannelId> channelIdOf(ChatType channel) {
  if (channel == ChatConfig::Comprehensive.channelType) return EChannelId::ciChannelAll;
  if (channel == ChatConfig::World.channelType) return EChannelId::ciChannelWorld;
  if (channel == ChatConfig::Union.channelType) return EChannelId::ciChannelGuild;
  return std::nullopt;
}

void keepOwnLine(const Proto::Public::SPublicMiniPlayer& partner, const std::string& text, bool isVoice) {
  auto& friends = Cache::firendSystemCache();
  friends.setOnlyFirendData(
      {.actorId = partner.entityId.id, .name = partner.name, .sex = static_cast<std::uint8_t>(partner.sex)});
  friends.setUsChatData(partner.entityId.id, text, isVoice);
}

}  // namespace

void ChatPoxy::sendMessage(const EventType::ChatSendMessage& request) {
  const ChatType flags = request.chatType.value_or(ChatType()).flags();
  const bool isVoice = request.isVoice || flags.has(ChatType::EChatTypeVoiceMessage);
  if (const auto& partner = request.toPlayer) {
    PimNetEngine::sendProto(Protos::ClientPrivateChat{
        .actorId = partner->entityId.id,
        .actorName = partner->name,
        .actorServerId = static_cast<std::uint32_t>(Cache::playerCache().getServerId()),
        .isVoice = isVoice,
        .mjsonData = request.content,
        .sex = static_cast<std::uint8_t>(partner->sex),
        .flags = flags.bits});
    // The server sends the conversation anew once it has thrown the dice.
    if (!flags.has(ChatType::EChatTypeGuildRoll)) keepOwnLine(*partner, request.content, isVoice);
    return;
  }
  const auto channelId = request.chatType ? channelIdOf(request.chatType->channel()) : request.cId;
  if (!channelId) return MsgManager::showRollTipsMsg(Lang::ClientTexts("chat_channel_closed"));
  PimNetEngine::sendProto(Protos::ClientSendChat{.channelId = static_cast<std::uint8_t>(*channelId),
                                                 .mjsonData = request.content,
                                                 .isVoice = isVoice,
                                                 .flags = flags.bits});
}

void ChatPoxy::findPlayerInfo(const std::string& name,
                              const RemoteAnswer<Proto::Game::IPlayerProxy::find>& answer) {
  invoke(Proto::Game::IPlayerProxy::find{.name = name}, answer);
}

void ChatPoxy::getPlayerInfoInMap(int num) {
  invoke(Proto::Game::IInteractiveProxy::getPlayerInfoInMap{.num = num});
}

void ChatPoxy::getPlayerInfoInActScene(int recordId) {
  invoke(Proto::Game::ICopyProxy::getWeddingGuests{.recordId = recordId});
}
