#pragma once

#include "engine/nodes/Sprite.h"

namespace UIPublic {

/// The picture of a title, above a head or on a screen. It has the picture's size and is anchored at its
/// bottom centre.
class TitleView : public pv::Node {
 public:
  TitleView();

  /// An unknown id, such as 0, shows nothing. A title without a picture keeps the picture of the one before,
  /// if both have the same `showArea`.
  void setTitle(int title);
  int getTitle() const { return title_; }

 private:
  int title_ = 0, showArea_ = -1;
  std::shared_ptr<pv::Sprite> image_;
};

}  // namespace UIPublic
