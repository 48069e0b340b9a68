#pragma once

#include <deque>
#include <set>
#include <vector>

#include "app/modules/Chat/ChatRecord.h"
#include "engine/core/Owner.h"

/// The state of the chat windows: channels with news, the send cool-down, the voice queue and the players of
/// special scenes. The messages are in the channels and in the strip, private ones in the friends' cache.
class ChatCache : private pv::Owner {
 public:
  using MiniPlayers = std::vector<Proto::Public::SPublicMiniPlayer>;
  struct Voice {
    ChatType chatType = {};
    std::string content;
  };
  static constexpr ChatType NO_CHANNEL{-1};

  // Channels with news. Adding and removing raise `SHOW_NOTIFICATION_FLAG`. The private channel has news
  // while the friends' cache has a conversation that was not read.

  /// The most urgent channel with news: private, guild, cross-server, activity. `NO_CHANNEL` if none has
  /// news.
  ChatTarget getShowChatType() const;
  bool isNotificationMsgExist(ChatType channelType) const;
  void addToNotificationQueue(ChatType channelType);
  void removeMsgFromNofifyQueue(ChatType channelType);

  // The send button's cool-down, in seconds
  void beginCooldown(int cd);
  int getCooldown() const { return state_.coolDown; }

  // Voice
  bool isRecordCancel() const { return state_.recordCancel; }
  void setRecordCancel(bool cancel) { state_.recordCancel = cancel; }
  bool isVoicePlaying() const { return state_.voicePlaying; }
  void setVoicePlaying(bool play) { state_.voicePlaying = play; }
  /// Only the tabs 2 to 4 (world, guild, team) have a switch.
  bool isAutoPlayVoice(int index) const { return state_.autoPlayVoice.contains(index); }
  void setAutoPlayVoice(int index, bool isAutoPlay);
  /// The key of that tab's switch in the role's storage; null for a tab without one.
  static const char* getAutoPlayKey(int index);
  /// A full queue drops its oldest.
  void pushVoice2Queue(Voice info);
  /// Puts a voice message back, so that it is played next.
  void returnVoice2Queue(Voice info) { state_.autoPlayVoiceQueue.push_front(std::move(info)); }
  std::optional<Voice> popVoiceFromQueue();

  // The players of the cross-server scene and the guests of a wedding
  const MiniPlayers& getCrossServerPlayers() const { return state_.crossServerPlayer; }
  void setCrossServerPlayers(MiniPlayers list) { state_.crossServerPlayer = std::move(list); }
  const MiniPlayers& getActivityScenePlayers() const { return state_.actScenePlayer; }
  void setActivityScenePlayers(MiniPlayers list) { state_.actScenePlayer = std::move(list); }

 private:
  struct State {
    std::vector<ChatType> channelsWithNews;  // each at most once
    std::deque<Voice> autoPlayVoiceQueue;
    std::set<int> autoPlayVoice = {2, 3, 4};
    int coolDown = 0;
    bool recordCancel = false;
    bool voicePlaying = false;
    MiniPlayers crossServerPlayer, actScenePlayer;
  };

  State state_;
  pv::Timer cdHandle_;
};

namespace Cache {
ChatCache& chatCache();
}
