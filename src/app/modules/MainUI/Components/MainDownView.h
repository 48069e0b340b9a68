#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "engine/widgets/Button.h"

class MainUIModule;
namespace pv {
class TextField;
enum class TouchPhase;
}  // namespace pv

/// The bottom bar: the voice button, the chat field, and the buttons for emotes, the bag and the function
/// panel. The field sends when the keyboard closes. A tap on the voice button toggles the channel list;
/// holding it records.
class MainDownView : public Component {
 public:
  /// `height` is that of the experience bar, on which it stands.
  MainDownView(MainUIModule& view, double height);

  double getMainDownHeight() const { return ui.get("main_down_bg")->getContentSize().height; }
  double getDownLayerHeight() const { return getContentSize().height; }
  pv::Node& bagButton() const { return *ui.get("btn_bag"); }
  pv::Button& packButton() const { return *ui.get<pv::Button>("btn_pack"); }

  void openChatIME();
  void setNewItemSign(bool visible) { ui.setVisible("new_iten_sige", visible); }
  /// Toggles the channel list.
  void voiceBtnClick();
  /// Applies a channel to the chat strip and to the voice button.
  void setChatIndex(Define::EChannelId channel);

 private:
  void setUp() override;
  void exited() override;

  void sendText();
  void toggleFunctions();
  void openBag();

  void onVoiceTouch(pv::TouchPhase phase);
  void onVoiceTick();
  void onVoiceReleased();
  void endVoicePress();
  bool isRecordingPress() const;

  MainUIModule& view_;
  double height_;
  std::shared_ptr<pv::TextField> field_;
  pv::Timer sendLock_;

  pv::Node::Ptr recordingSign_;
  pv::Timer pressTimer_;
  double heldSeconds_ = 0;
  bool isRecording_ = false;
};
