// The voice messages of the bottom bar and the chat strip. Their text is "address|milliseconds".
#pragma once

#include <string>

namespace VoiceUtil {

/// Set it before `StopRecord` to discard the recording. `StartRecord` clears it.
bool& IS_CANCEL_VOICE();
void StartRecord();
/// Uploads the recording, and sends it to the channel in which it was started. Does nothing unless a
/// recording runs.
void StopRecord();

struct Recording {
  std::string address;
  int milliseconds = 0;
};
/// Reads the text of a voice message, in the bottom bar's form or in that of the chat windows. The length is
/// 0 for any other text.
Recording recordingOf(const std::string& content);

/// The address of a recording. It holds nothing of the sender: each listener signs a request of their own.
std::string addressOf(const std::string& audioID);
/// Fetches and plays a recording. An address of anything but the voice service only shows a tip.
void PlayRecord(const std::string& address);

}  // namespace VoiceUtil
