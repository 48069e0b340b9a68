#pragma once

#include <unordered_map>
#include <vector>

#include "app/gamebase/mvc/View.h"
#include "app/modules/Map/MapEvents.h"

class TmxTileMap;
namespace MapDefines {
class BaseEntity;
class DragonProgressBar;
class FollowerEntitySelectedSign;
}  // namespace MapDefines

/// The view of the world: the scene's ground, a node for each entity, and layers for marks, effects and
/// texts. Its root is in the map's engine pixels; the camera moves it and the zoom scales it as a whole.
/// Touches on the ground become `MAP_GROUND_GESTURE`. The controller forwards the map's events to it, and may
/// do so only while it is shown.
class MapModule : public View {
 public:
  MapModule();

  // The scene

  void enterMap(int mapId);
  void clearAll();
  void updateCameraPosition();

  /// Scenery that exists only while the camera is near.
  struct SceneEffect {
    enum class FileType { image, sprite, effect, plist };
    int id = 0;
    std::string src;
    FileType fileType = FileType::image;
    std::string action = {};  // of a sprite
    pv::Point position;
    bool isInAir = false;  // above the entities
    double scale = 1;
  };
  /// Sets the scenery that exists only near the camera. It lasts until the scene is left.
  void setSceneEffects(std::vector<SceneEffect> effects);

  // Nodes

  void createEntity(const EventType::MapCreateEntity& event);
  void removeEntity(const EventType::MapRemoveEntity& event);
  /// Null if the entity has no node, or not yet.
  std::shared_ptr<MapDefines::BaseEntity> getEntityByUniqueKey(const EntityKey& uniqueKey) const;
  void addNodeToMap(const EventType::MapAddNodeToMap& event);
  void setLayerVisibleToMap(const EventType::MapSetLayerVisibleToMap& event);

  // Marks

  /// Marks a tapped tile as walkable or blocked, and returns whether it is walkable.
  bool kingCanMove(const MapPoint& tilePos);
  void updateTapPointSign(bool visible, bool foldsPanels = true);
  enum class Sign { talk, attack };
  /// Null hides the selection sign.
  void updateSelectedEntity(const std::shared_ptr<EntityData>& entity = nullptr, Sign sign = Sign::talk);
  void drawAStarPath();
  /// Whether a swipe shows an arrow.
  void setShowGestureEffect(bool show) { showGestureEffect_ = show; }

  // Effects

  /// Both shakes are ignored while a timed one runs.
  void shakeGround(const EventType::MapShakeGround& shake = {});
  void shakeGroundByStrength(double strength);
  void stopShakeGround();
  void showDragonProgressBar(const EventType::MapShowDragonProgressBar& event);
  void hideDragonProgressBar();
  void mapZoom(const EventType::MapZoom& zoom);

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override;

  void onGesture(const EventType::MapGroundGesture& gesture);
  void releaseScene();
  void placeRealView();
  void thinOutNames();
  void updateSceneEffects();
  pv::Node::Ptr getMapLayer(MapDefines::MapLayers layer) const;
  double formatAvailableY(double y) const;
  void runShakeAction(pv::Node& layer, const EventType::MapShakeGround& shake);

  // The layers from bottom to top. The last is no child of the root: it stays put on the screen.
  std::shared_ptr<TmxTileMap> tileMapLayer_;  // null before the first scene
  pv::Node::Ptr edgeMist_;
  pv::Node::Ptr groundSceneEffectLayer_, groundLayer_, entityLayer_, effectLayer_, airSceneEffectLayer_;
  pv::Node::Ptr textLayer_, uiLayer_;

  pv::Node::Ptr debugPanel_;  // in the window layer
  std::unordered_map<EntityKey, std::weak_ptr<MapDefines::BaseEntity>> entityList_;
  std::vector<SceneEffect> sceneEffects_;
  pv::Node::Ptr canMoveEffectNode_, notMoveEffectNode_;
  std::shared_ptr<MapDefines::FollowerEntitySelectedSign> entitySelectedSign_;
  std::shared_ptr<MapDefines::DragonProgressBar> dragonProgressBar_;
  pv::Timer scaleTimer_;
  bool isShaking_ = false;
  bool showGestureEffect_ = false;
};
