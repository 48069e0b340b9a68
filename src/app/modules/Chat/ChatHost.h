#pragma once

#include <memory>
#include <vector>

class ChatWindow;
class MessageChannel;

/// What the chat windows ask of `ChatModule`, which holds them.
class ChatHost {
 public:
  using ChannelQueue = std::vector<std::shared_ptr<MessageChannel>>;

  /// Null outside the game scene. Do not keep the pointer.
  static ChatHost* shown();

  virtual ChannelQueue& getChannelQueue() = 0;
  /// Null in the first frame, and after a view type that has no window.
  virtual ChatWindow* getCurrentView() const = 0;

 protected:
  ~ChatHost() = default;
};
