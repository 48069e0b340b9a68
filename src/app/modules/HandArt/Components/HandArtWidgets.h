// What several windows of the life skills show alike.
#pragma once

#include <any>

#include "app/gamebase/mvc/Layout.h"
#include "app/gamedefine/client/UIMap.h"
#include "app/modules/HandArt/HandArtCache.h"

namespace HandArtWidgets {

/// Fills "img_icon".
void showSkillIcon(const Layout& ui, int skillId);
/// Fills "bar_exp" and "txt_exp".
void showProgress(const Layout& ui, const HandArtCache::Progress& progress);

/// Fills "img_icon" and "txt_name".
void showFace(const Layout& ui, int npcId);

/// Opens a view at once, on an invisible mask.
void openTip(UIMap viewPath, std::any values);

}  // namespace HandArtWidgets
