/*
 * Runs the chat panel at the left edge of the screen, with a column of channel tabs, one message
 * list and one input bar. The parts of an open panel live in open_, which is null while it is
 * closed, whereas channelType_ stays and decides the tab of a later opening that names no channel.
 * onTabChange() is the centre: it sets channelType_, and the show methods then bring buttons,
 * messages, guild parts and input bar in line with it. All the parts must therefore exist before
 * the first tab is selected. The chat module's calls act on the list, the dots and the input bar.
 */
#include "app/modules/Chat/ChatUI/LargeChatView.h"

#include "app/common/Debug.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamebase/pvui/extends/ToggleButton.h"
#include "app/gamedefine/client/FileDataType.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/MessageChannel.h"
#include "app/modules/Guild/GuildCache.h"
#include "engine/scene/Action.h"
#include "engine/scene/Touch.h"

using namespace ChatWidgets;
using namespace EventType;
using Cache::chatCache;
using ChatConfig::ChannelInfo;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using pv::Node;

namespace {

constexpr double WIDTH = 462;
constexpr double MESSAGES_X = 98, MESSAGES_Y = 80, HEADER_HEIGHT = 59;
// The bar stands at x = 16, so a face covers 16 to 94 and ends just before the messages at 98,
// while the full tab reaches to 121.
constexpr double TAB_WIDTH = 105, TAB_GAP = 3;
constexpr pv::Size TAB_FACE{78, 64};  // the rest of a tab's width lies over the messages
constexpr double BUTTONS_X = 55, TRUMPET_SIZE = 64;
constexpr pv::Size SWIPE_AREA{350, 490};
constexpr int ABOVE_MESSAGES = 10;

// The holder has the full item size that addTabBar() gives the bar, while the face inside keeps
// its smaller width.
Node::Ptr newTabFace(const Node::Ptr& face) {
  const auto holder = PVUI::newNode({.width = TAB_WIDTH, .height = TAB_FACE.height});
  holder->addChild(face);
  return holder;
}

Node::Ptr newTrumpetFace(const char* background, const char* icon) {
  const auto face = PVUI::newNode({.width = TRUMPET_SIZE, .height = TRUMPET_SIZE});
  // The background comes first in the list, so the icon is drawn over it.
  for (const char* name : {background, icon})
    face->addChild(PVUI::newSprite({.x = TRUMPET_SIZE / 2, .y = TRUMPET_SIZE / 2, .src = chatPicture(name)}));
  return face;
}

/// A swipe to the left leads to the guild page of the integration window.
Node::Ptr newSwipeArea(double top) {
  const auto area = PVUI::newNode({.x = MESSAGES_X,
                                   .y = top - SWIPE_AREA.height,
                                   .width = SWIPE_AREA.width,
                                   .height = SWIPE_AREA.height});
  const auto listener = std::make_shared<pv::TouchListener>();
  // Touches are passed on, so the message list below the area can still be scrolled.
  listener->swallow = false;
  // Both handlers hold a plain reference, since the area owns the listener. A shared pointer here
  // would form a cycle and keep the area alive for good.
  listener->began = [&node = *area](pv::Touch& touch) { return node.hitTest(touch.point); };
  listener->ended = [&node = *area](pv::Touch& touch) {
    const pv::Point way = touch.point - touch.start;
    // The touch has to end inside the area, more than 80 to the left and at most 35 up or down
    // from its start. Going 90 left and 20 up counts; 60 left is too short, and 90 left with 40 up
    // is too steep.
    if (!node.hitTest(touch.point) || way.x >= -80 || std::abs(way.y) > 35) return;
    if (Cache::guildCache().hasGuild())
      dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::unionChatView});
    else
      MsgManager::showRollTipsMsg(getString(103358));  // not in a guild
  };
  area->setTouchListener(listener);
  return area;
}

}  // namespace

// Opening and closing

std::vector<ChannelInfo> LargeChatView::listTabs() const {
  std::vector<ChannelInfo> tabs = {ChatConfig::Comprehensive, ChatConfig::World};
  tabs.insert(tabs.end(), moreTabs_.begin(), moreTabs_.end());
  // The scenes are checked only here, at the opening. A player who leaves the scene later keeps
  // the tab, and showInputBarOrNote() then replaces the input bar with a note.
  if (ChatUtil::isInActivityScene()) tabs.push_back(ChatConfig::Activity);
  if (ChatUtil::isInCrossScene()) tabs.push_back(ChatConfig::CrossServer);
  return tabs;
}

void LargeChatView::openChatView(const Opening& params) {
  if (open_) return;
  open_ = std::make_unique<Open>();
  open_->tabs = listTabs();
  // tabBarIndex identifies a channel and is not its place in the bar. The place is the offset in
  // open_->tabs plus 1, so the third entry becomes tab 3, and a channel that is not listed falls
  // back to tab 1.
  const int wanted = ChatConfig::getTabBarIndexByType(params.exInfo.channelType.value_or(channelType_));
  const auto tab = std::ranges::find(open_->tabs, wanted, &ChannelInfo::tabBarIndex);

  addPanel();
  addAutoPlayBox();
  addTabBar();
  addCloseHandle();
  addInputBar();
  // Selecting a tab leads to onTabChange(), which uses the auto-play box, the list and the input
  // bar, so it must follow all the add methods.
  open_->tabBar->setSelectedIndex(tab == open_->tabs.end() ? 1 : tab - open_->tabs.begin() + 1);
  // The dice are thrown last, when a channel has already been selected for them.
  if (params.exInfo.sendDiceMsg) dispatchEvent(CHAT_THROW_DICE, {});
}

void LargeChatView::cleanup() {
  if (!open_) return print("窗口还没创建");
  // Taking open_ away first makes calls that arrive during the teardown see a closed panel. The
  // parts themselves live until the method returns.
  const std::unique_ptr<Open> closing = std::move(open_);
  closing->inputBar->cleanup();
  closing->adaptList->removeAllItem();
  closing->window->removeFromParent();
}

void LargeChatView::addPanel() {
  // The panel is 6 higher than the screen and starts at -3, so its left, lower and upper edges lie
  // just outside. On a screen 720 high it reaches from -3 to 723. It swallows touches to keep them
  // from what lies behind it.
  const double height = pv::winSize().height + 6;
  const auto window = PVUI::newWidget({.x = -3,
                                       .y = -3,
                                       .width = WIDTH,
                                       .height = height,
                                       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                       .touchEnabled = true,
                                       .swallowTouches = true});
  window->setName("large_chat");
  window->addChild(newPlate("background", {0, 0, WIDTH, height}, 20));
  window->addChild(PVUI::newBorderFrame(
      {{.x = MESSAGES_X - 3,
        .y = MESSAGES_Y - 4,
        .h = height - MESSAGES_Y - 10,
        .type = BorderFrame::VerticalLine},
       {.x = 8, .y = MESSAGES_Y - 6, .w = WIDTH - 16, .type = BorderFrame::HorizontalLine},
       {.x = MESSAGES_X,
        .y = height - HEADER_HEIGHT,
        .w = WIDTH - MESSAGES_X - 8,
        .type = BorderFrame::HorizontalLine}}));
  window->addChild(PVUI::newFerry({(MESSAGES_X + WIDTH) / 2, MESSAGES_Y + 4}, 0.54));
  // The list ends at 98 + 351 = 449, which is 13 before the panel's right edge, and its top meets
  // the line below the header.
  open_->adaptList = ChatAdaptList::create({.x = MESSAGES_X,
                                            .y = MESSAGES_Y,
                                            .width = WIDTH - 111,
                                            .height = height - MESSAGES_Y - HEADER_HEIGHT});
  window->addChild(open_->adaptList);
  // From here on open_->window is set, which the other add methods need as their parent.
  LayerManager::add2WindowLayer(open_->window = window);
}

void LargeChatView::addAutoPlayBox() {
  const auto box = PVUI::newCheckBox(
      {.x = 184,
       .y = height() - 20,
       .anchorPoint = PVUI::POINT_LEFT_TOP,
       .style = {.skin = {.bgNormal = ResManager::getUIRes(UIType::CHECK_BOX, "bg_normal_1"),
                          .cross = ResManager::getUIRes(UIType::CHECK_BOX, "cross_1")},
                 .label = {.normal = {.size = 20, .color = PVUI::getColorType("text_normal2")}}},
       .onChange = [this](pv::CheckBox&, bool isOn) { onAutoPlayChange(isOn); }});
  box->setName("auto_play");
  box->setScale(0.8);
  open_->window->addChild(open_->autoPlayVoice = box);
}

void LargeChatView::addTabBar() {
  PVUI::TabBarParams bar{.x = 16,
                         .y = pv::winSize().height - 13,
                         .anchorPoint = PVUI::POINT_LEFT_TOP,
                         .direction = PVUI::TABBAR_DIRECTION_VL,
                         .itemWidth = TAB_WIDTH,
                         .itemHeight = TAB_FACE.height,
                         .itemGap = TAB_GAP,
                         .ignoreAutoSelect = true,
                         .onChange = [this](PVUI::TabBar&, int index, auto&&...) { onTabChange(index); }};
  for (const ChannelInfo& tab : open_->tabs) {
    const auto faces =
        ChatUtil::largeChatViewTabBars({.name = getString(tab.narrowName), .scale9Size = TAB_FACE});
    // Each tab adds one data entry and one pair of faces, so that a place in the bar matches the
    // same place in open_->tabs.
    bar.dataProvider.emplace_back("");
    bar.barNode.push_back(
        {.normalNode = newTabFace(faces.normalNode), .selectedNode = newTabFace(faces.selectedNode)});
  }
  open_->tabBar = PVUI::newTabBar(bar);
  open_->tabBar->setName("chat_tabs");
  open_->window->addChild(open_->tabBar, ABOVE_MESSAGES);
}

void LargeChatView::addCloseHandle() {
  // The handle is a child of the window, so it holds a reference; a shared pointer would keep the
  // two alive through each other.
  const auto handle = newIconButton("chat_close_panel", [&window = *open_->window] {
    using namespace pv::Act;
    // Further taps during the slide are ignored, otherwise the closing event would be sent once
    // per tap.
    if (window.runningActions() > 0) return;
    // The panel moves 482 to the left, 20 more than its width, so that it is fully off the screen.
    // The closing event waits for the end of the slide.
    window.runAction(sequence({ease(moveBy(0.6, {-WIDTH - 20, 0}), pv::Ease::expoOut), call([] {
                                 dispatchEvent(CLOSE_CHAT_VIEW, {.viewType = ChatConfig::largeChatView});
                               })}));
  });
  const pv::Size size = handle->getContentSize();
  handle->addChild(PVUI::newSprite(
      {.x = size.width / 2, .y = size.height / 2, .src = chatPicture("chat_close_panel_flag")}));
  handle->setPosition(WIDTH + 6, height() / 2);
  open_->window->addChild(handle);
}

void LargeChatView::addInputBar() {
  open_->inputBar = InputBar::createInputBar({.x = 26,
                                              .y = 13,
                                              .width = 428,
                                              .margin = 13,
                                              .emotionCallback =
                                                  [this] {
                                                    open_->inputPanel.toggle(*open_->inputBar, {5, 75});
                                                  },
                                              .inputBoxWidth = 168,
                                              .inputBoxHeight = 40});
  open_->window->addChild(open_->inputBar);
}

// Changing the tab

void LargeChatView::onTabChange(int index) {
  const ChannelInfo& tab = open_->tab = open_->tabs.at(static_cast<std::size_t>(index - 1));
  // The comprehensive tab works as the world channel, so both share the messages, the buttons and
  // the target of the input. Only open_->tab still tells them apart, which matters for the
  // auto-play setting.
  channelType_ = tab.channelType == ChatConfig::Comprehensive.channelType ? ChatConfig::World.channelType
                                                                          : tab.channelType;

  // A tab without a key has no auto-play setting, and its box is hidden.
  const bool hasAutoPlay = ChatCache::getAutoPlayKey(tab.tabBarIndex) != nullptr;
  open_->autoPlayVoice->setVisible(hasAutoPlay);
  if (hasAutoPlay) {
    open_->autoPlayVoice->setText(getString(103377, getString(tab.narrowName)));  // play the voices of %s
    open_->autoPlayVoice->setSelected(chatCache().isAutoPlayVoice(tab.tabBarIndex));
  }
  // Clears the draft, so that text typed for one channel is not sent to the next.
  open_->inputBar->resetInputBox();
  showExtraButtons();
  showChannel();
  showGuildParts();
  showInputBarOrNote();
}

void LargeChatView::onAutoPlayChange(bool isOn) const {
  const int index = open_->tab.tabBarIndex;
  const char* key = ChatCache::getAutoPlayKey(index);
  // onTabChange() sets the box from the cache, so a change reported for that equals the stored
  // value and writes nothing. Only a real switch by the player gets further.
  if (!key || isOn == chatCache().isAutoPlayVoice(index)) return;
  chatCache().setAutoPlayVoice(index, isOn);
  // The cache answers for the running game, and the file keeps the choice under the tab's key.
  FileCacheManager::setIntForKey(key, isOn ? 1 : 0);
}

void LargeChatView::showExtraButtons() {
  // All the buttons hang on one holder, so removing it clears the previous tab's set in one go.
  // The new holder also gives them their common x, which is why add() sets only y.
  pv::removeNode(open_->leftButtons);
  open_->window->addChild(open_->leftButtons = PVUI::newNode({.x = BUTTONS_X}));
  const auto add = [this](const Node::Ptr& node, double y) {
    node->setPositionY(y);
    open_->leftButtons->addChild(node);
  };
  if (channelType_ == ChatConfig::World.channelType) {
    // The button's own skins are blank, so that just the two trumpet faces are seen.
    const PVUI::BaseButtonStyle bare{.normal = {.skin = {.src = ResDefine::UNPACK_NULL_EMPTY}},
                                     .pressed = {.skin = {.src = ResDefine::UNPACK_NULL_EMPTY}}};
    const auto trumpet = PVUI::newToggleButton(
        {.width = TRUMPET_SIZE,
         .height = TRUMPET_SIZE,
         .isToggle = false,
         .style = {.toggle = bare, .distoggle = bare},
         .toggleNode = newTrumpetFace("input_voice_bg_tapped", "trumpt_selected"),
         .distoggleNode = newTrumpetFace("input_voice_bg_normal", "trumpt_normal"),
         .onClick = [this](PVUI::ToggleButton&, bool isOn, auto&&...) { setTrumpet(isOn); }});
    trumpet->setName("trumpet_switch");
    add(trumpet, 193);
    add(PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER,
                        .text = getString(103383),  // trumpet
                        .style = {.size = 20, .color = PVUI::getColorType("text_normal2")}}),
        150);
  } else if (channelType_ == ChatConfig::Union.channelType) {
    add(newPositionButton(), 195);
    add(newDiceButton(), 123);
  }
  // Runs for every tab, so a trumpet that was switched on does not stay on after a change of
  // channel. It also sets the normal hint in the input box.
  setTrumpet(false);
}

void LargeChatView::setTrumpet(bool isOn) {
  InputBar& bar = *open_->inputBar;
  bar.setPlaceHolder(getString(isOn ? 103371 : 103313));  // the line costs a trumpet; tap to type
  bar.setPlaceHoldeColor(PVUI::getColorType(isOn ? "chat_copy" : "text_normal4"));
  // Only the message type changes; the channel of the input bar stays as showChannel() set it. Off
  // means a default type, with nothing special about the message.
  bar.setMessageType(isOn ? ChatType(ChatType::EChatTypeTrumpet) : ChatType());
}

void LargeChatView::showChannel() {
  const ChatType type = channelType_;
  // These are the two channels for which showNotifyFlag() makes dots. Looking at one takes its
  // messages out of the queue of news.
  if (type == ChatConfig::Union.channelType || type == ChatConfig::CrossServer.channelType)
    chatCache().removeMsgFromNofifyQueue(type);
  open_->inputBar->setChannelType(type);
  // The previous channel is cleared and the list emptied before the next channel receives the same
  // list, or rows of both would end up together.
  if (open_->channel) open_->channel->clearScheduleAndCCObj();
  open_->adaptList->removeAllItem();
  open_->channel = ChatUtil::getChannelByType(type);
  // Without a channel the list stays empty, and switchChannel() below does nothing.
  if (!open_->channel) return;
  open_->channel->setViewType(ChatConfig::largeChatView);
  open_->channel->switchChannel(open_->adaptList);
}

void LargeChatView::showGuildParts() {
  const bool isGuild = channelType_ == ChatConfig::Union.channelType;
  // The swipe area is made on the first visit to the guild tab and afterwards only shown or
  // hidden. The tip is tied to its creation, so it appears at most once per opening.
  if (isGuild && !open_->slideToOpenWin) {
    open_->window->addChild(open_->slideToOpenWin = newSwipeArea(height() - 55));
    if (AlertManager::shouldTodayAlert(FileDataType::GUILD_TIPS)) showGuildTips();
  }
  if (open_->slideToOpenWin) open_->slideToOpenWin->setVisible(isGuild);
  // Leaving the guild tab ends the tip before its time is up.
  if (!isGuild) removeGuildTips();
}

void LargeChatView::showGuildTips() {
  using namespace pv::Act;
  constexpr pv::Size size{350, 35};
  const auto tips =
      newPlate("tips_bg", {MESSAGES_X, height() - HEADER_HEIGHT - size.height, size.width, size.height}, 5);
  // Lets the label fade together with the plate, as the fade runs on the plate alone.
  tips->setCascadeOpacityEnabled(true);
  tips->addChild(PVUI::newLabel({.x = size.width / 2,
                                 .y = size.height / 2,
                                 .anchorPoint = PVUI::POINT_CENTER,
                                 .text = getString(103372),  // swipe left for the guild's page
                                 .style = {.size = 20}}));
  // The tip stays for 8 seconds, fades within 0.1 and is then removed the same way as on a change
  // of tab.
  tips->runAction(sequence({delay(8), fadeOut(0.1), call([this] { removeGuildTips(); })}));
  open_->window->addChild(open_->guildTips = tips);
}

void LargeChatView::removeGuildTips() {
  // This is called for every tab but the guild's, so the check keeps the day from being marked as
  // done when no tip was shown.
  if (!open_->guildTips) return;
  pv::removeNode(open_->guildTips);
  AlertManager::setTodayNoAlert(FileDataType::GUILD_TIPS);
}

void LargeChatView::showInputBarOrNote() {
  const ChatType type = channelType_;
  // There are three outcomes. Copy and event channels show neither bar nor note, a cross-server or
  // activity channel outside its scene shows the note instead of the bar, and all others show the
  // bar.
  const bool isReadOnly = type == ChatType::EChatTypeCopy || type == ChatType::EChatTypeEvent;
  const bool isCross = type == ChatType::EChatTypeCross;
  const bool isOutOfScene =
      (isCross || type == ChatType::EChatTypeActivity) && !ChatUtil::checkSceneValid(type);
  open_->inputBar->setVisible(!isReadOnly && !isOutOfScene);
  // The old note goes before the early return, otherwise it would remain on a tab that shows the
  // input bar.
  pv::removeNode(open_->sendMsgTips);
  if (!isOutOfScene) return;
  open_->sendMsgTips = PVUI::newLabel({.x = WIDTH / 2,
                                       .y = 42,
                                       .anchorPoint = PVUI::POINT_CENTER,
                                       .text = getString(isCross ? 103360 : 103359)});  // only in that scene
  open_->window->addChild(open_->sendMsgTips);
}

// What the chat module forwards

void LargeChatView::addMessage(bool fromSelf, const Node::Ptr& rowNode) {
  if (open_) open_->adaptList->addMessage(fromSelf, rowNode);
}

void LargeChatView::removeMessage() {
  if (open_) open_->adaptList->removeMessage();
}

void LargeChatView::switchChannel() {
  // showChannel() stores the new channel before handing it the list, so a call that comes back
  // from there already adds the new channel's rows.
  if (!open_ || !open_->channel) return;
  open_->adaptList->addRowsOf(*open_->channel);
  // Comes after the rows have been added, so that these do not count as unread.
  open_->adaptList->resetUnreadMsg();
}

void LargeChatView::showNotifyFlag(const ShowNotificationFlag& params) {
  const bool isGuild = params.channelType == ChatConfig::Union.channelType;
  if (!open_ || (!isGuild && params.channelType != ChatConfig::CrossServer.channelType)) return;
  // dot refers to the stored entry, so a node assigned to it is kept for the next call. Showing,
  // hiding and showing again uses one dot, and hiding before there was any news creates none.
  Node::Ptr& dot = open_->redDots[params.channelType.bits];
  if (!dot && params.isShow) {
    const int tabsAbove = isGuild ? 2 : 3;
    dot = newNewsDot(
        {TAB_FACE.width + 10, open_->tabBar->getPositionY() - tabsAbove * (TAB_FACE.height + TAB_GAP) - 8});
    open_->window->addChild(dot, ABOVE_MESSAGES);
  }
  if (dot) dot->setVisible(params.isShow);
}

void LargeChatView::chatInputMessage(const ChatInputMessage& params) {
  if (open_) open_->inputBar->inputMessage(params);
}

void LargeChatView::autoInputMessage(const ChatAutoInputMessage& params) {
  const bool hasMarkup = params.content.find("<MsgObj>") != std::string::npos;
  // Text that contains the MsgObj tag is passed on as special, while plain text such as "hello" is
  // normal. It goes through chatInputMessage(), so it is dropped while the panel is closed.
  chatInputMessage({.kind = hasMarkup ? ChatInputMessage::Kind::special : ChatInputMessage::Kind::normal,
                    .content = params.content});
}
