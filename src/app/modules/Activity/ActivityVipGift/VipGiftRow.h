#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/modules/Activity/ActivityComs.h"

/// The gift of one VIP level: what it holds, what it costs, and how many are left. It follows the progress by
/// itself, since that holds all of it.
class VipGiftRow : public Component {
 public:
  VipGiftRow(ActivityPtr activity, std::int64_t vipLevel);

 private:
  void setUp() override;
  void entered() override;
  void exited() override { cancelAll(); }
  void onProgress(const Proto::Public::SActiveMsg& message);
  void refresh();
  void show(const pv::Json& gift);
  void onTap();
  void buy() const;

  ActivityPtr activity_;
  std::int64_t vipLevel_, price_ = 0;
  std::shared_ptr<ActivityComs::ItemHeadTitle> head_;
  std::shared_ptr<ActivityComs::VipPrice> listPriceLine_, priceLine_;
  std::shared_ptr<PVUI::Button> button_;
  bool canBuy_ = false;
};
