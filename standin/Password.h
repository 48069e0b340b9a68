#pragma once

#include <string>

#include "Saved.h"

namespace standin {

/// A salted hash of a password (PBKDF2 with SHA-256). The password itself is never kept.
struct Password {
  /// Slow enough to hinder guessing, fast enough not to hold up other players. The tests lower it.
  static inline int roundsOfNewHashes = 100'000;

  static Password of(const std::string& text);
  /// Without one of its parts, as in a save of another version, a hash proves nothing.
  bool isSet() const { return !hash.empty() && !salt.empty() && rounds > 0; }
  bool matches(const std::string& text) const;

  std::string salt, hash;
  int rounds = 0;
  SAVED(Password, salt, hash, rounds);
};

}  // namespace standin
