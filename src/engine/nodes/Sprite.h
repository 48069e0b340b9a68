// A node that shows a picture.
#pragma once

#include <optional>

#include "engine/draw/Shape.h"
#include "engine/scene/Node.h"

namespace pv {

/// Shows a picture, a frame of a sprite sheet, or a part of either. The default size is the picture's and the
/// default anchor its centre. With insets it stretches as a nine-slice.
template <class Base>
class Pictured : public Base {
 public:
  Pictured() : Pictured(std::string()) {}
  explicit Pictured(const std::string& path);

  virtual void setSource(const std::string& path);
  /// Shows that frame of a loaded sheet, falling back to the file of that name.
  void setSpriteFrame(const std::string& name);
  void setTexture(TexturePtr texture);
  const TexturePtr& texture() const { return texture_; }
  /// The part that is shown, from the picture's top left; an empty one shows the whole.
  void setTextureRect(const Rect& part);
  Rect textureRect() const;

  void setFlippedX(bool on) { flipX_ = on; }
  void setFlippedY(bool on) { flipY_ = on; }
  bool isFlippedX() const { return flipX_; }
  bool isFlippedY() const { return flipY_; }

  void setInsets(const Insets& insets) { insets_ = insets; }
  /// The stretchable middle, from the top left of what is shown.
  void setCapInsets(const Rect& inner);
  const Insets& insets() const { return insets_; }

  /// Sets a fixed size that no longer follows the picture.
  void setContentSize(Size size) override;
  /// Makes the size follow the picture again.
  void useTextureSize();

  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  /// Takes the size from the picture, unless it is fixed. Called for each picture, also one that arrives
  /// late.
  virtual void fit();

 private:
  TexturePtr texture_;
  Size known_;  // of the texture when this node took its size from it
  std::optional<Rect> part_;
  Insets insets_;
  bool flipX_ = false, flipY_ = false, ownSize_ = false;
};
extern template class Pictured<Node>;

class Sprite : public Pictured<Node> {
 public:
  using Pictured::Pictured;
};

}  // namespace pv
