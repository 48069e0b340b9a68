/*
 * Keeps the roles in a map by id, builds the data a new one starts with, and turns the whole world
 * into JSON and back. Ids come from a counter that only counts up, so a walk through the map meets
 * the oldest role first, and the lists made from it keep that order. A pointer to a role stays
 * good until that role is deleted or a restore swaps the map.
 */
#include "World.h"

#include "app/gamedefine/server/RoleDef.h"

namespace standin {
namespace {

constexpr int SERVER_ID = 20;
constexpr int VILLAGE = 1, START_X = 7, START_Y = 25, TILE = 64;

RoleData newRoleData(std::int64_t id, const World::NewRole& wish) {
  RoleData data{.account = wish.account, .createtime = shortTime()};
  auto& actor = data.actor;
  actor.actorId = id;
  actor.handle = id;  // the same at every login: the client keeps a role's settings under it
  actor.actorName = wish.name;
  actor.serverId = SERVER_ID;
  actor.level = 1;
  actor.sex = static_cast<std::uint8_t>(wish.sex);
  actor.modelId = static_cast<std::uint32_t>(Define::modelOf(wish.sex));
  actor.speed = 240;
  actor.attackSpeed = 540;
  actor.hp = actor.maxHp = 280;  // without what each level adds
  actor.mp = actor.maxMp = 100;
  actor.fightValue = 58;
  actor.posx = START_X;
  actor.posy = START_Y;
  // The actor's position counts tiles, while this one counts 64 to a tile and points at the
  // middle: 7 * 64 + 32 = 480 and 25 * 64 + 32 = 1632.
  data.place = {
      .sceneId = VILLAGE, .x = START_X * TILE + TILE / 2, .y = START_Y * TILE + TILE / 2, .firstLogin = 1};
  return data;
}

}  // namespace

// Changes only A to Z. The bytes of other letters in UTF-8 lie outside that range and stay as they
// are.
std::string comparable(std::string name) {
  for (char& letter : name)
    if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
  return name;
}

Role* World::createRole(const NewRole& wish) {
  // Comes before `newId`, so a refused name uses up no id.
  if (findRole(wish.name)) return nullptr;
  const std::int64_t id = newId();
  Role& role = roles_.try_emplace(id, server_, newRoleData(id, wish)).first->second;
  // The role is in the map by now, so whoever hears of it can already find it in the world.
  role.notify(RoleCreated{});
  return &role;
}

void World::deleteRole(Role& role) {
  if (role.isOnline()) throw pv::Error("a role that is online can't be deleted");
  // Must come before the erase, which destroys the role that the listeners are given.
  role.notify(RoleDeleted{});
  roles_.erase(role.id());
}

Role* World::findRole(std::int64_t id) {
  const auto found = roles_.find(id);
  return found == roles_.end() ? nullptr : &found->second;
}

Role* World::findRole(const std::string& name) {
  const std::string wanted = comparable(name);
  Role* found = nullptr;
  for (auto& [id, role] : roles_) {
    // With "Ann" and the newer "ann", a search for "ann" finds the second by its exact name, but
    // "ANN" gets the older one.
    if (role.name() == name) return &role;  // an older world may have "Ann" and "ann"
    if (!found && comparable(role.name()) == wanted) found = &role;
  }
  return found;
}

std::vector<Role*> World::roles() {
  std::vector<Role*> all;
  for (auto& [id, role] : roles_) all.push_back(&role);
  return all;
}

std::vector<Role*> World::rolesOf(const std::string& account) {
  std::vector<Role*> own = roles();
  std::erase_if(own, [&](const Role* role) { return role->account != account; });
  return own;
}

std::vector<Role*> World::onlineRoles() {
  std::vector<Role*> online = roles();
  std::erase_if(online, [](const Role* role) { return !role->isOnline(); });
  return online;
}

pv::Json World::save() const {
  pv::Json::List roles;
  for (const auto& [id, role] : roles_)
    roles.emplace_back().set("data", saved::write<RoleData>(role)).set("states", role.states_.save());
  pv::Json world;  // a list of initial values would copy all of it
  world.set("features", saved::write(features))
      .set("lastId", lastId_)
      .set("roles", std::move(roles))
      .set("states", states_.save());
  return world;
}

saved::Dropped World::restore(const pv::Json& json) {
  saved::expect(json["roles"].isList());
  saved::Dropped dropped;
  // All reading goes into this second world, so an exception on the way leaves the present one as
  // it was.
  World world(server_);
  world.features = saved::read<decltype(features)>(json["features"], dropped);
  world.lastId_ = saved::read<std::int64_t>(json["lastId"], dropped);
  world.states_.restore(json["states"], dropped);
  for (const pv::Json& entry : json["roles"].list()) {
    const auto data = saved::read<RoleData>(entry["data"], dropped);
    // An empty account is valid, so this looks at the JSON itself to tell it from a missing one.
    saved::expect(entry["data"]["account"].isText() && data.actor.actorId != 0);
    Role& role = world.roles_.try_emplace(data.actor.actorId, server_, data).first->second;
    role.states_.restore(entry["states"], dropped);
  }
  // The reference to the server rules out assigning a whole world, so the members change over one
  // by one.
  features.swap(world.features);
  lastId_ = world.lastId_;
  roles_.swap(world.roles_);
  states_ = std::move(world.states_);
  return dropped;
}

}  // namespace standin
