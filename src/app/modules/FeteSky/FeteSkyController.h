/*
 * Passes the window's two requests on to the proxy. Neither returns a result: the answer arrives
 * later in onFeteInfo(), which the window notices through its refresh.
 */
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/FeteSky/FeteSkyProxy.h"

/// Sends worships, stores the answers and refreshes the window.
class FeteSkyController : public Controller {
 public:
  static FeteSkyController& get();

  void getFeteSkyInFo() { getProxy<FeteSkyProxy>().getFeteSkyInFo(); }
  void reqWorship(int type) { getProxy<FeteSkyProxy>().reqWorship(type); }

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void onFeteInfo(const Protos::ServerRepWorshipInfo& info);
};
