/*
 * Lays out the meditation window from the parameters it was given: check boxes on top, the list of
 * players in the middle, help and one button at the foot. The list makes its rows from a template
 * and shares its data with the hint for an empty list. Row buttons and check boxes only dispatch
 * events, and the foot button runs the callback from the parameters, so the widget itself changes
 * no data.
 */
#include "app/modules/Meditate/MeditateWidget.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamebase/pvui/public/GameButton.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Consts.h"

using namespace pv;
using namespace EventType;
using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

// A row is 40 narrower than the window, which leaves a margin of 20 on either side.
constexpr Size WINDOW{670, 540}, ROW{630, 98};
// The list reaches from 80 to 442 and so ends below the check boxes at 468.
constexpr double LIST_BOTTOM = 80, LIST_HEIGHT = 362;
constexpr double SETTINGS_Y = 468, FOOT_Y = 46;

/// A player's photo, level and name, and the button that agrees or invites.
class MeditateInfoItem : public Node {
 public:
  // Creates the parts of a row without any content. setState() writes into these nodes, so it must
  // not run before this.
  void build() override {
    constexpr double middle = ROW.height / 2;
    setContentSize(ROW);
    addChild(PVUI::newBorderFrame({{.y = 3, .w = ROW.width, .h = ROW.height - 6, .style = 2}}));
    addChild(photo_ = PVUI::CustomPhoto::createSquare({.x = 54, .y = middle}));
    addChild(line_ = PVUI::newLabel(
                 {.x = 110, .y = middle, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 26}}));
    // The handler reads entry_ when the button is tapped, not when it is built, so it acts on the
    // entry the row shows at that moment.
    button_ = PVUI::newButton({.x = ROW.width - 82,
                               .y = middle,
                               .width = 128,
                               .height = 57,
                               .style = PVUI::OrangeStyle(),
                               .onClick = [this] { dispatchEvent(MEDITATE_OPERATE_TYPE_EVENT, {entry_}); }});
    addChild(button_);
  }

  // Keeps a copy of the entry for the button and renews every visible part, so nothing of an
  // earlier entry stays in the row.
  void setState(const MeditateData& entry) {
    entry_ = entry;
    button_->setText(entry.getOperateText());
    photo_->updateInfo(PVUI::photoInfoOf(entry.miniPlayer));
    line_->setText(entry.getPlayerLevelName());
  }

 private:
  MeditateData entry_;
  std::shared_ptr<PVUI::CustomPhoto> photo_;
  std::shared_ptr<PVUI::Label> line_;
  std::shared_ptr<PVUI::Button> button_;
};

}  // namespace

MeditateWidget::MeditateWidget(Params params)
    : Window({.width = WINDOW.width,
              .height = WINDOW.height,
              .title = getString(116201),  // pair up
              .titleLayout = PVUI::WinTitleLayout::CENTER,
              .blackScreen = true,
              .onClose = [] { closeModule(ModuleType::MEDITATE); }}),
      params_(std::move(params)) {}

// The base class builds its window first, and the contents are then added to it.
void MeditateWidget::build() {
  Window::build();
  setName("meditateWindow");
  addSettings();
  addList();
  addFoot();
}

void MeditateWidget::addSettings() {
  // The boxes take their first state from the parameters. A change is only announced by an event,
  // and the module stores it.
  addChild(PVUI::newCheckBox(
      {.x = 56,
       .y = SETTINGS_Y,
       .selected = params_.isAcceptOtherInvite,
       .text = getString(116205),  // receive invitations
       .onChange = [](CheckBox&, bool on) { dispatchEvent(MEDITATE_ACCEPT_TIP_EVENT, {on}); }}));
  addChild(PVUI::newCheckBox(
      {.x = 366,
       .y = SETTINGS_Y,
       .selected = params_.isAutoAgreeInvite,
       .text = getString(116206),  // agree automatically
       .onChange = [](CheckBox&, bool on) { dispatchEvent(MEDITATE_AUTO_AGREE_TIP_EVENT, {on}); }}));
}

// The list gets the same data object that the hint below counts, so rows and hint cannot refer to
// different lists.
void MeditateWidget::addList() {
  addChild(PVUI::newTileList<MeditateData>({.x = (WINDOW.width - ROW.width) / 2,
                                            .y = LIST_BOTTOM,
                                            .width = ROW.width,
                                            .height = LIST_HEIGHT,
                                            .colCount = 1,
                                            .itemTemplate = [] { return make<MeditateInfoItem>(); },
                                            .dataProvider = params_.listData}));

  // Centred on the list: 80 + 362 / 2 puts it at a height of 261.
  const auto hint = PVUI::newLabel({.x = WINDOW.width / 2,
                                    .y = LIST_BOTTOM + LIST_HEIGHT / 2,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .text = params_.emptyText,
                                    .style = {.size = 26, .color = PVUI::htmlColor2Rgb("#c9b98f")}});
  addChild(hint);
  // The list tells only its own grid of a change.
  const auto showIfEmpty = [this, &hint = *hint] { hint.setVisible(params_.listData->count() == 0); };
  // The first call sets the hint before the schedule takes over. The scheduled calls let it appear
  // when the list empties while the window is open, as after rejecting all. The function holds a
  // plain reference to the label, which lives on only as a child of this window and so must not be
  // removed from it.
  showIfEmpty();
  schedule(showIfEmpty, 0);
}

void MeditateWidget::addFoot() {
  // The configured level fills both places in the text of the rules.
  const int level = ConstConfig::getConstValueByName("ZazenLevel");
  addChild(UIPublic::newHelpButton(
      {.x = 56, .y = FOOT_Y, .width = 420, .text = getString(116202, level, level)}));  // the rules
  addChild(PVUI::newButton({.x = WINDOW.width - 118,
                            .y = FOOT_Y,
                            .width = 164,
                            .height = 57,
                            .text = params_.operateText,
                            .onClick = params_.operateClick}));
}
