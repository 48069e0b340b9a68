// The dialog that shows the notice of a server under maintenance.
#pragma once

#include <string>

namespace LoginTipView {

/// Does nothing if it is already shown.
void show(const std::string& text);
void close();

}  // namespace LoginTipView
