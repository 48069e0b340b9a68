#pragma once

#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/map/JumpData.h"
#include "app/gamebase/map/MoveData.h"
#include "app/gamebase/map/Speed.h"
#include "app/gamebase/map/TodoList.h"
#include "app/modules/Map/Components/QueuePlayer.h"
#include "app/modules/Map/EntityData/AttackParams.h"
#include "app/modules/Map/EntityData/EntityData.h"
#include "app/modules/Map/EntityData/FightEffects.h"
#include "schema/remote/broadcast.h"
#include "schema/remote/gamedef.h"

namespace Protos {
inline namespace DefaultSystem {
struct ServerEntityAppear;
}
}  // namespace Protos

/// An entity that the server pushes and that can walk and fight. It walks a path frame by frame, keeps its
/// facing and action in step, times its attacks, and queues the walks and turns that arrive while it is busy.
class MoveableEntityData : public EntityData {
 public:
  using SEntityInfo = Proto::BroadCast::SEntityInfo;
  using SDoFight = Proto::BroadCast::SDoFight;
  using EMoveStatus = Proto::Public::EMoveStatus;
  using ModelStatus = MapDefines::ModelStatus;
  using MoveInfo = MapDefines::MoveInfo;

  struct StatusChange {
    EMoveStatus status;
    EMoveStatus prevStatus = {};             // set when the change is applied
    MapDefines::JumpData::Source jump = {};  // for `EMoveStatusJump`
  };
  /// An order of the to-do list: a walk, an attack, a change of the move status, or a turn.
  using TodoThing = std::variant<MoveInfo, AttackParams, StatusChange, MapDefines::ModelFaces>;

  MoveableEntityData();

  /// The record of an announced monster or fighter. `pixelPos` is in engine pixels.
  static std::shared_ptr<SEntityInfo> newRecord(const Protos::ServerEntityAppear& message,
                                                const MapPoint& pixelPos);

  /// Shares the record, whose position is in engine pixels. Property changes are written into it.
  void setData(std::shared_ptr<SEntityInfo> record);
  /// Never null: an empty record stands in before `setData`.
  const std::shared_ptr<SEntityInfo>& getData() const { return data_; }

  EntityKey getUniqueKey() const override { return data_->handle; }
  bool getMoveable() const override { return true; }
  bool getIsServerEntity() const override { return true; }
  int getModelId() const override { return data_->modelId; }
  MapDefines::ModelFaces getFace() const override { return face_; }
  std::string getName() const override { return data_->entityName; }
  /// "#rrggbb"; empty for the default.
  const std::string& getNameColor() const { return nameColor_; }
  Proto::Public::SEntityId getEntityId() const;
  /// The first owner if it is on the map, else the entity itself.
  EntityData::Ptr getMaster();
  void destroy() override;

  // Status

  EMoveStatus getMoveStatus() const { return static_cast<EMoveStatus>(data_->status); }
  ModelStatus getModelStatus() const { return modelStatus_; }
  struct Playback {
    bool replay;  // restart the action even if the status stays
    std::optional<double> playRate = {};
  };
  /// The status is adjusted to what the facing allows, and is always `DIE` without life.
  void setModelStatus(ModelStatus status, Playback playback = {.replay = false, .playRate = {}});
  bool getIsMoving() const { return modelStatus_ == ModelStatus::RUN; }
  bool getIsDead() const { return data_->hp <= 0; }
  bool getIsAttacking() const { return endAttackTimer_.isRunning(); }

  // Walking

  void move(double time) override;
  /// Takes a path at once. A dead entity is put at its end instead.
  virtual void updateMoveData(MoveInfo moveInfo);
  /// Drops the path. The entity stands, and arrives, in its next frame.
  virtual void stopMove();
  bool remainMovingPoint() const { return !moveData_.isEmpty(); }
  const std::vector<MapPoint>& getMovingPath() const { return moveData_.getMovingPath(); }
  /// Runs a walk, attack, turn or change of status once the walk or attack before it has ended. A walk that
  /// arrives while walking is applied at once.
  void appendThing(TodoThing thing);

  double getSpeedAngle() const { return speed_.getAngle(); }
  /// Turns the entity. Changes of up to 0.1 degrees are ignored.
  void setSpeedAngle(double angle);
  double getSpeedLength() const { return speed_.getLength(); }
  void setSpeedLength(int pixelsPerSecond);

  // Fighting

  /// Turns to the target, stops, and plays the skill's steps on timers.
  void attack(const AttackParams& params);
  /// Holds back the reports of this attack until `playSDoFights`, if a throw step is still to come.
  void markAttackId(int attackId);
  void pushSDoFight(const SDoFight& report, int mapId);
  /// Plays the held reports of all attacks.
  void playSDoFights();
  /// Hurt texts appear one after another, where the entity stands by then.
  void pushHurtEffectData(HurtText text);

  // Properties

  void updateProperty(EntityProperty property, const PropertyValue& value) override;
  void addBuffer(int buffId);
  void removeBuffer(int buffId);
  bool getFootShadow() const { return showFootShadow_; }
  void setFootShadow(bool shown);
  /// Whether the foot ring hangs on the entity's node instead of the map's ground layer.
  bool getFootRingAddToEntity() const { return footRingAddToEntity_; }
  void setFootRingAddToEntity(bool value) { footRingAddToEntity_ = value; }

 protected:
  virtual void _onMoveStatusChange(const StatusChange& change);
  virtual void _onModelStatusChange(ModelStatus /*current*/, ModelStatus /*previous*/) {}
  virtual void _updateProperty(Define::PropertyIndex property, const PropertyValue& value);
  virtual void _walk2HeadPos(double time);
  virtual void _onArriveLastGrid();
  /// Called at each corner and every 900 pixels of a walk.
  virtual void doStartMoveReq(const MapPoint& /*srcPos*/, const MapPoint& /*destPos*/) {}
  virtual void _startAttack(const AttackParams& params);
  virtual void _endAttack(const AttackParams& params);

  void standIfIdle();
  void turnTowards(const MapPoint& point);

  MapDefines::Speed speed_;
  MapDefines::MoveData moveData_;
  std::string nameColor_;

 private:
  void reportMove(const MapPoint& start, const MapPoint& head);
  void checkAndDoHeadThing();
  void finishThing();
  void updateLife(int hp);
  void playHurtText(HurtText text);

  /// Where the last move report was made, and the corner it named.
  struct MoveReport {
    MapPoint src, head;
  };

  std::shared_ptr<SEntityInfo> data_;
  MapDefines::ModelFaces face_ = MapDefines::ModelFaces::FACE_NULL;
  ModelStatus modelStatus_ = ModelStatus::NONE;
  bool hasDied_ = false;  // not read from the record, which the player cache may have changed already
  bool showFootShadow_ = true;
  bool footRingAddToEntity_ = false;
  std::optional<MoveReport> lastReport_;
  MapDefines::TodoList<TodoThing> todoList_;
  bool isThrowPending_ = false;
  pv::Timer endAttackTimer_;
  std::map<int, std::vector<std::pair<SDoFight, int>>> heldReports_;  // by attack id, each with its map id
  QueuePlayer<HurtText> hurtQueuePlayer_;
};
