#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "schema/binary/default.h"

class ChatModule;
class ChatWindow;
namespace Proto::Public {
struct SCrossMiniPlayers;
struct SMarryGuestInfos;
}  // namespace Proto::Public

/// All chat traffic passes here. It sends what the player says, hands what arrives to the channels and the
/// strip, plays voice messages in turn, and forwards the events of the chat windows to `ChatModule`.
class ChatController : public Controller {
 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void _onShow(const std::any& values) override;
  void _onHide() override;
  void listenToWindows();
  ChatModule& view() const;
  ChatWindow* currentWindow() const;

  // Receiving
  void pushDown(const ChatRecord& record);
  void onChatLine(const Protos::ServerSendChat& message);
  void onTipMsg(const Protos::ServerSendTipMsg& message);
  void onFightTip(const Protos::ServerSendFightTipMsg& report);
  void onChatMsg(const Proto::Game::SChatMsg& message);
  void onReceiveMessage(const EventType::ChatReceiveMessage& event);
  void onBroadcast(const Proto::Public::SPublicNotice& received);
  void onRemoveBroadcast(const EventType::ChatRemoveBroadcast& event);

  // Sending
  void send(const EventType::ChatSendMessage& request);
  void onThrowDice(const EventType::ChatThrowDice& event);
  void onSendPosition(const EventType::ChatSendPosition& event);
  void onSendSpeech(const EventType::ChatSendSpeechMessage& speech);

  // Automatic playback
  /// Reads the switches for automatic playback.
  void onMainActor(const Protos::ServerCreateMainActor& actor);
  bool canPlayNow() const;
  void playNextVoice();
  void onVoiceFetched(const ChatCache::Voice& voice, const std::string& audioID, bool success);

  // Scenes and the guild
  void onEnterMap();
  void onEnterActivityScene(const EventType::EnterActivityScene& event);
  void onGetMapPlayers(const EventType::ChatGetMapPlayerinfo& event);
  void onCrossPlayers(const Proto::Public::SCrossMiniPlayers& list);
  void onWeddingGuests(const Proto::Public::SMarryGuestInfos& list);
  void onLeaveGuild();

  // The chat windows
  void onOpenPrivateView(const EventType::OpenPrivateChatview& event);
  void onCloseView();
  /// These pass an event on to the module, or to its current window if there is one.
  template <auto operation, class Payload>
  void toModule(const Payload& payload);
  template <auto operation, class Payload>
  void toWindow(const Payload& payload);
  template <auto operation>
  void tellWindow();

  bool isFetchingVoice_ = false;
  pv::Timer voicePause_;
};
