#include "app/gamebase/pvui/public/GameLabel.h"

#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

namespace UIPublic {

std::shared_ptr<PVUI::Label> newWindowTitleLabel(PVUI::LabelParams params,
                                                 const std::optional<std::string>& font) {
  params.style.font = font ? *font : ResManager::getResSub(ResType::FONT, FontType::FNT, "title_ui");
  params.style.additionalKerning = 0;
  return PVUI::newBMFontLabel(params);
}

}  // namespace UIPublic
