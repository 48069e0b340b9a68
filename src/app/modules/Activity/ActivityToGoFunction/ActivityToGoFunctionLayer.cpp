/*
 * Lists functions of the game, with buttons that lead to their NPCs. The page itself adds just a
 * background and an ActivityLevelTemplate; the list goes out in an ACTIVITY_UPDATE event under the
 * activity's id, as a creator that builds the table when it is called. A tap on a row's button
 * closes the activity module and sends the player to the NPC.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityLevel/ActivityLevelTemplate.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Public/ViewEvents.h"

using ActivityComs::picture;
using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

// The strips are centred in a table of the full item width, which leaves 20 free on either side.
constexpr double WIDTH = ActivityComs::itemWidth - 40, ROW = 110;

/// A strip with its texts centred at 1/6, 1/2 and 5/6 of its width.
pv::Node::Ptr newStrip(double height) {
  return PVUI::newImage(
      {.width = WIDTH,
       .height = height,
       .style = {.src = picture("item_show_title"), .scale9Rect = pv::Insets{20, 20, 20, 20}}});
}

// The height is read from the strip, so the same code centres texts in the head of 50 and in rows
// of 110.
void addText(pv::Node& strip, double x, const std::string& text, pv::Point anchor = PVUI::POINT_CENTER) {
  strip.addChild(PVUI::newLabel({.x = x,
                                 .y = strip.getContentSize().height / 2,
                                 .anchorPoint = anchor,
                                 .text = text,
                                 .style = {.size = 24}}));
}

void goTo(const MapPlace& place) {
  closeModule(ModuleType::ACTIVITY);
  dispatchEvent(EventType::MAP_GOTO_AND_TALK, {.npc = place});
}

/// The row of a function, with a button that leads to its NPC.
pv::Node::Ptr newFunctionRow(const pv::Json& function) {
  const auto row = newStrip(ROW);
  // Without an icon its space stays empty, and the name still begins at 85, in line with the other
  // rows.
  if (const std::string icon = ActivityJson::pictureName(function["iconName"]); !icon.empty())
    row->addChild(
        PVUI::newSprite({.x = 40, .y = ROW / 2, .src = ResManager::getActivityToGoFunctionIcon(icon)}));
  addText(*row, 85, function["name"].toText(), PVUI::POINT_LEFT_CENTER);
  addText(*row, WIDTH / 2, function["description"].toText());
  // An id that finds no NPC gives a row without a button, since there is nowhere to go.
  const NpcRow* npc = scenesReader::findNpcInfo(function["npcId"].toInteger());
  if (!npc) return row;
  // The place is worked out now and kept by the button, so a later tap needs neither the NPC's row
  // nor the JSON.
  row->addChild(PVUI::newButton({.x = WIDTH * 5 / 6,
                                 .y = ROW / 2,
                                 .width = 140,
                                 .height = 55,
                                 .text = getString(120252),  // go
                                 .isOrangeStyle = true,
                                 .onClick = [place = MapPlace::of(*npc)] { goTo(place); }}));
  return row;
}

pv::Node::Ptr newFunctionTable(const pv::Json& functions) {
  const auto table = PVUI::newVBox({.margin = 0, .autoSize = true});
  // Leaves 20 above the head and gives the table the full item width, which the strips alone would
  // not fill.
  table->addChild(PVUI::newNode({.width = ActivityComs::itemWidth, .height = 20}));
  const auto add = [&](const pv::Node::Ptr& row) {
    table->addLayoutChild(row, {.gravity = pv::Gravity::CenterHorizontal});
  };
  // The centres follow from (1 + 2 * column) / 6, which gives 1/6, 3/6 and 5/6. The text ids are
  // consecutive, from 120249 for the first column to 120251 for the way there.
  const auto head = newStrip(50);
  // What is only announced has no button.
  const bool leads = std::ranges::any_of(functions.list(),
                                         [](const pv::Json& each) { return each["npcId"].toInteger() != 0; });
  // features; about them; and the way there
  for (int column = 0; column < (leads ? 3 : 2); ++column)
    addText(*head, WIDTH * (1 + 2 * column) / 6, getString(120249 + column));
  add(head);
  for (const pv::Json& function : functions.list()) add(newFunctionRow(function));
  // Sized and laid out once all rows are in, so that the table is returned with its final height.
  table->setAutoSize(true);
  table->forceDoLayout();
  return table;
}

/// Functions of the game that an activity recommends.
class ActivityToGoFunctionLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(PVUI::newImage({.width = ActivityComs::itemWidth,
                             .height = ActivityComs::listHeight,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = {.src = picture("activity_bg")}}));
    addChild(pv::make<ActivityLevelTemplate>(activity().id));
  }
  void refresh() override {
    // Stores the new list and compares the old one with it in a single step. At first the optional
    // is empty and so differs from any JSON, even null; the first refresh therefore goes on. An
    // unchanged list is not sent again.
    if (std::exchange(functions_, viewData()["data"]) == viewData()["data"]) return;
    // The creator holds its own copy of the list, so it depends neither on this page nor on later
    // changes of functions_.
    const auto newTable = [functions = *functions_] { return newFunctionTable(functions); };
    dispatchEvent(EventType::ACTIVITY_UPDATE,
                  {.id = activity().id, .itemData = {{.itemData = shareActivity()}, {.creator = newTable}}});
  }

  std::optional<pv::Json> functions_;  // that are listed
};

// The page reads its configuration alone, so no progress is asked for.
ACTIVITY_PAGE(ActivityToGoFunctionLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateToGoFunction,
                                          .height = ActivityComs::listHeight,
                                          .asksProgress = false});

}  // namespace
