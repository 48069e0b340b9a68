#pragma once

#include <map>
#include <set>
#include <vector>

namespace MapDefines {

/// Which maps lead to which. A link goes one way.
class MapLinkGraph {
 public:
  void initLink(int fromMapId, int toMapId);
  /// The maps of a shortest route, both ends included; empty if there is none.
  std::vector<int> findPath(int fromMapId, int toMapId) const;

 private:
  std::map<int, std::set<int>> links_;
};

}  // namespace MapDefines
