#include "app/modules/Chat/ChatMessageReceiver.h"

#include "app/gamebase/pvui/basic/Tips.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/ModuleManager.h"

void ChatMessageReceiver::receiveMessage(const Protos::ServerSendTipMsg& message) {
  if (!ModuleManager::isOpened(ModuleType::CHAT)) return;
  // TODO(chat): take every kind of chat record, and hand it to the world channel.
  if (message.type != Define::number(Define::ETipMsgType::ttInvalidTmType))
    PVUI::tipsFlutterFontShow({.text = message.tipMsg});
}
