// File access: the search path for reading, and the writable folder.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace pv::EngineUtil {

// Reading. A name is searched in the update folder, in mounted packages and in the assets, with or without a
// leading "res/". An absolute path is used as it is, and may be read from any thread.

/// The asset folder, ending in "/": beside the program, else in the source tree. Thread-safe.
std::string assetFolder();
/// Resolves a name to its full path; "" if it is not found. Cached until `forget(name)`.
std::string fullPath(std::string_view name);
/// `fullPath` for pictures, fonts, sounds and layouts, whose names may come from a file or a server: a full
/// path is found only in the writable folder and in the assets.
std::string resourcePath(std::string_view name);
/// Until the game restarts, names are sought in the assets alone. `finder` still sees what was downloaded.
void useAssetsOnly();
/// A thread-safe, uncached `fullPath` over a snapshot of the installed files' search path. Suits bulk
/// look-ups.
std::function<std::string(std::string_view name)> finder();
void forget(std::string_view name);
bool exists(std::string_view name);
/// The names of the files that together make up a table, sorted: for "tables/items.json" that file and
/// every "tables/items/*.json", as far as they exist. Each is found like any other name, so an update or a
/// package may replace one of them or add another.
std::vector<std::string> tableFiles(std::string_view name);
inline constexpr std::size_t LARGEST_READ = 64 << 20;  // bytes
/// The whole content; empty when the file is missing or larger than that.
std::string read(std::string_view name);
/// Bytes; 0 when the file is missing.
std::uint64_t size(std::string_view name);
/// Adds a zip package to the search path, ahead of earlier packages, until the game restarts. Replaces a
/// package of the same name. False if it is missing or corrupt.
bool mount(std::string_view name);
/// Deletes the unpacked files of all packages. `mount` unpacks them anew.
void removePackages();

// Writing. Paths are relative to the writable folder or absolute within it; any other is refused. Folders are
// created as needed. All return whether they succeeded.

/// Both end in "/".
const std::string& writableFolder();
const std::string& updateFolder();
/// The full path of a name in the writable folder; "" when it is refused.
std::string writablePath(std::string_view name);
/// Atomic: the old content stays until the new one is complete.
bool write(std::string_view name, std::string_view content);
bool append(std::string_view name, std::string_view content);
/// The source may be any name that can be read.
bool copy(std::string_view source, std::string_view target);
/// Removes a file, or a folder recursively. A missing path counts as success.
bool remove(std::string_view name);
bool makeFolder(std::string_view name);
/// The full paths of all files below an absolute folder path, recursively.
std::vector<std::string> filesBelow(std::string_view folder);
/// Free disk space.
std::uint64_t freeBytes();

// Untrusted names.

/// The name without empty parts and ".". Empty for an absolute name, "..", backslashes, drive letters, and a
/// name that is too long or too deep.
std::string tidyName(std::string_view name);
/// `root` + the tidy name; empty when that is refused or leads through a link.
std::string safePath(std::string_view root, std::string_view name);

}  // namespace pv::EngineUtil

namespace EngineUtil = pv::EngineUtil;
