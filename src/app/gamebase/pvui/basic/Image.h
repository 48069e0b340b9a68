// Pictures that can be tapped.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/ScrollView.h"

namespace PVUI {

class Image;

struct ImageParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // if only one is set, the aspect ratio is kept
  pv::Point anchorPoint = POINT_CENTER;
  SkinStyle style = {};
  // Every tap is a click; two within 260 ms are a double click as well.
  Callback<Image&> onClick = {}, onDoubleClick = {};
  Callback<Image&, pv::TouchPhase> onTouch = {};
};

/// Keeps its size when the picture changes. Receives touches only if it has a callback.
class Image : public pv::ImageView {
 public:
  explicit Image(const ImageParams& params);
  void build() override;

  /// Shows a file or a frame of a loaded sheet. `resType` defaults to the previous one.
  void loadTexture(const std::string& filename, std::optional<TextureType> resType = {});
  void setSource(const std::string& filename) override { loadTexture(filename); }
  void setSource(const std::string& filename, TextureType resType) { loadTexture(filename, resType); }
  /// An unset side follows the current aspect ratio.
  void setSize(std::optional<double> width, std::optional<double> height = {});
  void setContentSize(pv::Size size) override { setSize(size.width, size.height); }
  /// Enables touches and replaces all touch callbacks with `function`.
  void setTouchClick(std::function<void()> function);

 private:
  void fit() override;

  ImageParams params_;
  bool shapeless_ = true;
  double lastTap_ = 0;
};
std::shared_ptr<Image> newImage(const ImageParams& params = {});

struct ScrollImageParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // of the viewport
  pv::Point anchorPoint = POINT_CENTER;
  SkinStyle style = {};
  std::optional<pv::Color> bgColor = COLOR_BLACK;
  pv::ScrollView::Direction direction = pv::ScrollView::Horizontal;
  Callback<Image&> onClick = {};
  Callback<Image&, pv::TouchPhase> onTouch = {};
};
/// A picture in a scroll view.
std::shared_ptr<pv::ScrollView> newScrollImage(const ScrollImageParams& params);

}  // namespace PVUI
