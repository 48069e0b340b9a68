#pragma once

#include "engine/widgets/Button.h"

/// How far an icon fades while it blinks, of full opacity. A glance at the wrong moment must not miss it.
inline constexpr double BLINK_MIN = 0.6;

/// A picture with a caption over its lower edge, like the buttons in the layouts of the main interface.
std::shared_ptr<pv::Button> newIconButton(const char* name, const std::string& picture,
                                          const std::string& caption);
