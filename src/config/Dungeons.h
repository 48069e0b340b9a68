// Dungeons, the stage kinds of the adventure, and the riddles that are asked there.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/Cost.h"

struct DungeonRow {
  static constexpr const char* FILE = "tables/dungeons.json";

  int id = 0;
  std::string name;
  int copyType = 0;  // `ECopyType`
  int minLevel = 0;  // to enter; each further floor is made for one level more
  int scene = 0;
  int quest = 0;      // leads into it: a teleport keeper offers it only from then on
  std::string stage;  // the kind of goal, if it is one
  std::string desc;   // what to do there
  int questionNum = 0;
  int bossCode = 0;  // a row of `monsters.json`
  int vipLv = 0;
  std::vector<Cost> rewards;

  // Only the server reads these.
  /// The percent of a level that a run pays at least: of the level that a cavern's run is made for, or else
  /// of the player's own. Coins and study points rise with the experience.
  int levelShare = 0;
  int x = 0, y = 0;         // the tile of arrival
  std::vector<int> stages;  // of a plot dungeon: the stages that are played in it
  std::vector<int> foes;    // NPCs that fight, or gatherables
  int cavern = 0;           // the cavern that has this stage as its next floor, by ascending id
  std::vector<Cost> firstRewards;
  /// The pieces of equipment that its bosses guard, for each run. The last list also serves all further runs.
  std::vector<std::vector<int>> spoils;
};

struct QuestionRow {
  static constexpr const char* FILE = "tables/questions.json";

  int id = 0;
  std::string questionDes;           // markup
  std::vector<std::string> answers;  // two
  int right = 0;                     // for the server: 1 or 2
};

// The look-ups give null for ids without a row, and lists by ascending id.
namespace fubensReader {

const DungeonRow* getFubenConfig(std::int64_t id);
/// Empty without a row.
std::string getFubenNameById(std::int64_t id);
/// The stages of the adventure, which have a scene. Stages without one are goals of other kinds of dungeons.
std::vector<const DungeonRow*> getStages();
const DungeonRow* findStage(std::string_view kind);
/// What waits on each floor of a cavern, from the first on.
std::vector<const DungeonRow*> getFloors(int cavernId);

const QuestionRow* findQuestion(std::int64_t id);
std::vector<const QuestionRow*> getQuestions();

}  // namespace fubensReader

namespace CopyConfig {

std::vector<const DungeonRow*> getInfoByCopyType(int copyType);

}  // namespace CopyConfig
