// Writes the markup of rich text. Players' words pass `literal` first.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace HtmlUtil {

/// Colours as "#rrggbb"; without a size or an outline the label's own style holds.
std::string formatString(std::string_view text, std::string_view color, double size = 0, double outline = 0);
std::string formatMultiLineString(const std::vector<std::string>& lines);

struct Image {
  std::string src;
  double scale = 1;
};
std::string formatImage(const Image& image);

/// A run in a bitmap font, `y` above the line. Its node comes from the creator "bmf".
struct BMFData {
  std::string text, font;
  double y = 0;
};
std::string formatBMFData(const BMFData& run);

}  // namespace HtmlUtil
