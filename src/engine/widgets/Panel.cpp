/*
 * Draws an optional colour and a skin over it, and with clipping on confines the whole branch to
 * the bounds.
 */
#include "engine/widgets/Panel.h"

#include "engine/draw/Canvas.h"

namespace pv {

void Panel::drawBranch(Canvas& canvas, const DrawState& own) {
  if (!clipping_) return Widget::drawBranch(canvas, own);
  const Size size = getContentSize();
  canvas.pushClip({0, 0, size.width, size.height}, own);
  Widget::drawBranch(canvas, own);
  // Must match the push, or the clip would also cut what is drawn afterwards.
  canvas.popClip();
}

void Panel::draw(Canvas& canvas, const DrawState& state) {
  const Size size = getContentSize();
  const Rect all{0, 0, size.width, size.height};
  if (ground_) canvas.fill(all, *ground_, state);
  background_.draw(canvas, all, state);
}

}  // namespace pv
