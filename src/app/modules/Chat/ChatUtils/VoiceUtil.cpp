/*
 * Takes a voice message from the microphone to the chat, and plays those received. When the
 * recorder reports, the callback from `StartRecord` either deletes the file or gives it to `send`,
 * which uploads it and dispatches address, "|" and milliseconds as the content. `recordingOf`
 * reads such content back, and `PlayRecord` takes the audio id out of the address and plays the
 * stored file, downloading it first if needed.
 */
#include "app/modules/Chat/ChatUtils/VoiceUtil.h"

#include <algorithm>
#include <cmath>

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/SpeechUtil.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/files/EngineUtil.h"

namespace VoiceUtil {
namespace {

struct State {
  bool isCancelled = false;
  std::string wanted;  // the audio id that was tapped last
};

State& state() { return pv::moduleState<State>(); }

void send(const std::string& path, Define::EChannelId channel) {
  // Measured before the upload, whose callback deletes the file whether it succeeded or not. 3.5
  // seconds become 3500.
  const auto milliseconds = std::lround(SpeechUtil::getAudioLength(path) * 1000);
  SpeechUtil::upload(path, [=](const std::optional<std::string>& audioID) {
    EngineUtil::remove(path);
    if (!audioID) return;
    const std::string content = addressOf(*audioID) + "|" + std::to_string(milliseconds);
    EventDispatcher::dispatchEvent(EventType::CHAT_SEND_MESSAGE,
                                   {.cId = channel, .content = content, .isVoice = true});
  });
}

}  // namespace

bool& IS_CANCEL_VOICE() { return state().isCancelled; }

void StartRecord() {
  IS_CANCEL_VOICE() = false;
  const std::string path = SpeechUtil::getRecordDir() + SpeechUtil::getFileName();
  // Taken at the start, so changing channel while speaking doesn't redirect the message.
  const Define::EChannelId channel = Cache::playerCache().getCurChannel();
  SpeechUtil::startRecord(path, [=](const std::optional<std::string>& text) {
    // The flag is read when the result arrives, so a cancel set after the recording stopped but
    // before its result still counts.
    if (text && !IS_CANCEL_VOICE())
      send(path, channel);
    else
      EngineUtil::remove(path);
  });
}

void StopRecord() { SpeechUtil::stopRecord(); }

Recording recordingOf(const std::string& content) {
  if (const auto voice = VoiceContent::parse(content))
    return {addressOf(voice->audioID), voice->seconds * 1000};
  const std::vector<std::string> parts = StringUtil::split(content, "|");
  const std::int64_t length = parts.size() > 1 ? StringUtil::toNumber(parts[1]).value_or(0) : 0;
  // A missing or unreadable length counts as 0. The clamp works on 64 bits before the cast, so a
  // huge number becomes the maximum, and -5 becomes 0.
  return {parts[0], static_cast<int>(std::clamp<std::int64_t>(length, 0, VoiceContent::MAX_SECONDS * 1000))};
}

std::string addressOf(const std::string& audioID) {
  return agentConfig().speechDownloadURL + "96=" + audioID;
}

void PlayRecord(const std::string& address) {
  const std::string prefix = addressOf("");
  const std::string audioID = address.starts_with(prefix) ? address.substr(prefix.size()) : "";
  // The id becomes part of a file path below, so it has to be a plain name.
  if (!VoiceContent::isPlainName(audioID))
    return MsgManager::showRollTipsMsg(langReader::getString(103351));  // can't be played
  // Set even if the file is already stored, so a download still running for an earlier tap doesn't
  // cut in when it ends.
  state().wanted = audioID;
  const std::string name = audioID + ".wav";
  const std::string path = SpeechUtil::getDownloadDir() + name;
  if (SpeechUtil::getAudioLength(path) > 0) return SpeechUtil::startPlay(path);
  SpeechUtil::download(audioID, name, [=](bool success) {
    if (success && state().wanted == audioID) SpeechUtil::startPlay(path);
  });
}

}  // namespace VoiceUtil
