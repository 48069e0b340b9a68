#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Copy/CopyEvents.h"

/// Sends the requests of the dungeons. None is timed out or repeated: the caches change only with what the
/// server pushes.
class CopyProxy : public Proxy {
 public:
  static CopyProxy& get();

  void enterCopy(int fbid, int floor);
  void exitCopy();
  void enterNpcScene(const EventType::EnterScene& place);

  void reqEnterQiYuFuBen(int floor);
  void reqYiRongFuben();
  void reqtijiaoItemFuben(const EventType::FubenReqQiyuSubitem& offer);
  void reqRescuePeople(int npcId);
  void reqAnswerQuestion(int index, int answerPos);

  // Remote calls. A refusal is shown as a tip.
  void enterVipCopy(int code, int copyMark, pv::OwnedCallback<> onSuccess);
  void enterGoldCopy(int code, int copyMark);
  void buyGoldCopyChallengeTimes();
};
