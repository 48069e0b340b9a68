// The texture cache. Pictures are loaded from files, or painted if they have none.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Base.h"

namespace pv {

class Node;
struct Region;

/// A picture for nodes to show. Its size is known immediately; its pixels are loaded when it is first drawn,
/// on worker threads if there is a window.
class Texture : public std::enable_shared_from_this<Texture> {
 public:
  explicit Texture(std::string path);

  const std::string& path() const { return path_; }
  /// The placeholder's size while the picture is missing.
  Size size() const { return size_; }
  bool missing() const { return missing_; }
  /// Null if neither the picture nor a placeholder is ready. With `now` it loads synchronously.
  const Region* region(bool now = false);
  bool isRead() const { return region_ != nullptr; }
  /// Reads the pixels on a worker; `then` is called in a later frame.
  void readAhead(std::function<void()> then = {});
  /// Calls `readAhead` once, for a picture that will soon be drawn. Does nothing without a window.
  void prefetch();

 private:
  friend struct Textures;
  void look();
  std::string path_, placeholder_;
  Size size_;
  bool missing_ = false, awaited_ = false, prefetched_ = false;
  std::uint64_t shown_ = 0;  // the frame in which it was last asked for
  std::shared_ptr<const Region> region_;
};
using TexturePtr = std::shared_ptr<Texture>;

namespace TextureManager {

/// Never null. A missing picture shows the current placeholder and is reported to the download handler below.
TexturePtr load(const std::string& path);
/// Whether there is a file or a painted picture of this name.
bool exists(const std::string& path);
Size size(const std::string& path);
/// Loads the pixels on a worker thread, unless headless. `done` is called in a later frame if `node` still
/// exists.
void loadAsync(const std::string& path, const std::shared_ptr<Node>& node,
               std::function<void(const TexturePtr&)> done);
/// Waits up to `seconds` for the pictures that this frame requested, so that a screen does not appear piece
/// by piece. True if any arrived and the frame should be redrawn.
bool finishReading(double seconds);
/// While one exists, `finishReading` does not wait for the pictures that are requested: each shows when it
/// has arrived. For what is in motion, where a late picture is better than a late frame.
class NoWaiting {
 public:
  NoWaiting();
  ~NoWaiting();
  NoWaiting(const NoWaiting&) = delete;
  NoWaiting& operator=(const NoWaiting&) = delete;
};
/// Evict one picture from the cache, or all that are unreferenced and were not drawn for `frames` frames.
void remove(const std::string& path);
void removeUnused(std::uint64_t frames = 0);
/// How many pictures the cache holds.
std::size_t count();
/// Reloads the file. Nodes that show it update immediately.
void reload(const std::string& path);

/// Sets the placeholder for pictures that are missing from now on.
void setDefaultLoadingImage(const std::string& path);
/// Resets the placeholder to the default, a plain panel, and returns its path, "".
std::string getDefaultLoadingImage();
/// Adds a callback that is called once for each missing picture, in the next frame.
void addDownloadResEventHandler(std::function<void(const std::string& fileName)> handler);

/// Sets the placeholder for missing animations.
void setDefaultSPXSprite(const std::string& path);
/// Resets that placeholder to the default and returns its path, "".
std::string getDefaultSPXSprite();
/// The current placeholder for missing animations.
std::string defaultSPXSprite();

// Names are the same on every platform, so nothing is remapped.
void setReMap(bool on);
bool isReMap();
std::string imageRemap(const std::string& path);
void setTextureSubfix(const std::string& subFix);
std::string getTextureSubfix();

}  // namespace TextureManager
}  // namespace pv

namespace TextureManager = pv::TextureManager;
