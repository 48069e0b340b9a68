/*
 * Builds the knight window as one of two pages, chosen by the opening values, and passes refreshes
 * on to the page that exists. A build sets either list_ or frame_, and each forwarding method
 * tests its pointer, so callers needn't know which page is open. What must outlast the page, such
 * as the chosen knight and the open tab, is kept in the hero cache. Other screens reach the window
 * through HeroHost::shown.
 */
#include "app/modules/Hero/HeroModule.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Hero/Components/HeroFrameLayerView.h"
#include "app/modules/Hero/Components/HeroLayerView.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Player/Pack/HeroEquipPropertyNode.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/widgets/Widget.h"

using Cache::heroCache;

HeroHost* HeroHost::shown() {
  const auto* controller = GameController::getCtrl(ModuleType::HERO);
  // The controller hands out a plain View, which is unrelated to HeroHost, so the cast has to be
  // resolved at run time through the actual object. It also gives null if there is no view.
  return controller && controller->isShow() ? dynamic_cast<HeroHost*>(controller->getView().get()) : nullptr;
}

HeroModule::HeroModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr HeroModule::_initRealView(const std::any& values) {
  const int index = valuesOf<HeroOpening>(values).index;
  // Any other index builds no page, and both page pointers stay unset.
  if (index != HeroOpening::LIST && index != HeroOpening::TRAINING) return nullptr;
  const Layout page(index == HeroOpening::LIST ? buildListPage() : buildTrainingPage());
  page.centre();
  return page.root();
}

pv::Node::Ptr HeroModule::buildListPage() {
  heroCache().setOpenView(TrainingPage::none);  // else the list would miss every update
  const Layout ui = Layout::load(ResDefine::HEROLAYER_LAYOUT_PATH_HEROLAYER);
  ui.onTap("close", [this] { close(); });
  // showTopBar gets the page through getRealView, but _initRealView hasn't returned it yet at this
  // point, so it isn't called directly here.
  OnStage::follow(*ui.root(), EventType::ACTOR_NATURE, [this] { showTopBar(); });
  list_ = pv::make<HeroLayerView>();
  ui.setChild("hero_goods_bg", list_);
  // The phase is ignored, so each touch event on the panel gets through. The handler tests list_
  // because _onRealViewDestroy resets it.
  ui.get<pv::Widget>("hero_panel")->onTouch([this](pv::Widget&, pv::TouchPhase) {
    if (list_) list_->setContentShow();
  });
  return ui.root();
}

void HeroModule::showTopBar() const {
  const Layout ui(getRealView());
  const PlayerCache& player = Cache::playerCache();
  ui.setText("hero_xiuwei_text", heroCache().getTeamFightValue());
  ui.setText("hero_yuanbao_text", player.getRenown());
  ui.setText("hero_gold_text", GlobalUtil::getCountLen(player.getPlayerCoin()));
}

pv::Node::Ptr HeroModule::buildTrainingPage() {
  const Layout panel(PVUI::equipPropertyNode(PVUI::RolePanelKind::knights));
  panel.setText("title", Lang::ClientTexts("role_training_title"));
  panel.onTap("bag_btn_close", [this] { close(); });
  frame_ = pv::make<HeroFrameLayerView>();
  panel.root()->addChild(frame_);
  heroCache().setHeroFrameLayerShow(true);
  return panel.root();
}

// The cache outlives the window, so the flag and the chosen knight are reset here; otherwise its
// readers would still see a training frame and a choice after the window has gone.
void HeroModule::close() {
  heroCache().setHeroFrameLayerShow(false);
  heroCache().setClickHeroId(0);
  closeModule(ModuleType::HERO);
}

// Dropping both pointers turns later refreshes into no-ops. It also keeps an old list from staying
// set beside a new training frame when the window next opens on the other page.
void HeroModule::_onRealViewDestroy() {
  list_.reset();
  frame_.reset();
}

void HeroModule::updataKnightInfo() {
  // Index 0 means that no grade tab has been chosen yet, and grade 1 is shown then; a stored 3
  // stays 3.
  if (list_) list_->updataScollow(std::max(heroCache().getClickIndex(), 1));
}

void HeroModule::setKnightInfoUpdata(int knightId) {
  if (list_) list_->upDataKnightInfo(knightId);
}

void HeroModule::redrawPanelOf(int knightId) {
  if (list_) list_->redrawPanelOf(knightId);
}

void HeroModule::updataGiftView(bool hasLevelRisen) {
  if (list_) list_->updataGiftView(hasLevelRisen);
}

void HeroModule::updataCommentView() {
  if (list_) list_->updataAppraiseView();
}

void HeroModule::showEffectView() {
  if (list_) list_->showFlowerEffect(GiftEffect::bloom);
}

void HeroModule::showKnightView(int index) {
  if (frame_) frame_->ShowKuightView(index);
}

void HeroModule::showHeroTip() {
  if (frame_) frame_->showHeroTips();
}

void HeroModule::updataHeroView() {
  // frame_ only serves to tell that the training page is shown. The refresh itself goes through
  // PVUI, which also built the panel around the frame.
  if (frame_) PVUI::updataHeroList();
}

void HeroModule::upDataHeroLayerView(TrainingPage page) {
  // refreshTraining calls this only for the chosen knight, once for each page whose values have
  // changed.
  if (frame_) frame_->updataKnightInfo(page);
}

void HeroModule::updataKnightSkillView(int knightId) {
  if (frame_) frame_->updataPracticeView(knightId);
}
