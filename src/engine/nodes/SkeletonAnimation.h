// A figure that moves.
#pragma once

#include <array>
#include <optional>

#include "engine/draw/TextureManager.h"
#include "engine/nodes/SkeletonData.h"
#include "engine/scene/Node.h"

namespace pv {

/// Its origin is where the feet stand. It moves on stage only. Without its file a painted figure shows, which
/// knows all usual movements.
class SkeletonAnimation : public Node {
 public:
  /// The pictures lie in the folder `sheet`; a name like "body.plist" stands for "body/".
  SkeletonAnimation(const std::string& file, const std::string& sheet);

  /// Starts it on track 0, the only one. A name that the figure lacks keeps the pose, but takes half a
  /// second.
  void setAnimation(int track, const std::string& name, bool loop);
  const std::string& getAnimation() const { return name_; }
  bool isHaveAnimation(std::string_view name) const { return data_->animations.contains(name); }
  /// Ends what plays; the pose stays.
  void clearTracks();
  void setPaused(bool paused) { paused_ = paused; }
  bool isPaused() const { return paused_; }
  /// Goes on by `seconds`; 0 only takes the pose.
  void update(double seconds);

  /// After each cycle.
  using Listener = std::function<void(SkeletonAnimation&, const std::string& animation)>;
  void onComplete(Listener listener) { complete_ = std::move(listener); }
  /// Once for each single play: when it is over, or replaced before. In the second case it comes before the
  /// next begins.
  void onEnd(Listener listener) { end_ = std::move(listener); }

  /// Other pictures for a body part, 1 to 5, from a skin file. Without one a painted figure changes by
  /// itself, any other answers false.
  bool changeAllAttachment(const std::string& file, int part);
  void resetAllAttachment(const std::string& file, int part);

  /// Around the pose, in the parent's coordinates; never empty.
  Rect getBoundingBox() const;

  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  void entered() override;
  void animate(double seconds) override;

 private:
  struct Worn {  // what hangs in a slot
    const std::string* name = nullptr;
    TexturePtr picture, fine;  // `fine`: for figures shown large, or null
    Transform transform;       // from the picture's lower left to the bone
  };
  void pose();
  void dress(std::size_t slot);
  void dressPart(int part);
  void tell(const Listener& listener);
  void endSinglePlay();

  std::shared_ptr<const SkeletonData> data_;
  std::string sheet_;
  std::array<std::pair<std::string, std::shared_ptr<const SkeletonSkin>>, 6> skins_;  // by part
  std::vector<SkeletonData::Placed> placed_;                                          // by slot
  std::vector<Worn> worn_;                                                            // by slot
  std::vector<std::size_t> shown_;  // slots, from back to front
  std::string name_;
  const SkeletonData::Animation* animation_ = nullptr;  // null for names that the figure lacks
  double time_ = 0;
  enum { Nothing, Once, Forever } playing_ = Nothing;
  bool paused_ = false;
  unsigned turn_ = 0;  // grows with each order, so that a listener's order is noticed
  Listener complete_, end_;
};

}  // namespace pv
