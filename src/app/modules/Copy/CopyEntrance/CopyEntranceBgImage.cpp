/*
 * Cuts a rectangle out of a picture and shows it at a size that the caller picks. Each factory
 * hands Cropped a function that yields the part, and updateRes runs it whenever a source is set.
 * With create the part is worked out anew for each picture, while createSprClip fixes it once, so
 * a later picture is cut at the same place.
 */
#include "app/modules/Copy/CopyEntrance/CopyEntranceBgImage.h"

#include <algorithm>

#include "app/gamebase/pvui/Style.h"

using pv::Point;
using pv::Rect;
using pv::Size;

namespace CopyEntranceBgImage {

static Size sizeOf(const std::string& src) { return PVUI::skin2OrgSize({.src = src}); }

Cropped::Cropped(const std::string& src, Size size, Crop crop) : crop_(std::move(crop)) {
  setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  setContentSize(size);
  updateRes(src);
}

void Cropped::updateRes(const std::string& res) {
  if (res.empty()) return;
  setSource(res);
  setTextureRect(crop_(sizeOf(res)));
}

std::shared_ptr<Cropped> create(const std::string& src, Size size, Point anchorPoint) {
  return pv::make<Cropped>(src, size, [size, anchorPoint](Size picture) -> Rect {
    if (size.width <= 0 || size.height <= 0) return {};
    // The smaller ratio gives the largest part that still lies in the picture. For a size of 100
    // by 100, a picture of 400 by 300 gives min(4, 3) = 3, so a part of 300 by 300 that starts at
    // x = 50 with the anchor 0.5.
    const double ratio = std::min(picture.width / size.width, picture.height / size.height);
    const Size part{size.width * ratio, size.height * ratio};
    return {(picture.width - part.width) * anchorPoint.x, (picture.height - part.height) * anchorPoint.y,
            part.width, part.height};
  });
}

std::shared_ptr<Cropped> createSprClip(const std::string& src, const Clip& clip, Size shown) {
  const Size picture = sizeOf(src);
  const auto start = [&clip](double point, double length, double whole) {
    const double wanted = (clip.isNotRate ? point : point * whole) - (clip.isConvertMid ? length / 2 : 0);
    // In a picture 1000 wide, a clip of 200 that wants to start at 900 starts at 800. If the clip
    // is longer than the picture, the outer max starts it at 0.
    return std::max(0.0, std::min(wanted, whole - length));
  };
  const Rect part{start(clip.point.x, clip.size.width, picture.width),
                  start(clip.point.y, clip.size.height, picture.height), clip.size.width, clip.size.height};
  return pv::make<Cropped>(src, shown, [part](Size) { return part; });
}

ClipWithOffset createSprClipEx(const std::string& src, Size size, Point point, bool isConvertMid) {
  // Parts count from the top, so y is turned over here and turned back for the offset, which uses
  // the part as it was after clamping.
  const Point fromTop{point.x, sizeOf(src).height - point.y};
  const auto sprite = createSprClip(
      src, {.size = size, .point = fromTop, .isNotRate = true, .isConvertMid = isConvertMid}, size);
  const Rect part = sprite->textureRect();
  return {sprite, {fromTop.x - part.x, size.height - (fromTop.y - part.y)}};
}

}  // namespace CopyEntranceBgImage
