// What screens ask of features that this world does not have: constellations, god-hood, marriage, pets.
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

/// Every answer is no, none or 0. Whoever needs another question adds it here.
class FeatureQueries {
 public:
  virtual ~FeatureQueries() = default;

  virtual std::int64_t getGodShipAllFight() const { return 0; }
  virtual bool getIsHaveOneCanOperate() const { return false; }  // something of the god-hood can be raised
  virtual bool isGalaxyNeedInit() const { return false; }
  virtual bool isStarOpen() const { return false; }
  /// As the buy window lists them; it begins with the last.
  virtual std::vector<DiscountCard> getDiscountCards() const { return {}; }
  virtual std::int64_t getGuildContribution() const { return 0; }
  virtual bool isCurUpgrade(std::string_view) const { return false; }  // of an activity, by its key
  virtual bool isMarry() const { return false; }
  virtual bool isInWedding() const { return false; }
};

const FeatureQueries& featureQueries();
/// Tests answer for themselves.
void setFeatureQueries(std::unique_ptr<FeatureQueries> queries);
