#pragma once

#include <map>
#include <memory>

#include "app/gamedefine/server/SystemParamDef.h"

class Controller;

/// Owns the controllers of the entrance windows, and keeps at most one of them open.
class CopyEntranceManager {
 public:
  CopyEntranceManager();

  /// A kind without an entrance only closes the open one.
  void showEntrance(Define::ECopyType kind);
  void hideEntrance();
  bool isOpenedAny() const;
  /// Null for a kind without an entrance.
  Controller* getCopyEntranceByType(Define::ECopyType kind) const;
  /// Closes the entrance, and drops the gold dungeon's end panel if it is still to come.
  void hide();

 private:
  std::map<Define::ECopyType, std::shared_ptr<Controller>> entrances_;
  Controller* open_ = nullptr;
};
