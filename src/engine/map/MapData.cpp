/*
 * Reads a Tiled map into a `MapData` and rejects what the engine can't use. `Reader` checks the
 * measures first, then collects what the tile sets say about each tile id, and only then goes
 * through the layers, which look their tiles up in those tables. The obstacle layer sets the types
 * for movement, while the other tile layers, except "randmap", set ground and things. A `Reader`
 * serves for one `read()`, which moves the finished map out.
 */
#include "engine/map/MapData.h"

#include <charconv>
#include <filesystem>
#include <unordered_map>

#include "engine/files/Shipped.h"
#include "engine/files/Xml.h"

namespace pv {
namespace {

constexpr std::uint32_t turned = 0xF0000000;  // the editor's marks for mirrored and turned tiles
constexpr Range tilesASide{1, 512}, tileSide{8, 256}, pixelsASide{1, 32'768};
constexpr Range thingSize{0, 8}, thingCount{0, 20'000};  // the size is in tiles
// The position in this list is cast to `GroundKind`, so both must keep the same order: "sand" at
// index 1 is `GroundKind::Sand`.
constexpr std::string_view grounds[] = {"water", "sand", "floor", "earth", "grass", "field",
                                        "stone", "wood", "cliff", "rock",  "wall"};

// Empty if the property, or the whole list of properties, is missing, because pugixml lets calls
// on null nodes pass. A missing property and an empty one thus look the same.
std::string property(pugi::xml_node node, const char* name) {
  return node.child("properties")
      .find_child_by_attribute("property", "name", name)
      .attribute("value")
      .value();
}

class Reader {
 public:
  explicit Reader(const std::string& path) : file_(path, "map") {}

  MapData read() {
    const auto root = file_.root();
    if (std::string_view(root.attribute("orientation").value()) != "orthogonal") {
      throw file_.error(root, "only orthogonal maps can be read");
    }
    map_.width = side(root, "width", tilesASide);
    map_.height = side(root, "height", tilesASide);
    map_.tileWidth = side(root, "tilewidth", tileSide);
    map_.tileHeight = side(root, "tileheight", tileSide);
    // Both factors can be in range while their product is not: 512 tiles of 256 pixels would make
    // 131,072.
    const int longest = std::max(map_.width * map_.tileWidth, map_.height * map_.tileHeight);
    file_.at(root, [&] { pixelsASide.check(longest, "a side in pixels"); });
    map_.sharedMapId = property(root, "sharedMapId");
    // Without the property, "Map/mapData/cave.tmx" gets the id "cave".
    if (map_.sharedMapId.empty()) map_.sharedMapId = std::filesystem::path(file_.path()).stem().string();
    map_.bigMap = property(root, "bigMap") == "true";
    // Every tile starts as open ground, so a map without an obstacle layer can be walked
    // everywhere.
    map_.types.assign(static_cast<std::size_t>(map_.width) * map_.height, TitleTypenSuccess);
    for (const auto set : root.children("tileset")) readTiles(set);
    map_.ground.assign(map_.types.size(), GroundKind::Grass);
    // Layers are read in file order, so the ground of a later one replaces that of an earlier one,
    // while things add up.
    for (const auto layer : root.children("layer")) {
      const std::string_view name = layer.attribute("name").value();
      if (name == "randmap")
        map_.hasRandom = true;
      else if (name == "obstacle")
        readObstacles(layer);
      else
        readLooks(layer);
    }
    // Feet further down the map come later and so cover those behind them. Things in one row keep
    // the order in which they were read.
    const auto nearer = [](const MapData::Thing& a, const MapData::Thing& b) { return a.y < b.y; };
    std::stable_sort(map_.things.begin(), map_.things.end(), nearer);
    for (const auto layer : root.children("objectgroup")) {
      if (std::string_view(layer.attribute("name").value()) == "entity") map_.hasEntities = true;
    }
    return std::move(map_);
  }

 private:
  // Accepts whole numbers from 1 on, so 16.5 is refused. `readLooks()` divides by the width, which
  // must not be 0.
  int side(pugi::xml_node node, const char* attribute, Range range) const {
    const double value = file_.number(node, attribute, 0, range);
    if (value >= 1 && value == std::floor(value)) return static_cast<int>(value);
    throw file_.error(node, std::string(attribute) + " must be a whole number");
  }

  void readTiles(pugi::xml_node set) {
    if (set.attribute("source")) throw file_.error(set, "tile sets must lie inside the map");
    const auto first = set.attribute("firstgid").as_uint();
    for (const auto tile : set.children("tile")) {
      // Layers use ids that count through all tile sets: tile 4 of a set that starts at 101 is
      // 105.
      const auto id = first + tile.attribute("id").as_uint();
      if (const std::string ground = property(tile, "ground"); !ground.empty()) {
        const auto known = std::find(std::begin(grounds), std::end(grounds), ground);
        if (known == std::end(grounds)) throw file_.error(tile, "there is no ground \"" + ground + "\"");
        grounds_[id] = static_cast<GroundKind>(known - std::begin(grounds));
      }
      if (const std::string thing = property(tile, "thing"); !thing.empty()) {
        const std::string size = property(tile, "size");
        const double tiles = size.empty() ? 1 : file_.at(tile, [&] { return thingSize.parse(size, "size"); });
        file_.at(tile, [&] { Limit::pathBytes.check(thing.size(), "the length of a thing's name"); });
        // The width is still in tiles here and the position is empty; `readLooks()` fills in
        // pixels for each place where the tile lies.
        things_[id] = {thing, 0, 0, static_cast<float>(tiles)};
      }
      const std::string kind = property(tile, "kind");
      if (kind.empty()) continue;
      if (kind.size() != 1 || kind[0] < '0' || kind[0] > '2') {
        throw file_.error(tile, "kind must be 0 (blocked), 1 (water) or 2 (cover)");
      }
      // The digit is the value of the enum, so "2" becomes `TitleTypenCover`. The higher types
      // can't be given in a file.
      kinds_[id] = static_cast<PathFinderTitleType>(kind[0] - '0');
    }
  }

  // Gives one tile id per cell, row by row from the top, with 0 where no tile lies.
  std::vector<std::uint32_t> cells(pugi::xml_node layer) const {
    const auto data = layer.child("data");
    if (std::string_view(data.attribute("encoding").value()) != "csv") {
      throw file_.error(layer, "layers must be saved as CSV");
    }
    const std::string_view text = data.child_value();
    std::vector<std::uint32_t> cells;
    cells.reserve(map_.types.size());
    const char *at = text.data(), *const end = at + text.size();
    while (true) {
      while (at != end && (*at == ',' || *at == '\n' || *at == '\r' || *at == ' ' || *at == '\t')) ++at;
      std::uint32_t tile = 0;
      const auto [next, fault] = std::from_chars(at, end, tile);
      // The end of the text also ends up here, as there is no number left to parse. So does
      // anything that is no number or exceeds 32 bits, but then `at` stops short of the end.
      if (fault != std::errc()) break;
      // Mirroring and turning don't change what a tile means, and the marks would spoil the
      // lookup: 0x80000005 is tile 5.
      cells.push_back(tile & ~turned);
      at = next;
    }
    if (at == end && cells.size() == map_.types.size()) return cells;
    throw file_.error(layer, "the layer must hold " + std::to_string(map_.types.size()) + " tiles, " +
                                 std::to_string(cells.size()) + " could be read");
  }

  void readObstacles(pugi::xml_node layer) {
    const auto tiles = cells(layer);
    for (std::size_t i = 0; i < tiles.size(); ++i) {
      if (tiles[i] == 0) continue;
      const auto kind = kinds_.find(tiles[i]);
      // A tile without a `kind` blocks the way; an empty cell was skipped above and stays open.
      map_.types[i] = kind == kinds_.end() ? TitleTypenNotMove : kind->second;
    }
    map_.hasObstacles = true;
  }

  void readLooks(pugi::xml_node layer) {
    const auto tiles = cells(layer);
    for (std::size_t i = 0; i < tiles.size(); ++i) {
      if (tiles[i] == 0) continue;
      if (const auto ground = grounds_.find(tiles[i]); ground != grounds_.end())
        map_.ground[i] = ground->second;
      const auto thing = things_.find(tiles[i]);
      if (thing == things_.end()) continue;
      // In a map 20 tiles wide, cell 45 is column 5 of row 2. With tiles of 32 pixels its thing
      // stands at x 176, the middle of the tile, and y 92.8, just above its lower edge.
      const auto column = static_cast<int>(i) % map_.width, row = static_cast<int>(i) / map_.width;
      map_.things.push_back({thing->second.kind,
                             (static_cast<float>(column) + 0.5f) * static_cast<float>(map_.tileWidth),
                             (static_cast<float>(row) + 0.9f) * static_cast<float>(map_.tileHeight),
                             thing->second.width * static_cast<float>(map_.tileWidth)});
      // Checked after each thing, so that an overfull map fails early instead of filling the
      // memory first.
      file_.at(layer, [&] { thingCount.check(map_.things.size(), "the number of things"); });
    }
  }

  XmlFile file_;
  MapData map_;
  std::unordered_map<std::uint32_t, GroundKind> grounds_;
  std::unordered_map<std::uint32_t, MapData::Thing> things_;
  std::unordered_map<std::uint32_t, PathFinderTitleType> kinds_;
};

}  // namespace

std::shared_ptr<const MapData> MapData::read(const std::string& path) {
  return EngineUtil::readOrUseShipped(path,
                                      [&] { return std::make_shared<const MapData>(Reader(path).read()); });
}

}  // namespace pv
