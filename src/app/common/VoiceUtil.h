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

/// The address of a recording. It holds nothing of the sender: each listener signs a request of their own.
std::string addressOf(const std::string& audioID);
/// Fetches and plays a recording. An address of anything but the voice service only shows a tip.
void PlayRecord(const std::string& address);

}  // namespace VoiceUtil
