#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"

FEATURE(ChatUtil) {
  // The connection may be lost while the voice button is held.
  feature.onReturnToLogin([] { ChatUtil::sendVoiceMessage(pv::TouchPhase::Cancelled); });
}
