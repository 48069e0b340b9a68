// Records the voice messages of the bottom bar.
#pragma once

namespace VoiceUtil {

/// Set it before `StopRecord` to discard the recording. `StartRecord` clears it.
bool& IS_CANCEL_VOICE();
void StartRecord();
/// Does nothing unless a recording runs.
void StopRecord();

}  // namespace VoiceUtil
