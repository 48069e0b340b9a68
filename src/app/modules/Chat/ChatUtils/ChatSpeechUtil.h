// The voice messages of the chat windows: recording, upload, download and playback.
#pragma once

#include <string>

#include "engine/core/Owner.h"

namespace ChatSpeechUtil {

/// Starts a recording for `ChatUtil::getTarget()`. Refused with a tip while the last one is still being
/// saved.
void starRecord();
/// Unless the chat cache marks it as cancelled, the recording is uploaded, and then
/// `CHAT_SEND_SPEECH_MESSAGE` is raised.
void stopRecord();

/// Fetches a recording; `callback` gets whether that worked, and a failure also shows a tip. An id that is
/// not plain fails. The file is named after the service's id: with a name of the sender's choice, one player
/// could replace the recording of another.
void download(const std::string& audioID, pv::OwnedCallback<bool> callback, bool withMask = false);
/// Whether a recording that was fetched is still there.
bool isDownloaded(const std::string& audioID);
/// Whether that recording of the player's own is still there.
bool isRecorded(const std::string& fileName);
/// Plays a recording of the player's own.
void startPlaySelf(const std::string& fileName);
/// Plays a downloaded recording. Returns false for one that can't be played, of which a tip tells.
bool starPlay(const std::string& audioID);
void stopPlay();
/// The length of an own recording, in whole seconds.
int getSpeechFileLen(const std::string& fileName);

/// Forgets recordings and transfers that are under way, and stops the playback.
void clear();

}  // namespace ChatSpeechUtil
