// The constants of the chat windows: view types, channels, emotes and icons, and the player's phrases.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "app/modules/Chat/ChatRecord.h"

namespace ChatConfig {

enum ViewType {
  largeChatView = 1,
  smallChatView,
  unionChatView,  // this and the following are the tabs of the integration window
  privateChatView,
  crossChatView,
  activityChatView,
};

// The keys of the integration window's tabs.
inline constexpr const char* PRIVATE = "private";
inline constexpr const char* UNION = "union";
inline constexpr const char* CROSS = "cross";
inline constexpr const char* ACTIVITY = "activity";

struct ChannelInfo {
  ChatType channelType;
  int messageNum;  // how many messages it keeps
  int queueNum;
  bool cacheData;  // it keeps its rows for the large and the small view
  int tabBarIndex;
  int narrowName, wideName;  // text ids
};

inline constexpr ChannelInfo Comprehensive{ChatType(), 45, 2, true, 1, 103300, 103315};
inline constexpr ChannelInfo World{ChatType::EChatTypeWorld, 40, 2, true, 2, 103301, 103316};
inline constexpr ChannelInfo Union{ChatType::EChatTypeGuild, 35, 3, true, 3, 103302, 103317};
inline constexpr ChannelInfo Team{ChatType::EChatTypeTeam, 30, 2, false, 4, 103303, 103318};
inline constexpr ChannelInfo Activity{ChatType::EChatTypeActivity, 30, 2, false, 5, 103306, 103321};
inline constexpr ChannelInfo CrossServer{ChatType::EChatTypeCross, 30, 2, false, 6, 103307, 103322};
inline constexpr ChannelInfo Event{ChatType::EChatTypeEvent, 30, 1, false, 7, 103308, 103323};
inline constexpr ChannelInfo ChatPrivate{ChatType::EChatTypePrivate, 30, 1, false, 8, 103304, 103319};

constexpr std::array<ChannelInfo, 8> getChannelInfo() {
  return {Comprehensive, World, Union, Team, Activity, CrossServer, Event, ChatPrivate};
}
std::optional<ChannelInfo> getChannelInfoByType(ChatType channelType);
/// The server's channel for a channel of the chat windows; `nullopt` for one that it does not have.
std::optional<Define::EChannelId> getChannelId(ChatType channelType);
/// 1 for a type that is no channel.
int getTabBarIndexByType(ChatType channelType);
/// Empty for a type that is no channel.
std::string getNameByChannelType(ChatType channelType, bool wideName = false);
/// The name of the channel that a message with these bits belongs to, else the comprehensive channel's.
std::string getNameByMsgType(ChatType msgType, bool wideName = false);

struct Emotion {
  std::string src;          // the animation with all emotes
  std::string actionIndex;  // "9"
  std::string messageStr;   // "#09"
  bool operator==(const Emotion&) const = default;
};
/// The 37 emotes of the chat windows.
std::vector<Emotion> getEmotionInfo();

/// Loads the role's phrases, unless they are loaded. A new role gets the eight defaults.
void initDailyWords();
/// The next `initDailyWords` loads them again, for the role that is then played.
void forgetDailyWords();
/// The phrases, and with fewer than thirty an empty one at the end to type a new one into.
const std::vector<std::string>& getDailyWords();
/// Stores the phrase at `pos`, counted from 1. An empty text deletes it.
void updateDailyWords(const std::string& text, std::size_t pos);

// Picture paths for the guild positions 1 to 5; empty where there is none.
std::string getGuildPositionIcon(bool isOnline, int position);
std::string getGuildPositionText(bool isOnline, int position);

/// Empty for a map without a description.
std::string getCrossServerDesc(int mapId);

}  // namespace ChatConfig

namespace ChatAdsConfig {

/// Whether the weights of the advertisement patterns in the text add up to 1.
bool isAd(std::string_view text);

}  // namespace ChatAdsConfig
