#include "app/modules/Chat/ChatController.h"

#include "app/gamebase/mvc/View.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Chat/ChatMessageReceiver.h"

namespace {

// TODO(chat): replace it with `ChatModule`, which holds the channels.
class EmptyChatView : public View {
 public:
  EmptyChatView() { setLayer(LayerManager::layers().mainUILayer); }

 private:
  pv::Node::Ptr _initRealView(const std::any&) override { return pv::make<pv::Node>(); }
};

}  // namespace

std::shared_ptr<View> ChatController::_initViewClass() { return pv::make<EmptyChatView>(); }

void ChatController::_onInit() { listen(&ChatController::onTipMsg); }

void ChatController::onTipMsg(const Protos::ServerSendTipMsg& message) {
  ChatMessageReceiver::receiveMessage(message);
  // TODO(chat): raise CHAT_MSG with it.
}
