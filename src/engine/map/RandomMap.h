// Randomly generated dungeons.
#pragma once

#include <optional>
#include <vector>

#include "engine/map/MapGround.h"

namespace pv {

struct MapData;

/// Rooms joined by passages. Its text is "W,H:" and W · H digits, row by row from the top: 1 floor, 0 wall.
struct DungeonPlan {
  int width = 0, height = 0;
  std::vector<std::uint8_t> floor;

  /// Generates a plan whose floor tiles are all connected. Arguments that are 0 or out of range are replaced
  /// by usable ones. The same seed gives the same plan.
  static DungeonPlan dig(int width, int height, int rooms, int minRoom, int maxRoom, std::uint32_t seed);
  /// Parses a plan of at most 256 × 256 tiles; `nullopt` for invalid text.
  static std::optional<DungeonPlan> read(std::string_view text);
  std::string text() const;
  /// The map with this floor and these walls in place of its own.
  std::shared_ptr<const MapData> applyTo(const MapData& map) const;
};

/// The "randmap" layer of a tile map: holds the plan and applies it to the map.
class RandomMap : public Node {
 public:
  RandomMap(std::shared_ptr<const MapData> data, std::function<void(std::shared_ptr<const MapData>)> use);

  void generate(int roomCount, int minRoomSize, int maxRoomSize);
  /// Invalid text is logged and ignored.
  void generateByTiles(std::string_view text);
  const DungeonPlan& plan() const { return plan_; }
  /// A new node that shows the dungeon at this scale.
  Node::Ptr getRandSmallMap(double scale);

 private:
  void use(DungeonPlan plan);

  std::shared_ptr<const MapData> data_;
  std::function<void(std::shared_ptr<const MapData>)> use_;
  DungeonPlan plan_;
  std::shared_ptr<MapGround::Pieces> smallPieces_;
  double smallScale_ = 0;
};

}  // namespace pv
