// Handles the events that belong to no single feature: prompts, level-ups, errors of the server.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Public/PublicEvents.h"

namespace Proto::Public {
struct SErrorMsg;
}

class PublicController : public Controller {
 protected:
  void _onInit() override;

 private:
  void errorMsgPushDown(const Proto::Public::SErrorMsg& error);
  void playerLevelUpdatedHandler();
  void tellTooFewIngots();
  void tellNotOpen();
  void addPrompt(const EventType::PublicAddPrompt& prompt);
  void removePrompt(const EventType::PublicRemovePrompt& prompt);
};
