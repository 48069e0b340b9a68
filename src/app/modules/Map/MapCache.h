#pragma once

#include <deque>
#include <map>
#include <unordered_map>
#include <vector>

#include "app/gamebase/map/MoveData.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/MapEvents.h"
#include "engine/core/Owner.h"

class SceneInfo;
struct EntityRecord;
namespace Proto::BroadCast {
struct SEntityInfo;
}
namespace Proto::Game {
enum class EUpdatePositionReason : std::int8_t;
}
namespace Proto::Public {
enum class ELeftEntityReasonType : std::int8_t;
}
namespace Protos {
inline namespace DefaultSystem {
struct ServerEntityAppear;
}
}  // namespace Protos

/// Owns the current scene and the data of every entity in it. The nodes belong to the map's view, which
/// learns of them through `MAP_CREATE_ENTITY` and `MAP_REMOVE_ENTITY`. They are requested a few at a time, so
/// that an arriving crowd does not stall a frame.
class MapCache : public EntityWorld, private pv::Owner {
 public:
  using Entity = std::shared_ptr<EntityData>;
  using Registry = std::unordered_map<EntityKey, Entity>;

  MapCache();
  ~MapCache() override;

  /// The player's own entity; null outside a scene.
  std::shared_ptr<KingPlayerEntityData> kingEntityData;
  /// What the camera follows; null in spectator mode.
  Entity cameraEntityData;
  /// Written by the controller. Others send `MAP_CHANGE_SELECTED_ENTITY`.
  Entity selectedEntityData;
  Entity collectingEntityData;

  /// What the cache asks of the map's AI. Either may be empty.
  struct AI {
    std::function<void()> rerun;  // resumes the current job
    std::function<void()> clearJobs;
  };
  void setAI(AI ai) { ai_ = std::move(ai); }

  /// Finds a named point of an entity's model. The map's view sets this while it is shown.
  using CustomPointSource = std::function<pv::Point(const EntityKey& key, std::string_view pointKey)>;
  void setCustomPointSource(CustomPointSource source) { customPointSource_ = std::move(source); }

  // The scene

  struct Entry {
    int sceneId = 0;
    double x = 0, y = 0;     // server pixels
    std::string tiles = {};  // the layout of a random dungeon
    std::optional<Proto::Game::EUpdatePositionReason> reason = {};
  };
  /// Builds the scene with the player's entity in it. In the same scene only that entity moves. Throws for a
  /// scene without a row, and keeps the current one. A scene whose map can't be read is open ground.
  void enterMap(const Entry& entry);
  /// The server has put the player somewhere else, which has ended his walk. His errand goes on soon.
  void resumeJob();
  /// The scene that the player is in. Null before the first entry, and from `clear` until the next.
  SceneInfo* getCurSceneInfo() const;
  bool isInRandomDungeon() const;
  /// 0 outside a scene.
  int getCurMapID() const;
  double getMapScale() const { return mapScale_; }
  void setMapScale(double scale) { mapScale_ = scale; }
  /// Stops waiting for the push of the player's record that follows a change of scene.
  void clearErrorTimer() { errorTimer_.stop(); }
  /// Leaves the scene, which empties the map's view. Without a map id it also forgets the tutors, the timers
  /// and entities of other maps. What the controller has set stays.
  void clear(std::optional<int> mapId = {});

  // Adding and removing. `addEntity` gives null outside a scene, for a key that is taken, and for kinds that
  // do not stand on the map.

  enum class Appear { queued, fadeIn };
  /// A player or a monster. The player cache's own record makes the king.
  Entity addEntity(std::shared_ptr<Proto::BroadCast::SEntityInfo> record, Appear appear = Appear::queued);
  /// An NPC, a teleport, a gatherable or a dropped bag.
  Entity addEntity(EntityRecord record, Define::EEntityType type, Appear appear = Appear::queued);
  /// Whatever kind the message announces, at `pixelPos` in engine pixels.
  Entity addEntity(const Protos::ServerEntityAppear& message, const MapPoint& pixelPos);

  enum class Leave { atOnce, fadeOut };
  /// A killed fight monster stays in the dead list until `removeDeadEntity`, or 3 s at most.
  void removeEntity(const EntityKey& uniqueKey,
                    std::optional<Proto::Public::ELeftEntityReasonType> reason = {},
                    Leave leave = Leave::atOnce);
  void removeDeadEntity(const EntityKey& uniqueKey);
  /// Destroys the entities of that map, or all, without an event.
  void clearEntitiesByMapId(std::optional<int> mapId = {});
  /// The king takes the path at once; others finish an attack first.
  void moveEntity(const EntityKey& uniqueKey, MapDefines::MoveInfo moveInfo);

  // Look-ups. They give null if there is no such entity.

  const Registry& getAllEntities() const { return allEntities_; }
  /// All living entities, in the order of their arrival.
  const std::vector<Entity>& getAliveEntities() const { return aliveEntities_; }
  Entity getEntityDataByUniqueKey(const EntityKey& uniqueKey) const override;
  Entity getEntityDataByEntityId(const Proto::Public::SEntityId& entityId) const override;
  Entity getEntityAliveOrDead(const EntityKey& uniqueKey) const;
  Entity getEntityAliveOrDead(const Proto::Public::SEntityId& entityId) const;
  std::vector<Entity> getSpecifiedEntities(Define::EEntityType type) const;
  /// Finds an entity by the id of its row in the tables.
  Entity getSpecifiedEntitiesWithID(int entityId, Define::EEntityType type) const;
  Entity getPetDataByEntityId(const Proto::Public::SEntityId& playerId) const;

  // Tutors, by NPC id

  void setTutorList(std::vector<int> npcIds);
  const std::vector<int>& getTutorList() const { return tutorList_; }
  bool isKingTutor(int npcId) const;

  // What is shown

  /// Applies the display settings that have changed to the other players.
  void updateShieldSetting(const EventType::MapShieldSettingChanged& changed);
  void showTeleport() { setTeleportsVisible(true); }
  void hideTeleport() { setTeleportsVisible(false); }
  /// Switches these teleports of the scene, or all without ids. Returns whether any was switched.
  bool setTeleportsVisible(bool visible, const std::vector<int>& teleportIds = {});
  /// Create the scene's configured NPCs or teleports near the camera, and remove those far from it. What the
  /// server has announced is left alone.
  void updateViewRectNpc();
  void updateViewRectTeleport();
  /// Registers a node that stands in for an entity. It is removed with the entity or the scene.
  void setEntityEffect(const EntityKey& uniqueKey, const std::shared_ptr<pv::Node>& node);
  void clearDateCopyEffect();

  // EntityWorld

  std::shared_ptr<KingPlayerEntityData> getKing() const override { return kingEntityData; }
  bool isSelected(const EntityData& entity) const override { return selectedEntityData.get() == &entity; }
  pv::Point getEntityCustomPoint(const EntityKey& key, std::string_view pointKey) const override;
  void clearJobs() override;

 private:
  void enterNewScene(const Entry& entry);
  void moveWithinScene(const Entry& entry);
  void addKing(const MapPoint& position);
  void checkHangup();
  void armWatchdog();

  Entity registerEntity(const Entity& entity, Appear appear);
  void showQueuedEntities();
  void forgetEntity(const Entity& entity);
  void removeEntityEffect(const EntityKey& uniqueKey);

  int countShownPlayers() const;
  bool isHiddenByRelation(const EntityData& player) const;
  void shieldPair(EntityData& player, bool shielded);
  void shieldOnArrival(EntityData& entity);
  void applyPlayerLimit();

  Registry allEntities_, deadEntities_;
  std::vector<Entity> aliveEntities_;
  std::deque<Entity> delayShowEntities_;
  std::optional<double> prevCreateEntityTime_;  // steady milliseconds
  pv::Timer showEntityTimer_, errorTimer_, clearTimer_;
  std::unordered_map<EntityKey, std::weak_ptr<pv::Node>> effects_;
  std::map<int, bool> teleportVisible_;  // by id, for those that were switched in this scene
  std::vector<int> tutorList_;
  double mapScale_ = 1;
  AI ai_;
  CustomPointSource customPointSource_;
};

namespace Cache {
MapCache& mapCache();
}
