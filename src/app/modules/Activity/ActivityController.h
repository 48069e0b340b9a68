// Brings what the server pushes into the activity cache, keeps the icons of the main interface, and turns the
// events of the pages into requests.
#pragma once

#include <map>

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Mall/MallEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/gamemsgex.h"

class ActivityController : public Controller {
 public:
  static ActivityController& get();

  /// Takes back all icons and prompts, before another entry into the game.
  void reset();
  /// Renews the icons and prompts of the main interface.
  void _openActivity();

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void listenToPushes();
  void listenToPages();

  void onActivityList(const Proto::Public::SActiveListToClient& message);
  void onProgress(const Proto::Public::SActiveMsg& message);
  void onCollectProgress(const Proto::Game::SCollectWordProgress& message);
  void onFerrisWheel(const Proto::Public::SSeqInt& message);
  void onSeckillInfos(const Proto::Game::STimeLimitBuyInfos& message);
  void onSevenDayCodes(const Proto::Public::SDictIntSeqInt& message);
  void onLuckyStarDiamond(const Proto::Game::SLuckyStarDiamond& message);
  void onLuckyStarRecord(const Proto::Game::SSeqLuckyStarRecord& message);
  void onLuckyStarExCredit(const Proto::Game::SLuckyStarExCredit& message);
  void onLuckyStarExRecord(const Proto::Game::SSeqLuckyStarExRecord& message);
  void onGoldWashDiamond(const Proto::Game::SIntType& message);
  void onRACToplist(const Proto::Game::SSeqRACToplistData& message);
  void onFirstChargePlayers(const Proto::Public::SInteger& message);
  void onBossRank(const Proto::Game::SSeqKillBossInfo& message);
  void onBossRaid(const Proto::Public::SInteger& message);
  void onLuckyDraw(const Proto::Game::SLuckyDrawInfo& message);
  void onSendFlowers(const Proto::Game::SSeqKillBossInfo& message);
  void onReceivedFlowers(const Proto::Game::SSeqKillBossInfo& message);
  void onPromotion(const Proto::Game::SNewPromotionBuyItemsMsg& message);
  void onGiftExchange(const EventType::GiftExchange& exchange);
  void onQuickBuy(const EventType::MallQuickBuy& wish);
  void onOpenModule(const EventType::PublicOpenModule& asked);
  void _specialActivityAdd(const EventType::ActivitySpecialAddEvent& event);
  void onRecharge();
  void onDailyTargets();
  void onStrongWin();

  void showTipIcon();
  void showIcons();
  void showRechargeBack();
  void remindOfRebate();

  bool target_ = true;     // the next refresh leaves the tip icon blinking
  bool isCircle_ = false;  // the prompt of recharge-back was raised
  std::string shownType_;  // of the activities in the window
  pv::Timer reminder_;
  std::map<EActiveType, std::function<void(const Proto::Public::SActiveToClient&)>> specialActivityList_;
};
