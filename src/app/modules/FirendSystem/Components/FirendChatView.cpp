/*
 * Shows private talks and sends lines to the chosen partner. partnerId_ links both sides:
 * updateView() checks it, marks that talk as read, refills the partners and leaves the bubbles to
 * showLines(). A tap on a partner changes the id and takes the same path. Typed text and emotes
 * meet in send(), which puts the own line into the cache and then dispatches the request.
 */
#include "app/modules/FirendSystem/Components/FirendChatView.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamebase/pvui/public/UIUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatUtils/MessageParser.h"
#include "app/modules/Chat/ChatUtils/VoiceUtil.h"
#include "app/modules/FirendSystem/Components/FirendWidgets.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/widgets/TextField.h"

using namespace EventType;
using Cache::firendSystemCache;
using Cache::playerCache;
using EventDispatcher::dispatchEvent;

/// Whoever is writing can be tapped all the same.
static bool isSameEntry(const FirendSystemCache::Conversation& a, const FirendSystemCache::Conversation& b) {
  // Name, lines and read mark are left out, so a new line does not turn the entry into another
  // one.
  return a.actorId == b.actorId;
}

namespace {

constexpr double GAP = 10, FONT_SIZE = 24;

/// The text as it was typed, or an emote. Dice are shown beside a number that the server has thrown.
pv::Node::Ptr newContent(const FirendSystemCache::Line& line, double maxWidth) {
  // An emote without a picture falls through and is shown as text.
  if (const auto emote = EmoteContent::parse(line.content))
    if (const auto picture = UIUtil::CreateBiaoQing(*emote)) return picture;
  // Rounded up to whole seconds: 1200 ms gives 2199 / 1000 = 2, while exactly 1000 ms stays 1.
  const int seconds = (VoiceUtil::recordingOf(line.content).milliseconds + 999) / 1000;
  const PVUI::LabelParams params{.text = line.isVoice ? Lang::ClientTexts("friend_chat_voice", seconds)
                                                      : MessageParser::wordsOf(ChatLine::from(line, {})),
                                 .style = {.font = ResDefine::MINI_CHUHEI_TTF, .size = FONT_SIZE}};
  // Made without a width first, to learn how long the text is on one line. It is built again with
  // a width further down if that is too long.
  const auto text = PVUI::newLabel(params);
  // This branch returns before the check of the width, so a dice line is never wrapped.
  if (ChatType(line.flags).has(ChatType::EChatTypeGuildRoll)) {
    const auto dice = PVUI::newSprite({.src = ResManager::getRes(ResType::CHAT, "dice1")});
    const pv::Size icon = dice->getContentSize(), words = text->getContentSize();
    // With a picture 30 wide and words 50 wide, the node is 84 wide and the words are placed at
    // 34. The height is that of the words, and the dice is centred on it.
    const auto both = PVUI::newNode({.width = icon.width + 4 + words.width, .height = words.height});
    dice->setPosition(icon.width / 2, words.height / 2);
    text->setPositionX(icon.width + 4);
    both->addChild(dice);
    both->addChild(text);
    return both;
  }
  if (text->getContentSize().width <= maxWidth) return text;
  PVUI::LabelParams wrapped = params;
  wrapped.width = maxWidth;
  return PVUI::newLabel(wrapped);
}

/// A bubble is wider than its content by the width of its picture, and as high as the picture unless the text
/// needs more lines.
pv::Node::Ptr newBubble(const FirendSystemCache::Line& line, bool isOwn, double areaWidth) {
  const char* picture = isOwn ? ResDefine::MECHATWITHFRIEND : ResDefine::FRIENDCHATWITHME;
  const pv::Size own = PVUI::newSprite({.src = picture})->getContentSize();
  // Leaves room for the picture's width and a gap on both sides. In an area of 500 with a picture
  // of 60, text wraps at 420, its bubble is at most 480 wide and the holder 490.
  const auto content = newContent(line, areaWidth - own.width - 2 * GAP);
  const pv::Size inside = content->getContentSize();
  // With a picture 54 high, content of 30 keeps the bubble at 54, while content of 60 raises it to
  // 84.
  const pv::Size size{inside.width + own.width, std::max(own.height, inside.height + 24)};
  const auto holder = PVUI::newNode({.width = size.width + GAP, .height = size.height + GAP});
  // The holder is wider than the bubble by one gap. An own bubble starts at 0 and leaves the gap
  // on its right; a partner's is moved by the gap and leaves it on its left.
  const double middle = size.width / 2 + (isOwn ? 0 : GAP);
  holder->addChild(PVUI::newScale9Sprite(
      {.x = middle,
       .y = size.height / 2,
       .width = size.width,
       .height = size.height,
       .style = {.src = picture,
                 .scale9Rect = isOwn ? pv::Insets{10, 54, 40, 4} : pv::Insets{24, 40, 20, 24}}}));
  content->setAnchorPoint(PVUI::POINT_CENTER);
  // Moved 4 away from the side of the gap, so the content is not quite in the middle of the
  // bubble.
  content->setPosition(middle + (isOwn ? -4 : 4), size.height / 2);
  holder->addChild(content);
  return holder;
}

}  // namespace

FirendChatView::FirendChatView() : Screen(ResDefine::FIRENDCHATVIEW_LAYOUT_PATH) {}

void FirendChatView::setUp(const std::any& values) {
  partnerId_ = valuesOf<std::int64_t>(values);
  partners_ = PVUI::newTileList<Conversation>(
      {.height = ui.get("ScrollView_2")->getContentSize().height,
       .colCount = 1,
       .itemTemplate = PVUI::rowsFrom<Conversation>(
           ResDefine::FIRENDCHATITEM_LAYOUT_PATH,
           [this](const Layout& row, const Conversation& conversation) { fillPartner(row, conversation); })});
  ui.setChild("ScrollView_2", partners_);
  const pv::Size area = ui.get("ScrollView_1")->getContentSize();
  lines_ =
      PVUI::newAdaptList({.y = area.height, .width = area.width, .height = area.height, .autoHide = true});
  ui.setChild("ScrollView_1", lines_);

  ui.onTap("closeBtn", [this] { closeView(); });
  ui.onTap("Panel_1", [this] { sendTyped(); });
  const auto field = ui.get<pv::TextField>("TextField_2");
  field->setReturnType(pv::TextField::ReturnType::Send);
  field->onReturn([this] { sendTyped(); });
  ui.onTap("firendBtn", [this] {
    openDimmedView(UIMap::ADDFIREND_VIEW);
    closeView();
  });
  ui.get("emotes")->addChild(UIUtil::newEmoteGrid(ui.get("emotes")->getContentSize(), [this](int number) {
    ui.setVisible("emotes", false);
    send(EmoteContent::of(number));
  }));
  ui.setVisible("emotes", false);
  ui.onTap("btn_chat_img", [this] { ui.setVisible("emotes", !ui.get("emotes")->isVisible()); });
  // Comes last, because it fills the two lists created above.
  updateView({});
}

void FirendChatView::updateView(const std::any&) {
  // A partner without a conversation, for instance after its deletion, becomes none, so that no
  // row is highlighted and the hint appears instead of lines.
  if (!firendSystemCache().findConversation(partnerId_)) partnerId_ = 0;
  // Marked before the partners are handed over, so that the row of the open talk is filled without
  // its unread sign.
  firendSystemCache().setRead(partnerId_);
  partners_->setDataProvider(firendSystemCache().getChatWithData());
  showLines();
}

void FirendChatView::fillPartner(const Layout& row, const Conversation& conversation) {
  row.setPicture("heroImg", ResDefine::getPlayerHead(conversation.sex, conversation.icon));
  row.setText("heroName", conversation.name);
  row.setVisible("heroBg", conversation.actorId == partnerId_);
  row.setVisible("unread", !conversation.isRead);
  row.onTap("heroBtn", [this, id = conversation.actorId] {
    // The whole update is needed, not just the lines: it also moves the highlight and clears the
    // unread sign.
    partnerId_ = id;
    updateView({});
  });
  row.onTap("deleteBtn", [id = conversation.actorId] { firendSystemCache().deleteChatInfo(id); });
}

void FirendChatView::showLines() {
  // Sorted before the lines are copied, since the comparison below depends on their order too.
  firendSystemCache().sortLines(partnerId_);
  const Conversation* conversation = firendSystemCache().findConversation(partnerId_);
  ui.setVisible("emptyText", !conversation);
  const bool hasTalks = !firendSystemCache().getChatWithData().empty();
  ui.setText("emptyText", Lang::ClientTexts(hasTalks ? "friend_choose_talk" : "friend_no_talks"));
  // Whoever reads older lines is not thrown to the newest by news from somebody else.
  Shown shown{.partnerId = partnerId_};
  // A copy, so that later changes in the cache can be told from what the list shows.
  if (conversation) shown.lines = conversation->content_list;
  if (shown == shown_) return;
  shown_ = shown;
  lines_->removeAllItem();
  const double width = ui.get("ScrollView_1")->getContentSize().width;
  for (const auto& line : shown.lines) {
    // Lines by anybody other than the player and the partner get no bubble.
    if (line.actorId == playerCache().getActorId())
      lines_->addItemToRight(newBubble(line, true, width));
    else if (line.actorId == partnerId_)
      lines_->addItemToLeft(newBubble(line, false, width));
  }
  lines_->jumpToBottom();
}

void FirendChatView::sendTyped() {
  const std::string text = ui.getText("TextField_2");
  // Checked before the field is cleared, so that text typed with no partner chosen is not lost.
  if (text.empty() || !firendSystemCache().findConversation(partnerId_)) return;
  ui.setText("TextField_2", "");
  send(text);
}

void FirendChatView::send(const std::string& text) {
  // Looked up again, since an emote comes here without the check in sendTyped().
  const Conversation* conversation = firendSystemCache().findConversation(partnerId_);
  if (!conversation) return;
  // Filled before setUsChatData() changes the cache to which the conversation pointer leads.
  const Chatwithfirend request{.actorId = partnerId_,
                               .actorName = conversation->name,
                               .actorServerId = playerCache().getServerId(),
                               .mjsonData = text,
                               .icon = static_cast<int>(conversation->icon),
                               .sex = conversation->sex};
  firendSystemCache().setUsChatData(partnerId_, {.content = text});
  dispatchEvent(CHATWITHFIREND, request);
}
