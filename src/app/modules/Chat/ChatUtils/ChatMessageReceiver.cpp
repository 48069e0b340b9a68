/*
 * Passes each record to the world channel and floats the text of server tips, except tips of one
 * type.
 */
#include "app/modules/Chat/ChatUtils/ChatMessageReceiver.h"

#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/MessageChannel.h"

void ChatMessageReceiver::receiveMessage(const ChatRecord& message) {
  const auto world = ChatUtil::getChannelByType(ChatType::EChatTypeWorld);
  if (!world) return;
  world->inputMessage(message);
  // `get_if` gives null for any other kind of record, so nothing is floated for those.
  const auto* tip = std::get_if<Protos::ServerSendTipMsg>(&message);
  // The server does not say whether it refuses or gives.
  if (tip && tip->type != Define::number(Define::ETipMsgType::ttInvalidTmType))
    MsgManager::showGainGodsRollTipsMsg(tip->tipMsg);
}
