// Messages that float up over the screen and fade, and what shows a new item.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Node.h"

namespace PVUI {

enum class TipType { Gain = 1, Warning };

struct TipParams {
  Text text = "";                     // markup; plain in `tipsFlutterFontShow2`
  std::optional<pv::Point> pos = {};  // on the screen; the middle, or a little below it for the second queue
  std::string icon = {};
  TextureType iconTType = TextureType::Frame;
  TipType tipType = TipType::Gain;  // of the first queue
};
/// Tips that come together are shown one after the other; each starts while the one before still floats.
void tipsFlutterFontShow(const TipParams& params);
/// The same in a queue of its own.
void tipsFlutterFontShow2(const TipParams& params);
/// Empties both queues. Tips that are on the screen float on.
void dropQueuedTips();

/// A picture that rises in `parent` and goes.
void showFlutterItem(const std::string& path, double posx, double posy, const pv::Node::Ptr& parent,
                     TextureType resType = TextureType::Local);
/// A card that slides in at the left edge and out again, sooner when it is touched.
void showLeftItemTips(const std::string& itemName, const std::string& iconPath);

}  // namespace PVUI
