#pragma once

#include "config/Guides.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/Widget.h"

/// Shows one step of a guide: it darkens the screen except for a hole, points at the hole and explains it in
/// a bubble. Any touch ends a weak step and reaches nothing beneath. A strong step takes only a touch in the
/// hole, which also presses the control there.
class GuideLayer : public pv::Node {
 public:
  void build() override;

  void showGuide(const GuideStep& step);
  /// Moves the hole of the step to another place on this screen.
  void moveHole(pv::Point centre);
  /// Removes all that the steps have shown, and hides the layer.
  void endGuide();

  /// Closes the views opened by path, then the modules that are not resident, and folds the panels of the
  /// main interface: the first step's touch would close an open one instead of opening it.
  static void closeAllWindows();

 private:
  void clearStep();
  void addToStep(const Ptr& node, int z);
  void clearHole();
  void showHole();
  void showSkipButton(bool visible);
  void ignoreHastySkip();
  void showBubble();
  void showFigure();
  bool onTouchBegan(pv::Touch& touch);
  /// The hole is a little larger than its control, and the hand points at the rim. A touch there presses the
  /// control all the same.
  void leadToControl(pv::Touch& touch) const;
  void onTouchEnded();

  GuideStep guideData_;          // with its places on this screen
  pv::Rect rect_;                // the hole
  bool nextGuideFlag_ = false;   // the touch in progress will end the step
  bool pressesControl_ = false;  // as does the control in the hole
  pv::Timer stepTimer_, skipTimer_;
  std::vector<Ptr> stepNodes_, holeNodes_;
  std::shared_ptr<pv::Widget> btnSkip_;
};
