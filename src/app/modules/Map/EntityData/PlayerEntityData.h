#pragma once

#include "app/modules/Map/EntityData/MoveableEntityData.h"

/// A player on the map. It adds the looks, the move statuses that change how a player is shown (meditation,
/// power transfer, jumps), and teleport passes.
class PlayerEntityData : public MoveableEntityData {
 public:
  PlayerEntityData();

  void move(double time) override;
  /// Partners in paired meditation are never hidden.
  bool getShieldable() const override { return getMoveStatus() != EMoveStatus::EMoveStatusDoubleZazen; }
  /// The player's model, or that of the other figure while the player is transformed.
  int getModelId() const override;
  Title getTitle() const override { return getData()->jingjieTitle; }
  /// The look of each part, by property index.
  const auto& getWeapons() const { return getData()->weapons; }
  bool getIsTeamLeader() const;
  bool getIsZazening() const;
  /// The function data of the tile that the player stands on.
  std::string getTileFuncData() const;

  bool getIsRiding() const { return isRiding_; }
  void setIsRiding(bool riding);
  /// Set while a skill moves the player in a flash.
  bool getIsTeleporting() const { return isTeleporting_; }
  void setIsTeleporting(bool teleporting) { isTeleporting_ = teleporting; }

  /// Waits at a jump point until the jump status arrives, or a timeout. `onReady` is called at once.
  void startJump(const std::function<void()>& onReady = {});
  void stopJump();
  bool getIsReady2Jump() const { return isReady2Jump_; }
  bool getIsJumping() const { return isJumpPlaying_ || getMoveStatus() == EMoveStatus::EMoveStatusJump; }
  const MapDefines::JumpData& getJumpData() const { return jumpData_; }

  /// Stands and plays the teleport effect until `stopPass`, or a timeout.
  void startPass(pv::OwnedCallback<> onPlayEnd = {});
  void stopPass();
  bool getIsPassing() const { return isPassing_; }

 protected:
  void _onMoveStatusChange(const StatusChange& change) override;
  void _updateProperty(Define::PropertyIndex property, const PropertyValue& value) override;

 private:
  void beginFlight(const StatusChange& change);
  void awaitLanding();
  void leaveJumpStatus();
  void _jump2targetPos(double time);

  bool isRiding_ = false;
  bool isPassing_ = false;
  bool isTeleporting_ = false;
  bool isReady2Jump_ = false;
  bool isJumpPlaying_ = false;
  pv::Timer passTimeout_, jumpTimeout_;
  MapDefines::JumpData jumpData_;
};
