// The way to ask the player something. A question can be silenced for the rest of the day.
#pragma once

#include "app/gamebase/pvui/extends/Alert.h"

namespace AlertManager {

/// With an id, null while a dialog of that id is open.
std::shared_ptr<Alert::Dialog> show(const Alert::Params& params, const std::string& id = {});

/// Yes or no, above all windows.
struct Question {
  std::optional<std::string> title = {};
  pv::Node::Ptr content = {};                   // the body, or
  std::optional<std::string> contentText = {};  // markup
  double contentTextWidth = 400;
  std::optional<std::string> yesText = {}, noText = {};
  std::string alertType = {};                        // the name under which it is silenced
  PVUI::Callback<const Alert::Event&> onClose = {};  // instead of the two below
  PVUI::Callback<const Alert::Event&> onYes = {}, onNo = {};
};
std::shared_ptr<Alert::Dialog> showDefault(const Question& question = {});
/// With a box to tick. Null, and no dialog, when the player asked to hear no more of it today.
std::shared_ptr<Alert::Dialog> showAgainDefault(const Question& question);

/// Whether the key has not been marked today. Marks are kept for each role.
bool shouldTodayAlert(const std::string& alertType);
void setTodayNoAlert(const std::string& alertType);

}  // namespace AlertManager
