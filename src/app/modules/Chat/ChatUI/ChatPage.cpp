/*
 * Connects a page to one channel and draws the player rows of its side list. showGroupChannel
 * empties the message list and hands it to the channel; the rows come in later, when switchChannel
 * is called on the page. addMessageList must run before either, because both use messages_. A
 * player row likewise needs build before show, which fills the nodes made there.
 */
#include "app/modules/Chat/ChatUI/ChatPage.h"

#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/MessageChannel.h"

using namespace ChatWidgets;

void ChatPage::addMessageList(double height) {
  addChild(messages_ = ChatAdaptList::create(
               {.x = MESSAGES_X, .y = 4, .width = WIDTH - MESSAGES_X - 2, .height = height - 8}));
}

void ChatPage::showGroupChannel(ChatType channelType) {
  Cache::chatCache().removeMsgFromNofifyQueue(channelType);
  // The old rows are detached before channel_ changes, so a type without a channel leaves an empty
  // list.
  messages_->removeAllItem();
  channel_ = ChatUtil::getChannelByType(channelType);
  if (!channel_) return;
  channel_->setViewType(ChatConfig::unionChatView);
  channel_->switchChannel(messages_);
}

void ChatPage::switchChannel() {
  if (channel_) messages_->addRowsOf(*channel_);
}

void ChatPage::onRowTap(int pos, const Ptr& row, const ChatUtil::MiniPlayer& player) {
  // The position is stored at every tap. Taps on 3, 3 and 5 select, open the menu and select
  // again. A null row opens nothing.
  if (std::exchange(tappedPos_, pos) == pos && row) ChatUtil::showPlayerMenu(*row, player);
}

namespace {
constexpr double TEXT_X = 76;
}

void ChatPlayerRow::build() {
  const pv::Rect area{0, 0, ChatPage::SIDE_WIDTH, HEIGHT};
  setContentSize({area.width, area.height});
  addChild(newPlate("player_row", area));
  avatar_ = PVUI::CustomAvatar::create({.onClick = [this](const PVUI::AvatarClick& click) {
    if (click.miniPlayer) showMenu(*click.miniPlayer);
  }});
  avatar_->setName("avatar");
  avatar_->setAnchorPoint(PVUI::POINT_CENTER);
  avatar_->setPosition(TEXT_X / 2, HEIGHT / 2);
  avatar_->setScale(0.85);
  addChild(avatar_);
  addChild(name_ = PVUI::newLabel(
               {.x = TEXT_X, .y = 54, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 22}}));
  addChild(secondLine_ = PVUI::newLabel(
               {.x = TEXT_X, .y = 25, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 20}}));
  // Added last, so the frame lies over the plate, the portrait and the texts.
  addChild(frame_ = newPlate("selected_frame", area));
  showOnline(true);
}

void ChatPlayerRow::show(const ChatUtil::MiniPlayer& player, const std::string& secondLine, bool selected) {
  avatar_->setPlayerData(player);
  name_->setText(player.name);
  // Must follow setText, since the scale comes from the new text's width. The name gets 190 - 76 -
  // 6 = 108.
  fitWidth(*name_, ChatPage::SIDE_WIDTH - TEXT_X - 6);
  secondLine_->setText(secondLine);
  frame_->setVisible(selected);
}

void ChatPlayerRow::showOnline(bool isOnline) {
  name_->setColor(PVUI::getColorType(isOnline ? "text_normal2" : "text_normal4"));
  secondLine_->setColor(PVUI::getColorType(isOnline ? "text_normal6" : "text_normal4"));
}
