#pragma once

#include <map>

#include "app/modules/Method/MethodItem/FormationBoard.h"
#include "engine/widgets/ScrollView.h"

/// The player and the knights of the team, beside the board. Those who don't stand on it can be dragged
/// there.
class KnightColumn {
 public:
  /// `onChange` is called when a knight is dragged out of the column.
  KnightColumn(std::shared_ptr<pv::ScrollView> list, FormationBoard& board, std::function<void()> onChange)
      : list_(std::move(list)), board_(board), onChange_(std::move(onChange)) {}

  /// Builds the cells anew. The board must have been laid out first, which ends a drag from an old cell.
  void updateKeHero();
  /// Marks and disables the cells of the knights on the board.
  void upDataHeroBtnData();

 private:
  Layout addCell(int modelId, const std::string& name, int level);
  void addRecruitEntry();
  double nextRowY() const;
  void onCellTouch(int knightId, pv::Widget& cell, pv::TouchPhase phase);

  std::shared_ptr<pv::ScrollView> list_;
  FormationBoard& board_;
  std::function<void()> onChange_;
  std::map<int, Layout> cells_;  // by knight
  pv::Point scrolledAtLift_;
};
