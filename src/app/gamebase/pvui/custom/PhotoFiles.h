// The disk cache of photos. A file gets its final name only when it is complete.
#pragma once

#include "app/common/CustomPhotoConfig.h"
#include "engine/draw/TextureManager.h"

namespace PVUI::PhotoFiles {

using CustomPhotoConfig::Path;

/// Null if the file is missing, truncated or corrupt. The texture is shared and freed with its last user,
/// since a day of chat shows more faces than should stay in memory.
pv::TexturePtr load(const Path& path);

/// Deletes the files in a folder that are neither shown nor being downloaded.
void dropUnused(const std::string& folder);

enum class Outcome { Arrived, NoConnection, NoSuchPhoto, BadData };
/// Downloads a photo and calls `done` once, asynchronously. Start only one download at a time for a path.
void fetch(const std::string& url, const Path& path, std::function<void(Outcome)> done);

}  // namespace PVUI::PhotoFiles
