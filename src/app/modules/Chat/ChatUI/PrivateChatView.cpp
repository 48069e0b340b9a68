/*
 * Lists the players one can talk to in two accordion sections, recent conversations and friends,
 * beside the lines exchanged with the chosen one. Choosing a row only sends CAHT_TARGET_CHANGE;
 * the page listens to that event itself, and its handler sets `partner_`, loads the lines and
 * rebuilds both lists. The conversations stay in the friends' cache, so lists and lines are read
 * from there again whenever something changes. The page's own state is `partner_`, the player in
 * the header, and `lastPartner_`, the row to come back to in each section.
 */
#include "app/modules/Chat/ChatUI/PrivateChatView.h"

#include <ranges>

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/MessageChannel.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

using namespace ChatWidgets;
using namespace EventType;
using namespace MapDefines::EntityUtil;
using Cache::firendSystemCache;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using Partner = PrivateChatView::Partner;
using Partners = std::vector<Partner>;

namespace {

constexpr double HEAD_HEIGHT = 56, HEADER_HEIGHT = 60, GAP = 4;
// Upper limit of message rows on the page, kept both when a conversation is loaded and when single
// lines arrive.
constexpr std::size_t SHOWN_LINES = 50;

/// The newest conversation comes first. A friend is listed only once there are lines.
Partners recentPartners() {
  Partners partners;
  for (const auto& conversation : std::views::reverse(firendSystemCache().getChatWithData())) {
    // A stranger needs no lines to be listed. Otherwise a talk just begun with him would have no
    // row, as he is not among the friends either.
    const bool isFriend = firendSystemCache().getFriendInfoById(conversation.actorId) != nullptr;
    if (conversation.isListed && (!conversation.content_list.empty() || !isFriend))
      partners.push_back({firendSystemCache().partnerOf(conversation), true, conversation.isRead});
  }
  return partners;
}

// These rows keep the defaults of `Partner`: no conversation, and read. So a friend's row shows no
// unread mark, and the search for news in `onSectionOpened` finds nothing here.
Partners friendPartners() {
  Partners partners;
  for (const auto& card : firendSystemCache().getFriendList()) partners.push_back({card});
  // The stable sort puts the higher `online` value first and keeps the cache's order among equals.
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
    isConversation_ = partner.isConversation;
    unread_->setVisible(!partner.isRead);
  }

 private:
  // Exactly one of the two flags is set, depending on the section the row was made for.
  void showMenu(const ChatUtil::MiniPlayer& player) override {
    ChatUtil::showPlayerMenu(*this, player,
                             {.isInPrivateChatList = isConversation_, .isInFriendList = !isConversation_});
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
    // The label starts at x = 38 and 8 are kept free at the right, so the text gets SIDE_WIDTH -
    // 46.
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
  channel_ = std::make_shared<MessageChannel>(MessageChannel::Params{
      .channelType = ChatType::EChatTypePrivate, .viewType = ChatConfig::privateChatView});
  accordion_ = PVUI::newAccordion({.y = HEIGHT,
                                   .width = SIDE_WIDTH,
                                   .height = HEIGHT,
                                   .gap = GAP,
                                   .onChange = [this](const PVUI::AccordionChange& change) {
                                     // Folding a section needs no work. Opening one refreshes its
                                     // list and selects a row, which in turn chooses the partner.
                                     if (!change.isFolded)
                                       onSectionOpened(static_cast<Section>(change.position));
                                   }});
  addChild(accordion_);
  // The order must match the values of `Section`, RECENT = 1 and FRIENDS = 2, because these serve
  // directly as positions in the accordion.
  addSection(RECENT);
  addSection(FRIENDS);
  headOf(RECENT).showCounts({});
  headOf(FRIENDS).showCounts(friendPartners());
  // The dot hangs on the head and not on the list, so it can be seen while the section is folded.
  headOf(RECENT).addChild(privateDot_ = newNewsDot({SIDE_WIDTH - 14, HEAD_HEIGHT - 14}));
  privateDot_->setVisible(false);
  addHeader();
  addMessageList(HEIGHT - HEADER_HEIGHT);

  // This takes the page's own row selections as well as requests from elsewhere to talk to a
  // player.
  OnStage::listen(*this, CAHT_TARGET_CHANGE,
                  [this](const CahtTargetChange& params) { chatTargetChange(params.miniPlayer); });
  OnStage::listen(*this, FIREND_CHAT_LINE, [this](const FirendChatLine& event) { onLines(event); });
  OnStage::listen(*this, PRIVATE_CHANNEL_CHANGE,
                  [this](const PrivateChannelChange& params) { removeConversation(params.actorId); });
  OnStage::listen(*this, PUBLIC_VIEW_UPDATE, [this](const PublicViewUpdate& update) {
    if (update.viewPath == UIMap::FIREND_LIST) updateFriends(update.values);
  });
  on(Enter, [this] { returnToPartner(); });
}

void PrivateChatView::addSection(Section section) {
  // The id is stored before the event goes out, because the handler rebuilds the lists while the
  // event is being dispatched.
  const auto onSelected = [this, section](const PVUI::TileSelection<Partner>& change) {
    const Partner& partner = *change.selected.value;
    lastPartner_[section] = partner.id();
    dispatchEvent(CAHT_TARGET_CHANGE, {partner.miniPlayer});
  };
  // Both heads stay visible with one section open, so the list gives up two heads and two gaps: 2
  // * (56 + 4) = 120.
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
                                             .style = {.size = 22}}));
  partnerText_->setName("partner");
  addChild(relation_ = PVUI::newLabel({.y = middle,
                                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                       .style = {.size = 22, .color = PVUI::getColorType("qua_blue")}}));
  // The click reads `partner_` without a check. This holds because the button is visible only
  // while there is a partner: it starts hidden, `updateChatTarget` may show it, and
  // `forgetPartner` hides it again.
  makeFriends_ =
      PVUI::newButton({.x = WIDTH - 82,
                       .y = middle,
                       .width = 140,
                       .height = 46,
                       .text = getString(118571),  // make friends
                       .onClick = [this] { dispatchEvent(FRIEND_APPLY_FRIEND, {partner_->name}); }});
  makeFriends_->setVisible(false);
  addChild(makeFriends_);
}

// The two lists

PrivateChatView::Head& PrivateChatView::headOf(Section section) const {
  return static_cast<Head&>(*accordion_->getHead(section));
}

// Searches the rows the list holds now, not the cache. After a change in the cache the list must
// be updated first, or the position is that of the old rows.
int PrivateChatView::positionIn(Section section, std::int64_t partnerId) const {
  const Partners& rows = listOf(section).getDataProvider()->getData();
  const auto found = std::ranges::find(rows, partnerId, &Partner::id);
  return found == rows.end() ? 0 : static_cast<int>(found - rows.begin()) + 1;
}

// For a folded section the accordion's `onChange` leads to `onSectionOpened`. One that is open
// already is handled by a direct call, so that a row is selected in either case.
void PrivateChatView::open(Section section) {
  if (isOpen(section))
    onSectionOpened(section);
  else
    accordion_->setSelectedIndex(section);
}

void PrivateChatView::onSectionOpened(Section section) {
  // Must come before the searches below, which go by the rows in the list.
  updateList(section);
  if (section == RECENT) privateDot_->setVisible(false);
  // An entry not yet written reads as 0, which means that nobody was selected here so far. Then
  // the first unread conversation is taken.
  std::int64_t wanted = lastPartner_[section];
  if (wanted == 0) {
    const Partners& rows = listOf(section).getDataProvider()->getData();
    const auto unread = std::ranges::find(rows, false, &Partner::isRead);
    if (unread != rows.end()) wanted = unread->id();
  }
  // If the wanted player has no row, `positionIn` gives 0 and the first row is taken. The
  // selection is forced because `updateList` may already have marked this very row, and the
  // partner must be chosen all the same.
  listOf(section).setSelected(std::max(1, positionIn(section, wanted)), /*force=*/true);
}

void PrivateChatView::updateList(Section section) {
  showPartners(section, section == RECENT ? recentPartners() : friendPartners());
}

void PrivateChatView::showPartners(Section section, const Partners& partners) {
  headOf(section).showCounts(partners);
  listOf(section).setDataProvider(partners);
  // Marks the row of the player in the header. If he is not in this section the position is 0, so
  // the same player can be marked in both lists, in one or in none.
  listOf(section).getDataProvider()->setSelected(positionIn(section, partnerId()));
}

void PrivateChatView::removeConversation(std::int64_t partnerId) {
  firendSystemCache().unlistConversation(partnerId);
  // The emptied list is what tells that no conversation is left, so it has to be rebuilt before
  // the count. If others remain and the section is open, the last one selected is chosen again, or
  // the first row if that was the one removed.
  updateList(RECENT);
  if (listOf(RECENT).getTileNum() == 0) forgetPartner();
  if (isOpen(RECENT)) onSectionOpened(RECENT);
}

void PrivateChatView::showNotifyFlag(const ShowNotificationFlag& params) {
  // While the section is open its rows carry their own marks, and opening it clears the dot.
  if (!isOpen(RECENT)) privateDot_->setVisible(params.isShow);
}

// The partner

void PrivateChatView::returnToPartner() {
  // The first entry goes by the player given to the constructor. Later ones try, in this order,
  // the last recent conversation if it has lines, the friends if nobody is chosen, and else the
  // present partner, whose lines are loaded again.
  if (std::exchange(firstEnter_, false)) return initWithMiniplayer(firstPartner_);
  const auto* last = firendSystemCache().findConversation(lastPartner_[RECENT]);
  if (last && !last->content_list.empty()) return open(RECENT);
  if (!partner_) return open(FRIENDS);
  dispatchEvent(CAHT_TARGET_CHANGE, {*partner_});
}

void PrivateChatView::initWithMiniplayer(const std::optional<MiniPlayer>& miniPlayer) {
  // Has to precede `recentPartners`, so that a stranger is found there. A friend without a
  // conversation is not added, is therefore missing from the recent ones, and is opened among the
  // friends.
  if (miniPlayer) listConversation(*miniPlayer);
  const Partners recent = recentPartners();
  const std::int64_t wanted = miniPlayer ? getActorId(*miniPlayer) : 0;
  const bool isRecent = miniPlayer ? std::ranges::count(recent, wanted, &Partner::id) > 0 : !recent.empty();
  const Section section = isRecent ? RECENT : FRIENDS;
  // `onSectionOpened` picks its row by this entry, so it is written before the section opens.
  if (miniPlayer) lastPartner_[section] = wanted;
  open(section);
}

/// A friend without lines stays out of the cache, which would list an empty conversation.
void PrivateChatView::listConversation(const MiniPlayer& player) {
  if (!firendSystemCache().isFriend(player) || firendSystemCache().findConversation(getActorId(player)))
    firendSystemCache().setOnlyFirendData(player);
}

// The order matters. `partner_` is set before `showLines`, which reads it for the id and the
// cards. `showLines` marks the conversation as read before the lists are rebuilt, so its row loses
// the unread mark. `rememberPartner` searches the rebuilt rows.
void PrivateChatView::chatTargetChange(const MiniPlayer& miniPlayer) {
  listConversation(miniPlayer);
  partner_ = miniPlayer;
  showLines();
  for (const Section section : {RECENT, FRIENDS}) updateList(section);
  rememberPartner();
  updateChatTarget();
}

void PrivateChatView::rememberPartner() {
  // A friend without lines has no recent row, and then the earlier entry stays.
  if (positionIn(RECENT, partnerId()) > 0) lastPartner_[RECENT] = partnerId();
}

// Needs a partner, as it reads `partner_` unchecked.
void PrivateChatView::updateChatTarget() {
  const bool isFriend = firendSystemCache().isFriend(*partner_);
  partnerText_->setText(getString(103374, literal(partner_->name)));  // talking with %s
  relation_->setText(getString(isFriend ? 103376 : 103375));          // friend, stranger
  // The relation follows the text, whose width depends on the name, so the text must be set first.
  // With a text 200 wide it starts at MESSAGES_X + 12 + 200 + 10.
  relation_->setPositionX(partnerText_->getPositionX() + partnerText_->getSize().width + 10);
  makeFriends_->setVisible(!isFriend);
}

void PrivateChatView::updateFriends(const std::any& values) {
  // Any other kind of update leaves both lists as they are.
  if (valuesOf<FirendSystemCache::ListUpdate>(values) != FirendSystemCache::ListUpdate::all) return;
  updateList(FRIENDS);
  // Whoever has just become a friend keeps his row until the recent talks are listed anew.
  Partners recent = listOf(RECENT).getDataProvider()->getData();
  // Only the cards are renewed, such as name and online state. Order and number of the rows stay,
  // and a row without a conversation in the cache keeps its old card.
  for (Partner& one : recent)
    if (const auto* conversation = firendSystemCache().findConversation(one.id()))
      one.miniPlayer = firendSystemCache().partnerOf(*conversation);
  showPartners(RECENT, recent);
  if (partner_) updateChatTarget();
}

void PrivateChatView::forgetPartner() {
  partner_.reset();
  // With 0 the section next falls back to the first unread or the first row. The entry for the
  // friends is kept.
  lastPartner_[RECENT] = 0;
  partnerText_->setText("");
  relation_->setText("");
  makeFriends_->setVisible(false);
  messages_->removeAllItem();
}

// Lines

void PrivateChatView::onLines(const FirendChatLine& event) {
  // A partner id of 0 concerns whichever conversation is on screen. An event without a line asks
  // for all its lines to be loaded again.
  if (partner_ && (event.partnerId == partnerId() || event.partnerId == 0)) {
    // The line is on screen at once. Marking it here, before the list is rebuilt below, keeps its
    // row from showing as unread.
    firendSystemCache().setRead(partnerId());
    if (const MessageRow::Ptr row = event.line ? newRow(*event.line) : nullptr) {
      // Makes room first, so the list never grows past SHOWN_LINES this way.
      if (messages_->getItemNum() == SHOWN_LINES) messages_->removeMessage();
      messages_->addMessage(row->fromSelf, row);
    }
    if (!event.line) showLines();
    updateChatTarget();
  }
  // Also runs for lines of other conversations, whose rows may be new, move up or turn unread.
  // After the first line with a friend he has a recent row, and `rememberPartner` can then store
  // him.
  updateList(RECENT);
  rememberPartner();
}

void PrivateChatView::showLines() {
  firendSystemCache().setRead(partnerId());
  messages_->removeAllItem();
  const auto* conversation = firendSystemCache().findConversation(partnerId());
  if (!conversation) return;
  const auto& lines = conversation->content_list;
  // Starts at the newest 50: of 120 lines it shows 70 to 119, of 8 lines all, from 0. Without the
  // minimum the unsigned difference 8 - 50 would wrap to a huge index and nothing would be shown.
  for (std::size_t i = lines.size() - std::min(lines.size(), SHOWN_LINES); i < lines.size(); ++i) {
    const MessageRow::Ptr row = newRow(lines[i]);
    if (!row) continue;
    row->isReaded = true;
    // Old lines are not news, so they are added as read and left out of the count.
    messages_->addMessage(row->fromSelf, row, /*ignoreCount=*/true);
  }
  messages_->resetUnreadMsg();
  messages_->jumpToBottom();
}

// Any line that is not the player's own gets the card of `partner_`. So it may be called only for
// lines of the present conversation. The result can be null, and the callers skip such a line.
MessageRow::Ptr PrivateChatView::newRow(const Protos::CommChatContent& said) const {
  const bool isOwn = said.actorId == Cache::playerCache().getActorId();
  const auto line = std::make_shared<ChatLine>(ChatLine::from(
      said,
      isOwn ? MapDefines::EntityUtil::toSPublicMiniPlayer(Cache::playerCache().getEntityInfo()) : *partner_));
  line->hadRead = firendSystemCache().isHeard(line->talk);
  return channel_->parseChatPrivate(line);
}
