// What screens ask of features that this world does not have: constellations, god-hood, marriage, pets.
#pragma once

#include <cstdint>
#include <memory>

/// Every answer is no, none or 0. Whoever needs another question adds it here.
class FeatureQueries {
 public:
  virtual ~FeatureQueries() = default;

  virtual std::int64_t getGodShipAllFight() const { return 0; }
  virtual bool getIsHaveOneCanOperate() const { return false; }  // something of the god-hood can be raised
  virtual bool isGalaxyNeedInit() const { return false; }
  virtual bool isStarOpen() const { return false; }
  virtual bool isMarry() const { return false; }
  virtual bool isInWedding() const { return false; }
};

const FeatureQueries& featureQueries();
/// Tests answer for themselves.
void setFeatureQueries(std::unique_ptr<FeatureQueries> queries);
