/*
 * Fills the tooltip of a wedding ring. Its level and stars are read from the item and serve as
 * keys to the marriage queries, which give the power and the bonuses that come on top of the base
 * values in the item's row. The head shows name, icon and total power, the content the attributes
 * and the description. The buttons come last and depend on the pack that the item's cell is in.
 */
#include "app/modules/ToolTip/Social/ToolTipWeddingEquip.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/Equipment/AttrSum.h"
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"
#include "app/modules/ToolTip/Equipment/EquipmentUtil.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "config/Attrs.h"

using namespace pv;

namespace {

constexpr std::string_view RING_ATTRIBUTES[] = {"maxLife", "physicalAttack", "magicAttack", "physicalDefense",
                                                "magicDefense"};

Node::Ptr newIconRow(const ItemData& ring) {
  const auto stage = PVUI::newLabel({.text = langReader::getString(109536, ring.getItemLevel()),  // stage: %s
                                     .style = tipStyle("text_normal1")});
  return EquipmentComs::newIconRow(ring, EquipmentComs::newKindLine(ring), stage);
}

// The bonus starts at 150 or 8 past the base text, whichever is further right: a text 120 wide
// puts it at 150, one 160 wide at 168. A bonus of zero or less adds no label.
Node::Ptr newAttributeRow(AttrValue base, int bonus) {
  constexpr double bonusLeft = 150;
  const auto line = PVUI::newLabel(
      {.text = formatText("     %s  %d", propCfgsReader::getPropConfig(base.type)->name, base.value),
       .style = tipStyle("text_normal1")});
  const auto row = PVUI::newNode();
  Size size = line->getContentSize();
  row->addChild(line);
  if (bonus > 0) {
    const auto extra = PVUI::newLabel({.x = std::max(bonusLeft, size.width + 8),
                                       .text = langReader::getString(103163, bonus),  // stars add %s
                                       .style = tipStyle("text_normal6")});
    row->addChild(extra);
    size.width = extra->getPositionX() + extra->getContentSize().width;
  }
  // The size must reach the right end of the last label, so that the layout counts the bonus as
  // part of the row.
  row->setContentSize(size);
  return row;
}

void addSection(ToolTipProvider& tip, int textId) {
  tip.content.divider({.top = 4, .bottom = 4});
  tip.content.label({.text = langReader::getString(textId), .style = tipStyle("text_title1")});
}

// Compares colours with the first worn ring of the same category and type. A ring of equal colour
// doesn't win and is offered for recycling, while with none worn any ring wins.
bool beatsWornRing(const ItemData& ring) {
  const auto worn = Cache::packCache().rolePackCache.getItemsByCT(ring.getCategory(), ring.getType());
  return worn.empty() || worn.front().getColor() < ring.getColor();
}

// An item shown outside a cell gets no buttons at all. A cell in some other pack skips both
// branches and gets just the extra buttons.
void addButtons(const ItemSource& source, ToolTipProvider& tip) {
  if (!source.isCell) return;
  const ItemData& ring = source.item;
  using EquipmentComs::addButton;
  if (source.isIn(ItemCellType::PLAYER_ROLE_PACK)) {
    addButton(tip, 103158, [] {
      openModule(ModuleType::EQUIPMENT, {.values = ModulePage{.key = "equipmentRing"}});
    });  // raise stars
  } else if (source.isIn(ItemCellType::PLAYER_BACK_PACK)) {
    if (beatsWornRing(ring))
      addButton(tip, 103054, [ring] { EquipmentComs::dress(ring); });  // wear
    else
      addButton(tip, 103152, [ring] {  // recycle
        EventDispatcher::dispatchEvent(EventType::PACK_ITEM_RECYCLE, {ring.getUid()});
      });
  }
  ToolTipComs::getExBtnParams(source, tip);
}

}  // namespace

void ToolTipWeddingEquip::fill(const ItemSource& source, ToolTipProvider& tip) {
  const auto& marry = featureQueries<MarryQueries>();
  const ItemData& ring = source.item;
  const ItemRow& info = source.info();
  // A level below 1 is raised to 1 before it is used in the heading and as a key, while the stars
  // are used as read.
  const int level = std::max(EquipmentUtil::getLevelOf(ring, "me_level"), 1);
  const int star = EquipmentUtil::getLevelOf(ring, "me_star");

  tip.head.label(
      {.text = formatText("%s  (%s)", info.name, langReader::getString(103159, level, star)),  // level, stars
       .style = {.color = ring.getNameColor()}});
  tip.head.add([ring] { return newIconRow(ring); });
  // The power is a sum: 500 for the row's attributes and 120 for level and stars would show 620.
  tip.head.power(propCfgsReader::getPower(info.attrs) + marry.getMarryRingFightByLevelStar(level, star),
                 {.align = HAlign::Center, .top = 20});

  addSection(tip, 114066);  // the ring's attributes
  const AttrSum bonuses(marry.getMarryRingAttrByLevelStar(level, star));
  // The base attributes decide which rows appear, and the bonus is looked up by type. It is read
  // while the entry is being added, so the function holds a plain number and doesn't need the
  // local sums later.
  for (const AttrValue base : AttrSum(info.attrs).list(RING_ATTRIBUTES))
    tip.content.add([base, bonus = bonuses[base.type]] { return newAttributeRow(base, bonus); });
  addSection(tip, 103151);  // description
  tip.content.richText({.text = info.desc, .style = richTipStyle("text_normal1")}, {.left = 25});

  addButtons(source, tip);
}
