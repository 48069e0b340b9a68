// The pictures in the photo folder. A download gets its name there only when it is whole.
#pragma once

#include "app/common/CustomPhotoConfig.h"
#include "engine/draw/TextureManager.h"

namespace PVUI::PhotoFiles {

using CustomPhotoConfig::Path;

/// Null while the file is missing, cut off or broken. All who show a picture share it, and it is forgotten
/// with the last of them: a day of chat shows more faces than should stay in memory.
pv::TexturePtr load(const Path& path);

/// Empties a folder of all that nobody shows or fetches.
void dropUnused(const std::string& folder);

enum class Outcome { Arrived, NoConnection, NoSuchPhoto, BadData };
/// `done` is called once, later. One at a time for a path.
void fetch(const std::string& url, const Path& path, std::function<void(Outcome)> done);

}  // namespace PVUI::PhotoFiles
