// A loading layer that covers the login screen and takes every touch.
#pragma once

namespace PreloadLayer {

/// Does nothing while the layer is shown.
void show();
/// Does nothing while it is not.
void close();

}  // namespace PreloadLayer
