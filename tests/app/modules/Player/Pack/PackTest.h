#pragma once

#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"

/// Items of the sample world, and short ways to the bag's caches.
class PackTest : public GameTest {
 protected:
  static constexpr int SABRE = 21001, HELMET = 21002, NECKLACE = 21008, AMULET = 21010, SWORD = 21011;
  static constexpr int RED_GEM = 25120, RED_GEM_2 = 25140, BLUE_GEM = 25320;
  static constexpr int JADE = 20049, CAKE = 20301, IRON = 28151, BOAT = 28131, BOOK = 28111, FRAGMENT = 28112;
  static constexpr int POTION = 30000301, TONIC = 30000401, TRAVEL_BAG = 28181;
  static constexpr int UNKNOWN = 999;

  static PackRoleCache& live() { return Cache::packCache().rolePackCache; }
  static PackBackCache& slots() { return Cache::packCache().backPackCache; }

  static Protos::CommEquipData stack(std::int64_t guid, int itemId, std::uint16_t count = 1) {
    return {.baseData = {.guid = guid, .wItemId = static_cast<std::uint32_t>(itemId), .count = count}};
  }
  /// Those of the live bag, in display order.
  static std::vector<std::int64_t> guids() {
    std::vector<std::int64_t> found;
    for (const BagRecord& record : live().getitemInfo()) found.push_back(record.guid);
    return found;
  }

  /// Sends a message from the server and lets it arrive.
  void push(pv::RecordRef message) {
    server().push(message);
    settle();
  }
  void pushPage(int startIdx, std::vector<Protos::CommEquipData> stacks) {
    push(Protos::ServerInitBagItem{.startIdx = startIdx, .userItem_list = std::move(stacks)});
  }
  /// Raises a screen's request and waits for the answers.
  template <class Payload>
  void ask(const Event<Payload>& event, const std::type_identity_t<Payload>& payload) {
    EventDispatcher::dispatchEvent(event, payload);
    wait(0.1);
  }
};
