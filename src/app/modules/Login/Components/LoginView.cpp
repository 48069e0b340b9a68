/*
 * Picks the SDK's login view or the game's own form, according to the settings, and runs the
 * latter. The form asks for the entrance first; its success starts the requests for login data,
 * notices and the recommended server. Logging in refreshes the login data, then stores the typed
 * account and password in the login cache and sends the login command. The server list and the
 * account safety view also open after the input has been stored.
 */
#include "app/modules/Login/Components/LoginView.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/globalvar/Settings.h"
#include "app/managers/SDKUtil.h"
#include "app/modules/Login/Components/SdkLoginView.h"
#include "app/modules/Login/Components/SmallComponent.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/widgets/TextField.h"

using EventDispatcher::dispatchEvent;

namespace {

void showTip(int textId) { dispatchEvent(EventType::LOGIN_SHOW_TIPS, {langReader::getString(textId)}); }

void openNotices() { openDimmedView(UIMap::NOTICE_VIEW); }

/// The entrance tells where the login data and the notices are.
void requestEntrance() {
  const auto requestRest = [] {
    dispatchEvent(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO);
    dispatchEvent(EventType::NOTICE_UPDATE_DATA);
    dispatchEvent(EventType::LOGIN_HTTP_RECOMMEND_SRV);
  };
  const auto failed = [] { showTip(101079); };  // no server information
  // After a failure the three other requests are not sent. The player sees a tip, and a login
  // attempt that fails will ask for the entrance again.
  dispatchEvent(EventType::LOGIN_HTTP_GET_ENTRANCE_INFO, {{.onSuccess = requestRest, .onFailed = failed}});
}

class LoginForm : public Component {
 public:
  LoginForm() : Component(ResDefine::LOGIN_LAYOUT_PATH_lOGIN) {}

 private:
  void setUp() override {
    const auto& cache = Cache::loginCache();
    ui.setText("accout_TextField", cache.getUserName());
    ui.setText("passport_TextField", cache.getPassword());
    // Covers a server that the cache already knows; the listener below covers one that arrives
    // later.
    showServer();
    listen(EventType::LOGIN_RECOMMEND_SERVER_UPDATED, &LoginForm::showServer);
    ui.onTap("loginBtn", [this] { logIn(); });
    ui.get<pv::TextField>("passport_TextField")->onReturn([this] { logIn(); });
    ui.onTap("toServerBtn", [this] { openServerList(); });
    ui.onTap("btn_notice", openNotices);
    addAccountButtons();
    addChild(PVUI::newParticle({.x = 250, .y = 1200, .src = "UI/login/rain.json"}), 9999);
    addChild(PVUI::newButton({.x = 250,
                              .y = 165,
                              .width = 150,
                              .height = 54,
                              .text = "第三方登录",
                              .style = {.normal = {.label = {.size = 24, .color = PVUI::COLOR_WHITE}}},
                              .onClick = [] { SDKUtil::FaceBookLogin(); }}),
             9999);
    // Comes last, so that an answer which arrives at once finds the listener for the recommended
    // server in place.
    requestEntrance();
  }

  void showServer() {
    // With no server in the cache yet, the label keeps its present text.
    if (const auto& server = Cache::loginCache().getLoginServerInfo())
      ui.setText("curServerName", server.caption());
  }

  void addAccountButtons() {
    const double right = getContentSize().width - 20;
    const double top = pv::winSize().height - 20;
    const auto registration = SmallComponent::newRegisterAcountBtn(
        {.x = right, .y = top, .anchorPoint = PVUI::POINT_RIGHT_TOP, .onClick = [] {
           Config::enter(LoginView::module_register_account_view);
         }});
    addChild(registration);
    // Placed by the measured width of the registration button, so the gap of 10 stays when that
    // button's size changes.
    addChild(SmallComponent::newAcountSafeBtn({.x = right - registration->getContentSize().width - 10,
                                               .y = top,
                                               .anchorPoint = PVUI::POINT_RIGHT_TOP,
                                               .onClick = [this] { openAccountSafety(); }}));
  }

  void storeInput() {
    Cache::loginCache().setUserName(ui.getText("accout_TextField"));
    Cache::loginCache().setPassword(ui.getText("passport_TextField"));
  }

  void logIn() {
    // Drops the roles of an earlier login, so that they do not remain in the cache if this attempt
    // fails or is for another account.
    Cache::loginCache().removeActorList();
    // The answer may bring another account, so the input is stored after it.
    const auto connect = owned([this] {
      Config::lockScreen(false);
      storeInput();
      dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login});
    });
    // Uses nothing of the form, so unlike connect it needs no owned(), and it can unlock the
    // screen even if the form has gone.
    const auto askAgain = [] {
      Config::lockScreen(false);
      showTip(101079);  // no server information
      requestEntrance();
    };
    // Locked before the request, since an answer during the dispatch would otherwise unlock first
    // and leave the screen locked for good. For the same reason both callbacks begin by unlocking.
    Config::lockScreen(true);
    dispatchEvent(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO, {{.onSuccess = connect, .onFailed = askAgain}});
  }

  void openServerList() {
    storeInput();
    dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::serverListView});
  }

  /// What that view offers depends on whether the account is bound to a phone.
  void openAccountSafety() {
    storeInput();
    const std::string name = Cache::loginCache().getUserName();
    if (name.empty()) return showTip(101076);  // type an account
    // The name is captured by value, so the answer is stored with the account that was asked
    // about, whatever the field holds by then. An empty phone means that none is bound.
    const auto open = owned([name](const std::string& phone) {
      Config::lockScreen(false);
      Cache::loginCache().setLoginAccountInfo({.userName = name, .hasBind = !phone.empty()});
      Config::enter(LoginView::module_account_safe_view);
    });
    // After a failed check it is unknown whether a phone is bound, so the form stays and the
    // safety view does not open.
    const auto stay = owned([] { Config::lockScreen(false); });
    Config::lockScreen(true);  // a login begun meanwhile would end with this form
    dispatchEvent(EventType::LOGIN_HTTP_CHECK_BIND,
                  {{.userName = name, .onSuccess = open, .onFailed = stay}});
  }
};

}  // namespace

pv::Node::Ptr newLoginView() { return settings().SDK_LOGIN ? newSdkLoginView() : pv::make<LoginForm>(); }
