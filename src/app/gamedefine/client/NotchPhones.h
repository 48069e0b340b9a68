// Phones with a notch at the top of the screen, which the interface must avoid.
#pragma once

#include <string_view>

namespace Define {

/// The height of the phone's notch in design pixels; 0 for phones that are not known to have one.
int checkNotchPhone(std::string_view phoneModel);

}  // namespace Define
