/*
 * Assembles rich-text tags from their parts by plain text formatting.
 */
#include "app/common/HtmlUtil.h"

#include "app/common/StringUtil.h"

namespace HtmlUtil {

std::string formatString(std::string_view text, std::string_view color, double size, double outline) {
  // Colour comes first and is always present, so each optional part can bring its own leading
  // comma: "color='#ffffff',size=20".
  std::string style = formatText("color='%s'", color);
  if (size > 0) style += formatText(",size=%s", size);
  if (outline > 0) style += formatText(",outline=%s,flags=32", outline);
  return formatText("<font style={%s}>%s</font>", style, text);
}

std::string formatMultiLineString(const std::vector<std::string>& lines) {
  std::string out;
  // Compares addresses, not contents, so a later line equal to the first still gets its break.
  for (const std::string& line : lines) out += (&line == &lines.front() ? "" : "<br/>") + line;
  return out;
}

std::string formatImage(const Image& image) {
  return formatText("<img src='%s',scale=%s/>", image.src, image.scale);
}

std::string formatBMFData(const BMFData& run) {
  // The text is escaped here, unlike that of `formatString`, so callers pass it raw.
  return formatText("<node creator='bmf',creatorParams=\"{text='%s',font='%s',y=%s}\"/>", literal(run.text),
                    run.font, run.y);
}

}  // namespace HtmlUtil
