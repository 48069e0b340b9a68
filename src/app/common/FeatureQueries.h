// Queries about features that this game does not have: constellations, god-hood, marriage, pets.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct DiscountCard {
  std::string name = {};
  int effect = 100;  // the price with it, in percent
  int itemCode = 0;
  bool isNoUsed = false;  // the entry for buying without a card
};

/// Every default is false, empty or 0. Add further queries here.
class FeatureQueries {
 public:
  virtual ~FeatureQueries() = default;

  virtual std::int64_t getGodShipAllFight() const { return 0; }
  virtual bool getIsHaveOneCanOperate() const { return false; }  // a god-hood upgrade is available
  virtual bool isGalaxyNeedInit() const { return false; }
  virtual bool isStarOpen() const { return false; }
  /// In the buy window's order; it preselects the last.
  virtual std::vector<DiscountCard> getDiscountCards() const { return {}; }
  virtual std::int64_t getGuildContribution() const { return 0; }
  virtual bool isCurUpgrade(std::string_view) const { return false; }  // of an activity, by its key
  virtual bool isMarry() const { return false; }
  virtual bool isInWedding() const { return false; }
};

const FeatureQueries& featureQueries();
/// For tests: replaces the answers.
void setFeatureQueries(std::unique_ptr<FeatureQueries> queries);
