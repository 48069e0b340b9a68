/*
 * Labels that keep their own text up to date: a player's name, trailing dots, coloured "have/need"
 * amounts and a running time. The name follows an event, the dots run on a repeating action and
 * the time on a timer, while the amounts are recoloured on each setText(). The small parsing
 * helpers serve the amounts alone.
 */
#include "app/gamebase/pvui/public/LiveLabels.h"

#include "app/common/GlobalUtil.h"
#include "app/common/TimeUtil.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace UIPublic {
namespace {

constexpr std::string_view digits = "0123456789", blanks = " \t\r\n";

/// Takes from the front of `text` all that is among `kind`.
std::string_view take(std::string_view& text, std::string_view kind) {
  // If all of `text` is among `kind`, the search gives npos and the whole text is taken.
  const std::string_view run = text.substr(0, text.find_first_not_of(kind));
  text.remove_prefix(run.size());
  return run;
}

/// Compares two whole numbers of any length.
bool isLess(std::string_view a, std::string_view b) {
  take(a, "0");
  take(b, "0");
  // Without leading zeros the longer number is the greater, so "9" is less than "10"; equal
  // lengths compare digit by digit. Nothing is converted, so nothing can overflow.
  return std::pair(a.size(), a) < std::pair(b.size(), b);
}

}  // namespace

std::shared_ptr<PVUI::Label> newPlayerNameLabel(const PVUI::LabelParams& params,
                                                std::function<PVUI::Text(const std::string& name)> format) {
  auto label = PVUI::newLabel(params);
  // Refers to the label without owning it, as the handler is tied to that same label.
  const auto show = [&shown = *label, format] {
    const std::string& name = Cache::playerCache().getRoleName();
    shown.setText(format ? format(name) : name);
  };
  show();
  OnStage::follow(*label, EventType::PLAYER_NAME_UPDATE, show);
  return label;
}

void DotActionLabel::startAction(const std::optional<std::string>& str) {
  if (str) base_ = *str;
  // Also resets the text and hides the label, so setVisible(true) has to follow.
  stopAction();
  setVisible(true);
  const auto grow = [this, count = 0]() mutable {
    // With three dots the text goes through none, one, two, three and back to none, a cycle of
    // four steps or 2 seconds.
    count = count < dotNum_ ? count + 1 : 0;
    setText(count == 0 ? base_ : getText() + dot_);
  };
  runAction(Act::repeatForever(Act::sequence({Act::delay(0.5), Act::call(grow)})));
}

void DotActionLabel::stopAction() {
  // Ends every action on this label, not just the dots.
  stopAllActions();
  setText(base_);
  setVisible(false);
}

std::shared_ptr<DotActionLabel> newDotActionLabel(const PVUI::LabelParams& params, int dotNum,
                                                  std::string dot) {
  return make<DotActionLabel>(params, dotNum, std::move(dot));
}

void ProportionLabel::setText(const PVUI::Text& text) {
  std::string markup;
  for (std::string_view rest = text.text(); !rest.empty();) {
    const std::size_t number = std::min(rest.find_first_of(digits), rest.size());
    markup += rest.substr(0, number);
    rest.remove_prefix(number);
    const std::string_view have = take(rest, digits);
    // Looks ahead on a copy; `rest` moves past the slash only once a full proportion is found.
    std::string_view after = rest;
    take(after, blanks);
    const bool slash = take(after, "/").size() == 1;
    take(after, blanks);
    const std::string_view need = take(after, digits);
    // Not a proportion, as in "3 left", "3/" or "3//5": the number is copied plainly and the scan
    // goes on right behind it.
    if (!slash || need.empty()) {
      markup += have;
      continue;
    }
    // "2 / 5" becomes a coloured 2 followed by "/5", without the blanks. Equal amounts get
    // `moreColor`.
    markup += StringUtil::formatText("<font style={color = PVUI.htmlColor2Rgb('%s')}>%s</font>/%s",
                                     isLess(have, need) ? colors_.lessColor : colors_.moreColor, have, need);
    rest = after;
  }
  RichText::setText(markup);
}

std::shared_ptr<ProportionLabel> newProportionLabel(PVUI::RichTextParams params, ProportionColors colors) {
  // Takes the text out of the params so that it goes through setText() and is coloured from the
  // start.
  const PVUI::Text text = std::exchange(params.text, "");
  auto label = PVUI::newControl<ProportionLabel>(params, std::move(colors));
  label->setText(text);
  return label;
}

void CountDownLabel::updateLabel(const CountDownInfo& info) {
  // A field that isn't given keeps its earlier value, so a caller can change the seconds alone.
  format_ = info.text.value_or(format_);
  seconds_ = info.seconds.value_or(seconds_);
  isOffset_ = info.isOffset.value_or(isOffset_);
  isUp_ = info.isUp.value_or(isUp_);
  if (info.onEnd) onEnd_ = info.onEnd;

  const auto show = [this](const std::string& time) { setText(formatText(format_, time)); };
  // Shows the first value without waiting for the timer. Counting up starts at 0, whatever
  // `isOffset_` says.
  show(TimeUtil::getFormatTime(isUp_ ? 0 : isOffset_ ? GlobalUtil::getLeftTime(seconds_) : seconds_));
  timer_ = TimeUtil::newCountDown(*this, seconds_, show, onEnd_, isOffset_, isUp_);
}

void CountDownLabel::exited() {
  Label::exited();
  timer_.stop();
}

std::shared_ptr<CountDownLabel> newCountDownLabel(const PVUI::LabelParams& params, CountDownInfo info) {
  auto label = make<CountDownLabel>(params);
  // The label's own text serves as the format only if `info` has none and it isn't empty.
  if (!info.text && !params.text.text().empty()) info.text = params.text.text();
  label->updateLabel(info);
  return label;
}

}  // namespace UIPublic
