#pragma once

#include <functional>
#include <vector>

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/mvc/Component.h"

struct CabinPrize {
  int code = 0;
  std::int64_t num = 0;
};

/// A wheel with eight cabins, the first at the top. They stay upright while it turns.
class CabinWheel : public Component {
 public:
  /// Shows the first eight prizes.
  explicit CabinWheel(std::vector<CabinPrize> prizes) : prizes_(std::move(prizes)) {}

  /// The cabin of that item, from 0; none for other items. The last one counts if several hold it.
  std::optional<std::size_t> find(int code) const;
  const CabinPrize& prize(std::size_t cabin) const { return prizes_[cabin]; }
  const std::vector<CabinPrize>& prizes() const { return prizes_; }
  /// The lower left corner of its cell on the screen.
  pv::Point placeOf(std::size_t cabin) const;

  /// Turns clockwise until that cabin is at the top. If the wheel leaves the stage before, it stops where it
  /// is, and `onStop` is called at once.
  void turnTo(std::size_t cabin, std::function<void()> onStop);
  bool isTurning() const { return turn_.isRunning(); }

 private:
  void setUp() override;
  void exited() override { stop(); }
  void turnAround();
  void stop();
  void setAngle(int angle);

  std::vector<CabinPrize> prizes_;
  std::vector<std::shared_ptr<ItemCell>> cells_;
  pv::Node::Ptr wheel_;
  int angle_ = 0, target_ = 0;  // degrees, clockwise
  pv::Timer turn_;
  std::function<void()> onStop_;
};
