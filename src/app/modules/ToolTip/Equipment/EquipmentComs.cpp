/*
 * Builds the nodes that several equipment tooltips have in common and wraps the two actions that
 * they share, adding a button and asking to wear an item. The node builders set up their boxes
 * completely before they return, so a caller can read the size at once. `newIconRow` depends on
 * that when it measures the nodes it is given.
 */
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/queries/InfoPanel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/ToolTip/Equipment/EquipmentUtil.h"

namespace EquipmentComs {

UIPublic::KeyValueRow newRow(const std::string& key, const std::string& value, pv::Color color) {
  return {key, value, UIPublic::KeyValueStyle{pv::TextStyle{.size = PVUI::FONT_SIZE_SMALL, .color = color}}};
}

pv::Node::Ptr newIconRow(const ItemData& item, const pv::Node::Ptr& top, const pv::Node::Ptr& bottom) {
  constexpr double side = ITEM_CELL_DEFAULT_SIZE;
  // The text starts 15 to the right of the square cell. The row is as wide as its wider node
  // needs: nodes of 120 and 90 give `left` + 120.
  constexpr double left = side + 15;
  const double width = left + std::max(top->getContentSize().width, bottom->getContentSize().width);
  auto row = PVUI::newWidget({.width = width, .height = side});
  // Positions count from the lower left corner of the row. The top node hangs from `side - 3` and
  // the bottom node stands on 3, so both keep the same distance from the edge.
  const auto add = [&](const pv::Node::Ptr& node, pv::Point anchorPoint, double x, double y) {
    node->setAnchorPoint(anchorPoint);
    node->setPosition(x, y);
    row->addChild(node);
  };
  add(ToolTipComs::newStillCell(item), PVUI::POINT_CENTER, side / 2, side / 2);
  add(top, PVUI::POINT_LEFT_TOP, left, side - 3);
  add(bottom, PVUI::POINT_LEFT_BOTTOM, left, 3);
  return row;
}

pv::Node::Ptr newWornMark() {
  auto mark = PVUI::newImage({.style = {ResManager::getRes(ResType::EQUIPMENT, "equip_img")}});
  mark->setName("wornMark");
  return mark;
}

// The line grows to the right: the kind, then the seal, then the unmet requirement. The last two
// appear independently of each other, so a worn piece can show both.
pv::Node::Ptr newKindLine(const ItemData& piece) {
  const auto kind = PVUI::newHBox(PVUI::centeredRow(10));
  kind->addChild(PVUI::newLabel(
      {.text = GameDefConfig::getEquipDesc(piece.getType()), .style = tipStyle("text_normal1")}));
  if (EquipmentUtil::isEquipDressing(piece)) kind->addChild(newWornMark());
  if (!piece.isCanDress()) {
    pv::TextStyle unmet = tipStyle("text_normal1");
    unmet.color = UNMET_COLOR;
    kind->addChild(PVUI::newLabel({.text = piece.getUseLimit(), .style = unmet}));
  }
  // The layout can't wait for the next frame, because `newIconRow` reads the content size right
  // away to find its width.
  kind->forceDoLayout();
  return kind;
}

pv::Node::Ptr newInfoPanel(const InfoPanel& panel) {
  constexpr double width = 260;
  UIPublic::VBoxLabelParams keys{.margin = 6, .minWidth = 110};
  UIPublic::VBoxLabelParams values{.margin = 6};
  // Keys and values become two separate columns, each using only the key part of its rows, so that
  // each column has its own colour and minimum width. They stay level because every panel row adds
  // one entry to both.
  for (const auto& [key, value] : panel.rows) {
    keys.dataProvider.push_back(newRow(key, "", PVUI::getColorType("text_normal1")));
    values.dataProvider.push_back(newRow(value, "", PVUI::getColorType("text_green")));
  }

  auto noteStyle = richTipStyle("text_normal3");
  noteStyle.outline = 0;

  auto column =
      PVUI::newVBox({.margin = 8, .autoSize = true, .linearGravity = pv::Gravity::CenterHorizontal});
  column->addChild(
      PVUI::newLabel({.text = panel.title, .style = tipStyle("text_title1", PVUI::FONT_SIZE_BIG)}));
  column->addChild(UIPublic::newVBoxLabelContainer({.margin = 0, .dataProvider = {keys, values}}));
  column->addChild(PVUI::newRichText({.width = width, .text = panel.note, .style = noteStyle}));
  column->forceDoLayout();
  return column;
}

void addButton(ToolTipProvider& tip, int textId, std::function<void()> action) {
  tip.fun.button({.height = 55, .text = langReader::getString(textId), .onClick = std::move(action)});
}

void dress(const ItemData& item) {
  // Nothing about the item changes here. The listeners of the event do the work.
  EventDispatcher::dispatchEvent(EventType::PACK_ITEM_DRESS, {.itemData = item});
}

}  // namespace EquipmentComs
