/*
 * Fills the tooltip of a piece from top to bottom: name, stars and icon in the head, then the
 * attributes and runes, then the buttons. The levels come from the extras through `EquipmentUtil`,
 * and what they are worth comes from `EquipmentQueries`. Attributes and runes are first collected
 * as rows of a `Block`, which is then added to the tip as a whole. Which buttons appear depends on
 * the kind of cell and on whether the piece is worn.
 */
#include "app/modules/ToolTip/Equipment/ToolTipEquipment.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/custom/StarComponents.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamebase/queries/EquipmentQueries.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/Equipment/AttrSum.h"
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"
#include "app/modules/ToolTip/Equipment/EquipmentUtil.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using namespace EquipmentComs;
using namespace EquipmentUtil;
using langReader::getString;

namespace {

/// The tabs of the equipment screen, in their order.
constexpr struct {
  int textId;
  std::string_view feature;  // empty: open from the start
} functions[] = {
    {103035, ""},           // strengthen
    {103048, "eleEqp"},     // promote
    {103050, "trainEqp"},   // cultivate
    {103049, "refineEqp"},  // refine
    {103251, "enchant"},    // enchant
    {103003, "diamndEqp"},  // inlay
    {201851, "equipRune"},  // runes
};

pv::Node::Ptr createStar(const ItemData& piece) {
  const int most = featureQueries<EquipmentQueries>().getHightestStarByPCL(piece);
  const int lit = getLitStars(piece);
  // Null if the piece can't have stars or if the extras claim more than its limit, such as 4 lit
  // stars where 3 are the most.
  if (most <= 0 || lit > most) return nullptr;

  const auto stars = StarComponents::creteTipsStar({.totalNum = most, .brightNum = lit, .xGap = 0});
  const auto [width, height] = stars->getContentSize();
  // The row is 6 lower than the stars, and they are moved down by 3, so they stick out by 3 at the
  // top and at the bottom. Stars 30 high take up only 24.
  auto row = PVUI::newWidget({.width = width, .height = height - 6});
  stars->setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  stars->setPosition(0, -3);
  row->addChild(stars);
  return row;
}

pv::Node::Ptr createIcon(const ItemData& piece) {
  return newIconRow(piece, newKindLine(piece), UIPublic::newPowerInfoMini({}, getFightingVal(piece)));
}

pv::Color getPropertyColorRune(int level) {
  // The colour changes every two levels: up to 2 green, 3 and 4 blue, 5 and 6 purple, 7 and 8
  // gold, from 9 on orange.
  return PVUI::getColorType(level > 8   ? "qua_orange"
                            : level > 6 ? "qua_gold"
                            : level > 4 ? "qua_purple"
                            : level > 2 ? "qua_blue"
                                        : "qua_green");
}

/// A titled table of two columns below a divider.
class Block {
 public:
  Block(double leftKeyWidth, double rightKeyWidth)
      : left_{.margin = 4, .minWidth = 130, .labelParams = {.margin = 6, .keyMinWidth = leftKeyWidth}},
        right_{.margin = 4, .minWidth = 95, .labelParams = {.margin = 6, .keyMinWidth = rightKeyWidth}} {}

  /// The blank keeps an empty row as high as the one beside it.
  void addRow(UIPublic::KeyValueRow left, UIPublic::KeyValueRow right = newRow(" ", "", GREY)) {
    // Each call adds one entry to both columns. This keeps the two halves of a row beside each
    // other, so neither side may be filled alone.
    left_.dataProvider.push_back(std::move(left));
    right_.dataProvider.push_back(std::move(right));
  }
  void addTo(ToolTipProvider& tip, int titleId) const {
    tip.content.divider({.top = 4, .bottom = 4});
    ToolTipComs::addHeading(tip, getString(titleId));
    tip.content.vBoxLabelContainer({.margin = 15, .dataProvider = {left_, right_}}, {.left = 10});
  }

 private:
  UIPublic::VBoxLabelParams left_, right_;
};

// The left column shows the base value and the star bonus as one number, the right one the
// strengthening alone. With a base of 100, 20 from stars and 15 from strengthening, the row reads
// 120 and +15.
void addAttributes(const ItemData& piece, ToolTipProvider& tip) {
  const auto& equipment = featureQueries<EquipmentQueries>();
  const int level = getStrengthen(piece);
  const int stars = getLitStars(piece);
  const AttrSum base(piece.getItemInfo().attrs);
  const AttrSum strengthened(level > 0 ? equipment.getEquipStrenAttrAdd(piece, level)
                                       : std::vector<AttrValue>{});
  AttrSum shown = base;
  if (stars > 0) shown.add(equipment.getUpgradeStarInfo(piece, stars));
  // Times 0 creates the missing types without changing a value. An attribute that only
  // strengthening grants would otherwise not come up in the loop below. It now gets a row with 0
  // on the left and its bonus on the right.
  shown.add(strengthened.list(), 0);  // only for their rows

  Block block(0, 0);
  for (const auto& [type, value] : shown.list()) {
    const int bonus = strengthened[type];
    const auto own = newRow(GameDefConfig::getAttribute(type), GameDefConfig::getAttrText({type, value}),
                            PVUI::getColorType("text_normal1"));
    // The right half is filled only where strengthening adds something. A type with neither such a
    // bonus nor a base value gets no row, even if the stars raise it.
    if (bonus != 0)
      block.addRow(own,
                   newRow(getString(103000),  // strengthened
                          "+" + GameDefConfig::getAttrText({type, bonus}), PVUI::getColorType("qua_green")));
    else if (base[type] != 0)
      block.addRow(own);
  }
  block.addTo(tip, 114066);  // base attributes
}

void addRunes(const ItemData& piece, ToolTipProvider& tip) {
  const auto& equipment = featureQueries<EquipmentQueries>();
  Block block(10, 40);
  // Every hole gives exactly one row, whether locked, empty or filled, so the block has the same
  // height for all pieces.
  for (int hole = 1; hole <= EquipmentQueries::HOLES; ++hole) {
    const auto [lowestColor, attrType] = equipment.getRuneInfo(piece.getType(), hole);
    const ItemRow* const rune = getRune(piece, hole);
    // The colour of the piece decides whether a hole is open. This is tested before the rune, so a
    // locked hole is shown as locked whatever the extras say.
    if (piece.getColor() < lowestColor) {
      block.addRow(newRow(getString(201869), "", GREY));  // not opened
    } else if (!rune) {
      block.addRow(newRow(getString(201870), "", GREY));  // not inlaid
    } else {
      const pv::Color color = getPropertyColorRune(rune->level);
      // The attribute belongs to the hole. Of the rune itself, only the level counts for the
      // bonus.
      const AttrValue bonus{attrType, equipment.getRuneAttrInfo(piece.getType(), hole, rune->level)};
      block.addRow(newRow(rune->name, "", color), newRow(GameDefConfig::getAttribute(attrType),
                                                         "+" + GameDefConfig::getAttrText(bonus), color));
    }
  }
  block.addTo(tip, 201868);  // runes
}

void addFunctionButtons(const ItemData& piece, ToolTipProvider& tip) {
  int index = 0;
  for (const auto& [textId, feature] : functions) {
    // The index goes up before the skip below, because it names a fixed page of the equipment
    // screen. If promotion is not reached yet, the button for cultivation still opens page 3 and
    // not 2. The order of `functions` therefore has to match the pages.
    const ModulePage page{.selectedIndex = ++index, .data = piece};
    if (!feature.empty() && !ToolTipComs::hasReached(feature)) continue;
    // The page with its copy of the piece is stored in the button, since the loop variable is gone
    // by the time of the click.
    addButton(tip, textId, [page] {
      openModule(ModuleType::EQUIPMENT, {.isResident = true, .closeOthers = false, .values = page});
    });
  }
}

}  // namespace

void ToolTipEquipment::fill(const ItemSource& source, ToolTipProvider& tip) {
  // The functions added below copy the piece instead of keeping this reference, so they don't
  // depend on how long `source` lives.
  const ItemData& piece = source.item;
  tip.head.label({.text = getEquipNameWithStrength(piece),
                  .style = {.size = PVUI::FONT_SIZE_BIG, .color = piece.getNameColor()}});
  tip.head.add([piece] { return createStar(piece); }, CENTERED).key = "stars";
  tip.head.add([piece] { return createIcon(piece); }, {.top = 4});

  addAttributes(piece, tip);
  addRunes(piece, tip);

  // A bare item, such as one linked in the chat or the worn side of a comparison, ends here
  // without buttons.
  if (!source.isCell) return;
  // The two kinds of button exclude each other: a worn piece never gets the one to wear it, and
  // one that is not worn gets no function buttons, whatever cell it is in.
  const bool isWorn = isEquipDressing(piece);
  if (isWorn && source.isIn(ItemCellType::PLAYER_ROLE_PACK)) addFunctionButtons(piece, tip);
  if (!isWorn && source.isIn(ItemCellType::PLAYER_BACK_PACK))
    addButton(tip, 103054, [piece] { dress(piece); });  // wear
  ToolTipComs::getExBtnParams(source, tip);
}
