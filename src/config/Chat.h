// The chat's table: what counts as an advertisement, and the maps that have a description.
#pragma once

#include <map>
#include <string>
#include <vector>

struct ChatTable {
  static constexpr const char* FILE = "tables/chat.json";

  struct AdRule {
    std::string reg;   // a search pattern, as `TextPattern` reads it
    double point = 0;  // its weight; 1 makes an advertisement
  };

  std::vector<AdRule> ads;
  std::vector<std::vector<AdRule>> adGroups;  // of each group only the first match counts
  std::map<int, int> crossDesc;               // map id to the daily target that describes it
};

const ChatTable& chatTable();
