#include "app/gamebase/mvc/Proxy.h"

#include "app/common/langReader.h"
#include "app/managers/MsgManager.h"
#include "engine/net/CPimCdeOutgoing.h"

void Proxy::tellFailure(int code, const std::string& what, bool isOrder) {
  switch (code) {
    case pv::CPimCdeOutgoing::NO_CONNECTION:
      return;  // a dialog tells that the line is lost
    case pv::CPimCdeOutgoing::TIME_OUT:
      if (isOrder) return;  // the end of the waiting layer tells it
      [[fallthrough]];
    case pv::CPimCdeOutgoing::BAD_ANSWER:
      return MsgManager::showRollTipsMsg(langReader::getString(102113));  // network error
    case pv::CPimCdeOutgoing::UNDER_WAY:
      return MsgManager::showRollTipsMsg(langReader::getString(120518));  // the last request is under way
    default:
      return MsgManager::systemException(code, what);
  }
}
