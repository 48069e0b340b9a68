/*
 * Helpers shared by the windows of the love date: the way to the carriages' keeper, the effects of
 * the interactions, and the common look of buttons, cooldowns and windows. The keeper's map, tile
 * and distance come from DateConfig, the player's surroundings from the map cache. The alert is
 * built from the other helpers here: showAlert takes its frame from newWindow and its buttons from
 * createFuncBtn. Nothing is kept between calls; what is made belongs to the layer or parent it is
 * added to, or to the caller.
 */
#include "app/modules/Date/DateUtil.h"

#include "app/common/langReader.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/Question.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamebase/pvui/public/FlowerSpxEffectUtil.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/EntityData/EntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "config/Carriages.h"
#include "engine/scene/Action.h"

using namespace pv;
using langReader::getString;
using Proto::Game::ELoveTaskInteractType;

namespace DateUtil {
namespace {

constexpr Size ALERT{435, 285}, ALERT_BUTTON{112, 52};

MapPoint npcTile() {
  const Point tile = DateConfig::getNpcPosition();
  return {DateConfig::getLoveTaskMapId(), tile.x, tile.y};
}

// The offset is counted from the middle of the screen.
void playThreeTimes(const std::string& src, Point offset) {
  const Size screen = winSize();
  const auto sprite = PVUI::newSpxSprite(
      {.x = screen.width / 2 + offset.x, .y = screen.height / 2 + offset.y, .src = src, .repeatCount = 3});
  // The counter lives in the handler, so each sprite counts for itself. It counts frame events,
  // and removal after the last play relies on the animation sending one event per play. The 3 has
  // to match repeatCount above.
  const auto removeAfterLast = [plays = 0](SPXSprite& sender, const std::string&, int) mutable {
    if (++plays == 3) sender.removeFromParent();
  };
  sprite->addFrameEventHandler(removeAfterLast);
  LayerManager::add2EffectLayer(sprite);
}

void showerWithFlowers() {
  constexpr int effect = 999;
  FlowerSpxEffectUtil::play(effect, {.scale = 0.5, .x = winSize().width / 2, .y = 120});
}

}  // namespace

std::string picture(std::string_view name) { return ResManager::getRes(ResType::DATE, name); }

// Compares pixels, so the keeper's tile is first converted by the current scene. A distance equal
// to the configured one is no longer near, and without a scene the answer is false.
bool isNearNPC(const EntityData& entityData) {
  const SceneInfo* const scene = Cache::mapCache().getCurSceneInfo();
  return scene && MapDefines::MapUtil::getDistanceBy2Pos(
                      scene->tile2PixelPos(npcTile()), entityData.getPixelPos()) < DateConfig::getDistance();
}

bool isSameMapWithNPC() {
  const SceneInfo* const scene = Cache::mapCache().getCurSceneInfo();
  return scene && scene->getMapId() == DateConfig::getLoveTaskMapId();
}

// The tip does not end the call: the request to go is sent in either case, and the callback
// travels with it to be run on arrival.
void gotoTaskNpc(std::function<void()> callback) {
  if (MapDefines::MapConfig::isOutOfReach(DateConfig::getLoveTaskMapId()))
    MsgManager::showRollTipsMsg(getString(2076034));  // after this dungeon
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_STAY,
                                 {.tile = npcTile(), .onReach = std::move(callback)});
}

// The words appear for whatever type is given; the switch only picks the animation that goes with
// them.
void showInteractEffect(ELoveTaskInteractType type, std::string_view words) {
  const Size screen = winSize();
  MsgManager::showGainGodsRollTipsMsg(words, Point{screen.width / 2, screen.height / 2 - 300});
  switch (type) {
    case ELoveTaskInteractType::ELoveTaskInteractTypeAmuse:
      return playThreeTimes("Model/Date/GaoXiao/gaoxiao.sprite", {0, 60});
    case ELoveTaskInteractType::ELoveTaskInteractTypePraise:
      return playThreeTimes("Model/Date/BiaoBai/biaobai.sprite", {60, 120});
    case ELoveTaskInteractType::ELoveTaskInteractTypeProfess: {
      showerWithFlowers();
      // The second shower follows 2 seconds after the first. The effect layer runs the delay, so
      // it does not depend on the window that started it.
      const auto& layer = LayerManager::layers().effectLayer;
      layer->runAction(Act::sequence({Act::delay(2), Act::call(showerWithFlowers)}));
    }
  }
}

// The first two states share one look. The third keeps the picture only on buttons without text,
// such as the interactions of the ride; a button with text, as in showAlert, takes `grey` there.
std::shared_ptr<PVUI::Button> createFuncBtn(const FuncBtnParams& params) {
  const PVUI::StateStyle style{.label = params.textStyle, .skin = {.src = params.imgSrc}};
  const PVUI::StateStyle grey{.label = params.textStyle, .skin = {.src = ""}};
  const auto button = PVUI::newButton({.x = params.x,
                                       .y = params.y,
                                       .width = params.width,
                                       .height = params.height,
                                       .text = params.text,
                                       .style = {style, style, params.text.empty() ? style : grey},
                                       .onClick = params.onClick});
  return button;
}

std::string blueButton() { return ResManager::getUIRes(UIType::BUTTON, "btn_date_blue"); }
std::string purpleButton() { return ResManager::getUIRes(UIType::BUTTON, "btn_date_purple"); }

PVUI::TextStyle largeButtonText() { return {.size = 26, .color = PVUI::htmlColor2Rgb("#e4ecfb")}; }

// Disables the button for the given seconds under a ring that runs down, then enables it. With 0
// or less it only removes an earlier ring and enables the button at once, so callers can pass a
// remaining time without testing it.
void coolDown(PVUI::Button& button, std::int64_t seconds, const std::string& source, double fromPercentage) {
  constexpr const char* name = "coolDown";
  // The ring is found by its name. Without this step a repeated call would stack rings, and the
  // older one could enable the button too early.
  if (const auto last = button.getChildByName(name)) last->removeFromParent();
  button.setEnabled(seconds <= 0);
  if (seconds <= 0) return;
  const Size size = button.getContentSize();
  // Only a ring that has run out enables the button; one that ends otherwise, for instance because
  // a newer ring replaces it, must leave the state alone. The callback refers to the button
  // without keeping it alive, so it is bound to it through `owned`.
  const auto enable = button.owned([&button](Ending::Cause cause) {
    if (cause == Ending::TimeOver) button.setEnabled(true);
  });
  const auto ring = UIPublic::newCircleCoolDownEffect({.x = size.width / 2,
                                                       .y = size.height / 2,
                                                       .source = source,
                                                       .opacity = 0.65,
                                                       .duration = static_cast<double>(seconds),
                                                       .fromPercentage = fromPercentage,
                                                       .callBackFunc = enable});
  ring->setName(name);
  // Leaves 2 on each side: on a button of 60 the ring measures 56.
  PVUI::fitScale(*ring, size.width - 4, size.height - 4);
  button.addChild(ring);
}

// Makes the window but adds it to no parent; that is up to the caller.
std::shared_ptr<PVUI::Window> newWindow(const WindowParams& params) {
  // A given onClose replaces the removal, so it has to close the window itself.
  const auto close = [onClose = params.onClose](PVUI::Window& window) {
    onClose ? onClose() : window.removeFromParent();
  };
  const auto window = PVUI::newWindow(
      {.y = params.y,
       .width = params.width,
       .height = params.height,
       .blackScreen = true,
       .style = {.bgSkin = PVUI::uiSkin(UIType::WINDOW, params.skin, {35, 35, 65, 30}),
                 .closeBtnSkin = {.normal = {.skin = PVUI::uiSkin(UIType::BUTTON, "btn_close5")}}},
       .onClose = close});
  window->addChild(PVUI::newBMFontLabel(
      {.x = params.width / 2,
       .y = params.height - 26,
       .anchorPoint = PVUI::POINT_CENTER,
       .text = params.title,
       .style = {.font = ResManager::getResSub(ResType::FONT, FontType::FNT, "title_ui_date")}}));
  return window;
}

// Shows a question with one or two buttons. The window is already attached when it is returned, to
// the given father or else to the window layer, so the caller needs the result only to find or
// close it later.
std::shared_ptr<PVUI::Window> showAlert(const AlertParams& params) {
  const auto window = newWindow({.y = params.y,
                                 .width = ALERT.width,
                                 .height = ALERT.height,
                                 .title = getString(2076022)});  // the love date
  window->setName("dateAlert");
  // The frame reaches from 88, above the buttons, to 227, as 285 - 146 gives a height of 139. The
  // text below is centred in the same area, so the two formulas must change together.
  window->addChild(
      PVUI::newBorderFrame({{.x = 16, .y = 88, .w = ALERT.width - 32, .h = ALERT.height - 146, .style = 2}}));
  const auto content = PVUI::newRichText({.x = ALERT.width / 2,
                                          .y = 88 + (ALERT.height - 146) / 2,
                                          .width = ALERT.width - 64,
                                          .anchorPoint = PVUI::POINT_CENTER,
                                          .text = params.contentText,
                                          .style = {.size = 22, .verticalSpace = 6}});
  content->setHorizontalAlignment(PVUI::TEXT_HALIGN_CENTER);
  window->addChild(content);

  // An empty text falls back to the default one. The lambda captures by reference and is used only
  // within this call, while the button's handler is built from the window and the callback.
  const auto addButton = [&](double x, const std::string& text, int defaultText, const std::string& skin,
                             const pv::OwnedCallback<>& callback) {
    window->addChild(createFuncBtn({.text = text.empty() ? getString(defaultText) : text,
                                    .x = x,
                                    .y = 46,
                                    .width = ALERT_BUTTON.width,
                                    .height = ALERT_BUTTON.height,
                                    .imgSrc = skin,
                                    .textStyle = {.size = 20, .color = PVUI::getColorType("text_normal5")},
                                    .onClick = PVUI::answering(*window, callback)}));
  };
  // Two buttons stand 76 to either side of the middle, which leaves 40 between them at a width of
  // 112. A single one gets 0 and stands in the middle.
  const double half = params.yes_no ? 76 : 0;
  if (params.yes_no)
    addButton(ALERT.width / 2 - half, params.noText, 100001, blueButton(), params.onNo);    // cancel
  addButton(ALERT.width / 2 + half, params.yesText, 100000, purpleButton(), params.onYes);  // OK
  (params.father ? *params.father : *LayerManager::layers().windowLayer).addChild(window, /*z=*/1);
  return window;
}

}  // namespace DateUtil
