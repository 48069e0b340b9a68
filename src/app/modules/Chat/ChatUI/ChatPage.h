#pragma once

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/modules/Chat/ChatUI/ChatAdaptList.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"

/// A page of the integration window: players on the left, the messages of one channel on the right. It makes
/// that channel current each time it enters the stage.
class ChatPage : public pv::Node {
 public:
  static constexpr double WIDTH = 722, HEIGHT = 850;
  static constexpr double SIDE_WIDTH = 190;

  /// The channel has built its rows.
  void switchChannel();
  void addMessage(bool fromSelf, const Ptr& rowNode) { messages_->addMessage(fromSelf, rowNode); }
  void removeMessage() { messages_->removeMessage(); }

 protected:
  static constexpr double MESSAGES_X = SIDE_WIDTH + 8;

  void addMessageList(double height);
  /// Shows the channel of that type, in the guild's layout.
  void showGroupChannel(ChatType channelType);
  /// The first tap selects a row; one on the selected row opens the player's menu.
  void onRowTap(int pos, const Ptr& row, const ChatUtil::MiniPlayer& player);
  /// Replaces the rows, and selects none.
  template <class Item>
  void setRows(PVUI::TileList<Item>& list, std::vector<Item> rows) {
    tappedPos_ = 0;
    list.setDataProvider(std::move(rows), /*clearClick=*/true);
  }

  std::shared_ptr<ChatAdaptList> messages_;
  ChatUtil::Channel channel_;

 private:
  int tappedPos_ = 0;
};

/// A row of a page's list: a portrait, the name and a second line.
class ChatPlayerRow : public pv::Node {
 public:
  static constexpr double HEIGHT = 80;

  void build() override;

 protected:
  void show(const ChatUtil::MiniPlayer& player, const std::string& secondLine, bool selected);
  /// Dims the texts of a player who is offline.
  void showOnline(bool isOnline);
  /// The portrait was tapped.
  virtual void showMenu(const ChatUtil::MiniPlayer& player) { ChatUtil::showPlayerMenu(*this, player); }

 private:
  std::shared_ptr<PVUI::CustomAvatar> avatar_;
  std::shared_ptr<PVUI::Label> name_, secondLine_;
  Ptr frame_;
};
