/*
 * Loads a texture from a path or a sheet and draws the whole of it as a nine-slice; without a
 * texture nothing is drawn.
 */
#include "engine/widgets/Skin.h"

#include "engine/draw/SheetCache.h"

namespace pv {

Skin::Skin(const std::string& path, const Insets& borders)
    : texture(path.empty() ? nullptr : TextureManager::load(path)), insets(borders) {}

Skin Skin::frame(const std::string& name, const Insets& borders) {
  Skin skin;
  skin.texture = SheetCache::frame(name);
  skin.insets = borders;
  // Without such a frame the name serves as a path.
  return skin.texture ? skin : Skin(name, borders);
}

void Skin::draw(Canvas& canvas, const Rect& target, const DrawState& state) const {
  if (!texture) return;
  const Size whole = texture->size();
  Shape::picture(canvas, *texture, {0, 0, whole.width, whole.height}, insets, target, state);
}

}  // namespace pv
