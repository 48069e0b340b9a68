// Clothes, weapons and wings that are frame animations. Those of skeletons are skins: see `Models.h`.
#pragma once

#include <map>
#include <string>
#include <vector>

struct RoleModels {
  static constexpr const char* FILE = "tables/roleModels.json";

  struct Entry {
    std::string path;                                  // with %s for a model's name
    bool divCareer = false;                            // false: all careers use the variant 0
    std::map<int, std::vector<std::string>> variants;  // model names by career
  };

  std::string defaultClothes, defaultWeapon, defaultWing;  // keys of `models`
  std::map<std::string, Entry> models;
};

const RoleModels& roleModels();
