#pragma once

#include <array>
#include <deque>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/MainUI/MainUISlots.h"

namespace pv {
class ScrollView;
}

/// The chat strip above the bottom bar. It keeps the latest lines of each channel and shows those of the
/// channel that the bottom bar has picked. It is built anew, and empty, at each entry into the game.
class ChatView : public Component, public MainUISlots::IChatStrip {
 public:
  /// Where the strip begins. Its background reaches down from there to the bottom bar.
  static double bottom();
  static constexpr double SKIRT = 16;
  /// Lets what stands above the chat follow a change of its height.
  static void tellHeight();

  bool getOpenState() const override { return isOpen_; }

  /// Breaks a text after each 51 units: a Latin character counts 1, a Chinese one 2.
  static std::vector<std::string> wrap(std::string_view text);

 private:
  struct Entry {
    ChatLine line;
    bool isPlayed = false;
    Ptr row = {};  // only in the current channel, and from the frame after its arrival
  };
  using History = std::deque<Entry>;

  void setUp() override;
  void onMsg(const EventType::ChatMsg& event);
  void onChangeChannel(const EventType::ChatChannel& event);
  void onSetPos(const EventType::ChatSetPos& event);
  void toggle();
  void clearChannel();
  void setChatHeight(double height);

  /// Null for an id that is no channel.
  History* historyOf(Define::EChannelId channel);
  void keep(const ChatLine& line);
  void setMsgContent();
  /// Hides older rows that end above that height, which the collapsed strip would cut. Scrolling shows them.
  void showRowsUpTo(double height);
  static Ptr newRow(Entry& entry);
  static void addVoiceBar(Node& row, pv::Point start, Entry& entry);

  std::array<History, static_cast<std::size_t>(Define::EChannelId::ciChannelMax)> histories_;
  Define::EChannelId channel_ = Define::EChannelId::ciChannelAll;
  bool isOpen_ = false;
  pv::Timer redraw_;
  Ptr background_, touchArea_, divider_, expandButton_, clearButton_;
  std::shared_ptr<pv::ScrollView> scroll_;
};
