// The reasons that the server gives for a change of items, money or attributes.
#pragma once

#include <string>

namespace UpdateCodeConfig {

/// Such as "EUpdateCodeBagMove"; empty for an unknown code.
std::string getNameByCode(int code);

}  // namespace UpdateCodeConfig
