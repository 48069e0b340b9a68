/*
 * Serves the settings of the love date from one record: the carriages, the place of the NPC and
 * the number of refreshes. The getters read from that record on each call, while the heart's
 * outline is fixed in the code.
 */
#include "config/Carriages.h"

#include "config/Table.h"

static void readFields(config::Fields& field, CarriageRow& row) {
  field("type", row.type, {1, 3});
  field("name", row.name);
  field("unit", row.unit, {1, 3});
  field("cost", row.cost, {0, 1'000'000'000});
  field("bossId", row.bossId);
  field("rideModelId", row.rideModelId);
  field("reward", row.reward);
  field("toPlayerReward", row.toPlayerReward);
}

namespace DateConfig {
namespace {

// The whole file is a single record, with the carriages as a list inside it, so they have no table
// of their own to search by id.
struct DateRules {
  static constexpr const char* FILE = "tables/carriages.json";
  std::vector<CarriageRow> cars;
  int map = 0, x = 0, y = 0;
  int range = 0, refresh = 0;
};

void readFields(config::Fields& field, DateRules& row) {
  field("cars", row.cars);
  field("map", row.map);
  field("x", row.x);
  field("y", row.y);
  field("range", row.range);
  field("refresh", row.refresh);
}

const DateRules& rules() { return config::record<DateRules>(); }

}  // namespace

const CarriageRow* getCarriageConfigByType(int type) {
  const auto& cars = rules().cars;
  // A plain search by `type`; the pointer returned leads into the record's list.
  const auto row = std::ranges::find(cars, type, &CarriageRow::type);
  return row == cars.end() ? nullptr : &*row;
}

// The two sides' rewards are separate texts in the same row, parsed anew on each call.
std::vector<Reward> getRewards(int type, bool initiative) {
  const CarriageRow* const row = getCarriageConfigByType(type);
  if (!row) return {};
  return FixedGiftBagConfig::parseRewards(initiative ? row->reward : row->toPlayerReward);
}

int getLoveTaskMapId() { return rules().map; }

pv::Point getNpcPosition() { return {static_cast<double>(rules().x), static_cast<double>(rules().y)}; }

double getDistance() { return rules().range; }

int getRefreshNum() { return rules().refresh; }

// The order of the points is the order of drawing. They start on the axis at (0, 246), bulge out
// to x = 192 at y = 203 and return to the axis at (0, 17). Negating x gives the left half, which
// meets this one at both ends.
const std::vector<pv::Point>& getConfigDots() {
  static const std::vector<pv::Point> dots{
      {0, 246},   {6, 256},   {12, 261},  {15, 266},  {20, 272},  {24, 274},  {33, 282},  {43, 289},
      {54, 294},  {63, 298},  {74, 300},  {86, 301},  {98, 302},  {107, 302}, {118, 301}, {123, 299},
      {134, 295}, {145, 290}, {152, 285}, {163, 274}, {171, 267}, {180, 252}, {186, 241}, {189, 229},
      {192, 203}, {186, 167}, {182, 161}, {168, 142}, {159, 131}, {156, 129}, {149, 122}, {141, 116},
      {121, 102}, {114, 98},  {102, 91},  {95, 85},   {88, 79},   {70, 69},   {61, 63},   {52, 54},
      {43, 48},   {32, 43},   {22, 35},   {16, 28},   {6, 22},    {0, 17}};
  return dots;
}

}  // namespace DateConfig
