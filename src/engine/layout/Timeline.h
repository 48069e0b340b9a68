// The key-frame animation of a layout file.
#pragma once

#include <limits>
#include <vector>

#include "engine/scene/Action.h"

namespace pv {

struct TimelineData;

/// Run it on the tree of its layout: it finds its targets by name below the node that runs it. It plays 60
/// frames a second. Values are interpolated linearly, or with the easing that the later key names. Properties
/// without keys are left alone.
class Timeline : public Action {
 public:
  explicit Timeline(std::shared_ptr<const TimelineData> data) : data_(std::move(data)) {}

  /// Plays from frame `from`; loops restart at the first frame. May be called before a node runs the
  /// timeline.
  void play(int from, bool loop);
  void pauseAt(int frame);
  int frames() const;
  double seconds() const;  // of one play
  bool isPlaying() const { return playing_; }

  /// Called each time the last frame is reached.
  void onLastFrame(std::function<void()> callback) { lastFrame_ = std::move(callback); }
  /// Called with the text of each event key, such as "shake 0.5".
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
  unsigned turn_ = 0;  // counts commands, to detect one given from a callback
};

}  // namespace pv
