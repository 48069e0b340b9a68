// A picture that can be touched and lined up in boxes.
#pragma once

#include "engine/nodes/Sprite.h"
#include "engine/widgets/Widget.h"

namespace pv {

extern template class Pictured<Widget>;

/// A sprite that is a widget. Receives touches only after `setTouchEnabled`.
class ImageView : public Pictured<Widget> {
 public:
  using Pictured::Pictured;
};

}  // namespace pv
