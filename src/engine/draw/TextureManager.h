// Pictures by name: from files, else painted.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Base.h"

namespace pv {

class Node;
struct Region;

/// A picture as nodes show it. Its size is known at once. Its pixels are read when it is first drawn: on
/// workers while somebody looks, so that many take little longer than one.
class Texture : public std::enable_shared_from_this<Texture> {
 public:
  explicit Texture(std::string path);

  const std::string& path() const { return path_; }
  /// That of the placeholder while the picture itself is missing.
  Size size() const { return size_; }
  bool missing() const { return missing_; }
  /// Null when there is nothing to show yet, not even a placeholder. With `now` the picture is read whatever
  /// it costs.
  const Region* region(bool now = false);
  bool isRead() const { return region_ != nullptr; }
  /// Reads the pixels on a worker; `then` is called in a later frame.
  void readAhead(std::function<void()> then = {});

 private:
  friend struct Textures;
  void look();
  std::string path_, placeholder_;
  Size size_;
  bool missing_ = false, awaited_ = false;
  std::uint64_t shown_ = 0;  // the frame in which it was last asked for
  std::shared_ptr<const Region> region_;
};
using TexturePtr = std::shared_ptr<Texture>;

namespace TextureManager {

/// Never null. A missing picture shows the placeholder that holds at this moment, and the handler below is
/// told.
TexturePtr load(const std::string& path);
/// Whether there is a file or a painted picture of this name.
bool exists(const std::string& path);
Size size(const std::string& path);
/// Reads the pixels on a worker, unless nobody looks. `done` comes in a later frame, unless `node` is gone by
/// then.
void loadAsync(const std::string& path, const std::shared_ptr<Node>& node,
               std::function<void(const TexturePtr&)> done);
/// For the window, before it shows a frame: waits for the pictures that the frame has asked for, so that a
/// page does not build up piece by piece. True when some have come and the frame is worth drawing anew.
bool finishReading(double seconds);
/// Forgets a picture, or all that no node holds and none has shown for so many frames; the next `load` reads
/// them again.
void remove(const std::string& path);
void removeUnused(std::uint64_t frames = 0);
/// Looks for the file again; the nodes that show it change at once.
void reload(const std::string& path);

/// What is shown from now on for pictures that are not there yet.
void setDefaultLoadingImage(const std::string& path);
/// Goes back to the standard placeholder, a plain panel, and gives its path, "".
std::string getDefaultLoadingImage();
/// `handler` hears of each missing picture once, in the next frame.
void addDownloadResEventHandler(std::function<void(const std::string& fileName)> handler);

/// The animation that stands in for missing ones.
void setDefaultSPXSprite(const std::string& path);
/// Goes back to the standard one, and gives its path, "".
std::string getDefaultSPXSprite();
/// The one that holds now.
std::string defaultSPXSprite();

// Names are the same on every platform: nothing is remapped here.
void setReMap(bool on);
bool isReMap();
std::string imageRemap(const std::string& path);
void setTextureSubfix(const std::string& subFix);
std::string getTextureSubfix();

}  // namespace TextureManager
}  // namespace pv

namespace TextureManager = pv::TextureManager;
