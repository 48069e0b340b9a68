#pragma once

#include "GameTest.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/managers/LayerManager.h"
#include "schema/binary/comm.h"

/// A role in the game, and item rows of every kind that the sample world does not depend on.
class ItemTest : public GameTest {
 protected:
  // The ids of the rows
  static constexpr int herb = 9001, gift = 9002, paidGift = 9003, candy = 9004, feed = 9005, rune = 9006;
  static constexpr int saddle = 90'000'001, feather = 90'000'002;  // component equipment
  static constexpr int weddingLock = 9007, title = 9008, drug = 9009, mountCard = 9010, petPieces = 9011;
  static constexpr int mount = 9012, magicSoul = 9013, robe = 9014;
  /// Orange equipment of stage 2 and level 10, by `EEquip`.
  static constexpr int equip(int type) { return 9100 + type; }
  static constexpr int purpleTrousers = 9130;

  ItemTest();

  static ItemData item(int code, const std::string& extras = {}, std::int64_t created = 0) {
    return ItemData(
        Proto::Public::SPlayerItem{.itemCode = code, .itemAmount = 1, .jsStr = extras, .createDt = created});
  }

  // The server lacks these rows, so they go past its rules.
  void gain(int code, std::uint16_t count);
  void wear(int code);

  /// Puts a node on the screen, to the right of the one before.
  template <class T>
  std::shared_ptr<T> put(const std::string& name, const std::shared_ptr<T>& node) {
    node->setName(name);
    node->setPosition(100 + 100 * placed_++, 700);
    LayerManager::add2WindowLayer(node);
    return node;
  }
  /// The visible texts and named marks below a node, in drawing order: "icon frame 12".
  static std::string marks(const pv::Node& node);
  /// Taps the middle of a node.
  void tapOn(const pv::Node& node) {
    while (pv::TouchDispatch::isSurprise(node)) step();
    tap(node.convertToWorldSpace({35, 35}));
  }

 private:
  int placed_ = 0;
  std::int64_t lastGuid_ = 900'000;
  std::vector<Protos::CommEquipData> worn_;
};
