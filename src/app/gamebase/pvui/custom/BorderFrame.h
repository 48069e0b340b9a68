// The frames, lines and corner pieces that decorate windows and panels.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "config/BorderFrames.h"
#include "engine/nodes/Sprite.h"

namespace PVUI {

// The room that layouts leave inside of a frame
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
  std::any ex;  // what the caller keeps with it
};

/// The frame itself when there is one, else a node that holds them, the later above the earlier. None, or an
/// unknown type, throws `Error`.
pv::Node::Ptr newBorderFrame(const std::vector<BorderFrame>& frames);
/// The list of this id in the table of frames.
pv::Node::Ptr newBorderFrame(int id);

/// Anchored at its corner: placed on that of a rectangle it fits into it. Unknown directions give the right
/// top.
std::shared_ptr<Frame> newCornerAdorn(int direction);

}  // namespace PVUI
