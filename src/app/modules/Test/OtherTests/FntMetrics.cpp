/*
 * Keeps a font text as it was read and, on saving, derives a shifted copy that is written through
 * a temporary file. saveContent() restarts from loaded_, runs applyChange() once per metric on
 * edited_ and hands the result to writeFile(), so loadContent() has to succeed first. Keys inside
 * quotation marks are left alone.
 */
#include "app/modules/Test/OtherTests/FntMetrics.h"

#include <filesystem>
#include <fstream>

#include "app/common/StringUtil.h"
#include "app/managers/update/ResPlacing.h"
#include "engine/core/Log.h"
#include "engine/files/EngineUtil.h"

namespace OtherTests {
namespace {

/// A link stays a link, and a protected file as it is.
bool writeFile(const std::string& path, const std::string& text) {
  namespace fs = std::filesystem;
  std::error_code error;
  const fs::path target = fs::weakly_canonical(path, error);
  const bool isNew = !fs::exists(target, error);
  // Opening for append probes whether an existing file may be written, without cutting its
  // content.
  if (path.empty() || (!isNew && !std::ofstream(target, std::ios::app))) return false;
  const std::string fresh = target.string() + ".new";
  std::ofstream file(fresh, std::ios::binary);
  file << text;
  // Closing flushes the rest, so the checks of `file` below also catch a failed last write.
  file.close();
  if (file && !isNew) fs::permissions(fresh, fs::status(target, error).permissions(), error);
  if (file && ResPlacing::place(fresh, target)) return true;
  fs::remove(fresh, error);
  return false;
}

/// Names may hold anything, even what looks like a key.
bool isQuoted(const std::string& text, std::size_t at) {
  std::string_view line = std::string_view(text).substr(0, at);
  // Without a line break rfind() gives npos, and npos + 1 wraps to 0, so the first line is counted
  // from its start.
  line.remove_prefix(line.rfind('\n') + 1);
  return std::ranges::count(line, '"') % 2 == 1;
}

void usePreviewPicture(std::string& text) {
  constexpr std::string_view key = "file=\"", picture = "tmp.png";
  for (std::size_t at = text.find(key); at != text.npos; at = text.find(key, at)) {
    at += key.size();
    const std::size_t end = text.find('"', at);
    if (end == text.npos) return;
    text.replace(at, end - at, picture);
  }
}

}  // namespace

void FntMetrics::loadContent(const std::string& path) {
  loaded_ = EngineUtil::read(path);
  if (loaded_.size() != EngineUtil::size(path)) loaded_.clear();  // half a font must not replace the whole
}

void FntMetrics::applyChange(std::string_view key, double change) {
  if (change == 0) return;
  std::string changed;
  std::size_t done = 0;
  for (std::size_t at = edited_.find(key); at != edited_.npos; at = edited_.find(key, at)) {
    const bool isName = isQuoted(edited_, at);
    at += key.size();
    // Steps over a minus sign, so "-3" passes the digit check and is still parsed from `at` with
    // its sign.
    const std::size_t first = at + edited_.substr(at, 1).starts_with('-');
    if (isName || first >= edited_.size() || edited_[first] < '1' || edited_[first] > '9') continue;
    // An earlier shift may have left a fraction.
    const std::size_t end = std::min(edited_.find_first_not_of("0123456789.", first), edited_.size());
    const auto number = StringUtil::Argument(edited_.substr(at, end - at)).toNumber();
    if (!number) continue;
    // Copies the text since the last number, then the new one: "width=12" with a change of 1.5
    // becomes "width=13.5". edited_ stays untouched until the end, so the positions hold.
    changed.append(edited_, done, at - done).append(numberText(*number + change));
    done = end;
  }
  edited_ = changed.append(edited_, done);
}

bool FntMetrics::saveContent(const std::string& path, bool test) {
  if (loaded_.empty()) {
    pv::Log::line("ERROR fntPath is not exist");
    return false;
  }
  // A second save shifts the original numbers again, not the ones already shifted.
  edited_ = loaded_;
  applyChange("xoffset=", offsetXChange);
  applyChange("yoffset=", offsetYChange);
  applyChange("width=", widthChange);
  applyChange("height=", heightChange);
  applyChange("xadvance=", advanceXChange);
  applyChange("lineHeight=", lineHeightChange);
  if (test) usePreviewPicture(edited_);
  if (writeFile(path, edited_)) return true;
  pv::Log::line("the font can't be written: " + path);
  return false;
}

}  // namespace OtherTests
