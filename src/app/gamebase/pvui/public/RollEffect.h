// A carousel: items on a ring that is seen from the front, which turns until one of them is in the middle.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Ending.h"

namespace UIPublic {

struct RollEffectParams {
  double x = 0, y = 0, width = 865, height = 470;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  double radius = 300;
  double xRollAngle = -90;            // tilt, from -180 to 0; at -90 all items are level
  int curIndex = 1, toIndex = 1;      // from 1; it only turns forwards
  double duration = 1;                // seconds, counted as 60 frames each
  pv::OwnedCallback<> callback = {};  // called exactly once for a turn: see `pv::Ending`
};

/// Turns only while on stage, and resumes when it returns. An item's node is created just before it becomes
/// visible and removed once it has passed behind.
class RollEffect : public pv::Node {
 public:
  /// `newItem` makes the node for a position from 1 to `count`.
  RollEffect(const RollEffectParams& params, int count, std::function<Ptr(int index)> newItem);
  void build() override;

  std::vector<Ptr> getElements() const;
  /// Null until the turn has brought an item into the middle.
  Ptr getMiddleElement() const { return middle_.lock(); }

 protected:
  void entered() override;

 private:
  struct Item {
    int index;
    Ptr node;
  };
  void addItem();
  void tick();
  void layOutRing();
  void place(const Item& item) const;

  RollEffectParams params_;
  int count_;
  std::function<Ptr(int)> newItem_;
  std::vector<Item> items_;
  int nextIndex_ = 1, middleIndex_ = 1, ticks_ = 0;
  std::weak_ptr<Node> middle_;
  std::weak_ptr<pv::Ending> ending_;
  double turned_ = 0, total_ = 0;  // degrees
};

/// `itemTemplate(data)` makes the node of an item.
template <class Data, class Template = std::function<pv::Node::Ptr(const Data&)>>
std::shared_ptr<RollEffect> createRollEffect(
    const RollEffectParams& params, std::vector<Data> dataSource,
    Template itemTemplate = [](const Data&) { return pv::make<pv::Node>(); }) {
  const int count = static_cast<int>(dataSource.size());
  return pv::make<RollEffect>(params, count, [data = std::move(dataSource), itemTemplate](int index) {
    return itemTemplate(data[static_cast<std::size_t>(index - 1)]);
  });
}

}  // namespace UIPublic
