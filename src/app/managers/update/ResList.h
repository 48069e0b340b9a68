// The back end's list of all resources, and the names that follow from a resource's path.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

struct ResEntry {
  enum Type {
    Ordinary = 0,
    Script = 1,  // a package of tables, texts and layouts: works after a restart
    Zipped = 4,  // travels as an archive
    Key = 5,     // the game can't go on without it
  };

  std::string md5;
  int packageIndex = 0;  // 0 and 1 come before the game starts, 2 and 3 while it is played
  int type = Ordinary;
  std::int64_t size = 0;

  /// Put in place only together with all others of its kind.
  bool isScript() const { return type == Script || type == Key; }
  /// The most bytes that a download may bring; the margin is for an archive that is larger than its content.
  std::int64_t maxSize() const { return size + size / 100 + 4096; }
  bool operator==(const ResEntry&) const = default;
};

/// By path. Paths lead nowhere out of the folder that they are joined to.
using ResList = std::map<std::string, ResEntry, std::less<>>;

/// Reads data only. Nothing when any entry is malformed.
std::optional<ResList> readResList(std::string_view text);

namespace ResNames {

inline constexpr std::string_view BASE_SCRIPT = "KestrowS", PATCH_SCRIPT = "KestrowU", ARM64 = "_arm64";

/// By its name, whatever type a list gives it.
bool isScriptPackage(std::string_view path);
/// "ui/a.png" gives "ui/a.zip".
std::string zip(std::string_view path);
/// "a.png"
std::string file(std::string_view path);
/// Where it arrives below the update folder: "ui/"; zipped "ui/$a/".
std::string saveFolder(std::string_view path, int type);
/// Under which name: "a.png@"; zipped "a.zip".
std::string saveName(std::string_view path, int type);

}  // namespace ResNames
