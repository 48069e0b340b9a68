#pragma once

#include <map>

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/mvc/View.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUIEvents.h"

class ActivityIconBox;
class AvatarPlayer;
class ChatIcon;
class CollectRing;
class ExpBar;
class HangButtons;
class MainDownView;
class RightIconBox;
class SmallMap;

/// The view of the main interface: the frame around the map. It builds its components anew at every entry
/// into the game, and is only called while it has them. On a tall screen it keeps the design's height,
/// between two bands.
class MainUIModule final : public View, public MainUI {
 public:
  /// What the screen modes show and hide.
  enum class Part {
    mainview = 1,  // top bar
    downview,      // bottom bar
    activityview,
    questview,
    guajiView,
    downChatView,
    pakeView,
    voiceView,
    packBtn,  // the bag button
    listBtn,  // the button of the function panel
    fubenProView,
    exitButton,  // of a dungeon
    hangColumn,  // the buttons of hanging up, the time bag and meditation
    notices,     // and the side panels
  };

  MainUIModule();
  /// True from the start of a build until its nodes are removed.
  bool hasParts() const { return parts_.root != nullptr; }
  void hide() override;

  void updataPlayerInfo() override;
  void updataTime() override;
  void updataHeroExp() override;
  void updataMinMap(int mapId) override;
  void setNewItemSign(bool visible) override;
  void foldPanels() override;
  double getDownHeight() const override { return parts_.downHeight; }
  bool getChatPanelIsOpen() const override;
  double getChatRise() const override;
  double getRingHeight() const override;
  void setExpText() override;
  void setHnagShow() override;
  void showHangupPanel(HangupScreen screen) override;
  void updateSchedule(double value, double maxValue) override;
  void showOnlyPlayerAvatar() override;
  void restore() override;
  void hideView() override;
  void showView() override;
  void fill(MainUISlot slot, const pv::Node::Ptr& component) override;
  pv::Node::Ptr component(MainUISlot slot) const override;

  // For the bottom bar and the channel list.
  void setRightIconShow(bool collapsed);
  void setVoiceBtnClick(bool showChannels);
  /// Toggles the channel list and applies the channel.
  void setSelectVoice(Define::EChannelId channel);

  // For the controller.
  void setModuleVisible(Part part, bool visible);
  void setShowTimeHouse(bool visible);
  /// Shows the button for meditation while the player is hurt.
  void setShowDazuo();
  void setShowAddFriend(bool shown);
  void setShowChatFriend(bool shown);
  /// Absent: as the player has set it.
  void setShowJoyStick(std::optional<bool> shown = {});
  void setShowActiveImg(bool collapsed);
  /// Places all that stands above the chat: to be called when the chat or one of these has changed its
  /// height.
  void stackOnChat();
  /// Records whether the button that leaves a dungeon is wanted. It gives way to the activity panel.
  void showCopyBtn(bool wanted);
  void showBackBtn();
  void updateFubenProgress(const EventType::MainUpateFubenProgress& progress);
  void openChatIME();
  void showTaskHangupPanel(bool show) { showPanel(MainUISlot::taskHangupPanel, show); }
  void showMeditatePanel(bool show) { showPanel(MainUISlot::meditatePanel, show); }
  void showGuildPartyPanel(bool show) { showPanel(MainUISlot::guildPartyPanel, show); }
  void playerLevelUpdate();
  // These two act once in a run of the client.
  void lastestTaskCodePushdown();
  void guideDataPushdown();

  /// A running emote of the chat.
  static pv::Node::Ptr createBiaoQing(int index);

 private:
  /// All that belongs to one node tree.
  struct Parts {
    pv::Node::Ptr root;
    double downHeight = 0;
    double restingChatTop = 0;  // while the chat is collapsed
    Layout topBar, fubenProgress;
    std::shared_ptr<SmallMap> smallMap;
    std::shared_ptr<AvatarPlayer> avatar;
    std::shared_ptr<ActivityIconBox> activityBox;
    std::shared_ptr<ExpBar> expBar;
    std::shared_ptr<MainDownView> bottomBar;
    std::shared_ptr<RightIconBox> functionButtons;
    std::shared_ptr<ChatIcon> channelList;
    std::shared_ptr<HangButtons> hangButtons;
    std::shared_ptr<CollectRing> collectRing;
    pv::Node::Ptr exitButton, addFriendButton, friendChatButton, timeBag, meditateButton, hangColumn;
    pv::Node::Ptr prompts;          // these two buttons of the friends
    pv::Node::Ptr addFriendHolder;  // hidden while the chat button blinks at the same place
    pv::Node::Ptr exitHolder;       // follows the mode; the button in it keeps its own visibility
    std::map<MainUISlot, pv::Node::Ptr> slots;
  };

  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override { parts_ = {}; }

  void createBars();
  void addDungeonParts();
  void placePrompts();
  void addPromptButtons();
  void addButtonColumn();
  void stackBars();
  /// The upper edge of the chat strip, or of the emotes.
  double getChatTop() const;
  /// Creates or removes a panel on demand.
  void showPanel(MainUISlot slot, bool show);
  void setSlotVisible(MainUISlot slot, bool visible);
  void setSurroundingsVisible(bool visible);

  Parts parts_;
  bool taskCodeHandled_ = false;
  bool guideDataHandled_ = false;
};
