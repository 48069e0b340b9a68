/*
 * Keeps a list of sheet folders and finds a frame by trying them in order. Paths are brought into
 * one form before they are stored or removed, so load and remove agree on a folder however it was
 * written.
 */
#include "engine/draw/SheetCache.h"

#include <algorithm>
#include <vector>

#include "engine/core/Runtime.h"

namespace pv::SheetCache {
namespace {

struct State {
  std::vector<std::string> folders;  // the youngest first
};

std::string folderOf(std::string path) {
  if (path.starts_with("res/")) path.erase(0, 4);
  if (path.ends_with(".plist")) path.resize(path.size() - 6);
  if (!path.ends_with('/')) path += '/';
  return path;
}

}  // namespace

void load(const std::string& path) {
  // Loading a sheet again moves it to the front instead of listing it twice.
  remove(path);
  auto& folders = moduleState<State>().folders;
  folders.insert(folders.begin(), folderOf(path));
}

void remove(const std::string& path) { std::erase(moduleState<State>().folders, folderOf(path)); }

TexturePtr frame(const std::string& name) {
  if (name.empty()) return nullptr;
  const std::string bare = name.starts_with("res/") ? name.substr(4) : name;
  for (const auto& folder : moduleState<State>().folders) {
    // A name that already begins with the folder must not get it a second time.
    const std::string path = bare.starts_with(folder) ? bare : folder + bare;
    if (TextureManager::exists(path)) return TextureManager::load(path);
  }
  return nullptr;
}

}  // namespace pv::SheetCache
