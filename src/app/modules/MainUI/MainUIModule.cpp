/*
 * Builds the tree of the main interface, keeps its pieces in `parts_` and decides where they stand
 * and when they show. `_initRealView` makes the fixed bars and buttons first, then puts
 * exchangeable components into slots through `fill`. Whatever stands above the chat takes its
 * height from `getChatTop`, and `stackOnChat` turns that into positions, so it has to run after a
 * change in the chat strip, the emote picker or a row. Some parts sit in a holder node, so that
 * two independent reasons for hiding them do not overwrite each other.
 */
#include "app/modules/MainUI/MainUIModule.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/gamebase/pvui/public/Forever.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/globalvar/Settings.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/MainUI/Components/ActivityIconBox.h"
#include "app/modules/MainUI/Components/AvatarPlayer.h"
#include "app/modules/MainUI/Components/ChatIcon.h"
#include "app/modules/MainUI/Components/CollectRing.h"
#include "app/modules/MainUI/Components/ExpBar.h"
#include "app/modules/MainUI/Components/HangButtons.h"
#include "app/modules/MainUI/Components/IconButton.h"
#include "app/modules/MainUI/Components/MainDownView.h"
#include "app/modules/MainUI/Components/RightIconBox.h"
#include "app/modules/MainUI/Components/SmallMap.h"
#include "app/modules/MainUI/Components/TestContainer.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Map/Joystick.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/SceneTier/SceneTierCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "engine/draw/SheetCache.h"
#include "engine/files/KeyValueStore.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageView.h"

using namespace pv;
using EventDispatcher::dispatchEvent;
using MapDefines::Joystick;
using enum MainUISlot;

namespace {

/// The chat and what is stacked on it lie under the panels that the player opens; most other slots lie above
/// everything.
enum ZOrder { Z_BEHIND = -1, Z_CHAT = 1, Z_BOTTOM_BARS, Z_SLOTS, Z_OVERLAYS };

/// Stacked on the chat, from bottom to top.
constexpr MainUISlot ROWS[] = {guildPartyPanel, taskHangupPanel, meditatePanel, tipIconBox};

// A component that brings its own order keeps it; 0 counts as having none. Without one, the tip
// icons get 1, under the bars at 2, while an ordinary slot gets 3.
std::int64_t zOf(MainUISlot slot, const Node& component) {
  if (component.getLocalZOrder() != 0) return component.getLocalZOrder();
  if (slot == ridePanel) return Z_BEHIND;  // the panel of activities may cover it
  const bool isOnChat = slot == chatStrip || slot == emotePicker || std::ranges::count(ROWS, slot) > 0;
  return isOnChat ? Z_CHAT : Z_SLOTS;
}

constexpr double BAND_HEIGHT = 10;  // on a screen of the design's height
constexpr double BAND_TILE_WIDTH = 250;

// Above the chat.
constexpr double HANG_BUTTONS_X = 15, HANG_BUTTONS_HEIGHT = 114;
// Offsets from the chat's top. With that top at 238 the time bag stands at 348, or at 398 over a
// visible joystick, and the meditate button 90 higher in either case.
constexpr double TIME_BAG_Y = 110, TIME_BAG_ABOVE_JOYSTICK_Y = 160, MEDITATE_ABOVE_TIME_BAG = 90;
constexpr double WIFI_Y = 27, GAINS_Y = 116;
constexpr double RING_MARGIN = 26, STATUS_MARGIN = 40;
constexpr double ROW_GAP = 8;
/// Hidden in a fight, which would lie under them.
constexpr MainUISlot NOTICES[] = {taskHangupPanel, meditatePanel, guildPartyPanel, tipIconBox, ridePanel};

/// Hidden by `showOnlyPlayerAvatar`, like the pet's avatar.
constexpr MainUISlot SURROUNDING_SLOTS[] = {
    otherAvatar,   smallMapBtnBox, tipIconBox,  attackerList, skillButtons,    autoStatusView,
    wifi,          giftBag,        infoTipIcon, nodeStack,    taskHangupPanel, guildPartyPanel,
    meditatePanel, hangupGainPanel};

// The extra height is shared equally between top and bottom: 100 extra units give 50 at each edge.
double halfExtraHeight() { return GlobalUtil::checkGameWinsize().extra / 2; }

/// A band that fills the extra height of a tall screen. Its ornament lies along the edge that faces the map.
/// Taps on it do not reach the map.
Node::Ptr newBand(double width, double y, bool isTop) {
  // The fixed part reaches past the extra height into the picture. With 50 extra units at this
  // edge the band is 60 high, and with none it is still 10.
  const Size size{width, halfExtraHeight() + BAND_HEIGHT};
  const auto band = make<ColorLayer>(Color{17, 22, 26, 255}, size);
  band->setPosition(0, y);
  // Drawn in tiles, since a picture as wide as the screen would cost a batch of its own.
  for (double x = 0; x < width; x += BAND_TILE_WIDTH) {
    // The last tile may stick out past the band: a width of 1100 takes five tiles, the last one
    // starting at 1000.
    const auto tile =
        make<ImageView>(isTop ? "Frame/mainview/band_top.png" : "Frame/mainview/band_bottom.png");
    // The top band's tiles stand on its lower edge and the bottom band's tiles hang from its upper
    // edge, so in both cases the ornament borders on the map.
    tile->setAnchorPoint({0, isTop ? 0.0 : 1.0});
    tile->setPosition(x, isTop ? 0 : size.height);
    tile->setTouchEnabled(true);
    band->addChild(tile);
  }
  return band;
}

// Any earlier blink is stopped first, so repeated calls do not pile up actions. The opacity is
// then reset, since a blink cut off halfway could leave the button partly transparent.
void setBlinking(Node& button, bool blinking) {
  button.stopAllActions();
  button.setOpacity(255);
  button.setVisible(blinking);
  if (blinking) UIPublic::runBlinkForever(button, {.speed = 2});
}

// Both prompts are created at this same point, so they must not show together; `setShowChatFriend`
// sees to that. The button stays hidden until `setBlinking` shows it.
Node::Ptr newPromptButton(const char* name, const char* picture, const std::string& caption,
                          std::function<void()> open) {
  const auto button = newIconButton(name, picture, caption);
  button->setPosition(winSize().width - 50, winSize().height / 2 + 60);
  button->setVisible(false);
  button->onClick([open = std::move(open)](Widget&) { open(); });
  return button;
}

// Affects only a module that is shown at this moment. The wish is not stored, so a module opened
// later starts with its own visibility.
void setModuleViewVisible(ModuleType moduleType, bool visible) {
  const Controller* controller = GameController::getCtrl(moduleType);
  if (controller && controller->isShow()) controller->getView()->getRealView()->setVisible(visible);
}

}  // namespace

// Gives null when there is no controller, when its view is missing or of another type, or when the
// view has no parts. Test the result on each use instead of keeping the pointer.
MainUI* MainUI::shown() {
  const Controller* controller = GameController::getCtrl(ModuleType::MAIN_UI);
  auto* view = controller ? dynamic_cast<MainUIModule*>(controller->getView().get()) : nullptr;
  return view && view->hasParts() ? view : nullptr;
}

MainUIModule::MainUIModule() {
  setLayer(LayerManager::layers().mainUILayer);
  SheetCache::load(ResDefine::COMMON_PLIST);
  SheetCache::load(ResDefine::MAINVIEW_PLIST);
}

// Building

Node::Ptr MainUIModule::_initRealView(const std::any&) {
  const Size screen = winSize();
  const auto root = make<Node>();
  root->setName("main_ui");
  root->setContentSize({screen.width + 100, screen.height + 100});
  // Replaces the whole struct, so no part or slot of an earlier tree remains. This has to come
  // before the calls below, which add to `parts_.root`.
  parts_ = {.root = root};
  LayerManager::layers().navbarLayer->setVisible(true);  // the last entry may have ended in `hideView`
  // On a screen of the design's height only a fight would show it, as a strip above the picture.
  if (halfExtraHeight() > 0)
    root->addChild(
        newBand(screen.width + 100, screen.height - halfExtraHeight() - BAND_HEIGHT, /*isTop=*/true));
  // Starts 5 units below the screen's edge, so on a screen of the design's height only half of its
  // 10 units can be seen.
  root->addChild(newBand(screen.width + 100, -5, /*isTop=*/false));

  // The order matters: `stackBars` attaches what the calls before it have made, and it ends in
  // `stackOnChat`, which needs the button column. The slots come last because `fill` restacks too
  // and may move the prompts.
  createBars();
  addDungeonParts();
  addPromptButtons();
  addButtonColumn();
  stackBars();
  // Slots numbered below `taskHangupPanel` are filled at once. That one and those after it stay
  // empty until they are asked for, for example by `showPanel`, so the place of a new slot in the
  // enum decides which kind it is.
  for (int slot = 0; slot < static_cast<int>(taskHangupPanel); ++slot)
    fill(MainUISlot{slot}, MainUISlots::create(MainUISlot{slot}));
  if (!settings().HIDE_TEST) root->addChild(make<TestContainer>(), Z_OVERLAYS);
  return root;
}

// Only makes the parts; `stackBars` attaches them. The small map and the avatar are built on the
// loaded top bar, so that has to exist first.
void MainUIModule::createBars() {
  parts_.topBar = Layout::load(ResDefine::MAINVIEW_LAYOUT_PATH_MAINVIEW);
  parts_.topBar.placeAt({winSize().width / 2, winSize().height - halfExtraHeight()});
  parts_.smallMap = make<SmallMap>(parts_.topBar);
  parts_.avatar = std::make_shared<AvatarPlayer>(parts_.topBar);
  parts_.activityBox = make<ActivityIconBox>();

  parts_.expBar = make<ExpBar>();
  const double expHeight = parts_.expBar->getExpBarHeight();
  parts_.bottomBar = make<MainDownView>(*this, expHeight);
  // The height of everything below the chat. An experience bar of 10, a bottom bar of 80 and 50
  // extra units give 138. The function buttons and the channel list are built with this value, so
  // it must be known before them.
  parts_.downHeight = expHeight + parts_.bottomBar->getMainDownHeight() + halfExtraHeight() - 2;
  // A provisional value while there is no chat strip; `fill` measures it again when the strip
  // arrives.
  parts_.restingChatTop = parts_.downHeight;
  parts_.functionButtons = make<RightIconBox>(parts_.downHeight);
  parts_.channelList = make<ChatIcon>(*this, parts_.downHeight);
  parts_.channelList->setSelectVocie(Define::EChannelId::ciChannelAll);
}

void MainUIModule::addDungeonParts() {
  const auto exitButton =
      newIconButton("btn_exit_copy", ResDefine::MAIN_BTN_COPY_PNG, Lang::ClientTexts("main_exit_copy"));
  exitButton->setPosition(winSize().width - 60, winSize().height - 206 - halfExtraHeight());
  exitButton->setVisible(false);
  exitButton->onClick([](Widget& tapped) {
    dispatchEvent(EventType::VILLA_STOPTIME);
    dispatchEvent(EventType::EXIT_COPY);
    // Hides the button but leaves the wish in the cache as it is, so a later `showBackBtn` can
    // bring the button back.
    tapped.setVisible(false);
  });
  parts_.exitButton = exitButton;

  parts_.fubenProgress = Layout::load(ResDefine::MAIN_FUBEN_PROGRESS_VIEW);
  parts_.fubenProgress.placeAt({0, winSize().height * 0.82});
  // While this window is hidden, `updateFubenProgress` ignores what it is sent.
  parts_.fubenProgress.root()->setVisible(false);
  parts_.root->addChild(parts_.fubenProgress.root());
}

void MainUIModule::addPromptButtons() {
  parts_.addFriendButton = newPromptButton("btn_add_friend", ResDefine::COMMON_ADDFRIEND,
                                           Lang::ClientTexts("main_add_friend"), [this] {
                                             openDimmedView(UIMap::ADDFIREND_VIEW);
                                             setShowAddFriend(false);
                                           });
  parts_.friendChatButton = newPromptButton("btn_friend_chat", ResDefine::MECHATWITHFRIEND,
                                            Lang::ClientTexts("main_friend_chat"), [this] {
                                              openDimmedView(UIMap::FIREND_CHAT);
                                              setShowChatFriend(false);
                                            });
  // The layout's picture is the empty bubble of the friends' chat.
  const Size bubble = parts_.friendChatButton->getContentSize();
  parts_.friendChatButton->addChild(PVUI::newSprite(
      {.x = bubble.width / 2, .y = bubble.height / 2 + 6, .src = "Frame/mainview/friend_chat.png"}));
  // The holder gives the request button a second switch. The button's own flag says that a request
  // is waiting, the holder's that no chat prompt takes its place.
  parts_.addFriendHolder = make<Node>();
  parts_.addFriendHolder->addChild(parts_.addFriendButton);
  // A common parent lets `placePrompts` move both buttons sideways without touching their own
  // positions.
  parts_.prompts = make<Node>();
  parts_.prompts->addChild(parts_.addFriendHolder);
  parts_.prompts->addChild(parts_.friendChatButton);
  parts_.root->addChild(parts_.prompts);
}

void MainUIModule::addButtonColumn() {
  parts_.hangButtons = make<HangButtons>(*this);

  const Layout timeBag = Layout::load(ResDefine::MAINVIEW_TIMEBAG_LAYOUT_PATH);
  timeBag.onTap("houseBtn", [] { openDimmedView(UIMap::WARE_HOUSE); });
  timeBag.setVisible("hongdianImg", false);
  parts_.timeBag = timeBag.root();

  const auto meditate =
      newIconButton("btn_dazuo", ResDefine::MIANVIEW_DAZUO_PNG, Lang::ClientTexts("main_dazuo"));
  // Anchored at its lower edge, so the height set in `stackOnChat` is where the button begins,
  // whatever the size of its picture.
  meditate->setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  meditate->onClick([](Widget&) { dispatchEvent(EventType::PLAYER_DAZUO); });
  parts_.meditateButton = meditate;

  // Hiding this holder hides the three parts together and keeps their own flags, which
  // `setShowTimeHouse` and `setShowDazuo` go on changing meanwhile.
  parts_.hangColumn = make<Node>();
  for (const Node::Ptr& part : {Node::Ptr(parts_.hangButtons), parts_.timeBag, parts_.meditateButton})
    parts_.hangColumn->addChild(part);
  parts_.root->addChild(parts_.hangColumn);
}

void MainUIModule::stackBars() {
  Node& root = *parts_.root;
  parts_.collectRing = make<CollectRing>();
  root.addChild(parts_.collectRing);
  root.addChild(parts_.activityBox);
  root.addChild(Joystick::getInstance());
  root.addChild(parts_.topBar.root());
  root.addChild(parts_.smallMap);
  root.addChild(parts_.functionButtons, Z_BOTTOM_BARS);
  root.addChild(parts_.channelList, Z_BOTTOM_BARS);
  root.addChild(parts_.bottomBar, Z_BOTTOM_BARS);
  root.addChild(parts_.expBar, Z_BOTTOM_BARS);
  // The exit button shows only if both its own flag, set by `showCopyBtn`, and this holder's flag,
  // set through `setModuleVisible`, allow it.
  parts_.exitHolder = make<Node>();
  parts_.exitHolder->addChild(parts_.exitButton);
  root.addChild(parts_.exitHolder, Z_BOTTOM_BARS);
  // Has to stay last, because it places the ring and the button column. The slots are still empty
  // here, so the chat counts as closed.
  setShowJoyStick();
}

void MainUIModule::hide() {
  // The one joystick outlives this tree.
  Joystick::getInstance()->removeFromParent(/*cleanup=*/false);
  // Comes after the joystick has been taken out, so that nothing done to the tree here can reach
  // it.
  View::hide();
}

// The bars

void MainUIModule::updataPlayerInfo() { parts_.avatar->updataPlayerInfo(); }
void MainUIModule::updataTime() { parts_.avatar->updataTime(); }
void MainUIModule::updataHeroExp() { parts_.expBar->updataHeroExp(); }
void MainUIModule::updataMinMap(int mapId) { parts_.smallMap->updataMinMap(mapId); }
void MainUIModule::updateSchedule(double value, double maxValue) {
  parts_.collectRing->updateSchedule(value, maxValue);
}
void MainUIModule::setShowActiveImg(bool collapsed) {
  parts_.activityBox->setShowActiveImg(collapsed);
  // The prompts depend on whether the box is open, so they are placed after it has changed.
  placePrompts();
}
/// The friends' buttons stand beside the panel at the right edge, not behind it.
void MainUIModule::placePrompts() {
  const Node::Ptr ride = component(ridePanel);
  // An absent or hidden panel takes no room.
  const double rideWidth = ride && ride->isVisible() ? ride->getContentSize().width : 0;
  // An open activity box decides alone, whatever the width of the other panel. With the box
  // closed, a visible panel of 120 shifts the prompts by -120, and without one they return to 0.
  parts_.prompts->setPositionX(parts_.activityBox->isOpen() ? -ActivityIconBox::WIDTH : -rideWidth);
}
void MainUIModule::setNewItemSign(bool visible) { parts_.bottomBar->setNewItemSign(visible); }
void MainUIModule::openChatIME() { parts_.bottomBar->openChatIME(); }
void MainUIModule::setRightIconShow(bool collapsed) {
  parts_.functionButtons->setRightActicityShow(collapsed);
  parts_.bottomBar->packButton().setBrightStyle(collapsed ? 1 : 0);
}
void MainUIModule::setVoiceBtnClick(bool showChannels) { parts_.channelList->setChatShow(showChannels); }

void MainUIModule::setSelectVoice(Define::EChannelId channel) {
  parts_.bottomBar->voiceBtnClick();
  parts_.bottomBar->setChatIndex(channel);
}

// Sets the flags in the skill cache together with the widgets, so that code reading the cache
// finds the folded state as well.
void MainUIModule::foldPanels() {
  Cache::skillCache().sethideBool(false);
  Cache::skillCache().setChatBool(true);
  setRightIconShow(true);
  setVoiceBtnClick(false);
}

void MainUIModule::setModuleVisible(Part part, bool visible) {
  switch (part) {
    case Part::mainview:
      return parts_.topBar.root()->setVisible(visible);
    case Part::downview:
      return parts_.bottomBar->setVisible(visible);
    case Part::activityview:
      parts_.activityBox->setVisible(visible);
      // The prompts take their place from the activity box, so they are placed anew whenever this
      // part is switched.
      return placePrompts();
    case Part::questview:
      return setModuleViewVisible(ModuleType::TASK_TRACE, visible);
    case Part::guajiView:
      return setSlotVisible(guajiView, visible);
    case Part::downChatView:
      return setSlotVisible(downChatView, visible);
    case Part::pakeView:
      return setSlotVisible(pakeView, visible);
    case Part::voiceView:
      return setSlotVisible(voiceView, visible);
    case Part::packBtn:
      return parts_.bottomBar->bagButton().setVisible(visible);
    case Part::listBtn:
      return parts_.bottomBar->packButton().setVisible(visible);
    case Part::fubenProView:
      return parts_.fubenProgress.root()->setVisible(visible);
    case Part::exitButton:
      // Switches the holder, not the button, so what `showCopyBtn` has decided survives.
      return parts_.exitHolder->setVisible(visible);
    case Part::hangColumn:
      return parts_.hangColumn->setVisible(visible);
    case Part::notices:
      for (const MainUISlot slot : NOTICES) setSlotVisible(slot, visible);
      // `ridePanel` is one of the notices, and its visibility decides how far the prompts move.
      return placePrompts();
  }
}

// The loose buttons

void MainUIModule::setExpText() { parts_.hangButtons->setExpTextShow(); }
void MainUIModule::setHnagShow() { parts_.hangButtons->setHnagShow(); }
void MainUIModule::setShowTimeHouse(bool visible) { parts_.timeBag->setVisible(visible); }
void MainUIModule::setShowAddFriend(bool shown) { setBlinking(*parts_.addFriendButton, shown); }

void MainUIModule::setShowChatFriend(bool shown) {
  setBlinking(*parts_.friendChatButton, shown);
  // A waiting request keeps its own state behind the chat prompt and appears again as soon as that
  // is dismissed.
  parts_.addFriendHolder->setVisible(!shown);
}

void MainUIModule::setShowDazuo() {
  const PlayerCache::SEntityInfo& player = Cache::playerCache().getEntityInfo();
  // One value below its maximum is enough: 80 of 100 hp shows the button even with full mp.
  parts_.meditateButton->setVisible(player.hp < player.maxHp || player.mp < player.maxMp);
}

// A given value overrides the chat, the mode and the player's setting. Without one, the joystick
// shows only if the chat is closed, no turn-based fight is on and the stored setting is true; a
// setting never stored counts as false.
void MainUIModule::setShowJoyStick(std::optional<bool> shown) {
  const bool hasPlace =
      !getChatPanelIsOpen() && Cache::mainUICache().getCurMode() != MainUIModes::TRUN_COMBAT;
  Joystick::getInstance()->setIsShow(shown.value_or(hasPlace && KeyValueStore::getBool("boolNumm", false)));
  // The time bag and the meditate button stand higher over a visible joystick, so the column is
  // laid out again.
  stackOnChat();
}

// Above the chat

double MainUIModule::getChatTop() const {
  // The lower bound, for when neither chat part is visible. With 138 here, a strip at 138 that is
  // 100 high gives 238, and a picker reaching 338 would raise that to 338. The sum takes both
  // parts to be positioned by their lower edge.
  double top = parts_.downHeight;
  for (const MainUISlot slot : {chatStrip, emotePicker})
    if (const Node::Ptr part = component(slot); part && part->isVisible())
      top = std::max(top, part->getPositionY() + part->getContentSize().height);
  return top;
}

// How far the chat stands above its resting height. From a rest at 238, a top at 358 gives 120.
// With the strip hidden the top falls below the rest, and the result is held at 0.
double MainUIModule::getChatRise() const { return std::max(getChatTop() - parts_.restingChatTop, 0.0); }

// The height set by the last `stackOnChat`, so it includes the rows that were filled then.
double MainUIModule::getRingHeight() const { return parts_.collectRing->getPositionY(); }

void MainUIModule::stackOnChat() {
  const double chatTop = getChatTop();
  const auto& joystick = Joystick::getInstance();
  joystick->setPositionY(chatTop);
  parts_.hangButtons->setPosition(HANG_BUTTONS_X, chatTop);
  const double bagY = chatTop + (joystick->isVisible() ? TIME_BAG_ABOVE_JOYSTICK_Y : TIME_BAG_Y);
  parts_.timeBag->setPosition(winSize().width / 16 + 20, bagY);
  parts_.meditateButton->setPosition(60, bagY + MEDITATE_ABOVE_TIME_BAG);
  if (const Node::Ptr clock = component(wifi)) clock->setPositionY(chatTop + WIFI_Y);
  if (const Node::Ptr gains = component(nodeStack)) gains->setPositionY(chatTop + GAINS_Y);

  // With the chat's top at 238 the first row stands at 352. If that row is 60 high and unscaled,
  // the next one starts at 420, which is 60 plus the gap higher.
  double y = chatTop + HANG_BUTTONS_HEIGHT;
  for (const MainUISlot slot : ROWS) {
    const Node::Ptr row = component(slot);
    // Only an empty slot is skipped. A hidden row keeps its place, so switching its visibility
    // does not move the rows above it.
    if (!row) continue;
    row->setPositionY(y);
    // The content size leaves out the node's scale, so a row shown smaller is multiplied down to
    // the height it really takes.
    y += row->getContentSize().height * row->getScaleY() + ROW_GAP;
  }
  // The ring and the status follow the topmost row; with no rows filled they stand just above the
  // hang buttons.
  parts_.collectRing->setPositionY(y + RING_MARGIN);
  if (const Node::Ptr status = component(autoStatusView)) status->setPositionY(y + STATUS_MARGIN);
}

void MainUIModule::showHangupPanel(HangupScreen screen) {
  if (screen == HangupScreen::offline) return openDimmedView(UIMap::BREAD_HANG);
  // With no dungeon data the player only gets a message; nothing is requested or opened.
  if (Cache::sceneChooseCache().getFuBenData().empty())
    return MsgManager::showRollTipsMsg("当前未通关任何副本");
  dispatchEvent(EventType::AUTO_GETLOADDATA);
  openModule(ModuleType::AUTO_FIGHT, {.values = AutoFightOpening{.index = 1}});
}

// Dungeons

void MainUIModule::showCopyBtn(bool wanted) {
  Cache::mainUICache().setCopyBtnShow(wanted);
  parts_.exitButton->setVisible(wanted && !Cache::mainUICache().getActivityViewIsShow());
}

// Works out the button's visibility again from the stored wish, and does nothing if there is none.
// Call it after the activity view's flag in the cache has changed.
void MainUIModule::showBackBtn() {
  if (Cache::mainUICache().getCopyBtnShow()) showCopyBtn(true);
}

void MainUIModule::updateFubenProgress(const EventType::MainUpateFubenProgress& progress) {
  // Progress that arrives while the window is hidden is dropped, not kept, so the window must be
  // shown before the event is raised.
  if (!parts_.fubenProgress.root()->isVisible()) return;
  const Layout window = parts_.fubenProgress.in("main_quest_bg");
  // A text "Wolves" with 2 of 5 reads "Wolves(2/5)".
  window.setText("contentText", formatText("%s(%d/%d)", progress.text, progress.curNum, progress.MaxNum));
  window.setVisible("successImg", progress.isSuccess);
}

// Slots

void MainUIModule::fill(MainUISlot slot, const Node::Ptr& component) {
  removeNode(parts_.slots[slot]);
  // Stored before the steps below, because `placePrompts`, `getChatTop` and `stackOnChat` look the
  // component up in its slot.
  parts_.slots[slot] = component;
  // `setModuleVisible` reaches only the notices that exist when it is called, so one created
  // during a turn-based fight has to start hidden here.
  if (component && std::ranges::count(NOTICES, slot) > 0)
    component->setVisible(Cache::mainUICache().getCurMode() != MainUIModes::TRUN_COMBAT);
  // Stands before the return for null, so that the prompts also move back when the panel is taken
  // away.
  if (slot == ridePanel) placePrompts();
  if (!component) return stackOnChat();
  parts_.root->addChild(component, zOf(slot, *component));
  TouchDispatch::noteChange(*component);
  // The top of the new strip becomes the level from which `getChatRise` measures.
  if (slot == chatStrip) parts_.restingChatTop = getChatTop();
  stackOnChat();
}

// Null stands both for a slot never filled and for one emptied later. The lookup uses `find`, so
// asking does not add an entry.
Node::Ptr MainUIModule::component(MainUISlot slot) const {
  const auto found = parts_.slots.find(slot);
  return found != parts_.slots.end() ? found->second : nullptr;
}

// Does nothing for an empty slot and does not remember the wish. It does not restack either, so
// after switching the chat strip or the emote picker the caller has to do that.
void MainUIModule::setSlotVisible(MainUISlot slot, bool visible) {
  if (const Node::Ptr node = component(slot)) node->setVisible(visible);
}

// Without a strip the chat counts as closed, which is what `setShowJoyStick` relies on while the
// tree is being built.
bool MainUIModule::getChatPanelIsOpen() const {
  const auto* strip = as<MainUISlots::IChatStrip>(chatStrip);
  return strip && strip->getOpenState();
}

void MainUIModule::showPanel(MainUISlot slot, bool show) {
  // Acts only on a change: showing a panel twice keeps the first one with its state. Hiding
  // removes it, so the next showing creates a new one.
  if (show != (component(slot) != nullptr)) fill(slot, show ? MainUISlots::create(slot) : nullptr);
}

void MainUIModule::playerLevelUpdate() {
  if (auto* bar = getNavbar()) bar->updateIcons();
  if (auto* gifts = getGiftBag()) gifts->roleLevelUpdate();
  if (auto* buttons = getSmallMapLeftBtn()) buttons->updateIcon();
  if (auto* icon = as<MainUISlots::IInfoTipIcon>(infoTipIcon)) icon->update();
  if (auto* box = getTipIconBox()) box->roleLevelUpdate();
}

void MainUIModule::lastestTaskCodePushdown() {
  // Only the first call gets through; `exchange` tests the flag and sets it in one step.
  if (std::exchange(taskCodeHandled_, true)) return;
  if (auto* bar = getNavbar()) bar->updateIcons();
  if (auto* pet = getAvatarPet()) pet->updateAvatarPet();
  if (auto* buttons = getSmallMapLeftBtn()) buttons->updateIcon();
}

void MainUIModule::guideDataPushdown() {
  // The order of the two tests matters. While the level is still unknown the flag is not touched,
  // so a later call can do the work; after that, further calls return here.
  if (Cache::playerCache().getLevel() <= 0 || std::exchange(guideDataHandled_, true)) return;
  if (auto* bar = getNavbar()) bar->showIconByLevel();
  if (auto* buttons = getSmallMapLeftBtn()) buttons->updateIcon();
  if (auto* pet = getAvatarPet()) pet->updateAvatarPet();
}

// The whole

void MainUIModule::showOnlyPlayerAvatar() {
  setSurroundingsVisible(false);
  setSlotVisible(petAvatar, false);
}

void MainUIModule::restore() {
  setSurroundingsVisible(true);
  if (auto* pet = getAvatarPet()) pet->updateAvatarPet();
}

void MainUIModule::setSurroundingsVisible(bool visible) {
  // Switched on in both directions, since the player's avatar lies in this layer and has to stay
  // visible while the rest is hidden.
  getLayer()->setVisible(true);
  for (const MainUISlot slot : SURROUNDING_SLOTS) setSlotVisible(slot, visible);
  parts_.smallMap->setVisible(visible);
  parts_.activityBox->setVisible(visible);
  parts_.functionButtons->setVisible(visible);
  // These two belong to other modules and are not in this tree, so they are reached through their
  // controllers.
  setModuleViewVisible(ModuleType::TASK_TRACE, visible);
  setModuleViewVisible(ModuleType::NEWBIE, visible);
}

void MainUIModule::hideView() {
  parts_.root->setVisible(false);
  // The navigation bar lies in a layer of its own, so hiding the root does not cover it.
  LayerManager::layers().navbarLayer->setVisible(false);
  SoundManager::stopMusic();
}

// Brings back the interface and the navigation bar but does not start the music that `hideView`
// stopped.
void MainUIModule::showView() {
  parts_.root->setVisible(true);
  LayerManager::layers().navbarLayer->setVisible(true);
}

Node::Ptr MainUIModule::createBiaoQing(int index) {
  const auto& counts = ResDefine::ANIMATION_CHAT_FACE_COUNT;
  // Indices count from 1, so face 3 reads `counts[2]`. If that holds 8, frames 0 to 7 are played.
  // An index outside the table gets a single frame instead of a read past its end.
  const int frames = index >= 1 && index <= std::ssize(counts) ? counts[index - 1] : 1;
  return UIPublic::createOneAnimation({.pListName = ResDefine::ANIMATION_CHAT_FACE_PLIST,
                                       .frameName = formatText(ResDefine::ANIMATION_CHAT_FACE_INDEX, index) +
                                                    ResDefine::ANIMATION_CHAT_FACE_FRAME,
                                       .beginIndex = 0,
                                       .endIndex = frames - 1});
}
