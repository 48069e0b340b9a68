// The developers' log, and the journal that tests read. Never write passwords, keys, packet bytes or request
// parameters to either.
#pragma once

#include <string>
#include <vector>

namespace pv::Log {

/// Writes a line to the standard error stream.
void line(const std::string& text);

/// Logs a programming error that the player need not notice. In a test it fails the test.
void error(const std::string& text);

/// A journal entry records input or output: {"sound", "UI/button.mp3"}, {"packet", "9/16"} to the server,
/// {"received", "9/7"} from it, {"request", "POST https://…"}, {"sdk", "login"}. Recorded only when headless.
struct Entry {
  std::string kind, text;
  bool operator==(const Entry&) const = default;
};
void journal(const std::string& kind, const std::string& text);
void keepJournal(bool on);
std::vector<Entry>& entries();

}  // namespace pv::Log
