/*
 * Runs a window of tabs in which each tab has a channel and a page, while one input bar serves
 * them all. Everything that lives as long as the window is held in open_, and a null open_ means
 * closed. The parts are added in a fixed order, since the tab bar takes its data from the layer
 * stack and its selection handler uses the input bar. Tabs count from 1 and the vectors from 0, so
 * tab n belongs to entry n - 1. Calls from the chat module go to the selected page, or do nothing
 * while the window is closed.
 */
#include "app/modules/Chat/ChatUI/IntegrationChatView.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/ChatUI/CrossChatView.h"
#include "app/modules/Chat/ChatUI/PrivateChatView.h"
#include "app/modules/Chat/ChatUI/UnionChatView.h"
#include "app/modules/Guild/GuildController.h"

using namespace ChatWidgets;
using namespace EventType;
using pv::Node;

namespace {

// As wide as a phone, so that nothing is scaled down.
constexpr pv::Point PAGE{14, 92};
constexpr pv::Size TAB{150, 52};
constexpr double TAB_GAP = 6;
// Heights add up from the bottom: the page starts at 92, the tabs 8 above its top, and WINDOW
// leaves 58 above the tabs. The window is thus 92 + 8 + 52 + 58 = 210 higher than a page.
constexpr double TABS_Y = PAGE.y + ChatPage::HEIGHT + 8;
constexpr pv::Size WINDOW{ChatPage::WIDTH + 2 * PAGE.x, TABS_Y + TAB.height + 58};
constexpr int ABOVE_TABS = 100;
constexpr ChatType PRIVATE = ChatType::EChatTypePrivate;

Node::Ptr newTabFace(const char* skin, const Node::Ptr& caption) {
  const auto face = PVUI::newScale9Sprite(
      {.width = TAB.width,
       .height = TAB.height,
       .style = {.src = ResManager::getUIRes(UIType::TAB_BAR, skin), .scale9Rect = {12, 12, 12, 12}}});
  caption->setAnchorPoint(PVUI::POINT_CENTER);
  caption->setPosition(TAB.width / 2, TAB.height / 2);
  // Order 1 keeps the caption in front of the paper plate, which newTabFaces() adds to the normal
  // face afterwards.
  face->addChild(caption, 1);
  return face;
}

PVUI::TabBarParams::Nodes newTabFaces(const ChatConfig::ChannelInfo& channel, const char* namePicture) {
  const auto caption = PVUI::newLabel({.text = langReader::getString(channel.wideName),
                                       .style = {.size = 24, .color = PVUI::htmlColor2Rgb("#5d6a88")}});
  const Node::Ptr normal = newTabFace("tab_sp_normal1", caption);
  normal->addChild(newPlate("tab_paper", {5, 6, TAB.width - 10, TAB.height - 11}));
  return {.normalNode = normal,
          .selectedNode = newTabFace("tab_sp_sel1", PVUI::newSprite({.src = chatPicture(namePicture)}))};
}

}  // namespace

// Opening and closing

void IntegrationChatView::openChatView(const Opening& params) {
  // A second opening is ignored as a whole, including its channel and its partner.
  if (open_) return;
  open_ = std::make_unique<Open>();
  addWindow();
  addPages(params.exInfo.miniPlayer);
  addInputBar();
  addTabBar();
  // A channel without a tab gives 0, which max() turns into 1, the private tab that addPages()
  // always adds first. This runs last because the selection handler needs the input bar and the
  // layer stack.
  open_->tabBar->setSelectedIndex(std::max(1, tabOf(params.selected.value_or(PRIVATE))));
}

void IntegrationChatView::cleanup() {
  if (!open_) return;
  // open_ becomes null before anything is taken down, so a call that comes in meanwhile finds the
  // window closed. The local pointer keeps the parts alive until the end of the method.
  const std::unique_ptr<Open> closing = std::move(open_);
  closing->inputBar->cleanup();
  closing->window->removeFromParent();
}

void IntegrationChatView::addWindow() {
  const auto close = [] {
    EventDispatcher::dispatchEvent(CLOSE_CHAT_VIEW, {.viewType = ChatConfig::privateChatView});
  };
  const auto window =
      PVUI::newWindow({.y = pv::winSize().height / 2 - 18,  // below the level and the small map
                       .width = WINDOW.width,
                       .height = WINDOW.height,
                       .title = langReader::getString(103312),  // chat
                       .style = {.titleIcon = ResManager::getRes(ResType::PLAYER, "player_head")},
                       .onClose = close});
  window->setName("chat_window");
  // The plate reaches from 12 to 12 + side and the picture begins at 14 + side, which leaves a gap
  // of 2 between them.
  const double side = ChatPage::SIDE_WIDTH + 4;
  window->addChild(newPlate("chat_bg", {PAGE.x - 2, PAGE.y - 2, side, ChatPage::HEIGHT + 4}));
  window->addChild(PVUI::newSprite({.x = PAGE.x + side,
                                    .y = PAGE.y - 2,
                                    .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                    .src = chatPicture("chat_scene")}));
  // The other add methods attach their parts to open_->window, so addWindow() has to come first.
  LayerManager::add2WindowLayer(open_->window = window);
}

void IntegrationChatView::addPages(const std::optional<Proto::Public::SPublicMiniPlayer>& partner) {
  using namespace ChatConfig;
  std::vector<PVUI::LayerData> layers;
  // Adds a layer and its channel type in one step, which keeps both lists in the same order. For a
  // player at a wedding without a guild or a cross-server scene they hold private and activity, so
  // activity is tab 2.
  const auto add = [&](const ChannelInfo& channel, const char* key, const char* namePicture,
                       std::function<Node::Ptr()> creator) {
    layers.push_back(
        {.data = newTabFaces(channel, namePicture), .creator = std::move(creator), .layerKey = key});
    open_->channelTypes.push_back(channel.channelType);
  };
  // The key is qualified because this file has a PRIVATE of its own, a ChatType. The partner is
  // captured by copy, as the creator may run after the opening's parameters are gone.
  add(ChatPrivate, ChatConfig::PRIVATE, "private_chat_text",
      [partner] { return pv::make<PrivateChatView>(partner); });
  if (Cache::guildCache().hasGuild())
    add(Union, UNION, "union_chat_text", [] { return pv::make<UnionChatView>(); });
  if (ChatUtil::isInCrossScene())
    add(CrossServer, CROSS, "cross_server_chat_text",
        [] { return pv::make<CrossChatView>(CrossServer.channelType); });
  if (featureQueries<MarryQueries>().isInWedding())
    add(Activity, ACTIVITY, "activity_chat_text",
        [] { return pv::make<CrossChatView>(Activity.channelType); });
  open_->layerStack = PVUI::newLayerStack({.x = PAGE.x, .y = PAGE.y, .layers = std::move(layers)});
  open_->window->addChild(open_->layerStack);
}

void IntegrationChatView::addInputBar() {
  open_->inputBar =
      InputBar::createInputBar({.x = PAGE.x + 4,
                                .y = 24,
                                .margin = 10,
                                .emotionCallback =
                                    [this] {
                                      // open_ is looked up at the time of the tap, not when the
                                      // bar is made.
                                      open_->inputPanel.toggle(*open_->inputBar, {PAGE.x + 5, PAGE.y});
                                    },
                                .inputBoxWidth = 352,
                                .needPosition = true,
                                .needDice = true});
  open_->window->addChild(open_->inputBar);
}

void IntegrationChatView::addTabBar() {
  open_->tabBar =
      PVUI::newTabBar({.x = PAGE.x,
                       .y = TABS_Y,
                       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                       .dataProvider = open_->layerStack->toDataProvider(),
                       .itemWidth = TAB.width,
                       .itemHeight = TAB.height,
                       .itemGap = TAB_GAP,
                       .ignoreAutoSelect = true,
                       .barNode = open_->layerStack->toBarNode(),
                       .onChange = [this](PVUI::TabBar&, int index, auto&&...) { onSelectedChange(index); }});
  open_->tabBar->setName("chat_tabs");
  open_->window->addChild(open_->tabBar);

  for (const ChatType type : open_->channelTypes) {
    // Puts the dot 10 left of the tab's right edge. Tab 1 covers 14 to 164 and gets 14 + 156 - 16
    // = 154; tab 2 covers 170 to 320 and gets 310.
    const auto dot = newNewsDot({PAGE.x + tabOf(type) * (TAB.width + TAB_GAP) - 16, TABS_Y + TAB.height - 8});
    dot->setName(formatText("news_%s", tabOf(type)));
    dot->setVisible(Cache::chatCache().isNotificationMsgExist(type));
    open_->window->addChild(dot, ABOVE_TABS);
    // Pushed in the order of channelTypes, so that showNotifyFlag() can find the dot by its tab
    // number.
    open_->notifyFlags.push_back(dot);
  }
}

// Tabs and pages

void IntegrationChatView::onSelectedChange(int index) {
  // The input bar is switched before the page. getTarget() goes by the layer stack, so it still
  // names the previous tab until the last line has run.
  open_->inputBar->setChannelType(open_->channelTypes.at(static_cast<std::size_t>(index - 1)));
  open_->inputBar->setMessageType({});
  open_->inputBar->resetInputBox();  // a private draft must not end up on a channel
  open_->layerStack->setSelectedIndex(index);
}

// With private, guild and cross-server tabs, the cross-server channel has offset 2 and gives 3,
// while the activity channel is not found and gives 0.
int IntegrationChatView::tabOf(ChatType channelType) const {
  const auto found = std::ranges::find(open_->channelTypes, channelType);
  return found == open_->channelTypes.end() ? 0 : static_cast<int>(found - open_->channelTypes.begin()) + 1;
}

ChatPage* IntegrationChatView::selectedPage() const {
  // The cast relies on addPages() putting nothing but chat pages into the stack.
  return open_ ? static_cast<ChatPage*>(open_->layerStack->getSelectedLayer().get()) : nullptr;
}

// The cast to Page is unchecked, so the caller must name the class that addPages() creates for
// this channel: PrivateChatView for private, CrossChatView for cross-server and activity.
template <class Page>
Page* IntegrationChatView::selectedPageOf(ChatType channelType) const {
  const bool isSelected = open_ && open_->layerStack->getSelectedIndex() == tabOf(channelType);
  return isSelected ? static_cast<Page*>(selectedPage()) : nullptr;
}

ChatTarget IntegrationChatView::getTarget() const {
  // Only a private target carries a partner; for the other tabs the channel is enough. A closed
  // window gives a default target.
  if (const auto* page = selectedPageOf<PrivateChatView>(PRIVATE)) return {PRIVATE, page->getPartner()};
  return open_ ? ChatTarget{open_->channelTypes.at(open_->layerStack->getSelectedIndex() - 1)} : ChatTarget();
}

// What the chat module forwards

void IntegrationChatView::addMessage(bool fromSelf, const Node::Ptr& rowNode) {
  // The row goes to whichever page is selected; the channel it belongs to is not compared here.
  if (ChatPage* page = selectedPage()) page->addMessage(fromSelf, rowNode);
}

void IntegrationChatView::removeMessage() {
  if (ChatPage* page = selectedPage()) page->removeMessage();
}

void IntegrationChatView::switchChannel() {
  if (ChatPage* page = selectedPage()) page->switchChannel();
}

void IntegrationChatView::showNotifyFlag(const ShowNotificationFlag& params) {
  const int tab = open_ ? tabOf(params.channelType) : 0;
  if (tab == 0) return;
  open_->notifyFlags[static_cast<std::size_t>(tab - 1)]->setVisible(params.isShow);
  // The private page is told even while another tab is selected, but only if its layer exists.
  if (const auto page = open_->layerStack->getLayerAtIndex(tab); page && params.channelType == PRIVATE)
    static_cast<PrivateChatView&>(*page).showNotifyFlag(params);
}

void IntegrationChatView::chatInputMessage(const ChatInputMessage& params) {
  if (open_) open_->inputBar->inputMessage(params);
}

void IntegrationChatView::jumpToPrivateChat(
    const std::optional<Proto::Public::SPublicMiniPlayer>& miniPlayer) {
  // The tab is selected first, because selectedPageOf() yields the private page only while its tab
  // is the selected one.
  if (open_) open_->tabBar->setSelectedIndex(tabOf(PRIVATE));
  if (auto* page = selectedPageOf<PrivateChatView>(PRIVATE)) page->jumpToLatestChatView(miniPlayer);
}

void IntegrationChatView::updateGuildMemList() { GuildController::get().getGuildMemberList(); }

void IntegrationChatView::updatePlayers(ChatType channelType) const {
  // The page reads the players from the ChatCache itself, so the channel is all it needs. If that
  // channel's tab is not selected, nothing happens.
  if (auto* page = selectedPageOf<CrossChatView>(channelType)) page->chatPlayerUpdate();
}
