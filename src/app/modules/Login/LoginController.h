// Leads from the login screen into the game. It turns the screens' events into requests, and opens the next
// screen when the server answers.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Login/LoginEvents.h"
#include "schema/binary/login.h"

namespace Proto::Game {
struct SIntType;
}
class LoginModule;
class LoginProxy;

class LoginController : public Controller {
 protected:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void _onShow(const std::any& values) override;
  void _onHide() override;

 private:
  template <class Request>
  void askAccount(const Request& request);
  /// Fetches the notices, which open when the player asks for them.
  void showNoticeOnce();
  void command(const EventType::LoginCommon& command);
  void showTips(const EventType::LoginShowTips& tip);
  void enterView(const EventType::LoginEnterView& view);
  void deleteRole();

  void disconnected();
  void onLoginAuth(const Protos::ServerLoginAuth& answer);
  void onSelectActorList(const Protos::ServerSelectActorList& answer);
  void onSelectRandName(const Protos::ServerSelectRandName& answer);
  void onCreateActor(const Protos::ServerCreateActor& answer);
  void onReqEnterGame(const Protos::ServerReqEnterGame& answer);
  void onDeleteActor(const Protos::ServerDeleteActor& answer);
  void onKickedOut(const Proto::Game::SIntType& reason);

  LoginProxy& proxy();
  /// Null while the login screen is not shown.
  std::shared_ptr<LoginModule> screen() const;
  void open(LoginView view);
  void tryLogin();
  void tryOpenServerList();

  bool showNotice_ = true;   // the notices are fetched once in a run
  std::int64_t played_ = 0;  // id of the role being played
};
