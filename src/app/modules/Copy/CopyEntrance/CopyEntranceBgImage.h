// Sprites that show a part of a picture. Their anchor is the lower left corner.
#pragma once

#include <functional>

#include "engine/nodes/Sprite.h"

namespace CopyEntranceBgImage {

class Cropped : public pv::Sprite {
 public:
  /// The part to show of a picture of that size, from its top left.
  using Crop = std::function<pv::Rect(pv::Size picture)>;

  Cropped(const std::string& src, pv::Size size, Crop crop);
  /// Ignores an empty path.
  void updateRes(const std::string& res);

 private:
  Crop crop_;
};

/// Covers `size` without distortion. `anchorPoint` is the share of the excess that is cut off at the left and
/// at the top.
std::shared_ptr<Cropped> create(const std::string& src, pv::Size size, pv::Point anchorPoint = {0.5, 0.5});

struct Clip {
  pv::Size size = {};
  pv::Point point = {};       // its top left corner, in fractions of the picture
  bool isNotRate = false;     // `point` is in pixels
  bool isConvertMid = false;  // `point` is its centre
};
/// Stretches the clip, which is moved into the picture if need be, to `shown`.
std::shared_ptr<Cropped> createSprClip(const std::string& src, const Clip& clip, pv::Size shown);

struct ClipWithOffset {
  std::shared_ptr<Cropped> sprite;
  pv::Point offset;  // where `point` lies in it, from its lower left corner
};
/// An unscaled clip. `point` is in pixels from the picture's lower left corner.
ClipWithOffset createSprClipEx(const std::string& src, pv::Size size, pv::Point point, bool isConvertMid);

}  // namespace CopyEntranceBgImage
