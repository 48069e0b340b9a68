/*
 * Turns the buildings in `VillaCache` into nodes and hands them to the map by event. `creatr` goes
 * through the cache and calls `updateView`, which replaces the drawing of one kind: picture, touch
 * area, name, products and clock in one node, the menu in another. `drawn_` keeps both nodes and
 * the timer by kind, so that they can be replaced, hidden or stopped later. A touch opens the menu
 * of its kind, and the buttons send events instead of changing anything here.
 */
#include "app/modules/Villa/VillaBuildLayer.h"

#include "app/common/Lang.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/public/ColumnPlate.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaDetails.h"
#include "app/modules/Villa/VillaEvents.h"
#include "app/modules/Villa/VillaWork.h"
#include "config/Models.h"
#include "engine/core/Log.h"

using namespace EventType;
using namespace pv;
using Cache::villaCache;
using Define::EVILLAHOUSETYPE;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int LOBBY = number(EVILLAHOUSETYPE::lobby);
constexpr int ABOVE_PEOPLE = 1'000'000;  // who stands in front of a building hides no button
constexpr int PRODUCE_ICON = 1, MOST_PRODUCE = 6;
constexpr double PRODUCE_GAP = 70, PRODUCE_SWAY = 15;

bool isEstateShown() { return Cache::mapCache().getCurMapID() == villaconfig::MAP_ID; }

Size touchSizeOf(int modelId, const Node& image, double scale) {
  const Model* model = modelResReader::getModelConfig(modelId);
  // The configured size and the picture's own both count as unscaled, so one factor serves either:
  // 200 by 100 at a scale of 0.8 gives 160 by 80.
  const Size size =
      model && model->touch ? Size{model->touch->width, model->touch->height} : image.getContentSize();
  return {size.width * scale, size.height * scale};
}

Node::Ptr newNamePlate(const BuildingRow& row) {
  // The lobby is not in the list of buildings, where its level would read as 0, so it is taken
  // from the lobby's own record.
  const int level =
      row.id == LOBBY ? villaCache().getVillaLobbyData().level : villaCache().getVillLevelByBuildId(row.id);
  const auto plate =
      PVUI::newColumnPlate(row.name + std::to_string(level) + Lang::ClientTexts("method_lv_text"),
                           {.color = Color{102, 62, 28}, .outline = 1, .outlineColor = Color{246, 226, 178}});
  const auto node = make<Node>();
  node->setName("name_plate");
  node->addChild(plate.image);
  node->addChild(plate.label);
  return node;
}

/// An icon for each thing that waits, all above the roof.
void addProduce(Node& node, int buildType, int slot, double roof) {
  const auto& all = villaCache().getProductData();
  const auto made = all.find(buildType);
  if (made == all.end()) return;
  const std::size_t icons = pv::Limit::first(made->second, MOST_PRODUCE, "the products of a building").size();
  // Centres the row over the building: three icons stand at -70, 0 and 70. With no icons the
  // unsigned `icons - 1` wraps round, but the loop then never uses `x`.
  double x = -PRODUCE_GAP * static_cast<double>(icons - 1) / 2;
  for (std::size_t i = 0; i < icons; ++i, x += PRODUCE_GAP) {
    const auto icon =
        PVUI::newImage({.x = x,
                        .y = roof,
                        .style = {.src = ResDefine::getItemPath(PRODUCE_ICON)},
                        .onClick = [=](PVUI::Image&) {
                          // The event carries only the kind and the slot, so it is the same
                          // whichever icon of the building is tapped.
                          dispatchEvent(VILLA_BUILDREAPING, {.Villatype = buildType, .slot = slot});
                        }});
    // The two moves cancel each other, so the icon is back at its height after each round of four
    // seconds and does not drift.
    icon->setName("produce");
    icon->runAction(Act::repeatForever(
        Act::sequence({Act::moveBy(2, {0, PRODUCE_SWAY}), Act::moveBy(2, {0, -PRODUCE_SWAY})})));
    node.addChild(icon);
  }
}

Node::Ptr newClock(int buildType, int slot, std::int64_t endTime, double y) {
  const Layout clock = Layout::load(ResDefine::VILLA_TIMELAYER_CBS_PATH);
  clock.root()->setName("count_down");
  clock.root()->setAnchorPoint({0.5, 0.5});
  clock.root()->setPosition(0, y);
  // The bar starts empty; `setDownTime` fills it and the time text as the count-down runs.
  clock.setPercent("LoadingBar", 0);
  clock.setText("speed_price", VillaWork::speedUpPrice(buildType, VillaWork::secondsLeft(endTime)));
  clock.onTap("btn_now_up", [=] { dispatchEvent(VILLA_UPLEVEL, {.slot = slot}); });
  return clock.root();
}

/// `building` owns the timer.
Timer setDownTime(const Node::Ptr& building, int buildType, std::int64_t endTime) {
  // The clock is looked up by name at each use, through a plain pointer to the building. An owning
  // pointer inside a timer that the building owns would keep the building alive.
  const auto clock = [node = building.get()] { return Layout(node->getChildByName("count_down")); };
  const auto show = [=](std::int64_t left, double percent) {
    clock().setText("time_text", VillaWork::timeText(left));
    clock().setPercent("LoadingBar", percent);
    clock().setText("speed_price", VillaWork::speedUpPrice(buildType, left));
  };
  return VillaWork::countDown(*building, endTime, show, [=] { clock().root()->removeFromParent(); });
}

}  // namespace

void VillaBuildLayer::creatr() {
  // Comes before the check of the map, so the old count-downs stop even when another map is shown
  // and nothing is drawn.
  stopTime();
  if (!isEstateShown()) return;
  if (auto* mainUI = MainUI::shown()) mainUI->updataMinMap(villaconfig::MAP_ID);
  setCircleLayerShow();
  const auto draw = [this](int modelId, int slotId, int buildType, std::int64_t endTime) {
    const EstateConfig::Slot* slot = villaconfig::findSlot(slotId);
    // One bad slot is logged and skipped, and the other buildings still appear.
    if (!slot) return Log::line("the estate has no slot " + std::to_string(slotId));
    const MapPoint tile{villaconfig::MAP_ID, double(slot->slotPosX), double(slot->slotPosY)};
    updateView(modelId, MapDefines::MapUtil::tile2PixelPos(tile).point(), buildType, endTime);
  };
  for (const VillaBuilding& building : villaCache().getOtherVillaData())
    if (const BuildingRow* row = villaconfig::findBuilding(building.buildType))
      draw(row->modelId, building.slotId, building.buildType, building.upTime);
  // The lobby has no entry in the list above, so it is drawn separately, with a fixed model and
  // slot.
  draw(villaconfig::LOBBY_MODEL, villaconfig::LOBBY_SLOT, LOBBY, villaCache().getVillaLobbyData().upTime);
}

void VillaBuildLayer::updateView(int modelId, Point position, int buildType, std::int64_t endTime) {
  const BuildingRow* row = villaconfig::findBuilding(buildType);
  // `creatr` has checked the map already, but the controller also calls this directly when the
  // lobby changes, perhaps while another map is shown.
  if (!row || !isEstateShown()) return;
  const bool isLobby = buildType == LOBBY;
  const int slot = isLobby ? villaconfig::LOBBY_SLOT : villaCache().getSlotByBuildId(buildType).value_or(0);
  // Creates the entry if the kind is new; its `node` is then null and there is nothing to remove.
  Drawn& drawn = drawn_[buildType];
  if (drawn.node) {
    drawn.node->removeFromParent();
    // The menu is a node of its own on the map, not a child of the building, so removing the
    // building would leave it behind.
    drawn.menu.root()->removeFromParent();
  }
  drawn = {};

  const auto node = make<Node>();
  node->setName("building_" + std::to_string(buildType));
  node->setPosition(position);
  const double scale = row->scale / 100.0;
  const auto image = PVUI::newSprite({.src = ResDefine::getModelPath(modelId), .scale = scale});
  if (isLobby) image->setOpacity(0);  // the ground shows it
  // The lobby's picture is invisible but still needed here: its size is the fallback when the
  // model has no touch size.
  const Size touch = touchSizeOf(modelId, *image, scale);
  // Keeps the kind and not the nodes, so that `showMenu` finds whatever is drawn for it at the
  // time of the touch.
  const auto onTouch = [this, buildType](Point, PVUI::LayerTouch phase) {
    if (phase == PVUI::LayerTouch::Ended) showMenu(buildType);
  };
  const auto area = PVUI::newTouchLayer(
      {.width = touch.width, .height = touch.height, .anchorPoint = PVUI::POINT_CENTER, .onTouch = onTouch});
  const auto plate = newNamePlate(*row);
  plate->setPosition(-touch.width / 2 - 10, 0);
  for (const Node::Ptr& part : std::initializer_list<Node::Ptr>{image, area, plate}) node->addChild(part);
  addProduce(*node, buildType, slot, touch.height / 2 + 30);

  // The lobby's clock gets slot 0 instead of `LOBBY_SLOT`, and that 0 is what its speed-up button
  // sends. The product icons do get `LOBBY_SLOT`.
  if (VillaWork::isRunning(endTime))
    node->addChild(newClock(buildType, isLobby ? 0 : slot, endTime, touch.height / 2 + 10));
  // Needs the clock to be in the node already, as the count-down finds it there by name.
  drawn.countDown = setDownTime(node, buildType, endTime);
  drawn.node = node;
  dispatchEvent(MAP_ADD_NODE_TO_MAP, {.node = node, .layer = MapDefines::MapLayers::ENTITY});

  drawn.menu = newMenu(buildType);
  drawn.menu.root()->setPosition(position);
  // A separate node can have its own order among the entities; as a child, the menu would be drawn
  // at the building's depth, behind people.
  dispatchEvent(MAP_ADD_NODE_TO_MAP,
                {.node = drawn.menu.root(), .layer = MapDefines::MapLayers::ENTITY, .zOrder = ABOVE_PEOPLE});
}

Layout VillaBuildLayer::newMenu(int buildType) {
  const Layout menu = Layout::load(ResDefine::VILLA_CIRLELAYER_LAYOUT_PATH);
  menu.root()->setName("menu");
  menu.root()->setAnchorPoint({0.5, 0.5});
  menu.root()->setVisible(false);
  menu.setVisible("btn_villa_plaint", VillaDetails::exist(buildType));
  // The indexes are those of the `WINDOWS` table in the controller: 8 opens the upgrade and 6 the
  // choice of a resident, both for this kind.
  menu.onTap("btn_villa_up", [=] { dispatchEvent(VILLA_OPENMODULE, {.index = 8, .buildType = buildType}); });
  menu.onTap("btn_villa_plaint", [=] { VillaDetails::open(buildType); });
  menu.onTap("btn_villa_plus",
             [=] { dispatchEvent(VILLA_OPENMODULE, {.index = 6, .buildType = buildType}); });
  return menu;
}

void VillaBuildLayer::showMenu(int buildType) {
  // Hiding all menus first means that at most one is open.
  setCircleLayerShow();
  const Drawn& drawn = drawn_.at(buildType);
  Node& menu = *drawn.menu.root();
  menu.setVisible(true);
  // All of it stays on the screen, also where the edge cuts the building.
  const double middle = drawn.node->getPositionX();
  // An earlier touch may have shifted the menu, so it goes back to the middle of the building
  // before it is measured.
  menu.setPositionX(middle);
  const Rect rect = menu.screenRect();
  // `std::clamp` requires that the menu is no wider than the screen.
  const double x = std::clamp(rect.x, 0.0, winSize().width - rect.width);
  // Converts the shift from screen to map units. If the menu begins at -30 and is 150 wide on the
  // screen but 300 in its own units, it moves right by 30 * 300 / 150 = 60.
  menu.setPositionX(middle + (x - rect.x) * menu.getContentSize().width / rect.width);
}

void VillaBuildLayer::setCircleLayerShow() {
  for (const auto& [buildType, drawn] : drawn_) drawn.menu.root()->setVisible(false);
}

void VillaBuildLayer::stopTime() {
  for (auto& [buildType, drawn] : drawn_) drawn.countDown.stop();
}

// Takes nothing off the map. If the nodes were still there, the next `creatr` would no longer know
// them and would draw a second set over them.
void VillaBuildLayer::removeList() { drawn_.clear(); }
