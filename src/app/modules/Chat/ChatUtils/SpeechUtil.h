// The one recorder and player of voice messages, and the voice service that keeps them. The bottom bar uses
// it through `VoiceUtil`, the chat windows through `ChatSpeechUtil`. Music and sounds pause while it records
// or plays. No callback comes after `reset`.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace SpeechUtil {

/// A new name for a recording, which no other player has.
std::string getFileName();
std::string getRequestId();
// Full paths, ending in "/".
std::string getRecordDir();
std::string getDownloadDir();

/// Stops what is playing, which the microphone would hear. `done` follows `stopRecord`, with the recognised
/// text or `nullopt` for a failure. Starting again drops the recording that runs, and its callback.
void startRecord(const std::string& path, std::function<void(const std::optional<std::string>& text)> done);
/// Raises `CHAT_PLAY_VOICE_MSG`. Does nothing unless recording.
void stopRecord();
bool isRecording();
/// The length in seconds; 0 for a file that can't be played.
double getAudioLength(const std::string& path);

/// Replaces what is playing, and keeps the chat cache's flag. Its end raises `CHAT_PLAY_VOICE_MSG`; a file
/// that can't be played also shows a tip.
void startPlay(const std::string& path);
void stopPlay();

// The voice service. A failure shows a tip.

/// `done` gets the recording's audio id, or `nullopt`.
void upload(const std::string& path, std::function<void(const std::optional<std::string>& audioID)> done);
/// Saves the recording as `name` in the download folder, which keeps the latest 50.
void download(const std::string& audioID, const std::string& name, std::function<void(bool success)> done);

/// Ends recording, playback and transfers, and deletes all recordings.
void reset();

}  // namespace SpeechUtil
