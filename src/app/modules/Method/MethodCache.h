#pragma once

#include <vector>

#include "config/Formations.h"
#include "schema/binary/battlearray.h"

/// The player's formations and one line-up, as the server last reported them, and what the formation screens
/// share. Answers that come before the first full report are dropped.
class MethodCache {
 public:
  void clear() { *this = {}; }

  /// Replaces everything. Its line-up is the one for attack.
  void setMethodData(const Protos::ServerRetBattleArrayInfo& message);
  /// Updates or appends one learned formation.
  void setOnlyMethod(const Protos::ServerSendBattleArrayInfo& message);
  /// Replaces the line-up by that of the type last given to `expectLineUp`.
  void setZfPosList(const Protos::ServerRetBattleArrayPosInfo& message);
  /// The server's answer does not say which line-up it holds, so each request is noted here.
  void expectLineUp(LineUpType type) { expectedType_ = type; }

  /// The learned formations.
  const std::vector<Protos::CommZFData>& getZfList() const { return state_.zfList; }
  /// Null for a formation that is not learned. The pointer lasts until the next message.
  const Protos::CommZFData* getOnlyMethod(std::int64_t id) const;

  // The line-up: that for attack, unless the formation window has asked for the other since.

  LineUpType getLineUpType() const { return lineUpType_; }
  /// 0 before the first report.
  int getBattleArrayId() const { return static_cast<int>(state_.battleArrayId); }
  /// The player's own position; 0 before the first report.
  int getActorPosIdx() const { return state_.actorPosIdx; }
  /// The knights and their positions.
  const std::vector<Protos::CommZFPosData>& getZfPosList() const { return state_.zfPosList; }
  /// Always for attack.
  bool isInLineUp(std::int64_t knightId) const;

  // Kept for the screens

  /// The tab of the formation window, under which it saves.
  LineUpType getIndex() const { return index_; }
  void setIndex(LineUpType type) { index_ = type; }
  /// False while the formation window has unsaved changes.
  bool getClickBool() const { return clickBool_; }
  void setClickBool(bool isSaved) { clickBool_ = isSaved; }

 private:
  Protos::ServerRetBattleArrayInfo state_;
  bool hasState_ = false;
  std::vector<Protos::CommZFPosData> attackers_;
  LineUpType lineUpType_ = LineUpType::attack, expectedType_ = LineUpType::attack;
  LineUpType index_ = LineUpType::attack;
  bool clickBool_ = true;
};

namespace Cache {
MethodCache& methodCache();
}
