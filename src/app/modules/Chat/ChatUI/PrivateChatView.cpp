#include "app/modules/Chat/ChatUI/PrivateChatView.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/ChatUtils/PrivateTalks.h"
#include "app/modules/Chat/MessageChannel.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Player/MenuEvents.h"

using namespace ChatWidgets;
using namespace EventType;
using Cache::chatCache;
using Cache::firendSystemCache;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using Partner = PrivateChatView::Partner;
using Partners = std::vector<Partner>;

namespace {

constexpr double HEAD_HEIGHT = 56, HEADER_HEIGHT = 60, GAP = 4;
constexpr double CHANNEL_TICK = 0.1;  // seconds until a channel has handled a new message
constexpr ChatType PRIVATE = ChatType::EChatTypePrivate;

/// A friend is listed only once there are messages.
Partners recentPartners() {
  Partners partners;
  for (const ChatUtil::Channel& channel : ChatUtil::getPrivateChannelQueue())
    if (channel->miniPlayer && (!channel->isEmpty() || !firendSystemCache().isFriend(*channel->miniPlayer)))
      partners.push_back({*channel->miniPlayer, channel});
  return partners;
}

Partners friendPartners() {
  Partners partners;
  for (const auto& card : firendSystemCache().getFriendList()) partners.push_back({card});
  std::ranges::stable_sort(partners, std::greater(),
                           [](const Partner& one) { return one.miniPlayer.online; });
  return partners;
}

class PartnerRow : public ChatPlayerRow {
 public:
  void build() override {
    ChatPlayerRow::build();
    addChild(unread_ = PVUI::newSprite(
                 {.x = ChatPage::SIDE_WIDTH - 22, .y = 24, .src = chatPicture("exclamation")}));
    unread_->setName("unread");
  }

  void setState(const Partner& partner, int, bool selected) {
    const bool isOnline = partner.miniPlayer.online == 1;
    show(partner.miniPlayer, getString(isOnline ? 206028 : 206029), selected);  // online, offline
    showOnline(isOnline);
    isConversation_ = partner.channel != nullptr;
    unread_->setVisible(isConversation_ && !partner.channel->isMessageReaded());
  }

 private:
  void showMenu(const ChatUtil::MiniPlayer& player) override {
    if (!isConversation_) return ChatUtil::showPlayerMenu(*this, player, {.isInFriendList = true});
    if (const auto channel = ChatUtil::findChannel(player.entityId))
      ChatUtil::showPlayerMenu(*this, *channel->miniPlayer, {.isInPrivateChatList = true});
  }

  Ptr unread_;
  bool isConversation_ = false;
};

}  // namespace

/// The head of a section, which counts its players.
class PrivateChatView::Head : public pv::Widget, public PVUI::AccordionPart {
 public:
  explicit Head(int textId) : textId_(textId) {}

  void build() override {
    setContentSize({SIDE_WIDTH, HEAD_HEIGHT});
    addChild(
        face_ = PVUI::newImage({.width = SIDE_WIDTH,
                                .height = HEAD_HEIGHT,
                                .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                .style = PVUI::uiSkin(UIType::ACCORDION, "accord_disa1", {10, 10, 10, 10})}));
    addChild(arrow_ = PVUI::newSprite({.x = 20, .y = HEAD_HEIGHT / 2}));
    addChild(
        text_ = PVUI::newLabel(
            {.x = 38, .y = HEAD_HEIGHT / 2, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 22}}));
    showFolded(true);
  }

  void showCounts(const Partners& partners) {
    const auto online =
        std::ranges::count_if(partners, [](const Partner& one) { return one.miniPlayer.online > 0; });
    text_->setText(getString(textId_, online, partners.size()));
    fitWidth(*text_, SIDE_WIDTH - text_->getPositionX() - 8);
  }

  void onChange(const PVUI::AccordionChange& change) override { showFolded(change.isFolded); }

 private:
  void showFolded(bool isFolded) {
    face_->setSource(ResManager::getUIRes(UIType::ACCORDION, isFolded ? "accord_disa1" : "accord_sel1"));
    arrow_->setSource(chatPicture(isFolded ? "normal_arrow" : "expend_arrow"));
    text_->setColor(isFolded ? PVUI::htmlColor2Rgb("#708ac5") : PVUI::getColorType("text_title3"));
  }

  int textId_;
  std::shared_ptr<PVUI::Image> face_;
  std::shared_ptr<PVUI::Sprite> arrow_;
  std::shared_ptr<PVUI::Label> text_;
};

// Building

void PrivateChatView::build() {
  accordion_ = PVUI::newAccordion({.y = HEIGHT,
                                   .width = SIDE_WIDTH,
                                   .height = HEIGHT,
                                   .gap = GAP,
                                   .onChange = [this](const PVUI::AccordionChange& change) {
                                     if (!change.isFolded)
                                       onSectionOpened(static_cast<Section>(change.position));
                                   }});
  addChild(accordion_);
  addSection(RECENT);
  addSection(FRIENDS);
  headOf(RECENT).showCounts({});
  headOf(FRIENDS).showCounts(friendPartners());
  headOf(RECENT).addChild(privateDot_ = newNewsDot({SIDE_WIDTH - 14, HEAD_HEIGHT - 14}));
  privateDot_->setVisible(false);
  addHeader();
  addMessageList(HEIGHT - HEADER_HEIGHT);
}

void PrivateChatView::addSection(Section section) {
  const auto onSelected = [this, section](const PVUI::TileSelection<Partner>& change) {
    const MiniPlayer& player = change.selected.value->miniPlayer;
    if (section == FRIENDS) lastSelectedFriend_ = player;
    dispatchEvent(CAHT_TARGET_CHANGE, {player});
  };
  const auto list = PVUI::newTileList<Partner>({.height = HEIGHT - 2 * (HEAD_HEIGHT + GAP),
                                                .colCount = 1,
                                                .itemWidth = SIDE_WIDTH,
                                                .itemHeight = PartnerRow::HEIGHT,
                                                .itemColGap = GAP,
                                                .padding = {.top = GAP},
                                                .itemTemplate = [] { return pv::make<PartnerRow>(); },
                                                .onSelectedIndexChange = onSelected});
  const auto head = pv::make<Head>(section == RECENT ? 103385 : 103386);  // recent, friends: %s of %s online
  list->setName(section == RECENT ? "recent" : "friends");
  head->setName(list->getName() + "_head");
  accordion_->insertItem(head, list);
}

void PrivateChatView::addHeader() {
  const double middle = HEIGHT - HEADER_HEIGHT / 2;
  addChild(PVUI::newBorderFrame({{.x = MESSAGES_X,
                                  .y = HEIGHT - HEADER_HEIGHT,
                                  .w = WIDTH - MESSAGES_X - 4,
                                  .type = BorderFrame::HorizontalLine}}));
  addChild(partnerText_ = PVUI::newRichText({.x = MESSAGES_X + 12,
                                             .y = middle,
                                             .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                             .style = {.size = 18}}));
  partnerText_->setName("partner");
  addChild(relation_ = PVUI::newLabel({.y = middle,
                                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                       .style = {.size = 18, .color = PVUI::getColorType("qua_blue")}}));
  makeFriends_ = PVUI::newButton(
      {.x = WIDTH - 82,
       .y = middle,
       .width = 140,
       .height = 46,
       .text = getString(118571),  // make friends
       .onClick = [this] { dispatchEvent(FRIEND_APPLY_FRIEND, {channel_->miniPlayer->name}); }});
  makeFriends_->setVisible(false);
  addChild(makeFriends_);
}

// The two lists

PrivateChatView::Head& PrivateChatView::headOf(Section section) const {
  return static_cast<Head&>(*accordion_->getHead(section));
}

int PrivateChatView::positionIn(Section section, const std::optional<MiniPlayer>& player) const {
  const Partners& rows = listOf(section).getDataProvider()->getData();
  const auto found = player ? std::ranges::find(rows, Partner{*player}) : rows.end();
  return found == rows.end() ? 0 : static_cast<int>(found - rows.begin()) + 1;
}

void PrivateChatView::selectRow(Section section, const std::optional<MiniPlayer>& player) {
  listOf(section).setSelected(std::max(1, positionIn(section, player)), /*force=*/true);
}

std::optional<ChatUtil::MiniPlayer> PrivateChatView::lastPartner() const {
  return lastChannel_ ? lastChannel_->miniPlayer : std::nullopt;
}

void PrivateChatView::onSectionOpened(Section section) {
  const Partners partners = section == RECENT ? recentPartners() : friendPartners();
  headOf(section).showCounts(partners);
  listOf(section).setDataProvider(partners);
  if (section == FRIENDS) return selectRow(FRIENDS, lastSelectedFriend_);

  privateDot_->setVisible(false);
  const auto unread =
      std::ranges::find_if(partners, [](const Partner& one) { return !one.channel->isMessageReaded(); });
  selectRow(RECENT, lastChannel_ || unread == partners.end() ? lastPartner() : unread->miniPlayer);
}

std::size_t PrivateChatView::channelUpdate(const std::optional<PrivateChannelChange>& params) {
  const Partners partners = recentPartners();
  const bool isDeletion = params && std::holds_alternative<PrivateChannelChange::Delete>(params->change);
  if (params) headOf(RECENT).showCounts(partners);
  if (isOpen(RECENT)) scheduleOnce(CHANNEL_TICK, [this, isDeletion] { refreshRecent(isDeletion); });
  return partners.size();
}

void PrivateChatView::refreshRecent(bool afterDeletion) {
  const Partners partners = recentPartners();
  listOf(RECENT).setDataProvider(partners);
  if (!afterDeletion) return;
  if (partners.empty())
    lastChannel_ = nullptr;
  else if (isOpen(RECENT))
    selectRow(RECENT, lastPartner());
}

void PrivateChatView::showNotifyFlag(const ShowNotificationFlag& params) {
  if (!isOpen(RECENT)) privateDot_->setVisible(params.isShow);
}

// The partner

void PrivateChatView::entered() {
  if (std::exchange(firstEnter_, false)) {
    chatCache().setCurrentChannel({PRIVATE, firstPartner_});
    return initWithMiniplayer(firstPartner_);
  }
  chatCache().setCurrentChannel({PRIVATE});
  if (lastChannel_ && !isOpen(RECENT)) return accordion_->setSelectedIndex(RECENT);
  // Without a last channel it returns to the partner whom the header still names.
  if (const auto& channel = lastChannel_ ? lastChannel_ : channel_)
    dispatchEvent(CAHT_TARGET_CHANGE, {*channel->miniPlayer});
}

void PrivateChatView::initWithMiniplayer(const std::optional<MiniPlayer>& miniPlayer) {
  selection_.stop();
  PrivateTalks::addAllChannels();
  if (miniPlayer && !ChatUtil::isPlayerInChannel(*miniPlayer))
    PrivateTalks::addChannel(*miniPlayer);
  else if (miniPlayer)
    ChatUtil::resumePrivateChannel(miniPlayer->entityId);
  const std::size_t total = channelUpdate();
  messages_->removeAllItem();

  const Partners recent = recentPartners();
  if (miniPlayer && std::ranges::count(recent, Partner{*miniPlayer}) == 0) return selectFriend(*miniPlayer);
  headOf(RECENT).showCounts(recent);
  accordion_->setSelectedIndex(total == 0 ? FRIENDS : RECENT);
  if (miniPlayer)
    selection_ = scheduleOnce(CHANNEL_TICK, [this, miniPlayer] {
      listOf(RECENT).setDataProvider(recentPartners());
      if (isOpen(RECENT)) selectRow(RECENT, miniPlayer);
    });
}

// A friend without messages has no row among the conversations, and the first row would be somebody else.
void PrivateChatView::selectFriend(const MiniPlayer& player) {
  lastSelectedFriend_ = player;
  accordion_->setSelectedIndex(FRIENDS);
  dispatchEvent(CAHT_TARGET_CHANGE, {player});
}

void PrivateChatView::chatTargetChange(const CahtTargetChange& params) {
  const MiniPlayer& partner = params.miniPlayer;
  if (!ChatUtil::isPlayerInChannel(partner)) PrivateTalks::addChannel(partner);
  const ChatUtil::Channel channel = ChatUtil::findChannel(partner.entityId);
  if (!channel) return;
  if (lastChannel_) lastChannel_->clearScheduleAndCCObj();
  messages_->removeAllItem();
  channel_ = channel;
  if (channel->isChannelRemoved()) {
    channel->resumeToPrivateChat();
    headOf(RECENT).showCounts(recentPartners());
  }
  chatCache().setCurrentChannel({PRIVATE, channel->miniPlayer});
  channel->setMessageReaded(true);
  for (const Section section : {RECENT, FRIENDS}) {
    listOf(section).getDataProvider()->setSelected(positionIn(section, partner));
    listOf(section).updataAllItem();
  }
  channel->setViewType(ChatConfig::privateChatView);
  channel->switchChannel();
  if (!channel->isEmpty()) lastChannel_ = channel;
  updateChatTarget(partner);
}

void PrivateChatView::updateChatTarget(const MiniPlayer& miniPlayer) {
  chatCache().removeMsgFromNofifyQueue({PRIVATE, miniPlayer});
  const bool isFriend = firendSystemCache().isFriend(miniPlayer);
  partnerText_->setText(getString(103374, literal(miniPlayer.name)));  // talking with %s
  relation_->setText(getString(isFriend ? 103376 : 103375));           // friend, stranger
  relation_->setPositionX(partnerText_->getPositionX() + partnerText_->getSize().width + 10);
  makeFriends_->setVisible(!isFriend);
}
