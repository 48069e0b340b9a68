/*
 * Builds the input row of a chat window and turns what the player typed into a message event. The
 * send button and the return key both lead to `send`, which needs a channel, has `canSendMessage`
 * check and assemble the text, then starts the cooldown, empties the box and dispatches. The
 * cooldown is also stored in the chat cache, from where a bar that enters the stage later picks up
 * the rest.
 */
#include "app/modules/Chat/InputPanel/InputBar.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamebase/queries/VipQueries.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/TextPattern.h"
#include "app/modules/Mall/MallEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"

using namespace ChatWidgets;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int COOLDOWN = 3;  // seconds
constexpr int TRUMPET_IN_SHOP = 1721;
// Stands in for the allowance of a VIP whose level has no entry in the table.
constexpr std::int64_t UNLIMITED_TRUMPETS = 100000;

bool canPayForTrumpet() {
  // Free trumpets of a VIP count first; after them, or without VIP, one trumpet item in the bag is
  // enough.
  const auto& vip = featureQueries<VipQueries>();
  if (vip.getIsVip() && vip.getUsedTrumpets() < InputBar::getMaxFreeTimes().value_or(UNLIMITED_TRUMPETS))
    return true;
  return Cache::packCache().getBagAmount(Define::TRUMPET_ITEM) > 0;
}

/// The first text from "[" to the next "]"; empty if there is none.
std::string_view firstBracketed(std::string_view text) {
  // The search for "]" starts at the "[", so a stray "]" before it is passed over: "a]b[c]" gives
  // "[c]". Without a "[" the second search starts at `npos` and finds nothing either.
  const std::size_t begin = text.find('['), end = text.find(']', begin);
  return end == text.npos ? std::string_view() : text.substr(begin, end + 1 - begin);
}

/// Replaces the names of inserted items by their references, each once. Other brackets are left out.
std::string finalTextOf(InputBox::Content content) {
  std::string text;
  std::string_view rest = content.text;
  for (auto name = firstBracketed(rest); !name.empty(); name = firstBracketed(rest)) {
    // `name` is a view into the same characters as `rest`, so the distance of the pointers is its
    // offset.
    const auto before = static_cast<std::size_t>(name.data() - rest.data());
    text += rest.substr(0, before);
    // `extract` takes the entry out of the map, so a repeated name finds nothing and is dropped.
    // If "[X]" maps to "[1,7]", then "a[X]b[X][y]" becomes "a[1,7]b".
    if (const auto item = content.items.extract(std::string(name))) text += item.mapped();
    rest.remove_prefix(before + name.size());
  }
  return text.append(rest).append(content.special);
}

}  // namespace

std::shared_ptr<InputBar> InputBar::createInputBar(const Params& params) {
  const auto bar = pv::make<InputBar>(params);
  bar->setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  bar->setPosition(params.x, params.y);
  return bar;
}

InputBar::InputBar(const Params& params)
    : Box(Row, {.width = params.width,
                .height = params.height,
                .margin = params.margin,
                .autoSize = true,
                .linearGravity = pv::Gravity::CenterVertical}),
      params_(params) {}

void InputBar::build() {
  Box::build();
  setName("input_bar");
  const auto voice = newIconButton("record", {});
  voice->onTouch([](pv::Widget&, pv::TouchPhase phase) { ChatUtil::sendVoiceMessage(phase); });
  addChild(voice);
  if (params_.needDice) addChild(newDiceButton());
  if (params_.needPosition) addChild(newPositionButton());
  addChild(box_ = InputBox::create({.width = params_.inputBoxWidth, .height = params_.inputBoxHeight}));
  box_->onReturn([this] { send(); });
  addChild(emotionButton_ = newIconButton("emotionEntrance", params_.emotionCallback));
  sendButton_ = PVUI::newButton({.width = params_.sendBtnWidth,
                                 .height = params_.sendBtnHeight,
                                 .text = langReader::getString(103324),  // send
                                 .onClick = [this] { send(); }});
  addChild(sendButton_);
  forceDoLayout();
}

void InputBar::entered() {
  Box::entered();
  // A bar opened during the cooldown shows only the seconds that are left.
  if (const int left = Cache::chatCache().getCooldown(); left > 0) showCooldown(left);
}

void InputBar::exited() {
  // A bar that leaves the stage while the voice button is held ends that touch as cancelled.
  ChatUtil::sendVoiceMessage(pv::TouchPhase::Cancelled);
  Box::exited();
}

void InputBar::cleanup() {
  channelType_.reset();
  messageType_ = {};
}

void InputBar::send() {
  // Without a channel, as before `setChannelType` or after `cleanup`, nothing is sent.
  if (!channelType_ || !ChatUtil::checkChatValid(*channelType_)) return;
  const ChatType chatType = channelType_->with(messageType_);
  const std::optional<Message> message = canSendMessage(chatType);
  // Returning here leaves the cooldown untouched, so the player can correct the line and send at
  // once.
  if (!message) return;
  showCooldown(COOLDOWN);
  Cache::chatCache().beginCooldown(COOLDOWN);
  // The message owns its text, so the box can be emptied before the event goes out.
  box_->resetInputBox();
  dispatchEvent(EventType::CHAT_SEND_MESSAGE,
                {.content = message->text, .chatType = chatType, .toPlayer = message->target});
}

void InputBar::showCooldown(int seconds) {
  // Removes an earlier sweep, so that two never overlap on the button.
  pv::removeNode(sweep_);
  const pv::Size button = sendButton_->getContentSize();
  // The sweep starts at the share of the cooldown that is left: 3 seconds give 100 percent, 2 give
  // floor(66.7) = 66.
  sweep_ = UIPublic::newCircleCoolDownEffect({.x = button.width / 2,
                                              .y = button.height / 2,
                                              .source = chatPicture("mask"),
                                              .opacity = 0.65,
                                              .duration = static_cast<double>(seconds),
                                              .fromPercentage = std::floor(100.0 * seconds / COOLDOWN)});
  sweep_->setName("cooldown");
  sweep_->setScaleX((button.width - 4) / sweep_->getContentSize().width);
  sweep_->setScaleY((button.height - 4) / sweep_->getContentSize().height);
  sendButton_->addChild(sweep_);
}

std::optional<InputBar::Message> InputBar::canSendMessage(ChatType chatType) {
  Message message;
  if (chatType.has(ChatType::EChatTypeTrumpet)) {
    if (!canPayForTrumpet()) {
      // The offer to buy a trumpet takes the place of a tip, and the typed text stays in the box.
      dispatchEvent(EventType::MALL_QUICK_BUY,
                    {.shopCode = TRUMPET_IN_SHOP, .itemCode = Define::TRUMPET_ITEM, .amount = 1});
      return std::nullopt;
    }
  } else if (chatType.channel() == ChatType::EChatTypePrivate) {
    message.target = ChatUtil::getTarget().miniPlayer;
    if (!message.target) {
      MsgManager::showRollTipsMsg(langReader::getString(103344));  // choose a partner first
      box_->resetInputBox();
      return std::nullopt;
    }
    message.isTargetOnline = message.target->online != 0;
  }

  const InputBox::Content content = box_->getInputBoxContent();
  message.onlyText = firstBracketed(content.text).empty() && !TextPattern::find(content.text, "#%d%d");
  // Done after `onlyText` is set, since that flag judges the text as typed and not the references
  // put in here.
  message.text = finalTextOf(content);
  // Can be empty although the box was not: "[abc]" that names no inserted item is left out whole.
  if (!message.text.empty()) return message;
  MsgManager::showRollTipsMsg(langReader::getString(103330));  // nothing to send
  return std::nullopt;
}

std::optional<std::int64_t> InputBar::getMaxFreeTimes() {
  const std::string pairs = featureQueries<VipQueries>().getVipAddValue(
      static_cast<int>(Proto::Public::EVipAddType::EVipAddTypeTrumpets));
  // The table reads "level,count" with "#" between the pairs: "1,5#2,8" gives 8 at level 2. A pair
  // with fewer than two fields is skipped.
  for (const std::string& pair : StringUtil::split(pairs, "#")) {
    const std::vector<std::string> fields = StringUtil::split(pair, ",");
    if (fields.size() >= 2 && StringUtil::toNumber(fields[0]) == Cache::playerCache().getPlayerVip())
      return StringUtil::toNumber(fields[1]);
  }
  return std::nullopt;
}
