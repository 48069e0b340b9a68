#pragma once

#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Chat/ChatUI/ChatPage.h"
#include "app/modules/Guild/GuildCache.h"

/// The page of the guild channel, with the guild's members.
class UnionChatView : public ChatPage {
 public:
  void build() override;

 protected:
  void entered() override { showGroupChannel(ChatType::EChatTypeGuild); }

 private:
  void addHeader();
  void updateMembers();

  std::shared_ptr<PVUI::RichText> count_;
  std::shared_ptr<PVUI::TileList<GuildCache::Member>> members_;
};
