// Builds rich-text markup. Escape text from players with `literal` first.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace HtmlUtil {

/// Colours are "#rrggbb". A size or outline of 0 keeps the label's own.
std::string formatString(std::string_view text, std::string_view color, double size = 0, double outline = 0);
std::string formatMultiLineString(const std::vector<std::string>& lines);

struct Image {
  std::string src;
  double scale = 1;
};
std::string formatImage(const Image& image);

/// A run of text in a bitmap font, raised by `y`. The rich-text creator "bmf" makes its node.
struct BMFData {
  std::string text, font;
  double y = 0;
};
std::string formatBMFData(const BMFData& run);

}  // namespace HtmlUtil
