// The window that lists pending invitations.
#pragma once

#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/managers/Event.h"
#include "schema/remote/gamepublic.h"

namespace UIPublic {

struct Invitation {
  Proto::Public::SPublicMiniPlayer miniPlayer = {};
  std::string desc = {};
  bool operator==(const Invitation&) const = default;
};

struct InviteListWindParams {
  /// An event key with any payload type.
  struct UpdateEvent {
    template <class Payload>
    UpdateEvent(const Event<Payload>& any) : event{any.name, any.id} {}
    Event<struct Unread> event;
  };
  struct Result {
    bool isShildNoFrd = false;
  };

  pv::Size winSize = {664, 504};
  std::optional<std::string> title = {};
  /// The owner changes it in place, then dispatches one of the `updateEvent`s.
  std::shared_ptr<const std::vector<Invitation>> data = {};
  // These two answers also close the window.
  PVUI::Callback<const Proto::Public::SEntityId&> onAgree = {};
  PVUI::Callback<> onRefuseAll = {};
  PVUI::Callback<> onEnter = {};
  PVUI::Callback<std::optional<Result>> onExit = {};  // has a result only with the check box
  std::vector<UpdateEvent> updateEvent = {};
  bool isCheckNoFrd = false;  // shows a check box that blocks strangers
  bool isShildNoFrd = false;  // its state each time the window enters the stage
};

class InviteListWind : public PVUI::Window {
 public:
  explicit InviteListWind(const InviteListWindParams& params);
  void build() override;

  /// Refreshes the list from `data`.
  void update();
  void hide();

 protected:
  void entered() override;
  void exited() override;

 private:
  void addList();
  void addFoot();

  InviteListWindParams params_;
  std::shared_ptr<PVUI::TileList<Invitation>> list_;
  std::shared_ptr<PVUI::CheckBox> noStrangers_;
};
/// The caller adds it to a layer.
std::shared_ptr<InviteListWind> newInviteListWind(const InviteListWindParams& params);

// These act on the most recently created window, if it still exists.
void hideWind();
void update();

}  // namespace UIPublic
