// How verified files get their final names. All of these may run on workers; folders are full paths that end
// in "/".
#pragma once

#include <string>
#include <vector>

namespace ResPlacing {

/// The file's bytes are on the disk before it has its new name.
bool place(const std::string& from, const std::string& to);
/// Gives all "path@" their names. Whoever is killed meanwhile completes it at the next start by `finish`.
bool placeTogether(const std::string& writableFolder, const std::string& updateFolder,
                   const std::vector<std::string>& paths);
void finish(const std::string& writableFolder, const std::string& updateFolder);

}  // namespace ResPlacing
