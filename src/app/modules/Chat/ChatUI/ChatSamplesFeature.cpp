// Rows of the test window for pieces of the chat that its windows don't use.
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Chat/ChatUI/ChatMemberList.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/ChatUI/SmallChatView.h"
#include "app/modules/Chat/MessageChannel.h"

namespace {

/// The strip of the small window, with a line more than it holds. A tap closes it.
class StripSample : public Component {
  // Builds the strip in a scaled node over a dark mask and feeds it four messages through the same
  // addMessage call a live chat would need, with no channel switch involved.
  void setUp() override {
    constexpr double SCALE = 2;
    const auto [width, height] = pv::winSize();
    addChild(PVUI::newMaskLayer({.alpha = 0.8, .onClick = [this] { removeFromParent(); }}));
    // The strip grows to the right from x, so its doubled width is taken off before halving the
    // rest.
    const auto place =
        PVUI::newNode({.x = (width - SCALE * SmallChatView::STRIP_SIZE.width) / 2, .y = height / 2});
    place->setScale(SCALE);
    addChild(place);

    strip_.openChatView({});
    strip_.createCCObject(*place);
    for (const char* talk : {"有人去旧磨坊吗", "我去", "等等我", "村口见#01"})
      strip_.addMessage(false, channel_->parseMessage(std::make_shared<ChatRecord>(ChatLine{
                                   .chatType = ChatType::EChatTypeWorld, .name = "石头", .talk = talk})));
  }

  SmallChatView strip_;
  // Serves here only to turn records into rows through parseMessage, and has the same type as the
  // records.
  std::shared_ptr<MessageChannel> channel_ =
      std::make_shared<MessageChannel>(MessageChannel::Params{.channelType = ChatType::EChatTypeWorld});
};

/// A list of members, which slide to their places.
class MemberListSample : public Component {
  static constexpr pv::Size ROW{300, 60};

  // Fills the list with 20 rows, far more than its height of 600 holds at 66 a row, so both
  // scrolling and late cell creation can be seen. The three buttons work on the row in chosen_.
  void setUp() override {
    addChild(PVUI::newMaskLayer({.alpha = 0.8, .onClick = [this] { removeFromParent(); }}));
    std::vector<std::string> members;
    for (int i = 1; i <= 20; ++i) members.push_back("第" + std::to_string(i) + "位");
    list_ = ChatMemberList::newList<std::string>(
        {.geometry = {.x = 60,
                      .y = pv::winSize().height / 2 - 300,
                      .width = ROW.width,
                      .height = 600,
                      .itemH = ROW.height,
                      .itemGap = 6},
         .dataProvider = members,
         .itemTemplate = newRow,
         .onSelectedIndexChange = [this](const ChatMemberList::Selection& chosen) {
           // The old frame is hidden before the new one is shown. In the other order, tapping the
           // chosen row again would hide its frame.
           if (chosen.lastNode) chosen.lastNode->getChildByName("frame")->setVisible(false);
           chosen.node->getChildByName("frame")->setVisible(true);
           chosen_ = chosen.index;
         }});
    // Works before the list is on the stage, because the selection is only stored and is carried
    // out in the list's first frame.
    list_->setSelected(chosen_);
    addChild(list_);
    // The new row takes the chosen row's place and pushes it down, so chosen_ grows by one to stay
    // with it: with 2 chosen, the new row is 2 and the chosen one 3.
    addButton("插入", 100, [this] { list_->insertCellByIndex(chosen_++, "新来的"); });
    // The exchange yields the old position as the start of the move and leaves chosen_ at 1, where
    // the row ends up.
    addButton("移到第一", 0, [this] { list_->moveToIndex(std::exchange(chosen_, 1), 1); });
    addButton("移除", -100, [this] {
      // The next row moves up to the same index, so selecting chosen_ again picks that one.
      list_->removeCellByIndex(chosen_);
      list_->setSelected(chosen_);
    });
  }

  // Makes one row's node and the function that fills it. The list calls this once for each widget
  // and the filler at every binding, so anything that depends on the member belongs in the filler.
  static PVUI::Tile<std::string> newRow() {
    const auto row = PVUI::newNode({.width = ROW.width, .height = ROW.height});
    const auto frame = ChatWidgets::newPlate("selected_frame", {0, 0, ROW.width, ROW.height});
    const auto name = PVUI::newLabel(
        {.x = 20, .y = ROW.height / 2, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 24}});
    // Replaces the name that newPlate gave it; the selection callback looks the frame up by this
    // one.
    frame->setName("frame");
    frame->setVisible(false);
    row->addChild(ChatWidgets::newPlate("player_row", {0, 0, ROW.width, ROW.height}));
    row->addChild(frame);
    row->addChild(name);
    return {row, [name](const std::string& member) { name->setText(member); }};
  }

  // `above` is counted from the middle of the window, and a negative value puts the button below
  // it.
  void addButton(const char* caption, double above, std::function<void()> onClick) {
    addChild(PVUI::newButton({.x = 550,
                              .y = pv::winSize().height / 2 + above,
                              .width = 200,
                              .text = caption,
                              .onClick = std::move(onClick)}));
  }

  std::shared_ptr<ChatMemberList::List<std::string>> list_;
  int chosen_ = 2;  // counted from 1
};

// Gives each sample type a plain function without arguments for testRow. A new sample is made at
// every call, so nothing carries over from the last one.
template <class Sample>
void show() {
  LayerManager::add2WindowLayer(pv::make<Sample>());
}

}  // namespace

FEATURE(ChatSamples) {
  feature.testRow("聊天小条", show<StripSample>);
  feature.testRow("成员列表", show<MemberListSample>);
}
