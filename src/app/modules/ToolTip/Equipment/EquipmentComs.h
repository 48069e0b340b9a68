// What the tooltips of equipment and of fashion share.
#pragma once

#include "app/modules/ToolTip/ToolTipComs.h"

struct InfoPanel;

namespace EquipmentComs {

/// The colour of locked, empty and inactive rows.
inline constexpr pv::Color GREY{0xb1, 0xb7, 0xbe};

/// A row of a `VBoxLabel` in one colour.
UIPublic::KeyValueRow newRow(const std::string& key, const std::string& value, pv::Color color);

/// The item's cell, with one node at the top and one at the bottom of its right side.
pv::Node::Ptr newIconRow(const ItemData& item, const pv::Node::Ptr& top, const pv::Node::Ptr& bottom);
/// The seal that marks a piece as worn.
pv::Node::Ptr newWornMark();
/// What kind of equipment it is, and the seal if it is worn.
pv::Node::Ptr newKindLine(const ItemData& piece);
pv::Node::Ptr newInfoPanel(const InfoPanel& panel);

/// Adds a button that is a little lower than the usual one, so that seven fit beside a tooltip.
void addButton(ToolTipProvider& tip, int textId, std::function<void()> action = {});
/// Sends `PACK_ITEM_DRESS`.
void dress(const ItemData& item);

}  // namespace EquipmentComs
