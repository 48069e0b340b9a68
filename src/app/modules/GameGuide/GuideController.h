#pragma once

#include <deque>

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "config/Guides.h"
#include "schema/binary/common.h"

class GuideLayer;

/// Starts the guide that waits for what has just happened, and runs its steps. While a guide runs or a scene
/// loads, triggers are queued; each completed load takes one of them.
class GuideController : public Controller {
 public:
  using Trigger = EventType::GameGuideCheck;

  static GuideController& get();

  /// The trigger's value must meet every condition, and one of them must be of its kind. Conditions that
  /// can't be tested are ignored; a guide without others passes for every trigger.
  static bool checkCondition(const std::vector<GuideRow::Condition>& conditions, const Trigger& trigger);

  // For the mask.
  void nextStep();
  /// The guide counts as finished, also when it was skipped.
  void endGuide();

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
  void checkGuideTrigger(const Trigger& trigger);
  void checkDelayTrigger();
  void initGuideLayer();
  void beginGuide(const GuideRow& guide);
  void gotoStep(std::size_t step);

  bool sceneLoaded_ = false;
  const GuideRow* currGuide_ = nullptr;  // null while none runs
  std::size_t currStep_ = 0;             // from 1
  std::deque<Trigger> delayGuideList_;
  pv::Timer firstStepTimer_;
  std::shared_ptr<GuideLayer> guideLayer_;
};
