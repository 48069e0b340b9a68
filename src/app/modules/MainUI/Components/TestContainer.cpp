/*
 * Lays a position readout and a few test buttons over the screen. The readout is written once at
 * creation and again whenever the map's camera moves. The buttons hold no logic of their own: they
 * raise map and dungeon events or send a request to the server, and a small switch in the upper
 * left corner shows or hides their row.
 */
#include "app/modules/MainUI/Components/TestContainer.h"

#include "app/common/StringUtil.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "engine/scene/Scene.h"
#include "schema/binary/fuben.h"

using namespace pv;
using EventDispatcher::dispatchEvent;

namespace {

constexpr const char* POSITION_FORMAT = "[%d,(%d,%d),(%d,%d)]";
constexpr std::uint32_t TEST_DUNGEON = 4;

std::string positionText() {
  // The king may be absent, and the label is already created in setUp, so zeros fill the format
  // then. On map 12 at tile (3,5) and pixel (100,200) the text is "[12,(3,5),(100,200)]".
  const auto king = Cache::mapCache().kingEntityData;
  if (!king) return formatText(POSITION_FORMAT, 0, 0, 0, 0, 0);
  const MapPoint tile = king->getTilePos();
  const MapPoint pixel = MapDefines::MapUtil::pixel2PixelPosEx(king->getPixelPos());
  return formatText(POSITION_FORMAT, Cache::mapCache().getCurMapID(), tile.x, tile.y, pixel.x, pixel.y);
}

Node::Ptr newTestButton(const char* caption, double side, std::function<void()> action) {
  return PVUI::newButton(
      {.width = side,
       .height = side,
       .text = caption,
       .style = {.normal = {.label = {.size = 16, .color = PVUI::COLOR_WHITE},
                            .skin = {.src = ResManager::getRes(ResType::MAIN_UI, "prompt_bg"),
                                     .scale9Rect = Insets{}}}},
       .paddingX = 0,
       .paddingY = 0,
       .onClick = std::move(action)});
}

std::function<void()> zoomTo(double scale) {
  // The scale is captured by value because the action runs long after this call has returned.
  return [scale] { dispatchEvent(EventType::MAP_ZOOM, {.scale = scale, .duration = 60}); };
}

}  // namespace

void TestContainer::setUp() {
  addPositionLabel();
  addButtons();
}

void TestContainer::addPositionLabel() {
  const auto label = PVUI::newLabel({.x = 60,
                                     .y = 8,
                                     .text = positionText(),
                                     .style = {.size = 24, .color = PVUI::COLOR_WHITE, .outline = 1}});
  label->setName("test_position");
  // The listener is tied to the label and holds a plain pointer to it, so it does not share in the
  // label's ownership.
  OnStage::listen(*label, EventType::MAP_UPDATE_CAMERA_POSITION,
                  [label = label.get()] { label->setString(positionText()); });
  addChild(label);
}

void TestContainer::addButtons() {
  const double top = winSize().height;
  const auto box = PVUI::newHBox({.x = 60, .y = top, .anchorPoint = PVUI::POINT_LEFT_TOP, .autoSize = true});
  // The row starts hidden; the first tap on the switch below reveals it.
  box->setVisible(false);
  const std::pair<const char*, std::function<void()>> buttons[] = {
      {"大", zoomTo(1)},
      {"90", zoomTo(0.9)},
      {"80", zoomTo(0.8)},
      {"回", [] { dispatchEvent(EventType::EXIT_COPY); }},
      {"副", [] { PimNetEngine::sendProto(Protos::ClientEnterFuben{.fbid = TEST_DUNGEON, .floor = 0}); }},
  };
  for (const auto& [caption, action] : buttons) box->addChild(newTestButton(caption, 60, action));
  addChild(box);

  // The box is already a child of this container, which owns it, so a plain pointer is enough for
  // the switch.
  const Ptr toggle = newTestButton("", 16, [box = box.get()] { box->setVisible(!box->isVisible()); });
  toggle->setName("test_switch");
  toggle->setPosition(15, top - 15);
  addChild(toggle);
}
