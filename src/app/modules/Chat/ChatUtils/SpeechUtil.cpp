/*
 * Runs one voice recorder and one player, and moves recordings to and from the voice service over
 * HTTP. The parts share one `State`: a recording's callback moves from `recording` to the
 * `stopped` queue when the device is told to stop, and `onRecorded` takes it from there when the
 * result arrives. Playback goes through `setPlaying`, which updates the flag, the chat cache and
 * the muting together. Uploads and downloads pass `checkService`, sign their query and go through
 * `transfer`, which holds the running `Transfer` until its result comes.
 */
#include "app/modules/Chat/ChatUtils/SpeechUtil.h"

#include <deque>
#include <map>

#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/EventType.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/MsgManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Utf8.h"
#include "engine/device/AudioRecord.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"
#include "engine/net/Http.h"
#include "engine/net/Transfer.h"

using pv::AudioRecord;
using pv::Transfer;

namespace SpeechUtil {
namespace {

using OnRecorded = std::function<void(const std::optional<std::string>&)>;

constexpr const char* FOLDER = "voice";
constexpr int UPLOAD_FAILED = 103349, DOWNLOAD_FAILED = 103350;
constexpr std::size_t MAX_DOWNLOADS = 50;

struct State : pv::Owner {
  State();

  OnRecorded recording;                                                     // of the recording that runs
  std::deque<OnRecorded> stopped;                                           // of those whose result is due
  std::map<std::string, std::vector<std::function<void(bool)>>> downloads;  // by file name
  std::deque<std::string> downloaded;                                       // file names, oldest first
  std::map<int, Transfer> transfers;
  int lastId = 0;
  bool isPlaying = false;
  bool isMuting = false;
};

State& state() { return pv::moduleState<State>(); }

void updateMuting() {
  const bool mute = state().isPlaying || state().recording;
  // Acts only when the wanted state differs from the last one, so playback and recording that
  // overlap pause the sound once and resume it once.
  if (std::exchange(state().isMuting, mute) == mute) return;
  if (mute) {
    SoundManager::pauseMusic();
    SoundManager::pauseSounds();
  } else {
    SoundManager::resumeMusic();
    SoundManager::resumeSounds();
  }
}

void setPlaying(bool isPlaying) {
  state().isPlaying = isPlaying;
  Cache::chatCache().setVoicePlaying(isPlaying);
  updateMuting();
}

void onRecorded(const AudioRecord::Recorded& result) {
  if (state().stopped.empty()) return;
  // Results are matched to callbacks by order alone: the first recording stopped gets the first
  // result. The entry leaves the queue before the call, so the callback may itself record or stop
  // again.
  const OnRecorded done = std::move(state().stopped.front());
  state().stopped.pop_front();
  if (!result.recOK) pv::Log::line("the recording failed: " + result.reason);
  // `reason` carries the recognised text on success and the cause on failure.
  done(result.recOK ? std::optional(result.reason) : std::nullopt);
}

void onPlayed(const AudioRecord::Played& result) {
  // After `stopPlay` the flag is already off, so an end reported late raises neither tip nor
  // event.
  if (!state().isPlaying) return;
  setPlaying(false);
  if (!result.playOK) MsgManager::showRollTipsMsg(langReader::getString(103351));  // can't be played
  EventDispatcher::dispatchEvent(EventType::CHAT_PLAY_VOICE_MSG);
}

State::State() {
  AudioRecord::getInstance().registerRecordHandler(onRecorded);
  AudioRecord::getInstance().registerPlayHandler(onPlayed);
}

/// The fields are numbered, and stand in ascending order. 99 signs the others.
std::string signedQuery(const std::string& audioID = {}) {
  using pv::Http::urlEncode;
  std::string query = "28=" + urlEncode(Cache::loginCache().getUserName()) +
                      "&29=" + std::to_string(Cache::loginCache().getServerId()) +
                      "&30=" + urlEncode(Cache::playerCache().getRoleName()) +
                      "&31=" + std::to_string(Cache::playerCache().getLevel());
  if (!audioID.empty()) query += "&96=" + urlEncode(audioID);
  // The digest covers the query built so far plus the key, so the order and the encoding of the
  // fields are part of it. With an audio id the signed fields are 28, 29, 30, 31 and 96; 99 is
  // added afterwards. The callers append the result straight to the configured URL, which must
  // therefore end where a field can follow.
  return query + "&99=" + pv::PVMD5(query + agentConfig().yySKey);
}

/// Shows a tip if the settings name no voice service.
bool checkService(const std::string& url) {
  if (!url.empty() && !agentConfig().yySKey.empty()) return true;
  MsgManager::showRollTipsMsg(Lang::ClientTexts("chat_voice_unavailable"));
  return false;
}

void showFailure(int textId, const Transfer::Result& result) {
  constexpr std::size_t MAX_REASON = 20;  // characters; a server may send a whole page
  // Cuts after decoding, so the limit counts characters and none is split within its UTF-8 bytes.
  const std::string reason = pv::toUtf8(pv::fromUtf8(result.data).substr(0, MAX_REASON));
  MsgManager::showRollTipsMsg(langReader::getString(textId, result.status, literal(reason)));
}

void transfer(Transfer::Request request, std::function<void(const Transfer::Result&)> done) {
  const int id = ++state().lastId;
  state().transfers[id] = Transfer::start(std::move(request), [id, done](const Transfer::Result& result) {
    // The entry is kept only so that `reset` can stop a running transfer, and goes before `done`
    // runs.
    state().transfers.erase(id);
    done(result);
  });
}

/// Other players decide how many recordings are fetched, so the oldest are deleted.
void keep(const std::string& name) {
  std::deque<std::string>& names = state().downloaded;
  // A name fetched again moves to the newest end instead of standing twice. With 50 names listed,
  // a 51st deletes the file at the front.
  std::erase(names, name);
  names.push_back(name);
  if (names.size() <= MAX_DOWNLOADS) return;
  EngineUtil::remove(getDownloadDir() + names.front());
  names.pop_front();
}

}  // namespace

std::string getFileName() {
  // The actor id sets players apart, and the counter sets apart names made at the same clock
  // reading. The counter also numbers requests and transfers, so gaps are normal.
  return formatText("%s_%s_%s", Cache::playerCache().getActorId(), pv::Clock::now(), ++state().lastId);
}

std::string getRequestId() { return std::to_string(++state().lastId); }
std::string getRecordDir() { return EngineUtil::writableFolder() + FOLDER + "/own/"; }
std::string getDownloadDir() { return EngineUtil::writableFolder() + FOLDER + "/others/"; }

void startRecord(const std::string& path, OnRecorded done) {
  // Set before `stopPlay`, whose `updateMuting` then sees a recording: if something was playing,
  // the music stays paused instead of resuming in between. `owned` ties the callback to the state,
  // for `cancelAll` in `reset`.
  state().recording = state().owned(std::move(done));
  stopPlay();
  AudioRecord::getInstance().startRecord(path);
}

void stopRecord() {
  if (!state().recording) return;
  // Queued before the device is told to stop, so a result that arrives within that call finds its
  // callback. Emptying `recording` also lets `updateMuting` bring the sound back.
  state().stopped.push_back(std::exchange(state().recording, nullptr));
  AudioRecord::getInstance().stopRecord();
  updateMuting();
  EventDispatcher::dispatchEvent(EventType::CHAT_PLAY_VOICE_MSG);
}

bool isRecording() { return state().recording != nullptr; }

double getAudioLength(const std::string& path) { return AudioRecord::length(path); }

void startPlay(const std::string& path) {
  setPlaying(true);
  AudioRecord::getInstance().startPlay(path);
}

void stopPlay() {
  AudioRecord::getInstance().stopPlay();
  setPlaying(false);
}

void upload(const std::string& path, std::function<void(const std::optional<std::string>&)> done) {
  if (!checkService(agentConfig().speechUploadURL)) return done(std::nullopt);
  transfer({.method = "POST", .url = agentConfig().speechUploadURL + signedQuery(), .upload = path},
           [done](const Transfer::Result& result) {
             // Status 200 alone isn't enough. The body is taken as the audio id, so it must be a
             // plain name; any other answer counts as a failure.
             if (result.status == 200 && VoiceContent::isPlainName(result.data)) return done(result.data);
             showFailure(UPLOAD_FAILED, result);
             done(std::nullopt);
           });
}

void download(const std::string& audioID, const std::string& name, std::function<void(bool)> done) {
  if (!checkService(agentConfig().speechDownloadURL)) return done(false);
  auto& waiting = state().downloads[name];
  waiting.push_back(std::move(done));
  // The first caller starts the transfer. Later ones for the same name only join the list and are
  // answered by the same result.
  if (waiting.size() > 1) return;
  transfer({.url = agentConfig().speechDownloadURL + signedQuery(audioID),
            .folder = getDownloadDir(),
            .name = name,
            .maxSize = pv::VoiceFile::MAX_BYTES},
           [name](const Transfer::Result& result) {
             const bool success = result.dlstatus == 0;
             if (success)
               keep(name);
             else
               showFailure(DOWNLOAD_FAILED, result);
             // Takes the list out before calling, so a callback that asks for the same name again
             // starts a new transfer.
             const auto callbacks = state().downloads.extract(name);
             for (const auto& callback : callbacks.mapped()) callback(success);
           });
}

void reset() {
  stopRecord();
  stopPlay();
  // `stopped` keeps its entries, so a result still due uses up its own cancelled callback and not
  // that of a later recording.
  state().cancelAll();
  // Moves the map out first, so the loop doesn't depend on what happens to the shared one while
  // transfers stop.
  for (auto& [id, running] : std::exchange(state().transfers, {})) running.stop();
  state().downloads.clear();
  state().downloaded.clear();
  EngineUtil::remove(FOLDER);
}

}  // namespace SpeechUtil
