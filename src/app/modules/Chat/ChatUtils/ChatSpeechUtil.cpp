/*
 * Carries a voice message from the microphone to the chat and back. `starRecord` starts a
 * recording and `stopRecord` ends it; the result reaches `onRecorded`, which uploads the file or
 * deletes it, and a successful upload raises the event that sends the message. On the other side,
 * `download` fetches a file by its service id and `starPlay` plays it. One shared state holds the
 * wait for a result, the recording sign and the masks, and `clear` resets all of it.
 */
#include "app/modules/Chat/ChatUtils/ChatSpeechUtil.h"

#include <cmath>

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/SpeechUtil.h"
#include "engine/files/EngineUtil.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace ChatSpeechUtil {
namespace {

// The first counts from the start of a recording, the second from the showing of a mask.
constexpr double RESULT_PATIENCE = 5, MASK_LIMIT = 8;  // seconds

/// Blocks the screen of a phone while a recording travels.
struct Mask {
  const char* name;
  int text;  // its id; also the tip for a tap
  Node::Ptr node = {};
};

struct State : Owner {
  // Serves as a flag with a time limit: while it runs, `starRecord` refuses. `onRecorded` stops
  // it, and if no result comes it runs out by itself, which is why its callback is empty.
  Timer awaitingResult;
  bool isRecording = false;
  Node::Ptr recordingSign;
  Mask uploadMask{"voice_upload_mask", 103365};      // being sent
  Mask downloadMask{"voice_download_mask", 103366};  // being fetched
};

State& state() { return moduleState<State>(); }

// Recording, download and look-up must all build the name here, or a file that exists is not
// found: "abc" is stored as "abckw".
std::string localName(const std::string& fileName) { return fileName + "kw"; }
std::string ownPath(const std::string& fileName) { return SpeechUtil::getRecordDir() + localName(fileName); }

void clearMask(Mask& mask) { removeNode(mask.node); }

void showMask(Mask& mask) {
  if (settings().platform == Device::Platform::Desktop) return;
  // Takes down a mask that is still up before `mask.node` is overwritten.
  clearMask(mask);
  const Size screen = winSize();
  const std::string text = langReader::getString(mask.text);
  const auto onTouch = [text](Point, PVUI::LayerTouch phase) {
    if (phase == PVUI::LayerTouch::Ended) MsgManager::showRollTipsMsg(text);
  };
  mask.node = PVUI::newTouchLayer(
      {.width = screen.width, .height = screen.height, .showColor = {8, 8, 8, 150}, .onTouch = onTouch});
  mask.node->setName(mask.name);
  constexpr Size plate{330, 200};
  mask.node->addChild(ChatWidgets::newPlate(
      "background", {(screen.width - plate.width) / 2, screen.height / 2 - 60, plate.width, plate.height}));
  mask.node->addChild(PVUI::newLabel({.x = screen.width / 2,
                                      .y = screen.height / 2 - 32,
                                      .anchorPoint = PVUI::POINT_CENTER,
                                      .text = text,
                                      .style = {.size = 24, .color = PVUI::getColorType("text_normal1")}}));
  mask.node->addChild(PVUI::newSpxSprite({.x = screen.width / 2,
                                          .y = screen.height / 2 + 30,
                                          .src = ResManager::getRes(ResType::CHAT, "voice_action"),
                                          .action = "yysc"}));
  LayerManager::add2TopLayer(mask.node);
  // Lifts the mask after 8 seconds even if no answer comes. The reference stays valid because both
  // masks live in the module state.
  mask.node->scheduleOnce(MASK_LIMIT, [&mask] { clearMask(mask); });
}

void showRecording() {
  const Size screen = winSize();
  removeNode(state().recordingSign);
  state().recordingSign = PVUI::newSprite({.x = screen.width / 2,
                                           .y = screen.height / 2,
                                           .src = "common/common_voice_onvoice.png",
                                           .scale = 0.8});
  state().recordingSign->setName("voice_recording");
  LayerManager::add2TopLayer(state().recordingSign);
}

/// Each upload carries its own message, so results may come in any order.
void upload(EventType::ChatSendSpeechMessage message) {
  const std::string path = ownPath(message.fileName);
  // The message is captured by value since it must outlive this call, and `mutable` lets the
  // answer fill in the id.
  SpeechUtil::upload(path, [message](const std::optional<std::string>& audioID) mutable {
    clearMask(state().uploadMask);
    // Without an id there is nothing others could fetch, so no event is raised.
    if (!audioID) return;
    message.audioID = *audioID;
    EventDispatcher::dispatchEvent(EventType::CHAT_SEND_SPEECH_MESSAGE, message);
  });
}

void onRecorded(const std::string& fileName, const ChatTarget& target,
                const std::optional<std::string>& text) {
  state().awaitingResult.stop();
  // The cancel mark is read only now, when the result arrives, so it must be set before
  // `stopRecord` is called. A recording that was cancelled or came back without a text is deleted
  // below.
  if (text && !Cache::chatCache().isRecordCancel())
    return upload(
        {.fileName = fileName, .content = *text, .requestId = SpeechUtil::getRequestId(), .target = target});
  clearMask(state().uploadMask);
  EngineUtil::remove(ownPath(fileName));
}

/// A name that is not plain gives no path, which can't be played.
bool play(const std::string& folder, const std::string& fileName) {
  const std::string path = VoiceContent::isPlainName(fileName) ? folder + localName(fileName) : "";
  SpeechUtil::startPlay(path);
  return SpeechUtil::getAudioLength(path) > 0;
}

}  // namespace

void starRecord() {
  if (state().awaitingResult.isRunning())
    return MsgManager::showRollTipsMsg(langReader::getString(103364));  // the last one is not done yet
  state().awaitingResult = state().scheduleOnce(RESULT_PATIENCE, [] {});
  state().isRecording = true;
  showRecording();
  const std::string fileName = SpeechUtil::getFileName();
  // The player may have left a private conversation by the time the upload ends.
  const ChatTarget target = ChatUtil::getTarget();
  SpeechUtil::startRecord(
      ownPath(fileName), [=](const std::optional<std::string>& text) { onRecorded(fileName, target, text); });
}

void stopRecord() {
  // `exchange` reads and clears the flag in one step, so a second call, or one after a refused
  // start, does nothing.
  if (!std::exchange(state().isRecording, false)) return;
  removeNode(state().recordingSign);
  SpeechUtil::stopRecord();
  showMask(state().uploadMask);
}

void download(const std::string& audioID, OwnedCallback<bool> callback, bool withMask) {
  // A bad id calls back before this function returns and shows no mask; otherwise the answer comes
  // through the download's callback.
  if (!VoiceContent::isPlainName(audioID)) return callback(false);
  if (withMask) showMask(state().downloadMask);
  // The service is asked for the bare id, while the file gets the name with the suffix, which is
  // the one `isDownloaded` looks for.
  SpeechUtil::download(audioID, localName(audioID), [callback](bool success) {
    clearMask(state().downloadMask);
    callback(success);
  });
}

bool isDownloaded(const std::string& audioID) {
  return VoiceContent::isPlainName(audioID) &&
         EngineUtil::exists(SpeechUtil::getDownloadDir() + localName(audioID));
}

bool isRecorded(const std::string& fileName) {
  return VoiceContent::isPlainName(fileName) && EngineUtil::exists(ownPath(fileName));
}

void startPlaySelf(const std::string& fileName) { play(SpeechUtil::getRecordDir(), fileName); }
bool starPlay(const std::string& audioID) { return play(SpeechUtil::getDownloadDir(), audioID); }
void stopPlay() { SpeechUtil::stopPlay(); }

int getSpeechFileLen(const std::string& fileName) {
  if (!VoiceContent::isPlainName(fileName)) return 0;
  // Rounds up: 2.1 seconds count as 3.
  return static_cast<int>(std::ceil(SpeechUtil::getAudioLength(ownPath(fileName))));
}

void clear() {
  SpeechUtil::reset();
  state().awaitingResult.stop();
  // With the flag down, a later `stopRecord` for the forgotten recording returns at once and shows
  // no mask.
  state().isRecording = false;
  removeNode(state().recordingSign);
  clearMask(state().uploadMask);
  clearMask(state().downloadMask);
}

}  // namespace ChatSpeechUtil
