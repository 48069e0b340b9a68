/*
 * Digs a dungeon from a seed, or reads one from text, and puts it in place of a map's tiles. A
 * plan starts as solid wall; `dig` opens rooms one by one, joins each later one to a room already
 * there and finally removes thin walls. RandomMap turns the plan into new map data, drops the
 * cached pieces of its small map and passes the data to its callback.
 */
#include "engine/map/RandomMap.h"

#include <charconv>
#include <random>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/map/MapData.h"
#include "engine/map/MapGround.h"

namespace pv {
namespace {

constexpr int maxSide = 256;

struct Room {
  int x, y, width, height;
  int centreX() const { return x + width / 2; }
  int centreY() const { return y + height / 2; }
  // Touching counts as near, hence `<=`: a room at x 1 with width 3 covers columns 1 to 3, so x 4
  // is too near for a neighbour in the same rows and x 5 is not.
  bool near(const Room& other) const {  // a wall must stay between them
    return x <= other.x + other.width && other.x <= x + width && y <= other.y + other.height &&
           other.y <= y + height;
  }
};

// The clip keeps the outermost ring as wall: in a plan 10 wide, columns 1 to 8 can be opened.
void clear(DungeonPlan& plan, int x, int y, int width, int height) {
  for (int row = std::max(y, 1); row < std::min(y + height, plan.height - 1); ++row) {
    for (int column = std::max(x, 1); column < std::min(x + width, plan.width - 1); ++column) {
      plan.floor[static_cast<std::size_t>(row) * plan.width + column] = 1;
    }
  }
}

/// Two tiles wide, so that somebody who stands in a passage does not close it.
void join(DungeonPlan& plan, const Room& a, const Room& b, bool acrossFirst) {
  // With `acrossFirst` the legs follow row y1 and column x2, else column x1 and row y2. The extra
  // 2 in each length covers the corner where they meet.
  const int x1 = a.centreX(), y1 = a.centreY(), x2 = b.centreX(), y2 = b.centreY();
  clear(plan, std::min(x1, x2), acrossFirst ? y1 : y2, std::abs(x1 - x2) + 2, 2);
  clear(plan, acrossFirst ? x2 : x1, std::min(y1, y2), 2, std::abs(y1 - y2) + 2);
}

}  // namespace

DungeonPlan DungeonPlan::dig(int width, int height, int rooms, int minRoom, int maxRoom, std::uint32_t seed) {
  DungeonPlan plan;
  // At least 5 tiles a side keep `largest` at 3 or more; below 2 the bounds of the next clamps
  // would be reversed, which is undefined.
  plan.width = std::clamp(width, 5, maxSide);
  plan.height = std::clamp(height, 5, maxSide);
  plan.floor.resize(static_cast<std::size_t>(plan.width) * plan.height);
  const int largest = std::min(plan.width, plan.height) - 2;
  minRoom = std::clamp(minRoom > 0 ? minRoom : 4, 2, largest);
  maxRoom = std::clamp(maxRoom > 0 ? maxRoom : 9, minRoom, largest);
  // minstd_rand turns a seed of 0 into 1, so without the + 1 the seeds 0 and 1 would give the same
  // plan.
  std::minstd_rand chance(seed + 1);
  const auto between = [&](int low, int high) {
    return low + static_cast<int>(chance() % static_cast<unsigned>(high - low + 1));
  };

  std::vector<Room> dug;
  const int wanted = std::clamp(rooms > 0 ? rooms : 8, 1, 1000);
  // A crowded plan runs out of tries and keeps fewer rooms: 8 wanted rooms get 240 tries. The
  // first try can't collide, so there is at least one room.
  for (int tries = wanted * 30; tries > 0 && static_cast<int>(dug.size()) < wanted; --tries) {
    Room room{0, 0, between(minRoom, maxRoom), between(minRoom, maxRoom)};
    room.x = between(1, plan.width - 1 - room.width);
    room.y = between(1, plan.height - 1 - room.height);
    if (std::any_of(dug.begin(), dug.end(), [&](const Room& other) { return room.near(other); })) continue;
    clear(plan, room.x, room.y, room.width, room.height);
    if (!dug.empty()) {
      const auto distance = [&](const Room& other) {
        return std::abs(other.centreX() - room.centreX()) + std::abs(other.centreY() - room.centreY());
      };
      const auto closer = [&](const Room& a, const Room& b) { return distance(a) < distance(b); };
      join(plan, room, *std::min_element(dug.begin(), dug.end(), closer), chance() % 2);
      // Some ways round, so that not every room is a dead end.
      if (dug.size() % 4 == 3) join(plan, room, dug[chance() % dug.size()], chance() % 2);
    }
    // Added after its joins, or the room would be its own nearest.
    dug.push_back(room);
  }
  // Walls of a single tile look like mistakes: open them.
  for (int y = 1; y < plan.height - 1; ++y) {
    for (int x = 1; x < plan.width - 1; ++x) {
      // A tile opened here counts as floor for the tiles scanned after it. It touches floor on two
      // opposite sides, so the plan stays connected.
      auto* tile = &plan.floor[static_cast<std::size_t>(y) * plan.width + x];
      if ((tile[-1] && tile[1]) || (tile[-plan.width] && tile[plan.width])) *tile = 1;
    }
  }
  return plan;
}

std::optional<DungeonPlan> DungeonPlan::read(std::string_view text) {
  DungeonPlan plan;
  const char* const end = text.data() + text.size();
  const auto [comma, noWidth] = std::from_chars(text.data(), end, plan.width);
  if (noWidth != std::errc() || comma == end || *comma != ',') return {};
  const auto [colon, noHeight] = std::from_chars(comma + 1, end, plan.height);
  if (noHeight != std::errc() || colon == end || *colon != ':') return {};
  // Must precede the product below, which then can't exceed 65536.
  if (plan.width < 1 || plan.height < 1 || plan.width > maxSide || plan.height > maxSide) return {};
  if (end - colon - 1 != plan.width * plan.height) return {};
  for (const char* digit = colon + 1; digit != end; ++digit) {
    if (*digit != '0' && *digit != '1') return {};
    plan.floor.push_back(*digit == '1');
  }
  return plan;
}

// The inverse of `read`: 3 by 1 tiles with floor in the middle give `3,1:010`. An empty plan gives
// `0,0:`, which `read` refuses.
std::string DungeonPlan::text() const {
  std::string text = std::to_string(width) + "," + std::to_string(height) + ":";
  for (const auto tile : floor) text += tile ? '1' : '0';
  return text;
}

std::shared_ptr<const MapData> DungeonPlan::applyTo(const MapData& map) const {
  auto data = std::make_shared<MapData>(map);
  data->width = width;
  data->height = height;
  data->types.clear();
  data->ground.clear();
  data->things.clear();
  for (const auto isFloor : floor) {
    data->types.push_back(isFloor ? TitleTypenSuccess : TitleTypenRandNotMove);
    data->ground.push_back(isFloor ? GroundKind::Floor : GroundKind::Rock);
  }
  return data;
}

RandomMap::RandomMap(std::shared_ptr<const MapData> data,
                     std::function<void(std::shared_ptr<const MapData>)> use)
    : data_(std::move(data)), use_(std::move(use)) {}

void RandomMap::generate(int roomCount, int minRoomSize, int maxRoomSize) {
  const auto seed = static_cast<std::uint32_t>(static_cast<std::uint64_t>(millisecondNow()));
  use(DungeonPlan::dig(data_->width, data_->height, roomCount, minRoomSize, maxRoomSize, seed));
}

void RandomMap::generateByTiles(std::string_view text) {
  if (auto plan = DungeonPlan::read(text)) return use(std::move(*plan));
  Log::line("the layout of this dungeon can't be read; it stays as it was");
}

void RandomMap::use(DungeonPlan plan) {
  // The callback comes last, so that it finds the new plan and no pieces of the old one.
  plan_ = std::move(plan);
  data_ = plan_.applyTo(*data_);
  smallPieces_ = nullptr;
  use_(data_);
}

Node::Ptr RandomMap::getRandSmallMap(double scale) {
  // Kept out of the condition below, where `||` would skip the exchange while there are no pieces.
  // The scale would go unrecorded, and the next call would discard the new pieces.
  const bool isOtherScale = std::exchange(smallScale_, scale) != scale;
  if (!smallPieces_ || isOtherScale) smallPieces_ = std::make_shared<MapGround::Pieces>();
  return make<MapGround>(data_, scale, smallPieces_);
}

}  // namespace pv
