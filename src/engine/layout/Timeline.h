// Movement that a layout file describes.
#pragma once

#include <limits>
#include <vector>

#include "engine/scene/Action.h"

namespace pv {

struct TimelineData;

/// Run it on the tree of its layout: it finds its nodes by name below the node that runs it. 60 frames are a
/// second. Between two keys a value changes evenly, or along the curve that the later key names; what has no
/// keys stays as it is.
class Timeline : public Action {
 public:
  explicit Timeline(std::shared_ptr<const TimelineData> data) : data_(std::move(data)) {}

  /// From the frame on; once, or again and again from the first frame. It may be called before the node runs
  /// this.
  void play(int from, bool loop);
  void pauseAt(int frame);
  int frames() const;
  double seconds() const;  // of one play
  int currentFrame() const { return static_cast<int>(frame_); }
  bool isPlaying() const { return playing_; }

  /// Each time the last frame has been reached.
  void onLastFrame(std::function<void()> callback) { lastFrame_ = std::move(callback); }
  /// The texts of the keys that name an event, such as "shake 0.5".
  void onEvent(std::function<void(const std::string& event)> callback) { event_ = std::move(callback); }

  double duration() const override { return std::numeric_limits<double>::infinity(); }
  void start(Node& node) override;
  void at(Node& node, double seconds) override;

 private:
  void show();
  void tellEvents(double from, double to);

  std::shared_ptr<const TimelineData> data_;
  std::vector<std::weak_ptr<Node>> nodes_;  // by track
  std::function<void()> lastFrame_;
  std::function<void(const std::string&)> event_;
  double frame_ = 0, seconds_ = 0;
  bool playing_ = false, loop_ = false;
  unsigned turn_ = 0;  // grows with each order, so that a callback's order is noticed
};

}  // namespace pv
