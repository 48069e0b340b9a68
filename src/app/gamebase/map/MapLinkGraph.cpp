/*
 * Keeps one-way links as a set of targets per map and searches them breadth first for a shortest
 * route.
 */
#include "app/gamebase/map/MapLinkGraph.h"

namespace MapDefines {

void MapLinkGraph::initLink(int fromMapId, int toMapId) {
  links_[fromMapId].insert(toMapId);
  // Gives the target an entry even if nothing leads out of it: `findPath` reads each map it
  // reaches with `at`, which throws for a missing key.
  links_.try_emplace(toMapId);
}

// All links weigh the same, so a breadth-first search finds the shortest route.
std::vector<int> MapLinkGraph::findPath(int fromMapId, int toMapId) const {
  if (!links_.contains(fromMapId)) return {};
  std::map<int, int> cameFrom{{fromMapId, fromMapId}};
  std::vector<int> queue{fromMapId};
  for (std::size_t i = 0; i < queue.size(); ++i) {
    const int map = queue[i];
    for (const int next : links_.at(map))
      if (cameFrom.try_emplace(next, map).second) queue.push_back(next);
  }
  if (!cameFrom.contains(toMapId)) return {};
  std::vector<int> route{toMapId};
  while (route.back() != fromMapId) route.push_back(cameFrom.at(route.back()));
  return {route.rbegin(), route.rend()};
}

}  // namespace MapDefines
