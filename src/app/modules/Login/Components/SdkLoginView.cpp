/*
 * Runs the login as a chain of steps. Each call of `logIn` looks at the login cache and asks for
 * the first thing missing: the account from the SDK, then a server, then the connection. Calls
 * come from a tap or from the automatic login, and answers come back as events or callbacks. While
 * an account or a server is being asked for, `disable` locks the button; `enable` unlocks it,
 * called by an answer or by the timer.
 */
#include "app/modules/Login/Components/SdkLoginView.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/AlertManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Login/AgentLogin.h"
#include "app/modules/Login/Components/DravikAppStoreLoginPanel.h"
#include "app/modules/Login/Components/SmallComponent.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Channels.h"
#include "config/Startup.h"
#include "engine/device/UserSystemManager.h"
#include "engine/files/Json.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

constexpr double answerTimeout = 8;

void reportFailure(const std::string& text) { HttpUtil::reportBug(BugInfoType::LOGIN_SDK_FAILED, text); }

void openCustomerService() {
  // Channels with a customer service of their own get the one in the SDK; the others open the
  // game's module, with `closeOthers` off so that the login stays open.
  if (Channels::hasCustomerService(agentConfig().getRealAgent()))
    return UserSystemManager::getInstance().extraAPI(AgentConfig::SDK_OPEN_CUSTOMERSERVICE, "");
  openModule(ModuleType::CUSTOMER_SERVICE, {.closeOthers = false});
}

/// The button is disabled while the SDK or the back end is asked, until the answer or the timeout.
class SdkLoginView : public Component {
  void setUp() override {
    const Size screen = winSize();
    const auto strip = PVUI::newHBox({.x = 40,
                                      .y = screen.height - 30,
                                      .anchorPoint = PVUI::POINT_LEFT_TOP,
                                      .margin = 30,
                                      .autoSize = true,
                                      .linearGravity = Gravity::CenterVertical});
    strip->addChild(newStripButton("notice_btn", [] {
      EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::noticeView});
    }));
    if (agentConfig().canShowCustomService())
      strip->addChild(newStripButton("customer_btn", openCustomerService));
    strip->forceDoLayout();
    addChild(strip);
    addChild(PVUI::newImage(
        {.x = screen.width / 2, .y = screen.height * 0.75, .style = {.src = AgentResConfig::getLogo()}}));
    enter_ = SmallComponent::newEnterGameBtn(
        {.x = screen.width / 2, .y = screen.height / 4 - 10, .onClick = [this] { logIn(true); }});
    addChild(enter_);

    // The SDK may be ready before or after this form opens. This event covers the later case; the
    // next-frame call below covers the earlier one, when the event may have gone out already.
    listen(EventType::LOGIN_SDK_INIT_SUCCESS, &SdkLoginView::autoLogin);
    listen(EventType::LOGIN_SDK_LOGIN_CANCELED, &SdkLoginView::enable);
    listen(EventType::LOGIN_RECOMMEND_SERVER_UPDATED, &SdkLoginView::enable);
    if (UserSystemManager::getInstance().isInited()) autoLoginTimer_ = onNextFrame([this] { autoLogin(); });

    // The entrance tells where the notices are.
    EventDispatcher::dispatchEvent(
        EventType::LOGIN_HTTP_GET_ENTRANCE_INFO,
        {{.onSuccess = [] { EventDispatcher::dispatchEvent(EventType::NOTICE_UPDATE_DATA); }}});
  }

  static Ptr newStripButton(const char* picture, std::function<void()> onClick) {
    auto button = PVUI::newCtrlButton(
        {.src = ResManager::getRes(ResType::LOGIN, picture), .onClick = std::move(onClick)});
    button->setName(picture);
    return button;
  }

  void enable() {
    // Stopped first, so that a timeout left from this request cannot unlock the button during a
    // later one.
    enableBtnsTimer_.stop();
    enter_->setEnabled(true);
  }
  void disable() {
    enter_->setEnabled(false);
    // An answer that never comes would otherwise leave the button locked; after 8 s the player can
    // tap again.
    enableBtnsTimer_ = scheduleOnce(answerTimeout, [this] { enable(); });
  }

  void autoLogin() {
    // The init event can arrive while the next-frame call is still waiting; stopping the timer
    // keeps the automatic login from running twice.
    autoLoginTimer_.stop();
    logIn(false);
  }

  /// Gets the account, then a server, then connects. Only a tap takes the last step.
  void logIn(bool tapped) {
    const auto& cache = Cache::loginCache();
    // With neither name nor server, this call only asks the SDK; with a name but no server, it
    // only asks for a recommended server. With both, a tap sends the login command, while the
    // automatic login just unlocks the button.
    if (!cache.isUserNameValid()) return askSdk();
    if (!cache.getLoginServerInfo()) {
      disable();
      return EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_RECOMMEND_SRV);
    }
    if (!tapped) return enable();
    EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login});
  }

  void askSdk() {
    const auto answered = owned([this](const UserSystemManager::Result& result) { onSdkAnswer(result); });
    if (Channels::hasAccountPanel(settings().AGENT_CODE)) {
      DravikAppStoreLoginPanel::show({.callback = answered});
    } else {
      UserSystemManager::getInstance().registerLoginCallback(answered);
      UserSystemManager::getInstance().login();
    }
    disable();
  }

  void onSdkAnswer(const UserSystemManager::Result& result) {
    // Empty text, invalid JSON and JSON that is not an object are only reported; the button then
    // comes back with the timeout.
    if (result.c2pim_json.empty()) return reportFailure("SDK登录失败，返回的dict为空！");
    const auto data = jsonDecode(result.c2pim_json);
    if (!data || !data->isRecord()) return reportFailure("SDK登录失败，解析dict失败！");
    if ((*data)["us_type"].isNull()) return;
    if ((*data)["tokenKey"].isNull()) {
      AlertManager::show({.title = langReader::getString(100040),        // notice
                          .contentText = langReader::getString(100045),  // the login has expired
                          .contentTextWidth = 300,
                          .yes = true,
                          .yesText = langReader::getString(100043),  // got it
                          .mask = true});
      reportFailure("SDK登录失败，返回的tokenKey为空！");
      return enable();
    }
    // The account counts even if the form has closed meanwhile.
    const auto enableButton = owned([this] { enable(); });
    AgentLogin::getUserInfo(
        *data,
        [enableButton](const AgentLogin::User& user) {
          HttpUtil::reportStep(ReportStepType::STEP_6);
          // Set before the success event goes out, so that its listeners find the new token. An
          // empty one leaves the current token in place.
          if (!user.token.empty()) agentConfig().tokenKey = user.token;
          if (!user.name.empty()) {
            Cache::loginCache().setUserName(user.name);
            EventDispatcher::dispatchEvent(EventType::LOGIN_SDK_LOGIN_SUCCESS);
          } else {
            // Without a name there is no account to go on with, so the button is given back for
            // another try.
            enableButton();
          }
        },
        [enableButton](const HttpUtil::Failure& failure) {
          enableButton();
          reportFailure(
              formatText("SDK登录成功，但登录PHP失败！code:%s reason:%s", failure.code, failure.reason));
        });
  }

  SmallComponent::ButtonPtr enter_;
  Timer autoLoginTimer_, enableBtnsTimer_;
};

}  // namespace

Node::Ptr newSdkLoginView() { return make<SdkLoginView>(); }
