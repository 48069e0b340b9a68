/*
 * Builds the login screen in layers: background and bottom line at the back, the current component
 * over them, then the tip line at order 10000 and the lock at 20000. showComponentView() swaps the
 * component by way of a table and settles the bottom line and the notices on each call. While only
 * the logo page exists, the members for the other parts are null, so the methods that use them
 * test for that first. Tip and lock each have a timer that ends them without further calls.
 */
#include "app/modules/Login/LoginModule.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/public/LogoLayer.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/FlowManager.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Login/Components/AccountViews.h"
#include "app/modules/Login/Components/CreateRoleView.h"
#include "app/modules/Login/Components/DeleteRoleView.h"
#include "app/modules/Login/Components/LoginView.h"
#include "app/modules/Login/Components/PreloadLayer.h"
#include "app/modules/Login/Components/SelectRoleView.h"
#include "app/modules/Login/Components/ServerView.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

struct Row {
  LoginView view;
  Node::Ptr (*create)();
};
// Holds plain function pointers, so no component is built before it is asked for. A new LoginView
// value needs a row here, or showComponentView() does nothing for it beyond the bottom line and
// the notices.
constexpr std::initializer_list<Row> components = {
    {LoginView::module_login_view, newLoginView},
    {LoginView::module_server_view, newServerView},
    {LoginView::module_select_role_view, newSelectRoleView},
    {LoginView::module_create_role_view, newCreateRoleView},
    {LoginView::module_career_role_view, newCareerRoleView},
    {LoginView::module_delete_role_view, newDeleteRoleView},
    {LoginView::module_register_account_view, newRegisterAccountView},
    {LoginView::module_account_safe_view, newAccountSafeView},
    {LoginView::module_account_bind_view, newAccountBindView},
    {LoginView::module_change_code_view, newChangeCodeView},
    {LoginView::module_find_code_view, newFindCodeView},
};

// Null means that the view has no row; the caller then keeps the component it has.
Node::Ptr create(LoginView view) {
  for (const Row& row : components)
    if (row.view == view) return row.create();
  return nullptr;
}

constexpr double tipTime = 3;
// In seconds, like the other two. It gives the player the screen back if no answer comes.
constexpr double lockTimeout = 10;
constexpr double fadeTime = 0.1;

Node::Ptr newBottomTips() {
  const double width = winSize().width;
  const auto line =
      PVUI::newImage({.width = width,
                      .height = 44,
                      .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                      .style = {.src = ResManager::getRes(ResType::LOGIN, "bottom_tips_back")}});
  line->setName("bottom_tips");
  // Centred on the strip: half the width, and 22 of its 44 in height.
  line->addChild(PVUI::newLabel({.x = width / 2,
                                 .y = 22,
                                 .anchorPoint = PVUI::POINT_CENTER,
                                 .text = "适度游戏益脑　沉迷游戏伤身　合理安排时间　享受健康生活",
                                 .style = {.size = 20}}));
  return line;
}

}  // namespace

LoginModule::LoginModule() { setLayer(LayerManager::layers().windowLayer); }

Node::Ptr LoginModule::_initRealView(const std::any&) {
  const Size screen = winSize();
  const auto root = make<Node>();
  root->setName("login");
  // This branch leaves background_, tip_, tipBack_ and bottomTips_ null.
  if (!FlowManager::getISPlayNotice()) {
    root->addChild(LogoLayer::createLogoLayer());
    return root;
  }
  background_ = PVUI::newImage({.x = screen.width / 2,
                                .height = screen.height,
                                .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                .style = {.src = ResManager::getRes(ResType::LOGIN, "create_role_back")}});
  root->addChild(background_);
  // The way into the game leads over this picture, which takes a while to paint.
  loadingGround_ = TextureManager::load("Loading/lake.png");
  // Starts the work early, and the member keeps the texture referenced after this method ends.
  loadingGround_->prefetch();
  bottomTips_ = newBottomTips();
  root->addChild(bottomTips_);

  tipBack_ = PVUI::newImage({.x = screen.width / 2,
                             .y = screen.height - 150,
                             .width = 560,
                             .height = 52,
                             .style = {.src = ResManager::getRes(ResType::LOGIN, "input_back"),
                                       .scale9Rect = Insets{16, 16, 16, 16}}});
  tipBack_->setVisible(false);
  // The middle of the 560 by 52 box, so text of any length stays centred.
  tip_ = PVUI::newLabel({.x = 280, .y = 26, .anchorPoint = PVUI::POINT_CENTER, .style = {.size = 24}});
  tipBack_->addChild(tip_);
  root->addChild(tipBack_, 10000);
  return root;
}

// The notices and the preload layer are opened outside this node tree and would outlive it, so
// they are closed by hand.
void LoginModule::_onRealViewDestroy() {
  showNoticeView(false);
  PreloadLayer::close();
  component_ = circle_ = tipBack_ = bottomTips_ = nullptr;
  background_ = nullptr;
  tip_ = nullptr;
  // Without this, a rebuilt screen asked for the same view would take it as already shown and stay
  // without a component.
  shown_.reset();
}

void LoginModule::showComponentView(LoginView view) {
  const auto root = getRealView();
  if (!root) return;
  // Hidden for every view first, then shown again for the form alone.
  changeToCreateRoleBack();
  if (view == LoginView::module_login_view)
    changeToLoginBack();
  else
    EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON,
                                   {.command = LoginCommand::noticeView, .isVisible = false});
  // Comes after the bottom line and the notices, so a repeated call still corrects those while the
  // component keeps its state. When the game refuses a role, showLoading(false) turns the bottom
  // line on, and opening the server view hides it again even if that view was already up.
  if (shown_ == view) return;
  // Created before the old component is removed, so an unlisted view does not leave the screen
  // empty.
  const auto next = create(view);
  if (!next) return;
  removeNode(component_);
  component_ = next;
  shown_ = view;
  root->addChild(next);
}

void LoginModule::changeToLoginBack() {
  if (bottomTips_) bottomTips_->setVisible(true);
}

void LoginModule::changeToCreateRoleBack() {
  if (bottomTips_) bottomTips_->setVisible(false);
}

void LoginModule::showLoading(bool show) {
  // The bottom line is the opposite of the preload layer: it goes when the layer comes and returns
  // with its removal.
  if (bottomTips_) bottomTips_->setVisible(!show);
  if (show)
    PreloadLayer::show();
  else
    PreloadLayer::close();
}

void LoginModule::showNoticeView(bool isVisible) {
  if (!isVisible) return ::closeView(UIMap::NOTICE_VIEW);
  // A notice view that is already open is left alone instead of being opened twice.
  if (!ModuleManager::getView(UIMap::NOTICE_VIEW))
    ModuleManager::showView(
        UIMap::NOTICE_VIEW,
        {.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true, .swallowTouch = true});
}

void LoginModule::showRandName(const std::string& randName) {
  // The answer may come after the player has moved on. A component that takes no name, or none at
  // all, gives null here and the name is dropped.
  if (auto* const taker = dynamic_cast<RandNameTaker*>(component_.get())) taker->setRandName(randName);
}

void LoginModule::showCircleLockScreen(bool show) {
  if (!show) {
    // Stopped with its lock, so that it cannot end a later one: locked at 0 s, released at 4 s and
    // locked again at 6 s, the second lock may last until 16 s.
    circleTimer_.stop();
    return removeNode(circle_);
  }
  // A second call while the lock is up neither stacks another circle nor extends the time.
  if (circle_ || !getRealView()) return;
  circle_ = PVUI::newMaskLayer({.alpha = 0.6});
  circle_->setName("spinner");
  circle_->addChild(PVUI::newSpxSprite({.x = winSize().width / 2,
                                        .y = winSize().height / 2,
                                        .src = ResManager::getRes(ResType::CHAT, "voice_action"),
                                        .action = "yysc"}));
  // Above the tip line's 10000, so the lock covers that too.
  getRealView()->addChild(circle_, 20000);
  circleTimer_ = scheduleOnce(lockTimeout, [this] { removeNode(circle_); });
}

void LoginModule::showTopTips(const std::string& text) {
  if (!tip_) return;
  tip_->setString(text);
  tipBack_->setVisible(true);
  // A fade-out of the previous tip may still be running, and its closing hide() would take the new
  // text away.
  tipBack_->stopAllActions();
  // Only a fresh tip fades in from nothing. While another is still being shown, the text changes
  // in place without a flicker.
  if (!tipTimer_.isRunning()) tipBack_->setOpacity(0);
  tipBack_->runAction(Act::fadeIn(fadeTime));
  tipTimer_ = scheduleOnce(tipTime, [this] {
    tipBack_->runAction(Act::sequence({Act::fadeOut(fadeTime), Act::hide()}));
  });
}
