// Confirmation dialogs. The player can silence one for the rest of the day.
#pragma once

#include "app/gamebase/pvui/extends/Alert.h"

namespace AlertManager {

/// Returns null if a dialog with the same non-empty id is open.
std::shared_ptr<Alert::Dialog> show(const Alert::Params& params, const std::string& id = {});

/// A yes/no dialog, shown above all windows.
struct Question {
  std::optional<std::string> title = {};
  pv::Node::Ptr content = {};                   // the body as a node,
  std::optional<std::string> contentText = {};  // or as markup
  double contentTextWidth = 400;
  std::optional<std::string> yesText = {}, noText = {};
  std::string alertType = {};                           // the key under which it is silenced
  pv::OwnedCallback<const Alert::Event&> onClose = {};  // gets any answer, in place of the two below
  pv::OwnedCallback<> onYes = {}, onNo = {};
};
std::shared_ptr<Alert::Dialog> showDefault(const Question& question = {});
/// Adds a "don't ask again today" check box, which counts with a yes. Returns null and shows nothing if the
/// question was silenced today.
std::shared_ptr<Alert::Dialog> showAgainDefault(const Question& question);

/// False if this alert was silenced today. Stored for each role.
bool shouldTodayAlert(const std::string& alertType);
void setTodayNoAlert(const std::string& alertType);

}  // namespace AlertManager
