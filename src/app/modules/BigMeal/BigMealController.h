#pragma once

#include "app/gamebase/mvc/Controller.h"

namespace Proto::Public {
struct SActiveListToClient;
struct SActiveMsg;
}  // namespace Proto::Public

/// Follows what the server sends about the meal, and keeps its icon on the main interface.
class BigMealController : public Controller {
 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void _onShow(const std::any&) override;

  void onActivityList(const Proto::Public::SActiveListToClient& message);
  void onProgress(const Proto::Public::SActiveMsg& message);
};
