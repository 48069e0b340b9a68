// Zip archives.
#pragma once

#include <cstdint>
#include <string>

namespace pv {

struct UnzipOptions {
  std::int64_t maxSize = 1 << 30;  // bytes of all unpacked files together
  std::string member = {};         // the only file to unpack; empty: all
};

/// Unpacks `file` into `folder`, both full paths, over what has the same names there: all of it, or nothing
/// when the archive is broken, doesn't fit on the disk, holds too much, or has a link or an unsafe name. From
/// any thread.
bool unzip(const std::string& file, std::string folder, const UnzipOptions& options = {});

}  // namespace pv

using pv::unzip;
