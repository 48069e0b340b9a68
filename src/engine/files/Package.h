// Zip archives.
#pragma once

#include <cstdint>
#include <string>

namespace pv {

struct UnzipOptions {
  std::int64_t maxSize = 1 << 30;  // bytes of all unpacked files together
  std::string member = {};         // the only file to unpack; empty: all
};

/// Unpacks `file` into `folder` (both absolute paths), overwriting existing files. Unpacks nothing if the
/// archive is corrupt, doesn't fit on the disk, exceeds `maxSize`, or has a link or an unsafe path.
/// Thread-safe.
bool unzip(const std::string& file, std::string folder, const UnzipOptions& options = {});

}  // namespace pv

using pv::unzip;
