#include "engine/draw/TextureManager.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <vector>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/GeneratedPictures.h"
#include "engine/draw/SheetCache.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Shipped.h"
#include "engine/scene/Node.h"

namespace pv {
namespace {

/// What the game has chosen; a restart forgets it.
struct Choices {
  std::string placeholder, animation, subfix;
  std::vector<std::function<void(const std::string&)>> handlers;
};

constexpr Size missingSize{64, 64};

std::string plain(const std::string& path) { return path.starts_with("res/") ? path.substr(4) : path; }

/// The path of a picture's file; empty if there is none. The names of painted figures are not looked up in
/// all folders, which takes time.
std::string fileOf(const std::string& path) {
  return path.starts_with("painted/") ? std::string() : EngineUtil::resourcePath(path);
}

bool hasFile(const std::string& path) { return !fileOf(path).empty(); }

/// What gives the pixels of a picture, on any thread; nothing when there is neither file nor painting.
std::function<Pixels()> source(const std::string& path) {
  if (auto file = fileOf(path); !file.empty())
    return [file = std::move(file)] { return decodePicture(EngineUtil::read(file)); };
  if (auto work = GeneratedPictures::find(plain(path))) return std::move(work->paint);
  return {};
}

}  // namespace

/// Pictures that workers read for the same frame.
struct Readings {
  std::mutex mutex;
  std::condition_variable arrived;
  int open = 0;
  std::vector<std::pair<TexturePtr, Pixels>> ready;
};

/// The textures that exist, by plain name.
struct Textures {
  std::map<std::string, TexturePtr, std::less<>> known;
  std::shared_ptr<Readings> asked;                    // since the last frame was shown
  int noWaiting = 0;                                  // how many `NoWaiting` exist
  std::deque<std::pair<TexturePtr, Pixels>> arrived;  // that no frame waits for
  std::uint64_t arrivalFrame = 0;
  double arrivalSeconds = 0;  // spent on them in that frame

  Textures() {
    Phases::add(Phases::Layout, [this](double) { placeArrived(); });
    // After a restart nothing arrives that was asked for before.
    Phases::add(Phases::Purge, [this](double) {
      arrived.clear();
      for (const auto& [name, texture] : known) texture->awaited_ = texture->prefetched_ = false;
    });
  }

  static void give(Texture& texture, const Pixels& pixels) {
    texture.awaited_ = texture.prefetched_ = false;
    if (texture.region_) return;
    if (!pixels.empty()) {
      texture.region_ = Atlas::add(pixels);
      return;
    }
    Log::line("broken picture: " + texture.path_);
    texture.missing_ = true;
    if (EngineUtil::useShipped(texture.path_)) texture.look();
  }
  /// Hands out the pictures that workers have read. True if there were any.
  static bool collect(Readings& readings) {
    std::unique_lock lock(readings.mutex);
    const auto ready = std::exchange(readings.ready, {});
    lock.unlock();
    for (const auto& [texture, pixels] : ready) give(*texture, pixels);
    return !ready.empty();
  }
  /// Copies pictures that have been read into the atlas, but no more than a frame has time for: a new screen
  /// may bring hundreds.
  void placeArrived() {
    constexpr double secondsPerFrame = 0.002;
    using Clock = std::chrono::steady_clock;
    if (std::exchange(arrivalFrame, App::current().frame()) != App::current().frame()) arrivalSeconds = 0;
    while (!arrived.empty() && arrivalSeconds < secondsPerFrame) {
      const auto start = Clock::now();
      const auto [texture, pixels] = std::move(arrived.front());
      arrived.pop_front();
      give(*texture, pixels);
      arrivalSeconds += std::chrono::duration<double>(Clock::now() - start).count();
    }
  }
  /// Copies this picture into the atlas at once. False if it has not been read yet.
  bool placeNow(const Texture& texture) {
    const auto found =
        std::ranges::find_if(arrived, [&](const auto& each) { return each.first.get() == &texture; });
    if (found == arrived.end()) return false;
    const auto [self, pixels] = std::move(*found);
    arrived.erase(found);
    give(*self, pixels);
    return true;
  }
  /// Has a worker read a picture that no frame waits for.
  static void readInPassing(Texture& texture, void (*work)(std::function<MainQueue::Call()>)) {
    work([read = source(texture.path_), self = texture.shared_from_this()]() -> MainQueue::Call {
      return [pixels = read ? read() : Pixels(), self]() mutable {
        engineState<Textures>().arrived.emplace_back(self, std::move(pixels));
      };
    });
  }
  /// Reads on a worker a picture that is being drawn. `finishReading` waits for these, and for no others.
  void readForThisFrame(Texture& texture) {
    texture.awaited_ = true;
    if (noWaiting > 0) return readInPassing(texture, MainQueue::work);
    if (!asked) asked = std::make_shared<Readings>();
    const auto readings = asked;
    {
      const std::lock_guard lock(readings->mutex);
      ++readings->open;
    }
    MainQueue::work(
        [read = source(texture.path_), self = texture.shared_from_this(), readings]() -> MainQueue::Call {
          Pixels pixels = read ? read() : Pixels();
          const std::lock_guard lock(readings->mutex);
          readings->ready.emplace_back(self, std::move(pixels));
          --readings->open;
          readings->arrived.notify_all();
          return [readings] { collect(*readings); };
        });
  }
  static void forget(Texture& texture) {
    texture.region_.reset();
    texture.look();
  }
  static std::uint64_t lastShown(const Texture& texture) { return texture.shown_; }
};

Texture::Texture(std::string path) : path_(std::move(path)) { look(); }

void Texture::look() {
  missing_ = false;
  size_ = {};
  if (path_.empty()) return;
  if (hasFile(path_))
    size_ = pictureSize(EngineUtil::read(path_));
  else if (const auto work = GeneratedPictures::find(plain(path_)))
    size_ = work->size;
  if (size_ != Size{}) return;
  if (EngineUtil::useShipped(path_)) {
    Log::line("broken picture: " + path_);
    return look();
  }
  missing_ = true;
  placeholder_ = moduleState<Choices>().placeholder;
  if (placeholder_ == path_) placeholder_.clear();
  size_ = placeholder_.empty() ? missingSize : TextureManager::size(placeholder_);
  // The download handlers are told in a later frame, and not of files that are there but broken.
  if (hasFile(path_)) return Log::line("broken picture: " + path_);
  MainQueue::later([path = path_] {
    const auto handlers = moduleState<Choices>().handlers;
    for (const auto& handler : handlers) guard([&] { handler(path); });
  });
}

const Region* Texture::region(bool now) {
  shown_ = App::current().frame();
  if (!region_ && !missing_ && !path_.empty()) {
    if (now || !App::current().isWatched()) {
      const auto read = source(path_);
      Textures::give(*this, read ? read() : Pixels());
    } else if (auto& textures = engineState<Textures>();
               textures.noWaiting > 0 || !textures.placeNow(*this)) {
      if (!awaited_) textures.readForThisFrame(*this);
    }
  }
  if (missing_ && !placeholder_.empty()) return TextureManager::load(placeholder_)->region(now);
  return region_.get();
}

void Texture::readAhead(std::function<void()> then) {
  MainQueue::workInBackground(
      [read = source(path_), self = shared_from_this(), then = std::move(then)]() -> MainQueue::Call {
        return [pixels = read ? read() : Pixels(), self, then] {
          Textures::give(*self, pixels);
          if (then) then();
        };
      });
}

void Texture::prefetch() {
  if (region_ || missing_ || awaited_ || path_.empty() || !App::current().isWatched()) return;
  if (!std::exchange(prefetched_, true)) Textures::readInPassing(*this, MainQueue::workInBackground);
}

namespace TextureManager {

TexturePtr load(const std::string& path) {
  auto& known = engineState<Textures>().known;
  const std::string name = plain(path);
  if (const auto found = known.find(name); found != known.end()) return found->second;
  // A frame of a sheet is found by its short name, too.
  if (!path.empty() && !exists(path))
    if (auto frame = SheetCache::frame(path)) return frame;
  return known[name] = std::make_shared<Texture>(path);
}

bool exists(const std::string& path) { return hasFile(path) || GeneratedPictures::find(plain(path)); }
Size size(const std::string& path) { return load(path)->size(); }

void loadAsync(const std::string& path, const std::shared_ptr<Node>& node,
               std::function<void(const TexturePtr&)> done) {
  const auto texture = load(path);
  const auto tell = [texture, node = std::weak_ptr(node), done = std::move(done)] {
    if (const auto alive = node.lock(); alive && done) done(texture);
  };
  if (App::current().isWatched() && !texture->missing() && !texture->isRead())
    texture->readAhead(tell);
  else
    MainQueue::later(tell);
}

bool finishReading(double seconds) {
  const auto readings = std::exchange(engineState<Textures>().asked, nullptr);
  if (!readings) return false;
  {
    std::unique_lock lock(readings->mutex);
    readings->arrived.wait_for(lock, std::chrono::duration<double>(seconds),
                               [&] { return readings->open == 0; });
  }
  return Textures::collect(*readings);
}

NoWaiting::NoWaiting() { ++engineState<Textures>().noWaiting; }
NoWaiting::~NoWaiting() { --engineState<Textures>().noWaiting; }

void remove(const std::string& path) { engineState<Textures>().known.erase(plain(path)); }

void removeUnused(std::uint64_t frames) {
  std::erase_if(engineState<Textures>().known, [&](const auto& entry) {
    return entry.second.use_count() == 1 &&
           Textures::lastShown(*entry.second) + frames <= App::current().frame();
  });
}

std::size_t count() { return engineState<Textures>().known.size(); }

void reload(const std::string& path) {
  EngineUtil::forget(path);
  auto& known = engineState<Textures>().known;
  if (const auto found = known.find(plain(path)); found != known.end()) Textures::forget(*found->second);
}

void setDefaultLoadingImage(const std::string& path) { moduleState<Choices>().placeholder = path; }

std::string getDefaultLoadingImage() {
  moduleState<Choices>().placeholder.clear();
  return {};
}

void addDownloadResEventHandler(std::function<void(const std::string&)> handler) {
  if (handler) moduleState<Choices>().handlers.push_back(std::move(handler));
}

void setDefaultSPXSprite(const std::string& path) { moduleState<Choices>().animation = path; }

std::string getDefaultSPXSprite() {
  moduleState<Choices>().animation.clear();
  return {};
}

std::string defaultSPXSprite() { return moduleState<Choices>().animation; }

void setReMap(bool) {}
bool isReMap() { return false; }
std::string imageRemap(const std::string& path) { return path; }
void setTextureSubfix(const std::string& subFix) { moduleState<Choices>().subfix = subFix; }
std::string getTextureSubfix() { return moduleState<Choices>().subfix; }

}  // namespace TextureManager
}  // namespace pv
