#pragma once

#include "app/common/queries/GuildQueries.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Chat/ChatUI/ChatPage.h"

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
  std::shared_ptr<PVUI::TileList<GuildQueries::Member>> members_;
};
