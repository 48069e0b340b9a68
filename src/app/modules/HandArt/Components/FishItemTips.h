#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/gamedefine/server/SystemParamDef.h"

struct ItemRow;

/// An item of the fish bag or a worn piece of tackle. Rods and baskets have a button that puts them on or
/// takes them off.
class FishItemTips : public Screen {
 public:
  struct Opening {
    std::int64_t itemId = 0;
    std::int64_t guid = 0;                         // of an item in the bag
    std::optional<Define::ETIMETYPE> wornAs = {};  // the slot of a worn one
    pv::Point pos = {};                            // on the screen
  };

  FishItemTips();

 private:
  void setUp(const std::any& values) override;
  void _showComplete() override;
  void describe();
  void place(double lowering);
  void use();

  Opening params_;
  const ItemRow* row_ = nullptr;
};
