/*
 * Connects the eight buttons of the panel to the functions that open their features, and moves the
 * panel between its open and collapsed places. Where a feature has an opening event of its own, it
 * is raised after `openModule`. The panel starts collapsed, and `setRightActicityShow` sets both
 * its position and its visibility.
 */
#include "app/modules/MainUI/Components/RightIconBox.h"

#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/MailBox/MailBoxEvents.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Skill/SkillEvents.h"
#include "engine/draw/SheetCache.h"
#include "engine/scene/Scene.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;

namespace {

void openFormations() { openDimmedView(UIMap::METHODLAYER); }

void openFriends() {
  dispatchEvent(SHOW_ADDFRIEND, {.shown = false});
  dispatchEvent(SHOW_CHATFRIEND, {.shown = false});
  openModule(ModuleType::FIREND);
  dispatchEvent(FIREND_OPEN_VIEW);
}

void openGuild() {
  openModule(ModuleType::GUILD);
  dispatchEvent(GUILD_OPEN_CREATE_OR_JOIN_GUILD);
}

void openSkills() {
  openModule(ModuleType::SKILL);
  dispatchEvent(SKILL_GET_INFO);
  dispatchEvent(SKILL_COLUMN_INFO_SKILL, {.columnId = 0});
}

void openCompanions() { openModule(ModuleType::HERO, {.values = HeroOpening{HeroOpening::LIST}}); }

void openMail() {
  // The sprite sheet is loaded before the module opens.
  SheetCache::load(ResDefine::MAILBOX_PLIST);
  openModule(ModuleType::MAILBOX);
}

void openSystemSetup() {
  openModule(ModuleType::SYSTEMSETUP);
  dispatchEvent(SETTINF_OPENVIEW);
}

void openLifeSkills() {
  openModule(ModuleType::HAND_ART);
  dispatchEvent(HAND_ART_OPEN_VIEW);
}

/// What the buttons do, in the order of their numbers.
constexpr void (*ACTIONS[])() = {openFormations, openFriends, openGuild,       openSkills,
                                 openCompanions, openMail,    openSystemSetup, openLifeSkills};

}  // namespace

RightIconBox::RightIconBox(double downHeight)
    : Component(ResDefine::MAINACTIVITYLAYER_LAYOUT_PATH), downHeight_(downHeight) {}

void RightIconBox::setUp() {
  int number = 0;
  // The numbers in the layout start at 1, so `pake_btn_1` runs `openFormations` and `pake_btn_8`
  // runs `openLifeSkills`. Reordering `ACTIONS` gives the buttons other features.
  for (const auto action : ACTIONS) ui.onTap("pake_btn_" + std::to_string(++number), action);
  // Button 6 is the one that runs `openMail`; this name has to follow if the mail moves within
  // `ACTIONS`.
  ui.get("pake_btn_6")->addChild(UIPublic::newRedDot({.x = 68, .y = 68, .key = MAIL_PROMPT, .isDot = true}));
  setRightActicityShow(true);
}

void RightIconBox::setRightActicityShow(bool collapsed) {
  const Ptr panel = ui.get("main_pake_bg");
  // A panel 400 high collapses to 700 below `downHeight_`, and opens to 5 below it.
  const double below = collapsed ? panel->getContentSize().height + 300 : 5;
  setPosition(pv::winSize().width, downHeight_ - below);
  panel->setVisible(!collapsed);  // or a very tall screen would show its top
}
