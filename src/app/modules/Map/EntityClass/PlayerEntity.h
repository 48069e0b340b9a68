#pragma once

#include "app/modules/Map/EntityClass/MoveableEntity.h"
#include "app/modules/Map/EntityData/EntityEvents.h"

class PlayerEntityData;
namespace pv {
class SPXSprite;
}

namespace MapDefines {

class QueueTextEffectPlayer;

/// The view of a player, on the map or in a window; its data is a `PlayerEntityData`. It adds the looks, the
/// bob of meditation, the arc of a jump and the effects of teleports. It has no touch area.
class PlayerEntity : public MoveableEntity {
 public:
  using MoveableEntity::MoveableEntity;

  void setEntityData(const std::shared_ptr<EntityData>& data) override;
  bool setFace(ModelFaces face) override;
  bool setModelStatus(ModelStatus status, bool replay = false, double playRate = 1) override;
  void resetHeadwearPos() override;
  void clearPassPowerEff() { pv::removeNode(passPowerEff_); }
  /// Starts a fight against another player, for a caller that routes a tap here.
  void _onTapHandler() override;

  /// Separate models that move with the body. The sample world has none.
  using PartModel = std::shared_ptr<pv::SPXSprite>;
  struct Parts {
    PartModel ribbon = {}, weapon = {}, wing = {}, halo = {};
    Ptr meditation = {};  // removed when the meditation ends
    PartModel mount = {}, mountCover = {};
    pv::Point mountShadowPoint = {}, mountRiderPoint = {};
    double mountScale = 1;
    /// What the body shows while the mount shows the real status.
    ModelStatus riderStatus = ModelStatus::NONE;
  };
  /// Replaces all part models.
  void setParts(Parts parts);

 protected:
  std::shared_ptr<HeadwearBase> _initHeadwear() override;
  void _onExitScene() override;
  void _addListeners() override;
  void _showData() override;
  void _onFrameUpdate() override;
  void _undirtyAction() override;
  void _onPositionChanged() override;
  void _onBodyContainerVisibleChanged(bool visible) override;
  void _updateProperty(const EventType::MapUpdateEntityProperty& change) override;
  void setBodyShieldedHandler() override;
  virtual void _undirtyPartDepth();

  PlayerEntityData& playerData() const;

  Parts parts_;

 private:
  void _undirtyPartPosition();
  void playPartActions();
  void updateOffsetPos();
  void followJump();
  void boardRaft();
  void setBobbing(bool on);
  void holdChargePose(bool hold);

  void playPassingEffectHandler(const EventType::MapEntityPassEffect& event);
  void teleportEntity2PosHandler(const EventType::MapTeleportEntityToPos& event);
  void playAttrTextEffectHandler(const EventType::MapPlayAttrTextEffect& event);
  void showPassPowerHandler();
  void showFlutterItemHandler(const EventType::MapShowFlutterItem& event);

  Ptr mountContainer_;  // scales the mount and its cover
  Ptr passPowerEff_;
  std::shared_ptr<QueueTextEffectPlayer> textEffectPlayer_;  // of the own player only
  pv::Point offsetPos_;                                      // of a rider
  double jumpingY_ = 0;
  bool areSkinsDirty_ = false, isPartDepthDirty_ = false, isPartPositionDirty_ = false;
  bool isBobbing_ = false;
};

}  // namespace MapDefines
