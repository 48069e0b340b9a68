// A rectangle of one colour.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

/// The default size is the screen's. The colour's alpha is multiplied by the node's opacity.
class ColorLayer : public Node {
 public:
  explicit ColorLayer(Color color = {0, 0, 0, 255});
  ColorLayer(Color color, Size size);

  void draw(Canvas& canvas, const DrawState& state) override;
};

}  // namespace pv
