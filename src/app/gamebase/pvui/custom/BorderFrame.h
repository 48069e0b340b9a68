// The frames, lines and corner pieces that decorate windows and panels.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "config/BorderFrames.h"
#include "engine/nodes/Sprite.h"

namespace PVUI {

// The padding that layouts leave inside a frame
inline constexpr double BF_FIRST_GAP = 7, BF_SECOND_GAP = 5, BF_FIRST_GAP_TOP_TITLE = 60,
                        BF_FIRST_GAP_TOP_TABBAR = 66;

enum CornerAdorn {
  CORNER_ADORN_LEFT_TOP = 1,
  CORNER_ADORN_LEFT_BOTTOM,
  CORNER_ADORN_RIGHT_TOP,
  CORNER_ADORN_RIGHT_BOTTOM
};

/// One piece of decoration.
class Frame : public pv::Sprite {
 public:
  using pv::Sprite::Sprite;
  std::any ex;  // user data
};

/// Returns the frame itself if there is only one, else a node that stacks them in order. Throws `Error` for
/// an empty list or an unknown type.
pv::Node::Ptr newBorderFrame(const std::vector<BorderFrame>& frames);
/// The frames listed under this id in the frame table.
pv::Node::Ptr newBorderFrame(int id);

/// A corner ornament, anchored so that it fits when placed at that corner of a rectangle. The default for an
/// unknown direction is the top right.
std::shared_ptr<Frame> newCornerAdorn(int direction);

}  // namespace PVUI
