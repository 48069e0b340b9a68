#pragma once

#include "app/modules/Chat/ChatWindow.h"
#include "app/modules/Chat/InputPanel/InputBar.h"
#include "app/modules/Chat/InputPanel/InputPanel.h"

class ChatPage;

/// The window of closed conversations: private talks, the guild, the cross-server scene and a wedding. Each
/// has a tab and a page, and all share one input bar. The tabs are chosen when the window opens.
class IntegrationChatView : public ChatWindow {
 public:
  void openChatView(const Opening& params) override;
  bool isShow() const override { return open_ != nullptr; }
  void cleanup() override;
  ChatTarget getTarget() const override;

  void addMessage(bool fromSelf, const pv::Node::Ptr& rowNode) override;
  void removeMessage() override;
  void switchChannel() override;
  void showNotifyFlag(const EventType::ShowNotificationFlag& params) override;
  void chatInputMessage(const EventType::ChatInputMessage& params) override;

  void jumpToPrivateChat(const std::optional<Proto::Public::SPublicMiniPlayer>& miniPlayer) override;
  void updateGuildMemList() override;
  void chatCrossSVPlayerUpdate() override { updatePlayers(ChatType::EChatTypeCross); }
  void chatActivityScenePlayerUpdate() override { updatePlayers(ChatType::EChatTypeActivity); }

 private:
  /// What exists while the window is open.
  struct Open {
    std::vector<ChatType> channelTypes;      // by tab
    std::vector<pv::Node::Ptr> notifyFlags;  // likewise
    pv::Node::Ptr window;
    std::shared_ptr<PVUI::TabBar> tabBar;
    std::shared_ptr<PVUI::LayerStack> layerStack;
    std::shared_ptr<InputBar> inputBar;
    InputPanelSwitch inputPanel;
  };

  void addWindow();
  void addPages(const std::optional<Proto::Public::SPublicMiniPlayer>& partner);
  void addInputBar();
  void addTabBar();
  void onSelectedChange(int index);

  /// The number of a channel's tab, from 1; 0 if there is none.
  int tabOf(ChatType channelType) const;
  // These are null while the window is closed.
  ChatPage* selectedPage() const;
  /// Also null while another tab is selected.
  template <class Page>
  Page* selectedPageOf(ChatType channelType) const;
  void updatePlayers(ChatType channelType) const;

  std::unique_ptr<Open> open_;
};
