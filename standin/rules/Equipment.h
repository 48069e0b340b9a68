// What a role wears. Worn pieces add their attributes, gems and washed attributes to its properties.
#pragma once

#include <map>

#include "rules/Bag.h"

namespace standin {

/// By `ETIMETYPE`.
const std::map<int, Stack>& wornBy(Role& role);
/// Puts on a piece of the main bag; the one that it replaces goes there. Refuses if it can't be worn.
void wear(Role& role, std::int64_t guid);

/// A copy of a piece that is worn or in the main bag. Refuses if there is none.
Stack pieceOf(Role& role, std::int64_t guid);
/// Stores a changed copy where the piece is, and tells the client.
void savePiece(Role& role, const Stack& piece);

struct PieceWorn {
  const ItemRow& row;
};

}  // namespace standin
