// Figures and effects drawn frame by frame.
#pragma once

#include "engine/nodes/Sprite.h"

namespace pv {

struct SpxData;

/// Plays the actions of a ".sprite" file:
/// {"folder":"gull/","actions":{"fly":{"fps":10,"frames":["fly_%d.png",1,8], "foot":[32,4]}}}. `folder` lies
/// beside the file; `foot` is the point of the pictures, from their lower left, that stands on the sprite's
/// position, else the centre. It starts on the first action and plays it endlessly, on stage only. While the
/// file is missing, the texture manager's default animation shows in its place.
class SPXSprite : public Sprite {
 public:
  explicit SPXSprite(const std::string& path);
  void build() override;

  void setSource(const std::string& path) override;
  /// An action that is playing goes on; an unknown one shows the first under its name, so that who waits for
  /// it is called.
  void setAction(const std::string& name);
  const std::string& getAction() const { return action_; }
  /// The sprite stays on the last frame after so many plays; -1 or 0 plays endlessly.
  void setLoopCount(int count) { loopCount_ = count; }
  /// 1 is the speed of the file.
  void setPlayRate(double rate) { rate_ = std::isfinite(rate) ? std::clamp(rate, 0.0, 100.0) : 1; }

  int getFrameCount() const;
  int getCurrentFrame() const { return frame_; }
  void gotoAndStop(int frame);
  void gotoAndPlay(int frame);
  void play() { gotoAndPlay(frame_); }
  bool isPlaying() const { return playing_; }
  /// A picture of one frame, placed as in this sprite.
  std::shared_ptr<Sprite> getSpxFrameNode(const std::string& action, int frame) const;

  /// Called whenever the frame begins to show, in each play; -1: when the last one has had its time. Without
  /// an action it holds for all. What a late frame skips is called in its order.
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
  bool asked_ = false;     // for the action by name
  bool standsIn_ = false;  // what shows is the default animation
  double sought_ = 0;      // seconds since the missing file was last looked for
  int frame_ = 0, plays_ = 0, loopCount_ = -1;
  double passed_ = 0, rate_ = 1;
  bool playing_ = true, told_ = false;
  unsigned turn_ = 0;  // grows with each order, so that a handler's order is noticed
};

}  // namespace pv
