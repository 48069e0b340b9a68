#pragma once

#include <any>
#include <functional>
#include <memory>

#include "app/gamebase/map/MapDefines.h"
#include "app/gamebase/map/MapEntity.h"

namespace MapDefines {

/// A job for the map's AI: walk somewhere and do one thing there.
class AIData {
 public:
  /// With whom to meditate: the data of a `ZAZEN` job.
  struct Partner {
    std::shared_ptr<MapEntity> entityData;
    std::string applyId;  // the request that is answered on arrival
  };
  /// Where a boss is looked for: the data of a `FIND_BOSS_ATTACK` job.
  struct BossCenter {
    MapPoint tile;
    pv::Point pixel;
    int bossCode = 0;
  };
  /// A tile for `NIL`; an entity for the kinds that have no record of their own.
  using Data = std::variant<MapPoint, std::shared_ptr<MapEntity>, Partner, BossCenter>;

  struct Params {
    AITypes type = AITypes::NIL;
    Data data;
    std::function<void()> onArrived;
    bool showPointSign = false;  // marks the destination on the ground
    bool triggerByUser = false;
    std::any infoEx;                  // for the requester
    bool ignoreCtrlMoveable = false;  // runs even while an interaction holds the player
    bool isForceWalk = false;
    std::optional<ModelFaces> dir;   // the target's facing
    std::function<void()> callfunc;  // runs when an `NPC_OPEN_UI` job arrives
    std::optional<bool> isAutoRun;   // shown by the HUD; the default depends on the kind
    bool isInBeach = false;
  };

  /// Throws if the data names no entity where it should.
  explicit AIData(Params params);

  AITypes getType() const { return params_.type; }
  const Data& getData() const { return params_.data; }
  /// The job's entity or partner; null if it has none of that class.
  template <class Entity = MapEntity>
  std::shared_ptr<Entity> getEntity() const {
    return std::dynamic_pointer_cast<Entity>(entity());
  }
  /// False for a plain walk, after which nothing is to be done.
  bool isErrand() const { return params_.type != AITypes::NIL || params_.onArrived; }
  /// The tile to walk to.
  const MapPoint& getPoint() const { return point_; }
  void setPoint(const MapPoint& point) { point_ = point; }
  std::optional<ModelFaces> getTargetDir() const { return params_.dir; }
  bool getShowPointSign() const { return params_.showPointSign; }
  bool getTriggerByUser() const { return params_.triggerByUser; }
  bool getIgnoreCtrlMoveable() const { return params_.ignoreCtrlMoveable; }
  bool getIsAutoRun() const;
  bool getIsForceWalk() const { return params_.isForceWalk; }
  const std::any& getInfoEx() const { return params_.infoEx; }
  const std::function<void()>& getCallFunc() const { return params_.callfunc; }

  /// The callback may destroy the job.
  void excuteOnArrived() const;
  /// Whether both are the same errand; false for null.
  bool isEqual(const AIData* other) const;
  /// Takes over what an equal order brings along, such as a newer request to answer. The callback stays if
  /// the order has none.
  void renew(const AIData& order);

 private:
  std::shared_ptr<MapEntity> entity() const;
  MapPoint findTarget() const;

  Params params_;
  MapPoint point_;
};

}  // namespace MapDefines
