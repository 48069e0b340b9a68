// Faces of font files, and the art fonts made from them.
#pragma once

#include "engine/draw/Font.h"

namespace pv {

/// Null when these are not the bytes of a font. What the face lacks comes from `fallback`.
FontPtr openFace(std::string bytes, FontPtr fallback);
/// The letters of `face` in one size and colour, a little darker towards their feet.
FontPtr artFont(FontPtr face, const Font::Art& art);

}  // namespace pv
