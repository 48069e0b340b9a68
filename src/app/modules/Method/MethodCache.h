#pragma once

#include <map>
#include <vector>

#include "config/Formations.h"
#include "schema/binary/battlearray.h"

/// The player's formations and line-ups, as the server last reported them. What comes before the first full
/// report is dropped.
class MethodCache {
 public:
  /// A formation, the player's position on it, and the knights with theirs.
  using LineUp = Protos::ServerRetBattleArrayPosInfo;

  /// Replaces everything. The report has the line-up for attack alone.
  void setMethodData(const Protos::ServerRetBattleArrayInfo& message);
  /// Updates or appends one learned formation.
  void setOnlyMethod(const Protos::ServerSendBattleArrayInfo& message);
  void setLineUp(LineUpType type, const LineUp& lineUp);
  /// The one that the formation window shows, or has shown last. A line-up that comes unasked is taken for
  /// it.
  LineUpType getIndex() const { return index_; }
  void setIndex(LineUpType type) { index_ = type; }

  /// The learned formations.
  const std::vector<Protos::CommZFData>& getZfList() const { return learned_; }
  /// Null for a formation that is not learned. The pointer lasts until the next message.
  const Protos::CommZFData* getOnlyMethod(std::int64_t id) const;

  /// Null for one that the server has not told yet. The pointer lasts until the next message.
  const LineUp* getLineUp(LineUpType type) const;
  /// Whether the knight stands in the line-up for attack.
  bool isInLineUp(std::int64_t knightId) const;

 private:
  std::vector<Protos::CommZFData> learned_;
  std::map<LineUpType, LineUp> lineUps_;
  LineUpType index_ = LineUpType::attack;
  bool hasState_ = false;
};

namespace Cache {
MethodCache& methodCache();
}
