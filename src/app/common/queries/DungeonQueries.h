#pragma once

#include <array>
#include <optional>

#include "app/common/FeatureQueries.h"
#include "app/gamedefine/server/SystemParamDef.h"

/// What the NPC dialog asks of the dungeons.
struct DungeonQueries {
  struct Question {
    int questionIdx = 0;
    int flag = 0;                  // 1: the answers stand in their order; else they are swapped
    std::string questionDes = {};  // markup
    std::array<std::string, 2> answers = {};
  };

  // TODO(dungeons): ask the dungeon cache for these three.
  /// Nothing once it has been answered.
  Query<std::optional<Question>()> getCurQuestionConfig;
  Query<Define::EFubenResuceStatus()> getFubenResuceState;
  Query<bool()> getIsInQiYuFuBen;
  // TODO(dungeons): ask `isOpenedAny` of the entrance manager.
  Query<bool()> isEntranceOpened;
};
