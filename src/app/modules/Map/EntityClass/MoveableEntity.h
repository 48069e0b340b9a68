#pragma once

#include <map>

#include "app/gamebase/map/MapDefines.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "app/modules/Map/EntityClass/SpxEntity.h"

class MoveableEntityData;
struct MapPoint;

namespace MapDefines {

class HeadwearEntity;

/// The view of an entity that walks, turns and fights; its data is a `MoveableEntityData`. It follows the
/// position at once. Name, action, facing and scale are applied in the next frame, once however often they
/// changed.
class MoveableEntity : public SpxEntity {
 public:
  using SpxEntity::SpxEntity;
  void build() override;

  void setEntityData(const std::shared_ptr<EntityData>& data) override;
  void changeModel(std::int64_t modelId) override;

  // These return whether anything changed. What is shown is always the data's facing and status.
  virtual bool setFace(ModelFaces face);
  virtual bool setModelStatus(ModelStatus status, bool replay = false, double playRate = 1);
  ModelFaces getFace() const { return face_; }
  ModelStatus getModelStatus() const { return modelStatus_; }
  const Ptr& getFootView() const { return footRingView_; }

  /// Leaves an afterimage on the map every `interval` seconds.
  void addShadowEffect(double interval = 0.1, double fadeTime = 1);
  void removeShadowEffect() { shadowTimer_.stop(); }
  void setGuildWarGuildName(const std::string& name);

 protected:
  std::shared_ptr<HeadwearBase> _initHeadwear() override;
  void _onEnterScene() override;
  void _onExitScene() override;
  void _addListeners() override;
  void _showData() override;
  pv::Rect getDrawBounds() const override;
  void _updateProperty(const EventType::MapUpdateEntityProperty& change) override;
  void _setBodyPartsTouchable(bool touchable) override;
  void setBodyShieldedHandler() override;
  void setEntityBodyScaleHandle() override { isScaleDirty_ = true; }
  void updateNameHandler() override { isNameDirty_ = true; }

  /// Called in each frame on stage while data is bound.
  virtual void _onFrameUpdate();
  virtual void _undirtyName();
  virtual void _undirtyAction();
  virtual void _undirtyFootRing() {}
  virtual void _onPositionChanged();
  /// Turns the model to the data's facing, and returns the action for its status.
  std::string _createActionName();
  /// Places `footRingView_`, which a subclass has made.
  virtual void _showFootRingView();
  void removeFootRingView() { pv::removeNode(footRingView_); }

  /// Puts on the five skins of the record. A part that it does not name has the model's own look.
  void wearLooks();
  static bool isLook(Define::PropActor property);

  MoveableEntityData& moveableData() const;
  HeadwearEntity& entityHeadwear() const;

  ModelFaces face_{};
  double playRate_ = 1;
  Ptr footRingView_;
  bool isActionDirty_ = false;

 private:
  void moveTo(const MapPoint& position);
  void matchRunToSpeed();
  void showLife();
  void showBlue();
  void showBuffer(int stateId);
  void hideBuffer(int stateId);
  void hideBuffers();
  void attach(const Ptr& node, std::string_view pointName, MapLayers place);
  Ptr newAfterimage() const;
  void dropAfterimage(double fadeTime);

  void moveEntityHandler(const EventType::MapMoveEntity& event);
  void footShadowChangeHandler();
  void changeEntityFaceHandler(const EventType::MapChangeEntityFace& event);
  void changeEntityStatusHandler(const EventType::MapChangeEntityStatus& event);
  void setEntityLifebarVisibleHandler(const EventType::MapSetEntityLifebarVisible& event);
  void setEntityBluebarVisibleHandler(const EventType::MapSetEntityBluebarVisible& event);
  void addNodeHandler(const EventType::MapAddNodeToEntity& event);
  void addBufferEffectHandler(const EventType::MapAddBufferEffectToEntity& event);
  void removeBufferEffectHandler(const EventType::MapRemoveBufferEffectFromEntity& event);
  void addShadowEffectHandler(const EventType::MapEntityAddShadowEffect& event);
  void highlightEffectHandler();
  void shieldSettingUpdateToEntityHandler(const EventType::MapShieldSettingUpdateToEntity& event);

  std::map<int, Ptr> bufferEffectNodes_;  // by state id; null for the flag in the headwear
  bool isNameDirty_ = false, isFootRingDirty_ = false, isScaleDirty_ = false;
  bool hasAttachments_ = false;
  double runSpeed_ = 0;  // at which the shown run does not slide; 0 while not running
  pv::Timer shadowTimer_, highlightTimer_;
  pv::Point lastAfterimage_;
};

}  // namespace MapDefines
