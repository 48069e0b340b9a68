#include "app/modules/Login/Components/LoginView.h"

#include "app/common/SDKUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Login/Components/SdkLoginView.h"
#include "app/modules/Login/Components/SmallComponent.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"

using namespace pv;

/// What can be done there depends on whether the account has a phone.
static void openAccountSafety() {
  const std::string name = Cache::loginCache().getUserName();
  if (name.empty())
    return EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {langReader::getString(101076)});
  EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_CHECK_BIND,
                                 {{.userName = name, .onSuccess = [name](const std::string& phone) {
                                     Cache::loginCache().setLoginAccountInfo({name, !phone.empty()});
                                     Config::enter(LoginView::module_account_safe_view);
                                   }}});
}

Node::Ptr newLoginView() {
  if (settings().SDK_LOGIN) return newSdkLoginView();
  auto& cache = Cache::loginCache();
  const auto view = LayoutFile::load(ResDefine::LOGIN_LAYOUT_PATH_lOGIN);
  const auto account = LayoutFile::child<TextField>("accout_TextField", view);
  const auto password = LayoutFile::child<TextField>("passport_TextField", view);
  account->setString(cache.getUserName());
  password->setString(cache.getPassword());
  if (const auto& server = cache.getLoginServerInfo())
    LayoutFile::child<pv::Label>("curServerName", view)->setString(server.caption());

  // What is typed when the answer comes counts, if the form is still there.
  const auto keep = [weakAccount = std::weak_ptr(account), weakPassword = std::weak_ptr(password)] {
    const auto name = weakAccount.lock(), word = weakPassword.lock();
    if (!name || !word || !name->isRunning()) return false;
    Cache::loginCache().setUserName(name->getString());
    Cache::loginCache().setPassword(word->getString());
    return true;
  };
  LayoutFile::child<pv::Button>("loginBtn", view)->onClick([keep](Widget&) {
    Cache::loginCache().removeActorList();
    EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO, {{.onSuccess = [keep] {
                                     if (keep())
                                       EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON,
                                                                      {LoginCommand::login});
                                   }}});
  });
  LayoutFile::child<pv::Button>("toServerBtn", view)->onClick([keep](Widget&) {
    keep();
    EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::serverListView});
  });
  LayoutFile::child<pv::Button>("btn_notice", view)->onClick([](Widget&) {
    EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_VIEW,
                                   {.viewPath = UIMap::NOTICE_VIEW,
                                    .mask = {.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true}});
  });
  const double right = view->getContentSize().width - 20, top = view->getContentSize().height - 20;
  const auto registration = SmallComponent::newRegisterAcountBtn(
      {.x = right, .y = top, .anchorPoint = PVUI::POINT_RIGHT_TOP, .onClick = [] {
         Config::enter(LoginView::module_register_account_view);
       }});
  view->addChild(registration);
  view->addChild(SmallComponent::newAcountSafeBtn({.x = right - registration->getContentSize().width - 10,
                                                   .y = top,
                                                   .anchorPoint = PVUI::POINT_RIGHT_TOP,
                                                   .onClick = [keep] {
                                                     keep();
                                                     openAccountSafety();
                                                   }}));
  view->addChild(PVUI::newParticle({.x = 250, .y = 1200, .src = "UI/login/rain.json"}), 9999);
  view->addChild(PVUI::newButton({.x = 250,
                                  .y = 165,
                                  .width = 150,
                                  .height = 54,
                                  .text = "facebook登录",
                                  .onClick = [](auto&, auto) { SDKUtil::FaceBookLogin(); }}),
                 9999);

  // Asked once the form stands, so that an answer finds it.
  EventDispatcher::dispatchEvent(
      EventType::LOGIN_HTTP_GET_ENTRANCE_INFO,
      {{.onSuccess =
            [] {
              EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO);
              EventDispatcher::dispatchEvent(EventType::NOTICE_UPDATE_DATA);
            },
        .onFailed =
            [] {
              EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {langReader::getString(101079)});
            }}});
  return view;
}
