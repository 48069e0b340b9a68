// The small parts that the chat windows share.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"

namespace ChatWidgets {

/// The path of a picture of the chat's group.
std::string chatPicture(const char* name);
/// Such a picture, nine-sliced to fill the area.
pv::Node::Ptr newPlate(const char* name, const pv::Rect& area, double border = 12);
/// A button that is named after its picture.
std::shared_ptr<PVUI::Button> newIconButton(const char* name, PVUI::Callback<> onClick);
// These send to the current channel.
std::shared_ptr<PVUI::Button> newDiceButton();
std::shared_ptr<PVUI::Button> newPositionButton();
/// The mark of a channel with news.
pv::Node::Ptr newNewsDot(pv::Point position);
/// Scales a node down if it is wider than that.
void fitWidth(pv::Node& node, double width);

}  // namespace ChatWidgets
