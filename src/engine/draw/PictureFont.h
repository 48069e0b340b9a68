// Bitmap fonts.
#pragma once

#include "engine/draw/Font.h"

namespace pv {

/// Parses a ".fnt" text; null if it is invalid. Its pictures are relative to `path`.
FontPtr bitmapFont(const std::string& path, std::string_view text, FontPtr fallback);
/// Cells of one size, row by row from the character `first` on.
FontPtr cellFont(const std::string& picture, Size cell, char32_t first, FontPtr fallback);

}  // namespace pv
