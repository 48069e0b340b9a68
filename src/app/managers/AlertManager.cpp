/*
 * Opens dialogs through `Alert::show` and holds back those that should not appear. `show`
 * suppresses a second dialog of an id that is still on screen, and `showAgainDefault` one that was
 * muted earlier the same day. The mute is a time stored under the alert type, written by
 * `setTodayNoAlert` and read by `shouldTodayAlert`.
 */
#include "app/managers/AlertManager.h"

#include <map>

#include "app/common/langReader.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/LayerManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"

using Alert::Dialog;

namespace AlertManager {
namespace {

struct State {
  // Weak, so that an entry doesn't keep a closed dialog alive.
  std::map<std::string, std::weak_ptr<Dialog>> open;  // by id
};

std::string textOr(const std::optional<std::string>& own, int id) {
  return own ? *own : langReader::getString(id);
}

Alert::Params ask(const Question& question, int title) {
  Alert::Params params{.title = textOr(question.title, title),
                       .content = question.content,
                       .yes_no = true,
                       .yesText = textOr(question.yesText, 100000),
                       .noText = textOr(question.noText, 100001),
                       .mask = true,
                       .onClose = question.onClose};
  // `onClose` takes precedence: with it set, `onYes` and `onNo` are not passed on.
  if (question.onClose) return params;
  params.onYes = question.onYes;
  params.onNo = question.onNo;
  return params;
}

}  // namespace

std::shared_ptr<Dialog> show(const Alert::Params& params, const std::string& id) {
  if (id.empty()) return Alert::show(params);
  auto& open = pv::moduleState<State>().open[id];
  // A dialog that someone still holds but that has no parent counts as closed. A new id gets an
  // empty pointer here and passes as well.
  if (const auto dialog = open.lock(); dialog && dialog->getParent()) return nullptr;
  auto dialog = Alert::show(params);
  open = dialog;
  return dialog;
}

std::shared_ptr<Dialog> showDefault(const Question& question) {
  Alert::Params params = ask(question, 108950);
  params.contentText = question.contentText;
  params.contentTextWidth = question.contentTextWidth;
  return Alert::show(params);
}

std::shared_ptr<Dialog> showAgainDefault(const Question& question) {
  if (!shouldTodayAlert(question.alertType)) return nullptr;
  Alert::Params params = ask(question, 110035);
  params.no_again = true;
  params.alertType = question.alertType;
  // Given content wins, and `contentText` is then ignored.
  if (!params.content) {
    params.contentText = question.contentText.value_or("");
    params.contentTextWidth = 380;
    params.style.contentText = PVUI::RichTextStyle{.outline = 0};
  }
  return Alert::show(params);
}

bool shouldTodayAlert(const std::string& alertType) {
  const std::int64_t marked = FileCacheManager::getIntForKey(alertType, -1);
  if (marked == -1) return true;
  const auto then = pv::Clock::calendar(marked), now = pv::Clock::calendar(pv::Clock::now());
  // Compares calendar days, not 24 hours: muted at 23:59, it asks again at 00:00. The year is
  // needed because `yday` repeats every year.
  return then.year != now.year || then.yday != now.yday;
}

void setTodayNoAlert(const std::string& alertType) {
  FileCacheManager::setIntForKey(alertType, pv::Clock::now());
}

}  // namespace AlertManager
