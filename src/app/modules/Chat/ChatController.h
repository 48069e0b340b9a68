#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "schema/binary/chat.h"

/// Receives the messages of the chat system. So far these are the server's tips: refusals and gains.
class ChatController : public Controller {
 protected:
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;

 private:
  void onTipMsg(const Protos::ServerSendTipMsg& message);
};
