/*
 * Builds and takes down the player window. `_initRealView` makes the root `win_` and the role
 * panel, and `addBagPages` adds the bag only if the opening values ask for it. `win_` also tells
 * whether the window is open. Without the bag `pages_` and `shieldImg_` stay null, which is why
 * the methods that update them check first.
 */
#include "app/modules/Player/PlayerModule.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PlayerPackLayer.h"
#include "app/modules/Player/Pack/RoleEquipPropertyView.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"

using EventDispatcher::dispatchEvent;
using EventType::PlayerOpenView;

namespace {

// Where the panel's background ends.
constexpr double BOTTOM_WITH_BAG = 86, BOTTOM_ALONE = 566;

/// Cuts off what the panel keeps free for the knight window's frame.
void shorten(const Layout& panel, double bottom) {
  const auto back = panel.get("back");
  const pv::Size size = back->getContentSize();
  // Height and position use the same number: with 86 the background loses 86 units of height and
  // is placed at 86.
  back->setContentSize({size.width, size.height - bottom});
  back->setPositionY(bottom);
  panel.get("dusk")->setOpacity(118);  // the main interface below stays in use
}

}  // namespace

PlayerModule::PlayerModule() { setLayer(LayerManager::layers().windowLayer); }

PlayerModule* PlayerModule::shown() {
  const auto* controller = GameController::getCtrl(ModuleType::PLAYER);
  // The view object can outlast its window, so `win_` decides: it is null again after
  // `_onRealViewDestroy`. A missing controller or view gives null as well.
  auto* const window = controller ? dynamic_cast<PlayerModule*>(controller->getView().get()) : nullptr;
  return window && window->win_ ? window : nullptr;
}

std::optional<int> PlayerModule::getTabBarIndex(std::string_view name) {
  constexpr int LEVEL = 100;
  constexpr std::pair<std::string_view, int> PAGES[] = {
      {"skillupRole", 3}, {"skillPasRole", 4}, {"godhoodRole", 5}, {"starRole", 6}};
  // At level 100 "starRole" gives 6, at level 99 nothing. An unknown name gives nothing at any
  // level.
  for (const auto& [page, index] : PAGES)
    if (page == name && Cache::playerCache().getLevel() >= LEVEL) return index;
  return std::nullopt;
}

pv::Node::Ptr PlayerModule::_initRealView(const std::any& values) {
  // `has_value` comes first, since a window opened without values has no request to read. It then
  // shows the panel alone.
  const bool hasBag = values.has_value() && valuesOf<PlayerOpenView>(values).index == PlayerOpenView::BAG;
  const Layout root = Layout::load(ResDefine::BAGNODE_LAYOUT_PATH_BAGNODE);
  root.centre();
  win_ = root.root();
  win_->setName("player_window");

  const Layout panel(PVUI::equipPropertyNode(PVUI::RolePanelKind::bag));
  panel.root()->setPosition(0, 0);
  panel.setText("title", Lang::ClientTexts(hasBag ? "role_bag_title" : "role_panel_title"));
  panel.onTap("bag_btn_close", [] { closeModule(ModuleType::PLAYER); });
  shorten(panel, hasBag ? BOTTOM_WITH_BAG : BOTTOM_ALONE);
  win_->addChild(panel.root());

  if (hasBag) addBagPages();
  if (auto* mainUI = MainUI::shown()) mainUI->setNewItemSign(false);
  return win_;
}

void PlayerModule::addBagPages() {
  dispatchEvent(EventType::PLAYER_EQUIP_INFO);
  const GlobalUtil::WinSize screen = GlobalUtil::checkGameWinsize();
  pages_ = pv::make<PlayerPackLayer>();
  pages_->setAnchorPoint({0.5, 0});
  // The origin of `win_` is the middle of the screen, so half the height below it is the lower
  // edge: a height of 1280 and an `extra` of 0 give -640. Half of `extra` is added back.
  pages_->setPosition(0, (screen.extra - screen.height) / 2);
  win_->addChild(pages_);

  const Layout pages(pages_);
  shieldImg_ = pages.get("shield_bg");
  pages.onTap("shield_bg", [this] {
    // A tap on the shield ends the choice of repairs, so the shield and the panel's lists go
    // together.
    setShieldShow(false);
    if (auto* panel = PVUI::getRoleProperty()) panel->hideAllRepairlist();
  });
}

void PlayerModule::_onRealViewDestroy() {
  win_.reset();
  shieldImg_.reset();
  pages_.reset();
}

void PlayerModule::updataCreatorNode() {
  if (pages_) pages_->updataBagView(Cache::packCache().rolePackCache.getSelectCount());
}

void PlayerModule::setShieldShow(bool value) {
  if (shieldImg_) shieldImg_->setVisible(value);
}
