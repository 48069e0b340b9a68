// How a role appears to others: its name and its head photo.
#pragma once

#include <string>

#include "Role.h"

namespace standin {

bool isValidRoleName(const std::string& name);
/// The number of the role's photo at the back end; 0 for the default head.
int photoOf(Role& role);

}  // namespace standin
