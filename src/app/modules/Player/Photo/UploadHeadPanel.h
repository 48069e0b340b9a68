// The panel in which the player picks, previews and confirms a head photo. The player's controller uploads
// it.
#pragma once

namespace UploadHeadPanel {

/// Does nothing while the panel is open.
void show();
void hide();

}  // namespace UploadHeadPanel
