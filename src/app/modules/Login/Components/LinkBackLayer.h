// Tells that the line to the server is lost, why, and offers the ways back.
#pragma once

namespace LinkBackLayer {

/// Covers the whole screen. Nothing happens while it is shown.
void show();
bool isShow();
void close();

}  // namespace LinkBackLayer
