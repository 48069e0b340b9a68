#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Copy/CopyEntrance/CopyEntranceManager.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/Copy/CopyModule/CopyModuleManager.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "schema/binary/fuben.h"

namespace Alert {
class Dialog;
}

/// Turns the dungeons' events into requests, and hands what the server reports to the cache and the result
/// screens. The module itself, with its leave button, is shown in the gold and VIP dungeons.
class CopyController : public Controller {
 public:
  static CopyController& get();

  /// The server tells a result while the fight is still leaving the screen, or while the player reads a
  /// dialog and a friend has ended the run: calls back when it has gone.
  void afterFightOrTalk(std::function<void()> show);

  /// Shows the first clears that have waited for that.
  void tellFirstClears();

  /// Leaves the module. Unless the client is restarting, the guides resume shortly afterwards.
  void hideCurrentCopy(bool restar);
  /// Also closes the entrance window and the result panels. The module can be shown again.
  void hide() override;

  bool isLeaveWindowPopup() const;
  CopyEntranceManager& getEntranceManager() { return entranceManager_; }

 private:
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;
  void _onShow(const std::any& values) override;

  void onEnterCopy(const EventType::EnterCopy& wish);
  void onOpenCopy();
  void onEnterScene(const EventType::EnterScene& place);
  void onExitCopy();
  void onEnterAdventure(const EventType::FubenReqEnterQiyufuben& wish);
  void onRescue(const EventType::FubenReqResucePep& hostage);
  void onAnswer(const EventType::FubenReqSelectAnswer& answer);
  void onDisguise();
  void onCommit(const EventType::FubenReqQiyuSubitem& offer);

  void onEntered(const Protos::ServerEnterFuben& entry);
  void onLeft(const Protos::ServerExitFuben&);
  void onRecords(const Protos::ServerGetFubenInfo& info);
  void onResult(const Protos::ServerSendFubenResult& result);
  void onAdventureInfo(const Protos::ServerSendAdventureInfo& info);
  void onProgress(const Protos::ServerSendAdventurePassInfo& info);
  void onRescueStatus(const Protos::ServerSendRescueStatus& rescue);
  void onQuestion(const Protos::ServerSendQuestionInfo& question);
  void onAnswerResult(const Protos::ServerAnswerQuestionResult& result);

  void onModeSwitched(const EventType::MainScreenSwitchMode& change);
  void onFightBegins();
  void onShowEntrance(const EventType::ShowCopyEntrance& entrance);
  void onShowExitAlert(const EventType::CopyShowExitAlert& wish);
  void closeExitAlert();

  CopyEntranceManager entranceManager_;
  CopyModuleManager moduleManager_;
  Controller* kindController_ = nullptr;
  std::vector<std::function<void()>> heldResults_;
  std::weak_ptr<Alert::Dialog> exitAlert_;
  pv::Timer resumeTimer_;
};
