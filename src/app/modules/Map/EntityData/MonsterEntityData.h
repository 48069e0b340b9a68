#pragma once

#include "app/modules/Map/EntityData/MoveableEntityData.h"

struct Model;
struct MonsterRow;

/// A monster on the map. It never walks, and takes its name from its row of the monster table.
class MonsterEntityData : public MoveableEntityData {
 public:
  bool getMoveable() const override { return false; }
  /// Empty without a row.
  std::string getName() const override;

  /// Null until the creator sets it.
  const MonsterRow* getBossInfo() const { return bossInfo_; }
  void setBossInfo(const MonsterRow* row) { bossInfo_ = row; }
  /// Both are -1 without a row.
  int getBossCode() const;
  int getBossAttackMode() const;
  const Model& getBossModelInfo() const;
  std::optional<int> getMonsterType() const override;
  double getModelScale() const { return 1; }

 private:
  const MonsterRow* bossInfo_ = nullptr;
};
