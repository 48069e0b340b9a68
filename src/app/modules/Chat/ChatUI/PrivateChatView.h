#pragma once

#include "app/gamebase/pvui/basic/Accordion.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUI/ChatPage.h"

/// The page of private conversations. The player in its header is always the partner of the cache's current
/// channel, and so the one who gets what is sent.
class PrivateChatView : public ChatPage {
 public:
  using MiniPlayer = ChatUtil::MiniPlayer;
  /// A row of either section.
  struct Partner {
    MiniPlayer miniPlayer = {};
    ChatUtil::Channel channel = {};  // null in the section of friends

    bool operator==(const Partner& other) const { return miniPlayer.entityId == other.miniPlayer.entityId; }
  };

  explicit PrivateChatView(std::optional<MiniPlayer> miniPlayer) : firstPartner_(std::move(miniPlayer)) {}
  void build() override;

  /// Lists a conversation with that player and selects it. Without a player it selects the first row.
  void initWithMiniplayer(const std::optional<MiniPlayer>& miniPlayer);
  void jumpToLatestChatView(const std::optional<MiniPlayer>& miniPlayer) { initWithMiniplayer(miniPlayer); }
  void chatTargetChange(const EventType::CahtTargetChange& params);
  /// Returns the number of listed conversations.
  std::size_t channelUpdate(const std::optional<EventType::PrivateChannelChange>& params = {});
  void showNotifyFlag(const EventType::ShowNotificationFlag& params);

 protected:
  void entered() override;

 private:
  enum Section { RECENT = 1, FRIENDS };
  using List = PVUI::TileList<Partner>;
  class Head;

  void addSection(Section section);
  void addHeader();
  Head& headOf(Section section) const;
  List& listOf(Section section) const { return static_cast<List&>(*accordion_->getContent(section)); }
  bool isOpen(Section section) const { return accordion_->getSelectedIndex() == section; }
  /// From 1; 0 if the player has no row there.
  int positionIn(Section section, const std::optional<MiniPlayer>& player) const;
  /// Selects the player's row, else the first, even if it is selected.
  void selectRow(Section section, const std::optional<MiniPlayer>& player);
  std::optional<MiniPlayer> lastPartner() const;

  void onSectionOpened(Section section);
  void refreshRecent(bool afterDeletion);
  void selectFriend(const MiniPlayer& player);
  void updateChatTarget(const MiniPlayer& miniPlayer);

  std::optional<MiniPlayer> firstPartner_, lastSelectedFriend_;
  ChatUtil::Channel lastChannel_;  // the last one shown that held messages
  bool firstEnter_ = true;
  pv::Timer selection_;

  std::shared_ptr<PVUI::Accordion> accordion_;
  std::shared_ptr<PVUI::RichText> partnerText_;
  std::shared_ptr<PVUI::Label> relation_;
  Ptr privateDot_, makeFriends_;
};
