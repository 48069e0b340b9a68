/*
 * Lists invitations, each with a button to agree, above a foot that refuses all of them and can
 * hold a check box about strangers. The rows come from a vector shared with the owner, which is
 * read again on every update event, on entering the stage and through the free update(). Both
 * answers call the owner first and then hide the window; leaving the stage reports the check box.
 * A module-wide weak pointer to the newest window lets hideWind() and update() work without a
 * handle.
 */
#include "app/gamebase/pvui/public/InviteListWind.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/core/Runtime.h"

using namespace pv;
using Proto::Public::SEntityId;

namespace UIPublic {
namespace {

constexpr Size rowSize{632, 94};

// Weak, so that remembering the window doesn't keep it alive after it has closed.
struct State {
  std::weak_ptr<InviteListWind> current;
};

class Row : public Node {
 public:
  explicit Row(PVUI::Callback<SEntityId> onAgree) : onAgree_(std::move(onAgree)) {}

  void build() override {
    setContentSize(rowSize);
    addChild(PVUI::newBorderFrame({{.x = -5, .y = -8, .w = rowSize.width, .h = rowSize.height, .style = 2}}));
    addChild(photo_ = PVUI::CustomPhoto::createSquare({.x = 50, .y = 36, .scale = 0.85}));
    addChild(name_ = PVUI::newLabel({.x = 92, .y = 42}));
    addChild(desc_ = PVUI::newLabel(
                 {.x = 92, .y = 12, .style = {.size = 18, .color = PVUI::htmlColor2Rgb("#86b2da")}}));
    addChild(PVUI::newButton({.x = 556,
                              .y = 38,
                              .width = 108,
                              .height = 51,
                              .text = langReader::getString(106014),  // agree
                              .style = PVUI::OrangeStyle(),
                              .onClick = [this] { onAgree_(entityId_); }}));
  }

  // Needs build() to have created the children. The button reads `entityId_` at the time of the
  // tap, so it answers for the invitation set last.
  void setState(const Invitation& value) {
    photo_->updateInfo(PVUI::photoInfoOf(value.miniPlayer));
    name_->setText(value.miniPlayer.name);
    desc_->setText(value.desc);
    entityId_ = value.miniPlayer.entityId;
  }

 private:
  PVUI::Callback<SEntityId> onAgree_;
  std::shared_ptr<PVUI::CustomPhoto> photo_;
  std::shared_ptr<PVUI::Label> name_, desc_;
  SEntityId entityId_;
};

}  // namespace

// `onClose` only hides the window: closing it this way counts neither as agreeing nor as refusing.
InviteListWind::InviteListWind(const InviteListWindParams& params)
    : Window({.width = params.winSize.width,
              .height = params.winSize.height,
              .title = params.title ? *params.title : langReader::getString(2076101),  // invitations
              .titleLayout = PVUI::WinTitleLayout::CENTER,
              .blackScreen = true,
              .style = {.titleIcon = ResManager::getRes(ResType::PLAYER, "player_head")},
              .onClose = [this] { hide(); }}),
      params_(params) {}

void InviteListWind::build() {
  Window::build();
  // The border follows the window size: 664 × 504 gives a frame of 634 × 436 around (332, 237).
  // The list, the line and the check box have fixed places.
  const auto [width, height] = params_.winSize;
  addChild(PVUI::newImage({.x = width / 2,
                           .y = height / 2 - 15,
                           .width = width - 30,
                           .height = height - 68,
                           .style = PVUI::uiSkin(UIType::WINDOW, "border_frame1",
                                                 {.left = 10, .right = 10, .top = 25, .bottom = 15})}));
  addFoot();
  addList();
  // Comes after addList(), because update() uses `list_`.
  for (const auto& each : params_.updateEvent) OnStage::listen(*this, each.event, [this] { update(); });
}

void InviteListWind::addFoot() {
  if (params_.isCheckNoFrd)
    addChild(noStrangers_ = PVUI::newCheckBox(
                 {.x = 60,
                  .y = 54,
                  .text = langReader::getString(2076105),  // block invitations of strangers
                  .style = {.label = {.normal = {.size = 18, .color = PVUI::htmlColor2Rgb("#a3d983")},
                                      .disabled = {.size = 18}}}}));
  addChild(PVUI::newButton({.x = params_.winSize.width - 20,
                            .y = 54,
                            .width = 147,
                            .height = 57,
                            .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                            .text = langReader::getString(111221),  // refuse all
                            .onClick = [this] {
                              // The callback may drop the last other reference to the window, for
                              // example through hideWind(). This one keeps `this` valid for
                              // hide().
                              const auto kept = shared_from_this();
                              params_.onRefuseAll();
                              hide();
                            }}));
  addChild(PVUI::newBorderFrame(
      {{.x = 15, .y = 94, .w = 632, .h = 14, .type = BorderFrame::HorizontalLine, .style = 14}}));
}

void InviteListWind::addList() {
  // Takes the id by value, so it stays intact even if `onAgree` changes the list and with it the
  // row that was tapped.
  const auto agree = [this](SEntityId inviter) {
    const auto kept = shared_from_this();
    params_.onAgree(inviter);
    hide();
  };
  addChild(list_ = PVUI::newTileList<Invitation>({.x = 20,
                                                  .y = 452,
                                                  .width = rowSize.width,
                                                  .height = 348,
                                                  .anchorPoint = PVUI::POINT_LEFT_TOP,
                                                  .colCount = 1,
                                                  .padding = {.top = -5, .bottom = -5},
                                                  .itemTemplate = [agree] { return make<Row>(agree); },
                                                  .isCancelState = true}));
  update();
}

void InviteListWind::update() {
  // Null data leaves the list as it is, whereas an empty vector clears it.
  if (params_.data) list_->setDataProvider(*params_.data);
}

void InviteListWind::hide() {
  auto& current = moduleState<State>().current;
  // Forgets the window only if it is still the newest. If A is hidden after B was created,
  // hideWind() must still reach B.
  if (current.lock().get() == this) current.reset();
  // Comes last, since the removal may release the last reference to this window.
  removeFromParent();
}

void InviteListWind::entered() {
  // Runs before update(), so data that the owner fills in here is shown at once.
  params_.onEnter();
  update();
  // The player's tick isn't written back to `params_`, so each entry starts from the value given
  // at creation.
  if (noStrangers_) noStrangers_->setSelected(params_.isShildNoFrd);
}

void InviteListWind::exited() {
  using Result = InviteListWindParams::Result;
  // No check box gives no result, which the owner can tell apart from an unticked box.
  params_.onExit(noStrangers_ ? std::optional(Result{noStrangers_->isSelected()}) : std::nullopt);
}

std::shared_ptr<InviteListWind> newInviteListWind(const InviteListWindParams& params) {
  auto window = make<InviteListWind>(params);
  // Replaces any earlier window. That one stays open, but hideWind() and the free update() no
  // longer reach it.
  moduleState<State>().current = window;
  return window;
}

void hideWind() {
  // The locked pointer also keeps the window alive while hide() removes it.
  if (const auto window = moduleState<State>().current.lock()) window->hide();
}

void update() {
  if (const auto window = moduleState<State>().current.lock()) window->update();
}

}  // namespace UIPublic
