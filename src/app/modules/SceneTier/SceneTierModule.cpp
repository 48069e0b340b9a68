/*
 * Turns the teleport offers of one NPC into the rows of a chooser. On opening, the NPC is looked
 * up by its id, each offer goes to the builder for its type, and `DestinationList` draws the
 * result. Quests, passed floors and the player's level are read at that moment, so the rows do not
 * follow later changes. A tap raises the event that enters the scene or dungeon.
 */
#include "app/modules/SceneTier/SceneTierModule.h"

#include "app/common/StringUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/SceneTier/DestinationList.h"
#include "app/modules/SceneTier/SceneTierCache.h"
#include "config/Dungeons.h"
#include "config/Scenes.h"

using EventDispatcher::dispatchEvent;
using Rows = std::vector<DestinationList::Row>;

namespace {

auto entering(int fubenId, int floor) {
  // Captures by value, because the row is tapped after the builder has returned.
  return [=] { dispatchEvent(EventType::ENTER_COPY, {fubenId, floor}); };
}

void addScene(Rows& rows, const NpcRow::Teleport& offer) {
  const SceneRow* scene = scenesReader::getSceneConfig(offer.param1);
  const EventType::EnterScene place{offer.param1, offer.param2, offer.param3};
  // A scene without a config row still gets its entry, with an empty text.
  rows.push_back({scene ? scene->name : "", [place] { dispatchEvent(EventType::ENTER_SCENE, place); }});
}

void addPlotDungeon(Rows& rows, int id) {
  const DungeonRow* dungeon = fubensReader::getFubenConfig(id);
  if (!dungeon || dungeon->quest == 0)
    return rows.push_back({fubensReader::getFubenNameById(id), entering(id, 0)});
  const bool isForQuest = Cache::questCache().getQuestState(dungeon->quest) == Define::QUEST_STATE_ACCEPTING;
  // Gives no row at all until the quest is accepted or the dungeon completed.
  for (const std::string& name : Cache::sceneChooseCache().getSameQuestNumById(id))
    rows.push_back({.text = name, .choose = entering(id, 0), .isForQuest = isForQuest});
}

void addCavern(Rows& rows, int id) {
  const DungeonRow* cavern = fubensReader::getFubenConfig(id);
  const int minLevel = cavern ? cavern->minLevel : 0;
  // A cavern that was never reported counts as 0 floors passed, which offers floor 1 alone.
  const int passed = Cache::sceneChooseCache().getMaxPassFloorByFubenId(id).value_or(0);
  for (const int floor : DestinationList::floorsOnOffer(passed)) {
    // With a minimum level of 40, floor 6 is labelled with level 6 + 40 - 1 = 45.
    rows.push_back({.text = formatText("第%d层(%d级)", floor, floor + minLevel - 1),
                    .choose = entering(id, floor),
                    .isOutOfReach = Cache::playerCache().getLevel() < minLevel});
  }
}

Rows rowsOf(const NpcRow& npc) {
  using enum Define::ETelportNpcType;
  Rows rows;
  for (const NpcRow::Teleport& offer : npc.teleportParams) {
    if (offer.type == tpScene) addScene(rows, offer);
    if (offer.type == tpFuben) addPlotDungeon(rows, offer.param1);
    if (offer.type == tpDungeon) addCavern(rows, offer.param1);
  }
  return rows;
}

}  // namespace

SceneTierModule::SceneTierModule() : Screen(ResDefine::SCENECHOOSE_LAYOUT_PATH) {}

void SceneTierModule::setUp(const std::any& values) {
  const NpcRow* npc = scenesReader::findNpcInfo(valuesOf<int>(values));
  ui.setText("titleName", npc ? npc->title : "");
  DestinationList::fill(ui, ResDefine::SCENECHOOSEITEM_LAYOUT_PATH, npc ? rowsOf(*npc) : Rows{},
                        [this] { closeView(); });
}
