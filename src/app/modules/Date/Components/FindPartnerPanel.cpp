/*
 * Shows the proposed players as a row of cards and lets the player invite one of them, a friend or
 * the guild, or ask for other proposals. The panel keeps no list of its own: taps raise events,
 * and the public update methods draw again what `dateCache` holds at that moment. Those methods
 * need the nodes that `build` creates. Positions in the list count from 1, in the cache's vector
 * from 0.
 */
#include "app/modules/Date/Components/FindPartnerPanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/queries/VipQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/server/RoleDef.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/globalvar/Settings.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Date/Components/DateUI.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/Date/DateUtil.h"
#include "app/modules/Map/PublicMapEntity.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Carriages.h"
#include "engine/scene/Action.h"
#include "schema/remote/entityupdate.h"
#include "schema/remote/gamedef.h"

using DateUtil::picture;
using namespace pv;
using namespace EventType;
using namespace Proto::Game;
using namespace Proto::Public;
using Cache::dateCache;
using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

constexpr Size WINDOW{911, 636}, CARD{282, 456};
constexpr double CARD_GAP = 6, LIST_BOTTOM = 112, BUTTONS_Y = 62;
constexpr double ICONS_Y = 74;  // their captions hang below

/// A word that hangs below an icon.
Node::Ptr addCaption(Node& icon, const char* caption) {
  // The horizontal place comes from the icon's own width, so the icon must have its picture, and
  // with it its size, before a caption is added. The caption's file name becomes the node's name,
  // by which `setState` finds "text_date" again.
  const auto sprite = PVUI::newSprite({.x = icon.getContentSize().width / 2,
                                       .y = 12,
                                       .anchorPoint = PVUI::POINT_CENTER_TOP,
                                       .src = picture(caption)});
  sprite->setName(caption);
  icon.addChild(sprite);
  return sprite;
}

std::shared_ptr<PVUI::Button> newPictureButton(double x, double y, const char* icon, const char* caption,
                                               std::function<void()> onClick) {
  const auto button =
      DateUtil::createFuncBtn({.x = x, .y = y, .imgSrc = picture(icon), .onClick = std::move(onClick)});
  button->setName(icon);
  addCaption(*button, caption);
  return button;
}

/// The player with the looks that the record names.
std::shared_ptr<UIPublic::PlayerFigure> newFigure(const SPublicMiniPlayer& player) {
  // The figure is built from a minimal record that has only the career and the model for the
  // player's sex. The equipment is put on afterwards, piece by piece.
  Proto::BroadCast::SEntityInfo record;
  record.career = player.career;
  record.modelId = Define::modelOf(player.sex);
  const auto figure = UIPublic::newPlayerEntity(record, {.x = CARD.width / 2, .y = 180, .scale = 1.3});
  using enum EEntityAttribute;
  // Pairs the key under which the player's record lists a look with the property that the figure
  // expects. Four looks go by the same name on both sides; weapon, helmet and clothes do not.
  constexpr std::pair<EEntityAttribute, EntityProperty> looks[] = {
      {EAttributeLight, EAttributeLight},
      {EAttributeHalo, EAttributeHalo},
      {EAttributeTrack, EAttributeTrack},
      {EAttributeWeapon, Define::PropActor::P_WEAPON},
      {EAttributeHelmet, Define::PropActor::P_HAIR},
      {EAttributeClothes, Define::PropActor::P_CLOTHES},
      {EAttributeWing, EAttributeWing}};
  for (const auto& [attribute, look] : looks) {
    // The record need not list each attribute. A missing one is passed on as 0, so each look in
    // the table is set explicitly, whether the player wears it or not.
    const auto worn = player.attributes.find(Define::number(attribute));
    figure->updateEquipment(look, worn == player.attributes.end() ? 0 : worn->second);
  }
  return figure;
}

// One tile of the list. `build` creates the nodes that stay, and `setState` fills them, again and
// again as the tile gets other data. The card keeps a copy of its last state, which the button
// handlers read at the time of the tap, so they act on the player shown now.
class PartnerCard : public Node {
 public:
  explicit PartnerCard(std::function<void(int actorId)> onInvite) : onInvite_(std::move(onInvite)) {}

  void build() override {
    setContentSize(CARD);
    // The panel fades the card as a whole. Without this its opacity would not reach the children,
    // and they would stand there at full strength from the start.
    setCascadeOpacityEnabled(true);
    const double middle = CARD.width / 2;
    addChild(PVUI::newSprite({.x = middle,
                              .y = CARD.height - 6,
                              .anchorPoint = PVUI::POINT_CENTER_TOP,
                              .src = picture("bg_top")}));
    addChild(PVUI::newSprite({.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .src = picture("frame")}));
    // The text gets a higher z because `setState` adds the figure later, and would otherwise draw
    // it over the name and the place.
    addChild(name_ = newLine(CARD.height - 36, 28, "#fff1cf"), /*z=*/1);
    addChild(location_ = newLine(CARD.height - 66, 24, "#ffe3ee"), /*z=*/1);
    addChild(newPictureButton(middle - 62, ICONS_Y, "chat_private_icon", "text_chat_private", [this] {
      dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::privateChatView, .miniPlayer = partner_.player});
    }));
    date_ = newPictureButton(middle + 62, ICONS_Y, "date_icon", "text_date", [this] { invite(); });
    // The button now has two captions in the same spot, "text_date" and "text_reply". `setState`
    // shows one and hides the other according to `beInvited`.
    waiting_ = addCaption(*date_, "text_reply");
    addChild(date_);
  }

  void setState(const DateCache::FoundPartner& partner) {
    const SPublicMiniPlayer& player = partner.player;
    // The comparison needs the old state, so it must come before `partner_` is overwritten. The
    // figure is rebuilt only for a changed player: after an invitation just `beInvited` differs,
    // and the figure stays as it is.
    if (!figure_ || player != partner_.player) {
      removeNode(figure_);
      addChild(figure_ = newFigure(player));
    }
    // The ring at the feet may not exist yet just after the figure is made, hence the delay and
    // the check. The callback reads `figure_` when it runs, so after a quick change of player it
    // finds the present figure and not the removed one.
    scheduleOnce(0.2, [this] {
      if (const auto& ring = figure_->getFootView()) ring->setVisible(true);
    });
    partner_ = partner;
    name_->setText(formatText("Lv.%d %s", static_cast<std::uint8_t>(player.level), player.name));
    location_->setText(player.location);
    waiting_->setVisible(partner.beInvited);
    date_->getChildByName("text_date")->setVisible(!partner.beInvited);
  }

 private:
  std::shared_ptr<PVUI::Label> newLine(double y, double size, std::string_view color) {
    return PVUI::newLabel({.x = CARD.width / 2,
                           .y = y,
                           .anchorPoint = PVUI::POINT_CENTER,
                           .style = {.size = size, .color = PVUI::htmlColor2Rgb(color)}});
  }

  void invite() {
    if (partner_.beInvited) return MsgManager::showRollTipsMsg(getString(2076052));  // invited already
    onInvite_(partner_.player.entityId.id);
  }

  std::function<void(int)> onInvite_;
  DateCache::FoundPartner partner_;
  std::shared_ptr<UIPublic::PlayerFigure> figure_;
  std::shared_ptr<PVUI::Label> name_, location_;
  std::shared_ptr<PVUI::Button> date_;
  Ptr waiting_;
};

}  // namespace

void FindPartnerPanel::build() {
  setName("choosePartnerPanel");
  window_ = DateUtil::newWindow({.title = getString(2076001),  // find a partner
                                 .skin = "win_bg4",
                                 .onClose = [this] { removeFromParent(); }});
  addChild(window_);
  addList();
  addInvitations();
  addRefreshes();
  // This writes to the labels and the button that `addRefreshes` has just created, so it has to
  // come last.
  updateRefreshTimesAndCD();
}

void FindPartnerPanel::addList() {
  // The cache is changed before the event goes out, so listeners see the invitation as made.
  // `setInvited` gives the player's position in the list; at 0 there is no card to redraw, yet the
  // invitation is still sent.
  const auto invite = [this](int actorId) {
    dateCache().add2InviteQueue(actorId);
    if (const int pos = dateCache().setInvited(actorId, true)) updateDataProvider(pos);
    dispatchEvent(DATE_INVITE_PARTNER, {ELoveTaskInviteType::ELoveTaskInviteTypeSystem, actorId});
  };
  // Exactly three cards and the two gaps between them are visible: 3 * 282 + 2 * 6 = 858. In the
  // window of 911 this leaves 26.5 on each side.
  const double width = 3 * CARD.width + 2 * CARD_GAP;
  list_ = PVUI::newTileList<DateCache::FoundPartner>(
      {.x = (WINDOW.width - width) / 2,
       .y = LIST_BOTTOM,
       .width = width,
       .height = CARD.height,
       .direction = ScrollView::Horizontal,
       .rowCount = 1,
       .itemRowGap = CARD_GAP,
       .itemTemplate = [invite] { return make<PartnerCard>(invite); }});
  window_->addChild(list_);
}

void FindPartnerPanel::addInvitations() {
  // The friends' panel becomes a child of this panel and not of the window, so it lies over the
  // whole window and goes away together with this panel.
  const auto inviteFriends = [this] { addChild(DateUI::inviteFriendPanel()); };
  const auto inviteGuild = [] {
    // The guild is checked at the tap, since the player may join or leave one while the panel is
    // open. No player id goes with the event here, only the kind of invitation.
    if (Cache::playerCache().getGuildId() != 0)
      return dispatchEvent(DATE_INVITE_PARTNER, {ELoveTaskInviteType::ELoveTaskInviteTypeGuild});
    DateUtil::showAlert({.contentText = getString(2076055),  // you are in no guild
                         .yesText = getString(2076059)});    // I see
  };
  window_->addChild(newPictureButton(80, ICONS_Y, "friend_icon", "text_friend", inviteFriends));
  window_->addChild(newPictureButton(206, ICONS_Y, "union_icon", "text_union", inviteGuild));
}

void FindPartnerPanel::addRefreshes() {
  const auto newLine = [this](double y) {
    const auto line = PVUI::newLabel({.x = 290,
                                      .y = y,
                                      .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                      .style = {.size = 26, .color = PVUI::htmlColor2Rgb("#f0dcae")}});
    window_->addChild(line);
    return line;
  };
  refreshes_ = newLine(BUTTONS_Y);
  // During a store review the note about VIPs is not created, and `vipNote_` stays null.
  // `updateRefreshTimesAndCD` tests for this before it touches the note.
  if (!agentConfig().isInStoreReview()) vipNote_ = newLine(BUTTONS_Y - 28);

  const auto addButton = [this](double x, int textId, const std::string& skin,
                                std::function<void()> onClick) {
    const auto button = DateUtil::createFuncBtn({.text = getString(textId),
                                                 .x = x,
                                                 .y = BUTTONS_Y - 4,
                                                 .width = 156,
                                                 .height = 58,
                                                 .imgSrc = skin,
                                                 .textStyle = DateUtil::largeButtonText(),
                                                 .onClick = std::move(onClick)});
    window_->addChild(button);
    return button;
  };
  // This button is limited by time: it is kept in `sameCity_` so that the cool-down can be drawn
  // on it. The other one is limited by the number of refreshes left, which its handler checks
  // itself.
  sameCity_ = addButton(654, 2076002, DateUtil::blueButton(), [this] {  // from the same place
    refresh(ELoveTaskFindPartnerRecoType::ELoveTaskFindPartnerRecoTypeSameCity);
  });
  addButton(814, 114512, DateUtil::purpleButton(), [this] {                                     // refresh
    if (dateCache().refreshTimes <= 0) return MsgManager::showRollTipsMsg(getString(2076051));  // none left
    refresh(ELoveTaskFindPartnerRecoType::ELoveTaskFindPartnerRecoTypeSample);
  });
}

void FindPartnerPanel::refresh(ELoveTaskFindPartnerRecoType type) {
  // The flag is set before the event is raised, so that the cards fade in even if the answer is
  // handled within the dispatch.
  isRefreshing_ = true;
  dispatchEvent(DATE_FIND_PARTNER, {type});
}

void FindPartnerPanel::updateRefreshTimesAndCD() {
  // The mask covers the share of the pause that is still to come: a whole `NEARBY_PAUSE` gives
  // 100, half of it 50, and no cool-down 0. The factor is 100.0 because integer division would
  // drop the fractions.
  const std::int64_t coolDown = dateCache().getRefreshCD();
  DateUtil::coolDown(*sameCity_, coolDown, ResManager::getRes(ResType::CHAT, "mask"),
                     100.0 * static_cast<double>(coolDown) / Define::NEARBY_PAUSE);

  // A VIP level without a value for this privilege counts as no extra refreshes. The extra is
  // added to the configured number to give the total in the text.
  const int vipExtra = featureQueries<VipQueries>()
                           .getVipValueByVipCode(Define::number(EVipAddType::EVipAddTypeLoveFlushCount),
                                                 Cache::playerCache().getPlayerVip())
                           .value_or(0);
  // free refreshes: %s of %s
  refreshes_->setText(getString(2076019, dateCache().refreshTimes, DateConfig::getRefreshNum() + vipExtra));
  // With an extra the line stands at 62 and leaves room for the note at 34. Without one it moves
  // down to 46, about the middle of the space for both.
  refreshes_->setPositionY(BUTTONS_Y - (vipExtra > 0 ? 0 : 16));
  if (!vipNote_) return;
  vipNote_->setVisible(vipExtra > 0);
  vipNote_->setText(getString(2076003, vipExtra));  // VIPs may give %s more a day
}

void FindPartnerPanel::setDataProvider() {
  // Reading the flag also clears it, so one request gives one fade. Lists that arrive without a
  // request from this panel appear at once.
  if (std::exchange(isRefreshing_, false)) {
    for (int pos = 1; pos <= list_->getTileNum(); ++pos) {
      const auto card = list_->getNode(pos);
      // A position may have no node at the moment, so each one is tested before use. The cards
      // start invisible and take 0.8 seconds to appear, while the new data is handed to the list
      // right after the loop.
      if (!card) continue;
      card->setOpacity(0);
      card->runAction(Act::fadeIn(0.8));
    }
  }
  list_->setDataProvider(dateCache().getFoundPartners());
}

void FindPartnerPanel::updateDataProvider(int pos) {
  // Redraws a single tile, which spares the others a new state. `pos` must be at least 1 and
  // within the cache's present list: position 1 reads element 0.
  list_->updateDataProvider(pos, dateCache().getFoundPartners().at(static_cast<std::size_t>(pos - 1)));
}
