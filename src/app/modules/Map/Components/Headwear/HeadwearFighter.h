#pragma once

#include "app/modules/Map/Components/Headwear/HeadwearEntity.h"

namespace MapDefines {

/// The headwear of a fighter in a turn-based fight: a broad life bar in the colour of its side. The number on
/// it shows for a moment after each change, since those of a dozen fighters would cover them all.
class HeadwearFighter : public HeadwearEntity {
 public:
  explicit HeadwearFighter(bool isFoe) : isFoe_(isFoe) {}

  void showLifeNumber();
  /// Buff icons stand above a foe's name. Own fighters show none.
  double getTitleHeight() const override { return isFoe_ ? 32 : 0; }

 protected:
  const char* barsLayout() const override;
  bool showsLifeNumber() const override { return showsNumber_; }

 private:
  bool isFoe_;
  bool showsNumber_ = false;
  pv::Timer hiding_;
};

}  // namespace MapDefines
