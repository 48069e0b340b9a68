// The bridge to the account system of the channel that the game was installed from.
#pragma once

#include <functional>
#include <string>

namespace pv {

/// A desktop has no channel: its answers come with the next frame from the files "sdk/<call>.json", and calls
/// without such a file have none.
class UserSystemManager {
 public:
  struct Result {
    std::string c2pim_json;  // empty: the SDK answered without a record
  };
  using Handler = std::function<void(const Result&)>;

  static UserSystemManager& getInstance();

  /// Told of every answer to `login` and `extraAPI`. The newest handler takes the place of the one before.
  void registerLoginCallback(Handler handler) { loggedIn_ = std::move(handler); }
  void registerLogoutCallback(std::function<void()> handler) { loggedOut_ = std::move(handler); }

  /// What the channel reports unasked.
  enum class Event { Inited, LoginCanceled, Registered };
  void registerEventCallback(std::function<void(Event)> handler) { reported_ = std::move(handler); }
  /// Whether logins are possible yet.
  bool isInited() const { return inited_; }

  void login() { call("login", {}); }
  void logout();
  void userCenter() { call("userCenter", {}); }
  /// `text` may hold a password: it goes nowhere but to the channel.
  void extraAPI(const std::string& kind, const std::string& text) { call(kind, text); }

  /// Where a new version of the program is to be had; `update` goes there, if it is an https address.
  void setUpdateAddress(const std::string& address) { updateAddress_ = address; }
  void update();

  /// Replaces the files: JSON text, "null" for an answer without a record, or "" for no answer.
  void setScript(std::function<std::string(const std::string& call, const std::string& text)> script) {
    script_ = std::move(script);
  }
  /// A desktop is ready from the start, unless it is told to play a slow channel.
  void setInited(bool inited) { inited_ = inited; }
  /// Makes the channel report this in the next frame.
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
