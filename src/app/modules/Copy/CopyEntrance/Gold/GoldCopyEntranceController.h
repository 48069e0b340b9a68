#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Copy/CopyEvents.h"
#include "engine/scene/Node.h"
#include "schema/remote/gamemsg.h"

/// Shows the gold dungeon's entrance, sends its two requests and hears its pushes.
class GoldCopyEntranceController : public Controller {
 public:
  /// Removes the end panel, also one that is still to come.
  void dropEndPanel();

 private:
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;
  void _onHide() override { dispose(); }

  void onEnter(const EventType::CopyEnterGoldcopy& wish);
  void onBuy();
  void onInfo(const Proto::Game::SGoldCopyInfo& info);
  void onDetail(const Proto::Game::SGoldCopyDetail& detail);
  void onStart(const Proto::Game::SGoldCopyStart& times);
  void onEnd(const Proto::Game::SGoldCopyEndInfo& end);

  pv::Timer endTimer_;
  std::weak_ptr<pv::Node> endPanel_;
};
