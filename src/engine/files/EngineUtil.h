// Files: where a name is found, and the folder that the program writes to.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace pv::EngineUtil {

// Finding. A name is sought in the update folder, in mounted packages and in the assets, with or without a
// leading "res/". A full path stands for itself; such files may be read from any thread.

/// Where the game's own files lie, ending in "/": beside the program, else in the source tree. For any
/// thread.
std::string assetFolder();
/// What would be loaded under this name now; "" when there is nothing. Remembered until `forget(name)`.
std::string fullPath(std::string_view name);
/// `fullPath` for pictures, fonts, sounds and layouts, whose names may come from a file or a server: a full
/// path is found only in the writable folder and in the assets.
std::string resourcePath(std::string_view name);
/// Until the game restarts, names are sought in the assets alone. `finder` still sees what was downloaded.
void useAssetsOnly();
/// Finds installed files as `fullPath` does now, on any thread. It has no cache, so it suits many names.
std::function<std::string(std::string_view name)> finder();
void forget(std::string_view name);
bool exists(std::string_view name);
/// The names of the files that together make up a table, sorted: for "tables/items.json" that file and
/// every "tables/items/*.json", as far as they exist. Each is found like any other name, so an update or a
/// package may replace one of them or add another.
std::vector<std::string> tableFiles(std::string_view name);
/// The whole content; empty when the file is missing or larger than 64 MiB.
std::string read(std::string_view name);
/// Bytes; 0 when the file is missing.
std::uint64_t size(std::string_view name);
/// What the zip package `name` holds is found from now on, before the files of packages mounted earlier; a
/// later one of the same name takes its place. Ends when the game restarts. False for a missing or broken
/// package.
bool mount(std::string_view name);

// Writing. Names lie in the writable folder, relative to it or full; any other is refused. Folders are made
// as needed. All answer whether it worked.

/// Both end in "/".
const std::string& writableFolder();
const std::string& updateFolder();
/// The full path of a name in the writable folder; "" when it is refused.
std::string writablePath(std::string_view name);
/// The old content stays until the new one is complete.
bool write(std::string_view name, std::string_view content);
bool append(std::string_view name, std::string_view content);
/// The source may be any name that can be read.
bool copy(std::string_view source, std::string_view target);
/// Removes a file, or a folder with all that it holds. What is missing counts as removed.
bool remove(std::string_view name);
bool makeFolder(std::string_view name);
/// Full paths of all files below a folder, which is given in full, too.
std::vector<std::string> filesBelow(std::string_view folder);
/// What the disk still takes.
std::uint64_t freeBytes();

// Names that come from outside.

/// The name without empty parts and ".". Empty for an absolute name, "..", backslashes, drive letters, and a
/// name that is too long or too deep.
std::string tidyName(std::string_view name);
/// `root` + the tidy name; empty when that is refused or leads through a link.
std::string safePath(std::string_view root, std::string_view name);

}  // namespace pv::EngineUtil

namespace EngineUtil = pv::EngineUtil;
