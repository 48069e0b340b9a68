/*
 * Searches for a player and then offers friendship, both with the same button. isFound_ decides
 * what a tap means: at first it starts search(), and after updateView() has shown the result it
 * sends the request to the player in the cache. The flag is reset in setUp() alone, so another
 * search needs the window to be set up again.
 */
#include "app/modules/FirendSystem/Components/AddFirendNameView.h"

#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/custom/HintedField.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/FirendSystem/Components/FirendWidgets.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "engine/widgets/TextField.h"

using Cache::firendSystemCache;
using EventDispatcher::dispatchEvent;
using Lang::ClientTexts;
using pv::TextField;

namespace {

/// Reads a player's id: digits alone, within 64 bits.
std::optional<std::int64_t> readId(const std::string& text) {
  // An empty text passes this test, so the caller has to rule it out. "12a" and "-5" are refused,
  // as the sign is not a digit either.
  if (text.find_first_not_of("0123456789") != text.npos) return std::nullopt;
  return StringUtil::toNumber(text);
}

}  // namespace

AddFirendNameView::AddFirendNameView() : Screen(ResDefine::ADDFIRENDNAME_LAYOUT_PATH) {}

void AddFirendNameView::setUp(const std::any&) {
  isFound_ = false;
  ui.setVisible("itemImg", false);
  ui.setText("Text_5", ClientTexts("search_firend"));
  for (const char* name : {"TextField_1", "TextField_2"}) {
    const auto field = ui.get<TextField>(name);
    PVUI::fadeWhileEmpty(*field);
    field->onEvent([](TextField& edited, TextField::Event) { PVUI::fadeWhileEmpty(edited); });
  }
  ui.onTap("closeBtn", [this] { closeView(); });
  ui.onTap("renameBtn", [this] {
    // The id is read from the cache at the tap, so it belongs to the latest search result.
    if (!isFound_) return search();
    dispatchEvent(EventType::ADD_FIREND, {.actorId = firendSystemCache().getSearchData().actorId});
  });
}

void AddFirendNameView::search() {
  const std::string name = ui.getText("TextField_1"), idText = ui.getText("TextField_2");
  // An id takes precedence: if both fields are filled, the name is ignored, even when the id turns
  // out to be unreadable.
  if (!idText.empty()) {
    const auto id = readId(idText);
    // Zeros alone, such as "000", are readable digits but name nobody here.
    if (!id || *id == 0) return MsgManager::showRollTipsMsg(ClientTexts("addFriendIdTip"));
    return dispatchEvent(EventType::SEARCH_FIREND, {.actorId = *id});
  }
  if (name.empty()) return MsgManager::showRollTipsMsg(ClientTexts("addFriendKongTip"));
  dispatchEvent(EventType::SEARCH_FIREND, {.name = name});
}

void AddFirendNameView::updateView(const std::any&) {
  // The call itself counts as success, so the search data must be in the cache before this view is
  // updated.
  isFound_ = true;
  const auto& found = firendSystemCache().getSearchData();
  const Layout card = ui.in("itemImg");
  FirendWidgets::showPerson(card, {found.icon, found.sex, found.name, found.level});
  card.setText("firendNumText", ClientTexts("common_quality_text") + std::to_string(found.fight));
  ui.setVisible("nameText", false);
  ui.setVisible("itemImg", true);
  ui.setText("Text_5", ClientTexts("add_firend"));
  ui.setMeaning("renameBtn", found.actorId);
}
