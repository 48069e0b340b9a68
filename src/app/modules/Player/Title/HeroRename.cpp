/*
 * Keeps the text of the field in name_ and sends it as RENAME_HERO when the button is tapped. An
 * empty name brings up a tip instead, and neither way closes the dialog.
 */
#include "app/modules/Player/Title/HeroRename.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/custom/HintedField.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/PlayerEvents.h"

HeroRename::HeroRename() : Screen(ResDefine::HERORENAME_LAYOUT_PATH) {}

void HeroRename::setUp(const std::any&) {
  // Listens to every kind of field event, so that name_ is current when the button reads it.
  ui.get<pv::TextField>("TextField_1")->onEvent([this](pv::TextField& field, pv::TextField::Event) {
    name_ = field.getString();
    PVUI::fadeWhileEmpty(field);
  });
  ui.onTap("renameBtn", [this] { chooseHeroName(); });
  ui.onTap("closeBtn", [this] { closeView(); });
}

void HeroRename::chooseHeroName() {
  if (name_.empty())
    PVUI::tipsWindowShow(
        {.text = Lang::ClientTexts("delete_role_tips_1"), .rightText = Lang::ClientTexts("common_yes")});
  else
    EventDispatcher::dispatchEvent(EventType::RENAME_HERO, {name_});
}
