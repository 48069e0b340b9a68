/*
 * Loads battle formations, checks their positions while reading, and answers what a formation
 * gives at a position and level. Values by level go through `valueAt`, so a level outside a list
 * counts as 0.
 */
#include "config/Formations.h"

#include "config/EntryAt.h"

static void readFields(config::Fields& field, Formation::Bonus& bonus) {
  field("type", bonus.type);
  field("value", bonus.value);
}

static void readFields(config::Fields& field, Formation::Material& material) {
  field("id", material.id);
  field("addExp", material.addExp, {1, 1e6});
}

static void readFields(config::Fields& field, Formation& row) {
  int type = 0;
  field("id", row.id);
  field("name", row.name);
  field("type", type);
  row.type = Formation::Type{type};
  field("posList", row.posList);
  field("learnMaterial", row.learnMaterial);
  field("exps", row.exps);
  field("upItems", row.upItems);
  field("attrs", row.attrs);
  // Needs `posList` to be filled already. The list 1, 5, 5 is refused because 5 occurs twice, and
  // 0 because it is below 1; an empty list passes.
  for (const int position : row.posList)
    if (position < 1 || position > Formation::POSITIONS || std::ranges::count(row.posList, position) > 1)
      throw pv::Error("positions are the numbers 1 to 9, each at most once");
}

int Formation::Bonus::at(int level) const { return config::valueAt(value, level); }

bool Formation::hasPosition(int position) const { return std::ranges::count(posList, position) > 0; }

int Formation::expAt(int level) const { return config::valueAt(exps, level); }

// Several bonuses of a position may raise the same attribute, so they are summed. One with the
// values 5 and 10 adds 10 at level 2 and nothing at level 3.
int Formation::bonusAt(int position, int attribute, int level) const {
  int sum = 0;
  if (const auto bonuses = attrs.find(position); bonuses != attrs.end())
    for (const Bonus& bonus : bonuses->second)
      if (bonus.type == attribute) sum += bonus.at(level);
  return sum;
}

const Formation::Bonus* Formation::firstBonus(int position) const {
  const auto bonuses = attrs.find(position);
  // The order of the tests matters: the iterator may be used only once it is known not to be the
  // end, and `front` needs a list with entries.
  return bonuses == attrs.end() || bonuses->second.empty() ? nullptr : &bonuses->second.front();
}

const config::Table<Formation>& battlearrayconfig::battleArrayInfo() { return config::table<Formation>(); }

const Formation& battlearrayReader::get(std::int64_t id) {
  // One default formation stands in for all unknown ids. It is static so that the returned
  // reference stays valid after the call.
  static const Formation unknown;
  const Formation* row = battlearrayconfig::battleArrayInfo().find(id);
  return row ? *row : unknown;
}
