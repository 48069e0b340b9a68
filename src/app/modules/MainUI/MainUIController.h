#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/gamedefine/client/EventType.h"

class MainUIModule;

/// Turns the events that open and close modules and views into calls of `ModuleManager`, and works out the
/// screen's mode, from the start of the client on. In the game scene it also drives the main interface.
class MainUIController : public Controller {
 public:
  /// True while the chat strip is expanded.
  bool getChatOpenState() const;

 private:
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;
  void _onShow(const std::any& values) override;

  /// The view of the main interface. Call it only while that is shown.
  MainUIModule& view() const;

  void onOpenModule(const EventType::PublicOpenModule& asked);
  void onCloseModule(const EventType::PublicCloseModule& asked);
  void onOpenView(const EventType::PublicOpenView& asked);
  void onCloseView(const EventType::PublicCloseView& asked);
  void onViewUpdate(const EventType::PublicViewUpdate& asked);
  void onRedPointSet(const EventType::PublicRedPointSet& redPoint);

  void listenForLiveParts();
  void updateMode();
  void onSwitchMode(const EventType::MainScreenSwitchMode& change);
  void onShowTimeBag();
  void onShowAddFriend(const EventType::ShowAddfriend& prompt);
  void onShowChatFriend(const EventType::ShowChatfriend& prompt);
  void onShowJoystick(const EventType::ShowJoystick& joystick);
  void onShowActiveBg(const EventType::Showactivebg& panel);
  void onChatStripResized();
  void onShowDazuoBtn();
  void onOpenCopyView();
  void onShowExitCopy(const EventType::MainUiShowExitcopy& dungeon);
  void onFubenProgress(const EventType::MainUpateFubenProgress& progress);
  void onOpenChatIME();
  void onNewItem();

  void listenForSlots();
  void onGuideData();
  void onLevelUpdated();
  void onLastTaskCode();
  void onShowWarning(const EventType::MainUiShowWarning& warning);
  void onAddNavbarModule(const EventType::GuideAddNavbarModule& module);
  void onGiftItemTip(const EventType::GiftItemTipShow& tip);
  void onActivityIconHideShow(const EventType::ActivityIconHideShow& box);
  void onTipIconAdd(const EventType::TipIconAdd& icon);
  void onTipIconBlink(const EventType::TipIconBlink& icon);
  void onTipIconHide(const EventType::TipIconHide& icon);
  void onSkillDataInited();
  void onSkillAtIndex(const EventType::SkillUpdateSkillAtIndex& skill);
  void onSkillStartCD(const EventType::SkillBtnStartCd& button);
  void onSkillClearCD(const EventType::SkillBtnClearCd& button);

  void listenForPanels();
  void onHangupChanged();
  void onGuildPartyPanel(const EventType::GuildPartyMainUiPanelShow& panel);
  void onMeditatePanel(const EventType::MeditatePanelVisibleEvent& panel);
  void onHangupGain(const EventType::AutoHuangupGainEvent& gain);

  // These three are in IconTaps.cpp.
  void onSkillBtnTapped(const EventType::SkillBtnTapped& button);
  void onTipIconTapped(const EventType::TipIconTapped& icon);
  void onActivityIconTapped(const EventType::ActivityIconTapped& icon);
};
