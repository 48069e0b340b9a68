/*
 * Connects server messages, chat events and the windows. Incoming records go through pushDown to
 * the message receiver and are then announced with CHAT_MSG, while requests from the interface are
 * turned into a ChatSendMessage for the proxy. Server messages are listened to from the start, and
 * the interface's events only once the view is shown. Voices are fetched one at a time from the
 * queue in the chat cache, guarded by a flag and a pause timer. Player lists and news flags are
 * written to that cache, and the current window is told if there is one.
 */
#include "app/modules/Chat/ChatController.h"

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/managers/AlertManager.h"
#include "app/managers/FileCacheManager.h"
#include "app/modules/Chat/ChatModule.h"
#include "app/modules/Chat/ChatProxy.h"
#include "app/modules/Chat/ChatUtils/ChatBroadcastHandler.h"
#include "app/modules/Chat/ChatUtils/ChatMessageReceiver.h"
#include "app/modules/Chat/ChatUtils/ChatSpeechUtil.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/SpeechUtil.h"
#include "app/modules/Chat/MessageChannel.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Notices.h"
#include "schema/remote/command.h"
#include "schema/remote/publicrecords.h"

using namespace EventType;
using Cache::chatCache;
using EventDispatcher::dispatchEvent;
using Proto::Public::SPublicNotice;
using Self = ChatController;

namespace {

constexpr double AFTER_OTHER_LISTENERS = -100;
constexpr double PAUSE_AFTER_FAILURE = 3;  // seconds before the next voice is fetched

// A target may carry a player without being private; this drops the player then, so that a line to
// a channel isn't addressed to one person.
std::optional<Proto::Public::SPublicMiniPlayer> privatePartnerOf(const ChatTarget& target) {
  return target.channelType == ChatType::EChatTypePrivate ? target.miniPlayer : std::nullopt;
}

/// Shows a line to its sender alone, as if it had been sent.
void showToSelf(const std::string& text, const ChatTarget& target) {
  Proto::Game::SChatMsg message{
      .fromPlayer = MapDefines::EntityUtil::toSPublicMiniPlayer(Cache::playerCache().getEntityInfo()),
      .chatType = target.channelType.bits,
      .content = text};
  // A private line needs the receiver's name and id to be filed under the right conversation.
  // Without a partner the message is converted to a channel line instead. Both go straight to the
  // receiver, so no CHAT_MSG is raised.
  const auto partner = privatePartnerOf(target);
  if (!partner) return ChatMessageReceiver::receiveMessage(ChatLine::from(message));
  message.toPlayerName = partner->name;
  message.toEntityId = partner->entityId;
  ChatMessageReceiver::receiveMessage(message);
}

}  // namespace

std::shared_ptr<View> ChatController::_initViewClass() { return pv::make<ChatModule>(); }
Proxy* ChatController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::CHAT); }
// The cast relies on _initViewClass making a ChatModule, and the dereference on a view that
// exists; currentWindow therefore asks isShow first.
ChatModule& ChatController::view() const { return static_cast<ChatModule&>(*getView()); }

void ChatController::_onInit() {
  using enum Proto::Command::EGateCommand;
  using enum Proto::Command::EPublicCommand;
  listen(&Self::onChatLine);
  listen(&Self::onTipMsg);
  listen(&Self::onFightTip);
  // Several commands carry the same SChatMsg, so these are registered by command, while the three
  // handlers above are registered by their message type alone.
  for (const auto command : {ECmdGateChatMsg, ECmdGateChatMsgGuild, ECmdGateChatMsgPrivate,
                             ECmdGateChatMsgSpace, ECmdGateChatMsgGroup})
    listen(command, &Self::onChatMsg);
  for (const auto command : {ECmdPublicTalkInSworn, ECmdPublicCrossTeamChat})
    listen(command, &Self::onChatMsg);
  for (const auto command : {ECmdPublicNoticeMsg, ECmdPublicNoticeBroadcastMsg})
    listen(command, &Self::onBroadcast);
  listen(ECmdPublicCrossPlayersInfo, &Self::onCrossPlayers);
  listen(ECmdPublicMarryGuestInfos, &Self::onWeddingGuests);
  listen(CHAT_RECEIVE_MESSAGE, &Self::onReceiveMessage);
}

void ChatController::_onShow(const std::any&) {
  // The handler reads the current map from the map cache, so it is put behind listeners that bring
  // such state up to date for the same event.
  listen(MAP_ENTER_MAP, &Self::onEnterMap, AFTER_OTHER_LISTENERS);
  listen(CHAT_SEND_MESSAGE, &Self::send);
  listen(CHAT_THROW_DICE, &Self::onThrowDice);
  listen(CHAT_SEND_POSITION, &Self::onSendPosition);
  listen(CHAT_SEND_SPEECH_MESSAGE, &Self::onSendSpeech);
  listen(CHAT_PLAY_VOICE_MSG, &Self::playNextVoice);
  listen(CHAT_LEAVE_GUILD_PUSHDOWN, &Self::onLeaveGuild);
  listen(ENTER_ACTIVITY_SCENE, &Self::onEnterActivityScene);
  listen(CHAT_GET_MAP_PLAYERINFO, &Self::onGetMapPlayers);
  listen(CHAT_REMOVE_BROADCAST, &Self::onRemoveBroadcast);
  listenToWindows();
  // The stored values are the role's, whose handle arrives after the game scene has opened.
  listen(&Self::onMainActor, AFTER_OTHER_LISTENERS);
}

// Clears what belongs to the shown chat. Without the reset of the flag, a fetch that was cut off
// would block playNextVoice after the next show.
void ChatController::_onHide() {
  ChatBroadcastHandler::cleanup();
  ChatSpeechUtil::clear();
  isFetchingVoice_ = false;
  voicePause_.stop();
}

// Receiving

void ChatController::pushDown(const ChatRecord& record) {
  // The receiver comes first, so listeners of CHAT_MSG find the record already processed.
  ChatMessageReceiver::receiveMessage(record);
  dispatchEvent(CHAT_MSG, {record});
}

void ChatController::onChatLine(const Protos::ServerSendChat& message) {
  const ChatLine line = ChatLine::from(message);
  pushDown(line);
  const auto guild = ChatUtil::getChannelByType(ChatType::EChatTypeGuild);
  // The rest concerns guild lines only, and needs the guild's channel object to exist.
  if (line.channelId != Define::EChannelId::ciChannelGuild || !guild) return;
  guild->inputMessage(line);
  const bool isOwn = line.actorId == Cache::playerCache().getActorId();
  // The player's own lines, and lines that arrive while the guild channel is shown, are not
  // flagged as news.
  if (!isOwn && !guild->isShown()) chatCache().addToNotificationQueue(ChatType::EChatTypeGuild);
}
void ChatController::onTipMsg(const Protos::ServerSendTipMsg& message) { pushDown(message); }
void ChatController::onChatMsg(const Proto::Game::SChatMsg& message) { pushDown(message); }

void ChatController::onFightTip(const Protos::ServerSendFightTipMsg& report) {
  // Fight tips are only announced; they don't pass through the message receiver.
  dispatchEvent(CHAT_MSG, {ChatLine::from(report)});
}

void ChatController::onReceiveMessage(const ChatReceiveMessage& event) {
  if (event.record) pushDown(*event.record);
}

void ChatController::onBroadcast(const SPublicNotice& received) {
  SPublicNotice notice = received;
  if (const NoticeRow* row = PropertyMessageConfig::getInfoByKey(notice.msgKey)) {
    // A 0 in the table means no override: with area 0 and type 5 in the row, the server's area
    // stays and the type becomes 5. A key without a row leaves the notice unchanged.
    if (row->broadcastArea != 0) notice.area = row->broadcastArea;
    if (row->broadcastType != 0) notice.type = row->broadcastType;
  }
  ChatBroadcastHandler::handleBroadCast(std::move(notice));
}

// The keys of a dungeon's notices begin with "copy_<type>_".
void ChatController::onRemoveBroadcast(const ChatRemoveBroadcast& event) {
  // The anchor and the closing underscore make the match exact: type 3 removes "copy_3_" notices
  // but leaves those of "copy_30_".
  ChatBroadcastHandler::removeBroadcast(
      {{.text = formatText("^copy_%s_", event.copyType), .patterned = true}});
}

// Sending

void ChatController::send(const ChatSendMessage& request) { getProxy<ChatPoxy>().sendMessage(request); }

// A type given by the event is used as it is. Otherwise the roll bit is added to the channel that
// is open now, so the throw lands where the player is looking.
void ChatController::onThrowDice(const ChatThrowDice& event) {
  const ChatTarget current = ChatUtil::getTarget();
  send({.content = "1",
        .chatType = event.chatType.value_or(current.channelType.with(ChatType::EChatTypeGuildRoll)),
        .toPlayer = current.miniPlayer});
}

void ChatController::onSendPosition(const ChatSendPosition& event) {
  const ChatTarget target = event.channelType ? ChatTarget{*event.channelType} : ChatUtil::getTarget();
  const auto king = Cache::mapCache().kingEntityData;
  // The position comes from the player's own entity, so nothing is sent before that exists, nor to
  // a private chat without a partner.
  if (!king || (target.channelType == ChatType::EChatTypePrivate && !target.miniPlayer)) return;
  const auto tile = king->getTilePos();
  // On map 1001 at tile 20, 35 the element holds "COORD,1001,20,35". The position bit in the type
  // is added on top of the channel, which stays readable.
  send({.content = formatText("<MsgObj>COORD,%s,%s,%s</MsgObj>", tile.mapId, tile.x, tile.y),
        .chatType = target.channelType.with(ChatType::EChatTypeSendPos),
        .toPlayer = privatePartnerOf(target)});
}

void ChatController::onSendSpeech(const ChatSendSpeechMessage& speech) {
  const ChatTarget target = speech.target.value_or(ChatUtil::getTarget());
  // The check uses the recognised text of the speech. A match ends here: the sender sees that text
  // as a plain line and nothing reaches the proxy.
  if (ChatAdsConfig::isAd(speech.content)) return showToSelf(speech.content, target);
  // The content carries the ids as well as the text, because the receiving side needs the audio id
  // to download the voice and skips one without a request id.
  const VoiceContent voice{.fileName = speech.fileName,
                           .requestId = speech.requestId,
                           .audioID = speech.audioID,
                           .seconds = ChatSpeechUtil::getSpeechFileLen(speech.fileName),
                           .text = speech.content};
  send({.content = voice.toContent(),
        .chatType = target.channelType.with(ChatType::EChatTypeVoiceMessage),
        .toPlayer = privatePartnerOf(target)});
}

// Automatic playback

void ChatController::onMainActor(const Protos::ServerCreateMainActor&) {
  // Only these three tabs have a storage key, so the key passed below is never null.
  for (const auto& channel : {ChatConfig::World, ChatConfig::Union, ChatConfig::Team}) {
    const auto stored = FileCacheManager::getIntForKey(ChatCache::getAutoPlayKey(channel.tabBarIndex), -1);
    // -1 stands for a switch that was never stored and counts as on, like 1; a stored 0 switches
    // it off.
    chatCache().setAutoPlayVoice(channel.tabBarIndex, stored == 1 || stored == -1);
  }
}

// Asked twice for each voice: before the fetch, and again when it ends, since the answer may have
// changed during the download.
bool ChatController::canPlayNow() const {
  return !chatCache().isVoicePlaying() && !SpeechUtil::isRecording();
}

// Other players fill the queue. The pause keeps them from flooding the screen with tips of voices that can't
// be fetched or played.
void ChatController::playNextVoice() {
  // At most one fetch runs at a time. A call that is turned away here loses nothing, because the
  // queue is not touched yet.
  if (isFetchingVoice_ || voicePause_.isRunning() || !canPlayNow()) return;
  // Entries that can't be parsed or have no request id are dropped until a usable one is found; an
  // empty queue ends the loop.
  while (const auto voice = chatCache().popVoiceFromQueue()) {
    const auto content = VoiceContent::parse(voice->content);
    if (!content || content->requestId.empty()) continue;
    // Set before the download starts, so that a callback that comes at once still clears it. Set
    // afterwards, it would stay true and block the queue.
    isFetchingVoice_ = true;
    // The voice and its content are captured by value, since both locals are gone when the
    // download ends.
    ChatSpeechUtil::download(content->audioID, owned([=, this](bool success) {
                               onVoiceFetched(*voice, content->audioID, success);
                             }));
    return;
  }
}

void ChatController::onVoiceFetched(const ChatCache::Voice& voice, const std::string& audioID, bool success) {
  // Cleared first, because each way out of this method must leave the queue ready for another
  // fetch.
  isFetchingVoice_ = false;
  // The player has begun to speak, or has tapped another voice.
  if (success && !canPlayNow()) return chatCache().returnVoice2Queue(voice);
  // A failed download and a failed start are treated alike: after three seconds the next voice is
  // tried. A voice that starts sets no timer here.
  if (!success || !ChatSpeechUtil::starPlay(audioID))
    voicePause_ = scheduleOnce(PAUSE_AFTER_FAILURE, [this] { playNextVoice(); });
  if (!success) return;
  // The voice is copied into the callback, because the parameter is a reference that may not
  // outlive the delay.
  scheduleOnce(0.1, [voice] { dispatchEvent(CHAT_UPDATE_VOICE_STATE, {voice.chatType, voice.content}); });
}

// Scenes and the guild

void ChatController::onEnterMap() {
  // Outside a cross-server scene both the news flag and the player list are emptied, so nothing of
  // the last scene remains.
  if (!ChatUtil::isInCrossScene()) {
    chatCache().removeMsgFromNofifyQueue(ChatType::EChatTypeCross);
    return chatCache().setCrossServerPlayers({});
  }
  const std::string description = ChatConfig::getCrossServerDesc(Cache::mapCache().getCurMapID());
  // The description itself is the key of the daily reminder, so maps with the same text share one
  // showing a day.
  if (description.empty() || !AlertManager::shouldTodayAlert(description)) return;
  // This comes back to onReceiveMessage, which pushes it down like a notice from the server.
  dispatchEvent(CHAT_RECEIVE_MESSAGE,
                {SPublicNotice{.content = description,
                               .area = static_cast<int>(Proto::Public::EShowArea::EShowAreaChat),
                               .type = ChatConfig::CrossServer.channelType.bits,
                               .crossFlag = true}});
  AlertManager::setTodayNoAlert(description);
}

// Leaving clears the news and the guests. Entering asks for guests only if there is a current
// wedding record; they are stored when onWeddingGuests receives them.
void ChatController::onEnterActivityScene(const EnterActivityScene& event) {
  if (!event.isEnter) {
    chatCache().removeMsgFromNofifyQueue(ChatType::EChatTypeActivity);
    chatCache().setActivityScenePlayers({});
  } else if (const auto recordId = featureQueries<MarryQueries>().getCurWeddingRecordId()) {
    getProxy<ChatPoxy>().getPlayerInfoInActScene(*recordId);
  }
}

void ChatController::onGetMapPlayers(const ChatGetMapPlayerinfo& event) {
  if (ChatUtil::isInCrossScene()) getProxy<ChatPoxy>().getPlayerInfoInMap(event.num);
}

void ChatController::onCrossPlayers(const Proto::Public::SCrossMiniPlayers& list) {
  // Stored before the window is told, so that it can read the new list. The list is kept even when
  // no window is open.
  chatCache().setCrossServerPlayers(list.miniplayers);
  if (ChatWindow* window = currentWindow()) window->chatCrossSVPlayerUpdate();
}

void ChatController::onWeddingGuests(const Proto::Public::SMarryGuestInfos& list) {
  chatCache().setActivityScenePlayers(list.guests);
  if (ChatWindow* window = currentWindow()) window->chatActivityScenePlayerUpdate();
}

void ChatController::onLeaveGuild() {
  // Done before the view reacts, so that the guild no longer counts as a channel with news by
  // then.
  chatCache().removeMsgFromNofifyQueue(ChatType::EChatTypeGuild);
  view().leaveGuildPushdown();
}

// The chat windows

ChatWindow* ChatController::currentWindow() const { return isShow() ? view().getCurrentView() : nullptr; }

// Adapts a member function of the module to a listener for one payload type. It goes through
// view() without a check for a window, which suits events such as opening one.
template <auto operation, class Payload>
void ChatController::toModule(const Payload& payload) {
  (view().*operation)(payload);
}

// Like toModule, but for the current window; with the chat hidden or no window open, the event is
// dropped.
template <auto operation, class Payload>
void ChatController::toWindow(const Payload& payload) {
  if (ChatWindow* window = currentWindow()) (window->*operation)(payload);
}

// For operations that take no payload; also does nothing without a window.
template <auto operation>
void ChatController::tellWindow() {
  if (ChatWindow* window = currentWindow()) (window->*operation)();
}

// Events that concern the chat as a whole go to the module, while typing, channel switches and the
// guild's member list go to the window that is open.
void ChatController::listenToWindows() {
  listen(OPEN_PRIVATE_CHATVIEW, &Self::onOpenPrivateView);
  listen(OPEN_CHAT_VIEW, &Self::toModule<&ChatModule::openChatView, OpenChatView>);
  listen(CLOSE_CHAT_VIEW, &Self::onCloseView);
  listen(CHAT_MESSAGE_UPDATE, &Self::toModule<&ChatModule::messageUpdate, ChatMessageUpdate>);
  listen(SHOW_NOTIFICATION_FLAG, &Self::toModule<&ChatModule::showNotification, ShowNotificationFlag>);
  listen(CHAT_UPDATE_VOICE_STATE, &Self::toModule<&ChatModule::updateVoiceState, ChatUpdateVoiceState>);
  listen(CHAT_INPUT_MESSAGE, &Self::toWindow<&ChatWindow::chatInputMessage, ChatInputMessage>);
  listen(CHAT_AUTO_INPUT_MESSAGE, &Self::toWindow<&ChatWindow::autoInputMessage, ChatAutoInputMessage>);
  listen(CHAT_SWITCH_CHANNEL, &Self::tellWindow<&ChatWindow::switchChannel>);
  listen(UPDATE_CHAT_VIEW, &Self::tellWindow<&ChatWindow::updateGuildMemList>);
}

void ChatController::onCloseView() { view().closeChatView(); }

void ChatController::onOpenPrivateView(const OpenPrivateChatview& event) {
  // Without a partner there is no conversation to show, so the request is ignored.
  if (event.miniPlayer)
    view().openChatView({.viewType = ChatConfig::privateChatView, .miniPlayer = event.miniPlayer});
}
