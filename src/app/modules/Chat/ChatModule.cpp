/*
 * Switches between the three chat windows and owns the message channels that feed them. Opening
 * turns a view type into a window, cleans up the one before it and remembers the new one in
 * `lastView_`; closing falls back to the small window. Channel news reaches the windows through
 * `messageUpdate` and `showNotification`. Hiding drops the channels and both window pointers, so
 * `_initRealView` has to build the channels again.
 */
#include "app/modules/Chat/ChatModule.h"

#include "app/gamebase/mvc/GameController.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Chat/ChatUI/IntegrationChatView.h"
#include "app/modules/Chat/ChatUI/LargeChatView.h"
#include "app/modules/Chat/ChatUI/SmallChatView.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/MessageChannel.h"
#include "engine/core/Log.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;

namespace {

/// The tab of the integration window that a view type stands for.
std::optional<ChatType> tabOf(ChatConfig::ViewType viewType) {
  // No tab means the large window, the small one or a type without a window; `openChatView` tells
  // these apart.
  switch (viewType) {
    case ChatConfig::privateChatView:
      return ChatType::EChatTypePrivate;
    case ChatConfig::unionChatView:
      return ChatType::EChatTypeGuild;
    case ChatConfig::crossChatView:
      return ChatType::EChatTypeCross;
    case ChatConfig::activityChatView:
      return ChatType::EChatTypeActivity;
    default:
      return std::nullopt;
  }
}

}  // namespace

ChatHost* ChatHost::shown() {
  // `ChatHost` is no base of `View`, so only a dynamic cast gets from one to the other.
  const Controller* controller = GameController::getCtrl(ModuleType::CHAT);
  return controller && controller->isShow() ? dynamic_cast<ChatHost*>(controller->getView().get()) : nullptr;
}

ChatModule::ChatModule()
    : smallChatView_(std::make_shared<SmallChatView>()),
      largeChatView_(std::make_shared<LargeChatView>()),
      integrationChatView_(std::make_shared<IntegrationChatView>()) {
  setLayer(LayerManager::layers().windowLayer);
}

pv::Node::Ptr ChatModule::_initRealView(const std::any&) {
  initChannel();
  // Until the next frame there is no current window. If something has opened one by then, it
  // stays, and the small one is not opened over it.
  onNextFrame([this] {
    if (!currentView_) openChatView({.viewType = ChatConfig::smallChatView});
  });
  return pv::make<pv::Node>();
}

void ChatModule::initChannel() {
  for (const ChatConfig::ChannelInfo& info : ChatConfig::getChannelInfo()) {
    // Private chats get no channel in this queue, so a search of it by type must allow for finding
    // none.
    if (info.channelType == ChatConfig::ChatPrivate.channelType) continue;
    channelQueue_.push_back(
        std::make_shared<MessageChannel>(MessageChannel::Params{.channelType = info.channelType,
                                                                .messageNum = info.messageNum,
                                                                .queueNum = info.queueNum,
                                                                .cacheData = info.cacheData}));
  }
}

void ChatModule::hide() {
  cleanup();
  View::hide();
}

void ChatModule::cleanup() {
  for (const auto& window : {smallChatView_, largeChatView_, integrationChatView_}) window->cleanup();
  currentView_ = nullptr;
  lastView_ = nullptr;
  // The queue is emptied before the first channel is cleaned up, so code called from there sees no
  // half-cleaned channels.
  for (const auto& channel : std::exchange(channelQueue_, {})) channel->cleanup();
}

// Windows

void ChatModule::openChatView(const OpenChatView& params) {
  const std::optional<ChatType> tab = tabOf(params.viewType);
  currentView_ = nullptr;
  if (tab) currentView_ = integrationChatView_.get();
  if (params.viewType == ChatConfig::largeChatView) currentView_ = largeChatView_.get();
  if (params.viewType == ChatConfig::smallChatView) currentView_ = smallChatView_.get();

  // The window is already open, so it is neither cleaned up nor opened again. A private request
  // still has to move it to the partner.
  if (currentView_ && currentView_ == lastView_) {
    if (params.viewType == ChatConfig::privateChatView) currentView_->jumpToPrivateChat(params.miniPlayer);
    return;
  }
  // After a type without a window both pointers are null, and the previous window is still cleaned
  // up.
  if (ChatWindow* const last = std::exchange(lastView_, currentView_)) last->cleanup();
  if (params.viewType == ChatConfig::smallChatView)
    dispatchEvent(OPEN_CHAT_PANEL);
  else if (currentView_)
    currentView_->openChatView({.selected = tab, .exInfo = params});
}

void ChatModule::closeChatView() {
  // Forgetting the last window first keeps `openChatView` from cleaning up the same window a
  // second time.
  lastView_ = nullptr;
  ChatWindow& window = largeChatView_->isShow() ? *largeChatView_ : *integrationChatView_;
  if (!window.isShow()) return;
  window.cleanup();
  openChatView({.viewType = ChatConfig::smallChatView});
}

void ChatModule::messageUpdate(const ChatMessageUpdate& params) {
  if (!currentView_)
    pv::Log::line("__currentView not found!");
  else if (params.add)
    currentView_->addMessage(params.fromSelf, params.rowNode);
  else
    currentView_->removeMessage();
}

void ChatModule::showNotification(const ShowNotificationFlag& params) {
  for (const auto& window : {largeChatView_, integrationChatView_})
    if (window->isShow()) window->showNotifyFlag(params);
}

// Channels

void ChatModule::leaveGuildPushdown() {
  if (const auto guild = ChatUtil::getChannelByType(ChatType::EChatTypeGuild)) guild->cleanup();
  if (integrationChatView_->isShow()) dispatchEvent(CLOSE_CHAT_VIEW, {.viewType = ChatConfig::unionChatView});
}

void ChatModule::updateVoiceState(const ChatUpdateVoiceState& params) {
  // The type may carry flag bits such as voice, so it is tested by shared bits; `==` would miss
  // it.
  for (const ChatType type : {ChatType::EChatTypeWorld, ChatType::EChatTypeGuild, ChatType::EChatTypeTeam}) {
    const auto channel = ChatUtil::getChannelByType(type);
    if (channel && params.chatType.has(type)) channel->updateVoiceMsgState(params.content);
  }
}
