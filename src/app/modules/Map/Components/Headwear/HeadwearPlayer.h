#pragma once

#include "app/modules/Map/Components/Headwear/HeadwearEntity.h"

namespace MapDefines {

/// A player's headwear: the name in green, shown literally, a title as text or picture, and no life number.
class HeadwearPlayer : public HeadwearEntity {
 protected:
  void _undirtyName() override;
  Ptr newTitleView(int title) const override;
  bool showsLifeNumber() const override { return false; }
};

}  // namespace MapDefines
