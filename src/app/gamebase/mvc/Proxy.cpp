#include "app/gamebase/mvc/Proxy.h"

#include "app/common/langReader.h"
#include "app/managers/MsgManager.h"
#include "engine/net/CPimCdeOutgoing.h"

void Proxy::tellFailure(int code, const std::string& what) {
  switch (code) {
    case pv::CPimCdeOutgoing::NO_CONNECTION:
      return;  // a dialog tells that the line is lost
    case pv::CPimCdeOutgoing::BAD_ANSWER:
    case pv::CPimCdeOutgoing::TIME_OUT:
      return MsgManager::showRollTipsMsg(langReader::getString(102113));  // network error
    case pv::CPimCdeOutgoing::UNDER_WAY:
      return MsgManager::showRollTipsMsg(langReader::getString(120518));  // the last request is under way
    default:
      return MsgManager::systemException(code, what);
  }
}
