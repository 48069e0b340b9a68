#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/modules/Meditate/MeditateEvents.h"

/// Shows the invitations that have come, or the players who can be invited, as the cache says, and acts on
/// the buttons and check boxes of that window.
class MeditateModule : public View {
 public:
  MeditateModule();

 private:
  pv::Node::Ptr _initRealView(const std::any&) override;
  void disposeOperateType(const EventType::MeditateOperateTypeEvent& event);
  void disposeAcceptTip(const EventType::MeditateAcceptTipEvent& event);
  void disposeAutoAgreeTip(const EventType::MeditateAutoAgreeTipEvent& event);
};
