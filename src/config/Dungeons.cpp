/*
 * Gives access to the tables of dungeons and riddles, either by id or as lists of matching rows.
 * The list queries share `rowsWhere` and differ only in their condition. Results are pointers into
 * the tables, so no row is copied.
 */
#include "config/Dungeons.h"

#include "config/Table.h"

static void readFields(config::Fields& field, DungeonRow& row) {
  field("id", row.id);
  field("name", row.name);
  field("copyType", row.copyType);
  field("minLevel", row.minLevel, {0, 999});
  field("scene", row.scene);
  field("quest", row.quest);
  field("stage", row.stage);
  field("desc", row.desc);
  field("questionNum", row.questionNum, {0, 100});
  field("bossCode", row.bossCode);
  field("vipLv", row.vipLv);
  field("rewards", row.rewards);
  field("levelShare", row.levelShare, {0, 100});
  field("x", row.x);
  field("y", row.y);
  field("stages", row.stages);
  field("foes", row.foes);
  field("cavern", row.cavern);
  field("firstRewards", row.firstRewards);
  field("spoils", row.spoils);
}

static void readFields(config::Fields& field, QuestionRow& row) {
  field("id", row.id);
  field("questionDes", row.questionDes);
  field("answers", row.answers);
  field("right", row.right, {0, 2});
  // Leaves exactly two answers, so that both indexes are valid: missing ones become empty strings
  // and surplus ones are dropped.
  row.answers.resize(2);
}

// `Row` selects the table and has to be named by the caller, as it cannot be deduced from the
// condition. The rows keep the table's order.
template <class Row>
static std::vector<const Row*> rowsWhere(auto fits) {
  std::vector<const Row*> rows;
  for (const Row& row : config::table<Row>())
    if (fits(row)) rows.push_back(&row);
  return rows;
}

namespace fubensReader {

const DungeonRow* getFubenConfig(std::int64_t id) { return config::table<DungeonRow>().find(id); }

std::string getFubenNameById(std::int64_t id) {
  const DungeonRow* row = getFubenConfig(id);
  return row ? row->name : "";
}

std::vector<const DungeonRow*> getStages() {
  return rowsWhere<DungeonRow>([](const DungeonRow& row) { return !row.stage.empty() && row.scene != 0; });
}

// Several rows may share a kind; the first in table order is taken. An empty kind would match rows
// that are no stage.
const DungeonRow* findStage(std::string_view kind) {
  const auto rows = rowsWhere<DungeonRow>([kind](const DungeonRow& row) { return row.stage == kind; });
  return rows.empty() ? nullptr : rows.front();
}

// If rows 12 and 15 name cavern 3, its first floor is row 12. As 0 is the default of `cavern`,
// asking for 0 collects the dungeons outside any cavern.
std::vector<const DungeonRow*> getFloors(int cavernId) {
  return rowsWhere<DungeonRow>([cavernId](const DungeonRow& row) { return row.cavern == cavernId; });
}

const QuestionRow* findQuestion(std::int64_t id) { return config::table<QuestionRow>().find(id); }

std::vector<const QuestionRow*> getQuestions() {
  return rowsWhere<QuestionRow>([](const QuestionRow&) { return true; });
}

}  // namespace fubensReader

std::vector<const DungeonRow*> CopyConfig::getInfoByCopyType(int copyType) {
  return rowsWhere<DungeonRow>([copyType](const DungeonRow& row) { return row.copyType == copyType; });
}
