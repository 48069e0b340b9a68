// The players' portraits. Everybody has the samples 1 to 6, and may upload others.
#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <optional>

#include "BackEnd.h"
#include "app/gamedefine/server/RuleDef.h"
#include "art/painter/Grounds.h"
#include "art/painter/People.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"

namespace {

namespace fs = std::filesystem;

bool isNumber(const std::string& text) {
  return !text.empty() && text.size() < 19 && text.find_first_not_of("0123456789") == text.npos;
}

/// The latest uploads, and all that are worn. With a folder, each is also a file "<role>-<number>" there.
class Uploads {
 public:
  using IsWorn = std::function<bool(std::int64_t number)>;

  Uploads(fs::path folder, IsWorn isWorn) : folder_(std::move(folder)), isWorn_(std::move(isWorn)) {
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(folder_, missing)) {
      const std::string name = entry.path().filename();
      const std::string role = name.substr(0, name.find('-')), number = name.substr(name.find('-') + 1);
      if (isNumber(role) && isNumber(number))
        byNumber_[std::stoll(number)] = {role, EngineUtil::read(entry.path().string())};
    }
  }

  /// Returns the number of the portrait: the time, unless another one has that already. 0 if it can't be
  /// kept.
  std::int64_t add(const std::string& role, const std::string& bytes) {
    constexpr std::size_t MOST = 100;
    const std::lock_guard lock(mutex_);
    while (byNumber_.size() >= MOST) {
      const auto oldest = std::ranges::find_if(
          byNumber_, [&](const Entry& entry) { return !isWorn_ || !isWorn_(entry.first); });
      if (oldest == byNumber_.end()) break;
      std::error_code ignored;
      fs::remove(fileOf(*oldest), ignored);
      byNumber_.erase(oldest);
    }
    const std::int64_t last = byNumber_.empty() ? 0 : byNumber_.rbegin()->first;
    const Entry added{std::max<std::int64_t>(std::time(nullptr), last + 1), {role, bytes}};
    if (!folder_.empty() && !write(added)) return 0;
    byNumber_.insert(added);
    return added.first;
  }

  /// Nothing if that role has no such portrait.
  std::optional<std::string> find(const std::string& role, const std::string& number) const {
    const std::lock_guard lock(mutex_);
    const auto upload = isNumber(number) ? byNumber_.find(std::stoll(number)) : byNumber_.end();
    if (upload == byNumber_.end() || upload->second.role != role) return std::nullopt;
    return upload->second.bytes;
  }

 private:
  struct Upload {
    std::string role, bytes;
  };
  using Entry = std::pair<const std::int64_t, Upload>;

  fs::path fileOf(const Entry& entry) const {
    return folder_ / (entry.second.role + "-" + std::to_string(entry.first));
  }
  /// By hand, since `EngineUtil` writes on the main thread alone.
  bool write(const Entry& entry) const {
    std::error_code failed;
    fs::create_directories(folder_, failed);
    const fs::path file = fileOf(entry), aside = file.string() + ".new";
    std::ofstream content(aside, std::ios::binary);
    content << entry.second.bytes;
    content.close();
    if (content) fs::rename(aside, file, failed);
    if (content && !failed) return true;
    fs::remove(aside, failed);  // a piece of it would fill the disk, and nothing else could be saved
    return false;
  }

  fs::path folder_;
  IsWorn isWorn_;
  mutable std::mutex mutex_;
  std::map<std::int64_t, Upload> byNumber_;  // so the oldest is the first
};

std::string upload(Uploads& uploads, const BackEnd::Question& question) {
  constexpr std::size_t MAX_BYTES = 2 << 20;
  const auto answer = [](int code) { return pv::Json().set("code", code); };
  const std::string role = question.field("actorId");
  if (!isNumber(role)) return answer(Define::PHOTO_INCOMPLETE).print();
  if (question.body.empty()) return answer(Define::PHOTO_MISSING).print();
  if (question.body.size() > MAX_BYTES) return answer(Define::PHOTO_TOO_LARGE).print();
  const std::int64_t number = uploads.add(role, question.body);
  if (number == 0) return answer(Define::PHOTO_NOT_SAVED).print();
  return answer(Define::PHOTO_SAVED).set("lastSavedTime", std::to_string(number)).print();
}

/// Paints a photo of somebody before a landscape.
std::string paintPhoto(const char* person, const char* hour, int side) {
  pv::art::Sheet photo(side, side), sitter(side, side * 5 / 4);
  pv::art::landscape(photo, hour);
  pv::art::bust(sitter, person);
  photo.lay(sitter);
  return pv::encodePng(photo.finish());
}

BackEnd::File show(const Uploads& uploads, const BackEnd::Question& question) {
  const std::string number = question.field("photo");
  if (auto bytes = uploads.find(question.field("actorId"), number)) return {"image/png", std::move(*bytes)};
  static const std::map<std::string, std::pair<const char*, const char*>> samples = {
      {"1", {"girl_1", "dawn"}},  {"2", {"man_2", "night"}}, {"3", {"old_3", "mist"}},
      {"4", {"girl_4", "night"}}, {"5", {"boy_5", "mist"}},  {"6", {"man_6", "dusk"}}};
  const auto found = samples.find(number);
  if (found == samples.end()) return {"application/json", pv::Json().set("code", 0).print()};
  const auto [person, hour] = found->second;
  const int side = question.field("size") == "2" ? 350 : 144;
  // Each is painted once, since that takes a tenth of a second.
  static std::mutex mutex;
  static std::map<std::pair<std::string, int>, std::string> painted;
  const std::lock_guard lock(mutex);
  std::string& photo = painted[{number, side}];
  if (photo.empty()) photo = paintPhoto(person, hour, side);
  return {"image/png", photo};
}

}  // namespace

void addPhotoService(BackEnd& backEnd, const std::string& folder,
                     std::function<bool(std::int64_t number)> isWorn) {
  const auto uploads = std::make_shared<Uploads>(folder, std::move(isWorn));
  backEnd.answer("upload_photo", [uploads](const auto& question) { return upload(*uploads, question); });
  backEnd.offer("photo", [uploads](const auto& question) { return show(*uploads, question); });
}
