#pragma once

#include "app/modules/Map/Components/Headwear/HeadwearBase.h"

namespace MapDefines {

/// The name of a teleport, written from top to bottom on a narrow plate that is centred on the origin.
class HeadwearTelept : public HeadwearBase {
 protected:
  void _undirtyName() override;

 private:
  Ptr plate_;
};

}  // namespace MapDefines
