#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Shop/ShopProxy.h"

/// Sends purchases, and keeps what the server tells about the limits of the goods.
class ShopController : public Controller {
 public:
  static ShopController& get();

  void reqBuyItem(int type, int id, std::int64_t count) { getProxy<ShopProxy>().reqBuyItem(type, id, count); }

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;

  void onBuyItem(const Protos::ServerRepBuyItem& reply);
  void onPlayLimitList(const Protos::ServerrepPlayLimitList& purchases);
  void onSystemLimitList(const Protos::ServerrepSystemLimitList& purchases);
  void onShopChange(const Protos::ServerrepShopChange& change);
};
