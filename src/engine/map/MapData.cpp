#include "engine/map/MapData.h"

#include <charconv>
#include <filesystem>
#include <unordered_map>

#include "engine/files/Xml.h"

namespace pv {
namespace {

constexpr std::uint32_t turned = 0xF0000000;  // the editor's marks for mirrored and turned tiles
constexpr int maxSide = 4096;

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
    map_.width = side(root, "width"), map_.height = side(root, "height");
    map_.tileWidth = side(root, "tilewidth"), map_.tileHeight = side(root, "tileheight");
    map_.sharedMapId = property(root, "sharedMapId");
    if (map_.sharedMapId.empty()) map_.sharedMapId = std::filesystem::path(file_.path()).stem().string();
    map_.bigMap = property(root, "bigMap") == "true";
    map_.types.assign(static_cast<std::size_t>(map_.width) * map_.height, TitleTypenSuccess);
    for (const auto set : root.children("tileset")) readTiles(set);
    for (const auto layer : root.children("layer")) {
      const std::string_view name = layer.attribute("name").value();
      if (name == "obstacle") readObstacles(layer);
      if (name == "randmap") map_.hasRandom = true;
    }
    for (const auto layer : root.children("objectgroup")) {
      if (std::string_view(layer.attribute("name").value()) == "entity") map_.hasEntities = true;
    }
    return std::move(map_);
  }

 private:
  int side(pugi::xml_node node, const char* attribute) const {
    const double value = file_.number(node, attribute, 0);
    if (value >= 1 && value <= maxSide && value == std::floor(value)) return static_cast<int>(value);
    throw file_.error(
        node, std::string(attribute) + " must be a whole number from 1 to " + std::to_string(maxSide));
  }

  void readTiles(pugi::xml_node set) {
    if (set.attribute("source")) throw file_.error(set, "tile sets must lie inside the map");
    const auto first = set.attribute("firstgid").as_uint();
    for (const auto tile : set.children("tile")) {
      const std::string kind = property(tile, "kind");
      if (kind.empty()) continue;
      if (kind.size() != 1 || kind[0] < '0' || kind[0] > '2') {
        throw file_.error(tile, "kind must be 0 (blocked), 1 (water) or 2 (cover)");
      }
      kinds_[first + tile.attribute("id").as_uint()] = static_cast<PathFinderTitleType>(kind[0] - '0');
    }
  }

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
      if (fault != std::errc()) break;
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
      map_.types[i] = kind == kinds_.end() ? TitleTypenNotMove : kind->second;
    }
    map_.hasObstacles = true;
  }

  XmlFile file_;
  MapData map_;
  std::unordered_map<std::uint32_t, PathFinderTitleType> kinds_;
};

}  // namespace

std::shared_ptr<const MapData> MapData::read(const std::string& path) {
  return std::make_shared<const MapData>(Reader(path).read());
}

}  // namespace pv
