/*
 * Draws the estate's plan and a list of building types, and turns drags and taps into events.
 * showCategory fills items_ with the cells of one category, which showObstacles and canBuild walk
 * later. A drag goes from onHandleTouch through drop to build, which checks the caps and sends the
 * request; nothing changes on the plan until updateView reads the cache again. A tap on a slot
 * opens a small menu whose buttons close this window and open another.
 */
#include "app/modules/Villa/Components/VillaHouseLayer.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Villa/Components/UpgradePrice.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaDetails.h"
#include "app/modules/Villa/VillaEvents.h"
#include "config/Scenes.h"

using namespace EventType;
using Cache::villaCache;
using Define::EVILLAHOUSETYPE;
using EventDispatcher::dispatchEvent;

namespace {

constexpr LayoutTabs TABS{.prefix = "btn_house_",
                          .count = BuildingRow::CATEGORIES,
                          .dimCaption = "texe_1",
                          .brightCaption = "text_2"};
constexpr int SLOTS = 23;
constexpr int LOBBY = number(EVILLAHOUSETYPE::lobby);
constexpr double DRAGGED_SCALE = 0.3;
constexpr double SINGLE_PRICE = 60;  // in the middle of an item
constexpr RowOptions ITEMS{
    .layout = ResDefine::VILLA_HOUSE_ITEM_LAYOUT_PATH, .height = 200, .columns = 4, .width = 168};

std::string slotName(const char* prefix, int slot) { return prefix + std::to_string(slot); }

/// The server would refuse only after the building has been dragged to its plot.
std::string obstacleTo(const BuildingRow& row) {
  // A building that stands already is judged by its highest level alone, since the lobby's level
  // matters only for a new one.
  if (villaCache().findBuilding(row.id))
    return villaCache().getVillLevelByBuildId(row.id) >= row.maxLevel() ? "已经是最高等级" : "";
  // With a limit of 5 and a lobby of level 4 the text names level 5; from level 5 on it is empty.
  const bool isTooEarly = row.openLimit > villaCache().getVillaLobbyData().level;
  return isTooEarly ? "大厅需要" + std::to_string(row.openLimit) + "级" : "";
}

}  // namespace

VillaHouseLayer::VillaHouseLayer() : Screen(ResDefine::VILLA_HOUSE_LAYER_LAYOUT_PATH) {}

void VillaHouseLayer::setUp(const std::any&) {
  ui.onTap("villa_btn_close", [this] { closeView(); });
  for (int slot = 1; slot <= SLOTS; ++slot)
    ui.onTap(slotName("house_", slot), [this, slot] { selectSlot(slot); });
  ui.setPicture("ground",
                ResDefine::getMinMapPath(scenesReader::getSceneConfig(villaconfig::MAP_ID)->miniMap));
  showUpgradePrice(ui.in("lobby_price"), *villaconfig::findBuilding(LOBBY));
  TABS.onTap(ui, [this](int category) { showCategory(category); });
  showCategory(1);
  // Draws the plan from what the cache holds now, without waiting for an answer.
  updateView({});
  listen(ACTOR_NATURE, &VillaHouseLayer::showBalances);
}

void VillaHouseLayer::showBalances() {
  const PlayerCache& player = Cache::playerCache();
  ui.setText("villa_gold_text", player.getPlayerCoin());
  ui.setText("villa_materials_text", player.getPlayerHonor());
}

void VillaHouseLayer::updateView(const std::any&) {
  showBalances();
  showObstacles();
  showHint();
  ui.setText("villa_envir_text", 0);
  for (const VillaBuilding& building : villaCache().getOtherVillaData()) {
    const BuildingRow* row = villaconfig::findBuilding(building.buildType);
    // The slot becomes part of a node's name, so one outside 1 to 23 would name a node that the
    // plan isn't meant to have.
    if (!row || building.slotId < 1 || building.slotId > SLOTS) continue;
    ui.setPicture(slotName("house_img_", building.slotId), ResDefine::getModelPath(row->modelId));
    // Makes the empty plot transparent instead of hiding it. The node still takes the taps for
    // selectSlot and is what drop tests.
    ui.get(slotName("house_", building.slotId))->setOpacity(0);
  }
}

// The list

std::optional<int> VillaHouseLayer::getCap() const {
  // Categories count from 1 and the caps from 0, so category 2 reads caps[1]. A category beyond
  // the end of the list has no cap.
  const std::vector<int>* caps = villaCache().getBuildNum();
  if (!caps || category_ > std::ssize(*caps)) return std::nullopt;
  return (*caps)[static_cast<std::size_t>(category_ - 1)];
}

bool VillaHouseLayer::isFull() const {
  const auto cap = getCap();
  // Without a cap the category is never full. With a cap of 3 it is full from the third building
  // on.
  return cap && villaCache().getBuildCount(category_) >= *cap;
}

// An empty obstacle also means that a standing building can be upgraded. Those are left out first,
// so that only new buildings count.
bool VillaHouseLayer::canBuild() const {
  return !isFull() && std::ranges::any_of(items_, [](const auto& item) {
    const BuildingRow& row = *item.second;
    return !villaCache().findBuilding(row.id) && obstacleTo(row).empty();
  });
}

/// Each category has a cap of its own. Without these numbers a refusal looks as if the estate were full.
void VillaHouseLayer::showHint() {
  // Read here once for two uses: the last part of the hint and the lobby's price, which disappears
  // at the highest level.
  const bool canLobbyRise =
      villaCache().getVillaLobbyData().level < villaconfig::findBuilding(LOBBY)->maxLevel();
  std::string hint;
  const auto add = [&hint](const std::string& part) { hint += (hint.empty() ? "" : " · ") + part; };
  // Takes the category's name from the caption of its own tab, so that the hint and the tab can't
  // differ.
  const std::string category = ui.in(TABS.prefix + std::to_string(category_)).getText(TABS.dimCaption);
  if (const auto cap = getCap())
    add(formatText("%s %s/%s", category, villaCache().getBuildCount(category_), *cap));
  if (canBuild()) add(Lang::ClientTexts("villa_build_hint"));
  if (canLobbyRise) add(Lang::ClientTexts("villa_lobby_hint"));
  ui.setText("hint", hint);
  ui.setVisible("lobby_price", canLobbyRise);
}

void VillaHouseLayer::showCategory(int category) {
  // Must be set before the calls below, since getCap and with it showHint read the category from
  // here.
  category_ = category;
  // Ends a drag that is under way, because the cell it came from is about to be replaced.
  pv::removeNode(dragged_);
  TABS.select(ui, category);
  std::vector<const BuildingRow*> rows;
  for (const BuildingRow& row : villaconfig::buildings())
    if (row.type == category) rows.push_back(&row);
  // The rows below append to this list. Without the clearing, cells of the former category would
  // stay in it and count in canBuild.
  items_.clear();
  ui.setRows("villa_ScrollView", rows, ITEMS, [this](const Layout& item, const BuildingRow* row) {
    items_.emplace_back(item, row);
    item.setPicture("item_img", ResDefine::getModelPath(row->modelId));
    item.setText("house_name", row->name);
    showUpgradePrice(item, *row);
    // A lone price moves to the middle, where the pair would otherwise leave a gap on one side.
    if (row->upgradePrice().size() == 1) item.get("price_1")->setPositionX(SINGLE_PRICE);
    const auto handle = item.get<pv::Widget>("btn_house");
    handle->setPropagateTouchEvents(false);  // a drag must not scroll the list
    handle->onTouch([this, buildType = row->id](pv::Widget& touched, pv::TouchPhase phase) {
      onHandleTouch(buildType, touched, phase);
    });
  });
  showObstacles();
  showHint();
}

void VillaHouseLayer::showObstacles() {
  for (const auto& [item, row] : items_) item.setText("obstacle", obstacleTo(*row));
}

// Follows one drag from the list. Began makes the picture and remembers its handle, Moved carries
// it along and hides the one in the cell, and the other phases remove it and show the cell's
// picture again.
void VillaHouseLayer::onHandleTouch(int buildType, pv::Widget& handle, pv::TouchPhase phase) {
  const pv::Point finger = handle.getTouchEndPosition();
  const auto picture = Layout(handle.getParent()->shared_from_this()).get("item_img");
  if (phase == pv::TouchPhase::Began) {
    // The picture under the finger also serves as the sign that a drag is running, so a second one
    // can't begin.
    if (dragged_) return;
    dragged_ = PVUI::newSprite({.src = ResDefine::getModelPath(villaconfig::findBuilding(buildType)->modelId),
                                .scale = DRAGGED_SCALE});
    dragged_->setName("dragged");
    getRealView()->addChild(dragged_);
    draggedHandle_ = &handle;
  }
  if (!dragged_ || draggedHandle_ != &handle) return;  // a second finger
  // The finger is given in screen coordinates, while the picture needs those of the view that it
  // was added to.
  dragged_->setPosition(getRealView()->convertToNodeSpace(finger));
  if (phase == pv::TouchPhase::Began) return;
  picture->setVisible(phase != pv::TouchPhase::Moved);
  if (phase == pv::TouchPhase::Moved) return;
  pv::removeNode(dragged_);
  // Only a touch that ends as Cancelled with the handle released counts as a drop. An Ended one
  // just puts the picture back and builds nothing.
  if (phase == pv::TouchPhase::Cancelled && handle.isReleased()) drop(buildType, finger);
}

void VillaHouseLayer::drop(int buildType, pv::Point onScreen) const {
  for (int slot = 1; slot <= SLOTS; ++slot)
    if (ui.get(slotName("house_", slot))->hitTest(onScreen)) build(buildType, slot);
}

// The order of the checks matters. The lobby's slot comes first, because its upgrade depends on no
// cap, whatever building was dragged there. The missing list of caps comes before isFull, which
// would take it for no limit.
void VillaHouseLayer::build(int buildType, int slot) const {
  if (slot == villaconfig::LOBBY_SLOT) return dispatchEvent(VILLA_REQUPLOBBY, {.buildId = LOBBY});
  if (!villaCache().getBuildNum()) return MsgManager::showRollTipsMsg("等级不足，山庄未开放");
  if (isFull()) return MsgManager::showRollTipsMsg("建筑数量已达上线");
  dispatchEvent(VILLA_REDBUILDLEVEL_UP, {.buildType = buildType, .slotId = slot});
}

// The menu of a building on the plan

void VillaHouseLayer::selectSlot(int slot) {
  // The number 0 stands for a slot without a building. A tap on it takes away a menu that is still
  // open.
  const int buildType = villaCache().getBuildIdBySlot(slot).value_or(0);
  if (buildType == 0) return ui.setChild("slot_menu", nullptr);
  const Layout menu = Layout::load(ResDefine::VILLA_CIRLELAYER_LAYOUT_PATH);
  menu.root()->setAnchorPoint({0.5, 0.5});
  // Copies the building type, since the buttons call this after selectSlot has returned.
  const auto leaveFor = [this, buildType](int window) {
    closeView();
    dispatchEvent(VILLA_OPENMODULE, {.index = window, .buildType = buildType});
  };
  menu.setVisible("btn_villa_plaint", VillaDetails::exist(buildType));
  menu.onTap("btn_villa_up", [leaveFor] { leaveFor(8); });  // it shows the price
  menu.onTap("btn_villa_plaint", [this, buildType] {
    closeView();
    VillaDetails::open(buildType);
  });
  menu.onTap("btn_villa_plus", [leaveFor] { leaveFor(6); });
  ui.setChild("slot_menu", menu.root());
  // Moves the node that holds the menu onto the slot. The menu's anchor in its middle, set above,
  // makes it surround that point.
  ui.get("slot_menu")->setPosition(ui.get(slotName("house_", slot))->getPosition());
}
