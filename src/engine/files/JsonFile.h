// Files of values that are read once, as animations are.
#pragma once

#include <map>
#include <memory>

#include "engine/core/App.h"
#include "engine/files/Json.h"

namespace pv {

/// The tree in a file; null when there is none. A broken file is reported, and counts as missing.
std::shared_ptr<const Json> readJson(const std::string& path);
/// Reports what is wrong in a file.
void reportBroken(const std::string& path, const std::string& what);

/// What `T(tree, folder)` makes of a file, where `folder` is the one that it lies in; null when the file is
/// missing or broken. Files that could be read are kept until the game restarts.
template <class T>
std::shared_ptr<const T> readOnce(const std::string& path) {
  struct Kept {
    std::map<std::string, std::shared_ptr<const T>, std::less<>> files;
    Kept() {
      Phases::add(Phases::Purge, [this](double) { files.clear(); });
    }
  };
  auto& files = engineState<Kept>().files;
  if (const auto known = files.find(path); known != files.end()) return known->second;
  const auto tree = readJson(path);
  if (!tree) return nullptr;
  try {
    return files[path] = std::make_shared<const T>(*tree, path.substr(0, path.rfind('/') + 1));
  } catch (const Error& error) {
    files.erase(path);
    reportBroken(path, error.what());
    return nullptr;
  }
}

}  // namespace pv
