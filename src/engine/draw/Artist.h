// What the engine shows in place of a file that is missing. The engine has no art of its own: a program that
// draws gives its `App` an artist.
#pragma once

#include <memory>
#include <string>

#include "engine/draw/Pixels.h"

namespace pv {

struct MapData;
struct SkeletonData;
struct SkeletonSkin;

class Artist {
 public:
  /// The artist of the running app; throws `Error` when it has none.
  static const Artist& current();
  virtual ~Artist() = default;

  // These may be called on any thread.

  /// Stretched over the place of a picture that can't be loaded.
  virtual Pixels missingPicture() const = 0;
  /// A square for particle systems that have no picture.
  virtual Pixels particle(int side) const = 0;
  /// What a desktop's album or camera gives. The same name gives the same photo.
  virtual Pixels photo(const std::string& name) const = 0;
  /// `width` × `height` pixels of a map at `scale`, beginning (x, y) such pixels from its top left.
  /// Neighbouring pieces fit together.
  virtual Pixels ground(const MapData& map, int x, int y, int width, int height, double scale) const = 0;

  // These are called on the main thread.

  /// The figure for a skeleton file. Never null.
  virtual std::shared_ptr<const SkeletonData> figure(const std::string& file) const = 0;
  /// The skin for a skin file; null when the figure can't change that part.
  virtual std::shared_ptr<const SkeletonSkin> skin(const SkeletonData& figure, const std::string& file,
                                                   int part) const = 0;
};

}  // namespace pv
