/*
 * Keeps the newest three lines of one channel and stacks them in a small clipped strip.
 * `openChatView` must come first, since it creates the line store and chooses the channel;
 * `createCCObject` then builds the strip and starts it empty. `switchChannel` refills it from the
 * channel's queue, while `addMessage` appends single lines, and both end by laying out the lines.
 */
#include "app/modules/Chat/ChatUI/SmallChatView.h"

#include "app/common/Debug.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/MessageChannel.h"
#include "engine/core/Log.h"

namespace {

constexpr std::size_t MAX_LINES = 3;
constexpr double DEFAULT_LINE_HEIGHT = 22;

double heightOf(const pv::Node& node) {
  const auto* row = dynamic_cast<const MessageRow*>(&node);
  // A node that is no message row has no height of its own to ask for and counts as 22.
  return row ? row->height() : DEFAULT_LINE_HEIGHT;
}

void logChannel(ChatType channelType) {
  const auto channel = ChatUtil::getChannelByType(channelType);
  if (!channel) return;
  if (channel->getViewType() != ChatConfig::smallChatView)
    pv::Log::line(formatText("=====================  频道错啦: %s %s", channel->channelType.bits,
                             static_cast<int>(channel->getViewType())));
  else
    pv::Log::line("=====================  频道数据错误 MessageChannel");
}

}  // namespace

void SmallChatView::openChatView(const Opening& params) {
  // While a strip exists the channel stays as it is.
  if (realView_) return;
  messages_.emplace();
  channelType_ = params.exInfo.channelType.value_or(ChatConfig::Comprehensive.channelType);
  // Private and event channels are not shown here; the comprehensive one takes their place.
  if (channelType_ == ChatConfig::ChatPrivate.channelType || channelType_ == ChatConfig::Event.channelType)
    channelType_ = ChatConfig::Comprehensive.channelType;
}

void SmallChatView::createCCObject(pv::Node& parent) {
  print("设置聊天窗口");
  if (realView_ || !checkConstructed()) return;
  // Lines taken before the strip existed were never added to a parent, so they are dropped.
  messages_->clear();
  realView_ = PVUI::newClippingRectangleNode({.width = STRIP_SIZE.width, .height = STRIP_SIZE.height});
  parent.addChild(realView_);
}

void SmallChatView::setVisible(bool visible) {
  if (realView_) realView_->setVisible(visible);
}

void SmallChatView::cleanup() {
  if (!realView_) return print("窗口还没创建");
  clearLines();
  pv::removeNode(realView_);
}

bool SmallChatView::checkConstructed() const {
  if (!messages_) pv::Log::line("小屏聊天还未初始化");
  return messages_.has_value();
}

void SmallChatView::addMessage(bool, const pv::Node::Ptr& node) {
  if (!checkConstructed()) return;
  if (settings().DEBUG) logChannel(channelType_);
  if (!node) return;
  append(node);
  layOut();
}

void SmallChatView::removeMessage() { print("移除消息"); }

void SmallChatView::switchChannel() {
  if (!checkConstructed()) return;
  clearLines();
  // Goes through the whole queue, and `append` pushes out the oldest each time: of five rows the
  // last three remain.
  if (const auto channel = ChatUtil::getChannelByType(channelType_))
    for (const MessageRow::Ptr& row : channel->getMessageQueue()) append(row);
  layOut();
}

void SmallChatView::append(const pv::Node::Ptr& node) {
  if (messages_->size() == MAX_LINES) {
    // The row may still be in its channel's queue, so it is only detached and can be shown again.
    messages_->front()->removeFromParent(/*cleanup=*/false);
    messages_->pop_front();
  }
  messages_->push_back(node);
  if (realView_) realView_->addChild(node);
}

void SmallChatView::clearLines() {
  if (realView_) realView_->removeAllChildren(/*cleanup=*/false);
  messages_->clear();
}

// The lines hang from the top edge, and move up if the newest would not fit.
void SmallChatView::layOut() const {
  double total = 0;
  for (const auto& node : *messages_) total += heightOf(*node);
  // Three lines of 22 make 66, more than the 60 of the strip. They stand at 44, 22 and 0, and the
  // top 6 of the oldest are clipped. A single line stands at 60 - 22 = 38.
  double y = std::max(total, STRIP_SIZE.height);
  for (const auto& node : *messages_) {
    y -= heightOf(*node);
    node->setPosition(0, y);
  }
}
