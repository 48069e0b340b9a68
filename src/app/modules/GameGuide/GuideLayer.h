#pragma once

#include "config/Guides.h"
#include "engine/scene/Touch.h"

/// Shows one step of a guide: it darkens the screen except for a hole, points at the hole and explains it in
/// a bubble. Any touch ends a weak step and reaches nothing beneath. A strong step takes only a touch in the
/// hole, which also presses the control there.
class GuideLayer : public pv::Node {
 public:
  void build() override;

  void showGuide(const GuideStep& step);
  /// Removes all that the steps have shown, and hides the layer.
  void endGuide();

  /// Closes the views opened by path, then the modules that are not resident.
  static void closeAllWindows();

 private:
  void clearStep();
  void addToStep(const Ptr& node, int z);
  void showHole();
  void showSkipButton(bool visible);
  void showBubble();
  void showFigure();
  bool onTouchBegan(pv::Touch& touch);
  void onTouchEnded();

  GuideStep guideData_;         // with its places on this screen
  pv::Rect rect_;               // the hole
  bool nextGuideFlag_ = false;  // the touch in progress will end the step
  pv::Timer stepTimer_;
  std::vector<Ptr> stepNodes_;
  Ptr btnSkip_;
};
