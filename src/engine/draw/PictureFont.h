// Letters cut from pictures.
#pragma once

#include "engine/draw/Font.h"

namespace pv {

/// Reads the text form of a bitmap font; null when it is none. `path` is where it was found: pictures lie
/// beside it.
FontPtr bitmapFont(const std::string& path, std::string_view text, FontPtr fallback);
/// Cells of one size, row by row from the character `first` on.
FontPtr cellFont(const std::string& picture, Size cell, char32_t first, FontPtr fallback);

}  // namespace pv
