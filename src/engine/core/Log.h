// Lines for developers, and the journal that tests read. Neither ever holds passwords, keys, packet bytes or
// the parameters of a request.
#pragma once

#include <string>
#include <vector>

namespace pv::Log {

/// Writes a line to the standard error stream, and to the file `path` if `toFile` named one.
void line(const std::string& text);
void toFile(const std::string& path);

/// A mistake of our own that the player need not notice: a line, and a failed test.
void error(const std::string& text);

/// Something that left the engine or came in: {"sound", "UI/button.mp3"}, {"packet", "9/16"} to the server,
/// {"received", "9/7"} from it, {"request", "POST https://…"}, {"sdk", "login"}. Kept headless only.
struct Entry {
  std::string kind, text;
  bool operator==(const Entry&) const = default;
};
void journal(const std::string& kind, const std::string& text);
void keepJournal(bool on);
std::vector<Entry>& entries();

}  // namespace pv::Log
