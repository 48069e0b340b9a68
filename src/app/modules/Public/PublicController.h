// Listens for what concerns no single feature: prompts, new levels and errors that the server reports.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Public/PublicEvents.h"

class PublicController : public Controller {
 protected:
  void _onInit() override;

 private:
  void playerLevelUpdatedHandler();
  void addPrompt(const EventType::PublicAddPrompt& prompt);
  void removePrompt(const EventType::PublicRemovePrompt& prompt);
};
