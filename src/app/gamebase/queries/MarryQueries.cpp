/*
 * Sample answers for a wedding in progress; isMarry is left unassigned and so answers false.
 */
#include "app/gamebase/queries/MarryQueries.h"

MarryQueries MarryQueries::sample() {
  MarryQueries marry;
  marry.isInWedding.answer(true);
  marry.getRules.answer(
      {"两位未婚的好友可以结缘。", "求婚须备同心戒，应允即成婚。", "婚后可同闯情缘副本，共养同心。"});
  marry.getRecords.answer({"三月初三　相识于芦汀渡口", "五月初五　互赠红芍药九十九朵", "七月初七　喜结良缘"});
  // Level 9 can still grow, 10 and above cannot; the attributes below ignore the level.
  marry.isMaxLevel = [](int level) { return level >= 10; };
  marry.getSingleAttrByLevel.answer({{9, 360}, {15, 42}, {16, 28}});
  marry.getMarryRingAttrByLevelStar.answer({{9, 180}, {15, 18}});
  marry.getMarryRingFightByLevelStar.answer(360);
  return marry;
}
