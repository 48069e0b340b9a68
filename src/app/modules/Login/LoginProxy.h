// Sends the login's requests: over HTTP to the back end, and over the socket to the game server.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Login/LoginEvents.h"
#include "engine/net/TappedRequests.h"
#include "schema/binary/login.h"

class LoginProxy : public Proxy {
 public:
  /// What the last entrance reply said. A missing address is empty.
  struct Entrance {
    std::string serverListURL, loginURL, noticeURL;
    std::string updateListURL, updatePackURL;
    bool openUpdate = false;
  };
  const Entrance& entrance() const { return entrance_; }

  /// Fetches the addresses that the next three requests use.
  void httpGetEntranceInfo(const LoginRequest& request);
  /// Stores the list in the cache and raises `LOGIN_SERVER_LIST_UPDATED`.
  void httpGetServerList(const LoginRequest& request);
  /// The reply may name another account. It is taken only before the login has begun.
  void httpGetLoginInfo(const LoginRequest& request);
  /// Stores the notices in the cache, without a call of `onSuccess`.
  void httpNotice(const LoginRequest& request);
  /// Chooses a server unless one is chosen: for an SDK account the one that the back end recommends, for the
  /// account form of the channel "test" the one that it logs in to anyway.
  void httpRecommendServer(const LoginRequest& request);
  /// `step` tells the requests of one action apart. One that waits for its answer is not sent again.
  void httpAccount(const char* action, const char* step, const AccountRequest& request);

  /// Replaces the connection, if there is one. The account is fixed from here until `disconnect`.
  void connectServer();
  void disconnect();
  /// After the line is lost: no answer will come, and the player may ask again.
  void forgetPending() { pending_.clear(); }
  void loginAuthAccount();
  void selectActorList();
  void selectRandName(int sex = 0);
  void createActor(const Protos::ClientCreateActor& wish);
  void reqEnterGame(std::int64_t actorId, int x = 0, int y = 0);
  void reqDeleteRole(std::int64_t actorId);

  /// A request to the game server that has no answer yet.
  struct Pending {
    pv::MessageKey key;
    std::int64_t actorId = 0;                      // of a request to enter the game
    std::weak_ptr<pv::TappedRequest> tapped = {};  // until the server has dealt with it
  };
  /// Takes the oldest pending request of this kind off the list. Empty for an answer that nobody asked for on
  /// this connection.
  std::optional<Pending> takePending(pv::MessageKey key);

 private:
  /// Sends a request and lists it as pending. Without a connection it leads back to the form.
  void send(pv::RecordRef request, std::int64_t actorId = 0);
  void ask(const std::string& url, const std::string& query,
           std::function<void(const std::optional<std::string>& text)> answer);

  Entrance entrance_;
  std::uint64_t loginInfoAsked_ = 0;
  bool accountFixed_ = false;
  std::vector<Pending> pending_;
  std::map<std::string, AccountRequest> accountsAsked_;  // the answers are still to come
};
