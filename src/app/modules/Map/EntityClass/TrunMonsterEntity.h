#pragma once

#include "app/modules/Map/EntityClass/MoveableEntity.h"

namespace pv {
class ProgressTimer;
}

namespace MapDefines {

/// The view of a fighter in a turn-based fight; its data is a `TrunMonsterEntityData`. Its bars hang under
/// its feet, and the combat scene draws its name.
class TrunMonsterEntity : public MoveableEntity {
 public:
  explicit TrunMonsterEntity(std::int64_t modelId = 0, ModelFaces face = ModelFaces::FACE_FIGHT_F);

  void resetHeadwearPos() override;
  /// It is knocked back by `offset`, and returns.
  void showHurtRetreat(pv::Point offset) override;
  /// It flickers and fades out.
  void showDieFadeOut(std::function<void()> onEnd) override;
  /// Shows a ring above its head that empties in that many seconds.
  void setShowTime(int seconds);

 protected:
  void _showData() override;
  void _onExitScene() override;
  void _undirtyName() override {}
  void _onPositionChanged() override {}  // the trees and roofs of the map do not cover a fight

 private:
  std::shared_ptr<pv::ProgressTimer> downTimeProgress_;
  pv::Timer downTimer_;
};

}  // namespace MapDefines
