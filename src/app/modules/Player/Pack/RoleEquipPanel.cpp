/*
 * Shows the player's worn gear on a fixed stage: a background, a title button, the figure, two
 * columns of item cells, a wardrobe entry and the power line. build() creates these nodes in one
 * pass and then subscribes to events, whose handlers rewrite the cells, the title and the name in
 * place. The map of cells ties the parts together: addCells() keys it by the numeric piece type,
 * and update() finds the cell for a worn item under the same number. The cells and the title
 * button must therefore exist before a handler runs.
 */
#include "app/modules/Player/Pack/RoleEquipPanel.h"

#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamebase/pvui/public/TitleView.h"
#include "app/gamebase/pvui/public/VipNode.h"
#include "app/gamebase/queries/EquipScreenQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PanelEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Features.h"
#include "config/Titles.h"
#include "schema/remote/gamedef.h"

using namespace EventType;
using Cache::playerCache;
using Proto::Public::EEquip;
using enum EEquip;

namespace {

// The right column mirrors the left one: 403 - 47 = 356, so both lie 47 from their edge.
constexpr double WIDTH = 403, HEIGHT = 566, MIDDLE = WIDTH / 2;
constexpr double LEFT_COLUMN = 47, RIGHT_COLUMN = WIDTH - LEFT_COLUMN;
// update() compares an item's type with the cells only when the item is of this category.
constexpr int EQUIPMENT_CATEGORY = 0;

/// Rows count from 0 at the top.
double rowY(int row) { return 513 - row * (ITEM_CELL_DEFAULT_SIZE + 22); }

void openTitles() { openModule(ModuleType::TITLE, {.closeOthers = false}); }

void onWardrobeTap() {
  const int level = GuideConfig::getLevel("fashionIllusion");
  if (playerCache().getLevel() < level)
    MsgManager::showRollTipsMsg(langReader::getString(103548, level));  // opens at level %s
}

// An empty cell answers with a hint. The result is false with or without an item, so it doesn't
// tell the caller whether the hint was shown.
bool onRingTap(ItemCell& cell) {
  if (!cell.getItemData()) MsgManager::showRollTipsMsg(langReader::getString(2080180));  // for the married
  return false;
}

// The title code is text. If it doesn't parse as a number, 0 is looked up instead, and an id
// without a row in the title table gives the plain tip picture.
pv::Node::Ptr newTitleFace() {
  const auto code = StringUtil::toNumber(playerCache().getTitleCode());
  const Title* title = titleReader::find(code.value_or(0));
  if (!title) return PVUI::newImage({.style = {.src = ResManager::getRes(ResType::PLAYER, "title_tip")}});
  const auto view = pv::make<UIPublic::TitleView>();
  view->setTitle(title->id);
  return view;
}

}  // namespace

// Takes x and y from the parameters and ignores their other fields. The children come from
// build().
std::shared_ptr<RoleEquipPanel> RoleEquipPanel::create(const PVUI::NodeParams& params) {
  const auto panel = pv::make<RoleEquipPanel>();
  panel->setPosition(params.x, params.y);
  return panel;
}

void RoleEquipPanel::build() {
  setName("role_equipment");
  setContentSize({WIDTH, HEIGHT});
  addChild(PVUI::newImage({.width = WIDTH,
                           .height = HEIGHT,
                           .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                           .style = {.src = ResManager::getRes(ResType::PUBLIC, "dec_role_bg")}}));
  const auto divider = PVUI::newImage({.x = MIDDLE,
                                       .y = 450,
                                       .width = 200,
                                       .height = 4,
                                       .style = PVUI::uiSkin(UIType::WINDOW, "sep_line11")});
  divider->setOpacity(100);
  addChild(divider);
  addChild(titleButton_ = PVUI::newControlButton(
               {.x = MIDDLE, .y = 522, .anchorPoint = PVUI::POINT_CENTER, .onClick = openTitles}));
  titleButton_->setName("title");
  addFigure();
  addCells();
  addWardrobe();
  addChild(UIPublic::newPowerInfo({.x = MIDDLE, .y = 28, .text = playerCache().getCombat()}));

  // The handlers from here on use the cells and the title button without a null check, so they are
  // registered after both have been made.
  OnStage::listen(*this, PLAYER_EQUIP_SHOW, [this](const PlayerEquipShow& flag) { setVisible(flag.isShow); });
  OnStage::listen(*this, PACK_INFO, [this](const PackInfo& change) {
    if (change.posType == PackPos::ROLE) update();
  });
  OnStage::follow(*this, PLAYER_EQUIP_INFO, [this] { update(); });
  OnStage::follow(*this, PLAYER_TITLE_UPDATED, [this] { updateTitle(); });
  // The name row is built when the panel enters, not in build(), so a changed name or VIP level
  // shows at the next entry.
  on(Enter, [this] { updateName(); });
}

void RoleEquipPanel::addFigure() {
  const auto figure = UIPublic::newShowEntity(
      {.x = MIDDLE, .y = 80, .modelId = playerCache().getModelId(), .scale = 1.6, .isNotTouch = true});
  figure->updataModule(playerCache().getPlayerModuleList());
  addChild(figure);
}

// The place in the list decides the row: the first type gets row 0 at y = 513. The left list has
// five types and ends at row 4, which leaves row 5 to the wardrobe entry; the right list has six
// and fills row 5 itself. To move a piece, reorder the list.
void RoleEquipPanel::addCells() {
  const auto addColumn = [this](double x, std::initializer_list<EEquip> types) {
    int row = 0;
    for (const EEquip type : types) {
      ItemCellParams params{.x = x, .y = rowY(row++)};
      // The heart lock is the one cell with its own tap handler, since it has to explain itself
      // while empty.
      if (type == EEquipHeartLock) params.onClick = onRingTap;
      const auto& cell = cells_[static_cast<int>(type)] = newItemCell(params);
      cell->setName("worn_" + std::to_string(static_cast<int>(type)));
      addChild(cell);
    }
  };
  addColumn(LEFT_COLUMN, {EEquipHelmet, EEquipClothes, EEquipGloves, EEquipPants, EEquipWeapon});
  addColumn(RIGHT_COLUMN,
            {EEquipJewelry, EEquipShoulder, EEquipRing, EEquipBelt, EEquipShoes, EEquipHeartLock});
}

void RoleEquipPanel::addWardrobe() {
  const auto entry = PVUI::newImage({.x = LEFT_COLUMN,
                                     .y = rowY(5),
                                     .width = ITEM_CELL_DEFAULT_SIZE,
                                     .style = {.src = ResManager::getRes(ResType::FASHION, "cloth_btn")},
                                     .onClick = onWardrobeTap});
  entry->setName("wardrobe");
  // The dot is keyed by the name of the fashion module, so the key must stay equal to that name.
  entry->addChild(UIPublic::newRedDot(
      {.x = 62, .y = 62, .key = std::string(moduleName(ModuleType::FASHION)), .isDot = true}));
  addChild(entry);
}

// Empties all cells before it fills any. A piece that was taken off is missing from the worn
// items, so nothing else would clear its cell or its strength effect.
void RoleEquipPanel::update() {
  auto& rules = featureQueries<EquipScreenQueries>();
  for (const auto& [type, cell] : cells_) {
    cell->setItem(ItemDataType::EMPTY);
    rules.showStrengthTopEffect(*cell, false);
  }
  for (const ItemData& item : Cache::packCache().getWornItems()) {
    // The contains() test also protects the next line: operator[] on an unknown type would insert
    // a null pointer, which is then dereferenced.
    if (item.getCategory() != EQUIPMENT_CATEGORY || !cells_.contains(item.getType())) continue;
    ItemCell& cell = *cells_[item.getType()];
    cell.setData(newItemCellData({.itemData = item, .exData = {.cellType = ItemCellType::PLAYER_ROLE_PACK}}));
    // An item without a strengthen number counts as 0. With a top level of 10, a piece at 10 gets
    // the effect and one at 9 doesn't.
    if (item.getExNumber("strengthen").value_or(0) >= rules.getTopStrenLevel())
      rules.showStrengthTopEffect(cell, true);
  }
}

void RoleEquipPanel::updateTitle() { titleButton_->setFace("selected", newTitleFace()); }

// Replaces the whole row, because the VIP badge may come or go. On the first call there is no old
// row to remove. At VIP 0 the name stands alone.
void RoleEquipPanel::updateName() {
  if (nameLine_) nameLine_->removeFromParent();
  addChild(nameLine_ = PVUI::newHBox(PVUI::centeredRow(6, MIDDLE, 474, PVUI::POINT_CENTER)));
  if (const int vip = playerCache().getPlayerVip(); vip > 0)
    nameLine_->addChild(UIPublic::newMainUIVipNode(vip));
  nameLine_->addChild(
      PVUI::newLabel({.text = playerCache().getRoleName(), .style = {.size = 24, .outline = 2}}));
}
