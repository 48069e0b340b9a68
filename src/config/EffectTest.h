// The effects that the test window plays, by category.
#pragma once

#include <string>
#include <vector>

struct EffectTest {
  static constexpr const char* FILE = "tables/effectTest.json";

  struct Entry {
    std::string caption;
    std::vector<std::string> effects;  // ".effect" files, played together
    std::vector<int> rotation;         // degrees; two numbers are the ends of a random range
  };
  std::vector<Entry> skill, ui, boss, hit, scene, buff, light;

  static const EffectTest& get();
};
