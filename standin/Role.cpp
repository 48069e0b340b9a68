/*
 * Carries what rules do to a role on to its connection, its neighbours, the listening features and
 * the server's timers. Offline, `connection_` is null, and messages and tips end here without an
 * error. Hooks and timer calls alike go through `server_.run` with the connection that the role
 * has at that moment.
 */
#include "Role.h"

#include "GameServer.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "schema/binary/remotecall.h"

namespace standin {

World& Role::world() const { return server_.world; }

void Role::send(pv::RecordRef message) const {
  if (connection_) connection_->send(message);
}

// Id, record and closing byte travel as one frame inside a single `ServerRemotePush`.
void Role::pushFrame(std::uint32_t command, std::int32_t structureId, pv::RecordRef message) const {
  pv::CPimCdeSerializestream frame;
  frame.writeInt(structureId);
  pv::Record::write(frame, message);
  frame.writeByte(0);  // no extension follows
  send(Protos::ServerRemotePush{.command = command, .frame = {frame.bytes().data()}});
}

void Role::tip(const std::string& text) const {
  if (connection_) connection_->tip(text);
}

std::vector<Role*> Role::neighbours() const {
  std::vector<Role*> roles = world().onlineRoles();
  std::erase_if(roles, [this](const Role* other) {
    return other == this || other->place.sceneId != place.sceneId || other->instance != instance;
  });
  return roles;
}

void Role::sendToNeighbours(pv::RecordRef message) const {
  for (const Role* other : neighbours()) other->send(message);
}

void Role::callHooks(std::type_index type, const void* event) {
  for (const auto& hook : server_.hooks_[type]) server_.run(connection_, [&] { hook.call(*this, event); });
}

Timers::Id Role::after(double seconds, std::function<void(Role&)> call) {
  return addTimer({.seconds = seconds}, std::move(call));
}

Timers::Id Role::every(double seconds, std::function<void(Role&)> call) {
  return addTimer({.seconds = seconds, .repeats = true}, std::move(call));
}

Timers::Id Role::addTimer(Timers::Timer timer, std::function<void(Role&)> call) {
  // `Timers::add` counts from 1, so 0 names no timer.
  if (!isOnline()) return 0;
  timer.owner = id();
  // The call keeps the role's address, so the timer must end before the role is destroyed; `owner`
  // is what `cancelAllOf` finds it by.
  timer.call = [this, call = std::move(call)] { server_.run(connection_, [&] { call(*this); }); };
  return server_.timers_.add(std::move(timer));
}

}  // namespace standin
