#pragma once

#include <deque>

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "config/Guides.h"
#include "schema/binary/common.h"

class GuideLayer;

/// Starts the guide that waits for what has just happened, and runs its steps. While a guide runs, a scene
/// loads, or a fight, a dialog or the offline reward covers what the guides point at, triggers are queued.
/// The end of each but a guide takes one of them. What covers the screen also puts the running guide back
/// into the queue, unfinished.
class GuideController : public Controller {
 public:
  using Trigger = EventType::GameGuideCheck;

  static GuideController& get();

  /// The trigger's value must meet every condition, and one of them must be of its kind. Conditions that
  /// can't be tested are ignored; a guide without others passes for every trigger.
  static bool checkCondition(const std::vector<GuideRow::Condition>& conditions, const Trigger& trigger);

  // These two are called by the mask.
  void nextStep();
  /// The guide counts as finished, also when it was skipped.
  void endGuide();

  /// Whether a step covers the screen. What a walk leads to waits for the end.
  bool isShown() const { return currStep_ > 0; }

  /// Drops the running guide, which stays unfinished, and the queue: at each entry into the game and at its
  /// end.
  void reset();

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;

  void onGetGuideInfo(const Protos::ServerRepGuideInfo& info);
  void setSceneLoadStart() { sceneLoaded_ = false; }
  void setSceneLoadComplete();
  void onSwitchMode();
  /// Whether the screen shows what the guides point at.
  bool isScreenFree() const;
  void checkGuideTrigger(const Trigger& trigger);
  void resume();
  void checkDelayTrigger();
  void initGuideLayer();
  void beginGuide(const GuideRow& guide, const Trigger& trigger);
  void postponeGuide();
  void gotoStep(std::size_t step);
  void followItem(int itemId);

  bool sceneLoaded_ = false;
  const GuideRow* currGuide_ = nullptr;  // null while none runs
  Trigger currTrigger_{};
  std::size_t currStep_ = 0;  // from 1
  std::deque<Trigger> delayGuideList_;
  pv::Timer firstStepTimer_, itemTimer_;
  std::shared_ptr<GuideLayer> guideLayer_;
};
