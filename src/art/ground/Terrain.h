// The surface of a map: water, meadows, paths, paving, planks, cliffs and walls.
#pragma once

#include <array>
#include <vector>

#include "engine/draw/Brush.h"
#include "engine/map/MapData.h"

namespace pv::art {

/// Answers for any place, in pixels of the map from its top left. Natural ground is interpolated between the
/// tiles and its edges wander, so that no grid shows; planks and walls keep to their tiles.
class Terrain {
 public:
  explicit Terrain(const MapData& map);

  /// Also answers for the surroundings of the map, where open country goes on without anything built, and the
  /// tiles of a building's or cavern's border.
  GroundKind tile(int column, int row) const { return ground_[index(column, row)]; }
  GroundKind tileAt(Spot place) const;
  /// Whether the map is a cavern or a building.
  bool isIndoors() const { return indoors_; }

  /// The share of each kind in a place. Together they make 1, and a kind's edge lies at a half.
  struct Shares {
    std::array<float, groundKinds> ofKind{};
    float depth = 0;  // how far the nearest shore or floor is, in tiles

    float operator[](GroundKind kind) const { return ofKind[static_cast<std::size_t>(kind)]; }
  };
  Shares sharesAt(Spot place) const;

  /// Fills the sheet. Its frame maps places of the map to its pixels.
  void paint(Sheet& sheet) const;

 private:
  void addSurroundings(const MapData& map);
  std::size_t index(int column, int row) const;
  GroundKind beneath(int column, int row) const;
  void measureDepths();

  Ink surface(Spot place, const Shares& shares) const;
  Ink withPaving(Ink colour, Spot place, const Shares& shares) const;
  Ink withPlanks(Ink colour, Spot place) const;
  Ink withShadows(Ink colour, Spot place, const Shares& shares) const;
  Ink withCoping(Ink colour, Spot place) const;
  float frontalAt(Spot foot) const;
  /// How much of the place a cliff, rock or wall covers, and which.
  std::pair<float, GroundKind> raised(Spot place, const Shares& shares) const;

  Spot tileSize_;
  int marginX_, marginY_, columns_ = 0, rows_ = 0;  // tiles of the surroundings on each side, and of all
  std::vector<GroundKind> ground_;                  // with the surroundings
  std::vector<GroundKind> soil_;                    // the same without planks and walls
  std::vector<float> depths_;
  bool indoors_ = false, hasRaised_ = false, hasPlanks_ = false, hasWalls_ = false;
};

}  // namespace pv::art
