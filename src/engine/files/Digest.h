// MD5 digests as 32 lower-case hexadecimal digits, used as file checksums and in request signatures.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace pv {

/// Two lower-case hexadecimal digits for each byte.
std::string hexDigits(std::span<const unsigned char> bytes);

/// The digest of the first `length` bytes.
std::string PVMD5(std::string_view text, std::size_t length = std::string_view::npos);
/// The digest of a file; "" if it is missing. Thread-safe for absolute paths.
std::string QXFileMD5(std::string_view path);
/// Digests files on a worker thread. `done` gets the digests in the order of the paths.
void MD5Task(std::vector<std::string> paths, std::function<void(const std::vector<std::string>&)> done);

}  // namespace pv

using pv::MD5Task;
using pv::PVMD5;
using pv::QXFileMD5;
