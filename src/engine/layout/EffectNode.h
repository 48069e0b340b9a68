// Effects that play some rounds and tell when they are over.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

class Ending;
class Timeline;

/// Plays an ".effect" file, which is a layout that moves. Without the file a ring of light stands in for one
/// second.
class EffectNode : public Node {
 public:
  explicit EffectNode(const std::string& file);
  void build() override;

  void startEffect();
  /// Rounds; 0 or less plays without end. One unless set.
  void setMaxLoop(int count);
  /// Of all rounds, in seconds; infinite without end.
  double duration() const;
  /// Called exactly once for each start: after the last round, or when the effect is removed before. See
  /// `Ending`.
  void setEndCallBack(std::function<void()> callback) { end_ = std::move(callback); }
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
  std::function<void()> end_;
  std::function<void(double)> shake_;
  std::weak_ptr<Ending> ending_;
  int maxLoop_ = 1;
  bool started_ = false;
};

}  // namespace pv
