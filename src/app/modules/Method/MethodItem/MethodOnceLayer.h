#pragma once

#include <optional>

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Method/MethodItem/FormationStrip.h"
#include "app/modules/Method/MethodItem/KnightColumn.h"

/// The formation window: the player picks a formation, stands the team on it, and saves that as the line-up
/// for attack or defence. It shows what the caches hold, and asks the server for nothing when it opens.
class MethodOnceLayer : public Screen {
 public:
  MethodOnceLayer();

  /// The values are a `MethodPage`.
  void updateView(const std::any& values) override;

 private:
  enum class Exit { close, knights };

  void setUp(const std::any& values) override;
  void setUpMiddle();
  void showLineUp();
  void showTopBar();
  void showTab(LineUpType type);
  void onTab(LineUpType type);

  void select(int formationId);
  void layBoard();
  void updateProperty();
  void updataMethodResult();
  void openLearnDialog();

  void saveBtnClick();
  void askToLeave(Exit exit);
  void leave();

  int tag_ = 0;     // the selected formation
  Occupants laid_;  // who stood on the board before the player's unsaved moves
  bool isSaved_ = true;
  Exit clickClose_ = Exit::close;
  std::optional<FormationBoard> board_;
  std::optional<KnightColumn> column_;
  std::optional<FormationStrip> strip_;
};
