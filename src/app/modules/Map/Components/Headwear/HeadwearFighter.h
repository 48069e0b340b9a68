#pragma once

#include "app/modules/Map/Components/Headwear/HeadwearEntity.h"

namespace MapDefines {

/// The headwear of a fighter in a turn-based fight: a broad life bar in the colour of its side, with a
/// number.
class HeadwearFighter : public HeadwearEntity {
 public:
  explicit HeadwearFighter(bool isFoe) : isFoe_(isFoe) {}

  void hideLifeNumber();
  /// For a moment, if it is hidden.
  void showLifeNumber();
  /// Buff icons stand above the name.
  double getTitleHeight() const override { return 24; }

 protected:
  const char* barsLayout() const override;
  bool showsLifeNumber() const override { return showsNumber_; }

 private:
  bool isFoe_;
  bool showsNumber_ = true;
  pv::Timer hiding_;
};

}  // namespace MapDefines
