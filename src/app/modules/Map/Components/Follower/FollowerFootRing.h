#pragma once

#include "app/modules/Map/Components/Follower/FollowerBase.h"

struct Model;

namespace MapDefines {

/// An aura under a figure on the map. Screens show one with `UIPublic::newAura`.
class FollowerFootRing : public FollowerBase {
 public:
  /// Shows the aura of that row. Null changes nothing, nor does the row that is shown already. Rows are told
  /// apart by their address.
  void update(const Model* modelInfo);

 private:
  const Model* modelInfo_ = nullptr;
};

}  // namespace MapDefines
