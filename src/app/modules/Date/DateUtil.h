// What the controller and the windows of the love date share.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "app/gamebase/pvui/basic/Window.h"
#include "schema/remote/task.h"

class EntityData;

namespace DateUtil {

/// A picture of the group of the love date.
std::string picture(std::string_view name);

// The NPC at whom a ride begins

/// Whether the entity stands close to the NPC's place, on whichever map it is.
bool isNearNPC(const EntityData& entityData);
bool isSameMapWithNPC();
/// Walks the player there. `callback` is called on arrival. It is never null, since a walk without an aim
/// ends with its scene.
void gotoTaskNpc(std::function<void()> callback = [] {});

/// Plays an interaction over the whole screen, and says below it what it means.
void showInteractEffect(Proto::Game::ELoveTaskInteractType type, std::string_view words);

/// A button in the look of the love date, with the same picture while it is pressed.
struct FuncBtnParams {
  std::string text = {};
  double x = 0, y = 0, width = 0, height = 0;
  std::string imgSrc;
  PVUI::TextStyle textStyle = {.size = 20, .color = PVUI::htmlColor2Rgb("#b5c8df")};
  PVUI::Callback<PVUI::Button&, std::string_view> onClick = {};
};
std::shared_ptr<PVUI::Button> createFuncBtn(const FuncBtnParams& params);
/// The pictures of such buttons.
std::string blueButton();
std::string purpleButton();
/// A larger caption for the buttons of the wide windows, which shrink to the width of the screen.
PVUI::TextStyle largeButtonText();

/// Disables a button for that time, under a shade in the shape of the picture `source`. With 0 seconds the
/// button is enabled at once.
void coolDown(PVUI::Button& button, std::int64_t seconds, const std::string& source,
              double fromPercentage = 100);

/// A modal window in the look of the love date.
struct WindowParams {
  std::optional<double> y = {};  // default: the middle of the screen
  double width = 911, height = 636;
  std::string title;
  const char* skin = "win_bg5";
  std::function<void()> onClose = {};  // in place of its removal
};
std::shared_ptr<PVUI::Window> newWindow(const WindowParams& params);

struct AlertParams {
  std::optional<double> y = {};  // default: the middle of the screen
  std::string contentText;       // markup
  bool yes_no = false;           // adds the no button
  std::string yesText = {}, noText = {};
  pv::OwnedCallback<> onYes = {}, onNo = {};
  pv::Node* father = nullptr;  // default: the window layer
};
std::shared_ptr<PVUI::Window> showAlert(const AlertParams& params);

}  // namespace DateUtil
