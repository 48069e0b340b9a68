/*
 * Answers lookups about channels, emotes and guild pictures, keeps the role's quick phrases, and
 * weighs texts for advertising. The lookups derive from constant tables and config rows and hold
 * no state. The phrases live in memory and in the role's storage, and each edit updates both. They
 * have to be loaded with initDailyWords before they are read or edited, and forgotten before
 * another role's are loaded.
 */
#include "app/modules/Chat/ChatConfig.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamedefine/client/FileDataType.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatUtils/TextPattern.h"
#include "config/Chat.h"
#include "config/Targets.h"
#include "engine/core/Runtime.h"

namespace ChatConfig {
namespace {

constexpr int EMOTION_COUNT = 37;
constexpr std::size_t MAX_PHRASES = 30, DEFAULT_PHRASES = 8;
// Phrases use the positions 1 to 30, so this key can't collide with one of them.
constexpr std::size_t DEFAULTS_WRITTEN = 10000;  // the position whose key marks that
constexpr int FIRST_DEFAULT_PHRASE = 103387;     // a text id

struct State {
  std::vector<std::string> dailyWords;
};

std::vector<std::string>& dailyWords() { return pv::moduleState<State>().dailyWords; }
std::string phraseKey(std::size_t pos) { return FileDataType::DAILY_LANGUAGE + std::to_string(pos); }
std::string storedPhrase(std::size_t pos) { return FileCacheManager::getStringForKey(phraseKey(pos), ""); }

// Keeps at most one empty phrase, at the end, and none once 30 are filled. It exists in memory
// only; storage holds just the filled ones.
void addEmptyPhrase() {
  std::vector<std::string>& words = dailyWords();
  if (words.size() < MAX_PHRASES && (words.empty() || !words.back().empty())) words.emplace_back();
}

std::string guildPicture(const std::string& name, bool isOnline) {
  return name.empty() ? "" : ResManager::getRes(ResType::CHAT, name + (isOnline ? "_online" : "_offline"));
}

}  // namespace

std::optional<ChannelInfo> getChannelInfoByType(ChatType channelType) {
  for (const ChannelInfo& info : getChannelInfo())
    if (info.channelType == channelType) return info;
  return std::nullopt;
}

// Only these three channels have a server channel here; team, private and the others give nullopt.
std::optional<Define::EChannelId> getChannelId(ChatType channelType) {
  if (channelType == Comprehensive.channelType) return Define::EChannelId::ciChannelAll;
  if (channelType == World.channelType) return Define::EChannelId::ciChannelWorld;
  if (channelType == Union.channelType) return Define::EChannelId::ciChannelGuild;
  return std::nullopt;
}

int getTabBarIndexByType(ChatType channelType) {
  return getChannelInfoByType(channelType).value_or(Comprehensive).tabBarIndex;
}

std::string getNameByChannelType(ChatType channelType, bool wideName) {
  const auto info = getChannelInfoByType(channelType);
  return info ? langReader::getString(wideName ? info->wideName : info->narrowName) : "";
}

std::string getNameByMsgType(ChatType msgType, bool wideName) {
  // The private bit alone would otherwise match the world.
  if (msgType.channel() == ChatPrivate.channelType) return getNameByChannelType(msgType.channel(), wideName);
  // The first channel in the order of getChannelInfo that has the message's bits gives the name.
  for (const ChannelInfo& info : getChannelInfo())
    if (info.channelType.has(msgType)) return getNameByChannelType(info.channelType, wideName);
  return getNameByChannelType(Comprehensive.channelType, wideName);
}

std::vector<Emotion> getEmotionInfo() {
  const std::string src = ResManager::getRes(ResType::CHAT, "emotion");
  std::vector<Emotion> emotions;
  for (int number = 1; number <= EMOTION_COUNT; ++number)
    emotions.push_back({src, std::to_string(number), formatText("#%02d", number)});
  return emotions;
}

void initDailyWords() {
  // After loading, the list holds at least the empty phrase, so an empty list means that nothing
  // is loaded.
  if (!dailyWords().empty()) return;
  // The marker is separate from the phrases: a role that deleted all of them doesn't get the
  // defaults again.
  if (storedPhrase(DEFAULTS_WRITTEN).empty()) {
    for (std::size_t i = 0; i < DEFAULT_PHRASES; ++i)
      FileCacheManager::setStringForKey(phraseKey(i + 1),
                                        langReader::getString(FIRST_DEFAULT_PHRASE + static_cast<int>(i)));
    FileCacheManager::setStringForKey(phraseKey(DEFAULTS_WRITTEN), "set");
  }
  // Reading stops at the first empty key, so the stored phrases must have no gaps. Deleting in
  // updateDailyWords keeps this by moving the later ones down.
  for (std::size_t pos = 1; pos <= MAX_PHRASES && !storedPhrase(pos).empty(); ++pos)
    dailyWords().push_back(storedPhrase(pos));
  addEmptyPhrase();
}

void forgetDailyWords() { dailyWords().clear(); }

const std::vector<std::string>& getDailyWords() { return dailyWords(); }

void updateDailyWords(const std::string& text, std::size_t pos) {
  std::vector<std::string>& words = dailyWords();
  // Positions count from 1 while the vector counts from 0. Position 0 and those past the end are
  // ignored.
  if (pos < 1 || pos > words.size()) return;
  if (!text.empty()) {
    words[pos - 1] = text;
    FileCacheManager::setStringForKey(phraseKey(pos), words[pos - 1]);
    addEmptyPhrase();
  } else if (!words[pos - 1].empty()) {
    words.erase(words.begin() + static_cast<std::ptrdiff_t>(pos - 1));
    // Has to come before the keys are moved. With 30 phrases the erase leaves 29, and the new
    // empty one makes it 30 again, so the last key to delete is 30. Without it, key 29 would be
    // deleted while still in use.
    addEmptyPhrase();
    // With A, B, C and the empty phrase, deleting position 2 leaves A, C and the empty one: key 2
    // is rewritten with C, and key 3, which held C, is deleted.
    for (; pos < words.size(); ++pos) FileCacheManager::setStringForKey(phraseKey(pos), words[pos - 1]);
    FileCacheManager::deleteValueForKey(phraseKey(words.size()));
  }
}

std::string getGuildPositionIcon(bool isOnline, int position) {
  static constexpr const char* names[] = {"guild_mem_head", "guild_mem_head", "guild_zl_star",
                                          "guild_vice_president_head", "guild_president_head"};
  // Positions 1 and 2 share a picture. Position 4 while online asks for
  // "guild_vice_president_head_online"; a position outside 1 to 5 gives an empty path.
  return guildPicture(position >= 1 && position <= 5 ? names[position - 1] : "", isOnline);
}

std::string getGuildPositionText(bool isOnline, int position) {
  static constexpr const char* names[] = {"guild_text_zl", "guild_vice_president_text",
                                          "guild_president_text"};
  // The table starts at position 3, hence the offset; positions 1 and 2 have no text picture.
  return guildPicture(position >= 3 && position <= 5 ? names[position - 3] : "", isOnline);
}

std::string getCrossServerDesc(int mapId) {
  const auto& minTypes = chatTable().crossDesc;
  const auto found = minTypes.find(mapId);
  // A map without an entry is looked up as type 0, and the result is empty if no target is found
  // for it.
  const DailyTarget* target =
      DailyTargetConfig::getTargetPriorityInfo(found != minTypes.end() ? found->second : 0);
  return target ? target->desc : "";
}

}  // namespace ChatConfig

// Adds up weights until they reach 1 and stops there. Each matching single rule counts, but a
// group counts only by its first matching rule, so alternatives in one group don't add up. Two
// rules of 0.5 make an advertisement; 0.5 and 0.4 don't.
bool ChatAdsConfig::isAd(std::string_view text) {
  const auto matches = [text](const ChatTable::AdRule& rule) { return TextPattern::find(text, rule.reg); };
  double weight = 0;
  // Calling this adds the rule's weight, so it must run only after a match; the order of the
  // conditions below matters.
  const auto reaches = [&weight](const ChatTable::AdRule& rule) { return (weight += rule.point) >= 1; };
  for (const auto& rule : chatTable().ads)
    if (matches(rule) && reaches(rule)) return true;
  for (const auto& group : chatTable().adGroups)
    if (const auto first = std::ranges::find_if(group, matches); first != group.end() && reaches(*first))
      return true;
  return false;
}
