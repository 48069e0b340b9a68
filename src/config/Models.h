// Animated models: their files, sizes and skins.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct ModelTouch {
  double width = 0, height = 0, pixX = 0, pixY = 0;
};

struct Model {
  static constexpr const char* FILE = "tables/models.json";

  int id = 0;
  std::string set;                   // the category: body, npc, mount, boss, ride
  int kind = 0;                      // 0 a skeleton, 1 frames, 2 a picture
  std::string src;                   // of a skeleton "EntityModel/<src>_<face>.json", else the file
  double uiScale = 1;                // scale in windows
  double methodScale = 0.4;          // scale on the formation board
  std::map<std::string, int> skins;  // how many looks each body part has, counted from 1

  // On the map
  double scale = 1;
  std::optional<ModelTouch> touch;  // of a picture; by default its size
  std::string frameName;            // "gate_%d.png" in the sheet `src`
  int frameCount = 0;
  std::vector<int> faces;  // the skeletons that it has; empty: all five
  double runSpeed = 240;   // pixels a second that the feet of its "move" cover at scale 1
  bool onGround = false;   // a monster that lies flat, under all entities

  // Effects of states and skills
  std::string action;
  int addPlace = 1;      // `MapLayers`
  std::string hitPlace;  // a custom point of the entity's model
  int repeatCount = 1;
  int target = 0;     // 0: on the attacker; 1: on the first target; 2: on each
  int adjustDir = 0;  // 1: turned towards the target; 2: away from it
  bool knifeLight = false, hideBody = false, blinkTarget = false, shakeScreen = false;
  double delay = 0;            // seconds
  std::vector<int> alsoPlays;  // the further rows of its step
  int throwKind = 0;           // 1, 2: stays at the attacker; 3, 4: flies to the target; 5, 6: and past it
  std::string fromKey, toKey;  // the custom points between which it flies
};

namespace modelResReader {

/// Null for ids without a row. A carriage has one row, whoever sits in it.
const Model* getModelConfig(std::int64_t modelId);

/// A player in a carriage.
struct Rider {
  bool isWoman = false;
  int hair = 0;  // 0 is what the figure comes with
};
/// The id of a carriage with two players in it: that of its row, and a digit for each of them.
int withRiders(int modelId, const std::array<Rider, 2>& riders);
/// The file of a model that is a picture. That of a carriage is painted with its players.
std::string getPicture(std::int64_t modelId);

/// The models of people and beasts, without effects and things that are a mere picture.
std::vector<const Model*> getFigures();

struct Files {
  std::string skeleton, sheet;
};
/// Both empty for a model that has no skeleton of that face.
Files getModelFileName(std::int64_t modelId, int face);
/// The skin file for look `index` of the body part `key`; empty when there is no such look.
std::string getModelChangeFile(std::int64_t modelId, int face, std::string_view key, int index);
double getModelUIScale(std::int64_t modelId);
double getMethodModelScale(std::int64_t modelId);

}  // namespace modelResReader
