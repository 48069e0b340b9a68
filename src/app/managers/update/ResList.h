// The back end's resource list, and the file names derived from a resource's path.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

struct ResEntry {
  enum Type {
    Ordinary = 0,
    Script = 1,  // a package of tables, texts and layouts; needs a restart
    Zipped = 4,  // downloaded as an archive
    Key = 5,     // required for the game to run
  };

  std::string md5;
  int packageIndex = 0;  // 0, 1: before the game starts; 2, 3: in the background
  int type = Ordinary;
  std::int64_t size = 0;

  /// Scripts are installed all together or not at all.
  bool isScript() const { return type == Script || type == Key; }
  /// The most bytes that a download may bring; the margin is for an archive that is larger than its content.
  std::int64_t maxSize() const { return size + size / 100 + 4096; }
  bool operator==(const ResEntry&) const = default;
};

/// Entries by path. The paths are checked not to escape their folder.
using ResList = std::map<std::string, ResEntry, std::less<>>;

/// Parses the list; `nullopt` if any entry is malformed.
std::optional<ResList> readResList(std::string_view text);

namespace ResNames {

inline constexpr std::string_view BASE_SCRIPT = "KestrowS", PATCH_SCRIPT = "KestrowU", ARM64 = "_arm64";

/// Whether the name is that of a script package, or of a table, text, layout or version file, which would be
/// found before the one in the package. The type that a list gives it does not count.
bool replacesScripts(std::string_view path);
/// "ui/a.png" gives "ui/a.zip".
std::string zip(std::string_view path);
/// "ui/a.png" gives "a.png".
std::string file(std::string_view path);
/// The download folder, relative to the update folder: "ui/"; if zipped, "ui/$a/".
std::string saveFolder(std::string_view path, int type);
/// The temporary file name: "a.png@"; if zipped, "a.zip".
std::string saveName(std::string_view path, int type);

}  // namespace ResNames
