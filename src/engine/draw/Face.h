// Faces of font files, and the art fonts made from them.
#pragma once

#include "engine/draw/Font.h"

namespace pv {

/// Null if the file, given by its full path, is no font. Missing glyphs come from `fallback`.
FontPtr openFace(const std::string& file, FontPtr fallback);
/// A display font of fixed size and colour, shaded darker towards the bottom. Chinese characters come from
/// `brush`, all others from `plain`.
FontPtr artFont(FontPtr brush, FontPtr plain, const Font::Art& art);

}  // namespace pv
