/*
 * Turns reward texts and the rows of gift bags into lists of `Reward`. A text is cut at '#' into
 * entries and each entry at ',' into numbers, by helpers that shorten the view they are given.
 * Both ways leave out what is meant for another career: a text by looking up the item, a bag by
 * the career in its own entries.
 */
#include "config/GiftBags.h"

#include <charconv>
#include <optional>

#include "config/Items.h"

namespace FixedGiftBagConfig {
namespace {

constexpr int ITEM = 3;                    // `ERewardItem`
constexpr std::size_t MOST_REWARDS = 100;  // a text of a server may be endless

/// Removes the text up to the next separator from `rest`, and returns it.
std::string_view takeUntil(std::string_view& rest, char separator) {
  // Without a separator the piece is all that is left, and the `min` below keeps the removal from
  // going past the end.
  const std::string_view piece = rest.substr(0, rest.find(separator));
  rest.remove_prefix(std::min(piece.size() + 1, rest.size()));
  return piece;
}

template <class Number>
bool takeNumber(std::string_view& rest, Number& number) {
  const std::string_view digits = takeUntil(rest, ',');
  const char* const end = digits.data() + digits.size();
  const auto read = std::from_chars(digits.data(), end, number);
  // The whole piece has to be one number, so "12x", an empty piece, an overflow and a negative
  // value all fail.
  return read.ec == std::errc() && read.ptr == end && number >= 0;
}

std::optional<Reward> parseEntry(std::string_view entry) {
  Reward reward;
  if (takeNumber(entry, reward.type) && takeNumber(entry, reward.id) && takeNumber(entry, reward.amount))
    return reward;
  return std::nullopt;
}

bool suits(int meantFor, int career) {
  return meantFor == EVERY_CAREER || career == EVERY_CAREER || meantFor == career;
}

}  // namespace

std::vector<Reward> parseRewards(std::string_view text, int career) {
  std::vector<Reward> rewards;
  while (!text.empty() && rewards.size() < MOST_REWARDS) {
    const auto reward = parseEntry(takeUntil(text, '#'));
    if (!reward) continue;
    const ItemRow* item = reward->type == ITEM ? srditemReader::getItemConfig(reward->id) : nullptr;
    // An item without a row is kept, since there is no career to check it by.
    if (!item || suits(item->career, career)) rewards.push_back(*reward);
  }
  return rewards;
}

std::vector<Reward> getItems(int itemCode, int career) {
  std::vector<Reward> rewards;
  if (const ItemRow* bag = getInfoByCode(itemCode))
    for (const auto& gift : bag->gifts)
      if (suits(gift.career, career)) rewards.push_back({gift.type, gift.id, gift.amount});
  return rewards;
}

const ItemRow* getInfoByCode(int itemCode) {
  const ItemRow* row = srditemReader::getItemConfig(itemCode);
  return row && !row->gifts.empty() ? row : nullptr;
}

}  // namespace FixedGiftBagConfig
