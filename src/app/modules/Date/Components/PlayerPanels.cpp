/*
 * Builds the two windows that list players with buttons in each row: one for friends to chat with
 * or invite, one for players whose invitations wait for an answer. Both go through
 * `newPlayerWindow`, which gives the players to a tile list and has it make a `PlayerRow` from a
 * size and a set of buttons. A tap hands the row's current player to the button's callback, and
 * that callback only dispatches events, so the requests themselves are made by whoever listens.
 * The finished window is returned without being shown; that is left to the caller.
 */
#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Date/Components/DateUI.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/Date/DateUtil.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"

using namespace pv;
using namespace EventType;
using namespace Proto::Game;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using Proto::Public::SPublicMiniPlayer;

namespace {

// The callback receives the player as an argument instead of capturing one, so the same set of
// buttons serves every row of a list. The text is looked up from `textId` when the row is built.
struct RowButton {
  int textId = 0;
  std::string skin;
  std::function<void(const SPublicMiniPlayer&)> onClick;
};

/// A player's photo, level and name, and the buttons at the right.
class PlayerRow : public Node {
 public:
  PlayerRow(Size size, const std::vector<RowButton>& buttons) : size_(size), buttons_(buttons) {}

  // Creates `avatar_` and `name_`, which `setState` uses unchecked, so it has to run before the
  // first player is set.
  void build() override {
    setContentSize(size_);
    const std::string back = ResManager::getUIRes(UIType::TAB_BAR, "tab_info_date");
    addChild(PVUI::newScale9Sprite({.width = size_.width,
                                    .height = size_.height,
                                    .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                    .style = {.src = back, .scale9Rect = {20, 20, 10, 10}}}));
    addChild(avatar_ = PVUI::CustomAvatar::create({.x = 50, .y = size_.height / 2}));
    avatar_->setScale(0.85);
    addChild(
        name_ = PVUI::newLabel(
            {.x = 98, .y = size_.height / 2, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 22}}));
    // The buttons are placed from the right edge leftwards, which is why the vector is walked
    // backwards. In a row 550 wide with two buttons the last stands at x 484 and the first at 364;
    // a step of 120 and a width of 114 leave a gap of 6.
    double x = size_.width - 66;
    // The tap reads `player_` through `this` when it happens, so a row that has been given another
    // player acts on the new one. `tap` is copied because the loop variable is gone by then.
    for (auto button = buttons_.rbegin(); button != buttons_.rend(); ++button, x -= 120)
      addChild(DateUtil::createFuncBtn({.text = getString(button->textId),
                                        .x = x,
                                        .y = size_.height / 2,
                                        .width = 114,
                                        .height = 50,
                                        .imgSrc = button->skin,
                                        .onClick = [this, tap = button->onClick] { tap(player_); }}));
  }

  void setState(const SPublicMiniPlayer& player) {
    player_ = player;
    avatar_->setPlayerData(player);
    name_->setText(formatText("Lv.%d %s", static_cast<std::uint8_t>(player.level), player.name));
  }

 private:
  Size size_;
  std::vector<RowButton> buttons_;
  SPublicMiniPlayer player_;
  std::shared_ptr<PVUI::CustomAvatar> avatar_;
  std::shared_ptr<PVUI::Label> name_;
};

// The list covers y 74 to 364 of the window. The strip below it is kept for the note and the
// button that the panels add at y 44.
constexpr double WINDOW_HEIGHT = 420, LIST_BOTTOM = 74, LIST_HEIGHT = 290, ROW_GAP = 3;

// Centres the list by halving what the row leaves of the width: 595 and 550 give x 22.5. `row` and
// `buttons` are captured by value, because the list may call the template after this function has
// returned.
std::shared_ptr<PVUI::Window> newPlayerWindow(double width, Size row, int titleId,
                                              const DateUI::Players& players, const std::string& emptyText,
                                              const std::vector<RowButton>& buttons) {
  const auto window =
      DateUtil::newWindow({.width = width, .height = WINDOW_HEIGHT, .title = getString(titleId)});
  window->addChild(PVUI::newTileList<SPublicMiniPlayer>(
      {.x = (width - row.width) / 2,
       .y = LIST_BOTTOM,
       .width = row.width,
       .height = LIST_HEIGHT,
       .colCount = 1,
       .itemColGap = ROW_GAP,
       .itemTemplate = [row, buttons] { return make<PlayerRow>(row, buttons); },
       .dataProvider = players}));
  // Decided once, when the window is made. The text sits at the middle of the list's area, y 74 +
  // 145 = 219.
  if (players.empty())
    window->addChild(PVUI::newLabel({.x = width / 2,
                                     .y = LIST_BOTTOM + LIST_HEIGHT / 2,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .text = emptyText,
                                     .style = {.size = 24, .color = PVUI::htmlColor2Rgb("#d9c69c")}}));
  return window;
}

// Being anchored at its left centre, the text grows to the right from x 26, towards the place
// where `beInvitedPanel` puts its button.
void addNote(Node& window, int textId) {
  window.addChild(PVUI::newLabel({.x = 26,
                                  .y = 44,
                                  .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                  .text = getString(textId),
                                  .style = {.size = 20, .color = PVUI::htmlColor2Rgb("#d9c69c")}}));
}

}  // namespace

Node::Ptr DateUI::inviteFriendPanel() {
  const auto talk = [](const SPublicMiniPlayer& player) {
    dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::privateChatView, .miniPlayer = player});
  };
  // Neither callback closes the window, so several friends can be invited one after another.
  const auto invite = [](const SPublicMiniPlayer& player) {
    dispatchEvent(DATE_INVITE_PARTNER, {ELoveTaskInviteType::ELoveTaskInviteTypeFriend, player.entityId.id});
  };
  const auto window =
      newPlayerWindow(595, {550, 84}, 2076020, Cache::firendSystemCache().getFriendList(),  // invite friends
                      Lang::ClientTexts("friend_empty"),
                      {{103319, DateUtil::blueButton(), talk},      // private chat
                       {111105, DateUtil::blueButton(), invite}});  // invite
  window->setName("inviteFriendPanel");
  addNote(*window, 2076006);  // a friend who agrees rides with you
  return window;
}

Node::Ptr DateUI::beInvitedPanel(const Players& inviters) {
  // Every inviter gets an answer of his own, in the order of the list: with inviters 7, 8 and 9 a
  // tap on 8 refuses 7, agrees to 8 and refuses 9. The list is captured by value because the tap
  // comes long after the parameter has gone.
  const auto agree = [inviters](const SPublicMiniPlayer& chosen) {
    for (const auto& inviter : inviters)
      dispatchEvent(DATE_PARTNER_REPLY,
                    {inviter.entityId.id, inviter.entityId == chosen.entityId ? DatePartnerReply::agree
                                                                              : DatePartnerReply::refuse});
  };
  const auto window = newPlayerWindow(471, {428, 85}, 2076022, inviters,  // the love date
                                      getString(116230),                  // nobody has invited you
                                      {{113008, DateUtil::purpleButton(), agree}});
  window->setName("beInvitedPanel");
  addNote(*window, 2076007);  // agree to one, and the others are refused
  // A shared pointer here would be held by the window's own child and keep the window alive for
  // ever, hence the raw one. The removal comes last, since it may destroy the window and this
  // callback with it.
  const auto refuseAll = [self = window.get()] {
    dispatchEvent(DATE_PARTNER_REPLY, {.reply = DatePartnerReply::refuseAll});
    self->removeFromParent();
  };
  const auto button = DateUtil::createFuncBtn({.text = getString(106011),  // refuse all
                                               .x = 395,
                                               .y = 44,
                                               .width = 116,
                                               .height = 50,
                                               .imgSrc = DateUtil::blueButton(),
                                               .onClick = refuseAll});
  // With no inviters the window only shows its empty text, and there is nobody to refuse.
  button->setEnabled(!inviters.empty());
  window->addChild(button);
  return window;
}
