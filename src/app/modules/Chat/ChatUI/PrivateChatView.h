#pragma once

#include <map>

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/pvui/basic/Accordion.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUI/ChatPage.h"
#include "app/modules/Chat/MessageRow.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"

/// The page of private conversations. It shows what the friends' cache holds, and marks it as read. What is
/// sent goes to the player in its header.
class PrivateChatView : public ChatPage {
 public:
  using MiniPlayer = ChatUtil::MiniPlayer;
  /// A row of either section.
  struct Partner {
    MiniPlayer miniPlayer = {};
    bool isConversation = false;
    bool isRead = true;

    std::int64_t id() const { return MapDefines::EntityUtil::getActorId(miniPlayer); }
    bool operator==(const Partner& other) const { return id() == other.id(); }
  };

  explicit PrivateChatView(std::optional<MiniPlayer> miniPlayer) : firstPartner_(std::move(miniPlayer)) {}
  void build() override;

  /// Absent while nobody is selected.
  const std::optional<MiniPlayer>& getPartner() const { return partner_; }
  /// Lists a conversation with that player and selects it. Without a player it selects the last one, else the
  /// first with news, else the first.
  void initWithMiniplayer(const std::optional<MiniPlayer>& miniPlayer);
  void jumpToLatestChatView(const std::optional<MiniPlayer>& miniPlayer) { initWithMiniplayer(miniPlayer); }
  void showNotifyFlag(const EventType::ShowNotificationFlag& params);

 private:
  enum Section { RECENT = 1, FRIENDS };
  using List = PVUI::TileList<Partner>;
  class Head;

  void addSection(Section section);
  void addHeader();
  Head& headOf(Section section) const;
  List& listOf(Section section) const { return static_cast<List&>(*accordion_->getContent(section)); }
  bool isOpen(Section section) const { return accordion_->getSelectedIndex() == section; }
  /// The row of a player, from 1; 0 if the player has none in that section.
  int positionIn(Section section, std::int64_t partnerId) const;
  /// Opens the section and selects a row, also if it is open already.
  void open(Section section);
  void onSectionOpened(Section section);
  void updateList(Section section);
  void showPartners(Section section, const std::vector<Partner>& partners);
  void removeConversation(std::int64_t partnerId);

  std::int64_t partnerId() const { return partner_ ? MapDefines::EntityUtil::getActorId(*partner_) : 0; }
  /// Shows the last talk that has lines again, or else whoever was chosen.
  void returnToPartner();
  static void listConversation(const MiniPlayer& player);
  void chatTargetChange(const MiniPlayer& miniPlayer);
  /// As the one to come back to, once he is among the recent ones.
  void rememberPartner();
  void updateChatTarget();
  /// Refreshes the list after friends have come, gone or changed.
  void updateFriends(const std::any& values);
  void forgetPartner();

  void onLines(const EventType::FirendChatLine& event);
  void showLines();
  MessageRow::Ptr newRow(const Protos::CommChatContent& line) const;

  std::optional<MiniPlayer> firstPartner_, partner_;
  std::map<Section, std::int64_t> lastPartner_;  // the one selected last in each section
  bool firstEnter_ = true;

  std::shared_ptr<PVUI::Accordion> accordion_;
  std::shared_ptr<PVUI::RichText> partnerText_;
  std::shared_ptr<PVUI::Label> relation_;
  Ptr privateDot_;
  std::shared_ptr<pv::Widget> makeFriends_;
};
