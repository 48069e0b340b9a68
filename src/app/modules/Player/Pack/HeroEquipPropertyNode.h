// Builds the role equipment panel, and reaches the one that is shown. Without one the refreshes do nothing.
#pragma once

#include "engine/scene/Node.h"

class RoleEquipPropertyView;

namespace PVUI {

/// The window around the panel. The bag lists the knights of the line-up, the other the whole team.
enum class RolePanelKind { bag = 1, knights };

/// A new panel in the middle of the screen, with the player selected. The host wires "bag_btn_close", sets
/// "title", and may use the panel's lower 584 pixels.
pv::Node::Ptr equipPropertyNode(RolePanelKind value);
/// Null while no panel is shown.
RoleEquipPropertyView* getRoleProperty();

/// Repaints the worn pieces.
void updataHeroEquip();
/// Rebuilds the selector.
void updataHeroList();
/// Shows the balances and the fight values.
void updataRoleInfo();
/// Shows the attributes of the selected character.
void updataProperty();
/// Hides the pop-out of attributes and the selection marks.
void setPropertPanelShow();
/// Hides the tip of the knight window.
void setEquipLyaerShow();

}  // namespace PVUI
