// Credit, the currency of draws: the treasure hunt pays it, the lucky star of credit takes it.
#pragma once

#include "Role.h"

namespace standin {

std::int64_t creditOf(Role& role);
/// Adds to the balance, or takes from it. Refuses to take more than there is.
void changeCredit(Role& role, std::int64_t change);

}  // namespace standin
