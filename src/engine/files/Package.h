// Zip archives.
#pragma once

#include <string>

namespace pv {

/// Unpacks `file` into `folder`, both full paths, over what has the same names there: all of it, or nothing
/// when the archive is broken, doesn't fit on the disk, holds more than 1 GiB, or has a link or a name that
/// leads out of the folder. From any thread.
bool unzip(const std::string& file, std::string folder);

}  // namespace pv

using pv::unzip;
