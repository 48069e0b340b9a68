// Loading and caching of JSON files, such as animations.
#pragma once

#include <map>
#include <memory>

#include "engine/core/App.h"
#include "engine/files/Json.h"

namespace pv {

/// Parses a file; null if it is missing. An invalid file is logged as an error and treated as missing.
std::shared_ptr<const Json> readJson(const std::string& path);
/// Logs an error for an invalid file.
void reportBroken(const std::string& path, const std::string& what);

/// Loads a file as `T(json, folderOfTheFile)`; null if it is missing or invalid. Successful loads are cached
/// until the game restarts.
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
