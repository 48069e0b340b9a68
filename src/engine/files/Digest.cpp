/*
 * Computes MD5 digests of text and files with OpenSSL and writes them as hexadecimal digits. Files
 * are read in blocks, so their size does not matter for memory. `MD5Task` does the same for a list
 * of names on a worker.
 */
#include "engine/files/Digest.h"

#include <openssl/evp.h>

#include <cstdio>
#include <memory>

#include "engine/core/MainQueue.h"
#include "engine/files/EngineUtil.h"

namespace pv {
namespace {

// One running digest: `add` may be called repeatedly, but `digits` finishes it and must come last,
// once.
class Hash {
 public:
  Hash() { EVP_DigestInit_ex(context_.get(), EVP_md5(), nullptr); }
  void add(const void* bytes, std::size_t size) { EVP_DigestUpdate(context_.get(), bytes, size); }
  std::string digits() {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_DigestFinal_ex(context_.get(), bytes, &size);
    return hexDigits({bytes, size});
  }

 private:
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context_{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

}  // namespace

std::string hexDigits(std::span<const unsigned char> bytes) {
  std::string text;
  // The high half comes first: 0xa7 gives 10 and 7, so "a7".
  for (const unsigned char byte : bytes)
    for (const int digit : {byte >> 4, byte & 15}) text += "0123456789abcdef"[digit];
  return text;
}

std::string PVMD5(std::string_view text, std::size_t length) {
  Hash hash;
  hash.add(text.data(), std::min(length, text.size()));
  return hash.digits();
}

std::string QXFileMD5(std::string_view path) {
  std::FILE* file = std::fopen(EngineUtil::fullPath(path).c_str(), "rb");
  if (!file) return {};
  Hash hash;
  char block[65536];
  while (const std::size_t got = std::fread(block, 1, sizeof block, file)) hash.add(block, got);
  // A read error also ends the loop; the digest of half a file must not pass for the whole.
  const bool whole = std::ferror(file) == 0;
  std::fclose(file);
  return whole ? hash.digits() : std::string();
}

void MD5Task(std::vector<std::string> paths, std::function<void(const std::vector<std::string>&)> done) {
  MainQueue::work(
      [paths = std::move(paths), find = EngineUtil::finder(), done = std::move(done)]() -> MainQueue::Call {
        std::vector<std::string> digests;
        for (const auto& name : paths) {
          const std::string path = find(name);
          // A missing file keeps its place as "". `finder` was called before the work was queued,
          // so the worker does not touch the shared cache.
          digests.push_back(path.empty() ? "" : QXFileMD5(path));
        }
        return [digests, done] { done(digests); };
      });
}

}  // namespace pv
