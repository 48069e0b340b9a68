/*
 * Finds files by name in an ordered list of folders, and writes, copies and removes files below
 * the writable folder. Updates come before unpacked packages, and these before the shipped assets,
 * so a newer file hides an older one of the same name. Paths once found are kept in the shared
 * `State`; whatever changes the folders or their order has to clear them, or old paths would still
 * be returned. Names from callers pass through `tidyName` before they are joined to a folder.
 */
#include "engine/files/EngineUtil.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>

#include "engine/core/App.h"
#include "engine/core/Limits.h"
#include "engine/core/Log.h"
#include "engine/files/Digest.h"
#include "engine/files/Package.h"

namespace pv::EngineUtil {
namespace {

namespace fs = std::filesystem;

std::string fromSDL(char* text) {
  const std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

std::string withSlash(std::string folder) {
  if (!folder.ends_with('/')) folder += '/';
  return folder;
}

struct State {
  // Both end with "/"; names are appended directly, and prefix tests rely on it.
  std::string writable, update;
  std::string assets = assetFolder();
  std::vector<std::string> packages;  // unpacked, the newest first
  // From the name as it was asked for to its path. "a.png" and "res/a.png" are separate entries.
  std::map<std::string, std::string, std::less<>> found;
  bool assetsOnly = false;

  State() {
    const std::string& chosen = App::current().options().writableFolder;
    writable = withSlash(chosen.empty() ? fromSDL(SDL_GetPrefPath("", "MartialWorld")) : chosen);
    update = writable + "update/";
    std::error_code ignored;
    fs::create_directories(update, ignored);
    // The callback holds `this`, so the state must stay where it is. Unpacked packages remain on
    // disk and can be mounted again without unpacking.
    Phases::add(Phases::Purge, [this](double) {
      packages.clear();
      found.clear();
      assetsOnly = false;
    });
  }
};

State& state() { return engineState<State>(); }

std::string packageFolder() { return state().writable + "packages/"; }

bool isFile(const std::string& path) {
  std::error_code ignored;
  return fs::is_regular_file(path, ignored);
}

/// The folders in which a name is sought, in that order.
std::vector<std::string> searchRoots(bool assetsOnly) {
  std::vector<std::string> roots;
  // Each folder is searched twice, first directly and then in its "res/".
  const auto add = [&](const std::string& root) { roots.insert(roots.end(), {root, root + "res/"}); };
  if (!assetsOnly) {
    add(state().update);
    for (const std::string& package : state().packages) add(package);
  }
  add(state().assets);
  return roots;
}

// Uses nothing but its arguments and the disk, so that `finder` can hand it to other threads. The
// leading "res/" is dropped because the roots already include it.
std::string findIn(const std::vector<std::string>& roots, std::string_view name) {
  if (name.starts_with('/')) return isFile(std::string(name)) ? std::string(name) : std::string();
  const std::string bare = tidyName(name.starts_with("res/") ? name.substr(4) : name);
  if (bare.empty()) return {};
  for (const auto& root : roots)
    if (std::string path = root + bare; isFile(path)) return path;
  return {};
}

/// What was found may now lie elsewhere.
void changed(const std::string& path) {
  // The update folder is searched first: a new file there may hide one that was found elsewhere,
  // and a removed one may uncover it.
  if (path.starts_with(state().update)) state().found.clear();
}

void makeParent(const std::string& path) {
  std::error_code ignored;
  fs::create_directories(fs::path(path).parent_path(), ignored);
}

/// Writes aside what `fill` puts into the file, then gives it its name.
template <class Fill>
bool replace(const std::string& path, const Fill& fill) {
  if (path.empty()) return false;
  makeParent(path);
  const std::string aside = path + ".new";
  bool good = false;
  if (std::FILE* file = std::fopen(aside.c_str(), "wb")) {
    // The data must be on disk before the rename, or a crash could leave the name on an incomplete
    // file. Until then the old content stays in place.
    good = fill(file) && std::fflush(file) == 0 && fsync(fileno(file)) == 0;
    // Closing comes first in the expression, so the file is closed even after a failed write.
    good = std::fclose(file) == 0 && good;
  }
  good = good && std::rename(aside.c_str(), path.c_str()) == 0;
  if (!good) std::remove(aside.c_str());
  changed(path);
  return good;
}

bool put(std::FILE* file, std::string_view content) {
  return std::fwrite(content.data(), 1, content.size(), file) == content.size();
}

}  // namespace

// Called while `State` is being built, so it must not use `state()`.
std::string assetFolder() {
  const std::string beside = fromSDL(SDL_GetBasePath()) + "assets/";
  std::error_code ignored;
  return fs::is_directory(beside, ignored) ? beside : SOURCE_ASSETS;
}

// Gives a relative name without "." and empty parts, or "" if it is refused: "a//./b/" becomes
// "a/b/". A ".." refuses the whole name, even where it would stay inside.
std::string tidyName(std::string_view name) {
  // The length 3 is needed to include the zero byte, at which a plain literal would end.
  if (name.starts_with('/') || name.find_first_of(std::string_view("\\:\0", 3)) != name.npos) return {};
  if (!Limit::pathBytes.contains(static_cast<double>(name.size())) ||
      !Limit::pathDepth.contains(static_cast<double>(std::ranges::count(name, '/'))))
    return {};
  std::string clean;
  for (std::size_t at = 0; at < name.size();) {
    const std::size_t end = std::min(name.find('/', at), name.size());
    const std::string_view part = name.substr(at, end - at);
    if (part == "..") return {};
    if (!part.empty() && part != ".") clean.append(part).append(end < name.size() ? "/" : "");
    at = end + 1;
  }
  return clean;
}

// Joins the name to `root`, which must end with "/", and refuses it if a part below the root is a
// symbolic link. For "/w/" and "a/b" it tests "/w/a", then "/w/a/b". Parts that do not exist yet
// pass; the root itself is not tested.
std::string safePath(std::string_view root, std::string_view name) {
  const std::string clean = tidyName(name);
  std::string path(root);
  for (std::size_t at = 0; at < clean.size();) {
    const std::size_t end = std::min(clean.find('/', at), clean.size());
    path.append(clean, at, end - at);
    std::error_code ignored;
    if (fs::is_symlink(fs::symlink_status(path, ignored))) return {};
    if (end < clean.size()) path += '/';
    at = end + 1;
  }
  return clean.empty() ? std::string() : path;
}

std::string fullPath(std::string_view name) {
  if (name.starts_with('/')) return findIn({}, name);
  auto& found = state().found;
  if (const auto known = found.find(name); known != found.end()) return known->second;
  std::string path = findIn(searchRoots(state().assetsOnly), name);
  // Misses are not kept, so a file that appears later is found.
  if (!path.empty()) found[std::string(name)] = path;
  return path;
}

// Takes a copy of the folders now; packages mounted later are not seen, and `assetsOnly` is
// ignored.
std::function<std::string(std::string_view)> finder() {
  return [roots = searchRoots(false)](std::string_view name) { return findIn(roots, name); };
}

std::string resourcePath(std::string_view name) {
  const auto isBelow = [name](const std::string& root) {
    return name.starts_with(root) && !tidyName(name.substr(root.size())).empty();
  };
  // An absolute path must lie below one of the two folders. The rest has to survive `tidyName`, so
  // "/w/../x" is refused, as is the folder itself.
  const bool allowed = !name.starts_with('/') || isBelow(state().writable) || isBelow(state().assets);
  return allowed ? fullPath(name) : std::string();
}

void useAssetsOnly() {
  state().assetsOnly = true;
  state().found.clear();
}

bool useShipped(std::string_view name) {
  const std::string used = fullPath(name);
  if (used.empty() || name.starts_with('/')) return false;
  std::string shipped = findIn(searchRoots(/*assetsOnly=*/true), name);
  if (shipped == used) return false;
  // Pins the shipped file for this spelling of the name until the entry is erased. If none was
  // shipped, the empty path is kept and the name counts as missing.
  state().found[std::string(name)] = std::move(shipped);
  return true;
}

void forget(std::string_view name) {
  const std::string bare(name.starts_with("res/") ? name.substr(4) : name);
  state().found.erase(bare);
  state().found.erase("res/" + bare);
}

bool exists(std::string_view name) { return !fullPath(name).empty(); }

// For "data/item.txt" this gives that name and the .txt files in "data/item/" of all search
// folders. The set holds names, not paths, so a file present in several folders is listed once,
// and the result is sorted.
std::vector<std::string> tableFiles(std::string_view name) {
  std::set<std::string> names;
  if (exists(name)) names.emplace(name);
  const fs::path table(name);
  const fs::path folder = table.parent_path() / table.stem();
  for (const std::string& root : searchRoots(state().assetsOnly)) {
    std::error_code failed;
    for (fs::directory_iterator entry(root / folder, failed), end; !failed && entry != end;
         entry.increment(failed))
      if (entry->path().extension() == table.extension()) names.insert(folder / entry->path().filename());
  }
  return {names.begin(), names.end()};
}

std::string read(std::string_view name) {
  std::string content;
  // The caller gets "" for a file that is too large, missing or empty alike.
  if (size(name) > LARGEST_READ) {
    Log::line("too large to be read: " + std::string(name));
    return content;
  }
  std::FILE* file = std::fopen(fullPath(name).c_str(), "rb");
  if (!file) return content;
  content.reserve(size(name));  // a font has megabytes
  char block[65536];
  while (const std::size_t got = std::fread(block, 1, sizeof block, file)) content.append(block, got);
  std::fclose(file);
  return content;
}

std::uint64_t size(std::string_view name) {
  std::error_code missing;
  const auto bytes = fs::file_size(fullPath(name), missing);
  return missing ? 0 : bytes;
}

bool mount(std::string_view name) {
  const std::string file = fullPath(name);
  const std::string digest = QXFileMD5(file);
  if (digest.empty()) return false;
  // Unpacked once, and again only when the package has changed.
  const std::string folder = packageFolder() + fs::path(file).filename().string() + "/";
  const std::string content = folder + digest + "/";
  if (!fs::exists(content)) {
    std::error_code failed;
    fs::remove_all(folder, failed);
    // Unpacks into "new" and renames afterwards, so a folder named by the digest is complete. What
    // an interrupted attempt left behind was removed above.
    if (!unzip(file, folder + "new")) return false;
    fs::rename(folder + "new", content, failed);
    if (failed) return false;
  }
  auto& packages = state().packages;
  // Mounting a package again replaces its earlier folder and moves it to the front.
  std::erase_if(packages, [&](const std::string& root) { return root.starts_with(folder); });
  packages.insert(packages.begin(), content);
  state().found.clear();
  return true;
}

void removePackages() {
  std::error_code ignored;
  fs::remove_all(packageFolder(), ignored);
  state().packages.clear();
  state().found.clear();
}

const std::string& writableFolder() { return state().writable; }
const std::string& updateFolder() { return state().update; }

// Takes a name relative to the writable folder or a full path inside it. Absolute paths elsewhere
// give "", which the writing functions treat as failure.
std::string writablePath(std::string_view name) {
  const std::string& root = state().writable;
  if (name == root) return root;
  return safePath(root, name.starts_with(root) ? name.substr(root.size()) : name);
}

bool write(std::string_view name, std::string_view content) {
  return replace(writablePath(name), [&](std::FILE* file) { return put(file, content); });
}

// Adds to the file in place, without the detour that `replace` makes.
bool append(std::string_view name, std::string_view content) {
  const std::string path = writablePath(name);
  if (path.empty()) return false;
  makeParent(path);
  std::FILE* file = std::fopen(path.c_str(), "ab");
  if (!file) return false;
  const bool good = put(file, content);
  return std::fclose(file) == 0 && good;
}

bool copy(std::string_view source, std::string_view target) {
  std::FILE* from = std::fopen(fullPath(source).c_str(), "rb");
  if (!from) return false;
  const bool good = replace(writablePath(target), [&](std::FILE* file) {
    char block[65536];
    while (const std::size_t got = std::fread(block, 1, sizeof block, from))
      if (!put(file, {block, got})) return false;
    // A read error looks like the end of the file; returning false makes `replace` drop the
    // partial copy.
    return std::ferror(from) == 0;
  });
  std::fclose(from);
  return good;
}

bool remove(std::string_view name) {
  const std::string path = writablePath(name);
  // The writable folder itself is refused, since a folder is removed with everything in it.
  // Removing what does not exist succeeds.
  if (path.empty() || path == state().writable) return false;
  std::error_code failed;
  fs::remove_all(path, failed);
  changed(path);
  return !failed;
}

bool makeFolder(std::string_view name) {
  const std::string path = writablePath(name);
  std::error_code failed;
  if (!path.empty()) fs::create_directories(path, failed);
  // The error is tested, not the result of the call, which is false for a folder that already
  // exists.
  return !path.empty() && !failed;
}

std::vector<std::string> filesBelow(std::string_view folder) {
  std::vector<std::string> files;
  std::error_code failed;
  for (fs::recursive_directory_iterator entry(folder, failed), end; !failed && entry != end;
       entry.increment(failed))
    if (entry->is_regular_file(failed)) files.push_back(entry->path().string());
  // The order of directory entries is unspecified; sorting makes the list repeatable.
  std::sort(files.begin(), files.end());
  return files;
}

std::uint64_t freeBytes() {
  std::error_code failed;
  const auto space = fs::space(state().writable, failed);
  // A failed query looks like a full disk.
  return failed ? 0 : space.available;
}

}  // namespace pv::EngineUtil
