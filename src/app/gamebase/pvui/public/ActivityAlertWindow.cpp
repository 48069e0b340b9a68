/*
 * Shows a question in a window with two answer buttons. The texts and callbacks are kept in
 * question_ for as long as the window exists, and build lays out frame, text and buttons from
 * them. The two answers are wired differently: yes runs its callback and leaves the window open,
 * while no goes through PVUI::answering.
 */
#include "app/gamebase/pvui/public/ActivityAlertWindow.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/Question.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"

using namespace pv;

namespace UIPublic {

static constexpr double width = 480;

ActivityAlertWindow::ActivityAlertWindow(const ActivityAlertWindowParams& params)
    : Window({.width = width,
              .height = 300,
              .title = params.title ? *params.title : langReader::getString(110035),  // please confirm
              .titleLayout = PVUI::WinTitleLayout::CENTER,
              .blackScreen = true,
              .isOrangeStyle = true,
              .isBigInnerBorderFrame = true,
              .innerBorderFrameStyle = 36,
              .onClose = [this] { close(); }}),
      question_(params) {}

void ActivityAlertWindow::build() {
  // The base builds first, so that the frame, text and buttons are added after its own parts.
  Window::build();
  addChild(PVUI::newBorderFrame(
      {{.x = 16, .y = 101, .w = 448, .h = 150, .style = 35, .scale9Rect = Insets{.top = 10, .bottom = 10}}}));
  // Used only if no contentStyle is given. A given one replaces it entirely, including size and
  // colour.
  const PVUI::RichTextStyle usual{.size = 18, .color = PVUI::getColorType("text_normal1"), .outline = 0};
  // Anchored at the middle of its bottom edge, so further lines extend from y = 180 away from the
  // buttons.
  addChild(PVUI::newRichText({.x = width / 2,
                              .y = 180,
                              .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                              .text = question_.content,
                              .style = question_.contentStyle.value_or(usual)}));
  PVUI::endWithOwner(*this, question_.onYes);
  // Calls through question_, so the callback stays with the window. The two buttons get x = 140
  // and x = 340, 100 to either side of the middle.
  addAnswer(width / 2 - 100, 2076908, [this] { question_.onYes(); });
  addAnswer(width / 2 + 100, 2076909, PVUI::answering(*this, question_.onNo));
}

void ActivityAlertWindow::addAnswer(double x, int text, const std::function<void()>& onClick) {
  addChild(PVUI::newButton({.x = x,
                            .y = 62,
                            .width = 146,
                            .height = 50,
                            .text = langReader::getString(text),
                            .isOrangeStyle = true,
                            .onClick = onClick}));
}

std::shared_ptr<ActivityAlertWindow> newActivityAlertWindow(const ActivityAlertWindowParams& params) {
  return make<ActivityAlertWindow>(params);
}

}  // namespace UIPublic
