// A picture for each state, a title, and a click.
#pragma once

#include <array>

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

class Label;

/// Without pictures it is a mere touch area. A state without a picture of its own shows the normal one:
/// darker while it is held, grey while it is disabled. Tests find it by its title.
class Button : public Widget {
 public:
  enum State { Normal, Pressed, Disabled };

  /// Where a state has no picture the normal one shows, grey while disabled.
  explicit Button(Skin normal = {}, Skin pressed = {}, Skin disabled = {});
  void setSkin(State state, Skin skin);
  const Skin& skin(State state) const { return skins_[state]; }
  /// Until a size is set, the button is as large as its normal picture.
  void setContentSize(Size size) override;

  void setTitleText(const std::string& text);
  std::string getTitleText() const;
  /// The label in its middle; made on first use.
  const std::shared_ptr<Label>& getTitleRenderer();
  std::string caption() const override { return getTitleText(); }

  /// While the finger lies on it, pictures and title grow by this part; 0: they stay.
  void setZoomScale(double part) { zoomScale_ = part; }
  double getZoomScale() const { return zoomScale_; }
  void setEnabled(bool on) override;
  /// The look apart from the function: with 1 the button looks held, as the chosen one of several tabs does.
  void setBrightStyle(int style) { brightStyle_ = style; }
  int getBrightStyle() const { return brightStyle_; }

  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  void highlightChanged() override;
  void sizeChanged() override;
  void exited() override;
  void animate(double seconds) override;

 private:
  std::array<Skin, 3> skins_;
  std::shared_ptr<Label> title_;
  double zoomScale_ = 0.1;
  double held_ = 0;  // how far it has grown, 0 to 1
  int brightStyle_ = 0;
  bool ownSize_ = false;
};

}  // namespace pv
