#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Setting/SettingEvents.h"
#include "schema/remote/gamemsg.h"

/// Receives the settings that the server keeps, and passes requests to save on to the proxy.
class SettingController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;

  void onSysSetting(const Proto::Game::SSysSetting& setting);
};
