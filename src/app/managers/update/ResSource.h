// The download URLs: the main one, and backup hosts in rotation.
#pragma once

#include <optional>
#include <string>
#include <vector>

class ResSource {
 public:
  /// Replaces the main URL and appends to the hosts.
  void set(const std::string& mainURL, const std::vector<std::string>& hosts);
  /// Switches all further downloads to the next backup host.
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
