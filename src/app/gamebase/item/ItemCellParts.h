// What the kinds of item cells share: their square, their button and their pictures.
#pragma once

#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Sprite.h"

namespace ItemCellParts {

inline constexpr double side = 70;
inline constexpr double middle = side / 2;

/// A picture of the group `ResType::PUBLIC`.
std::string picture(std::string_view name);
/// The frame of a quality, 1 to 7.
std::string framePicture(int quality);
std::string selectionPicture();

/// A sprite in the middle of the cell, in its own size.
std::shared_ptr<PVUI::Sprite> newMark(const std::string& name, const std::string& src = {});
/// A sprite that fills the cell, whatever it shows.
std::shared_ptr<PVUI::Sprite> newSquare(const std::string& name, const std::string& src = {});
/// Shows a picture, shrunk if it is too large to lie within the frame.
void setIcon(PVUI::Sprite& icon, const std::string& src, double scale = 1);

/// Sizes the cell and adds the button that fills it. `params` gives its face and its callbacks.
std::shared_ptr<PVUI::ControlButton> addButton(pv::Node& cell, PVUI::ControlButtonParams params);

/// Hides those of the marks that exist.
void hide(const auto&... marks) { ((marks ? marks->setVisible(false) : void()), ...); }

}  // namespace ItemCellParts
