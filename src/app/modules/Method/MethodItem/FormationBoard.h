#pragma once

#include <functional>
#include <map>
#include <optional>

#include "app/modules/Method/MethodCache.h"
#include "app/modules/Method/MethodItem/MethodWidgets.h"

/// The nine circles of the formation window and the models that stand on them. The player drags the models
/// from circle to circle, off the board, and onto it from the knight column. Units are named by model id.
class FormationBoard {
 public:
  /// `middle` is the region "middleBg". While `canMove` says no, nobody is picked up.
  FormationBoard(Layout middle, std::function<bool()> canMove)
      : ui_(std::move(middle)), canMove_(std::move(canMove)) {}

  /// Claims every touch that no control takes, and calls `onTouchEnded` after each, when a drag has ended.
  void setMethodChange(std::function<void()> onTouchEnded);

  /// Lays the player and the knights of the line-up out on that formation, and ends any drag. On the
  /// line-up's own formation everybody keeps their position; on another they take its positions in order, the
  /// player first.
  void updataMethodHeroBgData(int formationId, const MethodCache::LineUp& lineUp);
  /// Lays out the first knights of the team.
  void smartBtnClick();
  /// Shows or hides the numbers that tell who acts first.
  void orderBtnClick();

  // A drag from the knight column. Points are on the screen. Only one drag runs at a time; calls for another
  // knight do nothing.

  void liftKnight(int id, pv::Point touch);
  void moveKnight(int id, pv::Point touch);
  void dropKnight(int id, pv::Point touch);
  void returnKnight(int id);

  bool stands(int id) const { return positionOf(id) != 0; }
  /// 0 for a unit that is not on the board.
  int positionOf(int id) const;
  /// Everybody on the board, by position.
  Occupants everybody() const;
  /// Everybody on the board but the player.
  Occupants knights() const;

 private:
  struct Unit {
    int id = 0;
    pv::Node::Ptr model;
  };
  struct Drag {
    Unit unit;
    int from = 0;  // 0: from the column
  };

  const Formation& formation() const { return battlearrayReader::get(formationId_); }
  pv::Node::Ptr circle(const char* look, int position) const;
  pv::Point centreOf(int position) const;
  /// The position under a touch; 0 outside the circles of the formation.
  int positionAt(pv::Point touch) const;
  bool isPlayerAt(int position) const;
  bool isFromColumn(int id) const { return drag_ && drag_->from == 0 && drag_->unit.id == id; }
  bool isFromBoard() const { return drag_ && drag_->from != 0; }

  void showOrder();
  void updateStanceBg();
  Unit newUnit(int id, pv::Point foot);
  void place(Unit unit, int position);
  void remove(int position);

  void pick(pv::Point touch);
  void dropPicked(int position);
  void beginDrag(Drag drag);
  void follow(pv::Point touch);
  Drag endDrag();

  Layout ui_;
  std::function<bool()> canMove_;
  int formationId_ = 0;
  MethodCache::LineUp lineUp_;  // as last laid out
  std::map<int, Unit> units_;   // by position; a picked unit stays here until it is dropped
  std::optional<Drag> drag_;
  bool clickOrder_ = false;
};
