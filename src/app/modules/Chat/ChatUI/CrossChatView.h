#pragma once

#include "app/modules/Chat/ChatUI/ChatPage.h"

/// The page of the cross-server channel or of a wedding, with the players who are present.
class CrossChatView : public ChatPage {
 public:
  /// `EChatTypeCross` or `EChatTypeActivity`.
  explicit CrossChatView(ChatType channelType) : channelType_(channelType) {}
  void build() override;
  void chatPlayerUpdate();

 protected:
  void entered() override;

 private:
  ChatType channelType_;
  std::shared_ptr<PVUI::Label> count_;
  std::shared_ptr<PVUI::TileList<ChatUtil::MiniPlayer>> players_;
};
