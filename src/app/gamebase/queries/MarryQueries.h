#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"
#include "config/Attrs.h"

/// Marriage, with the couple's heart and the wedding ring.
struct MarryQueries {
  Query<bool()> isMarry;
  Query<std::vector<std::string>()> getRules;
  Query<std::vector<std::string>()> getRecords;  // the couple's story, oldest first
  Query<bool()> isInWedding;
  Query<std::optional<int>()> getCurWeddingRecordId;

  // The lovers' heart
  Query<bool(int level)> isMaxLevel;
  Query<std::vector<AttrValue>(int level)> getSingleAttrByLevel;
  Query<int()> getLoverHeartTaskId;
  Query<bool()> isTaskHadCompleted;

  // What a ring's level and stars add
  Query<std::vector<AttrValue>(int level, int star)> getMarryRingAttrByLevelStar;
  Query<std::int64_t(int level, int star)> getMarryRingFightByLevelStar;

  static MarryQueries sample();
};
