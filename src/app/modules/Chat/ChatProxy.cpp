/*
 * Turns the player's chat requests into server messages. `sendMessage` first works out the flags,
 * then takes one of two ways: a private line goes to its partner and is also stored with the
 * friends' data, while any other line needs a channel id. The remaining methods are remote calls
 * that ask for players by name, on the map or at a wedding.
 */
#include "app/modules/Chat/ChatProxy.h"

#include "app/common/Lang.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/managers/MsgManager.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/remote/copy.h"
#include "schema/remote/interactive.h"

namespace {

/// The player's things that the text names as "[posType,uid]". The server attaches the same ones for the
/// partner.
std::vector<Protos::CommChatItem> itemsIn(const std::string& text) {
  std::vector<Protos::CommChatItem> items;
  const auto& packs = Cache::packCache();
  // The brackets belong to the search, so uid 42 in position 3 matches "[3,42]" but not "[3,421]".
  // The result follows the order of the packs, not of the text, and an item named twice is listed
  // once.
  for (const auto& pack : {packs.rolePackCache.getItem(), packs.backPackCache.getItem()})
    for (const ItemData& item : pack)
      if (text.find(formatText("[%s,%s]", item.getPosType(), item.getUid())) != text.npos)
        items.push_back({.posType = item.getPosType(),
                         .item = {.guid = StringUtil::toNumber(item.getUid()).value_or(0),
                                  .wItemId = static_cast<std::uint32_t>(item.getItemCode()),
                                  .count = static_cast<std::uint16_t>(item.getItemAmount())}});
  return items;
}

}  // namespace

// Lines go out by `send`, not `sendProto`, since the same one may follow at once.
void ChatPoxy::sendMessage(const EventType::ChatSendMessage& request) {
  // Without a `chatType` there are no flags, and `isVoice` alone decides whether the line is a
  // voice message.
  const ChatType flags = request.chatType.value_or(ChatType()).flags();
  const bool isVoice = request.isVoice || flags.has(ChatType::EChatTypeVoiceMessage);
  // A partner settles where the line goes, so the channel is not looked at and cannot cause a
  // refusal.
  if (const auto& partner = request.toPlayer) {
    const std::int64_t partnerId = MapDefines::EntityUtil::getActorId(*partner);
    PimNetEngine::send(Protos::ClientPrivateChat{
        .actorId = partnerId,
        .actorName = partner->name,
        .actorServerId = static_cast<std::uint32_t>(Cache::playerCache().getServerId()),
        .isVoice = isVoice,
        .mjsonData = request.content,
        .sex = static_cast<std::uint8_t>(partner->sex),
        .flags = flags.bits});
    auto& friends = Cache::firendSystemCache();
    friends.setOnlyFirendData(*partner);
    // The server sends back what the dice have thrown.
    if (!flags.has(ChatType::EChatTypeGuildRoll))
      friends.setUsChatData(partnerId, {.isVoice = isVoice,
                                        .content = request.content,
                                        .flags = flags.bits,
                                        .playerItems = itemsIn(request.content)});
    return;
  }
  // The flags are taken off before the lookup, so a guild line with the voice bit still finds the
  // guild's channel. `cId` counts only when there is no `chatType`.
  const auto channelId =
      request.chatType ? ChatConfig::getChannelId(request.chatType->channel()) : request.cId;
  if (!channelId) return MsgManager::showRollTipsMsg(Lang::ClientTexts("chat_channel_closed"));
  // The channel id and the flags travel apart; `ChatLine::from` joins them again on arrival.
  PimNetEngine::send(Protos::ClientSendChat{.channelId = static_cast<std::uint8_t>(*channelId),
                                            .mjsonData = request.content,
                                            .isVoice = isVoice,
                                            .flags = flags.bits});
}

void ChatPoxy::findPlayerInfo(const std::string& name,
                              const RemoteAnswer<Proto::Game::IPlayerProxy::find>& answer) {
  invoke(Proto::Game::IPlayerProxy::find{.name = name}, answer);
}

void ChatPoxy::getPlayerInfoInMap(int num) {
  invoke(Proto::Game::IInteractiveProxy::getPlayerInfoInMap{.num = num}, {.isSilent = true});
}

void ChatPoxy::getPlayerInfoInActScene(int recordId) {
  invoke(Proto::Game::ICopyProxy::getWeddingGuests{.recordId = recordId}, {.isSilent = true});
}
