// One column of a slot machine: items roll down through a window that is as high as one of them.
#pragma once

#include "app/gamebase/pvui/basic/Tile.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

class ScrollActionNode;

/// Keys count from 1.
struct ScrollActionParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // unless both are given, those of an item
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::function<PVUI::Tile<int>()> itemTemplate = {};  // its `setState` is told the key to show
  int itemNum = 0;                   // from 2 on, the first item follows the last; else keys grow for ever
  std::optional<double> speed = {};  // pixels a second; eight items
  bool isStart = false;
  std::optional<int> curKey = {};
  PVUI::Callback<ScrollActionNode&, int> onEnd = {};  // `stopActionTo` has come to rest on this key
};

/// Rolls while it is on stage, and goes on from there when it returns.
class ScrollActionNode : public PVUI::Widget {
 public:
  explicit ScrollActionNode(ScrollActionParams params) : params_(std::move(params)) {}
  void build() override;

  void startAction() { state_ = Rolling; }
  /// Rolls until that key comes down next, a whole round for the one in view. Without a number of items it
  /// stops where it is. Keys below 1 are ignored.
  void stopActionTo(int num);
  /// At once, on the item that is leaving, and without `onEnd`.
  void stopAction() { setCurKey(key_); }
  using Node::stopAction;
  /// Shows it at rest.
  void setCurKey(int key);
  bool isAction() const { return state_ != Stopped; }

 protected:
  void entered() override;

 private:
  struct Cell {
    Ptr node;
    PVUI::Tile<int> content;
  };
  bool wraps() const { return params_.itemNum >= 2; }
  int wrapped(int key) const;
  void fill(std::size_t place);
  void roll(double seconds);
  void placeCells();
  void arrive();

  ScrollActionParams params_;
  std::vector<Cell> cells_;  // the lower and the upper one
  enum { Rolling, Stopping, Stopped } state_ = Stopped;
  int key_ = 1, target_ = 1;  // `key_` is that of the lower cell
  double sunk_ = 0;           // pixels by which that has left the window
};
std::shared_ptr<ScrollActionNode> newScrollActionNode(const ScrollActionParams& params);

}  // namespace UIPublic
