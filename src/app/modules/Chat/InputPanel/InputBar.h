#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/modules/Chat/InputPanel/InputBox.h"

/// The row at the foot of a chat window: voice, dice and position buttons, the input box, the emote button
/// and the send button. It sends to the channel that its window has set.
class InputBar : public PVUI::Box {
 public:
  struct Params {
    double x = 0, y = 0, width = 200, height = 50;  // it grows to fit its controls
    double margin = 25;
    PVUI::Callback<> emotionCallback = {};
    double inputBoxWidth = 100, inputBoxHeight = 50;
    double sendBtnWidth = 105, sendBtnHeight = 50;
    bool needPosition = false, needDice = false;
  };
  /// A line that may be sent.
  struct Message {
    std::string text = {};                                        // with item references and special markup
    bool onlyText = false;                                        // it was typed without emotes and brackets
    std::optional<Proto::Public::SPublicMiniPlayer> target = {};  // of a private line
    bool isTargetOnline = false;
  };

  static std::shared_ptr<InputBar> createInputBar(const Params& params);
  explicit InputBar(const Params& params);
  void build() override;

  void setChannelType(ChatType cType) { channelType_ = cType; }
  /// `EChatTypeTrumpet`, or empty for an ordinary line.
  void setMessageType(ChatType cType) { messageType_ = cType; }
  void inputMessage(const EventType::ChatInputMessage& params) { box_->inputMessage(params); }
  void setPlaceHolder(const std::string& text) { box_->setPlaceHolder(text); }
  void setPlaceHoldeColor(pv::Color color) { box_->setPlaceHoldeColor(color); }
  void resetInputBox() { box_->resetInputBox(); }
  /// Forgets the channel, so that nothing more is sent.
  void cleanup();

  bool isOnEmotionButton(pv::Point onScreen) const { return emotionButton_->hitTest(onScreen); }

  /// Checks the box's content for that chat type. A refusal has told the player why.
  std::optional<Message> canSendMessage(ChatType chatType);
  /// The free trumpets of the player's VIP level; `nullopt` if the table has none.
  static std::optional<std::int64_t> getMaxFreeTimes();

 protected:
  void entered() override;
  void exited() override;

 private:
  void send();
  void showCooldown(int seconds);

  Params params_;
  std::optional<ChatType> channelType_;
  ChatType messageType_;
  std::shared_ptr<InputBox> box_;
  Ptr emotionButton_, sendButton_, sweep_;
};
