#pragma once

#include <memory>
#include <string>

#include "app/gamebase/map/MapEntity.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Map/EntityData/EntityEvents.h"

/// The model of anything that stands on the map: its position, its display flags and an event bus of its own.
/// The rest of the client changes the data, and the entity's node follows its events. Always held by a
/// `shared_ptr`.
///
///     EntityData
///       MoveableEntityData    PlayerEntityData > KingPlayerEntityData, PetEntityData,
///                             MonsterEntityData > TrunMonsterEntityData
///       StaticEntityData      NpcEntityData, TeleportEntityData, DropEntityData, CollectEntityData
class EntityData : public MapEntity, public Listener, public std::enable_shared_from_this<EntityData> {
 public:
  using Ptr = std::shared_ptr<EntityData>;

  Define::EEntityType getEntityType() const final { return entityType_; }
  /// Whether the frame loop may call `move`.
  virtual bool getMoveable() const { return false; }
  virtual bool getIsKing() const { return false; }
  /// True for every `MoveableEntityData`.
  virtual bool getIsServerEntity() const { return false; }
  /// Whether the display settings may hide it.
  virtual bool getShieldable() const { return false; }
  virtual int getModelId() const = 0;
  virtual MapDefines::ModelFaces getFace() const = 0;
  /// Markup for NPCs, gatherables, map monsters and pets; plain text for all others.
  virtual std::string getName() const { return {}; }
  /// An NPC's title as markup, or the id of a player's realm title. 0 and "" are no title.
  using Title = std::variant<int, std::string>;
  virtual Title getTitle() const { return 0; }
  int getSceneId() const { return sceneId_; }
  void setSceneId(int id) { sceneId_ = id; }

  /// One frame of walking, in seconds. The caller keeps the entity alive: its callbacks may remove it.
  virtual void move(double /*time*/) {}
  /// Applies a change that the server has pushed. Teleports and drops take none.
  virtual void updateProperty(EntityProperty, const PropertyValue&) {}

  // The two positions follow each other.

  const MapPoint& getPixelPos() const { return pixelPos_; }
  void setPixelPos(MapPoint point);
  MapPoint getTilePos() const final { return gridPos_; }
  /// Places the entity on the centre of the tile.
  void setTilePos(MapPoint tile);
  bool getSyncPos2View() const { return syncPos2View_; }
  void setSyncPos2View(bool value) { syncPos2View_ = value; }

  // A flag sends its event only when it changes.

  bool getVisible() const { return visible_; }
  /// Hiding the selected entity clears the selection.
  void setVisible(bool value);
  /// Sends the current visibility again, for a node that was hidden from outside.
  void resetVisible();
  bool getBodyVisible() const { return bodyVisible_; }
  void setBodyVisible(bool value);
  bool getHeadwearVisible() const { return headwearVisible_; }
  void setHeadwearVisible(bool value);
  virtual bool getTouchable() const { return touchable_; }
  void setTouchable(bool value);
  bool getBodyShielded() const { return bodyShielded_; }
  void setBodyShielded(bool value);
  bool getHeadwearShielded() const { return headwearBlocked_; }
  void setHeadwearShielded(bool value);

  double getBodyScale() const { return bodyScale_; }
  void setBodyScale(double scale);
  /// Make the node read `getName` or `getTitle` again.
  void updateName();
  void updateTitle();

  /// Whether the node destroys this data when it is released.
  bool getBindLife2View() const { return bindLife2View_; }
  void setBindLife2View(bool value) { bindLife2View_ = value; }
  /// Ends the entity's events and timers for good. Getters and setters go on working.
  virtual void destroy();
  bool isDestroyed() const { return isDestroyed_; }

  Dispatcher& events() { return events_; }
  template <class Payload>
  void dispatchEvent(const Event<Payload>& event, const std::type_identity_t<Payload>& payload) {
    if (!isDestroyed_) events_.dispatch(EventDispatcher::keyOf(event), &payload);
  }
  template <class Payload>
  void dispatchEvent(const Event<Payload>& event) {
    if (!isDestroyed_) events_.dispatch(EventDispatcher::keyOf(event), nullptr);
  }

 protected:
  explicit EntityData(Define::EEntityType type) : entityType_(type) {}

  /// The value as an `int`, clamped; 0 for a text.
  static int numberOf(const PropertyValue& value);
  static std::string textOf(const PropertyValue& value);

  void setEntityType(Define::EEntityType type) { entityType_ = type; }
  virtual void _onPixelPosChange() {}
  std::shared_ptr<const void> holdDuringCallback() const override { return weak_from_this().lock(); }

 private:
  template <class Payload>
  bool changeFlag(bool& flag, bool value, const Event<Payload>& event);
  void announceMove();

  Dispatcher events_;
  Define::EEntityType entityType_;
  MapPoint pixelPos_, gridPos_;
  int sceneId_ = 0;
  double bodyScale_ = 1;
  bool touchable_ = true;
  bool visible_ = true;
  bool bodyVisible_ = true;
  bool headwearVisible_ = true;
  bool bodyShielded_ = false;
  bool headwearBlocked_ = false;
  bool syncPos2View_ = true;
  bool bindLife2View_ = true;
  bool isDestroyed_ = false;
};
