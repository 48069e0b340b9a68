// Downloads missing pictures on demand, one at a time.
#pragma once

#include <deque>
#include <optional>
#include <set>
#include <string>

#include "engine/core/Owner.h"
#include "engine/net/Transfer.h"

struct ResEntry;
struct ResUpdateState;

class MissingTextures {
 public:
  explicit MissingTextures(ResUpdateState& shared) : shared_(shared) {}
  ~MissingTextures() { stop(); }

  /// Queues a name once. Does nothing while the update has no URLs yet.
  void fetch(const std::string& fileName);
  /// Nobody asks for a picture twice, so what is queued waits for the next `fetch`.
  void stop();

 private:
  void next();
  void download(const std::string& path, const ResEntry& entry);
  void onEnd(bool good);

  ResUpdateState& shared_;
  std::deque<std::string> queue_;  // the first is downloading, if any is
  std::set<std::string> arrived_;  // a release may hold a broken picture, which would be fetched for ever
  bool running_ = false;
  int round_ = 0;  // results from before a stop are ignored
  std::optional<pv::Transfer> transfer_;
  pv::Owner retry_;  // after a lost line
};
