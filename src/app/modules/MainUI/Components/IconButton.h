#pragma once

#include "engine/widgets/Button.h"

/// A picture with a caption over its lower edge, like the buttons in the layouts of the main interface.
std::shared_ptr<pv::Button> newIconButton(const char* name, const std::string& picture,
                                          const std::string& caption);
