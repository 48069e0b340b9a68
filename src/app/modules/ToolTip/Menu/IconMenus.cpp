/*
 * Builds pop-up grids of icon buttons whose content depends on the player's progress and pending
 * rewards. When a menu is filled, its `_createIconsData` asks the entrance queries and settings
 * which icons to offer and which to highlight. `IconMenu::fill` passes that list to `newGrid`,
 * which sizes the grid, places a button for each icon and has `newFace` draw it. A click runs the
 * icon's action and then hides the tooltip.
 */
#include "app/modules/ToolTip/Menu/IconMenus.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamebase/queries/EntranceQueries.h"
#include "app/gamebase/queries/ExpeditionQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/AgentConfig.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipComs.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "config/Channels.h"
#include "engine/device/UserSystemManager.h"

using namespace pv;
using ResManager::getRes;
using ToolTipComs::hasReached;

namespace {

using Highlight = MenuIcon::Highlight;

constexpr double COLUMN_GAP = 6;
// One key for several uses: the activity type asked of the queries, the button's name and the page
// to open. They must stay equal.
constexpr const char* SEVEN_DAYS = "activity_seven";

// Children are added from back to front: the glow lies behind the icon, the red dot over it. Both
// get a name, by which they can be found in the face.
Node::Ptr newFace(const MenuIcon& icon, Size cell) {
  const auto face = PVUI::newNode({.width = cell.width, .height = cell.height});
  const Point middle{cell.width / 2, cell.height / 2};
  if (icon.highlight == Highlight::glow) {
    const auto glow = PVUI::newSpxSprite(
        {.x = middle.x, .y = middle.y, .src = getRes(ResType::WELFARE_ENTRANCE, "tbtx"), .action = "tbtx"});
    glow->setName("glow");
    face->addChild(glow);
  }
  face->addChild(PVUI::newSprite({.x = middle.x, .y = middle.y, .src = icon.iconSrc}));
  if (icon.highlight == Highlight::redDot) {
    const auto dot = UIPublic::createWarning();
    dot->setName("redDot");
    // Measured from the top right corner, as y grows upwards: in a cell of 80 by 85 the dot is at
    // (62, 71).
    dot->setPosition(cell.width - 18, cell.height - 14);
    face->addChild(dot);
  }
  return face;
}

Node::Ptr newGrid(const std::vector<MenuIcon>& icons, Size cell) {
  const int count = static_cast<int>(icons.size());
  const int columns = count > 9 ? 4 : 3;
  // The integer division rounds up to full rows: 10 icons in 4 columns give (10 + 3) / 4 = 3 rows.
  // An empty list would give 0, so the maximum keeps the height of one row.
  const double height = cell.height * std::max((count + columns - 1) / columns, 1);
  const auto grid =
      PVUI::newNode({.width = COLUMN_GAP * (columns - 1) + cell.width * columns, .height = height});

  for (int index = 0; const MenuIcon& icon : icons) {
    // Fills row by row from the top left. With 5 icons in cells of 80 by 85 the grid is 170 high;
    // index 4 gives row 1, column 1, and so the centre x = 40 + 86 = 126, y = 170 - 42.5 - 85 =
    // 42.5.
    const auto [row, column] = std::div(index++, columns);
    const auto button = PVUI::newControlButton({.x = cell.width / 2 + column * (cell.width + COLUMN_GAP),
                                                .y = height - cell.height / 2 - row * cell.height,
                                                .anchorPoint = PVUI::POINT_CENTER,
                                                .curFaceNode = newFace(icon, cell),
                                                .onClick = [action = icon.action] {
                                                  action();
                                                  ToolTipManager::hide();
                                                }});
    button->setName(icon.name);
    grid->addChild(button);
  }
  return grid;
}

Highlight glowIf(bool wanted) { return wanted ? Highlight::glow : Highlight::none; }

PVUI::Callback<> opens(ModuleType moduleType) {
  return [moduleType] { openModule(moduleType); };
}

// A channel with its own customer service gets it through the platform SDK, the others get the
// game's module.
void openCustomerService() {
  if (!Channels::hasCustomerService(agentConfig().getRealAgent()))
    return openModule(ModuleType::CUSTOMER_SERVICE);
  UserSystemManager::getInstance().extraAPI(AgentConfig::SDK_OPEN_CUSTOMERSERVICE, "");
}

void openSevenDays() { openModule(ModuleType::ACTIVITY, {.values = ActivityOpening{SEVEN_DAYS}}); }

void openMirrorBattle() { EventDispatcher::dispatchEvent(EventType::MIRROR_OPEN_MODULE_EVENT); }

}  // namespace

// The opacity is on a scale up to 255, so 0.7 gives 178.5. The cell size is fixed for each menu,
// since `newGrid` derives the whole layout from it.
IconMenu::IconMenu(Size cell, std::string key)
    : ToolTipFor({.paddingLeft = 20,
                  .paddingRight = 20,
                  .paddingTop = 12,
                  .paddingBottom = 23,
                  .bgOpacity = 0.7 * 255}),
      cell_(cell),
      key_(std::move(key)) {}

void IconMenu::fill(const NoInput&, ToolTipProvider& tip) {
  // The icons are collected here, when the capture is initialised, and not when the grid is built.
  // The lambda owns copies of the list and the cell size, so it does not depend on this object.
  tip.content.add([icons = _createIconsData(), cell = cell_] { return newGrid(icons, cell); }).key = key_;
}

std::vector<MenuIcon> ToolTipAssist::_createIconsData() const {
  const bool hasMail = featureQueries<EntranceQueries>().hasMailUnReadOrAttached();
  std::vector<MenuIcon> icons = {
      {"setting", getRes(ResType::ASSIST, "assist_setting"), Highlight::none, opens(ModuleType::SETTING)},
      {"mail", getRes(ResType::ASSIST, "assist_mail"), glowIf(hasMail), opens(ModuleType::MAILBOX)},
      {"train", getRes(ResType::ASSIST, "assist_train"), Highlight::none, opens(ModuleType::AUTO_FIGHT)}};
  // Customer service comes last, so its absence does not move the other icons.
  if (agentConfig().canShowCustomService())
    icons.push_back(
        {"customerService", getRes("customerService", "entrance"), Highlight::none, &openCustomerService});
  return icons;
}

// The welfare hall is added without a condition, so this menu has at least one icon. The others
// depend on what the player has reached.
std::vector<MenuIcon> ToolTipWelfareEntrance::_createIconsData() const {
  const auto& entrances = featureQueries<EntranceQueries>();
  std::vector<MenuIcon> icons = {{"welfare_hall", getRes(ResType::WELFARE_ENTRANCE, "welfare_hall"),
                                  glowIf(entrances.isAnyWelfareRewardCanGet()), opens(ModuleType::WELFARE)}};
  if (hasReached("loginGift")) {
    // Only visible activities with the continuous login template count. Each match adds an icon,
    // and all of these share one name, highlight and action.
    for (const auto& activity : entrances.getActivityInfoByType(SEVEN_DAYS)) {
      if (activity.activeTemplate != Proto::Public::EActiveTemplate::EActiveTempLateContinueLogin ||
          activity.hide)
        continue;
      icons.push_back({SEVEN_DAYS, getRes(ResType::WELFARE_ENTRANCE, "welfare_seven"),
                       glowIf(entrances.isActivityTypeCanGet(SEVEN_DAYS)), &openSevenDays});
    }
  }
  // While the game runs in auditing mode the investment icon stays out, whatever the player has
  // reached.
  if (!settings().IN_AUDITING && hasReached("investment"))
    icons.push_back({"investment", getRes(ResType::WELFARE_ENTRANCE, "investment_title"),
                     glowIf(entrances.isAnyInvestmentRewardCanGet()), opens(ModuleType::INVESTMENT)});
  if (hasReached("offlineHook"))
    icons.push_back({"offlineHook", getRes(ResType::WELFARE_ENTRANCE, "welfare_offlinehook"),
                     glowIf(entrances.isCanAddTime()), opens(ModuleType::OFFLINE_HANGUP)});
  return icons;
}

// Replaces the welfare list entirely, but the base class still supplies the cell of 85 by 90 and
// the grid key "welfareEntrance". A change to that constructor therefore changes this menu too.
std::vector<MenuIcon> ToolTipMultiPlay::_createIconsData() const {
  const auto& entrances = featureQueries<EntranceQueries>();
  // A side effect of each filling: the last selection is set back to 0, 0 before the icons are
  // collected.
  entrances.setLastSelect(0, 0);

  // Icons are appended only when reached, so locked ones leave no gap: with just the mirror battle
  // and the pet call, these take the first two cells.
  std::vector<MenuIcon> icons;
  if (hasReached("kingChallenge"))
    icons.push_back({"kingChallenge", getRes(ResType::WELFARE_ENTRANCE, "welfare_title"),
                     glowIf(entrances.getChallengeTime() == 0)});
  if (hasReached("mirror1v1"))
    icons.push_back({"mirror1v1", getRes(ResType::WELFARE_ENTRANCE, "mirror_battle"),
                     glowIf(entrances.getIsCanGainReaward()), &openMirrorBattle});
  // This entry signals with a red dot, where the other icons of this menu glow.
  if (hasReached("crusadeStone"))
    icons.push_back(
        {"halidom", ResManager::getResSub(ResType::COPY, "copyexpedition", "halidom"),
         featureQueries<ExpeditionQueries>().getCanOperation() ? Highlight::redDot : Highlight::none,
         opens(ModuleType::EXPEDITION_HOLISOM)});
  if (hasReached("illustrate"))
    icons.push_back({"illustrate", getRes(ResType::PICTURE, "img_illustrate_icon"),
                     glowIf(entrances.isShowPromptByAll()), opens(ModuleType::PICTURE)});
  if (hasReached("petCall"))
    icons.push_back({"petcall", getRes(ResType::PET_CALL, "pet_call_icon"), glowIf(entrances.hasFreeCall()),
                     opens(ModuleType::PET_CALL)});
  return icons;
}
