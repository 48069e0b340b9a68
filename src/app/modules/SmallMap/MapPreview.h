#pragma once

#include <map>
#include <vector>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamedefine/client/EventType.h"
#include "engine/widgets/Widget.h"

class SceneInfo;
struct MonsterCenter;
struct NpcRow;
struct SceneItem;
struct TeleportRow;

/// A scene as one scaled picture, with markers, the player's head and the path still to walk. A tap sends the
/// player to that tile or marker. It is the content of a scroll view, and counts in points: engine pixels of
/// the map times the scale.
class MapPreview : public pv::Widget, public Listener {
 public:
  /// Fills the scroll view, and gives it that visible size.
  static std::shared_ptr<MapPreview> create(pv::Size size, pv::ScrollView& view);
  explicit MapPreview(pv::ScrollView& view) : view_(view) {}
  void build() override;

  /// Null is ignored. Head and path are shown only on the scene that the player is in.
  void changeSceneInfo(const SceneInfo* sceneInfo);

 private:
  using Listener::listen;

  void entered() override;
  void exited() override;
  const SceneInfo* shownScene() const;
  bool showsCurrentScene() const;
  void updateListeners();

  void showPicture(const SceneInfo& scene);
  void scrollToHead();

  enum class Batch { npcs, teleports, monsterCenters };
  void createMapItems(Batch batch);
  void addNpc(const NpcRow& npc);
  void addTeleport(const TeleportRow& teleport);
  void addMonsterCenter(const MonsterCenter& center);
  std::shared_ptr<pv::Widget> addMarker(const SceneItem& item, const std::string& picture,
                                        std::function<void()> sendPlayer = {});
  void addName(const pv::Node& marker, const std::string& name);

  void drawMovingPath();
  void showFlag(const MapPoint& pixel);
  void onRunEnd();
  void kingMoveHandler(const EventType::MapMoveEntity& move);
  void onTap();
  void onHeadUpdate(const EventType::MapPreviewUpdateHeadItem& update);

  pv::ScrollView& view_;
  int shownMapId_ = 0;  // an id, since the scene may be replaced while the window is open
  int destMapId_ = 0;   // of the last walk that was ordered here
  double scale_ = 1;
  pv::Timer markerTimer_;
  bool isMarkerTapped_ = false;  // by the tap that reaches the picture next
  Ptr pictureLayer_, pathLayer_, markerLayer_, flag_, head_;
  std::map<std::string, Ptr> keyedHeads_;
};
