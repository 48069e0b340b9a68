// Visual effects that play a number of loops and then call back.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

class Ending;
class Timeline;

/// Plays an ".effect" file, which is an animated layout. If the file is missing it shows a ring of light for
/// one second.
class EffectNode : public Node {
 public:
  explicit EffectNode(const std::string& file);
  void build() override;

  void startEffect();
  /// The number of loops, 1 by default; 0 or less loops forever.
  void setMaxLoop(int count);
  /// Seconds for all loops; infinite if it loops forever.
  double duration() const;
  /// Called exactly once for each start: after the last loop, or when the effect is removed early. See
  /// `Ending`.
  void setEndCallBack(OwnedCallback<> callback) { end_ = std::move(callback); }
  /// Removes the effect after its last loop, before the callback.
  void removeAtEnd() { removesItself_ = true; }
  /// Called with the strength whenever the effect shakes the ground.
  void setShakeCallBack(std::function<void(double strength)> callback) { shake_ = std::move(callback); }

 protected:
  void entered() override;

 private:
  void move();
  void finish();

  std::string file_;
  Node::Ptr picture_;
  std::shared_ptr<Timeline> timeline_;
  OwnedCallback<> end_;
  std::function<void(double)> shake_;
  std::weak_ptr<Ending> ending_;
  int maxLoop_ = 1;
  bool started_ = false, removesItself_ = false;
};

}  // namespace pv
