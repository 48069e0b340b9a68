/*
 * Fills a grid with the items that the smithy can make at its level, and checks the cost of the
 * tapped one against what the player owns. select() leaves its findings in isNumSatisfy_ and
 * isItemSatisfy_, and merge() goes by these alone, so they are as old as the last tap. Each update
 * drops the choice and clears both flags, after which the player has to choose again before
 * anything can be sent.
 */
#include "app/modules/Villa/Components/VillaSmithyLayer.h"

#include "app/common/Lang.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/pvui/GradeStyle.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Villa/Components/KnightGrid.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaEvents.h"
#include "config/Items.h"
#include "engine/nodes/Label.h"

using Cache::villaCache;
using Define::EAwardType;

namespace {

constexpr int SMITHY = number(Define::EVILLAHOUSETYPE::smithy);
constexpr std::size_t MATERIALS = 4;
constexpr pv::Color ENOUGH{31, 107, 58}, LACKING{160, 52, 24};
constexpr RowOptions ITEMS{
    .layout = ResDefine::VILLA_SMITHYITEM_LAYOUT_PATH, .height = 232, .columns = 4, .width = 158};

// Places count from 0 and the nodes of the layout from 1: place 0 is material_1.
std::string materialName(std::size_t place) { return "material_" + std::to_string(place + 1); }

}  // namespace

VillaSmithyLayer::VillaSmithyLayer() : Screen(ResDefine::VILLA_SMITHYLAYER_LAYOUT_PATH) {}

void VillaSmithyLayer::setUp(const std::any&) {
  ui.onTap("btn_close", [this] { closeView(); });
  ui.onTap("btn_ok", [this] { merge(); });
  updateView({});
}

void VillaSmithyLayer::updateView(const std::any&) {
  MergeItemID_ = 0;
  clearNeeds();
  ui.setVisible("choose_hint", true);
  ui.setText("root_exp", Cache::playerCache().getRootExp());
  const auto items = VillaCache::getSmithyItemList(villaCache().getVillLevelByBuildId(SMITHY));
  ui.setVisible("nothing", items.empty());
  // Equal sizes mean that the present level already offers every recipe of the building, which
  // decides between the two hints.
  const bool isAll = items.size() == villaconfig::findBuilding(SMITHY)->items.size();
  ui.setText("choose_hint", Lang::ClientTexts(isAll ? "villa_smithy_choose" : "villa_smithy_more"));
  ui.setRows("items", items, ITEMS, [this](const Layout& cell, const auto& entry) {
    const int itemId = entry.first;
    const ItemRow* item = srditemReader::getItemConfig(itemId);
    cell.setVisible("highlight", false);
    cell.setVisible("check", false);
    cell.setChild("picture", item ? newItemPicture(*item) : nullptr);
    cell.setText("name", item ? item->name : "");
    cell.setText("level", "LV." + std::to_string(item ? item->level : 0));
    cell.get<pv::Label>("name")->updateStyle(PVUI::gradeStyle(item ? item->color : 0));
    cell.onTap([this, itemId, node = cell.root().get()] {
      for (const char* mark : {"highlight", "check"}) markAlone(*node, mark);
      select(itemId);
    });
  });
}

// Blanks the cost area and both flags. select() needs this first, since it shows only the places
// that its recipe uses: after a recipe of three materials, one of two would leave the third on the
// screen.
void VillaSmithyLayer::clearNeeds() {
  isNumSatisfy_ = isItemSatisfy_ = false;
  ui.setVisible("need", false);
  ui.setVisible("need_icon", false);
  for (std::size_t place = 0; place < MATERIALS; ++place) {
    ui.setVisible(materialName(place), false);
    ui.in(materialName(place)).setChild("icon", nullptr);
  }
}

void VillaSmithyLayer::select(int itemId) {
  MergeItemID_ = itemId;
  clearNeeds();
  ui.setVisible("choose_hint", false);
  const auto& recipes = villaconfig::findBuilding(SMITHY)->items;
  std::size_t materials = 0, enough = 0;
  for (const Cost& need : recipes.at(itemId).consume) {
    if (need.type == EAwardType::qatRootExp) {
      isNumSatisfy_ = Cache::playerCache().getRootExp() >= need.count;
      ui.setVisible("need", true);
      ui.setVisible("need_icon", true);
      ui.setText("need", need.count);
      ui.setColor("need", isNumSatisfy_ ? ENOUGH : LACKING);
    }
    // The short circuit keeps costs of other types out of the count. For an item the count has
    // already gone up when its place is looked for, hence materials - 1 below.
    if (need.type != EAwardType::qatItem || materials++ >= MATERIALS) continue;
    const ItemRow* item = srditemReader::getItemConfig(need.id);
    const std::int64_t owned = Cache::packCache().rolePackCache.getItemAllCount(need.id);
    enough += owned >= need.count ? 1 : 0;
    const Layout slot = ui.in(materialName(materials - 1));
    slot.root()->setVisible(true);
    slot.setChild("icon", item ? newItemPicture(*item) : nullptr);
    slot.setText("name", item ? item->name : "");
    slot.setText("count", formatText("%s/%s", owned, need.count));
    slot.setColor("count", owned >= need.count ? ENOUGH : LACKING);
  }
  // With three materials of which two suffice, 2 == 3 fails and merge() refuses. A recipe without
  // materials compares 0 with 0 and passes.
  isItemSatisfy_ = enough == materials;
  constexpr double MIDDLE = 323, STEP = 154;
  const std::size_t shown = std::min(materials, MATERIALS);
  // Spreads the shown places evenly around MIDDLE. Three stand at 169, 323 and 477, two at 246 and
  // 400. The casts keep the half step: in whole numbers (2 - 1) / 2 would be 0, and the pair would
  // no longer be centred.
  for (std::size_t place = 0; place < shown; ++place)
    ui.get(materialName(place))
        ->setPositionX(MIDDLE + STEP * (static_cast<double>(place) - (static_cast<double>(shown) - 1) / 2));
}

void VillaSmithyLayer::merge() const {
  // This flag is also false while nothing is chosen, so the check keeps an id of 0 from being
  // dispatched.
  if (!isNumSatisfy_) return MsgManager::showRollTipsMsg("分解值不足");
  if (!isItemSatisfy_) return MsgManager::showRollTipsMsg("需要条件不足");
  EventDispatcher::dispatchEvent(
      EventType::VILLA_MERGEITEM,
      {.id = MergeItemID_, .slot = villaCache().getSlotByBuildId(SMITHY).value_or(0)});
}
