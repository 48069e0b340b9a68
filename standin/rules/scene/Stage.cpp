/*
 * Holds what stands and lies in each scene and tells the clients about it. A Stage is built when a
 * role first needs its scene and instance, fills itself from the tables, and keeps entities and
 * drops by handle. Entering a scene sends the role's place, then what is present; leaving
 * announces the departure, collects the drops and discards a private instance once it is empty.
 * Instance 0 is the one that everybody shares. Drops and slain bosses are also noted in saved
 * state, so they outlast the stage itself.
 */
#include "rules/scene/Stage.h"

#include "Rules.h"
#include "config/Monsters.h"
#include "config/Scenes.h"
#include "engine/core/Clock.h"
#include "engine/map/RandomMap.h"
#include "rules/Mails.h"
#include "rules/Profile.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Walking.h"
#include "schema/binary/move.h"
#include "schema/remote/operation.h"

using pv::Point;

namespace standin {
namespace {

constexpr int VILLAGE = 1;
constexpr Point VILLAGE_GATE{7, 25};
constexpr int FULL_REVIVAL_COINS = 100;
constexpr int DROP_MODEL = 5401;
constexpr double TILES_AROUND_A_DROP = 6;  // a boss leaves up to ten
constexpr double DROP_SECONDS = 60, HEART_BEAT_SECONDS = 60;
constexpr int MOST_DROPS = 100;  // that lie around for one role
constexpr double RESPAWN_SECONDS = 20;
constexpr int PACK_SIZE = 3;   // at a centre that is not a boss's
constexpr int WHOLE_MAP = 64;  // tiles

/// What others see of a role.
constexpr PropertyIndex PUBLIC_PROPERTIES[] = {PropertyIndex::P_LEVEL,         PropertyIndex::P_HP,
                                               PropertyIndex::P_MAXHP,         PropertyIndex::P_SPEED,
                                               PropertyIndex::P_MODELID,       PropertyIndex::P_HAIR,
                                               PropertyIndex::P_EYES,          PropertyIndex::P_MOUTH,
                                               PropertyIndex::P_CLOTHES,       PropertyIndex::P_WEAPON,
                                               PropertyIndex::P_JINGJIE_TITLE, PropertyIndex::P_CHANGE_MODEL};

/// What lies on the ground for a role, by handle. Leaving the scene collects it, so an entry finds some only
/// if the server was killed.
struct OnTheGround {
  // Kept in step with the stage's own drops: Stage::drop adds a bag here and Stage::remove erases
  // it. What is still here at the next entry goes to pickUpAfterKill.
  std::map<std::int64_t, ServerDropBagAppear> bags;
  SAVED(OnTheGround, bags);
};

struct Stages {
  // The lasting reference to a stage. Timers hold weak ones, so erasing an entry here ends the
  // stage and whatever was pending on it.
  std::map<std::pair<int, std::int64_t>, std::shared_ptr<Stage>> bySceneAndInstance;
};

/// When the slain bosses of the shared scenes return, by scene and entity.
struct SlainBosses {
  // Times in seconds as shortTime counts them. An entry may stay after its time has passed, since
  // awayFrom leaves it out.
  std::map<int, std::map<std::int64_t, std::uint32_t>> returns;
  SAVED(SlainBosses, returns);

  /// Those of a scene that are still away. None stays away for more than an hour, whatever the clock says.
  std::vector<std::int64_t> awayFrom(int sceneId) const {
    std::vector<std::int64_t> away;
    // With a return time of 5000, a boss is away at 1500, as 3500 seconds remain. At 1000 the
    // remaining 4000 exceed the limit, and he counts as back.
    if (const auto scene = returns.find(sceneId); scene != returns.end())
      for (const auto& [entityId, time] : scene->second)
        if (time > shortTime() && time - shortTime() <= 3600) away.push_back(entityId);
    return away;
  }
};

/// Advanced shielding: the role is not shown other players, until it leaves the game.
struct Shielding {
  bool isOn = false;
};

struct Transformation {
  int modelId = 0;  // 0: none
};

auto& stagesOf(GameServer& server) { return server.transient<Stages>().bySceneAndInstance; }
auto& stagesOf(const Role& role) { return stagesOf(role.server()); }

/// The seconds until the next full hour.
double secondsToTheHour() {
  // At 12:40:15 this gives 3600 - 2400 - 15 = 1185. On the full hour itself it gives 3600, not 0.
  const auto now = pv::Clock::calendar(pv::Clock::now());
  return 3600 - now.min * 60 - now.sec;
}

/// The monster with which an NPC fights, or null.
const MonsterRow* fighterOf(const NpcRow* npc) {
  return npc && !npc->fighters.empty() ? monstersReader::getMonstersConfig(npc->fighters.front()) : nullptr;
}

// An NPC's entityId is a row of the NPCs, so its monster must be found through its fighter; a
// monster's entityId is the monster's row itself.
bool isBoss(const ServerEntityAppear& entity) {
  const bool isNpc = entity.entityType == number(EEntityType::enNpc);
  const MonsterRow* row = isNpc ? fighterOf(scenesReader::findNpcInfo(static_cast<int>(entity.entityId)))
                                : monstersReader::getMonstersConfig(entity.entityId);
  return row && row->boss;
}

// Works on a copy, so the stage's own entity keeps its level. The level is only ever raised: an
// NPC of level 20 appears as 45 to a sparring level of 45, and stays 20 for one of 10.
ServerEntityAppear asSeenBy(const Role& viewer, const Stage& stage, ServerEntityAppear entity) {
  const bool isNpc = entity.entityType == number(EEntityType::enNpc);
  const NpcRow* npc = isNpc ? scenesReader::findNpcInfo(static_cast<int>(entity.entityId)) : nullptr;
  if (fighterOf(npc) && npc->hasType(NPC_TYPE_COMPARE))
    entity.level = std::max(entity.level, static_cast<std::uint16_t>(stage.sparringLevel(viewer)));
  return entity;
}

// Digs a new random map for scenes that have one; a width of 0 means there is none to dig. The
// text ends up in the role's place, from which the Stage builds its terrain, so roles that share
// an instance need the same text.
std::string digDungeon(const SceneRow& scene, Dice& dice) {
  if (scene.randMapWidth == 0) return {};
  const auto seed = static_cast<std::uint32_t>(dice.between(1, 1'000'000));
  return pv::DungeonPlan::dig(scene.randMapWidth, scene.randMapHeight, scene.randRoomCnt, scene.minRoomSize,
                              scene.maxRoomSize, seed)
      .text();
}

// Works in one direction: a viewer who shields sees none of the others, while they still see him.
bool canSee(Role& viewer, Role& role) {
  return !viewer.session<Shielding>().isOn && isSeenApart(role, viewer);
}

void shieldPlayers(Role& role, const Proto::Game::IOperationProxy::shieldPlayerEntity& call) {
  using enum Proto::Game::EShieldType;
  require(call.shieldType == EShieldTypeNormal || call.shieldType == EShieldTypeAll, "不支持这种屏蔽方式");
  const bool isOn = call.shieldType == EShieldTypeAll;
  // Sets the flag before the loop, because show asks canSee, which reads it. A repeated call with
  // the same setting stops here, so no figure is sent twice.
  if (std::exchange(role.session<Shielding>().isOn, isOn) == isOn) return;
  for (Role* other : companyOf(role)) {
    if (isOn)
      role.send(disappearanceOf(*other));
    else
      show(*other, role);
  }
}

/// Names what fits into the bags, and mails the rest.
void pickUp(Role& owner, const std::vector<Cost>& awards) {
  std::vector<Cost> stored, others;
  // Each award goes to the bags whole or joins those to be mailed.
  for (const Cost& award : awards) (tryToStore(owner, award) ? stored : others).push_back(award);
  storeOrMail(
      owner, others,
      {.sender = "石老橹", .title = "落下的东西", .text = "你的背包装不下了，落在地上的我替你捡了回来。"});
  tellGains(owner, stored);
}

void pickUpAfterKill(Role& role) {
  std::vector<Cost> awards;
  // Empties the saved list as it is read, so the same bags can't be handed out again at a later
  // entry.
  for (const auto& [handle, bag] : std::exchange(role.state<OnTheGround>().bags, {}))
    awards.push_back(Stage::Drop{bag}.award());
  pickUp(role, awards);
}

// Must run while the role's place and instance still name the old scene. The drops are collected
// before a private stage is erased, since stageOf would otherwise build a fresh one without them.
void leaveScene(Role& role) {
  role.sendToNeighbours(disappearanceOf(role));
  stageOf(role).collectDrops(role);
  if (role.instance != 0 && role.neighbours().empty())
    stagesOf(role).erase({role.place.sceneId, role.instance});
}

// The place goes out before the entities that belong to it, and firstLogin is cleared only after
// it was sent. SceneEntered comes last, so listeners find the role already introduced.
void enterScene(Role& role) {
  role.send(role.place);
  role.place.firstLogin = 0;
  stageOf(role).introduce(role);
  role.notify(SceneEntered{});
}

void putOnOpenTile(Role& role, Point tile) {
  // The role's scene, instance and map text must be set by now, since stageOf finds or builds the
  // stage from them.
  const Stage& stage = stageOf(role);
  setPosition(role, stage.terrain.centreOf(stage.openTileNear(tile)));
}

/// 0 for a scene that all share.
std::int64_t instanceFor(const Role& role, const SceneRow& scene) {
  return scene.instanceType == 0 ? 0 : role.world().newId();
}

/// The tables, the maps and the role's bag may have changed since it was in the game.
void enterGame(Role& role) {
  if (const SceneRow* scene = scenesReader::getSceneConfig(role.place.sceneId)) {
    // A private scene gets a new instance at each entry into the game, while the map text saved in
    // the place is kept.
    role.instance = instanceFor(role, *scene);
  } else {
    // Replaces the whole place, so a map text left from the missing scene goes too. The position
    // is then empty and must be set at once.
    role.place = {.sceneId = VILLAGE};
    role.instance = 0;
    putOnOpenTile(role, VILLAGE_GATE);
  }
  const Terrain& terrain = stageOf(role).terrain;
  // The role keeps its position if the tile is open to it, which includes water for the owner of a
  // boat. Otherwise it is moved to an open tile nearby.
  if (const Point tile = terrain.tileOf(positionOf(role)); !terrain.isOpen(tile, ownsBoat(role)))
    putOnOpenTile(role, tile);
  enterScene(role);
  role.every(HEART_BEAT_SECONDS, [](Role& self) { self.send(ServerHeartBeat{.currentTime = shortTime()}); });
}

/// Revives a role: on the spot with half the life, or with all of it for a price or at the village gate.
void revive(Role& role, const Proto::Game::IOperationProxy::revival& call) {
  using enum Proto::Game::ERevivalType;
  require(role.actor.hp <= 0, "你还活着");
  // Half is rounded in the role's favour: of 101, 101 / 2 = 50 is taken off and 51 remain, so even
  // a maximum of 1 leaves the role alive.
  int life = role.actor.maxHp;
  if (call.revivalType == ERevivalTypeInSitu)
    life -= life / 2;
  else if (call.revivalType == ERevivalTypeFullState)
    take(role, {coins(FULL_REVIVAL_COINS)});
  else
    moveToScene(role, VILLAGE, VILLAGE_GATE);
  setProperty(role, PropertyIndex::P_HP, life);
}

// Passes on only the properties that others may see, and sends nothing if none of the changed ones
// is among them.
void showChanges(Role& role, const PropertiesChanged& change) {
  ServerEntityPropertyChange seen{.handle = role.actor.handle};
  for (const Property& property : change.properties) {
    if (std::ranges::count(PUBLIC_PROPERTIES, property.id) > 0)
      seen.propertyList.push_back(
          {.propId = static_cast<std::uint16_t>(property.id), .propValue = property.value});
  }
  if (role.isOnline() && !seen.propertyList.empty()) role.sendToNeighbours(seen);
}

}  // namespace

// The first role to need the stage shapes it: its map text gives the terrain, and its level at
// that moment becomes the sparring level of a private instance.
Stage::Stage(const Role& first, const SceneRow& row)
    : scene(row),
      instance(first.instance),
      terrain(row, first.place.tiles),
      server_(first.server()),
      levelOfFirst_(first.actor.level) {
  populate();
}

void Stage::populate() {
  // The offsets are in pixels from the tile's centre. The vertical one is subtracted, so a
  // positive yOffset gives a smaller y.
  const auto placeOf = [this](const SceneItem& item) {
    const Point centre = terrain.centreOf(item.tile());
    return Point{centre.x + item.xOffset, centre.y - item.yOffset};
  };
  for (const TeleportRow& row : scene.teleports) {
    if (!row.visible) continue;
    auto teleport = entityAt(EEntityType::enTeleport, row.id, row.name, row.modelId, placeOf(row));
    teleport.type = static_cast<std::uint8_t>(row.type);
    teleport.style = static_cast<std::uint8_t>(row.style);
    keep(teleport);
  }
  for (const NpcRow* row : scenesReader::getNpcs(scene.id)) {
    if (row->dynamic) continue;
    auto npc = entityAt(EEntityType::enNpc, row->id, row->name, row->modelId, placeOf(*row));
    npc.dir = static_cast<std::uint8_t>(row->dir);
    const MonsterRow* fighter = fighterOf(row);
    npc.level = static_cast<std::uint16_t>(fighter ? fighter->level : 1);
    keep(npc);
  }
  // Monsters come last, because addMonsters looks for tiles that the teleports and NPCs kept above
  // don't take.
  for (const MonsterCenter& centre : scene.monsterCenters) addMonsters(centre);
}

// Puts a boss or a thing to gather alone at its centre, and others in a pack. Each takes the next
// open tile that holds no entity and whose name wouldn't overlap one of the same pack. If the
// tiles run out, fewer are placed; an unknown monster id throws.
void Stage::addMonsters(const MonsterCenter& centre) {
  const MonsterRow* row = monstersReader::getMonstersConfig(centre.entityId);
  if (!row) throw pv::Error("there is no monster " + std::to_string(centre.entityId));
  const EEntityType type{centre.entityType};
  const bool isGathered = type == EEntityType::enGatherMonster;
  const std::size_t count = row->boss || isGathered ? 1 : PACK_SIZE;

  std::vector<Point> places;
  for (const Point tile : terrain.openTilesNear(centre.tile(), WHOLE_MAP)) {
    if (places.size() == count) break;
    const auto isClose = [tile](Point other) { return namesOverlap(tile, other); };
    if (isTaken(tile) || std::ranges::any_of(places, isClose)) continue;
    places.push_back(tile);

    // With an NPC given, the figure goes by the NPC's id and type but keeps the monster's name,
    // model and life. The monster's row is then still found in code.
    auto monster = centre.npc == 0 ? entityAt(type, row->id, row->name, row->modelId, terrain.centreOf(tile))
                                   : entityAt(EEntityType::enNpc, centre.npc, row->name, row->modelId,
                                              terrain.centreOf(tile));
    monster.code = static_cast<std::uint32_t>(row->id);
    // The tile has already been added, so the first of a pack sees a size of 1 and gets 3, the
    // second gets 5 and the third 3 again.
    monster.dir = places.size() % 2 ? 3 : 5;  // towards the viewer, right or left
    monster.level = static_cast<std::uint16_t>(row->level);
    monster.hp = row->hp;
    monster.maxHp = row->hp;
    monster.canGather = isGathered;
    keep(monster);
  }
}

const ServerEntityAppear* Stage::findEntity(std::int64_t handle) const {
  const auto found = entities_.find(handle);
  return found == entities_.end() ? nullptr : &found->second;
}

const Stage::Drop* Stage::findDrop(std::int64_t handle) const {
  const auto found = drops_.find(handle);
  return found == drops_.end() ? nullptr : &found->second;
}

// Looks at entities only: roles and dropped bags don't take a tile.
bool Stage::isTaken(Point tile) const {
  return std::ranges::any_of(
      entities_, [&](const auto& entry) { return terrain.tileOf(pointOf(entry.second)) == tile; });
}

Point Stage::openTileNear(Point tile) const {
  const std::vector<Point> tiles = terrain.openTilesNear(tile, WHOLE_MAP);
  if (tiles.empty()) throw pv::Error("the scene " + scene.name + " has no open tile");
  return tiles.front();
}

// A figure rules out the tiles where another would overlap it, while a teleport or anything else
// rules out only its own tile.
bool Stage::isInView(Point tile) const {
  return !terrain.isCovered(tile) && std::ranges::none_of(entities_, [&](const auto& entry) {
    const ServerEntityAppear& entity = entry.second;
    const Point taken = terrain.tileOf(pointOf(entity));
    const bool isFigure = entity.entityType == number(EEntityType::enNpc) ||
                          entity.entityType == number(EEntityType::enMonster);
    return isFigure ? figuresOverlap(taken, tile) : taken == tile;
  });
}

// Gives a new handle whatever the entity carried before, so one that comes back after removeFor is
// a new entity to the clients. The result refers to the stored entry.
const ServerEntityAppear& Stage::keep(ServerEntityAppear entity) {
  entity.handle = server_.world.newId();
  return entities_[entity.handle] = entity;
}

std::int64_t Stage::add(ServerEntityAppear entity, const Role* owner) {
  const ServerEntityAppear& added = keep(std::move(entity));
  // The owner is noted before the loop, because isThereFor reads it to decide who is told.
  if (owner) owners_[added.handle] = owner->id();
  for (const Role* viewer : players())
    if (isThereFor(*viewer, added.handle)) viewer->send(asSeenBy(*viewer, *this, added));
  return added.handle;
}

bool Stage::isThereFor(const Role& role, std::int64_t handle) const {
  const auto owner = owners_.find(handle);
  return owner == owners_.end() || owner->second == role.id();
}

/// A figure hides the tile it stands on and the one behind it. A plant at `point` will grow again.
Point Stage::roomForDrop(Point point, const Role& owner) const {
  std::vector<Point> hidden;
  const auto hideBehind = [&](Point figure) {
    const Point feet = terrain.tileOf(figure);
    hidden.insert(hidden.end(), {feet, feet - Point{0, 1}});
  };
  hideBehind(point);
  hideBehind(positionOf(owner));
  for (const auto& [handle, entity] : entities_) hideBehind(pointOf(entity));
  for (const auto& [handle, drop] : drops_) hidden.push_back(terrain.tileOf(pointOf(drop.bag)));
  for (const Point tile : terrain.openTilesNear(terrain.tileOf(point), 3))
    if (std::ranges::count(hidden, tile) == 0) return terrain.centreOf(tile);
  return point;
}

void Stage::drop(const Cost& award, Point around, Role& owner) {
  const Point point = roomForDrop(around, owner);
  const ServerDropBagAppear bag{.x = static_cast<int>(point.x),
                                .y = static_cast<int>(point.y),
                                .handle = server_.world.newId(),
                                .entityType = number(EEntityType::enDropBag),
                                .showModel = DROP_MODEL,
                                .type = static_cast<std::uint8_t>(award.type),
                                .id = static_cast<std::uint32_t>(award.id),
                                .count = static_cast<int>(award.count)};
  // The drop is noted twice, here and in the owner's saved state, and only the owner's client is
  // told of it.
  drops_[bag.handle] = {bag, owner.id()};
  owner.state<OnTheGround>().bags[bag.handle] = bag;
  owner.send(bag);
  const auto ownerOf = [](const auto& entry) { return entry.second.owner; };
  // The new bag is already counted, so the 101st takes the first one found out of the stage. That
  // one is copied, since remove destroys the entry; its award then goes to the bags or the mail.
  if (std::ranges::count(drops_, owner.id(), ownerOf) > MOST_DROPS) {
    const Drop oldest = std::ranges::find(drops_, owner.id(), ownerOf)->second;
    remove(oldest.bag.handle);
    pickUp(owner, {oldest.award()});
  }
  // Only a shared scene hands drops over by time. In a private instance they lie until
  // handOverAround or the owner's leaving collects them.
  if (instance == 0) after(DROP_SECONDS, [handle = bag.handle](Stage& stage) { stage.handOver(handle); });
}

// A drop that doesn't fit into the bags stays where it is, to be collected when the owner leaves.
// The removal comes last, because it invalidates the pointer to the drop.
void Stage::handOver(std::int64_t handle) {
  const Drop* drop = findDrop(handle);
  Role* owner = drop ? server_.world.findRole(drop->owner) : nullptr;
  if (!owner || !tryToStore(*owner, drop->award())) return;
  owner->send(ServerLootResult{.handle = handle});
  remove(handle);
}

void Stage::handOverAround(const Role& owner, Point point) {
  // Loops over a copy, because handOver removes entries from the map.
  for (const auto& [handle, drop] : std::map(drops_))
    if (drop.owner == owner.id() &&
        tilesBetween(terrain.tileOf(pointOf(drop.bag)), terrain.tileOf(point)) <= TILES_AROUND_A_DROP)
      handOver(handle);
}

// Unlike handOver, this clears every drop of the owner from the ground, whether it fits or not,
// since pickUp mails the rest.
void Stage::collectDrops(Role& owner) {
  std::vector<Cost> awards;
  for (const auto& [handle, drop] : std::map(drops_)) {
    if (drop.owner != owner.id()) continue;
    awards.push_back(drop.award());
    remove(handle);
  }
  pickUp(owner, awards);
}

// Serves entities and drops alike; an unknown handle does nothing. Erasing the bag from the
// owner's saved state matters, or the same award would be given again at the next entry.
void Stage::remove(std::int64_t handle) {
  owners_.erase(handle);
  if (const auto entity = entities_.extract(handle))
    send(ServerEntityDisappear{.handle = handle, .entityType = entity.mapped().entityType});
  const auto drop = drops_.extract(handle);
  if (!drop) return;
  if (Role* const owner = server_.world.findRole(drop.mapped().owner))
    owner->state<OnTheGround>().bags.erase(handle);
  send(ServerEntityDisappear{.handle = handle, .entityType = number(EEntityType::enDropBag)});
}

void Stage::removeFor(std::int64_t handle, double seconds) {
  const ServerEntityAppear* entity = findEntity(handle);
  if (!entity) return;
  // Copies the entity before remove makes the pointer invalid. Blows in real time don't change the
  // stage's entry, so a monster beaten that way returns with its full life.
  after(seconds, [like = *entity](Stage& stage) { stage.add(like); });
  remove(handle);
}

// Ordinary monsters, and bosses in a private instance, return after a fixed delay. A boss of a
// shared scene stays away until the next full hour: slain at 12:40:00, he is back after 1200
// seconds.
void Stage::removeBeaten(std::int64_t handle) {
  const ServerEntityAppear* entity = findEntity(handle);
  if (!entity) return;
  if (instance != 0 || !isBoss(*entity)) return removeFor(handle, RESPAWN_SECONDS);
  const double seconds = secondsToTheHour();
  // Saved apart from the timer, so that a stage built later, after a restart for instance, still
  // knows that he is away.
  server_.world.state<SlainBosses>().returns[scene.id][entity->entityId] =
      shortTime() + static_cast<std::uint32_t>(seconds);
  removeFor(handle, seconds);
}

// A new stage starts with all its bosses. This takes out those still away and sets a timer for
// their return, looping over a copy because removeFor changes the map.
void Stage::removeSlainBosses() {
  if (instance != 0) return;
  for (const std::int64_t slain : server_.world.state<SlainBosses>().awayFrom(scene.id))
    for (const auto& [handle, entity] : std::map(entities_))
      if (entity.entityId == slain) removeFor(handle, secondsToTheHour());
}

// In a shared scene everybody spars at their own level; in a private one all meet the level of the
// role that opened it.
int Stage::sparringLevel(const Role& role) const { return instance == 0 ? role.actor.level : levelOfFirst_; }

bool Stage::hasBoss() const {
  return std::ranges::any_of(entities_, [](const auto& entry) { return isBoss(entry.second); });
}

// The call is dropped if the stage is gone by then. The weak reference keeps a pending timer from
// holding a deserted instance in memory.
void Stage::after(double seconds, std::function<void(Stage&)> call) {
  server_.after(seconds, [weak = weak_from_this(), call = std::move(call)] {
    if (const auto stage = weak.lock()) call(*stage);
  });
}

// Found anew at each call from the online roles, so nothing has to be registered on entering or
// leaving. The sample people are not among them.
std::vector<Role*> Stage::players() const {
  std::vector<Role*> roles = server_.world.onlineRoles();
  std::erase_if(roles, [this](const Role* role) {
    return std::cmp_not_equal(role->place.sceneId, scene.id) || role->instance != instance;
  });
  return roles;
}

void Stage::send(pv::RecordRef message) const {
  for (const Role* role : players()) role->send(message);
}

void Stage::introduce(Role& role) const {
  // The client creates them a few at a time and in this order, so the nearest go first.
  std::multimap<double, pv::AnyRecord> present;
  const auto list = [&](const auto& appearance) {
    present.emplace(Point::distance(positionOf(role), pointOf(appearance)), appearance);
  };
  // The multimap keeps all entries at equal distance, in the order in which they were added.
  for (const auto& [handle, entity] : entities_)
    if (isThereFor(role, handle)) list(asSeenBy(role, *this, entity));
  for (const auto& [handle, drop] : drops_)
    if (drop.owner == role.id()) list(drop.bag);
  for (Role* other : companyOf(role))
    if (canSee(role, *other)) list(appearanceOf(*other));

  for (const auto& [far, appearance] : present) role.send(*appearance);
  // Postures follow in a pass of their own, so that the figures they refer to have been sent
  // before.
  for (Role* other : companyOf(role))
    if (const auto posture = postureOf(*other)) role.send(*posture);
  for (Role* other : role.neighbours()) show(role, *other);
}

// The handle stays unset, since Stage::keep assigns it. Fractions of a pixel are cut off.
ServerEntityAppear entityAt(EEntityType type, int id, const std::string& name, int modelId, Point point) {
  return {.entityType = static_cast<std::uint8_t>(type),
          .x = static_cast<int>(point.x),
          .y = static_cast<int>(point.y),
          .entityId = id,
          .modelId = static_cast<std::uint32_t>(modelId),
          .entityName = name};
}

// Builds the stage on first use, so no caller has to prepare one; an unknown scene is refused.
Stage& stageOf(Role& role) {
  const SceneRow* scene = scenesReader::getSceneConfig(role.place.sceneId);
  require(scene, "没有这个地方");
  auto& stage = stagesOf(role)[{scene->id, role.instance}];
  if (!stage) {
    stage = std::make_shared<Stage>(role, *scene);
    // Can't move into the constructor: the timers need weak_from_this, which is empty until the
    // shared pointer owns the stage, and the bosses would never return.
    stage->removeSlainBosses();
  }
  return *stage;
}

// Answers without building a stage. If one exists, its entities decide; otherwise a single boss of
// the scene that is still away makes the answer no.
bool isBossOut(GameServer& server, int sceneId) {
  const auto stage = stagesOf(server).find({sceneId, 0});
  if (stage != stagesOf(server).end()) return stage->second->hasBoss();
  return server.world.state<SlainBosses>().awayFrom(sceneId).empty();
}

Point positionOf(const Role& role) { return pointOf(role.place); }

// Keeps the two records in step: the place in pixels and the actor in tiles. It sends nothing, so
// callers tell the clients themselves.
void setPosition(Role& role, Point point) {
  const Point tile = stageOf(role).terrain.tileOf(point);
  role.place.x = static_cast<int>(point.x);
  role.place.y = static_cast<int>(point.y);
  role.actor.posx = static_cast<int>(tile.x);
  role.actor.posy = static_cast<int>(tile.y);
}

ServerOtherActorAppear appearanceOf(Role& role) {
  const ServerCreateMainActor& actor = role.actor;
  const int otherModel = role.session<Transformation>().modelId;
  return {.handle = actor.handle,
          .entityType = number(EEntityType::enActor),
          .actorName = actor.actorName,
          .serverId = actor.serverId,
          .actorId = actor.actorId,
          .level = actor.level,
          .x = role.place.x,
          .y = role.place.y,
          .speed = actor.speed,
          .hp = actor.hp,
          .maxHp = actor.maxHp,
          .fightValue = actor.fightValue,
          .sex = actor.sex,
          .modelid = otherModel == 0 ? actor.modelId : static_cast<std::uint32_t>(otherModel),
          .icon = headOf(role),
          .attackSpeed = actor.attackSpeed,
          .jingjieTitle = actor.jingjieTitle,
          .eyes = actor.eyes,
          .clothes = actor.clothes,
          .hair = actor.hair,
          .mouth = actor.mouth,
          .weapon = actor.weapon};
}

ServerEntityDisappear disappearanceOf(const Role& role) {
  return {.handle = role.actor.handle, .entityType = number(EEntityType::enActor)};
}

void show(Role& role, Role& viewer) {
  if (!canSee(viewer, role)) return;
  viewer.send(appearanceOf(role));
  if (const auto posture = postureOf(role)) viewer.send(*posture);
}

bool areTogether(const Role& one, const Role& other) {
  return one.place.sceneId == other.place.sceneId && one.instance == other.instance;
}

// The strollers are added because they have no connection and so are missing among the online
// neighbours.
std::vector<Role*> companyOf(Role& role) {
  std::vector<Role*> others = role.neighbours();
  for (const std::int64_t id : stageOf(role).strollers)
    if (Role* person = role.world().findRole(id)) others.push_back(person);
  return others;
}

// Takes the figure away before showing it again, so each client builds it anew. Viewers who may
// not see the role are sent neither message.
void reappear(Role& role) {
  for (Role* other : role.neighbours()) {
    if (!canSee(*other, role)) continue;
    other->send(disappearanceOf(role));
    show(role, *other);
  }
}

/// Shows the role as another model. The end names the role's own, since clients that came later don't know
/// it.
void transform(Role& role, int modelId) {
  // Stores the model before announcing it, so that appearanceOf agrees from then on. The same
  // model twice sends nothing.
  if (std::exchange(role.session<Transformation>().modelId, modelId) == modelId) return;
  setProperty(role, PropertyIndex::P_CHANGE_MODEL, modelId == 0 ? role.actor.modelId : modelId);
}

void moveToScene(Role& role, int sceneId, Point tile, int dungeonId, const Role* host) {
  const SceneRow* scene = scenesReader::getSceneConfig(sceneId);
  require(scene, "没有这个地方");
  role.place.fubenId = static_cast<std::uint32_t>(dungeonId);
  // A scene with a random map always counts as a new entry, even from within itself, because a new
  // map is dug.
  const bool staysHere = std::cmp_equal(sceneId, role.place.sceneId) && scene->randMapWidth == 0;
  if (staysHere) {
    // A jump instead of a new entry, after which the client would keep the entities that it has.
    putOnOpenTile(role, tile);
    if (role.isOnline()) stageOf(role).send(ServerRapidMove{role.actor.handle, role.place.x, role.place.y});
    // A jump also counts as entering, so occupations end and passengers are brought along.
    role.notify(SceneEntered{});
    return;
  }
  // Has to come before the instance and scene change, since it tells the old neighbours and
  // collects from the old stage.
  if (role.isOnline()) leaveScene(role);
  // Instance, scene and map text must all be set before putOnOpenTile, which builds the stage from
  // them. With a host, the instance and the map are his, so both share one stage.
  role.instance = host ? host->instance : instanceFor(role, *scene);
  role.place.sceneId = static_cast<std::uint32_t>(sceneId);
  role.place.tiles = host ? host->place.tiles : digDungeon(*scene, role.server().dice);
  // With a host the given tile is ignored, and the role lands on an open tile near him.
  putOnOpenTile(role, host ? stageOf(role).terrain.tileOf(positionOf(*host)) : tile);
  // An offline role is only relocated, with no messages and no SceneEntered.
  if (role.isOnline()) enterScene(role);
}

void addSceneRules(GameServer& server) {
  server.onEntry(Entry::scene, enterGame);
  server.onEntry(Entry::other, pickUpAfterKill);
  server.on(revive);
  server.on(shieldPlayers);
  // An orderly departure collects the drops here, which leaves the saved list empty for the next
  // entry.
  server.listen([](Role& role, const RoleLeft&) { leaveScene(role); });
  server.listen(showChanges);
}

}  // namespace standin
