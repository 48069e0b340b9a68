// The bridge to the account SDK of the distribution channel that the game was installed from.
#pragma once

#include <functional>
#include <string>

namespace pv {

/// The desktop has no SDK: answers come in the next frame from the files "sdk/<call>.json". A call without
/// such a file is not answered.
class UserSystemManager {
 public:
  struct Result {
    std::string c2pim_json;  // empty: the SDK answered without a record
  };
  using Handler = std::function<void(const Result&)>;

  static UserSystemManager& getInstance();

  /// Sets the callback for the answers to `login` and `extraAPI`, replacing the previous one.
  void registerLoginCallback(Handler handler) { loggedIn_ = std::move(handler); }
  void registerLogoutCallback(std::function<void()> handler) { loggedOut_ = std::move(handler); }

  /// Events that the SDK sends on its own.
  enum class Event { Inited, LoginCanceled, Registered };
  void registerEventCallback(std::function<void(Event)> handler) { reported_ = std::move(handler); }
  /// Whether the SDK is ready for logins.
  bool isInited() const { return inited_; }

  void login() { call("login", {}); }
  void logout();
  void userCenter() { call("userCenter", {}); }
  /// `text` may hold a password: it is passed only to the SDK.
  void extraAPI(const std::string& kind, const std::string& text) { call(kind, text); }

  /// Sets the download URL of a new program version. `update` opens it if it is https.
  void setUpdateAddress(const std::string& address) { updateAddress_ = address; }
  void update();

  /// For tests: a callback that answers in place of the files, with JSON text, "null" for an answer without a
  /// record, or "" for no answer.
  void setScript(std::function<std::string(const std::string& call, const std::string& text)> script) {
    script_ = std::move(script);
  }
  /// True by default on a desktop; false simulates a slow SDK.
  void setInited(bool inited) { inited_ = inited; }
  /// Simulates an SDK event in the next frame.
  void report(Event event);

 private:
  friend class Runtime;
  UserSystemManager();
  void call(const std::string& name, const std::string& text);

  Handler loggedIn_;
  std::function<void()> loggedOut_;
  std::function<void(Event)> reported_;
  bool inited_ = true;
  std::function<std::string(const std::string&, const std::string&)> script_;
  std::string updateAddress_;
};

}  // namespace pv

using pv::UserSystemManager;
