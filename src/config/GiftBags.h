// Reward texts, and the contents of gift bags.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

struct ItemRow;

/// A reward of an activity or a gift bag. Other tables count in `Cost`, whose types are numbered differently.
struct Reward {
  int type = 0;  // `EReward`
  int id = 0;    // of an item
  std::int64_t amount = 0;

  bool operator==(const Reward&) const = default;
};

namespace FixedGiftBagConfig {

inline constexpr int EVERY_CAREER = 0;

/// Reads "type,id,amount#type,id,amount". Malformed entries are skipped, and so are items for another career.
std::vector<Reward> parseRewards(std::string_view text, int career = EVERY_CAREER);

/// The contents of a fixed or random gift bag; empty if the item is none.
std::vector<Reward> getItems(int itemCode, int career = EVERY_CAREER);
/// The row of a gift bag, with the price of opening it in `giftCost`; null if the item is none.
const ItemRow* getInfoByCode(int itemCode);

}  // namespace FixedGiftBagConfig
