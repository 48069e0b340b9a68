#pragma once

#include <deque>

#include "app/modules/Chat/ChatWindow.h"

/// The view that is current while no chat window is open: a strip with the last three lines. The main
/// interface has a strip of its own, so the game never opens this one, and it drops what it is given.
class SmallChatView : public ChatWindow {
 public:
  static constexpr pv::Size STRIP_SIZE{310, 60};

  /// Chooses the channel. It builds no strip.
  void openChatView(const Opening& params) override;
  /// Builds the strip at the origin of `parent`, after `openChatView`.
  void createCCObject(pv::Node& parent);
  bool isShow() const override { return realView_ != nullptr; }
  void setVisible(bool visible);
  void cleanup() override;
  ChatTarget getTarget() const override { return {channelType_}; }

  void addMessage(bool fromSelf, const pv::Node::Ptr& node) override;
  /// Lines leave only when a fourth arrives.
  void removeMessage() override;
  void switchChannel() override;

 private:
  bool checkConstructed() const;
  void append(const pv::Node::Ptr& node);
  void clearLines();
  void layOut() const;

  pv::Node::Ptr realView_;                             // it clips the lines
  std::optional<std::deque<pv::Node::Ptr>> messages_;  // oldest first; absent until it is opened
  ChatType channelType_;
};
