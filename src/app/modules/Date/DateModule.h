#pragma once

#include <array>

#include "app/gamebase/mvc/View.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "schema/remote/task.h"

/// The panel at the right edge during a ride, in a slot of the main interface, with three interactions with
/// the partner; and the heart that both draw. It is shown only to a pair.
class DateModule : public View {
 public:
  DateModule();

  /// Shows which interactions are possible.
  void interactInfo();
  /// Opens the drawing, unless it is open. Whoever draws second gets the left half.
  void drawHeart(bool isSecond);
  void telepathyInvitation() { drawHeart(/*isSecond=*/true); }
  void telepathyResult(const Proto::Game::STelepathyResultInfo& info);

 private:
  pv::Node::Ptr _initRealView(const std::any&) override;
  void _onRealViewDestroy() override;
  void onSwitchMode(const EventType::MainScreenSwitchMode& change);
  void addInteractions(pv::Node& panel);
  void showNote();
  void openTelepathy();
  void telepathyResultPanel(const Proto::Game::STelepathyResultInfo& info);

  std::weak_ptr<pv::Node> drawing_;
  std::shared_ptr<PVUI::Label> counter_, note_;
  std::array<std::shared_ptr<PVUI::Button>, 3> interactions_;
};
