#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Copy/CopyModule/CopyModule.h"
#include "schema/remote/copydef.h"

using VipCopyModule = EmptyCopyModule;

/// Shown inside the VIP dungeon. It shows the boss's result, and opens the entrance again on leaving.
class VipCopyController : public Controller {
  std::shared_ptr<View> _initViewClass() override { return pv::make<VipCopyModule>(); }
  void _onShow(const std::any& values) override;
  void _onHide() override;

  void onBossBeaten(const Proto::Public::SCopyMsgInfo& message);
  void removeResult();

  std::weak_ptr<pv::Node> result_;
};
