/*
 * Parses a file into a shared read-only tree, and logs a broken file but not a missing one.
 */
#include "engine/files/JsonFile.h"

#include "engine/core/Log.h"
#include "engine/files/EngineUtil.h"

namespace pv {

std::shared_ptr<const Json> readJson(const std::string& path) {
  // `read` returns the same empty text for a missing and an oversized file, so absence is settled
  // first.
  if (EngineUtil::resourcePath(path).empty()) return nullptr;
  std::string why;
  auto tree = jsonDecode(EngineUtil::read(path), &why, DuplicateKeys::Refused);
  if (tree) return std::make_shared<const Json>(std::move(*tree));
  reportBroken(path, why);
  return nullptr;
}

void reportBroken(const std::string& path, const std::string& what) { Log::error(path + ": " + what); }

}  // namespace pv
