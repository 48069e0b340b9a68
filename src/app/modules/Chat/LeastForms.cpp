// TODO(lines): delete this file when the message channel and the markup readers are there.
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Chat/ChatModule.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/MessageParser.h"
#include "app/modules/Chat/MessageChannel.h"
#include "config/Notices.h"

MessageChannel::MessageChannel(Params params) : channelType(params.channelType) {}
void MessageChannel::inputMessage(ChatRecord) {}
void MessageChannel::updateVoiceMsgState(const std::string&) {}
void MessageChannel::cleanup() {}

ChatUtil::Channel ChatUtil::getChannelByType(ChatType channelType) {
  // Null means either that no chat module is shown or that its queue has no channel of this type,
  // so callers have to test the result.
  if (ChatModule* module = ChatModule::shown())
    for (const Channel& channel : module->getChannelQueue())
      if (channel->channelType == channelType) return channel;
  return nullptr;
}

void ChatUtil::removePrivateChannel(const EntityId&) {}

void ChatUtil::adjustBrocastPosition(pv::Node& container, const pv::Node::Ptr& subContainer) {
  container.setContentSize(subContainer->getContentSize());
  container.addChild(subContainer);
}

std::string MessageParser::getContentByMsgKey(const Proto::Public::SPublicNotice& msg) {
  const NoticeRow* row = PropertyMessageConfig::getInfoByKey(msg.msgKey);
  // The notice's own content wins. The configured text stands in when the content is empty and the
  // key is known; an empty content with an unknown key stays empty.
  return msg.content.empty() && row ? row->msgValue : msg.content;
}

bool MessageParser::parseBrocastContent(pv::Node& container, const Proto::Public::SPublicNotice& msg,
                                        const NoticeParams& params) {
  // Anchored at its lower left corner, the text starts at the container's origin, so giving the
  // container the text's size makes it cover the text exactly. Of `params`, the font size alone is
  // used.
  const auto text = PVUI::newRichText(
      {.anchorPoint = {0, 0}, .text = getContentByMsgKey(msg), .style = {.size = params.fontSize}});
  container.addChild(text);
  container.setContentSize(text->getContentSize());
  return true;
}
