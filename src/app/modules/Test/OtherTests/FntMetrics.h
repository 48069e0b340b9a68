// Shifts the glyph metrics of a bitmap font in its ".fnt" text.
#pragma once

#include <string>
#include <string_view>

namespace OtherTests {

class FntMetrics {
 public:
  double offsetXChange = 0, offsetYChange = 0, widthChange = 0, heightChange = 0, advanceXChange = 0,
         lineHeightChange = 0;

  /// An unreadable file unloads the last one.
  void loadContent(const std::string& path);
  /// Writes the loaded text with all shifts applied; for a test, with "tmp.png" as the picture. Logs and
  /// returns false when nothing is loaded or the file can't be written. The old file stays until the new one
  /// is complete.
  bool saveContent(const std::string& path, bool test);

 private:
  /// Adds to the numbers behind `key`, such as "width=". Those that are 0 stay.
  void applyChange(std::string_view key, double change);

  std::string loaded_, edited_;
};

}  // namespace OtherTests
