/*
 * Shows the fight mode as the picture of a button and opens a menu for choosing another. The
 * picture changes on two events: an update of the player's mode, and the entry to a map, which may
 * fix a mode of its own. A tap closes an open menu; otherwise it looks for a reason to refuse, and
 * builds the menu from MODES if there is none. Choosing a row just dispatches a request, and the
 * picture stays until an update arrives.
 */
#include "app/modules/MainUI/Components/ModeSwitcher.h"

#include "app/common/UIDUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/custom/ContextMenu.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/SlotArea.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "config/Consts.h"
#include "engine/scene/Scene.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/mappublic.h"

using namespace pv;
using Proto::Public::EPlayerFightMode;
using ResManager::getRes;

namespace {

// One choice in the menu. The number of the mode also selects the row's icon, so mode 2 would use
// "mode_2".
struct Mode {
  EPlayerFightMode mode;
  int textId;
  const char* colorType;
};

// The rows appear in this order.
constexpr Mode MODES[] = {{EPlayerFightMode::EPlayerFightModePeace, 100950, "pk_peace"},
                          {EPlayerFightMode::EPlayerFightModeAll, 100951, "pk_all"},
                          {EPlayerFightMode::EPlayerFightModeTeam, 100952, "pk_team"},
                          {EPlayerFightMode::EPlayerFightModeGuild, 100953, "pk_guild"},
                          {EPlayerFightMode::EPlayerFightModePk, 100954, "pk_punish"}};

constexpr int PROTECTED_MAP = 1106001;
// This is 28800: at 07:59:59 the clock gives 28799 and the change is refused, and from 08:00:00 on
// it is not.
constexpr int PROTECTION_ENDS = 8 * 3600;  // seconds after midnight

/// The text that says why the mode cannot be changed now.
std::optional<int> findRefusal() {
  // Used as a mask, since the map's restriction type can combine several bits.
  constexpr auto noFights = static_cast<int>(Proto::Public::EMapRestrictionType::EMapRestrictionTypePK);
  // Without a current scene the rules of the map are skipped and the level alone decides.
  if (const SceneInfo* scene = Cache::mapCache().getCurSceneInfo()) {
    // The first reason that holds is the one shown, so a mode fixed by the map hides the others.
    if (scene->getFightMode() > 0) return 100960;               // the map fixes the mode
    if (scene->getRestrictionType() & noFights) return 100962;  // no fights on this map
    if (scene->getMapId() == PROTECTED_MAP && Cache::serverTimeCache().todayTime() < PROTECTION_ENDS)
      return 100964;  // protection hours
  }
  if (Cache::playerCache().getLevel() < ConstConfig::getConstValueByName("SetFightModeLevel"))
    return 100961;  // the level is too low
  // Empty means that the mode may be changed.
  return {};
}

Node::Ptr newRow(const Mode& mode) {
  constexpr Size size{330, 42};
  const auto row = PVUI::newNode({.width = size.width, .height = size.height});
  const auto icon =
      PVUI::newSprite({.y = size.height / 2,
                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                       .src = getRes(ResType::FIGHT, formatText("mode_%d", static_cast<int>(mode.mode)))});
  row->addChild(icon);
  row->addChild(PVUI::newLabel({.x = icon->getContentSize().width + 10,
                                .y = size.height / 2,
                                .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                .text = langReader::getString(mode.textId),
                                .style = {.size = 20, .color = PVUI::getColorType(mode.colorType)}}));
  // The last row gets no line under it. The test compares addresses, so the parameter must refer
  // to the entry in MODES itself; a copy would never match.
  if (&mode != std::end(MODES) - 1)
    row->addChild(PVUI::newBorderFrame({{.y = -4, .w = size.width, .type = BorderFrame::HorizontalLine}}));
  return row;
}

}  // namespace

void ModeSwitcher::setUp() {
  setPosition(winSize().width - 70, SlotArea::top() - 86);
  // The number makes the id unique, so that isShow() and hide() concern just this switcher's menu.
  menuId_ = "mode_switcher" + std::to_string(UIDUtil::getUID());
  face_ = PVUI::newSprite({.src = getRes(ResType::FIGHT, "mode_btn_0")});
  const auto button =
      PVUI::newControlButton({.curFaceNode = face_, .onClick = [this](Node& tapped) { toggleMenu(tapped); }});
  button->setName("modeSwitcher");
  addChild(button);
  OnStage::listen(*this, EventType::PLAYER_FIGHT_MODE_UPDATED,
                  [this](const EventType::PlayerFightModeUpdated& event) { showMode(event.fightMode); });
  OnStage::follow(*this, EventType::MAP_ENTER_MAP, [this] { showModeOfMap(); });
}

void ModeSwitcher::showMode(int fightMode) {
  const std::string picture = getRes(ResType::FIGHT, formatText("mode_btn_%d", fightMode));
  // A mode that the menu does not offer is the map's.
  face_->setSource(picture.empty() ? getRes(ResType::FIGHT, "mode_btn_enemy") : picture);
}

void ModeSwitcher::showModeOfMap() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  // The map's own mode wins over the player's. Any value above 0 is shown as
  // EPlayerFightModeMapMode, and with no scene the player's mode is used.
  const bool isFixed = scene && scene->getFightMode() > 0;
  showMode(isFixed ? static_cast<int>(EPlayerFightMode::EPlayerFightModeMapMode)
                   : Cache::playerCache().getFightMode());
}

void ModeSwitcher::toggleMenu(Node& button) const {
  // Comes before the refusal, so that an open menu can still be closed after the rules have
  // changed, for instance on another map.
  if (PVUI::ContextMenu::isShow(menuId_)) return PVUI::ContextMenu::hide(menuId_);
  if (const auto refusal = findRefusal()) return MsgManager::showRollTipsMsg(langReader::getString(*refusal));

  PVUI::ContextMenu::Params menu{.referNode = button.shared_from_this(),
                                 .tipId = menuId_,
                                 .onShow = [](TopTipManager::Phase) { return true; }};
  // The callbacks stay in the menu after this function returns and keep references to the entries.
  // That works because MODES lasts as long as the program; a loop over copies would leave them
  // dangling.
  for (const Mode& mode : MODES) {
    const auto choose = [&mode] {
      EventDispatcher::dispatchEvent(EventType::MAP_SET_FIGHT_MODE_REQ, {mode.mode});
    };
    menu.items.push_back({.face = [&mode](const auto&) { return newRow(mode); }, .onSelect = choose});
  }
  PVUI::ContextMenu::show(menu);
}
