/*
 * Runs the login as a chain in which each step starts the next: connection made, account accepted,
 * role list received, role chosen or created, game entered. HTTP requests pass straight to the
 * proxy and report through their own callbacks. Answers to the socket requests, apart from the
 * random name, must first be claimed with takePending(), so one that nobody waits for is dropped.
 * The same chain serves a reconnection during the game: screen() is then null, and played_ tells
 * which role to return to.
 */
#include "app/modules/Login/LoginController.h"

#include "app/common/HttpUtil.h"
#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/public/LoadingView.h"
#include "app/globalvar/Settings.h"
#include "app/managers/FlowManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Login/Components/LinkBackLayer.h"
#include "app/modules/Login/Components/LoginTipView.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginModule.h"
#include "app/modules/Login/LoginProxy.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

namespace {

// Travels as an event, and this controller listens for it only between _onShow() and _onHide(), so
// showTips() does not see a tip raised while the login is hidden.
void tip(int text) {
  EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {langReader::getString(text)});
}

// Goes to MsgManager directly and so does not depend on the login's own tip line.
void refused(int result) { MsgManager::showRollTipsMsg(Lang::ActorMgr(result)); }

}  // namespace

std::shared_ptr<View> LoginController::_initViewClass() { return std::make_shared<LoginModule>(); }
Proxy* LoginController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::LOGIN); }
LoginProxy& LoginController::proxy() { return getProxy<LoginProxy>(); }

// The unchecked cast holds because _initViewClass() makes a LoginModule. The caller's copy of the
// pointer keeps the view alive while it is used.
std::shared_ptr<LoginModule> LoginController::screen() const {
  return isShow() ? std::static_pointer_cast<LoginModule>(getView()) : nullptr;
}

// What is registered here stays active while the login is hidden. A reconnection during the game
// needs that, since its connection events and answers arrive without a login screen.
void LoginController::_onInit() {
  forward<&LoginProxy::httpGetEntranceInfo>(EventType::LOGIN_HTTP_GET_ENTRANCE_INFO);
  forward<&LoginProxy::httpGetServerList>(EventType::LOGIN_HTTP_SERVERLIST);
  forward<&LoginProxy::httpGetLoginInfo>(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO);
  forward<&LoginProxy::httpNotice>(EventType::LOGIN_HTTP_NOTICE);
  forward<&LoginProxy::httpRecommendServer>(EventType::LOGIN_HTTP_RECOMMEND_SRV);
  // Deduces the request type from each event, so every account request gets its own askAccount().
  // A new one needs only ACTION and STEP in its type and an entry in the list below.
  const auto listenForAccounts = [this]<class... Request>(const Event<Request>&... events) {
    (listen(events, &LoginController::askAccount<Request>), ...);
  };
  listenForAccounts(EventType::LOGIN_HTTP_CHECK_ACCOUNT_VALID, EventType::LOGIN_HTTP_CHECK_BIND,
                    EventType::LOGIN_HTTP_REGISTER, EventType::LOGIN_HTTP_PHONE_BIND_CODE,
                    EventType::LOGIN_HTTP_PHONE_BIND, EventType::LOGIN_HTTP_PHONE_UNBIND_CODE,
                    EventType::LOGIN_HTTP_PHONE_UNBIND, EventType::LOGIN_HTTP_CHANGE_PASSWORD,
                    EventType::LOGIN_HTTP_FIND_PASSWORD_CODE, EventType::LOGIN_HTTP_FIND_PASSWORD);
  listen(EventType::LOGIN_DELETE_ROLE, &LoginController::deleteRole);
  listen(EventType::NOTICE_UPDATE_DATA, &LoginController::showNoticeOnce);
  listen(EventType::LOGIN_COMMON, &LoginController::command);
  // A finished connection leads straight to the account check, at the first login as well as at a
  // reconnection.
  forward<&LoginProxy::loginAuthAccount>(EventType::SESSION_CONNECT_SUCCESS);
  listen(EventType::SESSION_CONNECT_FAILED, &LoginController::disconnected);
  listen(&LoginController::onLoginAuth);
  listen(&LoginController::onSelectActorList);
  listen(&LoginController::onSelectRandName);
  listen(&LoginController::onCreateActor);
  listen(&LoginController::onReqEnterGame);
  listen(&LoginController::onDeleteActor);
  listen(Proto::Command::ECmdCoreCommand::ECmdCoreKillUser, &LoginController::onKickedOut);
}

void LoginController::_onShow(const std::any&) {
  listen(EventType::LOGIN_SHOW_TIPS, &LoginController::showTips);
  listen(EventType::LOGIN_ENTER_VIEW, &LoginController::enterView);
  // Back at the login no role counts as played, so a lost connection has nothing to resume.
  played_ = 0;
  Cache::loginCache().readLocalSavedInfo();
  // Until this is true the module builds only the logo page, which has no place for the form, and
  // the music waits as well.
  if (FlowManager::getISPlayNotice()) {
    open(LoginView::module_login_view);
    SoundManager::playMusic("10000");
  }
  HttpUtil::reportStep(ReportStepType::STEP_5);
}

// Takes back only the two listeners of _onShow(). Those of _onInit() remain for the reconnection.
void LoginController::_onHide() {
  unlisten(EventType::LOGIN_SHOW_TIPS, &LoginController::showTips);
  unlisten(EventType::LOGIN_ENTER_VIEW, &LoginController::enterView);
  LoginTipView::close();
  SoundManager::stopMusic();
}

// The type alone picks the action and step; the values travel in the AccountRequest base, so one
// proxy method serves all the account forms.
template <class Request>
void LoginController::askAccount(const Request& request) {
  proxy().httpAccount(Request::ACTION, Request::STEP, request);
}
void LoginController::deleteRole() { open(LoginView::module_delete_role_view); }

void LoginController::showTips(const EventType::LoginShowTips& shown) {
  if (const auto host = screen()) host->showTopTips(shown.text);
}

void LoginController::enterView(const EventType::LoginEnterView& view) { open(view.id); }

// The screen is checked before the disconnect. If a send fails during a reconnection, the proxy
// asks for the form while the login is hidden, and this call must then leave the connection and
// the pending requests alone.
void LoginController::open(LoginView view) {
  const auto host = screen();
  if (!host) return;
  // Nothing of the last account may arrive at the form.
  if (view == LoginView::module_login_view) proxy().disconnect();
  host->showComponentView(view);
}

void LoginController::command(const EventType::LoginCommon& asked) {
  switch (asked.command) {
    case LoginCommand::login:
      return tryLogin();
    case LoginCommand::serverListView:
      return tryOpenServerList();
    case LoginCommand::noticeView:
      if (const auto host = screen()) host->showNoticeView(asked.isVisible);
      return;
    case LoginCommand::loginView:
      return open(LoginView::module_login_view);
    case LoginCommand::lockScreen:
      if (const auto host = screen()) host->showCircleLockScreen(asked.isVisible);
  }
}

void LoginController::tryOpenServerList() {
  const auto& cache = Cache::loginCache();
  // The account is checked before the password, so with both missing the player is told about the
  // account first.
  if (!cache.isUserNameValid()) return tip(101076);  // enter an account
  if (!cache.isPasswordValid()) return tip(101077);  // enter a password
  open(LoginView::module_server_view);
}

// Only starts the connection. The account is sent later, when SESSION_CONNECT_SUCCESS arrives.
void LoginController::tryLogin() {
  if (!settings().IGONRE_REQ_LOGIN_LIST) {
    const auto& server = Cache::loginCache().getLoginServerInfo();
    if (!server) return tip(101079);  // no server information
    if (server.status() == ServerStatus::server_state_fixed) {
      // The longer notice appears only if it has text; the short tip follows in either case, and
      // no connection is tried.
      const auto& notice = Cache::loginCache().getFixedTip();
      if (notice && !notice->content.empty()) LoginTipView::show(notice->content);
      return tip(101068);  // the server is being maintained
    }
    // The lock is lifted by disconnected(), by a refused account or by the role list, and
    // otherwise by its own timeout.
    if (const auto host = screen()) host->showCircleLockScreen(true);
  }
  proxy().connectServer();
}

void LoginController::showNoticeOnce() {
  // The flag falls before the request leaves, so a further NOTICE_UPDATE_DATA asks for nothing,
  // whatever became of the first request.
  if (std::exchange(showNotice_, false)) proxy().httpNotice({});
}

void LoginController::disconnected() {
  // The answers to these requests died with the connection. An entry left behind would claim an
  // answer that belongs to a later one.
  proxy().forgetPending();
  HttpUtil::reportBug(BugInfoType::LOGIN_LOGIN_SERVER_FAILED, "连接登录服失败了！");
  PVUI::closeAllWaiting();
  // At the login the player can simply try again. In the game the link-back layer appears, but
  // only if a role had been entered.
  if (const auto host = screen()) {
    host->showCircleLockScreen(false);
    return tip(101065);  // the connection was lost
  }
  if (played_ != 0) LinkBackLayer::show();
}

void LoginController::onLoginAuth(const Protos::ServerLoginAuth& answer) {
  if (!proxy().takePending(Protos::ClientLoginAuth::KEY)) return;
  // Goes on without looking at the screen, because a reconnection passes through here with the
  // login hidden.
  if (answer.result == 0) return proxy().selectActorList();
  // A lost line leads here when the password has changed meanwhile.
  if (!screen()) FlowManager::backToLogin();
  // Asked afresh, since backToLogin() may just have brought the screen up.
  if (const auto host = screen()) {
    host->showCircleLockScreen(false);
    host->showTopTips(Lang::ActorMgr(answer.result));
  }
}

void LoginController::onSelectActorList(const Protos::ServerSelectActorList& answer) {
  if (!proxy().takePending(Protos::ClientSelectActorList::KEY)) return;
  const auto host = screen();
  // Without a screen the role is looked up by id: if played_ is 42 and the list holds 7 and 42,
  // role 42 is entered with no choice offered.
  if (!host) {
    // The line was lost during the game: back to the same role, if it still exists.
    for (const auto& role : answer.actorList)
      if (role.actorId == played_) return proxy().reqEnterGame(played_);
    return;
  }
  host->showCircleLockScreen(false);
  Cache::loginCache().setLoginServerReturn({.defaultId = answer.defaultId, .actorList = answer.actorList});
  // An account with roles goes to the selection; an empty list leads to the creation, and only
  // then is STEP_8 reported.
  if (!answer.actorList.empty()) return open(LoginView::module_select_role_view);
  open(LoginView::module_create_role_view);
  HttpUtil::reportStep(ReportStepType::STEP_8);
}

// There is nothing to claim, because selectRandName() records no pending request. A failed answer
// leaves the name field as it is.
void LoginController::onSelectRandName(const Protos::ServerSelectRandName& answer) {
  if (const auto host = screen(); host && answer.result == 0) host->showRandName(answer.actorName);
}

void LoginController::onCreateActor(const Protos::ServerCreateActor& answer) {
  // The entry is kept, not just tested, because its weak reference to the tap is locked at the
  // end.
  const auto request = proxy().takePending(Protos::ClientCreateActor::KEY);
  if (!request) return;
  if (answer.result != 0) {
    refused(answer.result);
    return HttpUtil::reportBug(BugInfoType::CREATE_ROLE_FAILED, "创号失败了！");
  }
  Cache::playerCache().setCreateRole(true);
  Cache::loginCache().setLoginServerReturn({.actorId = answer.actorId});
  Cache::serverTimeCache().setRoleCreateTime(answer.createtime);
  // The new role is entered at once, without passing the role selection.
  proxy().reqEnterGame(answer.actorId);
  // The player waits for the game, or he could make a second role.
  PimNetEngine::whenDealtWith([order = request->tapped.lock()] {});
}

void LoginController::onReqEnterGame(const Protos::ServerReqEnterGame& answer) {
  const auto request = proxy().takePending(Protos::ClientReqEnterGame::KEY);
  if (!request) return;
  if (answer.result != 0) {
    // A refusal during a reconnection leaves the game for the login. At the login itself the
    // preload layer is removed and the server list opens, so that another server can be tried.
    if (LinkBackLayer::isShow()) return FlowManager::backToLogin();
    if (const auto host = screen()) host->showLoading(false);
    return open(LoginView::module_server_view);
  }
  auto& cache = Cache::loginCache();
  if (cache.getLoginServerInfo()) cache.setLoginedServerInfo(cache.getLoginServerInfo());
  // Overwrites a reason that onKickedOut() may have stored for an earlier connection.
  cache.setNetClosedReason(-1);
  // The id comes from the claimed request, since only the result is read from the answer. It must
  // be set before the scene is entered, which receives it below.
  played_ = request->actorId;
  LinkBackLayer::close();
  FlowManager::enterGameScene({.server = cache.getServerId(), .id = played_});
  UIPublic::setIsFirstEnter(true);
  UIPublic::CreateLoadingView();
  EventDispatcher::dispatchEvent(EventType::LOGIN_LOGIN_GAME_SERVER_SUCCESS);
  HttpUtil::reportStep(ReportStepType::STEP_9);
}

// Only stores the reason; the screen, the connection and the pending requests stay as they are.
void LoginController::onKickedOut(const Proto::Game::SIntType& reason) {
  Cache::loginCache().setNetClosedReason(reason.value);
}

void LoginController::onDeleteActor(const Protos::ServerDeleteActor& answer) {
  if (!proxy().takePending(Protos::ClientDeleteActor::KEY)) return;
  if (answer.result != 0) return refused(answer.result);
  // Confirming runs the whole login again. That fetches a new role list, which is needed because
  // nothing here takes the deleted role out of the cached one.
  PVUI::tipsWindowShow({.text = Lang::ClientTexts("delete_role_tips_3"), .callfunc = [] {
                          EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login});
                        }});
}
