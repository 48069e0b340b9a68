#include "app/common/VoiceUtil.h"

#include "engine/core/Runtime.h"
#include "engine/device/AudioRecord.h"

namespace VoiceUtil {
namespace {

constexpr const char* RECORDING = "voice_record.ogg";

struct State {
  bool isCancelled = false;
};

}  // namespace

bool& IS_CANCEL_VOICE() { return pv::moduleState<State>().isCancelled; }

void StartRecord() {
  IS_CANCEL_VOICE() = false;
  pv::AudioRecord::getInstance().startRecord(RECORDING);
}

// TODO(chat): unless it is cancelled, upload the recording and send it to the current channel.
void StopRecord() { pv::AudioRecord::getInstance().stopRecord(); }

}  // namespace VoiceUtil
