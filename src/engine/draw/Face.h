// Faces of font files, and the art fonts made from them.
#pragma once

#include "engine/draw/Font.h"

namespace pv {

/// Null when these are not the bytes of a font. What the face lacks comes from `fallback`.
FontPtr openFace(std::string bytes, FontPtr fallback);
/// Strong letters of one size and colour, a little darker towards their feet: Chinese characters from one
/// face, all others from a plainer one.
FontPtr artFont(FontPtr brush, FontPtr plain, const Font::Art& art);

}  // namespace pv
