// What a player reads who wants to enter a server that is under maintenance.
#pragma once

#include <string>

namespace LoginTipView {

/// Nothing happens while it is shown.
void show(const std::string& text);
void close();

}  // namespace LoginTipView
