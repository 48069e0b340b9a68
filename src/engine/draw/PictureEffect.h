// How pictures are shown differently, without shaders: the changed picture is computed once and kept beside
// the first.
#pragma once

#include <memory>

#include "engine/draw/Pixels.h"

namespace pv {

struct Region;

struct PictureEffect {
  bool grey = false;                               // an unavailable thing
  double hue = 0, saturation = 0, brightness = 0;  // radians, then added parts; zeros change nothing
  double white = 0;                                // 0 to 1, a flash
  bool none() const { return *this == PictureEffect{}; }
  bool operator==(const PictureEffect&) const = default;

  Color applied(Color color) const;
  Pixels applied(Pixels pixels) const;
  /// Coarse steps, so that an effect that grows makes few pictures.
  PictureEffect stepped() const;
};

/// The region as the effect shows it; itself when there is none.
const Region& withEffect(const Region& region, const PictureEffect& effect);

}  // namespace pv
