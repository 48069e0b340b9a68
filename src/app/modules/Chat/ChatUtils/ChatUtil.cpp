/*
 * Holds the helpers that the chat windows share. They keep nothing between calls but ask the shown
 * `ChatHost`, the caches and the feature queries anew; the exception is the voice button. Its
 * touches arrive at `sendVoiceMessage`, which presses or releases the one `VoiceButton`; a press
 * checks `getTarget` and `checkChatValid`, waits half a second and then drives `ChatSpeechUtil`.
 * The cancel mark in the chat cache tells that module whether to send or drop the recording. The
 * player menu is a list whose items raise events.
 */
#include "app/modules/Chat/ChatUtils/ChatUtil.h"

#include "app/common/Date.h"
#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/queries/ChatQueries.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatHost.h"
#include "app/modules/Chat/ChatUtils/ChatSpeechUtil.h"
#include "app/modules/Chat/ChatWindow.h"
#include "app/modules/Chat/MessageChannel.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Guild/GuildCache.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

namespace ChatUtil {
namespace {

using EventDispatcher::dispatchEvent;
using langReader::getString;

// People are compared by name alone, not by entity id.
bool isNamedIn(const auto& people, const MiniPlayer& player) {
  return std::ranges::any_of(people, [&](const auto& one) { return one.name == player.name; });
}

/// The press-to-talk button. A press must last half a second before it records.
class VoiceButton : private pv::Owner {
 public:
  void press();
  void release(bool cancelled);

 private:
  double sinceLastPress() const { return pv::steadyMilliseconds() - lastPress_; }

  // Minus infinity lets the very first press pass the check for haste.
  double lastPress_ = -INFINITY;  // the last that was accepted
  // True from the start of a recording to its release; a press given up within the half second
  // never sets it.
  bool recording_ = false;
  pv::Timer start_;
};

void VoiceButton::press() {
  const ChatType channelType = getTarget().channelType;
  for (const auto& readOnly : {ChatConfig::Comprehensive, ChatConfig::Event})
    if (channelType == readOnly.channelType)
      return MsgManager::showRollTipsMsg(
          getString(103353, getString(readOnly.narrowName)));  // no voice in %s
  // Shows its own tip on refusal, so none is added here.
  if (!checkChatValid(channelType)) return;
  if (sinceLastPress() <= 1500) return MsgManager::showRollTipsMsg(getString(103363));  // too fast

  // Set only for an accepted press, so refused taps do not lengthen the wait: after a press at 0
  // ms, a tap at 1500 ms is refused and one at 1501 ms passes.
  lastPress_ = pv::steadyMilliseconds();
  start_ = scheduleOnce(0.5, [this] {
    // Takes back the mark of an earlier cancelled recording, which would otherwise make
    // `ChatSpeechUtil` drop this one too.
    Cache::chatCache().setRecordCancel(false);
    recording_ = true;
    ChatSpeechUtil::starRecord();
  });
}

void VoiceButton::release(bool cancelled) {
  // If the finger lifts before the half second is over, the start is called off here and the next
  // line returns.
  start_.stop();
  if (!std::exchange(recording_, false)) return;
  // Time counts from the press, not from the start of the recording: released at 900 ms, it holds
  // about 400 ms and is dropped; released at 1400 ms, it is sent.
  const bool tooShort = !cancelled && sinceLastPress() <= 1000;
  if (tooShort) MsgManager::showRollTipsMsg(getString(103382));  // the recording is too short
  // The mark must stand before `stopRecord`, because it is read when the result arrives.
  if (tooShort || cancelled) Cache::chatCache().setRecordCancel(true);
  ChatSpeechUtil::stopRecord();
}

pv::Node::Ptr newTab(const std::string& skin, const std::optional<pv::Size>& scale9Size,
                     const pv::Node::Ptr& caption) {
  pv::Node::Ptr background;
  if (scale9Size)
    background = PVUI::newScale9Sprite({.width = scale9Size->width,
                                        .height = scale9Size->height,
                                        .style = {.src = skin, .scale9Rect = {8, 8, 8, 8}}});
  else
    background = PVUI::newSprite({.src = skin});

  const pv::Size size = background->getContentSize();
  const auto tab = PVUI::newNode({.width = size.width, .height = size.height});
  // The background goes in first so that the caption is drawn over it.
  for (const pv::Node::Ptr& part : {background, caption}) {
    part->setAnchorPoint(PVUI::POINT_CENTER);
    part->setPosition(size.width / 2, size.height / 2);
    tab->addChild(part);
  }
  return tab;
}

}  // namespace

// Channels

std::vector<Channel>* getChannelQueue() {
  // The queue belongs to the host that is shown now, so fetch the pointer anew for each use
  // instead of keeping it.
  ChatHost* chat = ChatHost::shown();
  return chat ? &chat->getChannelQueue() : nullptr;
}

Channel getChannelByType(ChatType channelType) {
  if (const auto* queue = getChannelQueue())
    for (const Channel& channel : *queue)
      if (channel->channelType == channelType) return channel;
  return nullptr;
}

ChatTarget getTarget() {
  const ChatHost* chat = ChatHost::shown();
  const ChatWindow* window = chat ? chat->getCurrentView() : nullptr;
  return window ? window->getTarget() : ChatTarget();
}

// Players

void updateMiniPlayer(MiniPlayer& oldMiniPlayer, const MiniPlayer& newMiniPlayer) {
  // Copies each field whose member pointer is passed. A field that is added to the player stays at
  // its old value until it is listed here.
  const auto copy = [&](auto... fields) { ((oldMiniPlayer.*fields = newMiniPlayer.*fields), ...); };
  using P = MiniPlayer;
  copy(&P::entityId, &P::name, &P::sex, &P::camp, &P::career, &P::careerEnable, &P::level, &P::VIP,
       &P::vipLevel, &P::copyId, &P::logoutDt, &P::captain, &P::online, &P::reserveByte2, &P::num,
       &P::gateChannelId, &P::warfare, &P::copyCode, &P::mapId, &P::avatarId, &P::photo, &P::isWorn,
       &P::foodNum, &P::actorId);
}

// The entries depend on who the player is and where the tap was. Each one captures copies of its
// event data, so it still works after `player` is gone.
std::vector<PVUI::ContextMenu::MenuItemData> getChatMenuItemData(const MiniPlayer& player,
                                                                 const MenuOptions& options) {
  using namespace EventType;
  std::vector<PVUI::ContextMenu::MenuItemData> items;
  // `type_identity_t` keeps the payload out of the deduction: its type comes from the event alone,
  // which lets the calls below pass a braced list.
  const auto add = [&]<class Payload>(int caption, const Event<Payload>& event,
                                      const std::type_identity_t<Payload>& payload) {
    items.push_back({.caption = getString(caption), .onSelect = [=] { dispatchEvent(event, payload); }});
  };

  const std::int64_t actorId = MapDefines::EntityUtil::getActorId(player);
  // view information
  add(103336, LOOK_INFO_OPEN_MODULE_EVENT,
      {.entityId = player.entityId, .actorId = actorId, .level = player.level});
  // The player's own menu ends here, with the information entry alone.
  if (player.entityId == Cache::playerCache().getEntityId()) return items;

  const auto& friends = Cache::firendSystemCache();
  const auto& queries = featureQueries<ChatQueries>();
  // private chat
  if (!options.isInPrivateChat && !options.isInPrivateChatList && !options.isInFriendList)
    add(103339, OPEN_CHAT_VIEW, {.viewType = ChatConfig::privateChatView, .miniPlayer = player});
  add(103338, MAIL_OUT_WRITE_EVENT, {player.name});                      // send a mail
  add(103340, FLOWER_OPEN_GIVE_EVENT, {.miniPlayer = player});           // give flowers
  add(103341, TEAM_INVITE_PLAYER_EVENT, {.entityId = player.entityId});  // invite to the team
  // This entry is only a caption: it gets no `onSelect`.
  if (const std::string inherit = queries.getInheritDesc(player); !inherit.empty())
    items.push_back({.caption = inherit});
  // add as a friend
  if (!isNamedIn(friends.getFirendList(), player)) add(103337, FRIEND_APPLY_FRIEND, {player.name});
  // block
  if (!isNamedIn(friends.getBlackList(), player)) add(103342, FRIEND_ADD_IN_BACK_LIST, {player.name});
  // remove from the list
  if (options.isInPrivateChatList) add(103343, PRIVATE_CHANNEL_CHANGE, {actorId});
  if (queries.canPropose(player)) {
    const auto propose = [player] {
      openModule(ModuleType::MARRY, {.values = ModulePage{.key = 1}});
      dispatchEvent(MARRY_PROPOSE_OPEN, {player});
    };
    items.push_back({.caption = getString(2080117), .onSelect = propose});  // propose
  }
  return items;
}

// `shared_from_this` needs a node that a `shared_ptr` already owns.
void showPlayerMenu(pv::Node& tapped, const MiniPlayer& miniPlayer, const MenuOptions& options) {
  PVUI::ContextMenu::show({.items = getChatMenuItemData(miniPlayer, options),
                           .referNode = tapped.shared_from_this(),
                           .miniPlayer = true});
}

// Speaking

bool checkChatValid(ChatType channelType) {
  // The checks stop at the first failure, so a refusal shows one tip and not several.
  if (channelType == ChatType::EChatTypeTeam && !featureQueries<ChatQueries>().getIsHaveTeam()) {
    MsgManager::showRollTipsMsg(getString(103357));  // not in a team
    return false;
  }
  if (channelType == ChatType::EChatTypeGuild && !Cache::guildCache().hasGuild()) {
    MsgManager::showRollTipsMsg(getString(103358));  // not in a guild
    return false;
  }
  // A private conversation goes to a partner and needs no channel id, so it is exempt.
  if (channelType != ChatType::EChatTypePrivate && !ChatConfig::getChannelId(channelType)) {
    MsgManager::showRollTipsMsg(Lang::ClientTexts("chat_channel_closed"));
    return false;
  }
  return checkSceneValid(channelType);
}

bool isInCrossScene() { return featureQueries<ChatQueries>().isInCrossScene(); }

void sendVoiceMessage(pv::TouchPhase phase) {
  auto& button = pv::moduleState<VoiceButton>();
  // Moves are ignored, and any phase other than the start releases the button. A `Cancelled`
  // without a press before it does nothing, as the release then finds no recording.
  if (phase == pv::TouchPhase::Began)
    button.press();
  else if (phase != pv::TouchPhase::Moved)
    button.release(phase == pv::TouchPhase::Cancelled);
}

// Display

std::string getFormatTime() { return createDate().asString("(hh:mm:ss)"); }

void adjustBrocastPosition(pv::Node& container, const pv::Node::Ptr& subContainer) {
  container.setContentSize(subContainer->getContentSize());
  container.addChild(subContainer);
}

TabNodes largeChatViewTabBars(const TabParams& params) {
  // A given skin wins even if a size is set; the default one depends on whether it will be
  // stretched.
  const auto skin = [&](const std::string& given, const char* stretched, const char* plain) {
    return given.empty() ? ResManager::getUIRes(UIType::TAB_BAR, params.scale9Size ? stretched : plain)
                         : given;
  };
  const auto normal =
      PVUI::newLabel({.text = params.name, .style = {.color = PVUI::getColorType("text_normal1")}});
  const auto selected =
      UIPublic::newTarBarLabel({.text = params.name, .style = {.color = PVUI::getColorType("text_title3")}});
  return {newTab(skin(params.normalRes, "tab_sp_normal4", "tab_chat_normal"), params.scale9Size, normal),
          newTab(skin(params.selectedRes, "tab_sp_sel4", "tab_chat_sel"), params.scale9Size, selected)};
}

}  // namespace ChatUtil
