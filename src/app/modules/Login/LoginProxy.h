// All that the login sends: four requests to the back end, and the way to the game server and into the game.
#pragma once

#include <optional>

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Login/LoginEvents.h"
#include "schema/binary/login.h"

class LoginProxy : public Proxy {
 public:
  /// Where the other three are asked; `onSuccess` or `onFailed` follows when an answer comes.
  void httpGetEntranceInfo(const LoginRequest& request);
  /// The list itself is told by `LOGIN_SERVER_LIST_UPDATED`.
  void httpGetServerList(const LoginRequest& request);
  /// An answer may bring another account.
  void httpGetLoginInfo(const LoginRequest& request);
  void httpNotice(const LoginRequest& request);
  /// A server for the account of a channel's SDK, unless one is chosen.
  void httpRecommendServer();
  /// `step` tells the requests of one action apart.
  void httpAccount(const char* action, const char* step, const AccountRequest& request);

  void connectServer();
  void loginAuthAccount();
  void selectActorList();
  void selectRandName(int sex = 0);
  void createActor(const Protos::ClientCreateActor& wish);
  void reqEnterGame(std::int64_t actorId, int x = 0, int y = 0);
  /// The role that the server was last asked to let in.
  std::int64_t enteringRole() const { return entering_; }
  void reqDeleteRole(std::int64_t actorId);

 private:
  void ask(const std::string& url, const std::string& query,
           std::function<void(const std::optional<std::string>& text)> answer);

  std::string serverListURL_, loginURL_, noticeURL_;
  std::uint64_t loginInfoAsked_ = 0;
  std::int64_t entering_ = 0;
  std::shared_ptr<LoginProxy*> self_ = std::make_shared<LoginProxy*>(this);
};
