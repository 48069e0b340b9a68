// Skeletal animation of a figure.
#pragma once

#include <array>
#include <optional>

#include "engine/draw/TextureManager.h"
#include "engine/nodes/SkeletonData.h"
#include "engine/scene/Node.h"

namespace pv {

/// The origin is at the feet. It animates only on stage. If its file is missing it shows a generated figure
/// that has all the usual animations. The pose is computed when it is needed, so a figure that is not drawn
/// costs next to nothing.
class SkeletonAnimation : public Node {
 public:
  /// `sheet` is the folder of the pictures; "body.plist" means "body/".
  SkeletonAnimation(const std::string& file, const std::string& sheet);
  SkeletonAnimation(std::shared_ptr<const SkeletonData> data, std::string folder);

  /// Starts an animation on track 0, the only track. An unknown name holds the pose for half a second.
  void setAnimation(int track, const std::string& name, bool loop);
  const std::string& getAnimation() const { return name_; }
  bool isHaveAnimation(std::string_view name) const { return data_->animations.contains(name); }
  /// Stops the animation and keeps the pose.
  void clearTracks();
  void setPaused(bool paused) { paused_ = paused; }
  bool isPaused() const { return paused_; }
  /// 1 is the speed of the file.
  void setPlayRate(double rate) { rate_ = std::isfinite(rate) ? std::clamp(rate, 0.0, 100.0) : 1; }
  double getPlayRate() const { return rate_; }
  /// Seconds into the current cycle.
  double getTime() const { return time_; }
  /// Advances by `seconds`, whatever the play rate.
  void update(double seconds);

  /// Callback after each cycle.
  using Listener = std::function<void(SkeletonAnimation&, const std::string& animation)>;
  void onComplete(Listener listener) { complete_ = std::move(listener); }
  /// Called once for each non-looping play: when it ends, or just before another animation replaces it.
  void onEnd(Listener listener) { end_ = std::move(listener); }

  /// Replaces the pictures of a body part, 1 to 5, from a skin file. If the file is missing, a generated
  /// figure paints the part itself and any other returns false.
  bool changeAllAttachment(const std::string& file, int part);
  void resetAllAttachment(const std::string& file, int part);

  /// Reads the picture of every slot in the background, with the skins that it wears now, and keeps them.
  void prefetch();

  /// The bounds of the current pose in the parent's coordinates; never empty.
  Rect getBoundingBox() const;
  /// A new figure that keeps the current pose and skins, at scale 1.
  std::shared_ptr<SkeletonAnimation> snapshot() const;

  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  void entered() override;
  void animate(double seconds) override;

 private:
  struct Worn {  // the attachment shown in a slot
    const std::string* name = nullptr;
    TexturePtr picture, fine;  // `fine`: for figures shown large, or null
    Transform transform;       // from the picture's lower left to the bone
  };
  void pose() const;
  void dress(std::size_t slot) const;
  void dressPart(int part);
  /// The attachment of that name, from the skin of the slot's part or else the figure's own, and its folder.
  std::pair<const SkeletonData::Attachment*, std::string> findAttachment(std::size_t slot,
                                                                         const std::string& name) const;
  bool arePicturesRead(bool large) const;
  void tell(const Listener& listener);
  void endSinglePlay();

  std::shared_ptr<const SkeletonData> data_;
  std::string sheet_;
  std::array<std::pair<std::string, std::shared_ptr<const SkeletonSkin>>, 6> skins_;  // by part
  std::vector<TexturePtr> prefetched_;
  bool hasAppeared_ = false;
  // The pose, as a cache
  mutable std::vector<SkeletonData::Placed> placed_;  // by slot
  mutable std::vector<Worn> worn_;                    // by slot
  mutable std::vector<std::size_t> shown_;            // slots, from back to front
  mutable bool posed_ = false;
  std::string name_;
  const SkeletonData::Animation* animation_ = nullptr;  // null for names that the figure lacks
  double time_ = 0, rate_ = 1;
  enum { Nothing, Once, Forever } playing_ = Nothing;
  bool paused_ = false;
  unsigned turn_ = 0;  // counts commands, to detect one given from a callback
  Listener complete_, end_;
};

}  // namespace pv
