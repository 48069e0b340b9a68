// What a role and its knights wear. Worn pieces add their attributes to those of the wearer.
#pragma once

#include <map>

#include "config/Attrs.h"
#include "rules/Bag.h"

namespace standin {

/// What a knight wears, by `ETIMETYPE`. Knight 0 is the role itself.
const std::map<int, Stack>& wornBy(Role& role, int knightId = 0);
/// Puts on a piece of the main bag; the one that it replaces goes there. Refuses if it can't be worn.
void wear(Role& role, std::int64_t guid, int knightId = 0);
/// Puts on a new piece of each kind, the best that the role's level allows.
void outfit(Role& role);
/// All attributes of a piece: its own, those of its gems, and the washed ones.
std::vector<AttrValue> attributesOf(const Stack& piece);

/// A copy of a piece that is worn or in the main bag. Refuses if there is none.
Stack pieceOf(Role& role, std::int64_t guid);
/// Stores a changed copy where the piece is, and tells the client.
void savePiece(Role& role, const Stack& piece);

struct PieceWorn {
  const ItemRow& row;
};

}  // namespace standin
