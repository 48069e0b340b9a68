#pragma once

#include <array>

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Date/DateEvents.h"
#include "schema/remote/gamemsg.h"

class DateModule;
class DateProxy;
class FindPartnerPanel;
namespace DateUtil {
struct AlertParams;
}

/// Leads a pair through the love date: invitation, carriage, the walk to the carriages, the ride and its
/// reward. The server decides every step; pushes that need a pair do nothing without one.
class DateController : public Controller {
 public:
  static DateController& get();
  /// Closes the windows before the ride, and forgets what is pending for the role.
  void reset();

 private:
  using SPartnerReply = Proto::Game::SPartnerReply;
  using SPublicMiniPlayer = Proto::Public::SPublicMiniPlayer;

  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void _onShow(const std::any&) override;
  void _onHide() override;
  void listenToRequests();
  DateProxy& proxy();
  /// Null while the window of the ride is closed.
  DateModule* cruiseWindow() const;

  // The windows before the ride, of which each is open once
  enum Panel {
    connectAlert,
    findPartnerPanel,
    invitesPanel,
    chooseCarriagePanel,
    carriageAlert,
    reachNpcAlert,
    callPanel,
    giveUpAlert,
    PANELS
  };
  std::shared_ptr<FindPartnerPanel> findPartner() const;
  bool isOpen(Panel panel) const;
  void keep(Panel panel, const pv::Node::Ptr& window);
  void ask(Panel panel, const DateUtil::AlertParams& question);
  /// Asks the player to come to the carriages.
  void askToCome(Panel panel, const std::string& question, const pv::OwnedCallback<>& onNo = {});
  void closeAllPanel();

  // Finding a partner
  void onFindPartner(const Proto::Game::SFindPartnerRecoPlayers& found);
  void onFindPartnerInfo(const Proto::Game::SFindPartnerInfo& info);
  void onInviteeList(const Proto::Game::SLoveTaskInviteeList& list);
  void onPartnerReply(const SPartnerReply& reply);
  void onInvitePartner(const Proto::Game::SInvitePartner& invitation);
  void onInviters(const Proto::Game::SInvitePlayers& inviters);
  void onInviteeInfo(const Proto::Game::SLoveTaskInviteeInfo& info);
  void hideIcon();
  void onStage(const Proto::Game::SLoveTaskStageInfo& info);

  // The pair and its carriage
  void onConnected(const SPartnerReply& pair);
  void proceedAfterConnection();
  void onOpenByGroup(const SPartnerReply& pair);
  void onCarriageResult(const Proto::Game::SFlowerCarInfo& info);
  void onCarriageInfo(const Proto::Game::SFlowerCarInfo& info);
  void openCarriagePanel();
  void onReachNpc();
  void goToNpcAndReport();
  void onCall(const SPartnerReply& call);
  void onCallAnswer(const SPartnerReply& answer);

  // The ride
  void onStartCruise();
  void onCruiseTip(const Proto::Game::SCruiseTip& tip);
  void onInteractiveInfo(const Proto::Game::SInteractInfo& info);
  void onInteractive(const Proto::Game::SLoveTaskTaskInteractInfo& interaction);
  void onTelepathy();
  void onTelepathyResult(const Proto::Game::STelepathyResultInfo& result);
  void onTelepathyPush(const Proto::Game::STelepathyPushInfo& info);
  void onOnlineStatus(const Proto::Game::SLoveTaskPlayerOnlineStatus& status);
  void onEndCruise();
  void onReward(const Proto::Game::SCruiseEndRewardTip& reward);

  // Giving up
  void onGiveUpNotice();
  void onPartnerGaveUp();
  void onGiveUp(const EventType::DateGiveupCruise& event);
  void forgetPair();

  // Requests
  void onReply(const EventType::DatePartnerReply& event);
  void onInteractRequest(const EventType::DateInteractive& event);

  std::array<std::weak_ptr<pv::Node>, PANELS> panels_;
  pv::Timer stageHandle_, statusChangeHandle_;
  pv::Owner connections_;                                    // the reactions to connections of this role
  std::optional<Proto::Game::SFlowerCarInfo> carriageInfo_;  // of a pair that was restored at the entry
  bool isConnected_ = false;                                 // the pair has been asked for its next step
};
