#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Rank/RankEvents.h"

/// Fetches the rankings that pages ask for. It has no screen.
class RankController : public Controller {
  void _onInit() override { listen(EventType::RANK_GET_RANK_DATA_RES, &RankController::fetch); }
  void fetch(const EventType::RankGetRankDataRes& request);
};
