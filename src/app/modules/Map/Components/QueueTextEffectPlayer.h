#pragma once

#include "app/modules/Map/Components/QueuePlayer.h"
#include "engine/scene/Node.h"

namespace MapDefines {

/// Floats the changes of the player's attributes upwards, one every 200 ms.
class QueueTextEffectPlayer : public pv::Node {
 public:
  struct Change {
    std::string attrText;
    std::int64_t value = 0;  // 0 is not shown
    bool isPercent = false;  // the value is in hundredths of a percent
  };

  void pushData(Change change) { queue_.pushData(std::move(change)); }

 protected:
  /// Null shows nothing.
  virtual Ptr _createNodeByData(const Change& change);
  virtual void _createActionAndRun(pv::Node& node);
  void exited() override { queue_.clear(); }

 private:
  void play(const Change& change);

  QueuePlayer<Change> queue_{{.minTimeGap = 200}, [this](const Change& change) { play(change); }};
};

}  // namespace MapDefines
