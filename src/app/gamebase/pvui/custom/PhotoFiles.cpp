#include "app/gamebase/pvui/custom/PhotoFiles.h"

#include <cstdio>
#include <map>
#include <set>

#include "engine/core/MainQueue.h"
#include "engine/core/Runtime.h"
#include "engine/draw/Pixels.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"
#include "engine/net/Transfer.h"

using namespace pv;

namespace PVUI::PhotoFiles {
namespace {

// Other players choose what is in these files.
constexpr std::int64_t mostBytes = 2 << 20;
constexpr double longestSide = 1024;

struct State {
  std::map<std::string, std::weak_ptr<Texture>> shown;
  std::set<std::string> fetched;  // what arrives for a file begins with its name
};

/// Whether a PNG or JPEG file has its end marker. Decoding does not tell: a cut-off JPEG is filled with grey.
bool isWhole(std::string_view bytes) {
  constexpr std::string_view pngEnd = "IEND\xae\x42\x60\x82", jpegScan = "\xff\xda", jpegEnd = "\xff\xd9";
  if (bytes.starts_with("\x89PNG")) return bytes.rfind(pngEnd) != bytes.npos;
  // A thumbnail in the header has an end marker of its own, so only one after the last scan counts.
  return bytes.find(jpegEnd, bytes.rfind(jpegScan)) != bytes.npos;
}

bool isPhoto(const std::string& bytes) {
  const Size size = pictureSize(bytes);
  return isWhole(bytes) && size.width <= longestSide && size.height <= longestSide &&
         !decodePicture(bytes).empty();
}

/// `stated` is the digest that came with the file, or what the server said in its place. For any thread.
Outcome place(const std::string& arrived, const std::string& stated, const std::string& file) {
  const std::string bytes = EngineUtil::read(arrived);
  if (PVMD5(bytes) == stated && isPhoto(bytes) && std::rename(arrived.c_str(), file.c_str()) == 0)
    return Outcome::Arrived;
  std::remove(arrived.c_str());
  const auto refusal = jsonDecode(stated);
  return refusal && (*refusal)["code"] == Json(0) ? Outcome::NoSuchPhoto : Outcome::BadData;
}

}  // namespace

TexturePtr load(const Path& path) {
  const std::string file = path.file();
  if (!EngineUtil::exists(file)) return nullptr;
  auto& shown = moduleState<State>().shown;
  if (auto texture = shown[file].lock(); texture && !texture->missing()) return texture;
  std::erase_if(shown, [](const auto& entry) { return entry.second.expired(); });
  if (!isWhole(EngineUtil::read(file))) return nullptr;
  auto texture = std::make_shared<Texture>(file);
  if (texture->missing()) return nullptr;
  shown[file] = texture;
  return texture;
}

void dropUnused(const std::string& folder) {
  const State& state = moduleState<State>();
  for (const std::string& file : EngineUtil::filesBelow(folder)) {
    const auto shown = state.shown.find(file);
    if (shown != state.shown.end() && !shown->second.expired()) continue;
    if (std::ranges::none_of(state.fetched, [&](const std::string& name) { return file.starts_with(name); }))
      EngineUtil::remove(file);
  }
}

void fetch(const std::string& url, const Path& path, std::function<void(Outcome)> done) {
  const std::string file = path.file(), aside = path.name + ".unchecked";
  moduleState<State>().fetched.insert(file);
  const auto end = [file, done = std::move(done)](Outcome outcome) {
    moduleState<State>().fetched.erase(file);
    done(outcome);
  };
  Transfer::start({.url = url, .folder = path.folder, .name = aside, .timeout = 30, .maxSize = mostBytes},
                  [=](const Transfer::Result& result) {
                    if (result.dlstatus != 0 || result.data.empty()) return end(Outcome::NoConnection);
                    MainQueue::work([=]() -> MainQueue::Call {
                      return std::bind_front(end, place(path.folder + aside, result.data, file));
                    });
                  });
}

}  // namespace PVUI::PhotoFiles
