#pragma once

#include "app/modules/Chat/ChatEvents.h"

/// What `ChatModule` asks of the small, the large and the integration window. A window overrides what it has.
class ChatWindow {
 public:
  struct Opening {
    std::optional<ChatType> selected;  // the tab of the integration window
    EventType::OpenChatView exInfo;    // with the partner and the channel
  };

  virtual ~ChatWindow() = default;

  virtual void openChatView(const Opening& /*params*/) {}
  virtual bool isShow() const { return false; }
  /// Closes the window. Also called while it is closed.
  virtual void cleanup() {}
  /// The channel on screen, and the partner of a private one.
  virtual ChatTarget getTarget() const { return {}; }

  virtual void addMessage(bool /*fromSelf*/, const pv::Node::Ptr& /*rowNode*/) {}
  virtual void removeMessage() {}
  /// The current channel has built its rows.
  virtual void switchChannel() {}
  virtual void showNotifyFlag(const EventType::ShowNotificationFlag& /*params*/) {}
  virtual void chatInputMessage(const EventType::ChatInputMessage& /*params*/) {}
  virtual void autoInputMessage(const EventType::ChatAutoInputMessage& /*params*/) {}

  // The integration window
  virtual void jumpToPrivateChat(const std::optional<Proto::Public::SPublicMiniPlayer>& /*miniPlayer*/) {}
  virtual void updateGuildMemList() {}
  virtual void chatCrossSVPlayerUpdate() {}
  virtual void chatActivityScenePlayerUpdate() {}
};
