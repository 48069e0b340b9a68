// Who and what is in which scene.
#pragma once

#include <map>
#include <memory>
#include <set>

#include "Role.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Cost.h"
#include "rules/scene/Terrain.h"

struct MonsterCenter;

namespace standin {

/// One copy of a scene: the shared one, or that of a role and the friends who have joined it. It is set up
/// from the tables when it is first needed, and is not saved. Whatever is added or removed, the roles in it
/// are told.
class Stage : public std::enable_shared_from_this<Stage> {
 public:
  struct Drop {
    Protos::ServerDropBagAppear bag;
    std::int64_t owner = 0;  // the only role that sees it, and may pick it up

    Cost award() const { return {bag.type, static_cast<int>(bag.id), bag.count}; }
  };

  Stage(const Role& first, const SceneRow& row);

  const SceneRow& scene;
  const std::int64_t instance;
  const Terrain terrain;

  /// NPCs, teleports, monsters and gatherables, by handle.
  const std::map<std::int64_t, Protos::ServerEntityAppear>& entities() const { return entities_; }
  /// Null for an unknown handle.
  const Protos::ServerEntityAppear* findEntity(std::int64_t handle) const;
  const Drop* findDrop(std::int64_t handle) const;
  /// Whether an NPC, a monster or the like stands on the tile.
  bool isTaken(pv::Point tile) const;
  /// The tile itself, or the open one nearest to it.
  pv::Point openTileNear(pv::Point tile) const;
  /// Whether a figure on the tile is seen, and hides nobody of those who belong here.
  bool isInView(pv::Point tile) const;

  /// Gives the entity a new handle, and returns it. With an owner, it is there for that role alone.
  std::int64_t add(Protos::ServerEntityAppear entity, const Role* owner = nullptr);
  bool isThereFor(const Role& role, std::int64_t handle) const;
  /// Lays an award on the ground near that point, where no figure hides it. In a shared scene its owner gets
  /// it after a minute, if his bags have room. Of more than a hundred the oldest goes to him at once, or comes
  /// by mail.
  void drop(const Cost& award, pv::Point around, Role& owner);
  /// Gives the role whatever else it has won around that point, as far as its bags have room.
  void handOverAround(const Role& owner, pv::Point point);
  /// Picks up what that role has won here. What its bags have no room for comes by mail.
  void collectDrops(Role& owner);
  /// Removes an entity or a drop.
  void remove(std::int64_t handle);
  /// Removes an entity, and adds its like after that time.
  void removeFor(std::int64_t handle, double seconds);
  /// Removes a monster that was beaten. Its like soon comes, but another boss only at the next full hour.
  void removeBeaten(std::int64_t handle);
  /// At the first visit after a restart: takes away the bosses whose hour has not come.
  void removeSlainBosses();
  /// The level at which a sparring partner meets the role: its own, but in a dungeon that of whoever came
  /// first, so that friends see one foe.
  int sparringLevel(const Role& role) const;
  /// Whether a boss walks about here.
  bool hasBoss() const;

  /// The online roles in this scene.
  std::vector<Role*> players() const;
  void send(pv::RecordRef message) const;
  /// Tells a role that has just come of all that is here, and the others of it.
  void introduce(Role& role) const;

  /// The sample people who walk here. They are offline roles.
  std::set<std::int64_t> strollers;

 private:
  void populate();
  void addMonsters(const MonsterCenter& centre);
  pv::Point roomForDrop(pv::Point point, const Role& owner) const;
  void handOver(std::int64_t handle);
  const Protos::ServerEntityAppear& keep(Protos::ServerEntityAppear entity);
  /// The call is dropped if the stage has gone by then.
  void after(double seconds, std::function<void(Stage&)> call);

  GameServer& server_;
  const int levelOfFirst_;
  std::map<std::int64_t, Protos::ServerEntityAppear> entities_;
  std::map<std::int64_t, std::int64_t> owners_;  // of the entities that have one
  std::map<std::int64_t, Drop> drops_;
};

/// The place that a message names.
pv::Point pointOf(const auto& message) {
  return {static_cast<double>(message.x), static_cast<double>(message.y)};
}

/// An entity for `Stage::add`.
Protos::ServerEntityAppear entityAt(Define::EEntityType type, int id, const std::string& name, int modelId,
                                    pv::Point point);

Stage& stageOf(Role& role);
/// Whether a boss walks about in that shared scene.
bool isBossOut(GameServer& server, int sceneId);
pv::Point positionOf(const Role& role);
/// Notes a new position within the scene, and tells nobody.
void setPosition(Role& role, pv::Point point);
/// The other players and the sample people in the role's scene.
std::vector<Role*> companyOf(Role& role);
/// Whether both are in the same copy of a scene.
bool areTogether(const Role& one, const Role& other);
/// Shows a role to a viewer in its scene, unless he is to see no other players.
void show(Role& role, Role& viewer);
/// Shows the role anew to the others in its scene, after a change that no message tells.
void reappear(Role& role);
/// How others see the role.
Protos::ServerOtherActorAppear appearanceOf(Role& role);
Protos::ServerEntityDisappear disappearanceOf(const Role& role);
/// Lets the role look like another model on the map, until it leaves the game. 0 gives its own back.
void transform(Role& role, int modelId);

/// Takes a role to that tile of a scene, or to the nearest open one. A dungeon is the role's own, and a
/// random one is dug anew, unless it joins a `host` there, and comes to where he stands. With a `dungeonId`
/// the client offers to leave. Refuses if there is no such scene.
void moveToScene(Role& role, int sceneId, pv::Point tile, int dungeonId = 0, const Role* host = nullptr);

/// A role has been put into a scene: at its entry into the game, and after each `moveToScene`.
struct SceneEntered {};

}  // namespace standin
