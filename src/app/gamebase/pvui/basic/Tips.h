// Toasts that float up and fade, and notices of new items.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Node.h"

namespace PVUI {

enum class TipType { Gain = 1, Warning };

struct TipParams {
  Text text = "";                     // markup; plain in `tipsFlutterFontShow2`
  std::optional<pv::Point> pos = {};  // default: screen centre (second queue: a bit lower)
  std::string icon = {};
  TextureType iconTType = TextureType::Frame;
  TipType tipType = TipType::Gain;  // only for `tipsFlutterFontShow`
};
/// Queues a tip. Each starts while the previous one is still floating, and none while a scene loads. Features
/// call `MsgManager`.
void tipsFlutterFontShow(const TipParams& params);
/// The same in a second, independent queue.
void tipsFlutterFontShow2(const TipParams& params);
/// Empties both queues. Tips that are on the screen float on.
void dropQueuedTips();

/// Shows a picture that rises in `parent` and then disappears.
void showFlutterItem(const std::string& path, double posx, double posy, const pv::Node::Ptr& parent,
                     TextureType resType = TextureType::Local);
/// A card that slides in at the left edge and out again, sooner when it is touched.
void showLeftItemTips(const std::string& itemName, const std::string& iconPath);

}  // namespace PVUI
