#pragma once

#include "PackTest.h"
#include "app/modules/Player/PlayerCache.h"
#include "rules/Equipment.h"

/// Plays the bag window and what opens from it by taps.
class BagWindowTest : public PackTest {
 protected:
  static constexpr int ORANGE_SWORD = 21012, ROBE = 21003;

  /// The picture of an item is named after it.
  static std::string inBag(int itemId) { return "bag_PageView/item_" + std::to_string(itemId); }
  void tapItem(int itemId) { press(inBag(itemId) + "/../.."); }
  /// A tap beside a detail panel.
  void dismiss() {
    run(0.4);
    tap(pv::Point{20, 60});
  }
  void turnPage() {
    drag({600, 370}, {300, 370});
    wait();
  }

  /// Puts a piece into the bag, after `change` has had its way with it.
  std::int64_t givePiece(int itemId, const std::function<void(standin::Stack&)>& change = {}) {
    standin::Stack piece = standin::newStack(server().world, itemId);
    if (change) change(piece);
    standin::putStack(role(), piece);
    return piece.baseData.guid;
  }
  void enterAndOpenBag(int level = 40) {
    standin::raiseToLevel(role(), level);
    enterGame();
    press("btn_bag");
  }
  template <class Request>
  std::size_t sent() {
    settle();
    return server().received.all<Request>().size();
  }
};
