// One column of a slot machine: items roll down through a window that is as high as one of them.
#pragma once

#include "app/gamebase/pvui/basic/Tile.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

class ScrollActionNode;

/// Keys count from 1.
struct ScrollActionParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // default: an item's size, unless both are set
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::function<PVUI::Tile<int>()> itemTemplate = {};  // its `setState` gets the key to show
  int itemNum = 0;                                     // 2 or more: keys wrap around; else they grow forever
  std::optional<double> speed = {};                    // pixels a second; default: eight items
  bool isStart = false;
  std::optional<int> curKey = {};
  PVUI::Callback<ScrollActionNode&, int> onEnd = {};  // called when `stopActionTo` stops on this key
};

/// Rolls only while on stage, and resumes when it returns.
class ScrollActionNode : public PVUI::Widget {
 public:
  explicit ScrollActionNode(ScrollActionParams params) : params_(std::move(params)) {}
  void build() override;

  void startAction() { state_ = Rolling; }
  /// Stops the next time that key comes round, which for the visible key is a full round later. Without
  /// `itemNum` it stops where it is. Keys below 1 are ignored.
  void stopActionTo(int num);
  /// Stops immediately on the outgoing item, without calling `onEnd`.
  void stopAction() { setCurKey(key_); }
  using Node::stopAction;
  /// Stops and shows that key.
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
