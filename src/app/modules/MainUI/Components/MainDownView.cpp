/*
 * Runs the bottom bar: sends the typed text when the field loses the focus, opens the bag and the
 * function panel, and tells a tap on the voice button from a hold. A touch starts a timer whose
 * ticks add up the time held; the release reads that time, and endVoicePress() then clears the
 * press. Both toggles keep their state in skillCache(), and messages go to the channel that
 * playerCache() names as current.
 */
#include "app/modules/MainUI/Components/MainDownView.h"

#include <charconv>
#include <cmath>

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/globalvar/AgentConfig.h"
#include "app/globalvar/Settings.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/VoiceUtil.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/MailBox/MailBoxEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIModule.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Skill/SkillCache.h"
#include "engine/core/Utf8.h"
#include "engine/draw/SheetCache.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/TextField.h"

using namespace pv;
using Define::EChannelId;
using EventDispatcher::dispatchEvent;

namespace {

constexpr std::size_t MAX_CHARACTERS = 50;
constexpr std::string_view MODEL_COMMAND = "@model";

// Times are in seconds.
constexpr double SEND_INTERVAL = 4;
constexpr double VOICE_TICK = 0.1;
// With ticks of 0.1 the third tick reaches this, so a touch released after two ticks is still a
// tap.
constexpr double HOLD_TO_RECORD = 0.3;
constexpr double SHORTEST_VOICE = 1, LONGEST_VOICE = 30;

struct ChannelLook {
  const char* icon;
  const char* caption;  // a key of `ClientTexts`
};

// A channel without a case of its own shares the world channel's icon, but gets another caption.
ChannelLook lookOf(EChannelId channel) {
  switch (channel) {
    case EChannelId::ciChannelWorld:
      return {ResDefine::MAIN_VOICE_ICON_VOICE, "chat_btn_word"};
    case EChannelId::ciChannelGuild:
      return {ResDefine::MAIN_VOICE_ICON_GUILD, "chat_btn_team"};
    case EChannelId::ciChannelDanmaku:
      return {ResDefine::MAIN_VOICE_ICON_FIGHT, "chat_btn_combat"};
    default:
      return {ResDefine::MAIN_VOICE_ICON_VOICE, "chat_btn_compre"};
  }
}

void showTip(const char* key) { MsgManager::showRollTipsMsg(Lang::ClientTexts(key)); }

/// 0 for a text that is no number.
int modelIdOf(std::string_view text) {
  // For a blank text the search gives npos, which min() cuts to the length, since remove_prefix()
  // must not go past the end.
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  int id = 0;
  // Parsing stops at the first character that cannot belong to the number, so "30001,30002" yields
  // 30001. On failure id keeps its 0.
  std::from_chars(text.data(), text.data() + text.size(), id);
  return id;
}

/// A developer's aid: "30001,30002" shows the first model in a fight against the second.
void showModels(std::string_view ids) {
  // In a running fight the models would join it.
  if (Cache::mainUICache().getCurMode() == MainUIModes::TRUN_COMBAT) return;
  const std::size_t comma = ids.find(',');
  const int own = modelIdOf(ids);
  // Without a comma the model meets its double: "30001" puts 30001 on both sides.
  const int foe = comma == ids.npos ? own : modelIdOf(ids.substr(comma + 1));
  const auto fighter = [](int modelId, bool isFoe) {
    CombatDef::Fighter made{.handle = isFoe ? 2 : 1, .modelID = modelId, .pos = 5, .foe = isFoe};
    made.info.entityId = modelId;
    made.info.hp = 1000;
    made.info.entityName = "王中王1";
    return made;
  };
  dispatchEvent(EventType::COMBAT_ENTER_FIGHT_SCENE, {.test = true});
  dispatchEvent(EventType::COMBAT_ADD_ENTITY,
                {.fighters = {fighter(own, false), fighter(foe, true)}, .fadeIn = true});
}

}  // namespace

MainDownView::MainDownView(MainUIModule& view, double height)
    : Component(ResDefine::MAINDOWNLAYER_LAYOUT_PTH_MAINDOWNLAYER), view_(view), height_(height) {}

void MainDownView::setUp() {
  setPosition(winSize().width / 2, height_ - 4 + GlobalUtil::checkGameWinsize().extra / 2);
  field_ = ui.get<TextField>("TextField_2");
  field_->onEvent([this](TextField&, TextField::Event event) {
    // The field also loses the focus when the interface is removed.
    if (event == TextField::Detach && field_->isRunning()) sendText();
  });
  ui.onTap("btn_chat_img", [] { dispatchEvent(EventType::CHAT_SET_EMJOY); });
  ui.onTap("btn_bag", [this] { openBag(); });
  ui.onTap("btn_pack", [this] { toggleFunctions(); });
  ui.get("btn_pack")->addChild(UIPublic::newRedDot({.x = 68, .y = 68, .key = MAIL_PROMPT, .isDot = true}));
  packButton().setBrightStyle(1);
  // Takes the raw touches instead of onTap(), because the press has to be timed from its start to
  // its end.
  ui.get<Button>("btn_voice")->onTouch([this](Widget&, TouchPhase phase) { onVoiceTouch(phase); });

  recordingSign_ = PVUI::newSprite({.y = 440, .src = "common/common_voice_onvoice.png", .scale = 0.8});
  recordingSign_->setName("voice_recording");
  recordingSign_->setVisible(false);
  addChild(recordingSign_);
}

void MainDownView::exited() {
  // If the view goes during a recording, the cancel flag is raised before endVoicePress() stops
  // the recorder.
  if (!isRecording_) return;
  VoiceUtil::IS_CANCEL_VOICE() = true;
  endVoicePress();
}

void MainDownView::openChatIME() { field_->attach(); }

void MainDownView::sendText() {
  // The timer does nothing when it fires; it serves as a lock. A text that comes while it runs is
  // dropped from the field with a tip.
  if (sendLock_.isRunning()) {
    showTip("send_msg_pertimes");
    return field_->setString("");
  }
  sendLock_ = scheduleOnce(SEND_INTERVAL, [] {});
  // The limit applies to the decoded text, so no character is cut within its bytes, and 50 Chinese
  // characters fit although they take 150 bytes.
  const std::string text = toUtf8(fromUtf8(field_->getString()).substr(0, MAX_CHARACTERS));
  // A model command returns here, before the chat event is dispatched.
  if (text.starts_with(MODEL_COMMAND)) return showModels(std::string_view(text).substr(MODEL_COMMAND.size()));
  dispatchEvent(EventType::CHAT_SEND_MESSAGE, {.cId = Cache::playerCache().getCurChannel(), .content = text});
  field_->setString("");
}

void MainDownView::toggleFunctions() {
  // True means that the functions are open now, so the view is told to collapse them, and then the
  // opposite is stored.
  const bool wasOpen = Cache::skillCache().gethideBool();
  view_.setRightIconShow(/*collapsed=*/wasOpen);
  Cache::skillCache().sethideBool(!wasOpen);
}

void MainDownView::openBag() {
  view_.foldPanels();
  // The sheets are loaded before the events go out, so their pictures are available to whatever
  // handles them.
  SheetCache::load(ResDefine::BACKPACK_PLIST);
  SheetCache::load(ResDefine::EQUIPVIEW_PLIST);
  dispatchEvent(EventType::PLAYER_OPEN_VIEW, {.index = EventType::PlayerOpenView::BAG});
  dispatchEvent(EventType::EQUIPINFO_PLAYER_INFO, {.id = 0});
}

void MainDownView::voiceBtnClick() {
  // Unlike the flag in toggleFunctions(), this one holds what the next tap is to do: if it is
  // true, the call shows the list and stores false.
  const bool show = Cache::skillCache().getChatBool();
  view_.setVoiceBtnClick(show);
  Cache::skillCache().setChatBool(!show);
}

void MainDownView::setChatIndex(EChannelId channel) {
  dispatchEvent(EventType::CHAT_CHANNEL, {channel});
  const ChannelLook look = lookOf(channel);
  ui.setPicture("vaoce_icon", look.icon);
  ui.setText("voice_text", Lang::ClientTexts(look.caption));
}

// The voice button

void MainDownView::onVoiceTouch(TouchPhase phase) {
  if (phase == TouchPhase::Began) {
    pressTimer_ = schedule([this] { onVoiceTick(); }, VOICE_TICK);
  } else if (phase == TouchPhase::Ended) {
    // The release must be judged before endVoicePress() sets heldSeconds_ to 0; the other way
    // round, each press would count as a tap.
    onVoiceReleased();
    endVoicePress();
  } else if (phase == TouchPhase::Cancelled) {
    // A cancelled touch raises the flag whatever the time held, and does not toggle the channel
    // list.
    VoiceUtil::IS_CANCEL_VOICE() = true;
    endVoicePress();
  }
}

// In the danmaku channel a press of any length counts as a tap, so it toggles the list on release
// and starts no recording.
bool MainDownView::isRecordingPress() const {
  return heldSeconds_ >= HOLD_TO_RECORD &&
         Cache::playerCache().getCurChannel() != EChannelId::ciChannelDanmaku;
}

void MainDownView::onVoiceTick() {
  heldSeconds_ += VOICE_TICK;
  // The exchange lets just the first qualifying tick of a press through; later ticks find the flag
  // set and do not start the recorder again.
  if (!isRecordingPress() || std::exchange(isRecording_, true)) return;
  recordingSign_->setVisible(true);
  VoiceUtil::StartRecord();
}

void MainDownView::onVoiceReleased() {
  if (!isRecordingPress()) return voiceBtnClick();
  // A desktop without a voice service sends a test message in place of the recording.
  if (settings().platform == Device::Platform::Desktop && agentConfig().speechUploadURL.empty())
    dispatchEvent(EventType::CHAT_SEND_MESSAGE,
                  {.cId = Cache::playerCache().getCurChannel(),
                   .content = "这是一条语音消息|" + std::to_string(std::lround(heldSeconds_ * 1000)),
                   .isVoice = true});
  // From 1 to 30 seconds the recording stands. Outside that range, say at 0.5 or 31, a tip says
  // why, and the cancel flag is raised before the caller stops the recorder.
  if (heldSeconds_ >= SHORTEST_VOICE && heldSeconds_ <= LONGEST_VOICE) return;
  showTip(heldSeconds_ < SHORTEST_VOICE ? "record_voice_short_time" : "record_voice_long_time");
  VoiceUtil::IS_CANCEL_VOICE() = true;
}

// Runs after taps as well as recordings and resets all the state of a press. If isRecording_
// stayed true, the next hold would not start the recorder.
void MainDownView::endVoicePress() {
  pressTimer_.stop();
  heldSeconds_ = 0;
  isRecording_ = false;
  VoiceUtil::StopRecord();
  recordingSign_->setVisible(false);
}
