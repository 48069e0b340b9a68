#pragma once

#include <map>

#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/modules/Chat/ChatUI/ChatAdaptList.h"
#include "app/modules/Chat/ChatWindow.h"
#include "app/modules/Chat/InputPanel/InputBar.h"
#include "app/modules/Chat/InputPanel/InputPanel.h"

/// The chat panel along the left edge of the screen, with a tab for each channel.
class LargeChatView : public ChatWindow {
 public:
  /// `moreTabs` stand below the comprehensive and the world tab, which both show the world channel.
  explicit LargeChatView(std::vector<ChatConfig::ChannelInfo> moreTabs = {})
      : moreTabs_(std::move(moreTabs)) {}

  void openChatView(const Opening& params) override;
  bool isShow() const override { return open_ != nullptr; }
  void cleanup() override;
  ChatTarget getTarget() const override { return {channelType_}; }

  void addMessage(bool fromSelf, const pv::Node::Ptr& rowNode) override;
  void removeMessage() override;
  void switchChannel() override;
  void showNotifyFlag(const EventType::ShowNotificationFlag& params) override;
  void chatInputMessage(const EventType::ChatInputMessage& params) override;
  void autoInputMessage(const EventType::ChatAutoInputMessage& params) override;

 private:
  /// What exists while the view is open.
  struct Open {
    std::vector<ChatConfig::ChannelInfo> tabs;
    ChatConfig::ChannelInfo tab = ChatConfig::Comprehensive;  // the selected one
    std::shared_ptr<MessageChannel> channel;

    pv::Node::Ptr window;
    std::shared_ptr<PVUI::TabBar> tabBar;
    std::shared_ptr<ChatAdaptList> adaptList;
    std::shared_ptr<PVUI::CheckBox> autoPlayVoice;
    std::shared_ptr<InputBar> inputBar;
    InputPanelSwitch inputPanel;
    // Created when they are first needed
    pv::Node::Ptr leftButtons, slideToOpenWin, guildTips;
    std::shared_ptr<PVUI::Label> sendMsgTips;
    std::map<int, pv::Node::Ptr> redDots;  // by the bits of the channel type
  };

  std::vector<ChatConfig::ChannelInfo> listTabs() const;
  double height() const { return open_->window->getContentSize().height; }
  void addPanel();
  void addAutoPlayBox();
  void addTabBar();
  void addCloseHandle();
  void addInputBar();

  void onTabChange(int index);
  void showExtraButtons();
  void setTrumpet(bool isOn);
  void showChannel();
  void onAutoPlayChange(bool isOn) const;
  void showGuildParts();
  void showGuildTips();
  void removeGuildTips();
  void showInputBarOrNote();

  std::vector<ChatConfig::ChannelInfo> moreTabs_;
  ChatType channelType_;  // on screen, or when it was last open
  std::unique_ptr<Open> open_;
};
