#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/modules/Chat/ChatHost.h"
#include "app/modules/Chat/ChatWindow.h"

/// The chat's view, without nodes of its own. It holds the message channels, and keeps one of the three chat
/// windows current: the small one whenever neither of the others is open.
class ChatModule : public View, public ChatHost {
 public:
  ChatModule();

  ChannelQueue& getChannelQueue() override { return channelQueue_; }
  ChatWindow* getCurrentView() const override { return currentView_; }

  void openChatView(const EventType::OpenChatView& params);
  void closeChatView();
  void messageUpdate(const EventType::ChatMessageUpdate& params);
  void showNotification(const EventType::ShowNotificationFlag& params);
  void leaveGuildPushdown();
  void updateVoiceState(const EventType::ChatUpdateVoiceState& params);

  void hide() override;

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void initChannel();
  void cleanup();

  std::shared_ptr<ChatWindow> smallChatView_, largeChatView_, integrationChatView_;
  ChatWindow* currentView_ = nullptr;
  ChatWindow* lastView_ = nullptr;
  ChannelQueue channelQueue_;
};
