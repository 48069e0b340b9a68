#pragma once

#include "schema/remote/gamemsg.h"

/// The challenges that the player has bought and used in the gold dungeon, and its opening hours.
class GoldCopyCache {
 public:
  static constexpr int FREE_CHALLENGES = 1, MAX_PURCHASES = 1;

  /// Raises `COPY_GOLDCOPY_INFO`.
  void setInfo(const Proto::Game::SGoldCopyInfo& info);
  int getHasBuyTime() const { return info_.challengeTimes; }
  int getEnterTimes() const { return info_.enterTimes; }
  /// How many challenges are left.
  std::int64_t getChallengeTimes() const {
    return std::int64_t{info_.challengeTimes} - info_.enterTimes + FREE_CHALLENGES;
  }
  bool isFinishCopyGold() const { return info_.enterTimes >= FREE_CHALLENGES + MAX_PURCHASES; }

  /// Raises `COPY_GOLDCOPY_DETAIL`.
  void setDetail(const Proto::Game::SGoldCopyDetail& detail);
  const Proto::Game::SGoldCopyDetail& getDetail() const { return detail_; }

  /// Raises `COPY_GOLDCOPY_TIMEINFO`.
  void setTimeInfo(const Proto::Game::SGoldCopyStart& times);
  const Proto::Game::SGoldCopyStart& getTimeInfo() const { return times_; }

 private:
  Proto::Game::SGoldCopyInfo info_;
  Proto::Game::SGoldCopyDetail detail_;
  Proto::Game::SGoldCopyStart times_;
};
