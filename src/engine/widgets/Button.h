// A picture for each state, a title, and a click.
#pragma once

#include <array>

#include "engine/widgets/Widget.h"

namespace pv {

class Label;
class Sprite;

/// Without pictures it is a mere touch area. The title's text is what tests find the button by.
class Button : public Widget {
 public:
  enum State { Normal, Pressed, Disabled };

  /// Each picture may be "": then the normal one shows, grey while disabled.
  explicit Button(std::string normal = "", std::string pressed = "", std::string disabled = "");
  void build() override;

  void loadTextures(const std::string& normal, const std::string& pressed, const std::string& disabled);
  void loadTexture(State state, const std::string& path);
  /// The part that stretches, from the picture's top left; an empty one stretches the whole picture.
  void setCapInsets(const Rect& inner);
  void setCapInsets(State state, const Rect& inner);
  /// Until a size is set, the button is as large as its normal picture.
  void setContentSize(Size size) override;
  Size getNormalTextureSize() const;

  void setTitleText(const std::string& text);
  std::string getTitleText() const;
  void setTitleFontSize(double size);
  void setTitleFontName(const std::string& font);
  void setTitleColor(Color color);
  /// Made on first use.
  std::shared_ptr<Label> getTitleRenderer();

  /// While it is held, pictures and title are drawn at 1 + factor; 0 switches this off.
  void setZoomScale(double factor) { zoom_ = factor; }
  double getZoomScale() const { return zoom_; }
  void setEnabled(bool on) override;
  /// The look apart from the function: 0 normal, 1 as if held, as tabs show the chosen one.
  void setBrightStyle(int style);
  int getBrightStyle() const { return brightStyle_; }

  std::string caption() const override { return getTitleText(); }

 protected:
  void highlightChanged() override;
  void sizeChanged() override;

 private:
  void arrange();

  struct Face {
    std::string path;
    Rect inner;
    std::shared_ptr<Sprite> picture;
  };
  std::array<Face, 3> faces_;
  std::shared_ptr<Label> title_;
  double zoom_ = 0.1;
  int brightStyle_ = 0;
  bool ownSize_ = false;
};

}  // namespace pv
