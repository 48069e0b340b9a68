/*
 * Builds the panel of the ride and runs the shared heart drawing. The panel goes into a slot of
 * the main interface, while the view's own root carries only what lies over the screen: the
 * drawing, its result and the closing banner. A tap on an interaction sends a request, and the
 * effect plays from its success callback; the buttons and the counter are redrawn from the date
 * cache by interactInfo. The heart runs from openTelepathy through drawHeart to telepathyResult,
 * whose window calls back to open the banner with the score.
 */
#include "app/modules/Date/DateModule.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Date/Components/DateBanner.h"
#include "app/modules/Date/Components/HeartWindow.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/Date/DateUtil.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUICache.h"

using DateUtil::picture;
using namespace pv;
using namespace Proto::Game;
using Cache::dateCache;
using langReader::getString;

namespace {

constexpr Size PANEL{229, 262};
// The total in the counter's text, and the upper bound of the clamp in interactInfo.
constexpr int MAX_INTERACTIONS = 1;

struct Interaction {
  ELoveTaskInteractType type;
  const char* picture;
  int doneText;  // with the partner's name
};
// The order is that of the buttons from left to right, and an index here is also the index in
// interactions_. The two must keep the same length, since the loops run over interactions_ and
// read this table with the same index.
constexpr Interaction INTERACTIONS[] = {
    {ELoveTaskInteractType::ELoveTaskInteractTypeAmuse, "gaoxiao", 206068},
    {ELoveTaskInteractType::ELoveTaskInteractTypePraise, "zanmei", 206069},
    {ELoveTaskInteractType::ELoveTaskInteractTypeProfess, "biaobai", 206070}};

// Looks the partner up at the tap and not when the panel is built, so the request goes to the pair
// as the cache knows it then. Without a partner, or with an entity id of 0, nothing is sent.
void interact(const Interaction& interaction) {
  const auto* const partner = dateCache().getPartnerPlayer();
  if (!partner || partner->entityId.id == 0) return;
  // Holds copies of the interaction and the name, because it runs only when the request has
  // succeeded and must not depend on the cache still having this partner.
  const auto tell = [interaction, name = literal(partner->name)] {
    DateUtil::showInteractEffect(interaction.type, getString(interaction.doneText, name));
  };
  EventDispatcher::dispatchEvent(EventType::DATE_INTERACTIVE, {partner->entityId.id, interaction.type, tell});
}

bool isLuxurious() {
  return dateCache().selectedCar == static_cast<int>(ELoveTaskFlowerCarType::ELoveTaskCarTypeThree);
}

// The bounds are exclusive: 100 gets the highest praise, 99 and 71 the second, 70 and 31 the
// third, 30 and less the lowest.
int praiseFor(int score) {
  if (score > 99) return 2076085;
  if (score > 70) return 2076084;
  return score > 30 ? 2076083 : 2076082;
}

}  // namespace

DateModule::DateModule() { setLayer(LayerManager::layers().windowLayer); }

// The main interface must be shown before this runs, as its slot takes the panel.
Node::Ptr DateModule::_initRealView(const std::any&) {
  const auto root = make<Node>();
  const auto panel = PVUI::newImage({.x = winSize().width,
                                     .y = winSize().height / 2,
                                     .width = PANEL.width,
                                     .height = PANEL.height,
                                     .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                                     .style = {.src = ResManager::getRes(ResType::TASK_TRACE, "task_back_1"),
                                               .scale9Rect = Insets{5, 5, 5, 5}},
                                     .onClick = [] {}});  // takes the taps
  panel->setName("cruise");

  const double middle = PANEL.width / 2;
  panel->addChild(PVUI::newSprite({.x = middle, .y = 236, .src = picture("text_date_guide")}));
  panel->addChild(PVUI::newLabel({.x = middle,
                                  .y = 204,
                                  .anchorPoint = PVUI::POINT_CENTER,
                                  .text = getString(2076013) + "：",  // intimacy
                                  .style = {.size = 20}}));
  panel->addChild(PVUI::newButton({.x = middle,
                                   .y = 168,
                                   .width = 150,
                                   .height = 48,
                                   .text = getString(2076014),  // telepathy
                                   .isOrangeStyle = true,
                                   .onClick = [this] { openTelepathy(); }}));
  addInteractions(*panel);
  panel->addChild(
      PVUI::newBorderFrame({{.x = 6, .y = 40, .w = PANEL.width - 12, .type = BorderFrame::HorizontalLine}}));
  if (isLuxurious()) panel->addChild(PVUI::newSprite({.y = PANEL.height, .src = picture("three_times")}));
  note_ = PVUI::newLabel({.x = middle,
                          .y = 20,
                          .anchorPoint = PVUI::POINT_CENTER,
                          .style = {.size = 18, .color = PVUI::htmlColor2Rgb("#ffd98a")}});
  panel->addChild(note_);
  // Both calls write to labels and buttons made above, so they have to come after these exist.
  showNote();
  interactInfo();
  // The panel becomes part of the main interface and not of the root, so hiding the root leaves it
  // alone, and _onRealViewDestroy has to empty the slot.
  MainUI::shown()->fill(MainUISlot::ridePanel, panel);
  // The event below tells only of later switches, so the mode at the opening is applied here.
  root->setVisible(Cache::mainUICache().getCurMode() != MainUIModes::TRUN_COMBAT);
  listen(EventType::MAIN_SCREEN_SWITCH_MODE, &DateModule::onSwitchMode);
  listen(EventType::DATE_STAGE_CHANGE, &DateModule::showNote);
  return root;
}

void DateModule::addInteractions(Node& panel) {
  const double middle = PANEL.width / 2;
  counter_ =
      PVUI::newLabel({.x = middle, .y = 130, .anchorPoint = PVUI::POINT_CENTER, .style = {.size = 20}});
  panel.addChild(counter_);
  for (std::size_t i = 0; i < interactions_.size(); ++i) {
    const auto& interaction = INTERACTIONS[i];
    // The offsets from the middle are -70, 0 and 70, which leaves 10 between buttons 60 wide. The
    // index is cast before the subtraction because an unsigned 0 - 1 would wrap around. The
    // handler may keep a reference to the table's entry, as the table lives as long as the
    // program.
    interactions_[i] = DateUtil::createFuncBtn({.x = middle + (static_cast<double>(i) - 1) * 70,
                                                .y = 84,
                                                .width = 60,
                                                .height = 60,
                                                .imgSrc = picture(interaction.picture),
                                                .onClick = [&interaction] { interact(interaction); }});
    interactions_[i]->setName(interaction.picture);
    panel.addChild(interactions_[i]);
  }
}

// May be called again at any time after the panel is built: coolDown replaces the ring of an
// earlier call.
void DateModule::interactInfo() {
  for (std::size_t i = 0; i < interactions_.size(); ++i)
    DateUtil::coolDown(*interactions_[i], dateCache().getInteractCd(INTERACTIONS[i].type),
                       picture(INTERACTIONS[i].picture));
  const auto& info = dateCache().interactiveInfo;
  // Without info nothing counts as used, so 1 is left. The clamp keeps the result from going below
  // zero: 3 reported interactions count as 1 and leave 0.
  const int left = MAX_INTERACTIONS - std::clamp(info ? info->interactiveTimes : 0, 0, MAX_INTERACTIONS);
  counter_->setText(getString(2076015, left, MAX_INTERACTIONS));  // interactions: %s of %s
}

// A partner who is offline takes precedence over the note on rewards. With no partner in the cache
// the note depends on the carriage alone.
void DateModule::showNote() {
  const auto* const partner = dateCache().getPartnerPlayer();
  const bool isAlone = partner && !partner->online;
  note_->setText(isAlone         ? getString(2076095)  // the partner has lost the line
                 : isLuxurious() ? getString(2076066)  // triple rewards
                                 : "");
}

void DateModule::openTelepathy() {
  // Tested before the player's own half, so that a finished heart gets its own message even while
  // selfDots is still set.
  if (dateCache().drawStatus)
    return MsgManager::showRollTipsMsg(getString(2076090));                          // the heart is complete
  // DateProxy clears selfDots when sending the half fails, which lets the player draw again.
  if (dateCache().selfDots) return MsgManager::showRollTipsMsg(getString(2076089));  // wait for the partner
  drawHeart(/*isSecond=*/false);
}

void DateModule::drawHeart(bool isSecond) {
  // The weak pointer alone would not do: a window that has left its parent may still be held
  // elsewhere, and it counts as closed.
  if (const auto open = drawing_.lock(); open && open->getParent()) return;
  const auto drawing = make<HeartWindow>(isSecond);
  drawing_ = drawing;
  getRealView()->addChild(drawing);
}

// Takes the drawing away first, so that the result does not share the screen with it. The callback
// copies the info because the reference may be gone when the banner opens.
void DateModule::telepathyResult(const STelepathyResultInfo& info) {
  if (const auto open = drawing_.lock()) open->removeFromParent();
  getRealView()->addChild(HeartWindow::newResult(info, [this, info] { telepathyResultPanel(info); }));
}

void DateModule::telepathyResultPanel(const STelepathyResultInfo& info) {
  const auto banner = make<DateBanner>();
  banner->addLine(DateBanner::MIDDLE, 148, getString(2076086, info.score));  // harmony: %s%%
  // %s, in pink
  banner->addLine(DateBanner::MIDDLE, 104, getString(2076088, getString(praiseFor(info.score))));
  banner->addExperience(DateBanner::MIDDLE - 170, 52, info.addExp);
  banner->addLine(DateBanner::MIDDLE + 110, 52, getString(2076087, info.addSweetDegree));  // friendship
  getRealView()->addChild(banner);
}

/// A drawing would lie over the fight.
void DateModule::onSwitchMode(const EventType::MainScreenSwitchMode& change) {
  getRealView()->setVisible(change.mode != MainUIModes::TRUN_COMBAT);
}

// The slot is emptied by hand since the panel is no child of the root. The main interface may
// already be gone at this point, hence the check.
void DateModule::_onRealViewDestroy() {
  if (auto* mainUI = MainUI::shown()) mainUI->fill(MainUISlot::ridePanel, nullptr);
}
