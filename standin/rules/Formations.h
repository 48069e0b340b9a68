// The formations that a role has learned.
#pragma once

#include <cstdint>

namespace standin {

class Role;

bool knowsFormation(Role& role, int id);
/// Teaches a formation at level 1 and without a price. Does nothing if the role knows it already.
void teachFormation(Role& role, int id);
bool isInAttackLineUp(Role& role, std::int64_t knightId);
/// Whether the knight stands in the line-up for attack or in that for defence.
bool isInLineUp(Role& role, std::int64_t knightId);

}  // namespace standin
