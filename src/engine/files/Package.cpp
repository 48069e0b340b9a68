/*
 * Unpacks a zip archive, or a single member of it, into a folder. Everything is first written to a
 * side folder within the target and moved into place by renaming only when all of it is complete,
 * so a damaged archive or a full disk leaves the existing files as they were. Faults travel as
 * exceptions to `unzip`, which clears the side folder, logs the reason and returns false.
 */
#include "engine/files/Package.h"

#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>

#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <vector>

#include "engine/core/Base.h"
#include "engine/core/Limits.h"
#include "engine/core/Log.h"
#include "engine/files/EngineUtil.h"

namespace pv {
namespace {

namespace fs = std::filesystem;

// Checked before the first member is touched.
constexpr Range members{0, 50'000};

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;
using Member = std::unique_ptr<zip_file_t, decltype(&zip_fclose)>;
using File = std::unique_ptr<std::FILE, decltype(&std::fclose)>;

bool isLink(zip_t* archive, zip_uint64_t index) {
  zip_uint8_t system = 0;
  zip_uint32_t attributes = 0;
  zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
  // Archives made on Unix keep the file mode in the upper 16 bits: 0xA1FF0000 gives 0xA1FF, octal
  // 120777, a symbolic link.
  return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

/// Sizes that an archive states may lie, so what really comes out is counted.
void unpack(zip_t* archive, zip_uint64_t index, const std::string& path, const Range& bytes,
            std::uint64_t& total) {
  const Member member(zip_fopen_index(archive, index, 0), &zip_fclose);
  if (!member) throw Error(zip_strerror(archive));
  // An archive may hold a file without an entry for its folder.
  fs::create_directories(fs::path(path).parent_path());
  File file(std::fopen(path.c_str(), "wb"), &std::fclose);
  if (!file) throw Error("can't write " + path);
  char block[65536];
  zip_int64_t got;
  while ((got = zip_fread(member.get(), block, sizeof block)) > 0) {
    const auto size = static_cast<std::size_t>(got);
    // The sum runs on across members and is checked before the block is written. With a limit of
    // 100,000, two members of 60,000 bytes each fail during the second.
    total = bytes.check(total + size, "the unpacked size");
    if (std::fwrite(block, 1, size, file.get()) != size) throw Error("the disk takes no more");
  }
  if (got < 0) throw Error("a damaged member");
  // Without the sync a power cut could leave a file empty that passes for unpacked.
  const bool written = std::fflush(file.get()) == 0 && fsync(fileno(file.get())) == 0;
  // `release` keeps the smart pointer from closing the file a second time. Closing comes first in
  // the condition, so it happens even when the sync failed.
  if (std::fclose(file.release()) != 0 || !written) throw Error("the disk takes no more");
}

void unzipAside(const std::string& file, const std::string& folder, const std::string& aside,
                const UnzipOptions& options) {
  int fault = 0;
  const Archive archive(zip_open(file.c_str(), ZIP_RDONLY, &fault), &zip_discard);
  if (!archive) throw Error("no zip archive");
  std::vector<std::string> names;
  std::uint64_t total = 0;
  const zip_int64_t count = members.check(zip_get_num_entries(archive.get(), 0), "the number of members");
  for (zip_uint64_t i = 0; i < static_cast<zip_uint64_t>(count); ++i) {
    const char* name = zip_get_name(archive.get(), i, 0);
    const std::string path = name ? EngineUtil::safePath(aside, name) : "";
    // The name must suit both roots, since the target may contain links that the fresh side folder
    // lacks. A null name has made `path` empty, which ends the test before `name` is used again.
    if (path.empty() || EngineUtil::safePath(folder, name).empty() || isLink(archive.get(), i))
      throw Error("an unsafe name");
    // Skipped members have passed the name test as well, so one bad name refuses the whole archive
    // even if a single member is wanted.
    if (path.ends_with('/') || (!options.member.empty() && path != aside + options.member)) continue;
    unpack(archive.get(), i, path, {0, static_cast<double>(options.maxSize)}, total);
    names.push_back(path.substr(aside.size()));
  }
  // From here on nothing needs space: what could still be in the way is looked at before the first file
  // moves.
  for (const auto& name : names) {
    fs::create_directories(fs::path(folder + name).parent_path());
    if (fs::is_directory(folder + name)) throw Error("a folder has the name of a file");
  }
  // Both paths lie below the target folder, so a rename needn't copy, and it replaces an older
  // file in one step.
  for (const auto& name : names) fs::rename(aside + name, folder + name);
}

}  // namespace

bool unzip(const std::string& file, std::string folder, const UnzipOptions& options) {
  // Paths are joined by plain appending, which needs the slash.
  if (!folder.ends_with('/')) folder += '/';
  // For "pack.zip" and the folder "/data/" this is "/data/pack.zip.unzip/".
  const std::string aside = folder + fs::path(file).filename().string() + ".unzip/";
  std::error_code ignored;
  // Clears what an interrupted run may have left.
  fs::remove_all(aside, ignored);
  std::string fault;
  try {
    unzipAside(file, folder, aside, options);
  } catch (const std::exception& error) {
    fault = error.what();
  }
  // By now the archive and its files are closed, whether unpacking succeeded or threw.
  fs::remove_all(aside, ignored);
  if (!fault.empty()) Log::line("Not unpacked: " + fs::path(file).filename().string() + ": " + fault);
  return fault.empty();
}

}  // namespace pv
