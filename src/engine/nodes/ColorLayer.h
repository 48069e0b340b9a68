// A rectangle of one colour.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

/// As large as the screen unless told otherwise. The alpha of its colour counts beside its opacity.
class ColorLayer : public Node {
 public:
  explicit ColorLayer(Color color = {0, 0, 0, 255});
  ColorLayer(Color color, Size size);

  void draw(Canvas& canvas, const DrawState& state) override;
};

}  // namespace pv
