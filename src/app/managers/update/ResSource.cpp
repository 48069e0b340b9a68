/*
 * Builds download URLs from a main URL and from backup hosts, whose list is derived on first need
 * and then used in rotation.
 */
#include "app/managers/update/ResSource.h"

#include "app/managers/update/UpdateInfo.h"

void ResSource::set(const std::string& mainURL, const std::vector<std::string>& hosts) {
  main_ = mainURL;
  hosts_.insert(hosts_.end(), hosts.begin(), hosts.end());
  backups_.reset();
}

void ResSource::moveToBackup() { main_ = nextBackup(); }

std::string ResSource::url(const std::string& path, bool useBackup) {
  if (!useBackup) return main_ + path;
  const std::string backup = nextBackup();
  UpdateInfo::saveLog("to backupURL:" + backup + path + "\n");
  return backup + path;
}

std::string ResSource::nextBackup() {
  if (!backups_) {
    backups_.emplace();
    // All hosts have the same folders from here on.
    const std::string shared = "public/";
    // Replaces everything up to and including the shared folder: main `M/public/v1/` and host `H/`
    // give `H/v1/`. Without that folder the list stays empty and the main URL serves.
    if (const auto at = main_.find(shared); at != main_.npos)
      for (const auto& host : hosts_) backups_->push_back(host + main_.substr(at + shared.size()));
  }
  return backups_->empty() ? main_ : (*backups_)[picks_++ % backups_->size()];
}
