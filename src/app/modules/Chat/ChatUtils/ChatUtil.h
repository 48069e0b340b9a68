// What the chat windows share: channel look-ups, the player menu, tab captions and the voice button.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "app/gamebase/pvui/custom/ContextMenu.h"
#include "app/modules/Chat/ChatRecord.h"
#include "engine/widgets/Widget.h"

class MessageChannel;

namespace ChatUtil {

using Channel = std::shared_ptr<MessageChannel>;
using MiniPlayer = Proto::Public::SPublicMiniPlayer;
using EntityId = Proto::Public::SEntityId;

// Channels. While the chat module is hidden there are none.

/// Null while the chat module is hidden.
std::vector<Channel>* getChannelQueue();
Channel getChannelByType(ChatType channelType);
/// Where a line goes that is sent now: to the channel on screen, or to the partner there. While no window is
/// open, that is the comprehensive channel.
ChatTarget getTarget();

// Players

/// Copies what changes during play; guild, attributes and location stay.
void updateMiniPlayer(MiniPlayer& oldMiniPlayer, const MiniPlayer& newMiniPlayer);

/// Where a player was tapped.
struct MenuOptions {
  bool isInPrivateChat = false;
  bool isInPrivateChatList = false;
  bool isInFriendList = false;
};
std::vector<PVUI::ContextMenu::MenuItemData> getChatMenuItemData(const MiniPlayer& miniPlayer,
                                                                 const MenuOptions& options = {});
/// Shows that menu beside the tapped node.
void showPlayerMenu(pv::Node& tapped, const MiniPlayer& miniPlayer, const MenuOptions& options = {});

// Speaking

/// Whether the player may speak in the channel. A refusal shows a tip.
bool checkChatValid(ChatType channelType);
// No scene restricts the chat or has a channel of its own.
constexpr bool checkSceneValid(ChatType /*channelType*/) { return true; }
bool isInCrossScene();
constexpr bool isInActivityScene() { return false; }

/// The touch callback of the press-to-talk button. A button that leaves the stage under the finger hears no
/// end of the touch: call it with `Cancelled` then.
void sendVoiceMessage(pv::TouchPhase phase);

// Display

/// The local time as "(09:05:30)".
std::string getFormatTime();
/// Puts `subContainer` into `container`, which takes its size.
void adjustBrocastPosition(pv::Node& container, const pv::Node::Ptr& subContainer);

struct TabParams {
  std::string name = {};
  std::string normalRes = {}, selectedRes = {};  // empty: the default skins
  std::optional<pv::Size> scale9Size = {};
};
struct TabNodes {
  pv::Node::Ptr normalNode, selectedNode;
};
/// The two looks of one tab of a tab bar.
TabNodes largeChatViewTabBars(const TabParams& params);

}  // namespace ChatUtil
