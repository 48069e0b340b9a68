#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Chat/ChatUI/ChatPage.h"
#include "app/modules/Guild/GuildCache.h"
#include "schema/remote/guild.h"

/// The page of the guild channel, with the guild's members.
class UnionChatView : public ChatPage {
 public:
  void build() override;

 protected:
  void entered() override { showGroupChannel(ChatType::EChatTypeGuild); }

 private:
  void addHeader();
  void updateHeader();
  void updateMembers();
  /// For the menu about a member.
  ChatUtil::MiniPlayer cardOf(const GuildCache::Member& member) const;

  std::shared_ptr<PVUI::Button> logo_;
  std::shared_ptr<PVUI::Label> name_;
  std::shared_ptr<PVUI::RichText> count_;
  std::shared_ptr<PVUI::TileList<GuildCache::Member>> members_;
  std::vector<Proto::Game::SGuildPlayer> players_;  // the same members, with their looks
};
