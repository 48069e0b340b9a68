#pragma once

#include "app/common/FeatureQueries.h"

namespace Proto::Game {
struct SSkillMsg;
}

/// What the main interface asks of other features, and tells them.
struct MainUIQueries {
  struct InitSkills {
    std::vector<int> active = {}, passive = {};
  };
  struct QuickBuyRow {
    int itemCode = 0, shopCode = 0;
  };

  Query<bool()> isDailyTaskHangup;
  Query<bool()> getVipIsCanGain;
  std::function<void(const std::vector<QuickBuyRow>&)> showQuickBuy = [](const std::vector<QuickBuyRow>&) {};
  // For the start without a login.
  Query<InitSkills(int career)> getCareerInitSkill;
  std::function<void(const Proto::Game::SSkillMsg&)> updateSkillDatas = [](const Proto::Game::SSkillMsg&) {};
};
