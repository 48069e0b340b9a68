// Pictures that take taps.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/ScrollView.h"

namespace PVUI {

class Image;

struct ImageParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // one of them: the other follows the picture's shape
  pv::Point anchorPoint = POINT_CENTER;
  SkinStyle style = {};
  // Every tap is a click; two within 260 ms are a double click as well.
  Callback<Image&> onClick = {}, onDoubleClick = {};
  Callback<Image&, pv::TouchPhase> onTouch = {};
};

/// Keeps its size when it shows another picture. Without a callback it takes no touches.
class Image : public pv::ImageView {
 public:
  explicit Image(const ImageParams& params);
  void build() override;

  /// A file or a frame of a loaded sheet; without `resType` of the same kind as before.
  void loadTexture(const std::string& filename, std::optional<TextureType> resType = {});
  void setSource(const std::string& filename) override { loadTexture(filename); }
  void setSource(const std::string& filename, TextureType resType) { loadTexture(filename, resType); }
  /// What is not given follows the shape that the image has now.
  void setSize(std::optional<double> width, std::optional<double> height = {});
  void setContentSize(pv::Size size) override { setSize(size.width, size.height); }
  /// Takes touches from now on, and tells nobody else of them.
  void setTouchClick(std::function<void()> function);

 private:
  void fit();

  ImageParams params_;
  double lastTap_ = 0;
};
std::shared_ptr<Image> newImage(const ImageParams& params = {});

struct ScrollImageParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // of the part that is seen
  pv::Point anchorPoint = POINT_CENTER;
  SkinStyle style = {};
  std::optional<pv::Color> bgColor = COLOR_BLACK;
  pv::ScrollView::Direction direction = pv::ScrollView::Horizontal;
  Callback<Image&> onClick = {};
  Callback<Image&, pv::TouchPhase> onTouch = {};
};
/// A picture that is moved behind a window.
std::shared_ptr<pv::ScrollView> newScrollImage(const ScrollImageParams& params);

}  // namespace PVUI
