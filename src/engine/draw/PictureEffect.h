// Colour effects without shaders: the changed picture is computed once and cached with the original.
#pragma once

#include <memory>

#include "engine/draw/Pixels.h"

namespace pv {

struct Region;

struct PictureEffect {
  bool grey = false;                               // the disabled look
  double hue = 0, saturation = 0, brightness = 0;  // hue in radians, the others offsets; 0: unchanged
  double white = 0;                                // 0 to 1, a flash
  bool none() const { return *this == PictureEffect{}; }
  bool operator==(const PictureEffect&) const = default;

  Color applied(Color color) const;
  Pixels applied(Pixels pixels) const;
  /// Rounded to coarse steps, so that an animated effect caches few pictures.
  PictureEffect stepped() const;
};

/// The region with the effect applied; the region itself if there is no effect.
const Region& withEffect(const Region& region, const PictureEffect& effect);

}  // namespace pv
