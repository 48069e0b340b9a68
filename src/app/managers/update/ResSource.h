// Where resources are downloaded from: the main address, and backup hosts in turn.
#pragma once

#include <optional>
#include <string>
#include <vector>

class ResSource {
 public:
  /// Hosts add up; the main address is replaced.
  void set(const std::string& mainURL, const std::vector<std::string>& hosts);
  /// Everything comes from the next backup host from now on.
  void moveToBackup();

  const std::string& main() const { return main_; }
  std::string url(const std::string& path, bool useBackup);

 private:
  std::string nextBackup();

  std::string main_;
  std::vector<std::string> hosts_;
  std::optional<std::vector<std::string>> backups_;
  std::size_t picks_ = 0;
};
