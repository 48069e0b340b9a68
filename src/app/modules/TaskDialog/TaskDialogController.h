#pragma once

#include <optional>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/TaskDialog/TaskDialogEvents.h"

class TaskDialogLayer;

/// Decides when the NPC dialog opens: at once if the screen is free, else shortly after what covers it has
/// gone, unless the player has walked off meanwhile.
class TaskDialogController : public Controller {
 public:
  static TaskDialogController& get();

  // For the open window. They do nothing while it is closed.
  void updateHeadwearPos();
  void disOpenQingJiao();
  void updateQuestionsInfo();

  /// Forgets the held-back talk and the full-screen flag, at each entry into the game and at its end.
  void reset();

 private:
  struct HeldTalk {
    EventType::TaskTalkToNpc talk;
    MapPoint playerTile;
  };

  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;
  void _onShow(const std::any& values) override;
  void _onHide() override;
  std::shared_ptr<TaskDialogLayer> window() const;

  void onTalk(const EventType::TaskTalkToNpc& talk);
  bool isScreenBusy() const;
  void scheduleRetry();
  void retry();
  void dropHeldTalk() { held_.reset(); }
  void onFullScreenChange(const EventType::TaskDialogFullScreenChange& change);
  void closeAfterMapChange();

  std::optional<HeldTalk> held_;
  int mapId_ = 0;  // where the talk was held back or shown
  pv::Timer retryTimer_;
  bool fullScreenMask_ = false;
};
