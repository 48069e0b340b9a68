// Handles the events that belong to no single feature: opening modules and views, prompts, level-ups.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Public/PublicEvents.h"
#include "app/modules/Public/ViewEvents.h"

namespace Proto::Public {
struct SErrorMsg;
}

class PublicController : public Controller {
 protected:
  void _onInit() override;

 private:
  void errorMsgPushDown(const Proto::Public::SErrorMsg& error);
  void playerLevelUpdatedHandler();
  void openModule(const EventType::PublicOpenModule& asked);
  void closeModule(const EventType::PublicCloseModule& asked);
  void openView(const EventType::PublicOpenView& asked);
  void closeView(const EventType::PublicCloseView& asked);
  void updateView(const EventType::PublicViewUpdate& asked);
  void addPrompt(const EventType::PublicAddPrompt& prompt);
  void removePrompt(const EventType::PublicRemovePrompt& prompt);
};
