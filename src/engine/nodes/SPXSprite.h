// Frame-by-frame sprite animation.
#pragma once

#include "engine/nodes/Sprite.h"

namespace pv {

struct SpxData;

/// Plays the actions of a ".sprite" file:
///   {"folder":"gull/","actions":{"fly":{"fps":10,"frames":["fly_%d.png",1,8], "foot":[32,4]}}}
/// `folder` is relative to the file. `foot` is the anchor in pixels from the pictures' lower left; the
/// default is the centre. The sprite starts by looping the first action, and animates only on stage. While
/// the file is missing it shows the texture manager's default animation.
class SPXSprite : public Sprite {
 public:
  explicit SPXSprite(const std::string& path);
  void build() override;

  void setSource(const std::string& path) override;
  /// Does not restart the action that is playing. An unknown name plays the first action under that name, so
  /// that its callbacks still fire.
  void setAction(const std::string& name);
  const std::string& getAction() const { return action_; }
  bool hasAction(std::string_view name) const;
  /// Stops on the last frame after `count` plays; -1 or 0 loops forever.
  void setLoopCount(int count) { loopCount_ = count; }
  /// 1 is the speed of the file.
  void setPlayRate(double rate) { rate_ = std::isfinite(rate) ? std::clamp(rate, 0.0, 100.0) : 1; }

  int getFrameCount() const;
  int getCurrentFrame() const { return frame_; }
  void gotoAndStop(int frame);
  void gotoAndPlay(int frame);
  void play() { gotoAndPlay(frame_); }
  bool isPlaying() const { return playing_; }
  /// A new sprite that shows one frame, with this sprite's anchor.
  std::shared_ptr<Sprite> getSpxFrameNode(const std::string& action, int frame) const;

  /// Called each time `frame` is shown; frame -1 means the end of a play. An empty action matches all
  /// actions. Callbacks of skipped frames still fire, in order.
  using FrameHandler = std::function<void(SPXSprite&, const std::string& action, int frame)>;
  void addFrameEventHandler(FrameHandler handler, std::string action = "", int frame = -1);

 protected:
  void entered() override;
  void animate(double seconds) override;

 private:
  void load();
  void show(int frame);
  void tell(int frame);

  struct Handler {
    FrameHandler call;
    std::string action;
    int frame;
  };
  std::string path_, action_;
  std::shared_ptr<const SpxData> data_;
  std::vector<std::shared_ptr<const Handler>> handlers_;
  bool asked_ = false;     // the action was requested by name
  bool standsIn_ = false;  // the default animation is shown
  double sought_ = 0;      // seconds since the missing file was last looked for
  int frame_ = 0, plays_ = 0, loopCount_ = -1;
  double passed_ = 0, rate_ = 1;
  bool playing_ = true, told_ = false;
  unsigned turn_ = 0;  // counts commands, to detect one given from a callback
};

}  // namespace pv
