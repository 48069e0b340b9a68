#pragma once

#include <deque>

#include "engine/scene/Node.h"

namespace MapDefines {

/// Plays frame animations one after another, each for its own time.
class QueueInteractEffectPlayer : public pv::Node {
 public:
  struct Item {
    double time = 0;  // seconds
    pv::Point pos = {};
    std::string actionName = {};   // the ".sprite" file
    std::string actionIndex = {};  // its action
  };

  /// Up to `maxLength` + 1 items wait, beyond which the oldest is dropped; 0 is no limit.
  explicit QueueInteractEffectPlayer(std::size_t maxLength = 0) : maxLength_(maxLength) {}
  void pushData(Item item);

 protected:
  void exited() override;

 private:
  void playNext();

  std::size_t maxLength_;
  std::deque<Item> waiting_;
  Ptr playing_;
  pv::Timer timer_;
};

}  // namespace MapDefines
