#pragma once

#include "app/modules/Map/EntityClass/MoveableEntity.h"

namespace pv {
class ProgressTimer;
}

namespace MapDefines {

/// The view of a fighter in a turn-based fight; its data is a `TrunMonsterEntityData`. The combat scene draws
/// its name.
class TrunMonsterEntity : public MoveableEntity {
 public:
  explicit TrunMonsterEntity(std::int64_t modelId = 0, ModelFaces face = ModelFaces::FACE_FIGHT_F);

  /// The combat scene draws name and bars above the bodies of all fighters. `layer` is the parent's state.
  void drawHeadwear(pv::Canvas& canvas, const pv::DrawState& layer) const;
  void drawBranch(pv::Canvas& canvas, const pv::DrawState& own) override;
  /// Adds a node above its life bar.
  void addCaption(const Ptr& caption);
  /// From now on the number on its life bar only shows for a moment after each change.
  void hideLifeNumber();
  void resetHeadwearPos() override;
  /// Its name and bars stand at least that high.
  void raiseHeadwear(double height);
  /// Knocks the fighter back by `offset`, and lets it return.
  void showHurtRetreat(pv::Point offset) override;
  /// Lets the fighter flicker and fade out.
  void showDieFadeOut(std::function<void()> onEnd) override;
  /// Shows a ring above its head that empties in that many seconds.
  void setShowTime(int seconds);

 protected:
  std::shared_ptr<HeadwearBase> _initHeadwear() override;
  void _showData() override;
  void _updateProperty(const EventType::MapUpdateEntityProperty& change) override;
  /// Numbers and marks outlast the fighter, and no other one covers them.
  pv::Node& textHolder() override { return getParent() ? *getParent() : *this; }
  void _onExitScene() override;
  void _undirtyName() override {}
  void _onPositionChanged() override {}  // the trees and roofs of the map do not cover a fight

 private:
  double leastHeadwear_;
  std::shared_ptr<pv::ProgressTimer> downTimeProgress_;
  pv::Timer downTimer_;
};

}  // namespace MapDefines
