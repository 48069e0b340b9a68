// The reasons that the server gives for a change of items, money or attributes.
#pragma once

#include <string>

namespace UpdateCodeConfig {

/// The name of a code, such as "EUpdateCodeBagMove"; empty for an unknown one.
std::string getNameByCode(int code);

}  // namespace UpdateCodeConfig
