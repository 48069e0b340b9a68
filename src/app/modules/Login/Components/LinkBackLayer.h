// The dialog for a lost connection: it gives the reason, and offers to reconnect or return to the login.
#pragma once

namespace LinkBackLayer {

/// Covers the whole screen. Does nothing if it is already shown.
void show();
bool isShow();
void close();

}  // namespace LinkBackLayer
