// Renames verified files to their final names. Safe on worker threads. Folders are absolute paths ending in
// "/".
#pragma once

#include <string>
#include <vector>

namespace ResPlacing {

/// Syncs the file to disk, then renames it.
bool place(const std::string& from, const std::string& to);
/// Renames every "path@" to "path" as one transaction. After a crash, `finish` completes it at the next
/// start.
bool placeTogether(const std::string& writableFolder, const std::string& updateFolder,
                   const std::vector<std::string>& paths);
void finish(const std::string& writableFolder, const std::string& updateFolder);

}  // namespace ResPlacing
