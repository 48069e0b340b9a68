#pragma once

#include <functional>
#include <string>
#include <typeindex>
#include <vector>

#include "Saved.h"
#include "ServerTime.h"
#include "engine/core/Runtime.h"
#include "schema/binary/default.h"

namespace standin {

class Connection;
class GameServer;
class World;

/// What every role has. Features add their own with `Role::state`.
struct RoleData {
  Protos::ServerCreateMainActor actor;  // change it with `setProperty`, which also tells the client
  Protos::ServerActorEnterScene place;
  std::int64_t instance = 0;     // tells apart private copies of a scene; 0: the shared one
  std::string account;           // empty for the sample people
  std::uint32_t createtime = 0;  // short time
  bool tester = false;           // may call the operations of `ITest`
  SAVED(RoleData, actor, place, instance, account, createtime, tester);
};

/// A player's character, online or not. Rules treat both alike: what is sent to an offline role is dropped.
/// A role can be deleted, so states and timers keep its id, not its address.
class Role : public RoleData {
 public:
  Role(GameServer& server, RoleData data) : RoleData(std::move(data)), server_(server) {}

  std::int64_t id() const { return actor.actorId; }
  const std::string& name() const { return actor.actorName; }
  bool isOnline() const { return connection_ != nullptr; }
  GameServer& server() const { return server_; }
  World& world() const;

  /// A feature's saved state on this role.
  template <Savable State>
  State& state() {
    return states_.get<State>();
  }
  /// A feature's state that is dropped when the role leaves the game, such as a running fight.
  template <class State>
  State& session() {
    return session_.get<State>();
  }

  void send(pv::RecordRef message) const;
  /// Sends a record of the remote layer under a command number.
  template <pv::SchemaEnum Command, class Message>
  void push(Command command, const Message& message) const {
    pushFrame(static_cast<std::uint32_t>(command), Message::UID, message);
  }
  /// Shows a floating tip.
  void tip(const std::string& text) const;

  /// The other online roles in the same scene and instance.
  std::vector<Role*> neighbours() const;
  void sendToNeighbours(pv::RecordRef message) const;

  /// Calls the hooks that `GameServer::listen` has for this type of event.
  template <class Event>
  void notify(const Event& event) {
    callHooks(typeid(Event), &event);
  }

  /// Timers that end when the role leaves the game, and never start while it is offline.
  /// `server().cancel(id)` ends them earlier.
  Timers::Id after(double seconds, std::function<void(Role&)> call);
  Timers::Id every(double seconds, std::function<void(Role&)> call);

 private:
  friend class Connection;
  friend class World;
  void pushFrame(std::uint32_t command, std::int32_t structureId, pv::RecordRef message) const;
  void callHooks(std::type_index type, const void* event);
  Timers::Id addTimer(Timers::Timer timer, std::function<void(Role&)> call);

  GameServer& server_;
  Connection* connection_ = nullptr;
  States states_;
  pv::Runtime session_;
};

// Events of a role's life, for `GameServer::listen`.

/// Any new role, the demo roles and the sample people included: give it what it starts with. A feature that
/// the save doesn't know gets this and the next once for the saved roles. It may only have been renamed, so
/// look first whether they have it already.
struct RoleCreated {};
/// The level-40 role of the account "demo", once the new world stands: give it a sample of everything.
struct DemoRoleCreated {};
/// The role has left the game. It is offline already; its session states are dropped afterwards.
struct RoleLeft {};
/// The role is about to be removed from the world.
struct RoleDeleted {};
/// Midnight, for a role that is online: send what the day renews to the windows that show it.
struct DayBegun {};

}  // namespace standin
