/*
 * Shows a small tip about one face next to the tapped point, and closes at the next tap or at once
 * if the face is unknown.
 */
#include "app/modules/HandArt/Components/ChangeFaceTips.h"

#include "app/common/Lang.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/HandArt/Components/HandArtWidgets.h"
#include "engine/scene/Scene.h"

using MapDefines::EntityUtil::getNpcName;

static constexpr double WIDTH = 237, BELOW_TAP = 157;

ChangeFaceTips::ChangeFaceTips() : Screen(ResDefine::CHANGE_FACE_TIPS_PATH) {}

void ChangeFaceTips::setUp(const std::any& values) {
  const auto [id, pos] = valuesOf<Opening>(values);
  const FaceRow* face = changefaceconfig::find(id);
  // An unknown face cannot close the screen while it is being set up, so _showComplete does it.
  isKnown_ = face != nullptr;
  if (!face) return;
  const std::string name = getNpcName(id);
  ui.placeAt({0, 0});
  // Keeps the tip inside the right edge. On a screen 960 wide, a tap at x 800 puts it at 723.
  ui.get("content")->setPosition(std::min(pos.x, pv::winSize().width - WIDTH), pos.y - BELOW_TAP);
  ui.setText("txt_title", name);
  ui.setText("txt_desc", Lang::ClientTexts("hand_art_change_to", name));
  ui.setText("txt_useEffect", Lang::ClientTexts("hand_art_face_value", face->value));
  // Covers the whole screen, so that a tap anywhere closes the tip.
  ui.get("clickPnl")->setContentSize(pv::winSize());
  ui.onTap("clickPnl", [this] { closeView(); });
}

void ChangeFaceTips::_showComplete() {
  if (!isKnown_) closeView();
}
