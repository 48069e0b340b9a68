/*
 * Makes and checks salted password hashes. The salt and the rounds are kept beside each hash,
 * since a check must repeat the same derivation to get the same digits.
 */
#include "Password.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>

#include "engine/files/Digest.h"

namespace standin {
namespace {

std::string hashOf(const std::string& text, const std::string& salt, int rounds) {
  std::array<unsigned char, 32> hash;
  if (PKCS5_PBKDF2_HMAC(text.data(), static_cast<int>(text.size()),
                        reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                        rounds, EVP_sha256(), hash.size(), hash.data()) != 1)
    throw pv::Error("a password can't be hashed");
  return pv::hexDigits(hash);
}

}  // namespace

Password Password::of(const std::string& text) {
  std::array<unsigned char, 16> random;
  // Without random bytes no password is made, rather than one with a predictable salt.
  if (RAND_bytes(random.data(), random.size()) != 1) throw pv::Error("no random bytes for a salt");
  const std::string salt = pv::hexDigits(random);
  return {.salt = salt, .hash = hashOf(text, salt, roundsOfNewHashes), .rounds = roundsOfNewHashes};
}

bool Password::matches(const std::string& text) const {
  // With the stored rounds, so older hashes still match after `roundsOfNewHashes` changes.
  const std::string other = hashOf(text, salt, rounds);
  // The sizes come first, because `CRYPTO_memcmp` reads that many bytes from both.
  return other.size() == hash.size() && CRYPTO_memcmp(other.data(), hash.data(), hash.size()) == 0;
}

}  // namespace standin
