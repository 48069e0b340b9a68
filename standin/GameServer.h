#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <typeindex>
#include <vector>

#include "Accounts.h"
#include "Connection.h"
#include "Dice.h"
#include "Messages.h"
#include "Refusal.h"
#include "SaveFile.h"
#include "World.h"
#include "schema/binary/remotecall.h"

namespace standin {

/// The order of the pushes that a role gets unasked when it enters the game.
enum class Entry {
  actor,
  scene,
  bag,
  skills,
  skillColumns,
  quests,
  knights,
  formations,
  mail,
  friends,
  chatHistory,
  other
};

/// The game server for `./play` and for the tests. It passes each request to the rule that a feature has
/// added for it; docs/standin.md shows how rules are written.
class GameServer {
 public:
  static constexpr double SAVE_INTERVAL = 2;  // seconds

  struct Options {
    int port = 0;           // 0: any free one
    bool inMemory = false;  // for tests: no socket, seeded dice, and requests are kept in `received`
    /// In the writable folder, beside accounts.json. Empty: everything starts fresh and is not saved.
    std::string saveFile = {};
  };

  /// Throws `pv::Error` if the port is taken.
  explicit GameServer(Options options);
  int port() const { return socket_.port(); }
  /// Closes all connections and saves.
  void shutDown();

  /// Calls `addRules`, and notes the hooks that it adds as those of that feature. See Rules.cpp.
  void addFeature(const std::string& name, void (*addRules)(GameServer&));
  /// Adds the rule for a message or a remote operation: `Answer rule(Role&, const Request&)`. What it
  /// returns, if anything, is sent back. A rule that takes a `Connection&` is also called before the entry.
  template <class Rule>
  void on(Rule rule) {
    setRule(std::function(std::move(rule)), Existing::forbid);
  }
  /// Adds a hook for what roles `notify`: `void hook(Role&, const Event&)`.
  template <class Hook>
  void listen(Hook hook) {
    addHook(std::function(std::move(hook)));
  }
  void onEntry(Entry step, std::function<void(Role&)> push) { entries_.emplace(step, std::move(push)); }
  /// Called once for a world, when it starts without a save or with one that is older than the feature: the
  /// place to create sample people and guilds.
  void onNewWorld(std::function<void(World&)> furnish) {
    furnishers_.push_back({adding_, std::move(furnish)});
  }

  /// Timers of the whole server; a role has its own.
  Timers::Id after(double seconds, std::function<void()> call);
  Timers::Id every(double seconds, std::function<void()> call);
  void cancel(Timers::Id id) { timers_.cancel(id); }

  /// A feature's state that belongs to no role and is not saved, such as the monsters of the scenes.
  template <class State>
  State& transient() {
    return transient_.get<State>();
  }

  Accounts accounts;
  World world;
  Dice dice;

  // For tests.

  /// Like `on`, in place of the real rule.
  template <class Rule>
  void replace(Rule rule) {
    setRule(std::function(std::move(rule)), Existing::replace);
  }
  /// Leaves such requests unanswered from now on.
  template <class Request>
  void ignore() {
    rules_[&Request::TYPE] = nullptr;
  }
  /// Sends to the game's client, or cuts its line.
  void push(pv::RecordRef message);
  void drop();
  bool hasClient() const { return !client_.expired(); }
  /// The next connection is that of another player: `push`, `drop` and `received` leave it out.
  void expectOtherPlayer() { otherIsNext_ = true; }

  /// What the game's client has sent. A remote call is followed by its arguments.
  Messages received;
  template <class Request>
  Request last() const {
    return received.last<Request>();
  }

 private:
  friend class Connection;
  friend class Role;
  using AnyRule = std::function<pv::AnyRecord(Connection&, pv::RecordRef request)>;
  enum class Existing { forbid, replace };
  template <class... Args>
  struct FeatureHook {
    std::string feature;
    std::function<void(Args...)> call;
  };

  template <class Answer, class Sender, class Request>
  void setRule(std::function<Answer(Sender&, const Request&)> rule, Existing existing) {
    if constexpr (requires { typename Request::Results; })
      static_assert(std::is_same_v<Answer, typename Request::Results>, "return the operation's Results");
    else if constexpr (requires { Request::OPERATION; })
      static_assert(std::is_void_v<Answer>, "this operation has no results");
    setRule(Request::TYPE, existing, [rule](Connection& connection, pv::RecordRef request) -> pv::AnyRecord {
      if constexpr (std::is_void_v<Answer>) {
        rule(senderOf<Sender>(connection), *request.get<Request>());
        return {};
      } else {
        return rule(senderOf<Sender>(connection), *request.get<Request>());
      }
    });
  }
  template <class Sender>
  static Sender& senderOf(Connection& connection) {
    if constexpr (std::is_same_v<Sender, Connection>)
      return connection;
    else
      return roleOf(connection);
  }
  template <class Event>
  void addHook(std::function<void(Role&, const Event&)> hook) {
    hooks_[typeid(Event)].push_back(
        {adding_, [hook](Role& role, const void* event) { hook(role, *static_cast<const Event*>(event)); }});
  }

  static Role& roleOf(Connection& connection);
  void setRule(const pv::RecordType& request, Existing existing, AnyRule rule);
  void openWorld();
  void save();
  template <class Part>
  bool load(std::optional<SaveFile>& file, Part& part);
  void furnishForNewFeatures();
  void join(pv::PacketServer::Client client);
  void receive(pv::PacketServer::Client client, pv::NetPacket& packet);
  void answerCall(Connection& connection, const Protos::ClientRemoteCall& call);
  void keep(const Connection& connection, const pv::AnyRecord& request);
  void logMissingRule(const std::string& request);
  /// Runs code of a feature with the server's own tables. A refusal goes to the connection, if there is one;
  /// any other exception is logged as an error.
  void run(Connection* connection, const std::function<void()>& code,
           const pv::RecordType* request = nullptr);

  bool inMemory_;
  std::optional<SaveFile> saveFile_, accountsFile_;
  std::map<const pv::RecordType*, AnyRule> rules_;
  std::map<std::type_index, std::vector<FeatureHook<Role&, const void*>>> hooks_;
  std::multimap<Entry, std::function<void(Role&)>> entries_;
  std::vector<FeatureHook<World&>> furnishers_;
  std::set<std::string> features_;
  std::string adding_;  // the feature whose rules are being added
  std::set<std::string> missingRules_;
  pv::Runtime transient_;
  Timers timers_;
  std::shared_ptr<GameServer*> self_ = std::make_shared<GameServer*>(this);  // the app may outlive it
  std::map<pv::PacketServer::Client, std::shared_ptr<Connection>> connections_;
  std::weak_ptr<Connection> client_;
  bool otherIsNext_ = false;
  pv::PacketServer socket_;
};

/// Adds the rules of all features; see Rules.cpp.
void addRules(GameServer& server);

}  // namespace standin
