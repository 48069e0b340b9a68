#pragma once

#include "app/modules/Map/EntityData/PlayerEntityData.h"
#include "app/modules/Player/Cache/KingEntity.h"

/// Whether a refusal is shown as a rolling tip.
enum class Tips { silent, show };

/// The player's own entity, called the king. It shares its record with the player cache, reports its moves,
/// walks by joystick, decides who is friend or enemy, and starts meditating when left idle. Unlike other
/// entities it is not destroyed with its node.
class KingPlayerEntityData : public PlayerEntityData, public KingEntity {
 public:
  KingPlayerEntityData();

  /// Makes this the king of the current scene: the player cache reports to it, and its idle time counts
  /// unless the scene forbids meditation. Not for figures in windows.
  void init();
  void destroy() override;

  bool getIsKing() const override { return true; }
  bool getShieldable() const override { return false; }
  bool getTouchable() const override { return false; }

  // Gates

  /// Whether the position may change at all.
  bool getMoveable() const override { return getMoveable(Tips::silent); }
  bool getMoveable(Tips tips) const;
  /// Whether the player may steer.
  bool getCtrlMoveable(Tips tips = Tips::silent) const;
  bool canAttack(Tips tips = Tips::silent) const;
  bool hasEquip(Define::PropActor part) const;

  // Walking

  void updateMoveData(MoveInfo moveInfo) override;
  void stopMove() override;
  /// Stops, and reports it if there was way left. The server and the other players would else see the king at
  /// the end of his leg.
  void stopAndReport();
  /// Records the whole path being walked, of which `getMovingPath` is the rest.
  void updateWalkingMovePoints(std::vector<MapPoint> path);
  const std::vector<MapPoint>& getWalkingMovePoints() const { return walkingMovePoints_; }
  /// Pixels still to walk, up to `stopPoint` if that lies on the path.
  double getLeftMovingDistance(const std::optional<MapPoint>& stopPoint = {}) const;

  // Joystick. The king walks in straight legs, each ending before the first blocked tile.

  void startAngleMove();
  /// The stick's angle in this frame. A turn takes effect within 0.1 s, a new leg at once.
  void moveByAngle(double angle);
  void stopAngleMove();

  // Relations

  bool isSameGuild(const EntityData& other) const;
  /// The client knows no team members.
  bool isSameTeam(const EntityData&) const { return false; }
  bool isSameForce(const EntityData& other) const;
  bool isSameServer(const EntityData& other) const;
  /// Whether the entity is a clone or summon of the king, who has none.
  bool isRelated2Me(const Proto::Public::SEntityId&) const { return false; }
  bool isMyPet(const Proto::Public::SEntityId& petId) const;
  /// Both follow the owner of a monster or pet, and are false for null.
  bool isFriend(const EntityData* other) const;
  bool isEnemy(const EntityData* other, Tips tips = Tips::silent) const;

  // Meditation

  /// False, mostly with a tip, if the player cannot meditate now.
  bool startZazen();
  void stopZazen();
  /// Call it for what a player does without a step: the minute after which he meditates begins anew.
  void beginIdleTime();

  // KingEntity

  void setData(std::shared_ptr<SEntityInfo> record) override;
  void updateProperty(EntityProperty property, const PropertyValue& value) override;
  void changeMoveStatus(int status, const std::string& jump) override;
  bool getIsZazening() const override { return PlayerEntityData::getIsZazening(); }
  void clearJobs() override;
  void playKingAttrChangeEffect(const std::string& name, std::int64_t change, bool isPercent) override;
  void playFPTextEffect(std::int64_t from, std::int64_t to) override;
  void playUpgradeEffect() override;
  void playExpEffect(const std::string& uniqueKey, std::int64_t exp) override;
  void showFlutterItem(const std::string& iconPath) override;

 protected:
  void _walk2HeadPos(double time) override;
  void _onArriveLastGrid() override;
  void _onPixelPosChange() override;
  void doStartMoveReq(const MapPoint& srcPos, const MapPoint& destPos) override;
  void _startAttack(const AttackParams& params) override;
  void _endAttack(const AttackParams& params) override;
  void _onMoveStatusChange(const StatusChange& change) override;
  void _onModelStatusChange(ModelStatus current, ModelStatus previous) override;
  void _updateProperty(Define::PropertyIndex property, const PropertyValue& value) override;

 private:
  /// Shows the text if asked to, and returns false.
  static bool refuse(int textId, Tips tips);
  void doMoveByAngle();
  std::optional<MapPoint> getMaxReachablePixelPos(double angle) const;
  /// The text that says why this player is on the king's side; 0 if he is not.
  int findAlliance(const MoveableEntityData& player) const;
  bool isFriend(const EntityData& other, std::vector<const EntityData*>& visited) const;
  bool isEnemy(const EntityData& other, Tips tips, std::vector<const EntityData*>& visited) const;
  bool canAutoZazen(Tips tips) const;
  void autoZazenTick();
  void updateStepSound();

  bool isOnMap_ = false;  // from `init` to `destroy`
  int walkSoundId_ = -1;
  bool areStepsHeard_ = false;
  std::optional<std::string> prevGridFuncData_;
  std::optional<double> moveAngle_, prevMoveAngle_;  // last received, and that of the current leg
  bool isMoveAngleDirty_ = false;
  pv::Timer angleMoveTimer_;
  std::vector<MapPoint> walkingMovePoints_;
  double beginZazenTime_;  // start of the idle time, in steady milliseconds
};
