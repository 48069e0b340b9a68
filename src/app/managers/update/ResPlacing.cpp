/*
 * Installs files by renaming them, singly or as a group. For a group, the list of paths is put in
 * place first as a journal. From then on `finish` can be repeated after a crash, since it renames
 * only the "path@" files that still exist and deletes the journal when each rename has succeeded.
 */
#include "app/managers/update/ResPlacing.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

namespace ResPlacing {
namespace {

namespace fs = std::filesystem;

/// The path of the file that lists what is about to be put in place.
std::string journal(const std::string& writableFolder) { return writableFolder + "placing.txt"; }

}  // namespace

bool place(const std::string& from, const std::string& to) {
  const int file = open(from.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  // The content must be on disk before the rename, or a crash could leave the final name with a
  // partial file.
  const bool kept = fsync(file) == 0;
  close(file);
  if (!kept) return false;  // a full disk must not cost the old file
  std::error_code failed;
  fs::create_directories(fs::path(to).parent_path(), failed);
  fs::rename(from, to, failed);
  return !failed;
}

bool placeTogether(const std::string& writableFolder, const std::string& updateFolder,
                   const std::vector<std::string>& paths) {
  const std::string list = journal(writableFolder);
  std::ofstream text(list + ".new", std::ios::trunc);
  for (const auto& path : paths) text << path << '\n';
  text.close();
  if (!text || !place(list + ".new", list)) return false;
  finish(writableFolder, updateFolder);
  std::error_code ignored;
  // `finish` returns nothing, so a remaining "@" file is the sign of a failed rename. The journal
  // then stays for the next start.
  for (const auto& path : paths)
    if (fs::exists(updateFolder + path + "@", ignored)) return false;
  return true;
}

void finish(const std::string& writableFolder, const std::string& updateFolder) {
  std::ifstream text(journal(writableFolder));
  bool done = text.is_open();
  std::error_code ignored;
  for (std::string path; std::getline(text, path);)
    if (const std::string arrived = updateFolder + path + "@"; fs::exists(arrived, ignored))
      done = place(arrived, updateFolder + path) && done;
  if (done) std::remove(journal(writableFolder).c_str());
}

}  // namespace ResPlacing
