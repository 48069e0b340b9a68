/*
 * Turns the text of a resource list, with entries such as `["ui/a.png"]={"d1",2,0,500},`, into a
 * map from path to digest, package, type and size. `readResList` cuts off the tail and lets
 * `Reader` consume the rest entry by entry; one malformed entry rejects the whole list. The
 * functions in `ResNames` derive archive, folder and temporary names from the same paths.
 */
#include "app/managers/update/ResList.h"

#include <algorithm>
#include <charconv>

#include "engine/files/EngineUtil.h"

namespace {

bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

/// Every dot with the letters behind it becomes `with`.
std::string withoutEndings(std::string_view path, std::string_view with) {
  std::string name;
  for (std::size_t at = 0; at < path.size();) {
    std::size_t end = at + 1;
    if (path[at] == '.')
      while (end < path.size() && isLetter(path[end])) ++end;
    // A dot without a letter behind it stays. With ".zip", "a.b2.png" becomes "a.zip2.zip".
    if (end > at + 1)
      name += with;
    else
      name += path[at];
    at = end;
  }
  return name;
}

// Refuses an empty path, a folder, and any path that `tidyName` would change.
bool staysInside(const std::string& path) {
  return !path.empty() && !path.ends_with('/') && EngineUtil::tidyName(path) == path;
}

// Eats `rest_` from the front, skipping blanks and "--" comments before each piece. It only views
// the caller's text, which must outlive it.
class Reader {
 public:
  explicit Reader(std::string_view text) : rest_(text) {}

  std::optional<ResList> list() {
    ResList list;
    while (!atEnd()) {
      std::string path;
      ResEntry entry;
      std::int64_t package = 0, type = 0;
      if (!sign('[') || !text(path) || !sign(']') || !sign('=') || !sign('{') || !text(entry.md5) ||
          !separator() || !number(package) || !separator() || !number(type) || !separator() ||
          !number(entry.size))
        return std::nullopt;
      // A separator may follow the last value, but between two entries one is required.
      separator();
      if (!sign('}') || (!separator() && !atEnd()) || !staysInside(path)) return std::nullopt;
      // Clamped before the cast, which would otherwise wrap: a type of 4294967297 would turn into
      // 1, a script.
      entry.packageIndex = static_cast<int>(std::clamp<std::int64_t>(package, -1, 1000));
      entry.type = static_cast<int>(std::clamp<std::int64_t>(type, -1, 1000));
      // Sums of sizes never overflow.
      entry.size = std::clamp<std::int64_t>(entry.size, 0, std::int64_t{1} << 46);
      // If a path occurs twice, the later entry wins.
      list[path] = std::move(entry);
    }
    return list;
  }

 private:
  void skip() {
    while (true) {
      // `find` gives npos when nothing is left; `min` turns that into the whole remainder.
      rest_.remove_prefix(std::min(rest_.find_first_not_of(" \t\r\n"), rest_.size()));
      if (!rest_.starts_with("--")) return;
      rest_.remove_prefix(std::min(rest_.find('\n'), rest_.size()));
    }
  }
  bool atEnd() {
    skip();
    return rest_.empty();
  }
  bool sign(char c) {
    skip();
    if (!rest_.starts_with(c)) return false;
    rest_.remove_prefix(1);
    return true;
  }
  bool separator() { return sign(',') || sign(';'); }
  bool number(std::int64_t& value) {
    skip();
    // A number too large for 64 bits is an error too, and so rejects the list.
    const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value);
    if (error != std::errc()) return false;
    rest_.remove_prefix(static_cast<std::size_t>(end - rest_.data()));
    return true;
  }
  bool text(std::string& value) {
    skip();
    if (rest_.empty() || (rest_[0] != '"' && rest_[0] != '\'')) return false;
    for (std::size_t at = 1; at < rest_.size() && rest_[at] != '\n'; ++at) {
      if (rest_[at] == rest_[0]) {
        rest_.remove_prefix(at + 1);
        return true;
      }
      // A backslash takes the next character as it stands, so an escaped quote doesn't end the
      // text.
      if (rest_[at] == '\\' && ++at == rest_.size()) return false;
      value += rest_[at];
    }
    return false;
  }

  std::string_view rest_;
};

}  // namespace

std::optional<ResList> readResList(std::string_view text) {
  // What follows the last entry is no part of the list.
  if (const auto end = text.rfind("},"); end != text.npos) text = text.substr(0, end + 2);
  // Otherwise an empty file would pass as a valid list without entries.
  if (text.empty()) return std::nullopt;
  return Reader(text).list();
}

namespace ResNames {

bool replacesScripts(std::string_view path) {
  if (path.find(BASE_SCRIPT) != path.npos || path.find(PATCH_SCRIPT) != path.npos) return true;
  return path.ends_with(".json") || path.ends_with(".layout") || file(path) == "version.txt";
}

std::string zip(std::string_view path) { return withoutEndings(path, ".zip"); }

// Without a slash `rfind` gives npos, and npos + 1 is 0, so the whole path is returned.
std::string file(std::string_view path) { return std::string(path.substr(path.rfind('/') + 1)); }

std::string saveFolder(std::string_view path, int type) {
  std::string folder(path.substr(0, path.rfind('/') + 1));
  if (type == ResEntry::Zipped) folder += "$" + withoutEndings(file(path), "") + "/";
  return folder;
}

std::string saveName(std::string_view path, int type) {
  const std::string name = file(path);
  if (type == ResEntry::Zipped) return zip(name);
  return name.ends_with('@') ? name : name + "@";
}

}  // namespace ResNames
