#include "engine/nodes/ColorLayer.h"

#include "engine/draw/Canvas.h"
#include "engine/scene/Scene.h"

namespace pv {

ColorLayer::ColorLayer(Color color) : ColorLayer(color, winSize()) {}

ColorLayer::ColorLayer(Color color, Size size) {
  Node::setColor(color);
  Node::setContentSize(size);
}

void ColorLayer::draw(Canvas& canvas, const DrawState& state) {
  // The state has the red, green and blue of the node's colour already.
  const Size size = getContentSize();
  canvas.fill({0, 0, size.width, size.height}, {255, 255, 255, getColor().a}, state);
}

}  // namespace pv
