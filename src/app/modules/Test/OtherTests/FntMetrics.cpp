#include "app/modules/Test/OtherTests/FntMetrics.h"

#include <filesystem>
#include <fstream>

#include "app/common/StringUtil.h"
#include "engine/core/Log.h"
#include "engine/files/EngineUtil.h"

namespace OtherTests {
namespace {

bool writeFile(const std::string& path, const std::string& text) {
  const std::string fresh = path + ".new";
  std::error_code error;
  if (std::ofstream file(fresh, std::ios::binary); !(file << text) || !file.flush())
    error = std::make_error_code(std::errc::io_error);
  if (!error) std::filesystem::rename(fresh, path, error);
  if (error) std::filesystem::remove(fresh, error);
  return !error;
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

void FntMetrics::loadContent(const std::string& path) { loaded_ = EngineUtil::read(path); }

void FntMetrics::applyChange(std::string_view key, double change) {
  if (change == 0) return;
  for (std::size_t at = edited_.find(key); at != edited_.npos; at = edited_.find(key, at)) {
    at += key.size();
    std::size_t end = at + edited_.substr(at, 1).starts_with('-');
    if (end >= edited_.size() || edited_[end] < '1' || edited_[end] > '9') continue;
    end = std::min(edited_.find_first_not_of("0123456789", end), edited_.size());
    const auto number = StringUtil::toNumber(std::string_view(edited_).substr(at, end - at));
    if (number) edited_.replace(at, end - at, numberText(static_cast<double>(*number) + change));
  }
}

bool FntMetrics::saveContent(const std::string& path, bool test) {
  if (loaded_.empty()) {
    pv::Log::line("ERROR fntPath is not exist");
    return false;
  }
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
